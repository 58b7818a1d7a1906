#!/usr/bin/env python3
"""Draws res/art/tournament.svg: the choice of a level, the fee dialog, the waiting room, the rounds and the standings."""

from lobby_parts import *
from motifs import crown, trophy
from screen_parts import dialog, rays, treasure

PURPLE, HIGHLIGHT, RULE = "#5B2A86", "#FBE9B7", "#CFD5C9"
# By orientation: the size, and where the profile header ends and the bottom bar starts.
STAGES = {1: (PORTRAIT, 80, 872), 2: (LANDSCAPE, 64, 568)}


def ground(number):
    return rect(0, 0, *STAGES[number][0], 0, SURFACE)


def lines(name, x, middle, width, anchor, size=20):
    """One line on frame 1, two on frame 2."""
    def one(field_name, y):
        return label(field_name, "", x, y - 14, width, 28, size, INK, 600, anchor)

    return group(frame(1, one("first", middle)), frame(2, one("first", middle - 13), one("second", middle + 13)), data_name=name)


def marks(sheet):
    cups = (trophy(GOLD), trophy("#BCC6CE"), trophy("#CD8248"), trophy("#4FB3A0"), trophy("#A970D6") + at(0, -17, crown(), scale=0.36))
    sheet.add("TournamentLevelTrophy", 100, 100, *(frame(n, at(50, 50, cup)) for n, cup in enumerate(cups, 1)), rigid=True)
    sheet.add("TournamentTrophy", 56, 56, *(frame(n, use(name, 0, 0, 56, 56)) for n, name in enumerate(("Trophy", "TrophySilver", "TrophyBronze"), 1)),
              frame(4, use("MedalBronze", 8, 8, 40, 40)), sized=False)
    sheet.add("LittleTrophy", 28, 28, use("Trophy", 0, 0, 28, 28), sized=False)
    sheet.add("VersusX", 32, 32, circle(0, 0, 15, RAISED), line("M-5-5L5 5M5-5L-5 5", CHALK, 3), centred=True, sized=False, rigid=True)
    sheet.add("Separator", 608, 2, rect(0, -2, 608, 2, 0, RULE), sized=False)


def logo_spot(width, height):
    spots = [(18, 18, 20, -14), (width - 20, height - 18, 22, 16)]
    return group(rect(0, 0, width, height, 0, GREEN, data_name="bg_color"), spotlight(width, height), category_marks(spots, 0.12),
                 data_name="logoSpot", data_labels=CATEGORIES, pointer_events="none")


def strip(width, height):
    return rect(0, 0, width, height, 0, RAISED) + rect(0, height - 2, width, 2, 0, BLACK, fill_opacity=0.3)


def level_header(number):
    if number == 1:
        return at(0, 80, strip(640, 112), logo_spot(168, 112), use("#TournamentLevelTrophy", 180, 16, 80, 80, name="trophy"),
                  label("title", "", 270, 8, 360, 38, 26, GOLD, 800, "start"),
                  label("desc", "", 270, 46, 360, 56, 18, CHALK, 600, "start", data_wrap=""), data_name="header")
    return at(0, 64, strip(960, 76), logo_spot(140, 76), use("#TournamentLevelTrophy", 152, 8, 56, 60, name="trophy"),
              label("title", "", 218, 8, 204, 60, 24, GOLD, 800, "start"),
              label("desc", "", 430, 8, 340, 60, 18, CHALK, 600, "start", data_wrap=""),
              use("ButtonSecondaryIcon", 776, 8, 172, 58, name="invitePlayer", data_text="Convidar", data_icon="person_add", font_size=20,
                  visibility="hidden"), data_name="header")


def level_card(sheet, name, width, height, tall):
    def enter(x, y, span):
        button = (x, y, span, 60)
        count_x, count_y = (x + span / 2 - 30, y - 34)
        return group(frame(1, use("ButtonConfirm", *button), label("text", "", x + 8, y, span - 16, 56, 22, WHITE, 700)),
                     frame(2, rect(*button, 12, "#C3C9C1"), label("text", "", x + 8, y, span - 16, 60, 22, SOFT_INK, 700)),
                     icon("person", count_x + 6, count_y + 14, 24, "#1D824D"),
                     label("players", "", count_x + 22, count_y, 70, 28, 20, "#14633A", 700, "start"), data_name="enter")

    stand = (8, 8, width - 16, 136) if tall else (8, 8, 124, height - 16)
    cx, cy = stand[0] + stand[2] / 2, stand[1] + stand[3] / 2
    words = ((label("title", "", 8, 150, width - 16, 38, 23, INK, 800), label("desc", "", 10, 188, width - 20, 78, 18, SOFT_INK, data_wrap=""))
             if tall else (label("title", "", 146, 12, 290, 40, 26, INK, 800, "start"),
                           label("desc", "", 146, 52, 290, 84, 19, SOFT_INK, 600, "start", data_wrap="", data_valign="top")))
    sheet.add(name, width, height,
              frame(1, card(0, 0, width, height), rect(*stand, 10, linear(PURPLE, BAR)), rays(cx, cy, 60)),
              frame(2, rect(0, 0, width, height, 14, "#DADED6"), rect(*stand, 10, "#8996A0")),
              use("#TournamentLevelTrophy", cx - 46, cy - 46, 92, 92, name="trophy"),
              frame(2, rigid(cx + 34, cy + 36, circle(cx + 34, cy + 36, 21, RAISED)), icon("lock", cx + 34, cy + 36, 24)), *words,
              enter(16, height - 72, width - 32) if tall else enter(width - 164, 70, 148),
              hitbox(0, 0, width, height), sized=False, data_labels="open:1 locked:2")


def choice(sheet):
    level_card(sheet, "TournamentLevelCard", 608, 148, False)
    level_card(sheet, "TournamentLevelCardHoriz", 223, 372, True)

    def screen(number):
        (width, _), top, _ = STAGES[number]
        height, plate = 76 if number == 1 else 52, 168
        y, step = top + height, (width - 80) // 4

        def tab(i):
            return at(8 + i * step, y, frame(2, rect(4, 8, step - 8, 48, 24, gilt()), label("time", "", 12, 8, step - 24, 48, 24, INK, 800)),
                      frame(1, label("time", "", 12, 8, step - 24, 48, 24, CHALK)), hitbox(0, 0, step, 64),
                      data_name=f"time{i + 1}", data_labels="off:1 on:2")

        cards = (use("#TournamentLevelCard", 16, y + 76 + i * 160, name=f"choice{i + 1}") if number == 1 else
                 use("#TournamentLevelCardHoriz", 16 + i * 235, y + 72, name=f"choice{i + 1}") for i in range(4))
        return frame(number, ground(number), *cards,
                     at(0, top, strip(width, height), logo_spot(plate, height),
                        label("title", "Escolha o horário e o torneio", plate + 16, 4, 440, height - 8, 24, CHALK, 800, "start"), data_name="header"),
                     at(0, y, rect(0, 0, width, 64, 0, BAR), use("IconButton", width - 68, 0, name="plusBtn", data_icon="schedule"),
                        data_name="abaBackground"), *map(tab, range(4)))

    sheet.add("TournamentChoiceScreenBg", 960, 960, *map(screen, STAGES), sized=False)
    fee = (treasure(280, 148, 88), label("descTxt", "", 32, 222, 496, 116, 24, data_wrap=""),
           use("widgets.svg#QXButton", 156, 396, name="closeBtn"), use("widgets.svg#QXButton", 410, 396, name="ok"))
    sheet.add("SubscriptionDialog", 1137, 1137,
              *(frame(n, dialog(stage, 560, 456, "Taxa de inscrição", *fee)) for n, stage in ((1, (640, 1137)), (2, (1137, 640)))), sized=False)


def thermometer(x, y, width, height):
    foot = (height + 216) / 2 - 24
    ticks = "".join(line(f"M108 {foot - i * 72}h10", "#8996A0") + rigid(124, foot - i * 72, lettering(str(i * 100), 124, foot - i * 72 + 6, 18, SOFT_INK, 600, "start"))
                    for i in range(1, 4))
    left, middle = (width + 170) / 2 - 130, height / 2
    return at(x, y, card(0, 0, width, height), rect(58, foot - 232, 44, 250, 22, "#DADED6"), 
              rigid(80, foot + 26, circle(80, foot + 26, 36, "#DADED6"), circle(80, foot + 26, 28, radial("#F2705F", RED))), ticks,
              at(80, foot, rect(-13, -216, 26, 216, 0, linear("#F2705F", RED, to=(1, 0))), data_name="bar"), rect(67, foot - 1, 26, 8, 0, RED),
              label("peopleCaption", "Jogadores na sala", left, middle - 108, 260, 30, 21, SOFT_INK),
              label("numPeople", "", left, middle - 80, 260, 64, 52, INK, 800),
              label("bonusCaption", "Bônus no prêmio", left, middle + 8, 260, 30, 21, SOFT_INK),
              label("bonusPercent", "", left, middle + 36, 148, 64, 52, "#14633A", 800, "end"),
              rigid(left + 154, middle + 68, lettering("%", left + 154, middle + 86, 36, "#14633A", 800, "start")), data_name="termometer")


def waiting_room(sheet):
    def start(width, height):
        y = height - 84
        return (shadow(16, 16, width, height, 14, 5, 2, 0.2) + rect(16, 16, width, height, 14, linear(PURPLE, BAR))
                + label("startCaption", "O torneio começa em", 32, y / 2 - 36, width - 32, 34, 24, CHALK)
                + label("startTime", "", 32, y / 2 - 4, width - 32, 84, 68, GOLD, 700)
                + frame(1, at(40, y + 16, use("ButtonPrimary", 0, 0, width - 48, 68),
                              label("remember5", "Avise-me 5 minutos antes", 12, 2, width - 72, 60, 23, INK, 700), data_name="remember"))
                + frame(2, rect(40, y + 16, width - 48, 68, 12, WHITE, fill_opacity=0.1), icon("check_circle", 76, y + 50, 34, "#8CF0B4"),
                        label("subscribed", "Você será avisado antes do início.", 104, y + 16, width - 128, 68, 21)))

    def friends(x, y, width):
        return (use("ButtonConfirmIcon", x, y, width, 64, name="inviteFb", data_text="Convidar amigos", data_icon="group_add", font_size=21)
                + label("inviteText", "Chame seus amigos do Facebook", x, y + 66, width, 28, 18, SOFT_INK))

    states = dict(data_name="sc", data_labels="open:1 subscribed:2")
    sheet.add("TournamentPreScreenBg", 960, 960,
              frame(1, ground(1), at(0, 192, start(608, 216), thermometer(16, 246, 608, 320), friends(328, 580, 296),
                                     use("ButtonLightIcon", 16, 580, 296, 64, name="invitePlayer", data_text="Convidar jogador",
                                         data_icon="person_add", font_size=21), **states), level_header(1)),
              frame(2, ground(2), at(0, 140, start(456, 288), thermometer(488, 16, 456, 396), friends(16, 320, 456), **states), level_header(2)),
              sized=False)


def heading(name, words, x, y, width, anchor="middle"):
    return label(name, words, x, y, width, 40, 18, SOFT_INK, 700, anchor)


def rounds(sheet):
    def band(height):
        return rect(0, 0, 608, height, 0, HIGHLIGHT, data_name="myPlayerListBackground")

    def figure(name, x, width, y=12, height=42):
        return label(name, "", x, y, width, height, 22, INK, 800)

    sheet.add("TournamentStandingRow", 608, 68, band(68), figure("pos", 4, 72), lines("players", 88, 33, 290, "start"),
              figure("pv", 388, 100), figure("pj", 492, 112), use("#Separator", 0, 68), sized=False)
    sheet.add("TournamentGameRow", 608, 66, band(66), lines("left", 12, 32, 168, "start", 19), lines("right", 428, 32, 168, "end", 19),
              use("#LittleTrophy", 184, 18, name="leftTrophy"), use("#LittleTrophy", 396, 18, name="rightTrophy"),
              figure("leftPoints", 214, 72), figure("rightPoints", 322, 72), use("#VersusX", 304, 32), use("#Separator", 0, 66), sized=False)
    sheet.add("TournamentGridRow", 608, 66, band(66), use("#VersusX", 304, 32, name="versus"), use("#Separator", 0, 66, name="separator"), sized=False)
    sheet.add("TournamentGridCell", 608, 30,
              frame(1, label("nick", "", 12, 0, 198, 30, 19, INK, 600, "start"), figure("points", 214, 72, 0, 30)),
              frame(2, label("nick", "", 398, 0, 198, 30, 19, INK, 600, "end"), figure("points", 322, 72, 0, 30)),
              sized=False, data_labels="left:1 right:2")

    def tab(name, words, x, y, on):
        def face(number, plate, ink):
            counted = name == "gamesTab"
            return frame(number, plate, label("caption", words, 12, 8, 154 if counted else 272, 48, 23, ink, 700, "end" if counted else "middle"),
                         label("curRound", "", 176, 8, 88, 48, 23, ink, 800, "start") if counted else "")

        return at(x, y, face(on, rect(0, 4, 296, 56, 28, gilt()), INK), face(3 - on, rect(0, 4, 296, 56, 28, "#DADED6"), SOFT_INK),
                  hitbox(0, 0, 296, 64), data_name=name)

    def clock(x, y, width, height, title, time):
        return at(x, y, *(frame(n, rect(0, 0, width, height, 14, linear(colour, BAR))) for n, colour in ((1, PURPLE), (2, "#17694A"))),
                  label("title", "", *title, 23), label("time", "", *time, 46, GOLD, 700), data_name="round")

    def table(x, y, bottom):
        return (rect(x, y, 608, bottom - y, 0, PAPER)
                + at(x, y, rect(0, 0, 608, 40, 0, "#DADED6"),
                     frame(1, heading("pos", "#", 4, 0, 72), heading("players", "Jogadores", 88, 0, 290, "start"),
                           heading("wins", "Vitórias", 388, 0, 100), heading("points", "Pontuação", 492, 0, 112)),
                     frame(2, heading("games", "Partidas da rodada", 12, 0, 584)), data_name="playerHeader")
                + at(x, y + 40, hitbox(0, 0, 608, bottom - y - 40), data_name="sc"))

    sheet.add("TournamentRoundScreenBg", 960, 960,
              frame(1, ground(1), table(16, 368, 872), clock(16, 204, 608, 84, (16, 8, 316, 68), (340, 8, 252, 68)),
                    tab("gamesTab", "Rodada", 16, 296, 2), tab("classTab", "Classificação", 328, 296, 1), level_header(1)),
              frame(2, ground(2), table(336, 156, 568), clock(16, 156, 296, 180, (12, 32, 272, 40), (12, 76, 272, 72)),
                    tab("gamesTab", "Rodada", 16, 356, 2), tab("classTab", "Classificação", 16, 428, 1), level_header(2)), sized=False)


def final_standings(sheet):
    def screen(number, name, width, names, column):
        first = width - 4 * column - 4
        sheet.add(name, width, 80,
                  frame(1, rect(0, 0, width, 80, 14, linear("#FFE9A8", "#F7C857"), **pen("#D98E14", 2))),
                  frame(2, rect(0, 0, width, 80, 0, PAPER)), frame("2-3", rect(0, 78, width, 2, 0, RULE)),
                  use("#TournamentTrophy", 6, 12, name="trophy"), label("pos", "", 62, 20, names - 66, 40, 22, INK, 800),
                  lines("players", names, 40, first - names, "start"),
                  *(label(figure, "", first + i * column, 20, column, 40, 21, INK, 700) for i, figure in enumerate(("pv", "pj", "bonus"))),
                  lines("level", first + 3 * column, 40, column, "middle"), sized=False, data_labels="winner:1 runnerUp:2 rest:3")
        y, bottom = (192 if number == 1 else 140), STAGES[number][2]
        titles = (("wins", "Vitórias"), ("points", "Pontuação"), ("bonus", "Bônus"), ("levelHeader", "Nível"))
        return frame(number, ground(number), label("caption", "Classificação final", 24, y + 4, first - 16, 48, 24, INK, 800, "start"),
                     *(heading(key, words, 18 + first + i * column, y + 10, column - 4) for i, (key, words) in enumerate(titles)),
                     at(16, y + 54, hitbox(0, 0, width, bottom - y - 54), data_name="sc"), level_header(number))

    screens = screen(1, "TournamentFinalRow", 608, 116, 84), screen(2, "TournamentFinalRowHoriz", 928, 140, 124)
    sheet.add("TournamentFinalScreenBg", 960, 960, *screens, sized=False)


def draw():
    sheet = Sheet("tournament", 3100)
    for part in (marks, choice, waiting_room, rounds, final_standings):
        part(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
