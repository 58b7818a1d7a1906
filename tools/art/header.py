"""Draws res/art/header.svg: the profile header and the pages that unfold below it."""

from account_parts import button, entry, progress
from lobby_parts import MUTED, SOFT_INK, card, icon, spotlight
from screen_parts import label, use
from svg import *


class Page:
    """The room below the header's bar, in one orientation."""

    def __init__(self, sheet, wide):
        self.sheet, self.wide = sheet, wide
        self.width, self.height, self.top = (960, 640, 64) if wide else (640, 960, 80)

    def add(self, name, *content):
        # One unit over, or what lies behind would show along the stretched edge.
        self.sheet.add(name + ("Horiz" if self.wide else ""), self.width, self.height,
                       rect(0, self.top, self.width + 1, self.height - self.top + 1, 0, SURFACE), *content, sized=False)

    def head(self, symbol, words, height, *content):
        return at(0, self.top, rect(0, 0, self.width, height, 0, RAISED), icon(symbol, 40, 40, 36, GOLD),
                  label("title", words, 72, 12, 260 if self.wide else 208, 56, 28, weight=800, anchor="start"), *content, data_name="top")

    def view(self, head):
        """Where the scrolling content goes."""
        y = self.top + head
        return rect((self.width - 608) // 2, y, 608, self.height - y, data_name="view", data_marker="")

    def empty(self, words):
        y = (self.top + self.height) / 2 - 32
        return group(use("TrophySilver", self.width / 2 - 48, y, 96, 96, opacity=0.6),
                     label("text", words, 20, y + 104, self.width - 40, 40, 22, SOFT_INK), data_name="empty", visibility="hidden")


def picture(x, y, size, radius, name):
    return rigid(size / 2, size / 2, frame(1, use("faces.svg#AvatarDefault", 0, 0, size, size)), frame(2, rect(0, 0, size, size, 0, RAISED)),
                 data_name=name, transform=placed(x, y), data_mask=f"0 0 {size} {size} {radius}")


def choice(name, x, y, width, arrow="expand_more"):
    return at(x, y, rect(0, 0, width, 56, 12, BAR, stroke="#3C5566", stroke_width=1.5), label("text", "", 16, 0, width - 56, 56, 21, anchor="start"),
              icon(arrow, width - 26, 28, 28, GOLD) if arrow else "", data_name=name)


def drop_down(name, x, y, width, alternatives):
    return at(x, y, choice("a", 0, 0, width), frame(2, *(choice(row, 0, 60 * (i + 1), width, None) for i, row in enumerate(alternatives))),
              data_name=name)


def header(page):
    width, height = page.width, page.top
    middle, left = height / 2, width - 344
    arrows = group(frame("1,2", icon("expand_more", 200, middle, 26, MUTED)), frame(3, icon("expand_less", 200, middle, 26, GOLD)),
                   data_name="downArrow", data_labels="down:1 down_truco:2 up_vip:3")
    badge = group(icon("account_circle", 26, middle, 48, MUTED), picture(2, middle - 24, 48, 24, "avatar"),
                  label("alias", "", 58, 0, 130, height, 21, weight=700, anchor="start"), arrows, hitbox(0, 0, 212, height), data_name="profile")
    counter = at(244, middle, icon("notifications", -2, 2, 34), rigid(14, -13, circle(14, -13, 14, RED)), label("text", "", 1, -26, 26, 26, 18, WHITE, 800),
                 hitbox(-32, -32, 64, 64), data_name="notification", visibility="hidden")
    backdrop = group(frame(1, use("TopBar", 0, 0, width, height)), frame(2, rect(0, 0, width, height, 0, lit(WALNUT))),
                     data_name="background", data_labels="plain:1 truco:2")
    bar = group(backdrop, use("IconButton", 4, middle - 32, name="back", data_icon="arrow_back"),
                at(72, middle - 26, use("games.svg#KelmoraLogo", 0, 0, 195, 52), hitbox(0, 0, 195, 52), data_name="logo", data_length=6),
                use("widgets.svg#UserCredit", 396, middle, name="coins") if page.wide else "",
                at(left, 0, badge, counter, data_name="profile"), use("IconButton", width - 68, middle - 32, name="menu", data_icon="menu"),
                data_name="userTop", data_length=2)
    page.sheet.add("TopProfileHeader" + ("Horiz" if page.wide else ""), width, height, bar, sized=False, data_length=6)


def profile(page):
    wide = page.wide
    width, height = (400, 576) if wide else (640, 372)
    middle = width // 2

    def tile(index, name, symbol, words, colour):
        across = 256 if wide else 296
        x, y = (416 if wide else 16) + index % 2 * (across + 16), (80 if wide else 468) + index // 2 * (192 if wide else 160)
        tall = 176 if wide else 144
        return at(x, y, card(0, 0, across, tall), at(across / 2, tall / 2 - 18, rigid(0, 0, circle(0, 0, 28, lit(colour)), icon(symbol, 0, 0, 32, WHITE))),
                  label("text", words, 8, tall / 2 + 14, across - 16, 34, 22, INK, 700), data_name=name)

    def counter(name, x, y):
        return at(x, y, label("n", "", 0, 0, 80, 36, 24, SOFT_INK, 800, "end"), data_name=name, pointer_events="none")

    top = page.top + (48 if wide else 20)
    mark = at(0, top + 196, frame(1, icon("check_circle", 12, 15, 24, "#4CD98A")), frame(2, icon("error", 12, 15, 24, GOLD)),
              data_name="check", visibility="hidden")
    level_y = top + 240
    bottom = group(rect(middle - 140, level_y, 72, 72, data_name="picture", data_marker=""),
                   label("level", "", middle - 56, level_y, 196, 36, 24, GOLD, 800, visibility="hidden"),
                   progress("progress", middle - 56, level_y + 44, 196, colour=GOLD),
                   button("Light", "logout", "Sair da conta", *((416, 556, 528) if wide else (16, 876, 608)), 64, "exit_to_app"), data_name="bottom")
    status = (at(108, 448, rect(0, 4, 184, 56, 28, BAR), use("lobby.svg#ChatStatusLabel", 4, 0, name="texts"),
                 frame(1, icon("expand_more", 162, 32, 28, MUTED)), frame(2, icon("expand_less", 162, 32, 28, GOLD)), data_name="status")
              + "".join(at(x, 520, rect(0, 4, 168, 56, 28, BAR), use("lobby.svg#ChatStatusLabel", 4, 0, name="texts"), data_name=name, visibility="hidden")
                        for name, x in (("option1", 24), ("option2", 208))))
    services = ((416, 472, 256), (688, 472, 256)) if wide else ((16, 792, 296), (328, 792, 296))
    page.add("ProfilePage", at(0, page.top, rect(0, 0, width, height, 0, "#14603F"), spotlight(width, height, 0.3)),
             rigid(middle, top + 68, circle(middle, top + 68, 72, gilt())), picture(middle - 68, top, 136, 68, "avatar"),
             use("RoundPrimary", middle + 40, top + 84, 56, 56, name="editAvatar", data_icon="photo_camera"),
             label("alias", "", 16, top + 148, width - 32, 46, 32, weight=800), label("email", "", 48, top + 196, width - 96, 30, 20), mark,
             tile(0, "profile", "person", "Meus dados", BLUE), tile(1, "performance", "insert_chart", "Desempenho", GREEN),
             tile(2, "trophy", "stars", "Troféus", "#D98E14"), tile(3, "achievements", "verified_user", "Conquistas", "#7546B8"),
             counter("trophyCounter", *((576, 280) if wide else (216, 636))), counter("achievementsCounter", *((848, 280) if wide else (528, 636))),
             button("Light", "mobileAchiev", "Conquistas da loja", *services[0], 64), button("Light", "mobileRanking", "Placares da loja", *services[1], 64),
             bottom, status if wide else "")


def data_form(page):
    width = 448 if page.wide else 592

    def row(index, words, *content, name=None):
        x, y = (24 + index // 4 * 464, 164 + index % 4 * 112) if page.wide else (24, 172 + index * 108)
        return at(x, y, label(f"caption{index}", words, 4, 0, width, 30, 19, SOFT_INK, anchor="start"), at(0, 30, *content), data_name=name)

    def sex(name, words, x):
        return at(x, 0, frame(1, use("Radio", 0, 0, data_frame="off")), frame(2, use("Radio", 0, 0, data_frame="on")),
                  label("text", words, 64, 0, 150, 64, 22, INK, anchor="start"), hitbox(0, 0, 216, 64), data_name=name)

    third = (width - 32) // 3
    dates = (entry(name, i * (third + 16), 0, third, anchor="middle", data_hint=hint, data_max=limit)
             for i, (name, hint, limit) in enumerate((("day", "Dia", 2), ("month", "Mês", 2), ("year", "Ano", 4))))
    save_x, save_y = (488, 526) if page.wide else (24, 736)
    plain = rect(0, 0, width, 64, 12, "#DFE3D8")
    fields = group(row(0, "Apelido", plain, label("alias", "", 20, 0, width - 40, 64, 23, INK, anchor="start")),
                   row(1, "E-mail", entry("email", 0, 0, width)), row(2, "Nome completo", plain, entry("userName", 0, 0, width, box="nameBox")),
                   row(3, "Sexo", sex("female", "Feminino", 0), sex("male", "Masculino", width // 2)), row(4, "Data de nascimento", *dates),
                   row(5, "Crie uma senha", entry("pass", 0, 0, width, kind="password"), name="createPass"),
                   button("Primary", "save", "Atualizar", save_x, save_y, width),
                   rect(save_x, save_y + (0 if page.wide else 108), width, 72, data_name="guestSave", data_marker=""), data_name="bottom")
    page.add("ProfileDataForm", fields,
             page.head("person", "Meus dados", 80, progress("progress", page.width - 300, 33, 196),
                       label("percent", "", page.width - 96, 12, 80, 56, 26, GOLD, 800)))


def lists(page):
    right = page.width - 16
    page.add("TrophyPage", page.view(88), page.empty("Nenhum troféu por aqui ainda"),
             page.head("stars", "Troféus", 80, drop_down("combobox", right - 280, 12, 280, "bc")))

    def figure(index, name, words):
        x = right - 112 * (3 - index) if not page.wide else right - 140 * (3 - index)
        return label(name, "", x, 8, 112, 38, 26, GOLD, 800) + label(f"{name}Caption", words, x, 44, 112, 26, 18, MUTED)

    def tab(name, words, index):
        width = 176 if page.wide else 304
        return at(16 + index * width, 80, label("text", words, 0, 0, width, 56, 23, weight=700), hitbox(0, 0, width, 60), data_name=name) + frame(
            index + 1, rect(24 + index * width, 134, width - 16, 4, 2, GOLD))

    head, y, across = (152, 82, 272) if page.wide else (224, 152, 296)
    first = right - 2 * across - 16
    captions = at((page.width - 608) // 2, page.top + head,
                  *(label(f"caption{i}", words, x, 4, width, 36, 18, SOFT_INK, 700, anchor) for i, (words, x, width, anchor) in enumerate(
                      (("Posição", 0, 96, "middle"), ("Jogador", 104, 240, "start"), ("Conquistas", 352, 128, "middle"), ("Pontos", 480, 128, "middle")))),
                  data_name="captions", visibility="hidden")
    page.add("AchievementsPage", page.view(head + 8), captions, page.empty("Nada por aqui ainda"),
             page.head("verified_user", "Conquistas", head, figure(0, "pos", "Posição"), figure(1, "total", "Conquistas"), figure(2, "score", "Pontos"),
                       tab("listAchievs", "Lista", 0), tab("ranking", "Ranking", 1),
                       frame(1, at(first + across + 16, y, choice("a", 0, 0, across), data_name="gameList"), drop_down("combobox", first, y, across, "b")),
                       frame(2, drop_down("combobox2", first + across + 16, y, across, "b"))))

    head, y = (80, 12) if page.wide else (152, 80)
    page.add("PerformancePage", page.view(head + 12), page.empty("Nada por aqui ainda"),
             page.head("insert_chart", "Desempenho", head, choice("gameType", first, y, across), choice("rankingType", first + across + 16, y, across)))


def rows(sheet):
    sheet.add("PictureHolder", 0, 0, centred=True, sized=False, rigid=True)
    sheet.add("NotificationBox", 316, 88, rect(0.5, 0.5, 315, 87, 0, PAPER, **pen("#9AA59B", 1)),
              rect(10, 12, 8, 60, 4, BLACK, data_name="color"), label("text", "", 30, 6, 278, 72, 20, INK, anchor="start", data_wrap=""),
              hitbox(0, 0, 316, 88), sized=False)
    sheet.add("AchievementBox", 608, 144, frame(1, card(0, 0, 608, 142)), frame(2, rect(16, 143, 576, 1, 0, "#C9CFC6")),
              use("Medal", 44, 32, 80, 80, name="standIn", opacity=0.45), rect(24, 12, 120, 120, data_name="picture", data_marker=""),
              label("title", "", 164, 8, 428, 36, 24, INK, 800, "start"),
              label("desc", "", 164, 44, 428, 56, 19, SOFT_INK, 400, "start", data_wrap="", data_valign="top"),
              progress("progressBar", 164, 111, 280), label("progress", "", 452, 102, 140, 32, 20, "#1B7A48", 800, "end"), sized=False)
    sheet.add("AchievementRankingRow", 608, 30, frame(2, rect(0, 0, 608, 30, 6, PAPER)), label("position", "", 0, 0, 96, 30, 20, INK, 700),
              label("nick", "", 104, 0, 240, 30, 20, INK, anchor="start"), label("total", "", 352, 0, 128, 30, 20, INK),
              label("score", "", 480, 0, 128, 30, 20, INK), hitbox(0, 0, 608, 30), sized=False, pointer_events="none")
    sheet.add("TrophyCell", 300, 305, card(8, 4, 284, 293), use("Trophy", 80, 44, 140, 140, name="standIn"),
              rect(50, 14, 200, 200, data_name="picture", data_marker=""), label("desc", "", 20, 218, 260, 72, 19, INK, data_wrap=""), sized=False)

    def column(name, x, *lines):
        return at(x, 300, *(label(key, words, 0, i * 32, 180, 32, 20, SOFT_INK, anchor="start") for i, (key, words) in enumerate(lines)), data_name=name)

    def values(name, x):
        return at(x, 300, *(label(f"line{i}", "", 0, i * 32, 96, 32, 21, INK, 800, "end") for i in range(5)), data_name=name)

    sheet.add("StatsGround", 240, 160, rect(0.5, 0.5, 239, 159, 14, PAPER, stroke="#C9CFC6"), data_slice=20)
    sheet.add("StatsBottom", 608, 511, use("#StatsGround", 0, 0, 608, 511, name="bg"), label("gameName", "", 24, 12, 400, 48, 26, INK, 800, "start"),
              label("rankLevel", "", 24, 72, 560, 36, 23, INK, 700), use("Medal", 264, 130, 80, 80, name="standIn"),
              rect(256, 116, 96, 96, data_name="picture", data_marker=""), label("rankName", "", 24, 214, 560, 34, 22, "#1B7A48", 800),
              progress("progress", 154, 258, 300),
              column("leftPanel", 24, ("victory", "Vitórias"), ("defeat", "Derrotas"), ("draw", "Empates"), ("rounds", "Partidas"), ("left", "Abandonos")),
              column("rightPanel", 320, ("points", "Pontos"), ("position", "Posição"), ("rate", "Aproveitamento"), ("achievLabel", "Conquistas"), ("trophies", "Troféus")),
              values("leftData", 184), values("rightData", 488),
              at(424, 4, label("text", "Ver mais", 0, 0, 136, 64, 21, BLUE, 700, "end"), icon("chevron_right", 154, 33, 30, BLUE), hitbox(0, 0, 176, 64),
                 data_name="performancePlus"), sized=False)


if __name__ == "__main__":
    sheet = Sheet("header", 3000)
    for page in (Page(sheet, False), Page(sheet, True)):
        for draw in (header, profile, data_form, lists):
            draw(page)
    rows(sheet)
    sheet.write()
