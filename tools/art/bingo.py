#!/usr/bin/env python3
"""Draws res/art/bingo.svg: the lounge with its cards, lobby, power-ups, final screen and tutorial."""

from lobby_parts import MUTED, icon
from screen_parts import dialog, label, rays, use
from svg import *
from table_parts import achievement_place

STAGE = (1137, 640)
PURPLE, PLUM, NIGHT, LILAC, ORANGE = "#8A3FC4", "#3A1758", "#1D0B2E", "#E3CCF5", "#F07C1E"
COLUMNS = list(zip("BINGO", ("#2B7BD0", RED, PURPLE, "#23935A", "#D9730D")))
CELL = (76, 62)
HIDDEN, BLIND = dict(visibility="hidden"), dict(pointer_events="none")
TEXTS = dict(entry.split("=", 1) for entry in (RES / "bundles/messages_pt_BR.properties").read_text("utf-8").splitlines()
             if "=" in entry)
POWER_UPS = [("JOKER", "Joker", RED, "auto_awesome"), ("TIME", "Time", "#2B7BD0", "timer"),
             ("CHOOSE", "Choose", "#23935A", "touch_app"), ("CHANGE", "Change", "#D9730D", "autorenew")]
PATTERNS = [("Row", lambda r, c: r == 2), ("Column", lambda r, c: c == 1), ("Diagonal", lambda r, c: r == c),
            ("Corners", lambda r, c: r % 4 == c % 4 == 0)]


def message(key, *box, name=None, **more):
    return label(name, TEXTS[key], *box, **more)


def blank(name, *box, **more):
    return label(name, "", *box, **more)


def panel(x, y, width, height, fill=NIGHT, radius=12):
    return shadow(x, y, width, height, radius, 6, 3) + rect(x, y, width, height, radius, fill, **pen(LILAC, 1.5, 0.25))


def marker(name, x, y, scale=1):
    return at(x, y, rect(-1, -1, 2, 2), scale=scale, data_name=name, data_marker="")


def sphere(radius, colour):
    return circle(0, 0, radius, radial(lighter(colour, 0.45), colour, darker(colour, 0.4), cx=0.35, cy=0.3, r=0.8))


def bingo_balls(radius):
    """The word, spelt in balls, about its centre."""
    return "".join(at((i - 2) * radius * 1.95, radius * 0.14 * (-1) ** i, sphere(radius, colour), circle(0, 0, radius * 0.64, PAPER),
                      lettering(letter, 0, radius * 0.33, radius * 0.92, INK), turn=(i - 2) * 6)
                   for i, (letter, colour) in enumerate(COLUMNS))


def mini_card(size, colour, marked=lambda r, c: False):
    step = size * 0.17
    dots = (circle(size / 2 + (c - 2) * step, size / 2 + (r - 2) * step, step * 0.42, colour if marked(r, c) else "#D5CEDC")
            for r in range(5) for c in range(5))
    return rect(0, 0, size, size, size * 0.12, PAPER, **pen(colour, size * 0.06)) + "".join(dots)


def token(colour, glyph):
    return circle(0, 2, 30, BLACK, fill_opacity=0.35) + circle(0, 0, 30, gilt()) + sphere(26, colour) + icon(glyph, 0, 0, 34, WHITE)


def ball(sheet):
    faces = (frame(i, sphere(52, colour), circle(0, 0, 37, PAPER), lettering(letter, 0, -19, 17, colour))
             for i, (letter, colour) in enumerate(COLUMNS, 1))
    sheet.add("BingoBall", 104, 104, *faces, blank("ballNumber", -34, -22, 68, 56, 44, INK, 800), centred=True, sized=False)


def cell(sheet):
    def tile(fill):
        return rect(-36, -29, 72, 58, 8, fill)

    sheet.add("BingoCell", *CELL, tile(PAPER),
              group(tile("#FFD84D"), data_name="giftHint", **HIDDEN),
              group(rect(-34, -27, 68, 54, 8, "#FFE0C2", **pen(ORANGE, 5)), data_name="lastBall", **HIDDEN),
              group(sphere(27, darker(PURPLE, 0.1)), data_name="selectedBg", **HIDDEN),
              blank("value", -34, -27, 68, 54, 32, INK, 800),
              group(path(star_outline(26, 12), gilt(), **pen("#B9770E", 1.5)), data_name="free", **HIDDEN),
              group(sphere(27, RED), icon("auto_awesome", 0, 0, 36, "#FFE48A"), data_name="jokerCard", **HIDDEN),
              at(23, -16, circle(0, 0, 13, RED, **pen(WHITE, 2)), line("M-5 -5L5 5M5 -5L-5 5", WHITE, 3), data_name="wrong", **HIDDEN),
              group(path(star_outline(44, 18), gilt()), data_name="star", **HIDDEN),
              hitbox(-38, -31, *CELL), centred=True, sized=False)


def card(sheet):
    def board(colour):
        return shadow(-200, -215, 400, 430, 16) + rect(-200, -215, 400, 430, 16, lit(colour, 0.1), **pen(WHITE, 2, 0.6))

    def badge(name, x, y):
        return at(x, y, circle(0, 0, 22, lit(RED), **pen(WHITE, 3)), label("tipNumber", "0", -18, -18, 36, 36, 24, WHITE, 800),
                  data_name=name, **HIDDEN, **BLIND)

    def notice(name, first, second, *more):
        return at(0, 178, rect(-192, -33, 384, 66, 10, lit(darker(RED, 0.2))), message(first, -180, -32, 300, 34, 26, weight=800),
                  message(second, -180, 0, 300, 28, 18), *more, data_name=name, **HIDDEN, **BLIND)

    def button(fill, ink):
        return rect(-110, -25, 220, 56, 28, BLACK, fill_opacity=0.3) + rect(-110, -29, 220, 56, 28, fill) + \
            lettering("BINGO!", 0, 11, 32, ink)

    heads = (rect(-188 + 76 * i, -207, 72, 38, 8, lit(colour)) + lettering(letter, -152 + 76 * i, -177, 30, WHITE)
             for i, (letter, colour) in enumerate(COLUMNS))
    cells = (use("#BingoCell", -152 + CELL[0] * (k // 5), -135 + CELL[1] * (k % 5), name=f"number{k + 1}") for k in range(25))
    veil = rect(-190, -156, 380, 312, 10, NIGHT, fill_opacity=0.92)
    sheet.add("BingoCardView", 400, 430,
              group(frame(1, board("#CDB0E8")), frame(2, board("#F3CE73")), data_name="face", data_labels="normal:1 special:2"),
              *heads, *cells,
              at(-160, 178, circle(0, 0, 24, PLUM), blank("t", -20, -20, 40, 40, 28, WHITE, 800), data_name="letter", **BLIND),
              at(0, 179, frame(1, button(lit(darker(PURPLE, 0.15)), WHITE)), frame(2, button("#6F6479", LILAC)),
                 hitbox(-116, -33, 232, 68), data_name="bingoButton", data_labels="idle:1 pressed:2"),
              badge("tipDown", 160, 178), badge("tipUp", 0, -215),
              at(0, -11, veil, rays(0, -20, 150), at(0, -24, bingo_balls(36)), message("bingoWinnerCard", -170, 48, 340, 48, 30, GOLD, 800),
                 data_name="cardWinnerOverlay", **HIDDEN, **BLIND),
              at(0, -11, veil, at(0, 0, token(*POWER_UPS[3][2:]), scale=2.4), data_name="changeCardOverlay", **HIDDEN, **BLIND),
              notice("wrongOverlay", "bingoOpsText1", "bingoOpsText2", circle(156, 0, 26, PAPER),
                     blank("counter", 132, -24, 48, 48, 32, INK, 800)),
              notice("noMorePrize", "bingoNoMoreText1", "bingoNoMoreText2", icon("hourglass_bottom", 156, 0, 44)),
              centred=True, sized=False)


def power_ups(sheet):
    for kind, _, colour, glyph in POWER_UPS:
        sheet.add("BINGO_PU_" + kind, 80, 80, frame(2, circle(0, 0, 40, GOLD, fill_opacity=0.4), circle(0, 0, 34, WHITE)),
                  token(colour, glyph), hitbox(-32, -32, 64, 64), centred=True, sized=False, data_labels="idle:1 active:2")
    rows = (at(0, 128 + 104 * i, rect(8, 0, 496, 96, 10, PLUM), at(56, 48, token(colour, glyph), scale=1.15),
               message(f"bingo{key}Title", 108, 4, 384, 34, 22, GOLD, 800, "start"),
               message(f"bingo{key}Text", 108, 36, 384, 54, 19, weight=400, anchor="start", data_wrap="", data_valign="top"))
            for i, (_, key, colour, glyph) in enumerate(POWER_UPS))
    sheet.add("bingo_drag_gift_info", 512, 544, rect(0, 0, 512, 544, 0, NIGHT), at(56, 60, gift(), scale=1.2),
              message("bingoGiftsText", 116, 4, 384, 116, 20, anchor="start", data_wrap=""), *rows, sized=False)


def gift():
    return sphere(36, PURPLE) + icon("card_giftcard", 0, 0, 44, "#FFE48A")


def chat_rows(sheet):
    sheet.add("BingoChatBalloon", 212, 56, rect(0, 0, 212, 56, 10, PLUM), data_slice=12)
    sheet.add("bingo_chat_text", 212, 56, use("#BingoChatBalloon", 0, 0, 212, 56, name="chatBG"),
              blank("chatName", 8, 2, 196, 24, 18, GOLD, 700, "start"),
              blank("chatText", 8, 24, 196, 26, 18, CHALK, 400, "start", data_wrap="", data_valign="top"), sized=False)
    sheet.add("bingo_chat_bingo", 212, 76, rect(0, 0, 212, 76, 10, lit(darker(PURPLE, 0.2)), **pen(GOLD, 1.5)),
              at(106, 24, bingo_balls(17), data_name="bingoChatBingoAnim"), blank("chatName", 8, 46, 116, 26, 18, WHITE, 700, "start"),
              use("Coin", 126, 48, 22, 22), blank("bingoPrizeChat", 150, 46, 58, 26, 18, "#FFE48A", 800, "start"), sized=False)
    sheet.add("bingo_chat_results", 212, 56, use("#BingoChatBalloon", 0, 0, 212, 56, name="bg"),
              blank("title", 10, 10, 192, 30, 20, "#F6B02E", 800, "start"), sized=False)
    medals = (frame(i, use(medal, 6, 4, 40, 40)) for i, medal in enumerate(("Medal", "MedalSilver", "MedalBronze"), 1))
    sheet.add("bingo_position_winner", 212, 48, group(*medals, data_name="positionMedal"),
              blank("psotionTextName", 52, 0, 152, 24, 18, CHALK, 700, "start"), use("Coin", 52, 26, 20, 20),
              blank("positionPrize", 76, 24, 128, 24, 18, GOLD, 700, "start"), sized=False)


def left_column():
    def tabs(active):
        return panel(0, 0, 240, 476) + rect(6 + 114 * active, 6, 114, 44, 9, lit(darker(PURPLE, 0.1))) + \
            message("bingoChatTab", 10, 8, 106, 40, 20, weight=700) + message("bingoHistoric", 124, 8, 106, 40, 20, weight=700, name="hist")

    def figure(i, caption, name):
        return label(None, TEXTS[caption], 4 + 78 * i, 80, 76, 24, 15, LILAC) + label(name, "-", 4 + 78 * i, 102, 76, 30, 22, WHITE, 800)

    prizes = at(8, 8, panel(0, 0, 240, 140), use("CoinPile", 10, 6, 64, 64), message("bingoPrize", 84, 6, 148, 24, 18, LILAC, anchor="start"),
                label("bingoPrizeValue", "-", 84, 28, 148, 44, 34, GOLD, 800, "start"), line("M12 77H228", LILAC, 1, 0.25),
                figure(0, "statBingos", "bingoPrizeLeft"), figure(1, "bingoPlayers", "bingoOnlinePlayer"),
                figure(2, "bingoCards", "bingoCardSold"), data_name="prizeCard", **BLIND)
    chat = at(8, 156, tabs(0), at(9, 56, rect(0, 0, 222, 347, 0, NIGHT), data_name="chatContainer"),
              use("FieldBox", 6, 412, 168, 56, name="openChatClick"),
              field("chatInput", 16, 412, 150, 56, 18, INK, 400, "start", data_input="", data_max=1000, data_hint=TEXTS["bingoChatHint"]),
              use("RoundPrimary", 178, 412, 56, 56, name="clickChatSendHit", data_icon="send"), data_name="bingoChat")
    heads = (rect(9 + 45 * i, 56, 42, 26, 6, colour) + lettering(letter, 30 + 45 * i, 76, 20, WHITE) for i, (letter, colour) in enumerate(COLUMNS))
    numbers = (label(f"n{n + 1}", str(n + 1), 9 + 45 * (n // 15), 84 + 25.7 * (n % 15), 42, 26, 19, "#862574", 800) for n in range(75))
    history = at(8, 156, tabs(1), *heads, *numbers, hitbox(0, 0, 240, 476), data_name="historicBalls", **HIDDEN)
    return [prizes, chat, history, group(hitbox(8, 150, 240, 64), data_name="historicChatClick")]


def top_bar():
    places = [(318, 62, 1)] + [(348 + 60 * i, 62, 0.55) for i in range(1, 6)] + [(676, 62, 0.55)]
    slots = [735] + [752 + 62 * i for i in range(1, 5)]
    return [rect(318, 26, 368, 72, 36, NIGHT, fill_opacity=0.7, **pen(LILAC, 1.5, 0.2)), circle(318, 62, 57, NIGHT, **pen(GOLD, 3)),
            icon("blur_on", 318, 62, 64, PLUM), rect(735, 26, 299, 72, 36, NIGHT, fill_opacity=0.7, **pen(LILAC, 1.5, 0.2)),
            *(circle(x, 62, 26, BLACK, fill_opacity=0.3) for x in slots[1:] + [x for x, _, _ in places[1:6]]),
            *(marker(f"ball_ref_{i}", *place) for i, place in enumerate(places)),
            *(use("#BingoBall", None, None, name=f"lastBall{i or ''}", transform=placed(*places[i]), **BLIND) for i in range(6, -1, -1)),
            *(marker(f"pu_ref_{i}", x, 62) for i, x in enumerate(slots)), marker("pu_ref_5", slots[-1], 130),
            group(rect(0, 0, 1, 1, data_marker="", data_name="origin"), data_name="powerUpBar"), circle(735, 62, 48, NIGHT, **pen(LILAC, 1.5, 0.25)),
            at(735, 62, circle(0, 0, 42, stroke=GOLD, stroke_width=9), data_name="animatedGift", **BLIND),
            at(735, 62, gift(), data_name="giftBall", **BLIND)]


def order_form():
    def row(y, kind, key):
        return rect(8, y, 321, 100, 10, PLUM) + message(key, 18, y + 4, 210, 30, 20, weight=700, anchor="start", name=f"{kind}CardText") + \
            use("Coin", 236, y + 8, 24, 24) + blank(f"{kind}CardPrice", 264, y + 4, 62, 30, 20, GOLD, 800, "start") + \
            use("RoundLight", 60, y + 34, 62, 62, name=f"{kind}CardMinus", data_icon="remove") + \
            blank(f"{kind}CardBuyQtd", 128, y + 36, 81, 56, 38, WHITE, 800) + \
            use("RoundLight", 215, y + 34, 62, 62, name=f"{kind}CardPlus", data_icon="add")

    slots = (at(34 + 72 * i, 42, frame(1, mini_card(54, PURPLE)), frame(2, rect(0, 0, 54, 54, 7, **pen(LILAC, 2, 0.35), stroke_dasharray=5)),
                frame(3, mini_card(54, GOLD, lambda r, c: True)), data_name=f"buyingCards{i + 1}", data_labels="normal:1 empty:2 special:3")
             for i in range(4))
    form = group(*slots, row(106, "normal", "bingoNormalCard"), row(212, "special", "bingoOrdenedCard"),
                 message("total", 18, 316, 140, 36, 22, anchor="start"), use("Coin", 291, 320, 28, 28),
                 blank("buyCardTotal", 160, 316, 124, 36, 26, GOLD, 800, "end"),
                 use("ButtonPrimary", 16, 356, 305, 68, name="lobbyBuyBtn", data_text=TEXTS["buy"]), data_name="form")
    waiting = group(rays(168, 150, 104), at(96, 108, mini_card(96, PURPLE), turn=-10), at(150, 92, mini_card(96, GOLD, PATTERNS[2][1]), turn=10),
                    blank("numberCardInfo", 24, 240, 289, 96, 26, weight=700, data_wrap=""),
                    use("ButtonDanger", 16, 356, 305, 68, name="lobbyCancelBtn", data_text=TEXTS["cancel"]), data_name="waiting", **HIDDEN)
    return at(256, 200, panel(0, 0, 337, 432), message("bingoYourCards", 16, 2, 305, 38, 22, GOLD, 800), form, waiting, data_name="lobbyBuyCard")


def lobby():
    gifts = at(601, 200, panel(0, 0, 528, 432), message("bingoGifts", 20, 8, 360, 56, 24, GOLD, 800, "start"),
               use("IconButton", 392, 4, name="giftInfoClickHitUp", data_icon="expand_less"),
               use("IconButton", 456, 4, name="giftInfoClickHitDown", data_icon="expand_more"),
               at(8, 76, rect(0, 0, 512, 344, 0, NIGHT), data_name="giftInfoDrag"), data_name="lobbyGifsInfo")
    slides = (frame(i, at(8, 8, mini_card(48, PURPLE, marked))) for i, (_, marked) in enumerate(PATTERNS, 1))
    return [order_form(), gifts,
            at(256, 128, panel(0, 0, 460, 64), icon("schedule", 34, 32, 36, GOLD),
               message("bingoStartSoon", 64, 4, 384, 56, 24, weight=800, anchor="start", name="timeLeftToBegin"),
               data_name="lobbyBingoStartTimer", **BLIND),
            message("bingoWaitingNextGame", 380, 101, 320, 26, 18, GOLD, anchor="start", name="waitMsg", **HIDDEN),
            at(724, 128, panel(0, 0, 212, 64), *slides, message("bingoHowToWin", 64, 4, 142, 56, 20, weight=700), data_name="bingoDemo", **BLIND),
            group(hitbox(724, 128, 212, 64), data_name="bingoDemoClickHit"),
            at(944, 128, panel(0, 0, 185, 64), use("Coin", 12, 12, 40, 40), blank("userCoin", 58, 4, 119, 56, 26, GOLD, 800),
               data_name="userCoinInfo", **BLIND)]


def power_up_info():
    pages = (frame(i, at(30, 30, token(colour, glyph), scale=0.7), message(f"bingo{key}Title", 58, 4, 128, 52, 19, INK, 800, "start", data_wrap=""),
                   message(f"bingo{key}Text", 12, 58, 218, 78, 18, INK, 400, "start", data_wrap="", data_valign="top"))
             for i, (_, key, colour, glyph) in enumerate(POWER_UPS, 1))
    # Over the prize, since the cards and the balls are needed while it is up.
    return at(8, 8, shadow(0, 0, 240, 140), rect(0, 0, 240, 140, 12, PAPER, **pen(GOLD, 3)), *pages,
              use("IconButton", 180, -2, name="closeInfo", data_icon="close", color=INK), data_name="powerUpInfo", **HIDDEN)


def demo_overlay():
    patterns = (at(48 + 180 * i, 104, mini_card(140, PURPLE, marked), message("bingoPattern" + key, -14, 148, 168, 36, 22, GOLD, 700))
                for i, (key, marked) in enumerate(PATTERNS))
    return group(dialog(STAGE, 776, 416, TEXTS["bingoHowToWin"], *patterns, message("bingoHowToWinText", 40, 304, 696, 88, 24, data_wrap="")),
                 data_name="bingoDemoOverlay", **HIDDEN)


def final_screen(sheet):
    sheet.add("BingoWinnerEntry", 164, 100, frame(1, rect(0, 0, 164, 100, 10, PLUM)),
              frame(2, rect(0, 0, 164, 100, 10, lit(darker(PURPLE, 0.2)), **pen(GOLD, 2.5))),
              use("table.svg#Avatar", None, None, name="bingoAvatarFinal", transform=placed(36, 35, 0.56)),
              use("VipMark", 46, 42, 26, 26, name="vip"), use("Coin", 103, 8, 26, 26),
              blank("bingoFinalWinnerCoins", 74, 34, 84, 30, 22, GOLD, 800), blank("bingoFinalName", 6, 68, 152, 28, 20, weight=700),
              sized=False, data_labels="other:1 user:2")
    return group(use("Scrim", 0, 0, *STAGE, name="scrim"), at(
        178, 40, panel(0, 0, 780, 560, radius=16),
        frame(1, at(390, 84, rays(0, 0, 84), bingo_balls(46), data_name="bingoFinalAnim"),
              blank("bingoFinalReward", 40, 152, 700, 60, 38, GOLD, 800)),
        frame(2, use("Trophy", 346, 20, 88, 88), message("bingoRoundOver", 80, 112, 620, 56, 38, GOLD, 800),
              message("bingoBetterLuck", 40, 168, 700, 40, 24, name="fimRodada")),
        blank("bingoFinalPrizes", 40, 220, 700, 36, 22, LILAC), at(24, 264, rect(0, 0, 732, 229, 12, BLACK, fill_opacity=0.3), data_name="bingoFinalDrag"),
        blank("bingoFinalTime", 40, 504, 700, 44, 20, MUTED), use("IconButton", 708, 8, name="bingoFinalClose", data_icon="close")),
        data_name="bingoFinalScreen", data_labels="won:1 over:2", **HIDDEN)


# For each step of the tutorial: the number of its text (none where the guide steps aside), and the area that it points at.
BALL, ARROWS, GIFT, CARD_B_ROW = (256, 2, 124, 120), (643, 556, 76, 76), (682, 9, 106, 106), (702, 304, 388, 68)
STEPS = [(1, None), (2, None), (3, (256, 200, 337, 432)), (4, (264, 412, 321, 100)), (5, (256, 128, 460, 64)), (6, (8, 8, 240, 140)),
         (7, (8, 156, 240, 476)), (8, None), (9, None), (10, ARROWS), (11, None), (12, BALL), (13, BALL), (14, (8, 156, 240, 476)),
         (15, (596, 497, 60, 60)), (16, None), (17, None), (18, None), (12, BALL), (19, None), (20, GIFT), (21, None), (21, None),
         (21, None), (22, (774, 22, 80, 80)), (23, None), (24, None), (25, None), (26, None), (27, None), (12, BALL), (28, CARD_B_ROW),
         (28, CARD_B_ROW), (29, (774, 492, 244, 72)), (None, None), (31, None)]
# The power-up rewrites this step's text.
CHOOSING_STEP = 28


def tutorial():
    def step(number, text, area):
        # The guide stands over the chat, unless it speaks of that side.
        x, y = (280, 200) if area and area[0] < 100 else (8, 212)
        light = group(rect(*area, 14, **pen(GOLD, 12, 0.3)), rect(*area, 14, **pen(GOLD, 4)), data_name=f"light{number}", **BLIND) if area else ""
        onward = use("ButtonConfirm", 14, 288, 212, 64, name="nextBtn")
        leave = use("ButtonText", 14, 354, 212, 64, name="exit", data_text=TEXTS["bingoTutorialExit"], color=PLUM, font_size=20)
        if text is None:
            return frame(number, at(x, y, rect(0, 352, 240, 68, 12, PAPER, **pen(GOLD, 3)), onward, leave))
        return frame(number, light, at(
            x, y, shadow(0, 0, 240, 420), rect(0, 0, 240, 420, 12, PAPER, **pen(GOLD, 3)), at(120, 36, bingo_balls(20)),
            message(f"bingoTutorial{text:02}", 14, 68, 212, 212, 22, INK, name="infoTutorial" if number == CHOOSING_STEP else f"text{number}", data_wrap=""), onward, leave))

    reward = group(use("Scrim", 0, 0, *STAGE, name="scrim"), panel(308, 112, 520, 416, radius=16),
                   at(568, 224, rays(0, 0, 104), use("CoinPile", -68, -68, 136, 136), data_name="coin"),
                   message("bingoTutorial32", 340, 320, 456, 88, 26, weight=700, name="t3", data_wrap=""),
                   use("ButtonPrimary", 428, 424, 280, 72, name="ok", data_text="OK"), data_name="gotCoin")
    return group(*(step(i, *entry) for i, entry in enumerate(STEPS, 1)), frame(len(STEPS) + 1, reward), data_name="tutorial", **HIDDEN)


def voice_settings(sheet):
    rows = (at(32, 88 + 80 * i, rect(0, 0, 576, 72, 10, RAISED), message(key, 16, 4, 300, 64, 24, anchor="start", name="txt"),
               blank("state", 320, 4, 144, 64, 20, MUTED, anchor="end"), use("Switch", 476, 4, name="toggle"), data_name=name)
            for i, (name, key) in enumerate((("bingoVoice", "configBingoVoice"), ("voiceType", "configBingoTypeVoice"), ("joke", "configBingoJoke"))))
    sheet.add("ConfigBingoGameScreen", *STAGE,
              dialog(STAGE, 640, 432, TEXTS["configBingoTitle"], *rows, use("ButtonPrimary", 180, 336, 280, 72, name="save", data_text=TEXTS["save"]),
                     title_name="configTxt", scrim="bgOverlay"), sized=False)


def main():
    sheet = Sheet("bingo", 2400)
    bubbles = (circle(131 * i % 1100 + 20, 197 * i % 580 + 30, 14 + 23 * i % 30, WHITE, fill_opacity=0.035) for i in range(1, 26))
    # The two markers keep the template's felt and sliding chat out of the lounge.
    sheet.add("BingoScreen", *STAGE,
              group(rect(0, 0, *STAGE, 0, radial("#6B2C9E", "#2A1044", cx=0.6, cy=0.45, r=0.75)), *bubbles, data_name="room"),
              marker("table", 568, 320), marker("chat", 0, 0), *left_column(), *lobby(),
              *(use("#BingoCardView", 466 + 430 * (i % 2), 349, name="card" + letter, **HIDDEN) for i, letter in enumerate("ABCD")),
              rect(256, 622, 881, 18, 0, linear((0, NIGHT, 0), (1, NIGHT, 0.6)), data_name="alphaCard", **BLIND),
              at(681, 594, use("RoundPrimary", -32, -32, 64, 64, name="arrows", data_icon="swap_vert"), data_name="nextCardsDown"),
              *top_bar(), achievement_place(1076, 66, 0.28), power_up_info(), final_screen(sheet), tutorial(), demo_overlay(), sized=False)
    for draw in (voice_settings, card, cell, ball, power_ups, chat_rows):
        draw(sheet)
    sheet.write()


if __name__ == "__main__":
    main()
