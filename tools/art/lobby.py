#!/usr/bin/env python3
"""Draws the lobby's first screens: lobby_games.svg (the grid and its logos) and lobby.svg (rooms, bars, tutorial)."""

from emblems import GAMES, LOCALES, TRANSLATED, ball, ems, fan
from lobby_parts import *
from screen_parts import rays


def raised(words, x, y, size, fill, anchor):
    return lettering(words, x, y + 2, size, BLACK, anchor=anchor, fill_opacity=0.38) + lettering(words, x, y, size, fill, anchor=anchor)


def tile_logo(game, name):
    title, _, subtitle = name.partition("|")
    lines, size = [title], min(40, int(146 / ems(title)))
    if size < 28 and "-" in title:
        lines, size = title.replace("-", "-|").split("|"), 30 if subtitle else 36
    middle, pitch = (42 if subtitle else 54) - 4 * (len(lines) - 1), size - 2
    words = "".join(raised(line, 134, round(middle + (i - (len(lines) - 1) / 2) * pitch + size * 0.36), size, WHITE, "start") for i, line in enumerate(lines))
    if subtitle:
        words += raised(subtitle, 135, 82 + 4 * (len(lines) - 1), min(21, int(146 / ems(subtitle))), "#FFE9A8", "start")
    return rect(0, 0, 295, 115, 0, WHITE, fill_opacity=0) + use(f"#art_{game}", 0, 0, transform=placed(4, -4, 0.98)) + words


def poster_logo(game, name):
    title, _, subtitle = name.partition("|")
    size = min(38 if subtitle else 46, int(236 / ems(title)))
    words = raised(title, 125, 168 if subtitle else 184, size, WHITE, "middle")
    if subtitle:
        words += raised(subtitle, 125, 195, 22, "#FFE9A8", "middle")
    scale = 1.06 if subtitle else 1.14
    return rect(0, 0, 250, 200, 0, WHITE, fill_opacity=0) + use(f"#art_{game}", 0, 0, transform=placed(125 - 64 * scale, 0, scale)) + words


def draw_games():
    sheet = Sheet("lobby_games", 1900)
    marks = [(166, 27, 26, -14), (214, 22, 18, 12), (266, 34, 40, 16), (156, 128, 22, 10), (22, 134, 18, -18), (20, 24, 16, 14)]
    sheet.add("GameContainer", 300, 165,
              shadow(0, 4, 300, 152, 18, 5, 3, 0.3), rect(0, 4, 300, 152, 18, GREEN, data_name="bg"),
              rect(0, 4, 300, 152, 18, linear((0, WHITE, 0.1), (0.35, WHITE, 0), (0.36, BLACK, 0), (1, BLACK, 0.4), to=(0.85, 0.75))),
              circle(74, 80, 72, radial((0, WHITE, 0.36), (1, WHITE, 0))), category_marks(marks, 0.11),
              rect(1, 5, 298, 150, 17, **pen(WHITE, 2, 0.2)),
              group(rect(194, 118, 96, 28, 14, BLACK, fill_opacity=0.36), icon("person", 211, 132, 20, "#8CF0B4"),
                    data_name="onlinePerson", visibility="hidden"),
              label("online", "", 222, 118, 60, 28, 18, WHITE, 700, visibility="hidden"),
              sized=False, data_labels=CATEGORIES)
    for game, (drawing, _) in GAMES.items():
        sheet.add(f"art_{game}", 128, 128, at(64, 63, drawing), rigid=True)
    for kind, size, logo in (("tileLogo", (295, 115), tile_logo), ("posterLogo", (250, 200), poster_logo)):
        for game, (_, name) in GAMES.items():
            names = {"pt_BR": name, **{locale: other for locale, other in zip(LOCALES, TRANSLATED.get(game, ())) if other != name}}
            for locale, words in names.items():
                sheet.add(f"{kind}_{game}_{locale}", *size, logo(game, words), rigid=kind == "posterLogo")
    sheet.write()


# By frame label: the room's colour and its picture, centred and about 76 units across.
ROOMS = {
    "treino": ("#1791A8", portrait_picture(-38, -38, 76, "face", "avBot3")),
    "galera": (GREEN, at(0, 2, fan("Ao Kp Qc"), scale=0.66)),
    "rankeada": (BLUE, use("Medal", -33, -33, 66, 66)),
    "rankeadapro": ("#D98E14", use("CoinPile", -36, -38, 72, 72)),
    "torneio": ("#9A46A8", use("Trophy", -32, -32, 64, 64)),
    **{f"level_{n}": (colour, at(0, 0, ball(str(n), colour), scale=1.15)) for n, colour in ((1, GREEN), (2, BLUE), (3, RED))},
}
ROOM_LABELS = " ".join(f"{room}:{number}" for number, room in enumerate(ROOMS, 1))


def room_buttons(sheet):
    sheet.add("RoomIcon", 80, 80, *(frame(number, circle(0, 0, 38, linear(lighter(colour, 0.8), lighter(colour, 0.55))), picture)
                                    for number, (colour, picture) in enumerate(ROOMS.values(), 1)),
              centred=True, sized=False, rigid=True, data_labels=ROOM_LABELS)
    for name, pitch in (("RoomButton", 112), ("RoomButtonHoriz", 100)):
        height, middle = pitch - 12, pitch / 2

        def words(frames, strong, soft):
            return frame(frames, label("msg", "", 130, middle - 38, 350, 38, 28, strong, 800, "start"),
                         label("desc", "", 130, middle, 460, 32, 19, soft, 600, "start"))

        sheet.add(name, 640, pitch,
                  frame(1, card(16, 6, 608, height),
                        group(*(frame(n, edge(16, 6, height, colour)) for n, (colour, _) in enumerate(ROOMS.values(), 1)),
                              data_name="side", data_labels=ROOM_LABELS)),
                  frame(2, rect(16, 10, 608, height - 8, 14, BAR, fill_opacity=0.8, **pen(GOLD, 1.5, 0.5))),
                  use("#RoomIcon", 78, middle, name="icon"), words(1, INK, SOFT_INK), words(2, CHALK, MUTED),
                  icon("chevron_right", 602, middle, 36, "#8996A0"),
                  group(rect(486, middle - 34, 96, 30, 15, "#DDF1E4"), icon("person", 504, middle - 19, 20, "#1D824D"),
                        data_name="playersPlate", visibility="hidden"),
                  label("players", "", 514, middle - 34, 62, 30, 18, "#14633A", 700),
                  hitbox(0, 0, 640, pitch), sized=False, data_labels="plain:1 skins:2")
    sheet.add("BingoPlayNow", 272, 80, use("ButtonPrimary", 0, 0, 272, 80),
              label("playNowText", "Jogar agora", 20, 6, 232, 62, 30, INK, 800), sized=False)


def ranking_button(x, y, width):
    return use("ButtonSecondaryIcon", x, y, width, 64, name="openRanking", data_icon="emoji_events", data_text="Ranking", font_size=22)


def category_band(sheet, name, width, height, cy, *button):
    sheet.add(name, width, height, rect(0, 0, width, height, 0, GREEN, data_name="bg_color"), spotlight(width, height, cy),
              category_marks(scattered(width, height), 0.07), ranking_button(*button), sized=False, data_labels=CATEGORIES)


def heading(words, name="title"):
    return label(name, words, 24, 12, 330, 48, 26, INK, 800, "start")


def player_panel(sheet):
    def winner(i):
        return at(16 + i * 144, 68, portrait_picture(28, 0, 88, "avatar"), rigid(72, 44, circle(72, 44, 44, **pen(GOLD, 3))),
                  label("nick", "", 2, 96, 140, 30, 19, INK), at(84, 36, rect(0, 0, 56, 56), data_name="trophy"),
                  data_name=f"player_{i}", visibility="hidden", pointer_events="none")

    sheet.add("LastWinners", 608, 208, card(0, 0, 608, 208), heading("Últimos vencedores", "last"),
              *(rigid(x, 112, circle(x, 112, 40, SURFACE), icon("emoji_events", x, 112, 44, "#D3D8CC")) for x in range(88, 521, 144)), *map(winner, range(4)), sized=False)
    sheet.add("AchievementsBar", 608, 64, use("ButtonLight", 0, 0, 608, 64, data_text="Ver todas as conquistas"), sized=False)
    sheet.add("AchievementsBlock", 608, 260, label("title", "Conquistas", 8, 190, 592, 52, 26, INK, 800, "start"), sized=False)
    sheet.add("RankingTab", 112, 56, rect(0, 4, 112, 48, 24, SURFACE), rect(0, 4, 112, 48, 24, gilt(), data_name="bg"),
              label("text", "", 6, 4, 100, 48, 19, INK, 700), hitbox(0, -4, 112, 64), sized=False)
    tabs = (use("#RankingTab", -288 + i * 116, -20, name=period) for i, period in enumerate(("day", "week", "month", "year", "level")))
    sheet.add("RankingPanel", 608, 220, use("header.svg#StatsGround", 0, 0, 608, 220, name="bg"), heading("Ranking"),
              label("friendsLabel", "Amigos", 360, 12, 172, 48, 20, SOFT_INK, 600, "end"), use("Checkbox", 532, 4, name="friendsCheckbox"),
              at(304, 92, rect(-288, 48, 584, 42, 10, "#FBE9B7"), *tabs, data_name="ranking"), sized=False)


def skins(frames, size, logo, button, ranking):
    return frame(frames, rect(0, 0, *size, 0, "#8E2A18"), spotlight(*size, 0.3), group(*(
        pip("ecpo"[i % 4], x, y, s, WHITE, turn) for i, (x, y, s, turn) in enumerate(scattered(*size))), opacity=0.05),
        use("lobby_games.svg#posterLogo_truco_pt_BR", *logo), use("ButtonPrimary", *button, name="jogar", data_text="Jogar agora", font_size=32),
        ranking_button(*ranking))


def backgrounds(sheet):
    sheet.add("GameChoiceScreenHoriz", 960, 960, frame(1, use("BackdropPortrait", 0, 0, *PORTRAIT)), frame(2, use("Backdrop", 0, 0, *LANDSCAPE)), sized=False)
    category_band(sheet, "CategoryBand", 640, 300, 0.62, 440, 158, 184)
    category_band(sheet, "CategoryColumn", 312, 640, 0.46, 56, 112, 200)
    sheet.add("RoomChoiceScreenHoriz", 960, 1137,
              frame(1, rect(0, 0, *PORTRAIT, 0, SURFACE), marker("rooms", 0, 306)),
              frame(2, rect(0, 0, *LANDSCAPE, 0, SURFACE), marker("rooms", 316, 67)),
              skins(3, PORTRAIT, (180, 92, 280, 224), (120, 328, 400, 88), (440, 172, 184)), frame(3, marker("rooms", 0, 436)),
              skins(4, LANDSCAPE, (35, 150, 250, 200), (32, 390, 256, 88), (60, 494, 200)), frame(4, marker("rooms", 316, 88)),
              sized=False, data_labels="portrait:1 landscape:2 truco_vert:3 truco_horiz:4")


def play_now(sheet):
    def pressed(name, look, width, height, *words):
        """Sinks for a moment from frame 2 on."""
        return group(frame("1,5", use(look, 0, 0, width, height)), frame("2-4", use(look, 4, 3, width - 8, height - 4)), *words,
                     data_name=name, data_stop="5")

    sheet.add("PlayBotButton", 448, 104, pressed("bot", "ButtonPrimary", 448, 104, icon("play_arrow", 52, 50, 52, INK),
                                                 label("txt", "", 84, 12, 320, 74, 36, INK, 800)), sized=False)
    sheet.add("PlayOnlineButton", 448, 104, pressed("online", "ButtonSecondary", 448, 104, icon("public", 52, 50, 44, GOLD),
                                                    label("onlineTxt", "", 84, 12, 320, 44, 30, CHALK, 800),
                                                    label("txt", "Desafie outros jogadores", 84, 56, 320, 30, 20, MUTED)), sized=False)

    def layout(frames, size, top, menu):
        width, height = size
        x = width / 2 - 224
        return frame(frames, rect(0, 0, width, height, 0, GREEN, data_name="transColor"),
                     group(spotlight(width, height, 0.3), category_marks(scattered(width, height, 128), 0.06),
                           rays(width / 2, top * 0.49, top * 0.46, WHITE),
                           data_name=f"bgCategory{frames}", data_labels=CATEGORIES, pointer_events="none"),
                     use("#PlayBotButton", x, top, name="playBot"), use("#PlayOnlineButton", x, top + 124, name="playRank"),
                     field("otherRoom", x, top + 248, 448, 64, 26, WHITE),
                     use("RoundSecondary", 16, 16, name="back", data_icon="arrow_back"),
                     use("RoundSecondary", width - 80, 16, name=menu, data_icon="menu"))

    sheet.add("PlayNowOverlay", 960, 960, layout(1, PORTRAIT, 520, "menuPort"), layout(2, LANDSCAPE, 290, "menuLand"), sized=False)


SLIDES = [
    ("treino", "TREINO", "Aprenda as regras e treine contra os robôs, no seu ritmo."),
    ("galera", "GALERA", "Jogue por diversão com outras pessoas, sem arriscar pontos."),
    ("rankeada", "RANKEADA", "Cada vitória vale pontos. Suba no ranking do dia, da semana e do ano."),
    ("rankeadapro", "RANKEADA PRO", "Aposte moedas, ganhe pontos extras e enfrente os melhores."),
    ("torneio", "TORNEIO", "Vença rodada após rodada e leve o troféu para o seu perfil."),
]


def tutorial(sheet):
    def slide(number, room, title, words):
        dots = (circle(280 + (i - 2) * 24, 404, 6, GOLD if i == number - 2 else "#4A5E6C") for i in range(len(SLIDES)))
        return frame(number, use("#RoomIcon", 0, 0, name=f"picture{number}", data_frame=room, transform=placed(280, 124, 1.9)),
                     label(f"title{number}", title, 32, 220, 496, 52, 36, GOLD, 800),
                     label(f"words{number}", words, 48, 276, 464, 104, 24, data_wrap=""), *dots)

    rooms = (use("#RoomIcon", 0, 0, name=room, data_frame=room, transform=placed(x, y, scale))
             for room, x, y, scale in (("treino", 160, 136, 1.2), ("torneio", 400, 136, 1.2), ("rankeadapro", 280, 120, 1.7)))
    sheet.add("TutorialSlides", 560, 480, use("PanelRaised", 0, 0, 560, 480), rays(280, 124, 120),
              frame(1, group(*rooms, data_name="knowRooms", pointer_events="none"),
                    label("invitation", "Conheça as salas", 32, 216, 496, 52, 36, GOLD, 800),
                    label("question", "Veja em poucos passos onde jogar do seu jeito.", 48, 272, 464, 80, 24, data_wrap=""),
                    use("ButtonSecondary", 32, 376, 224, 72, name="close", data_text="Agora não"),
                    use("ButtonPrimary", 272, 376, 256, 72, name="ok", data_text="Vamos lá!")),
              *(slide(number, *content) for number, content in enumerate(SLIDES, 2)),
              frame(2, use("IconButton", 488, 8, name="exit", data_icon="close")),
              frame(f"2-{len(SLIDES) + 1}", label("hint", "Toque para continuar", 32, 424, 496, 36, 20, MUTED)), sized=False)
    sheet.add("GuidedTutorial", 960, 960,
              *(frame(n, use("Scrim", 0, 0, w, h), use("#TutorialSlides", (w - 560) / 2, (h - 480) / 2, name="tuto"))
                for n, (w, h) in enumerate((PORTRAIT, LANDSCAPE), 1)), sized=False)


def bars(sheet):
    sheet.add("BarButton", 80, 72, field("icon", 0, 6, 80, 38, 32, CHALK, 400, font_family="Material Icons"),
              field("label", 1, 43, 78, 24, 16, MUTED, 600), hitbox(0, 0, 80, 72), sized=False)

    def buttons(x, y, step, *items):
        return (use("#BarButton", x + i * step, y, name=name, data_icon=glyph, data_text=words) for i, (name, glyph, words) in enumerate(items))

    def ground(width, height):
        return rect(0, 0, width, height, 0, BAR) + rect(0, 0, width, 2, 0, GOLD, fill_opacity=0.55)

    site = (("mainMenu", "home", "Início"), ("rules", "menu_book", "Regras"), ("matchReport", "history", "Partidas"),
            ("performance", "bar_chart", "Números"), ("extract", "receipt", "Extrato"))
    social = (("bug", "help", "Suporte"), ("chat", "chat", "Chat"), ("search", "search", "Buscar"), ("tindrel", "people", "Amigos"))
    sheet.add("LobbyBottomBar", 960, 88, group(frame(1, ground(640, 88)), frame(2, ground(960, 72)), data_name="bg"),
              group(*(rect(x, 37, 120, 2, 1, GOLD, fill_opacity=0.4) for x in (280, 560)),
                    rigid(480, 38, *(pip(suit, 420 + 40 * i, 38, 22, GOLD, fill_opacity=0.7) for i, suit in enumerate("ecpo"))),
                    data_name="flourish", pointer_events="none"),
              frame(1, *buttons(8, 8, 82, *site), use("widgets.svg#UserCredit", 428, 45, name="coins")),
              frame(2, *buttons(16, 1, 96, *site), *buttons(576, 1, 96, *social)), sized=False)

    statuses = (("Online", "#4CD98A"), ("Offline", "#F0707A"), ("Invisível", MUTED))
    sheet.add("ChatStatusLabel", 160, 64, *(frame(n, rigid(22, 32, circle(22, 32, 8, colour)), label(f"text{n}", words, 38, 8, 106, 48, 21, anchor="start"))
                                           for n, (words, colour) in enumerate(statuses, 1)), hitbox(0, 0, 160, 64), sized=False)
    items = (("config", "settings", "Ajustes"), social[0], social[2], social[3], social[1])
    sheet.add("MenuTopMc", 640, 220, rect(0, 0, 640, 81, 0, RAISED), rect(0, 79, 640, 2, 0, BLACK, fill_opacity=0.3),
              *(frame(n, rect(8 + i * 88, 8, 80, 71, 10, BAR), rect(16 + i * 88, 75, 64, 4, 2, GOLD)) for i, n in enumerate((2, 3, 4))),
              group(*(frame(n, path("M588 4H612L600-6Z", colour)) for n, colour in enumerate((MUTED, GOLD, RED), 1)),
                    data_name="arrow", data_labels="vip:2 truco:3", pointer_events="none"),
              *buttons(8, 6, 88, *items),
              at(448, 10, rect(0, 4, 184, 56, 28, BAR), use("#ChatStatusLabel", 4, 0, name="texts"),
                 frame(1, icon("expand_more", 162, 32, 28, MUTED)), frame(2, icon("expand_less", 162, 32, 28, GOLD)), data_name="status"),
              frame(7, use("PanelDark", 448, 80, 184, 140), use("#ChatStatusLabel", 452, 86, name="option1"),
                    use("#ChatStatusLabel", 452, 150, name="option2")), sized=False)


def ranking(sheet):
    sheet.add("RankingEntry", 500, 76, rect(0, 0, 500, 76, 12, PAPER), label("pos", "", 8, 14, 64, 48, 26, "#9A6508", 800),
              group(portrait_picture(80, 10, 56), data_name="avatar"), label("playerName", "", 150, 14, 210, 48, 24, INK, 700, "start"),
              label("points", "", 364, 14, 120, 48, 22, SOFT_INK, 700, "end"), sized=False)
    periods = (("day", "Dia"), ("week", "Semana"), ("month", "Mês"), ("year", "Ano"), ("allways", "Geral"))

    def tabs(x, y, step):
        return rect(x, y, step * 5, 64, 32, BAR) + "".join(
            tag("text", words, data_name=name, data_box=f"{x + i * step} {y} {step} 64", font_size=20, font_weight=700,
                text_anchor="middle", fill=MUTED if i else GOLD) for i, (name, words) in enumerate(periods))

    def top(width):
        return rect(0, 0, width, 80, 0, BAR) + use("IconButton", 8, 8, name="back", data_icon="arrow_back") + \
            label("title", "Ranking", 80, 12, 240, 56, 30, CHALK, 800, "start") + marker("logoPlace", width - 236, 7, 220, 66)

    def mine(x, y):
        return use("PanelRaised", x, y, *((600, 150) if x == 20 else (360, 400)))

    sheet.add("RankingScreenHoriz", 960, 960,
              frame(1, use("BackdropPortrait", 0, 0, *PORTRAIT), top(640), mine(20, 104), tabs(20, 284, 120),
                    at(44, 124, portrait_picture(0, 0, 110), data_name="myAvatar"),
                    label("myNick", "", 176, 130, 280, 52, 32, CHALK, 800, "start"), label("myPoints", "", 176, 184, 280, 40, 24, MUTED, 600, "start"),
                    label("myPos", "", 460, 134, 144, 90, 52, GOLD, 800), marker("scrollFriends", 20, 372, 600, 480)),
              frame(2, use("Backdrop", 0, 0, *LANDSCAPE), top(960), mine(32, 124), tabs(428, 90, 100),
                    at(157, 164, portrait_picture(0, 0, 110), data_name="myAvatar"),
                    label("myNick", "", 48, 288, 328, 52, 32, CHALK, 800), label("myPoints", "", 48, 444, 328, 40, 24, MUTED),
                    label("myPos", "", 48, 348, 328, 90, 64, GOLD, 800), marker("scrollFriends", 428, 164, 500, 400)), sized=False)


def draw():
    sheet = Sheet("lobby", 3100)
    for part in (room_buttons, player_panel, bars, backgrounds, play_now, tutorial, ranking):
        part(sheet)
    sheet.write()


if __name__ == "__main__":
    draw_games()
    draw()
