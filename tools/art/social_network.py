"""Draws res/art/social_network.svg: the own table, the event form, the social network's lobby and its tour."""

from account_parts import entry
from lobby_parts import FLOOR, MUTED, SOFT_INK, card, icon
from motifs import sparkle
from screen_parts import label, use
from social import view
from svg import *


def holder(name, x=0, y=0):
    """An empty clip that the code fills."""
    return at(x, y, "", data_name=name)


def action(kind, name, words, picture, x, y, width, height=64, size=20):
    return use(f"Button{kind}Icon", x, y, width, height, name, data_text=words, data_icon=picture, font_size=size)


def ground(width, height):
    return rect(0, 0, width, height, 0, radial("#1F8A5B", "#0A3A28", r=0.75))


def picture(x, y, size, radius):
    return at(x, y, use("faces.svg#AvatarDefault", 0, 0, size, size, "standIn"), marker("picture", 0, 0, size, size),
              data_name="avatar", data_rigid=f"{size / 2:g} {size / 2:g}", data_mask=f"0 0 {size} {size} {radius}")


def no_friends(x, y, width):
    return at(x, y, icon("people", width / 2, 36, 72, MUTED),
              label("text", "Chame os seus amigos para jogar", 16, 80, width - 32, 64, 21, MUTED, data_wrap=""), data_name="noFriends")


def title_bar(width, back, title, title_x):
    return (use("TopBar", 0, 0, width, 80) + use("IconButton", 8, 8, 64, 64, back, data_icon="arrow_back")
            + marker("logoArea", 80, 8, 214, 64) + label("title", title, title_x, 0, 320, 80, 28, CHALK, 800, "end" if width < 960 else "middle"))


def own_table(sheet):
    sheet.add("FriendSelectBox", 360, 72, rect(0, 0, 360, 72, 12, PAPER), picture(8, 8, 56, 10),
              label("myName", "", 76, 0, 216, 72, 21, INK, 700, "start"),
              group(frame(1, use("Checkbox", 292, 4, 64, 64, data_frame="on")), frame(2, use("Checkbox", 292, 4, 64, 64)),
                    data_name="check", data_labels="set:1 clear:2"), hitbox(0, 0, 360, 72), sized=False)

    def friends(x, y, height):
        return (use("PanelDark", x, y, 392, height) + label("heading", "Convidar amigos", x + 16, y, 360, 56, 22, GOLD, 700)
                + view(x + 16, y + 56, 368, height - 68) + no_friends(x, y + height / 2 - 56, 392))

    def buttons(x, y, width):
        return (action("Primary", "moreFriends", "Chamar amigos", "group_add", x, y, width, 72)
                + action("Secondary", "shareOnFeed", "Publicar no mural", "share", x + width + 16, y, width, 72))

    sheet.add("MyFacebookTableScreen", 960, 960,
              frame(1, ground(640, 960), title_bar(640, "back", "Mesa privada", 300), marker("table_0", 80, 96, 480, 320),
                    friends(124, 432, 416), buttons(24, 868, 288)),
              frame(2, ground(960, 640), title_bar(960, "back", "Mesa privada", 320), marker("table_0", 24, 128, 504, 368),
                    friends(552, 96, 528), buttons(16, 552, 252)), sized=False)


def event_form(sheet):
    def asked(caption, name, x, y, width, **more):
        return label(f"{name}Caption", caption, x, y, width, 32, 20, SOFT_INK, 700, "start") + entry(name, x, y + 32, width, **more)

    sheet.add("FacebookEventScreen", 960, 640, rect(0, 0, 960, 640, 0, SURFACE), title_bar(960, "goBack", "Agendar partida", 320),
              action("Secondary", "anotherGame", "Outro jogo", "apps", 728, 8, 216),
              asked("Nome do evento", "eventName", 24, 104, 504, data_hint="Partida com os amigos"),
              asked("Descrição", "description", 24, 224, 504, data_hint="Venha jogar com a gente!"),
              asked("Data", "curDate", 24, 344, 208, data_max=10), asked("Começo", "initTime", 248, 344, 132, data_max=5),
              asked("Término", "endTime", 396, 344, 132, data_max=5),
              action("Primary", "scheduleButton", "Agendar partida", "event", 24, 536, 504, 80, 26),
              use("PanelDark", 552, 96, 392, 528), entry("nameSearch", 568, 112, 360, data_hint="Buscar pelo nome"),
              view(568, 188, 368, 424), sized=False)


def top_bar(sheet):
    def tab(name, x, picture):
        return at(x, 0, frame(1, rect(0, 0, 188, 64, 0, "#2C4859"), rect(0, 59, 188, 5, 0, GOLD)),
                  label("title", "", 8, 2, 172, 32, 19, CHALK, 800), icon(picture, 72, 45, 20, GOLD),
                  label("online", "", 88, 32, 90, 26, 18, MUTED, 700, "start"), hitbox(0, 0, 188, 64), data_name=name, data_labels="on:1 off:2")

    tabs = (tab(name, 188 * i, "person" if i else "confirmation_number") for i, name in enumerate(("facebook", "rankeada", "galera", "treino")))
    sheet.add("LobbyTopBar", 960, 140, rect(0, 0, 960, 76, 0, BAR), rect(0, 76, 960, 64, 0, RAISED),
              group(rect(3, 3, 70, 70, 16, gilt()), data_name="selectedGame", visibility="hidden"),
              at(0, 76, *tabs, label("online", "", 756, 0, 116, 64, 19, GOLD, 700), data_name="chooseRoom"), sized=False)
    sheet.add("LobbyStripGame", 76, 76, hitbox(0, 0, 76, 76), sized=False)


def friends_panel(sheet):
    dots = (frame(n, circle(44, 44, 7, colour, **pen(BAR))) for n, colour in enumerate((GREEN, GOLD, "#9AA5AC"), 1))
    sheet.add("FriendPortrait", 56, 56, picture(2, 2, 50, 10), rigid(44, 44, *dots, data_name="status"),
              rigid(10, 10, circle(10, 10, 9, GOLD), icon("add", 10, 10, 16, INK), data_name="haveInstalled"), hitbox(0, 0, 56, 56), sized=False)
    sheet.add("LobbyFriendsPanel", 472, 344, use("PanelDark", 0, 0, 472, 344), label("heading", "Convidar amigos", 72, 0, 328, 56, 22, GOLD, 700),
              no_friends(0, 112, 472), holder("portraits", 13, 56),
              use("IconButton", 4, -4, 64, 64, "previousFriends", data_icon="chevron_left"),
              use("IconButton", 404, -4, 64, 64, "nextFriends", data_icon="chevron_right"), sized=False)


def lobby(sheet):
    sheet.add("LobbyPickerGame", 168, 172, shadow(-82, -84, 164, 168, 16), rect(-82, -84, 164, 168, 16, GREEN, data_name="plate"),
              hitbox(-82, -84, 164, 168), centred=True, sized=False)
    burst = (frame(f"{2 * step}-{2 * step + 1}", *(sparkle(*polar(16 + 5 * step, 45 * ray), 10 - step) for ray in range(8))) for step in range(1, 8))
    sheet.add("FreePlays", 200, 48, rect(0, 0, 200, 48, 24, BAR), label("caption", "Partidas", 20, 0, 112, 48, 20, MUTED, 600, "start"),
              label("plays", "", 132, 0, 56, 48, 26, GOLD, 800), at(160, 24, *burst, data_name="effect", data_length=16, data_stop=16), sized=False)

    def partner(name, x, colour, picture, words, note):
        return at(x, 300, card(0, 0, 360, 216, lit(colour)), icon(picture, 180, 60, 80), label("text", words, 16, 108, 328, 52, 26, WHITE, 800),
                  label("note", note, 16, 160, 328, 36, 20, WHITE), data_name=name)

    def heading(name, words, y, size, colour):
        return label(name, words, 48, y, 864, size + 20, size, colour, 800 if size > 26 else 600)

    rules = at(16, 576, use("PanelDark", 0, 0, 440, 296), label("title", "Como funcionam as partidas", 20, 0, 356, 64, 22, GOLD, 700, "start"),
               icon("unfold_more", 404, 32, 32, GOLD),
               label("desc", "Cada jogo na mesa privada gasta uma partida. Você recebe mais quando um amigo aceita o seu convite.",
                     20, 64, 400, 128, 20, CHALK, 400, "start", data_wrap=""),
               use("ButtonText", 20, 196, 400, 64, "link", data_text="Leia mais"), data_name="ruleBox")
    sheet.add("LobbyErrorOverlay", 960, 640, use("Scrim", 0, 0, 960, 640), use("Panel", 200, 180, 560, 280),
              label("msg", "", 224, 200, 512, 104, 26, INK, 700, data_wrap=""), label("msg2", "", 224, 304, 512, 80, 21, SOFT_INK, 400, data_wrap=""),
              label("hint", "Toque para continuar", 224, 400, 512, 40, 19, BLUE), sized=False)
    sheet.add("RoomScreenFacebook", 960, 640, ground(960, 640),
              # The floor that the code puts there is smaller: its shading goes on around it.
              frame(1, rect(0, 138, 960, 527, 0, radial(*FLOOR, r=0.72))), holder("tables"),
              frame(1, action("Primary", "freePlace", "Jogar agora", "play_arrow", 664, 568, 280, size=24)),
              frame(2, marker("table_0", 48, 204, 376, 264), use("#FreePlays", 16, 152, name="freePlays"),
                    use("RoundSecondary", 392, 148, 64, 64, "howTo", data_icon="help_outline"),
                    label("wantToPlayWithOthers", "", 16, 472, 440, 32, 19), action("Secondary", "goToCommunity", "Jogar com a galera", "people", 76, 506, 320, 60),
                    use("#LobbyFriendsPanel", 472, 148, name="friends"), action("Primary", "callFriends", "Chamar amigos", "group_add", 472, 500, 472, size=24),
                    action("Secondary", "shareOnFeed", "Publicar no mural", "share", 472, 570, 232, size=18),
                    action("Secondary", "scheduleEvent", "Agendar partida", "event", 712, 570, 232, size=18)),
              frame(3, heading("youChoose", "Você escolheu", 36, 24, CHALK), marker("logoArea", 280, 88, 400, 120), holder("chosenGame"),
                    heading("withWho", "Com quem você quer jogar?", 228, 32, GOLD), use("#FreePlays", 736, 556, name="freePlays"),
                    partner("playFacebook", 104, BLUE, "people", "Com os meus amigos", "Mesa privada"),
                    partner("playKelmora", 496, "#B5642A", "public", "Jogar com a galera", ""),
                    action("Secondary", "anotherGame", "Outro jogo", "apps", 24, 548, 240)),
              frame(4, use("games.svg#KelmoraLogo", 345, 16, 270, 72), heading("welcome", "Que bom ver você!", 92, 32, GOLD),
                    heading("clickGame", "Escolha um jogo", 140, 24, CHALK), holder("gamesPanel", 120, 288), heading("onlinePlayers", "", 576, 24, GOLD)),
              rules, use("#LobbyTopBar", 0, 0, name="topBar"),
              use("#LobbyErrorOverlay", 0, 0, name="errorOverlay", visibility="hidden"), sized=False)


def tour(sheet):
    def up(x, y):
        return at(x, y, path("M0 0L28 32H12V64H-12V32H-28Z", gilt(), **pen(INK, 3)))

    def down(x, y):
        return at(x, y, up(0, 0), turn=180)

    subjects = {1: (up(380, 70), up(94, 138), up(282, 138), up(470, 138), up(658, 138), at(872, 42, up(0, 0), turn=90)),
                2: (up(250, 256), up(440, 256), at(944, 300, up(0, 0), turn=90), down(840, 560)),
                3: (down(80, 568), up(910, 154), up(814, 130)), 5: (up(236, 290), up(708, 290))}
    places = [(f"c{card}m{message}", arrow) for card, arrows in subjects.items() for message, arrow in enumerate(arrows, 1)]
    arrows = group(*(frame(n, arrow) for n, (_, arrow) in enumerate(places, 1)), data_name="arrows", pointer_events="none",
                   data_labels=" ".join(f"{name}:{n}" for n, (name, _) in enumerate(places, 1)))
    poses = (frame(n, icon(pose, 44, 44, 26, INK)) for n, pose in enumerate(("pan_tool", "thumb_up", "star", "touch_app"), 1))
    guide = at(226, 428, circle(0, 0, 60, gilt()), at(-56, -56, use("faces.svg#avBot5", 0, 0, 112, 112), data_name="face", data_mask="0 0 112 112 56"),
               circle(44, 44, 21, GOLD), *poses, data_name="zelador", data_rigid="0 0", data_labels="c1m4:1 c3m2:1 c5m1:2 c7m1:3 c1m2:4 c5m2:4")
    sheet.add("TutorialCard", 960, 640, card(152, 352, 656, 208), guide, label("txt", "", 304, 364, 440, 116, 22, INK, 600, "start", data_wrap=""),
              use("IconButton", 744, 352, 64, 64, "close", data_icon="close", color=SOFT_INK),
              at(648, 484, use("RoundLight", 0, 0, 64, 64, "previous", data_icon="chevron_left"),
                 use("RoundPrimary", 80, 0, 64, 64, "next", data_icon="chevron_right"), data_name="btnPlay"),
              at(304, 484, use("ButtonPrimary", 0, 0, 240, 64, "btn1", font_size=19), use("ButtonLight", 248, 0, 240, 64, "btn2", font_size=19),
                 data_name="tourButton"), arrows, sized=False)


if __name__ == "__main__":
    network = Sheet("social_network", 2200)
    for draw in (own_table, event_form, top_bar, friends_panel, lobby, tour):
        draw(network)
    network.write()
