"""Draws res/art/social.svg: the friend list, the conversation, the player card, performance and search."""

from account_parts import button, entry
from lobby_parts import MUTED, SOFT_INK, card, icon
from screen_parts import label, use
from svg import *

RULE, CHAT_GROUND, HIGHLIGHT = "#D5DACF", "#E3E8DC", "#FCEBC0"
LIST_WIDTH = 454


def face(x, y, size, name="avatar"):
    """A round picture whose holder is `image`."""
    holder = rigid(48, 48, frame(1, use("faces.svg#AvatarDefault", 0, 0, 96, 96)), frame(2, rect(0, 0, 96, 96, 0, RAISED)),
                   data_name="image", data_mask="0 0 96 96 48")
    return at(x, y, holder, scale=size / 96, data_name=name)


def presence(x, y, ring, name="status"):
    return at(x, y, circle(0, 0, 12, ring), frame(1, circle(0, 0, 9, GREEN)), frame(2, circle(0, 0, 9, "#9AA5AC")),
              data_name=name, data_labels="online:1 offline:2", data_rigid="0 0", pointer_events="none")


def view(x, y, width, height):
    return rect(x, y, width, height, data_name="view", data_marker="")


def notice(name, picture, words, x, y, width, **more):
    return at(x, y, icon(picture, width / 2, 48, 96, "#B4BDB2"),
              label("text", words, 32, 104, width - 64, 80, 22, SOFT_INK, 600, data_wrap=""), data_name=name, **more)


def round_button(kind, name, picture, x, y, **more):
    return use(f"Round{kind}", x, y, 64, 64, name=name, data_icon=picture, **more)


def selector(name, x, y, width, prompt=None):
    hint = label("prompt", prompt, 20, 0, width - 72, 64, 23, SOFT_INK, 400, "start") if prompt else ""
    return at(x, y, use("FieldBox", 0, 0, width, 64), hint, label("text", "", 20, 0, width - 72, 64, 23, INK, 600, "start"),
              icon("expand_more", width - 30, 32, 32, SOFT_INK), data_name=name)


def friend_row(width, height):
    size = height - 24
    left = size + 36
    return (rect(0, 0, width, height, 0, PAPER) + rect(0, 0, width, height, 0, HIGHLIGHT, data_name="bg", visibility="hidden")
            + rect(left, height - 1, width - left, 1, 0, RULE) + face(16, 12, size) + presence(size + 6, size + 2, PAPER)
            + label("userName", "", left, 6, width - left - 112, 34, 24, INK, 700, "start")
            + label("time", "", width - 112, 6, 96, 34, 18, SOFT_INK, 600, "end")
            + label("lastMsg", "", left, 40, width - left - 16, 28, 20, SOFT_INK, 400, "start")
            + label("location", "", left, 68, width - left - 16, 26, 18, "#1B7A48", 600, "start") + hitbox(0, 0, width, height))


def friend_list(sheet):
    def empty(y, width):
        return notice("noFriends", "people", "Você ainda não tem amigos. Toque na foto de um jogador para adicioná-lo.", 0, y, width,
                      visibility="hidden")

    search = at(16, 76, use("FieldBox", 0, 0, LIST_WIDTH - 32, 56), icon("search", 30, 28, 30, SOFT_INK),
                field("nick", 56, 0, LIST_WIDTH - 104, 56, 22, INK, 600, "start", data_input="", data_hint="Pesquisar"), data_name="search")
    sheet.add("FriendListScreenHoriz", 960, 960,
              frame(1, rect(0, 0, 640, 960, 0, SURFACE), rect(0, 80, 640, 72, 0, RAISED), icon("people", 40, 116, 36, GOLD),
                    label("title", "Amigos", 72, 80, 400, 72, 28, CHALK, 800, "start"), view(0, 152, 640, 721), empty(380, 640)),
              frame(2, rect(0, 0, 960, 640, 0, SURFACE), rect(LIST_WIDTH, 0, 960 - LIST_WIDTH, 640, 0, CHAT_GROUND),
                    rect(0, 64, LIST_WIDTH, 80, 0, RAISED), search, view(0, 144, LIST_WIDTH, 425), empty(250, LIST_WIDTH),
                    notice("hint", "forum", "Escolha um amigo para conversar", LIST_WIDTH, 220, 960 - LIST_WIDTH)), sized=False)
    sheet.add("FriendListEntry", 640, 104, frame(1, friend_row(640, 104)), frame(2, friend_row(LIST_WIDTH, 100)), sized=False)


def message_input(x, y, width):
    return at(x, y, rect(0, 0, width, 80, 0, SURFACE), use("FieldBox", 12, 8, width - 100, 64, name="textArea"),
              field("textToSend", 32, 8, width - 140, 64, 22, INK, 600, "start", data_input="", data_max=1000, data_hint="Escreva uma mensagem"),
              round_button("Primary", "send", "send", width - 76, 8), data_name="input")


def conversation(sheet):
    def text_button(kind, name, words, x):
        return use(f"Button{kind}", x, 0, 144, 64, name=name, data_text=words, font_size=20)

    upright = at(0, 80, rect(0, 0, 640, 96, 0, RAISED), face(16, 12, 72), presence(78, 74, RAISED),
                 label("nick", "", 104, 0, 216, 96, 26, CHALK, 700, "start"),
                 at(328, 16, text_button("Confirm", "addUser", "Adicionar", 0), text_button("Danger", "blockUser", "Bloquear", 152),
                    round_button("Secondary", "trash", "delete", 232, 0), data_name="interaction", visibility="hidden"),
                 data_name="contact")
    width = 960 - LIST_WIDTH
    beside = at(LIST_WIDTH, 64, rect(0, 0, width, 80, 0, RAISED), label("nick", "", 24, 0, 240, 80, 26, CHALK, 700, "start"),
                at(width - 224, 8, round_button("Confirm", "addUser", "person_add", 0, 0, visibility="hidden"),
                   round_button("Secondary", "blockUser", "block", 72, 0), round_button("Secondary", "trash", "delete", 144, 0),
                   data_name="interaction"), data_name="contact")
    sheet.add("MessageScreenHoriz", 960, 960,
              frame(1, rect(0, 0, 640, 960, 0, CHAT_GROUND), view(0, 176, 640, 617), upright, message_input(0, 793, 640)),
              frame(2, rect(LIST_WIDTH, 64, width, 505, 0, CHAT_GROUND), view(LIST_WIDTH, 144, width, 345), beside,
                    message_input(LIST_WIDTH, 489, width)), sized=False)


def figures(x, y, step):
    """Level, trophies and achievements side by side."""
    gem = path("M40 2L76 22V58L40 78L4 58V22Z", lit(BLUE), **pen(GOLD, 4), data_name="standIn")
    emblem = at(x + step / 2 - 40, y, gem, rect(0, 0, 80, 80, data_name="picture", data_marker=""), data_name="emblem", data_rigid="40 40")
    drawn = emblem + label("level", "", x + step / 2 - 30, y, 60, 80, 30, WHITE, 800)
    for column, picture, name in ((1, "Trophy", "trophy"), (2, "Medal", "achievs")):
        left = x + step * column
        drawn += use(picture, left + step / 2 - 24, y, 48, 48) + label(name, "", left, y + 48, step, 34, 26, CHALK, 800)
    return drawn + "".join(label(f"caption{i}", words, x + step * i, y + 84, step, 28, 18, MUTED, 600)
                           for i, words in enumerate(("Nível", "Troféus", "Conquistas")))


def card_actions(x, y, width, columns, step):
    actions = (("Primary", "sendMessage", "chat", "Enviar mensagem"), ("Light", "addFriend", "people", "Adicionar amigo"),
               ("Light", "showProfile", "account_circle", "Ver perfil"), ("Light", "showPerformance", "insert_chart", "Desempenho"),
               ("Light", "sendHome", "favorite", "Homenagear"), ("Light", "block", "block", "Bloquear"))
    return "".join(at(x + (width + 16) * (i % columns), y + step * (i // columns),
                      use(f"Button{kind}Icon", 0, 0, width, step - 12, data_icon=picture),
                      label("txt", words, 60, 0, width - 72, step - 16, 22, INK, 700), data_name=name)
                   for i, (kind, name, picture, words) in enumerate(actions))


def player_card(sheet):
    def portrait(cx, y, size, width):
        return (rigid(cx, y + size / 2, circle(cx, y + size / 2, size / 2 + 6, gilt())) + face(cx - size / 2, y, size)
                + label("userName", "", cx - width / 2, y + size + 16, width, 52, 34, CHALK, 800))

    night = linear("#27506B", BAR)
    sheet.add("UserInteractionScreenHoriz", 960, 960,
              frame(1, rect(0, 0, 640, 960, 0, SURFACE), rect(0, 0, 640, 528, 0, night), portrait(320, 64, 208, 560),
                    figures(56, 376, 176), card_actions(24, 568, 288, 2, 92), round_button("Secondary", "close", "arrow_back", 16, 16)),
              frame(2, use("Scrim", 0, 0, 960, 640), shadow(112, 48, 736, 544, 14, 5, 2, 0.16), rect(460, 48, 388, 544, 14, SURFACE),
                    path("M488 48H126a14 14 0 0 0-14 14V578a14 14 0 0 0 14 14H488Z", night), portrait(300, 112, 184, 344),
                    figures(120, 424, 120), card_actions(512, 100, 312, 1, 80), round_button("Secondary", "close", "close", 812, 20)),
              sized=False)


def performance(sheet):
    def empty(x, y):
        return notice("empty", "insert_chart", "Nada por aqui ainda", x, y, 608, visibility="hidden")

    sheet.add("PerformanceScreen", 960, 960,
              frame(1, rect(0, 0, 640, 960, 0, SURFACE), rect(0, 80, 640, 224, 0, RAISED), face(16, 100, 104),
                    label("userName", "", 140, 108, 480, 48, 32, CHALK, 800, "start"),
                    label("title", "Desempenho", 140, 156, 480, 36, 22, GOLD, 600, "start"),
                    selector("gameType", 16, 224, 296), selector("rankingType", 328, 224, 296), view(16, 320, 608, 553), empty(16, 460)),
              frame(2, rect(0, 0, 960, 640, 0, SURFACE), rect(0, 64, 320, 576, 0, RAISED), face(84, 104, 152),
                    label("userName", "", 16, 268, 288, 48, 30, CHALK, 800), label("title", "Desempenho", 16, 316, 288, 36, 22, GOLD, 600),
                    selector("gameType", 16, 384, 288), selector("rankingType", 16, 464, 288), view(336, 72, 608, 497), empty(336, 220)),
              sized=False)


def search(sheet):
    def toggle(name, words, x, y):
        return at(x, y, frame(1, use("Checkbox", 0, 0, 64, 64)), frame(2, use("Checkbox", 0, 0, 64, 64, data_frame="on")),
                  label("text", words, 68, 0, 212, 64, 22, INK, 600, "start"), hitbox(0, 0, 280, 64), data_name=name,
                  data_labels="off:1 on:2")

    sheet.add("SearchForm", 640, 488, entry("nick", 32, 24, 576, data_hint="Apelido"), selector("age", 32, 104, 280, "Faixa etária"),
              selector("sex", 328, 104, 280, "Sexo"), selector("game", 32, 184, 576, "Jogo"),
              toggle("online", "Online", 24, 260), toggle("friends", "Amigos", 320, 260),
              toggle("opponents", "Adversários", 24, 320), toggle("partners", "Parceiros", 320, 320),
              button("Primary", "search", "Buscar", 32, 396, 576, icon="search"), sized=False)
    sheet.add("SearchTop", 640, 72, icon("search", 44, 36, 36, GOLD),
              label("searchTitle", "Buscar jogador", 76, 0, 480, 72, 28, CHALK, 800, "start"),
              use("IconButton", 568, 4, 64, 64, name="close", data_icon="close"), sized=False)

    def panel(first, x, y, height, ground):
        return (frame(f"{first}-{first + 1}", ground, use("#SearchTop", x, y, name="top"))
                + frame(first, use("#SearchForm", x, y + 72, name="sc"))
                + frame(first + 1, view(x, y + 74, 634, height - 90), label("noResult", "", x + 48, y + 200, 544, 160, 24, SOFT_INK, 600, data_wrap="")))

    def dialog(first, width):
        x = (width - 640) // 2
        return panel(first, x, 36, 568, use("Scrim", 0, 0, width, 640, name="bg") + use("DialogFrame", x, 36, 640, 568, name="frame"))

    sheet.add("SearchScreen", 1137, 960, panel(1, 0, 0, 804, rect(0, 0, 640, 960, 0, SURFACE) + rect(0, -1, 640, 73, 0, RAISED)),
              dialog(3, 960), dialog(5, 1137), sized=False)

    def row(width, height, left, text_width, size):
        avatar = tag("use", href="table.svg#Avatar", data_name="avatar", transform=placed(left / 2, left / 2, (left - 32) / 96))
        return (card(0, 0, width, height) + avatar + label("nick", "", left, 8, text_width, 36, size + 5, INK, 800, "start")
                + presence(left + 9, 60, PAPER, "mark") + label("status", "", left + 26, 46, text_width - 26, 28, size, SOFT_INK, 600, "start"))

    sheet.add("UserSearchContainer", 576, 164,
              frame(1, row(576, 164, 140, 236, 21), label("game", "", 140, 84, 236, 30, 21, INK, 600, "start"),
                    label("room", "", 140, 114, 236, 30, 20, SOFT_INK, 400, "start"), button("Light", "button", "", 384, 14, 176, 64),
                    round_button("Confirm", "inviteButton", "person_add", 496, 88)),
              frame(2, row(288, 148, 96, 184, 18), label("game", "", 16, 88, 196, 26, 18, INK, 600, "start"),
                    label("room", "", 16, 114, 196, 26, 18, SOFT_INK, 400, "start"),
                    round_button("Confirm", "inviteButton", "person_add", 216, 76)), sized=False)


if __name__ == "__main__":
    social = Sheet("social", 2200)
    for draw in (friend_list, conversation, player_card, performance, search):
        draw(social)
    social.write()
