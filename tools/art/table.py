"""Draws table.svg: the seat and felt template that completes every game's clip, and the widgets around it."""

from table_parts import *

RING_FRAMES = 60
CENTRE = (STAGE_W / 2, STAGE_H / 2)
IN_GAME = 0.75

# Seat: the avatar off the stage, waiting and during a game, then the balloon waiting and during a game.
SEATS = {
    "north": ((568.5, -80), (568.5, 76), (330, 52), ("East", 242, 48), ("Up", 306, 106)),
    "south": ((568.5, 720), (568.5, 564), (56, 584), ("", 544, 442), ("", 44, 474)),
    "west": ((-80, 320), (160, 320), (52, 220), ("", 136, 198), ("West", 106, 192)),
    "east": ((1217, 320), (977, 320), (1085, 220), ("Right", 741, 198), ("East", 771, 192)),
}

# A balloon's tail, by the end of its symbol's name: down on the left unless it says otherwise.
TAILS = {"": ((20, 55), (24, 70), (42, 55)), "Right": ((240, 55), (236, 70), (218, 55)), "Up": ((20, 1), (24, -14), (42, 1)),
         "UpRight": ((240, 1), (236, -14), (218, 1)), "West": ((1, 18), (-14, 28), (1, 38)), "East": ((259, 18), (274, 28), (259, 38))}


def ring_outline(share, half=56, radius=21):
    """The last `share` of a rounded square, walked clockwise from the middle of its top."""
    inner = half - radius
    points = [(0, -half)]
    for quarter, (x, y) in enumerate(((inner, -inner), (inner, inner), (-inner, inner), (-inner, -inner))):
        points += [(x + dx, y + dy) for dx, dy in (polar(radius, quarter * 90 + step * 15) for step in range(7))]
    points.append((0, -half))
    points.reverse()
    left = share * sum(math.dist(a, b) for a, b in zip(points, points[1:]))
    kept = [points[0]]
    for a, b in zip(points, points[1:]):
        part = min(left / math.dist(a, b), 1)
        kept.append((a[0] + (b[0] - a[0]) * part, a[1] + (b[1] - a[1]) * part))
        left -= math.dist(a, b)
        if left <= 0:
            break
    return polygon(kept)[:-1]


def seats(sheet):
    def run_down(index):
        share = 1 - index / RING_FRAMES
        return frame(index + 1, line(ring_outline(share), mix(GOLD, "#FF4B3E", min(max(1 - share * 2.5, 0) * 1.5, 1)), 9))

    sheet.add("TurnRing", 144, 144, *(rect(-56, -56, 112, 112, 21, **pen(GOLD, w, 0.13)) for w in (30, 22)),
              rect(-56, -56, 112, 112, 21, **pen(BAR, 13, 0.85)), *map(run_down, range(RING_FRAMES)), centred=True, rigid=True)

    corners = {"top_left": (-58, -58), "top_right": (24, -58), "bottom_left": (-58, 24), "bottom_right": (24, 24)}
    sheet.add("Avatar", 116, 116, shadow(-48, -48, 96, 96, 14, 8, 3),
              named("avatarImage", frame(1, use("AvatarDefault", 0, 0, 96, 96)), frame(2, rect(0, 0, 96, 96, 0, RAISED)),
                    x=-48, y=-48, data_mask="0 0 96 96 14"),
              rect(-48, -48, 96, 96, 14, BLACK, data_name="overlay", visibility="hidden"),
              named("borda", use("SeatFrame", -48, -48, 96, 96)),
              *(use("VipMark", x, y, 34, 34, name, visibility="hidden") for name, (x, y) in corners.items()),
              hitbox(-48, -48, 96, 96), centred=True, rigid=True, data_labels="buraco:2 parchis:3 poker:4", data_length=4)
    sheet.add("SeatPlace", 96, 96, rect(-48, -48, 96, 96), centred=True)
    sheet.add("SeatChair", 112, 112, use("Chair", -56, -56, 112, 112), centred=True, rigid=True)
    for tail, corners in TAILS.items():
        sheet.add(f"SeatBalloon{tail}", 260, 56, *speech(0, 260, 56, corners), sized=True, data_slice="48 20")
    sheet.add("CheckConnection", 40, 40, circle(20, 20, 19, RED, **pen(CHALK, 2)), icon("signal_wifi_off", 4, 4, 32))
    sheet.add("TableCoin", 150, 48, use("Pill", 20, 6, 124, 36), use("Coin", 0, 0, 48, 48), blank("value", 50, 6, 86, 36, 22, GOLD, 800))


def felt(sheet):
    colours = ("Green", "Blue", "Red", "Black")
    names = labels(*(colour.lower() for colour in colours))
    sheet.add("TableFelt", 720, 400, *(frame(i + 1, use(f"Table{colour}", -360, -200, 720, 400)) for i, colour in enumerate(colours)),
              centred=True, data_labels=names)
    sheet.add("MessageStrip", 720, 64, frame(1, use("PanelDark", 0, 8, 720, 48), blank("msg", 12, 8, 696, 48, 21, weight=600, wrap=True)),
              frame(2, use("PanelDark", 0, 0, 720, 64), blank("msg", 12, 2, 696, 60, 21, weight=600, wrap=True)),
              hitbox(0, 0, 720, 64), sized=True, data_slice="24 20")
    sheet.add("WaitingForPlayersText", 375, 36, blank("text", -125, 0, 500, 36, 22, weight=600))


def buttons(sheet):
    blind = dict(pointer_events="none")
    sheet.add("CompleteWithBotsButton", 308, 72, use("ButtonPrimary", 0, 0, 308, 72),
              named("robot", frame("bots", use("avBot3", 0, 0, 48, 48)), frame("start", icon("play_arrow", 0, 0, 48, INK)), x=12, y=10,
                    data_frames=1, data_labels=labels("bots", "start"), data_mask="0 0 48 48 10"),
              named("coinSlot", circle(22, 22, 21, "#8A5A0C"), use("Coin", 4, 4, 36, 36, "slot"), x=14, y=12, data_frames=2),
              named("bar", rect(0, 0, 308, 6, 3, CHALK), y=80, data_frames=2),
              blank("text", 70, 4, 224, 60, 24, INK, **blind), hitbox(0, 0, 308, 72))
    sheet.add("StartMatchButton", 308, 72, use("ButtonPrimary", 0, 0, 308, 72),
              named("coinSlot", circle(22, 22, 21, "#8A5A0C"), use("Coin", 4, 4, 36, 36, "slot"), x=14, y=12),
              label("Iniciar partida", 62, 4, 230, 40, 24, INK, name="txt", **blind), blank("txt2", 62, 40, 230, 24, 18, INK, 600, **blind))
    for name, words, picture in (("InviteFacebookFriends", "Convidar amigos", "group_add"), ("InvitePlayerButton", "Convidar jogador", "person_add"),
                                 ("CallFriendsButton", "Chamar amigos", "group_add"), ("InviteMultipleFriends", "", "share")):
        sheet.add(name, 275, 64, use("ButtonSecondary", 0, 0, 275, 64), icon(picture, 12, 10, 40), label(words, 52, 3, 213, 54, 20, name="txt", wrap=True, **blind),
                  hitbox(0, 0, 275, 64), sized=True, data_slice="56 10")
    flash = (frame(i + 2, circle(28, 28, 26 + i * 2, **pen(GOLD, 4, 1 - i / 10))) for i in range(10))
    sheet.add("TableCredits", 190, 56, use("Pill", 24, 10, 166, 36), named("effect", *flash, data_length=12, data_stop=12),
              use("Coin", 4, 4, 48, 48, "coin"), blank("plays", 54, 10, 44, 36, 22, GOLD, 800), label("Partidas", 98, 10, 84, 36, 18, weight=600))
    sheet.add("TableMc", 48, 48, frame(1, use("CoinPile", 0, 0, 48, 48)), frame(2, use("Coin", 0, 0, 48, 48)))

    sand = ("hourglass_full", "hourglass_full", "hourglass_empty")
    sheet.add("TimeBank", 64, 120, use("PanelDark", 0, 0, 62, 76),
              named("hourglass", *(frame(i + 1, icon(sand[i], 0, 0, 38, colour)) for i, colour in enumerate(("#00CC00", "#FF871B", "#FF4B3E"))), x=12, y=4),
              blank("txt", 2, 42, 58, 30, 22, weight=800), blank("timerBonus", 0, 80, 62, 30, 22, weight=800))


def achievements(sheet):
    # The trophy drops in and bounces; its marker scales it down.
    drops = [round(-220 * abs(math.cos(i / 17 * 1.5 * math.pi)) * (1 - i / 17) ** 1.5) for i in range(18)]
    sheet.add("AchievementsIcon", 200, 220, *(use("Trophy", 0, 30 + y, 176, 176, "trophy", data_frames=i + 1) for i, y in enumerate(drops)),
              circle(164, 176, 44, RED, **pen(CHALK, 5)), blank("nAchievements", 124, 136, 80, 80, 56, weight=800), hitbox(0, 30, 208, 190), data_stop=18)
    sheet.add("achievementImage_5", 144, 144, rect(0, 0, 144, 144, 12, RAISED, data_name="bg", visibility="hidden"), use("Medal", 8, 8, 128, 128, "medal"))
    sheet.add("botao_fechar_8", 240, 64, use("ButtonLight", 0, 0, 240, 64), label("Fechar", 8, 0, 224, 60, 22, INK, name="closeTxt", pointer_events="none"))
    sheet.add("AchievementWindow", STAGE_W, STAGE_H, scrim(), dialog(
        640, 376, "Nova conquista!", use("achievementImage_5", 32, 100, name="image"),
        blank("achievementName", 200, 96, 408, 44, 28, INK, 800, "start"),
        blank("achievementDesc", 200, 144, 408, 108, 21, SLATE, 400, "start", wrap=True, data_valign="top"),
        use("botao_fechar_8", 64, 284, name="closeButton"), use("ButtonPrimaryIcon", 328, 284, 248, 64, "shareButton", "Compartilhar", "share")))


def chip_lesson(frames, x, y, tail):
    return frame(frames, shadow(x, y, 250, 88, 16, 8, 3), rect(x, y, 250, 88, 16, PAPER), path(tail, PAPER),
                 label("Na sua vez, toque na ficha para aumentar a aposta.", x + 12, y + 4, 176, 80, 18, INK, 600, wrap=True),
                 use("IconButton", x + 186, y + 12, 64, 64, "closeButton", icon="close", color=INK), hitbox(x, y, 250, 88))


def scoreboard(sheet):
    width = 720

    def spin(i):
        return at(28, 28, group(use("Coin", -26, -26, 52, 52, "coin"), transform=f"scale({max(abs(math.cos(i / 36 * 2 * math.pi)), 0.08):.2f} 1)"), data_frames=i + 1)

    sheet.add("rankeadaProMoedaScoreboard_171", 56, 56, *map(spin, range(73)), hitbox(-2, -4, 60, 64), data_stop=1)
    sheet.add("rankeada_pro_ficha_flat_602", 56, 56, use("Coin", 2, 2, 52, 52), hitbox(-2, -4, 60, 64))
    sheet.add("TrickLight", 20, 20, *(frame(i + 1, circle(10, 10, 8, fill, **pen(CHALK, 1.5, 0.6)), line(sign, ink, 2.5) if sign else "")
                                       for i, (fill, sign, ink) in enumerate(((BAR, "", ""), (GREEN, "M6 10.5L9 13.5L14 7", WHITE),
                                                                              (RED, "M7 7L13 13M13 7L7 13", WHITE), (GOLD, "M6 10H14", INK)))))

    def teams(name_width):
        return [part for i, colour in ((1, US), (2, THEM)) for part in (blank(f"team{i}", 260, 44 * i - 38, name_width, 44, 20, weight=600, anchor="start"),
                                                  blank(f"team{i}_points", 652, 44 * i - 38, 62, 44, 24, colour, 800))]

    rule = rect(256, 49, 452, 1, 0, CHALK, fill_opacity=0.15)
    sheet.add("ScoreboardTeams", width, 140, use("PanelDark", 240, 0, 480, 100), rule, *teams(380),
              named("table", use("Pill", 0, 0, 150, 36), label("Mesa", 12, 0, 76, 36, 18, MUTED, 600), x=240, y=106), blank("tableNumber", 326, 106, 56, 36, 20))
    sheet.add("ScoreboardTruco", width, 140, use("PanelDark", 240, 0, 480, 140), rule, *teams(320),
              label("Nós", 528, 6, 56, 44, 20, name="nos"), label("Eles", 528, 50, 56, 44, 20, name="eles"),
              *(use("TrickLight", 568 + 21 * turn, 44 * team - 26, name=f"team{team}_turn{turn}") for team in (1, 2) for turn in (1, 2, 3)),
              label("Valendo", 528, 94, 120, 40, 18, MUTED, 600, "end"), blank("truco_points", 652, 94, 62, 40, 24, weight=800))
    sheet.add("ScoreboardPlayers", width, 188, use("PanelDark", 384, 0, 336, 188, "bg"),
              *(part for i, seat in enumerate(("south", "north", "east", "west")) for part in (
                  blank(f"{seat}_player", 404, 6 + 44 * i, 236, 44, 20, weight=600, anchor="start"), blank(f"{seat}_points", 644, 6 + 44 * i, 68, 44, 24, GOLD, 800))))
    sheet.add("BuracoScoreboard", width, 300, use("PanelDark", -48, 0, width + 48, 64), marker("bar", 0, 0, width, 64), marker("logo", 24, 6, 200, 52),
              *(use(layout, 0, 70, name="bottom", data_frames=i + 1) for i, layout in enumerate(("ScoreboardTeams", "ScoreboardTruco", "ScoreboardPlayers"))),
              named("torneio", use("PanelDark", 0, 0, 224, 196), blank("round", 8, 8, 208, 30, 20), blank("time", 8, 38, 208, 36, 28, GOLD, 800),
                    blank("matchValueLabel", 8, 78, 208, 24, 18, MUTED, 400), blank("matchValue", 8, 102, 208, 28, 20),
                    blank("tournamentPosLabel", 8, 134, 208, 24, 18, MUTED, 400), blank("tournamentPos", 8, 158, 208, 28, 20), x=8, y=70, visibility="hidden"),
              use("RoundSecondary", 525, 4, 56, 56, "rules", icon="help_outline"), use("RoundDanger", 559, 4, 56, 56, "anul", icon="block"),
              use("rankeadaProMoedaScoreboard_171", 618, 4, name="pro_ficha"),
              named("closeButton", frame(1, icon("chevron_left", 0, 10, 44, GOLD)), frame(2, icon("chevron_right", 0, 10, 44, GOLD)), hitbox(0, -8, 64, 76), x=676),
              named("tutorial", chip_lesson(1, 0, 66, "M70 67L46-18L98 67Z"), chip_lesson(2, 184, 0, "M192 1L100-34L222 1Z"), x=622, y=88))


def template(sheet):
    def on(symbol, name, place, scale=1, **more):
        return use(symbol, name=name, transform=placed(*place, scale), **more)

    hidden, place = dict(visibility="hidden"), dict(data_marker="")
    below = [use("Backdrop", 0, 0, STAGE_W, STAGE_H, "room")]
    above = []
    for seat, (off, waiting, playing, _, _) in SEATS.items():
        below += [on("SeatChair", f"chair_hide_{seat}", off), on("SeatPlace", f"chair_hide_{seat}2", off, **place), on("SeatPlace", f"chair_show_{seat}", waiting, **place)]
        above += [on("TurnRing", f"current_player_{seat}", playing, IN_GAME, **hidden), on("Avatar", f"avatar_hide_{seat}", off, **hidden),
                  on("SeatPlace", f"avatar_hide_{seat}2", off, **place), on("SeatPlace", f"avatar_show_{seat}", waiting, **place),
                  on("SeatPlace", f"avatar_mini_{seat}", playing, IN_GAME, **place)]
    below += [on("TableFelt", "table_big", CENTRE, 1.8, **hidden), on("TableFelt", "table", CENTRE)]
    above += [balloon(f"show_{seat}", *waiting) + balloon(seat, *playing) for seat, (*_, waiting, playing) in SEATS.items()]
    above += [achievement_place(750, 0), widget_place("time_bank", 1068, 85), widget_place("credits", 64, 88),
              invitation_places((60, 548, 275, 64), (802, 548, 275, 64))]
    above += [use("BuracoScoreboard", 0, 12, name="scoreboard", **hidden), use("GameTopMenu", 1040, 0, name="menu", **hidden),
              use("Chat", STAGE_W, 0, name="chat", **hidden), strip(640, 120, 420)]
    sheet.add("TableTemplateBelow", STAGE_W, STAGE_H, *below)
    sheet.add("TableTemplateAbove", STAGE_W, STAGE_H, *above)


def draw():
    sheet = TableSheet("table")
    for family in (seats, felt, buttons, achievements, scoreboard, template):
        family(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
