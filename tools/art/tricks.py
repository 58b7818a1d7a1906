"""Draws tricks.svg: the tables of Hearts, Spades and Sueca, with their dialogs and end-of-hand panels."""

from motifs import pip, sparkle
from table_parts import *

MIDDLE = STAGE_W / 2
TRICK_Y = 282
HIDDEN = dict(visibility="hidden")
BLIND = dict(pointer_events="none")
TRICK_SCALE, PILE_SCALE, FAR_SCALE, NEAR_SCALE = 0.66, 0.36, 0.45, 0.8

# Seat: the avatar during a hand, the played card, the pile of tricks, and the turn of its cards.
SEATS = {
    "south": ((76, 548), (MIDDLE, TRICK_Y + 82), (1056, 556), 0),
    "west": ((140, 318), (MIDDLE - 120, TRICK_Y), (240, 318), 90),
    "north": ((292, 52), (MIDDLE, TRICK_Y - 82), (812, 60), 0),
    "east": ((997, 318), (MIDDLE + 120, TRICK_Y), (897, 318), -90),
}


def card_place(name, x, y, scale, turn=0):
    return use("SeatPlace", name=name, transform=placed(x, y, scale, turn), data_marker="")


def skeleton(cards, south_step, achievement=(885, 0), south_avatar=SEATS["south"][0], west_y=330):
    """What the three tables share, for hands of that many cards. The cards' layer goes just under `deck`."""
    hands = {"south": (MIDDLE - (cards - 1) * south_step / 2, 574, NEAR_SCALE), "west": (22, west_y, FAR_SCALE),
             "north": (MIDDLE + 150, 58, FAR_SCALE), "east": (1115, 330, FAR_SCALE)}
    yield card_place("deck", MIDDLE + 12, TRICK_Y + 6, TRICK_SCALE)
    yield marker("playArea", 190, 110, 757, 310)
    for seat, (avatar, played, pile, turn) in SEATS.items():
        avatar = south_avatar if seat == "south" else avatar
        yield card_place(f"hand_{seat}", *hands[seat], turn)
        yield card_place(f"discard_{seat}", *played, TRICK_SCALE)
        yield card_place(f"captured_{seat}", *pile, PILE_SCALE, turn)
        yield card_place(f"avatar_game_{seat}", *avatar, 0.75)
        across, down = (-132, -18) if seat == "north" else (-42, 48)
        yield use("Pill", avatar[0] + across, avatar[1] + down, 84, 36, f"bet_{seat}", **HIDDEN, **BLIND)
    yield from (balloon("north", "UpRight", 76, 108, 240), balloon("west", "", 116, 204), balloon("east", "Right", 761, 204), balloon("south", "", 84, 416))
    yield achievement_place(*achievement)


def window(name, width, height, bottom, *content):
    """A dialog over the middle of the felt, clear of the player's hand."""
    return named(name, use("PanelDark", 0, 0, width, height), *content, x=MIDDLE - width / 2, y=bottom - height, **HIDDEN)


def disabled(width, height):
    return rect(0, 0, width, height - 4, 12, RAISED, **pen(CHALK, 1.5, 0.12))


def hearts_table():
    yield from skeleton(13, 55)
    for k in (1, 2, 3):
        along = (k - 2) * 84
        yield card_place(f"change_card_s{k}", MIDDLE + along, 392, FAR_SCALE)
        yield card_place(f"change_card_n{k}", MIDDLE - along, 176, FAR_SCALE)
        yield card_place(f"change_card_w{k}", 264, 310 - along, FAR_SCALE, 90)
        yield card_place(f"change_card_e{k}", 873, 310 + along, FAR_SCALE, -90)
    yield window("change_dialog", 440, 164, 412, label("Escolha 3 cartas para passar", 16, 14, 408, 52, 26),
                 named("pass_cards", frame(1, use("ButtonPrimary", 0, 0, 280, 64, text="Passar cartas")),
                       frame(2, disabled(280, 64), label("Passar cartas", 8, 0, 264, 60, 24, MUTED)), x=80, y=78))


def bid_button(sheet):
    sheet.add("BidButton", 76, 72, frame("on", use("ButtonLight", 0, 0, 76, 72), blank("value", 4, 2, 68, 64, 28, INK, 800, **BLIND)),
              frame("off", disabled(76, 72), blank("value", 4, 2, 68, 64, 28, "#6B7C88", 800, **BLIND)),
              hitbox(0, 0, 76, 72), data_labels=labels("on", "off"))


def spades_table():
    yield from skeleton(13, 55)
    yield named("betting_msg", use("PanelGlass", 0, 0, 400, 44), blank("label", 12, 2, 376, 40, 22, weight=600),
                x=MIDDLE - 200, y=126, **HIDDEN, **BLIND)
    yield window("bet_dialog_1", 600, 164, 412, label("Faça sua aposta", 16, 14, 568, 52, 28),
                 use("ButtonSecondary", 28, 78, 264, 64, "double_nil", "Nil duplo"),
                 use("ButtonPrimary", 308, 78, 264, 64, "see_cards", "Ver cartas"))
    yield window("bet_dialog_2", 628, 244, 428, label("Quantas vazas você vai fazer?", 16, 12, 596, 48, 26),
                 *(use("BidButton", 24 + bid % 7 * 84, 72 + bid // 7 * 80, name=f"button{bid or 'Nil'}") for bid in range(14)))


def bandeirada(sheet):
    def cloth(phase):
        top = [(x, -150 + math.sin(x / 26 - phase) * x / 12) for x in range(0, 161, 8)]
        outline = polygon(top + [(x, y + 104) for x, y in reversed(top)])
        suits = (pip(suit, top[i][0], top[i][1] + down, 38) for suit, i, down in zip("ceop", (7, 13, 13, 7), (30, 30, 74, 74)))
        return path(outline, linear(PAPER, MAPLE, to=(1, 0)), **pen(GOLD, 4)) + "".join(suits)

    sheet.add("SuecaFlag", 340, 340, *(frame(i + 1, cloth(i * math.pi / 8)) for i in range(16)),
              rect(-6, -160, 10, 320, 5, lit(MAPLE)), circle(-1, -164, 12, gilt()),
              *(sparkle(x, y, size, GOLD) for x, y, size in ((60, -190, 14), (140, -10, 12), (50, 20, 9))),
              centred=True, data_play="loop")

    def flags(frames, drop):
        return frame(frames, use("SuecaFlag", name="left", transform=f"translate(196 {340 + drop}) scale(-1 1)"),
                     use("SuecaFlag", name="right", transform=f"translate(941 {340 + drop})"))

    drops = [round(500 * (1 - i / 12) ** 2) for i in range(12)]
    sheet.add("SuecaBandeirada", STAGE_W, STAGE_H, *(flags(2 + i, drop) for i, drop in enumerate(drops)), flags("14-150", 0),
              *(flags(162 - i, drop) for i, drop in enumerate(drops)), data_labels="start:2", data_length=163, data_stop=163)


def sueca_table():
    # A hand that is laid open takes nearly the whole height of its side.
    yield from skeleton(10, 60, achievement=(968, 432), south_avatar=(132, 548), west_y=372)
    yield named("points", use("PanelGlass", 0, 0, 164, 64, "bg"), blank("valendo_txt", 8, 5, 148, 26, 18, GOLD, 600),
                named("rows", *(label(words, 14, y, 76, 27, 20, colour, anchor="start", name=f"{team}_txt")
                                + label("0", 90, y, 60, 27, 22, weight=800, anchor="end", name=f"{team}_pts")
                                for team, words, colour, y in (("nos", "Nós", US, 6), ("eles", "Eles", THEM, 31)))),
                x=80, y=12, **HIDDEN, **BLIND)
    yield named("trunfo_back", use("PanelGlass", 0, 0, 92, 100), label("Trunfo", 4, 68, 84, 28, 18), x=862, y=10, **HIDDEN, **BLIND)
    yield card_place("trunfo_center", MIDDLE + 12, TRICK_Y + 6, 1.4)
    yield card_place("trunfo_match", 908, 46, 0.6)
    yield named("trunfo_moving", circle(0, 0, 48, PAPER, **pen(GOLD, 6)), *(frame(suit, pip(suit, 0, 0, 58)) for suit in "opce"),
                data_labels=labels(*"opce"), **HIDDEN, **BLIND)
    yield named("hand_points", use("PanelGlass", 0, 0, 300, 44), blank("label", 12, 2, 276, 40, 22), x=MIDDLE - 150, y=416, **HIDDEN, **BLIND)
    yield named("hand_points_msg", use("PillGold", 0, 0, 420, 36, text="Sua mão vale 10 pontos ou menos"), x=MIDDLE - 210, y=374,
                **HIDDEN, **BLIND)
    yield use("SuecaBandeirada", name="bandeirada", **BLIND)


# The end-of-hand panels have their origin in the middle of the table.

def player(seat, x, y, colour):
    return named(f"{seat}Player", use("Avatar", name="avatar", transform=placed(0, 0, 0.75)),
                 blank("playerName", -58, 42, 116, 30, 18, colour, 600), x=x, y=y)


def stripe(y=0, height=36):
    return rect(-344, y, 688, height, 10, WHITE, fill_opacity=0.05)


def team_row(caption, name, field, y=0, size=22, colour=CHALK, caption_colour=MUTED, height=36, weight=700):
    return (label(caption, -150, y, 300, height, size, caption_colour, weight, name=name)
            + "".join(blank(f"t{team}{field}", x - 70, y, 140, height, size + 2, colour, 800) for team, x in ((1, -230), (2, 230))))


def totals_row(y):
    return named("totals", rect(-344, 0, 688, 52, 14, gilt()), team_row("Total", "totalText", "Total", 0, 26, INK, INK, 52, 800), y=y)


def team_head(top, height):
    yield use("PanelDark", -364, top, 728, height, "bg")
    yield marker("logo", -104, top + 24, 208, 72)
    for seat, x, colour in (("south", -290, US), ("north", -170, US), ("west", 170, THEM), ("east", 290, THEM)):
        yield player(seat, x, top + 60, colour)
    yield blank("winText", -200, top + 132, 400, 80, 28, GOLD, 800, wrap=True)


def spades_panel():
    return *team_head(-184, 360), stripe(40, 48), team_row("Pontos da rodada", "matchPtsText", "Current", 40, 24, height=48), totals_row(102)


def sueca_panel():
    return (*team_head(-276, 400), stripe(-56), team_row("Pontos da rodada", "matchPtsText", "Current", -56),
            named("rows", named("victory", team_row("Vitória", "victoryText", "Victory"), y=32),
                  named("p90", team_row("Mais de 90 pontos", "p90Text", "p90"), y=70),
                  named("acumulados", team_row("Acumulados", "acumuladosText", "Acumulados"), y=108),
                  named("divider", rect(-344, 4, 688, 2, 0, CHALK, fill_opacity=0.25), y=148),
                  named("rodada", stripe(), team_row("Total da rodada", "rodadaText", "Rodada", colour=GOLD, caption_colour=GOLD), y=162),
                  totals_row(213), y=-44))


def hearts_panel():
    yield use("PanelDark", -364, -200, 728, 372)
    yield marker("logo", -130, -184, 260, 78)
    yield stripe(36, 48) + rect(-344, 98, 688, 52, 14, gilt())
    yield blank("matchPtsText", -324, 36, 150, 48, 24, MUTED, anchor="start")
    yield blank("totalText", -324, 98, 150, 52, 26, INK, 800, "start")
    for i, seat in enumerate(SEATS):
        x = -110 + i * 128
        yield player(seat, x, -48, US if seat == "south" else CHALK)
        yield blank(f"{seat}Current", x - 56, 36, 112, 48, 26, weight=800)
        yield blank(f"{seat}Total", x - 56, 98, 112, 52, 28, INK, 800)


def draw():
    sheet = TableSheet("tricks")
    bid_button(sheet)
    bandeirada(sheet)
    for game, table, panel in (("Hearts", hearts_table, hearts_panel), ("Spades", spades_table, spades_panel), ("Sueca", sueca_table, sueca_panel)):
        sheet.add(f"{game}Screen", STAGE_W, STAGE_H, *table())
        sheet.add(f"{game}MatchScreen", 760, 560, *panel(), centred=True)
    sheet.write()


if __name__ == "__main__":
    draw()
