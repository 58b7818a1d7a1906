#!/usr/bin/env python3
"""Draws res/art/maumau.svg: the Mau-Mau table, its announcements and its end screen."""

from cards import MAU_MAU, mau_mau_ink
from lobby_parts import MUTED, icon
from motifs import pip
from screen_parts import label, rays, use
from svg import *
from table_parts import achievement_place, balloon, invitation_places, strip, widget_place

MIDDLE, PILES_Y, PILE_SCALE = 568.5, 278, 0.58
# Each seat's avatar, and the angle at which its fan points into the table (clockwise from up).
SEATS = {"a": (64, 560, None), "b": (64, 392, 90), "c": (64, 216, 90), "d": (290, 50, 180), "e": (MIDDLE, 50, 180),
         "f": (847, 50, 180), "g": (1073, 216, -90), "h": (1073, 392, -90)}
SUIT_NAMES = {"c": "Copas", "p": "Paus", "o": "Ouros", "e": "Espadas"}
HIDDEN = dict(visibility="hidden")
BLIND = dict(pointer_events="none")


def shared(symbol, name, x, y, scale=1, turn=0, **more):
    return use(f"table.svg#{symbol}", None, None, name=name, transform=placed(x, y, scale, turn), **more)


def marker(name, x, y, scale=1, turn=0):
    return shared("SeatPlace", name, x, y, scale, turn, data_marker="")


def chair(seat):
    x, y, facing = SEATS[seat]
    away = polar(-160, 90 if facing is None else facing)
    return shared("SeatChair", f"chair_hide_{seat}", x + away[0], y + away[1], 0.72) + marker(f"chair_show_{seat}", x, y)


def anchors(seat):
    x, y, facing = SEATS[seat]
    if facing is None:
        return marker("card_a_base", MIDDLE + 4, 570, 0.62)
    ahead = polar(106 if facing == 180 else 122, facing)

    def place(suffix, side):
        aside, back = polar(44 * side, facing + 90), polar(-9 * abs(side), facing)
        return marker(f"card_{seat}_base{suffix}", x + ahead[0] + aside[0] + back[0], y + ahead[1] + aside[1] + back[1], 0.29, facing + 20 * side)

    return place("", 0) + place("1", -1) + place("2", 1)


def player(seat):
    x, y, facing = SEATS[seat]
    return (at(x, y, shared("TurnRing", "ring", 0, 0), scale=0.72, data_name=f"current_player_{seat}", **HIDDEN)
            + shared("Avatar", f"avatar_hide_{seat}", x, y, 0.72, **HIDDEN)
            + use("Pill", x - 58, y + 42, 116, 28, name=f"name_{seat}", font_size=18, **HIDDEN, **BLIND)
            + use("#MauMauBall", x + (-52 if x > 1000 else 52), y - 16, name=f"bola_{seat}", **HIDDEN, **BLIND))


def seat_balloon(seat):
    x, y, facing = SEATS[seat]
    if facing == 180:
        return balloon(seat, "East", x - 202, y - 28, 152)
    width = 164 if seat in "cg" else 130
    top = {"a": 464, "c": 86, "g": 86}.get(seat, y - 104)
    return balloon(seat, "Right", 1133 - width, top, width) if x > MIDDLE else balloon(seat, "", 4, top, width)


def button(name, x, y, width, height, kind, *caption):
    plate = use(kind, 0, 0, width, height)
    return at(x, y, frame("1-2", plate), frame(2, rect(0, 0, width, height, 12, BLACK, fill_opacity=0.28)),
              frame(3, rect(0, 0, width, height, 12, BAR, fill_opacity=0.45, **pen(WHITE, 1.5, 0.16))),
              group(*caption, data_name="caption"), hitbox(0, 0, width, height), data_name=name, data_labels="normal:1 down:2 inactive:3", **HIDDEN)


def buttons():
    row = (("acusate_button", "ButtonDanger", "Dedurar"), ("maumau_button", "ButtonConfirm", "Mau-Mau!"), ("pass_button", "ButtonSecondary", "Passar"))
    order = group(frame(1, lettering("1 2 3", 52, 38, 24, GOLD)), frame(2, *(pip(suit, 22 + i * 20, 29, 20, GOLD) for i, suit in enumerate("ecpo"))),
                  data_name="order", data_labels="number:1 suit:2")
    return ("".join(button(name, MIDDLE - 272 + i * 184, 418, 176, 60, kind, label("text", words, 8, 0, 160, 56, 25, WHITE, 800))
                    for i, (name, kind, words) in enumerate(row))
            + button("sort_button", 1022, 528, 104, 88, "ButtonSecondary", order, label("text", "Ordenar", 4, 46, 96, 30, 19, WHITE, 700)))


def direction_arrow():
    half = path("M-183 62Q-242 4-197-53L-208-62L-166-76L-176-35L-189-46Q-227 2-176 54Z", WHITE)
    both = group(half, group(half, transform="rotate(180)"), opacity=0.4)
    return at(MIDDLE, PILES_Y, frame(1, both), frame(2, group(both, transform="scale(-1 1)")), data_name="sentido",
              data_labels="horario:1 antihorario:2", **HIDDEN, **BLIND)


def suit_disc(suit, radius):
    return (circle(0, 3, radius + 2, BLACK, fill_opacity=0.3) + circle(0, 0, radius, lit(MAU_MAU[suit]), **pen(WHITE, 4))
            + pip(suit, 0, 0, radius * 1.15, mau_mau_ink(suit)))


def suit_choice():
    mark = group(*(frame(n, suit_disc(suit, 36)) for n, suit in enumerate(SUIT_NAMES, 1)), data_name="naipe",
                 data_labels=" ".join(f"{suit}:{n}" for n, suit in enumerate(SUIT_NAMES, 1)))
    choices = (at(i * 128 - 192, 26, suit_disc(suit, 50), data_name=f"button{name}") for i, (suit, name) in enumerate(SUIT_NAMES.items()))
    return (at(MIDDLE + 146, PILES_Y - 52, mark, data_name="chosenSuit", **HIDDEN, **BLIND)
            + at(MIDDLE, PILES_Y, use("PanelDark", -280, -104, 560, 208), label("title", "Escolha o naipe", -260, -94, 520, 52, 28, weight=700),
                 *choices, data_name="animacaoJ_A", **HIDDEN))


def table(sheet):
    sheet.add("MauMauBall", 56, 56, circle(0, 0, 26, radial("#FF7A68", RED, darker(RED, 0.3), cx=0.35, cy=0.3, r=0.8), **pen(WHITE, 3)),
              label("numero", "", -24, -20, 48, 38, 24, WHITE, 800), centred=True, sized=False)
    sheet.add("MauMauScreen", 1137, 640, use("Backdrop", 0, 0, 1137, 640, name="room"), *map(chair, SEATS),
              shared("TableFelt", "table_big", MIDDLE, 320, 1.8, **HIDDEN), shared("TableFelt", "table", MIDDLE, 320, 1.14),
              marker("table_small", MIDDLE, 320, 1.14),
              direction_arrow(),
              marker("deck", MIDDLE - 72, PILES_Y, PILE_SCALE), marker("animacaoPlaceholder", MIDDLE, PILES_Y), *map(anchors, SEATS),
              at(MIDDLE + 72, PILES_Y, hitbox(-110, -140, 220, 280), scale=PILE_SCALE, data_name="discard"),
              *map(player, SEATS), buttons(), suit_choice(), *map(seat_balloon, SEATS), achievement_place(6, 0), widget_place("time_bank", 846, 420, 0.9),
              invitation_places((160, 560, 275, 64), (702, 560, 275, 64)), strip(236, 354, 665), widget_place("waiting_message", 236, 128), sized=False)


def announcements(sheet):
    def burst(name, colour, *content):
        sheet.add(name, 340, 340, rays(0, 0, 168, lighter(colour, 0.5)), path(star_outline(124, 100, 14), lit(colour, 0.25), **pen(WHITE, 5)),
                  *content, centred=True, sized=False)

    def shout(words, y, size):
        return lettering(words, 0, y + 4, size, BLACK, fill_opacity=0.35) + lettering(words, 0, y, size, WHITE)

    burst("Animacao7", RED, shout("+2", 36, 104))
    burst("AnimacaoJ", "#5B2A86", *(at(*polar(52, i * 90), suit_disc(suit, 31)) for i, suit in enumerate(SUIT_NAMES)))
    burst("AnimacaoAcusar", "#A83442", icon("gavel", 0, -28, 84, WHITE), label("text", "Dedurado!", -88, 18, 176, 46, 32, WHITE, 800))
    burst("AnimacaoMauMau", "#E0821A", at(0, 0, shout("MAU", -6, 60), shout("MAU!", 52, 60), turn=-8))


def end_screen(sheet):
    sheet.add("MauMauEndSlot", 124, 188, rect(-62, -94, 124, 188, 12, RAISED), label("place", "", -60, -92, 120, 32, 22, GOLD, 800),
              shared("Avatar", "avatar", 0, -18, 0.75), label("player", "", -58, 26, 116, 30, 19), label("points", "", -58, 56, 116, 30, 20, MUTED, 700),
              centred=True, sized=False)
    sheet.add("MauMauEndScreen", 1137, 640, use("Scrim", 0, 0, 1137, 640), use("PanelDark", 88, 88, 961, 528, name="gamesPanel"),
              at(420, 180, rays(0, 0, 86), shared("Avatar", "avatar", 0, 0, 1.15), label("player", "", 84, -24, 300, 46, 34, CHALK, 800, "start"),
                 label("points", "", 84, 22, 300, 34, 24, MUTED, 700, "start"), data_name="first"),
              use("Trophy", 240, 132, 96, 96, name="trophy"), label("winner", "", 504, 122, 300, 36, 26, GOLD, 800, "start"),
              at(MIDDLE, 364, rect(0, 0, 1, 1), data_name="others"), use("IconButton", 977, 96, name="exit", data_icon="close"),
              use("ButtonSecondaryIcon", 288, 480, 272, 68, name="shareButton", data_icon="share"), use("ButtonPrimary", 577, 480, 272, 68, name="jogarButton"),
              label("nextMatch", "", 240, 560, 392, 40, 21, MUTED, 600, "end"), label("time", "", 642, 560, 140, 40, 22, GOLD, 800, "start"), sized=False)


def draw():
    sheet = Sheet("maumau", 2600)
    for part in (table, announcements, end_screen):
        part(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
