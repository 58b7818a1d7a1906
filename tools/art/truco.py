#!/usr/bin/env python3
"""Writes res/art/truco.svg: the Truco table, its shouts, the partners' signs and the cracked screen."""

import math
import random

from motifs import pip
from svg import *
from table_parts import TableSheet, balloon, icon, label, use

FIRE = "#D9482B"
HIDDEN = dict(visibility="hidden")
BLIND = dict(pointer_events="none")
sheet = TableSheet("truco")


def mark(name, x, y, scale=1, turn=0, symbol="TrucoMark"):
    return use(symbol, name=name, transform=placed(x, y, scale, turn), data_marker="")


def faces():
    """Frame 1 gives nothing away; the others are the signs."""
    brown = "#5A3410"
    eye = lambda x: ellipse(x, -5, 3.2, 4.6, brown)
    shut = lambda x: line(f"M{x - 5} -4Q{x} -9 {x + 5} -4", brown, 3)
    eyes, calm = eye(-9) + eye(9), line("M-8 11H8", brown, 3)
    signs = [
        eyes + calm,
        eye(-9) + shut(9) + line("M-10 9Q2 19 12 6", brown, 3),
        eyes + mirrored(line("M4-15Q10-22 16-15", brown, 3)) + ellipse(0, 12, 4, 5, brown),
        eyes + path("M-6 9V16A6 6 0 0 0 6 16V9Z", "#E5484D") + line("M-11 9H11", brown, 3),
        mirrored(circle(18, 9, 11, "#FFCB48"), line("M11 1Q14 9 10 17", "#B97712", 2), ellipse(20, 9, 6, 5, "#F58A5B", fill_opacity=0.8)) + eyes + circle(0, 12, 3, brown),
        shut(-9) + shut(9) + line("M0 5Q9 7 2 11Q9 15 0 17", "#C2303A", 3),
        eyes + path("M-14 6H14Q12 20 0 20Q-12 20-14 6Z", WHITE, **pen(brown, 2.5)),
        mirrored(circle(10, -5, 7, WHITE), circle(7, -4, 3.4, brown)) + line("M-9 13Q-4 8 0 12T9 11", brown, 3),
    ]
    sheet.add("TrucoSmile", 56, 56, circle(0, 2, 27, BLACK, fill_opacity=0.25), circle(0, 0, 26, lit("#FFCF4A")),
              *(frame(i + 1, sign) for i, sign in enumerate(signs)), centred=True, rigid=True)


def sign_panel():
    suits = group(circle(0, 0, 15, PAPER), *(frame(i + 1, pip(suit, 0, 0, 20)) for i, suit in enumerate("pceo")),
                  data_name="suit", transform=placed(50, 64))
    sheet.add("TrucoSign", 68, 88, use("TrucoSmile", name="smile", transform=placed(32, 38)), suits, hitbox(0, 0, 68, 88))
    close = group(frame(1, icon("chevron_left", 2, 22, 44, GOLD)), frame(2, icon("mood", 2, 22, 44, GOLD)), hitbox(0, 0, 60, 88),
                  data_name="close", transform=placed(284, 0))
    sheet.add("TrucoSignPanel", 344, 88, use("PanelDark", -24, 0, 360, 88),
              *(use("TrucoSign", name=f"panel_{i}", x=10 + 68 * i) for i in range(4)), close)


def shouts():
    for word, points, colour in [("Truco", "", FIRE), ("Seis", "6", "#D9781E"), ("Nove", "9", "#B5307A"), ("Dez", "10", "#B5307A"),
                                 ("Doze", "12", "#6B35B0")]:
        burst = polygon((x * 1.62, y) for x, y in (polar(100 if i % 2 else 132 + 9 * (i % 3), i * 360 / 28) for i in range(28)))
        baseline = 14 if points else 28
        words = [lettering(word.upper() + "!", shift, baseline + shift, 76, fill) for shift, fill in ((4, darker(colour, 0.55)), (0, PAPER))]
        sheet.add(f"{word}Ballon", 500, 310, at(0, 8, path(burst, BLACK, fill_opacity=0.3)),
                  path(burst, radial(lighter(colour, 0.2), darker(colour, 0.15)), **pen(GOLD, 8)),
                  at(0, 0, *words, lettering(points, 0, 70, 48, "#FFE48A") if points else "", turn=-6), centred=True)

    def answer(number, name, sign, words, colour):
        nod = group(*(frame(i + 1, icon(sign, 0, round(-6 * abs(math.sin(i * math.pi / 6)), 1), 40, colour)) for i in range(13)),
                    data_name=name, transform=placed(-84, -20), data_play="once")
        return frame(number, nod, label(words, -44, -24, 128, 48, 24, INK))

    sheet.add("TrucoAnswer", 192, 64, use("Panel", -96, -32, 192, 64), answer(1, "accept", "thumb_up", "Aceito!", "#1E8049"),
              answer(2, "run", "directions_run", "Corro!", RED), centred=True)


def glass():
    chance = random.Random(4)
    rays = [[polar(radius * chance.uniform(0.85, 1.15), i * 360 / 15 + chance.uniform(-7, 7)) for radius in (14, 70, 150, 270, 430, 680)]
            for i in range(15)]
    rings = []
    for ring in range(1, 6):
        cracks = "".join("M{:.0f} {:.0f}L{:.0f} {:.0f}".format(*a, *b) for i, ray in enumerate(rays)
                         for a, b in [(ray[ring - 1], ray[ring])] + [(ray[ring], rays[i - 1][ring])] * (chance.random() > ring / 5))
        rings.append(frame(f"{ring}-5", at(566, 320, line(cracks, INK, 5, 0.35), line(cracks, WHITE, 2, 0.9))))
    sheet.add("GlassBreakMovie", 1137, 640, *rings, data_play="once", data_mask="0 0 1137 640")


def flip_button():
    def turning(number):
        width = math.cos(number / 16 * math.pi)
        side = (rect(-42, -58, 84, 116, 9, PAPER) + pip("e", 0, 0, 46) if width > 0 else
                rect(-42, -58, 84, 116, 9, PAPER) + rect(-36, -52, 72, 104, 6, lit("#A83442")) + pip("o", 0, 0, 40, GOLD))
        return frame(number + 1, group(side, transform=f"translate(-45 178) scale({max(abs(width), 0.05) / 2:.3f} 0.5)"))

    # Drawn at the foot of its box, below the cards of the trick.
    sheet.add("FlipCardButton", 152, 219, use("PanelDark", -76, 137, 152, 82), *map(turning, range(17)),
              label("Virar", -18, 152, 88, 52, 28, CHALK), hitbox(-76, 137, 152, 82), data_play="once")


def hand():
    sheet.add("TrucoButton", 192, 72, use("ButtonPrimary", 0, 0, 192, 72), frame(1, rigid(96, 34, lettering("TRUCO!", 96, 45, 32, INK))),
              frame("2-4", icon("local_fire_department", 28, 12, 44, INK)),
              field("trucoValue", 72, 6, 96, 56, 34, INK, 800, data_frames="2-4"), hitbox(0, 0, 192, 72))
    marks = [mark(f"{prefix}{i + 1}", 568 + step * i, y + 8 * abs(i), scale, 5 * i)
             for prefix, step, y, scale in [("card_", 132, 530, 0.85), ("mini_card_", 92, 556, 0.6), ("idle_card_", 92, 566, 0.68)]
             for i in (-1, 0, 1)]
    sheet.add("TrucoHand", 1137, 640, *marks, use("TrucoSignPanel", name="smilePanel", y=412, **HIDDEN),
              frame(2, use("ButtonDanger", 208, 552, 184, 72, "runaway_button", text="Correr"),
                    use("ButtonConfirm", 740, 552, 180, 72, "accept_button", text="Aceitar")),
              use("TrucoButton", name="truco_button", x=932, y=552, **HIDDEN), data_length=3)


def table():
    # Seat: avatar, face, played card, shout, answer.
    seats = {
        "south": [(56, 584), (136, 604), (568, 344), (300, 380), None],
        "north": [(380, 56), (460, 56), (568, 196), (890, 66), (380, 140)],
        "west": [(56, 272), (56, 350), (444, 270), (300, 352), (310, 370)],
        "east": [(1081, 272), (1081, 350), (693, 270), (837, 352), (827, 370)],
    }
    parts = []
    for seat, (avatar, face, played, shout, answer) in seats.items():
        parts += [mark(f"avatar_mini_{seat}", *avatar, 0.75, symbol="SeatPlace"),
                  use("TrucoSmile", name=f"smile_{seat}", transform=placed(*face), **HIDDEN, **BLIND),
                  mark(f"discard_{seat}", *played, 0.56), mark(f"truco_ballon_{seat}", *shout, 0.36)]
        if answer:
            parts.append(use("TrucoAnswer", name=f"ballon_{seat}", transform=placed(*answer), **HIDDEN, **BLIND))
    for i in range(3):
        parts += [mark(f"hand_north_{i}", 548 + 56 * i, 60, 0.42), mark(f"hand_west_{i}", 164, 324 + 24 * i, 0.38, 84 + 6 * i),
                  mark(f"hand_east_{i}", 973, 324 + 24 * i, 0.38, -84 - 6 * i)]
    sheet.add("TrucoScreen", 1137, 640, mark("deck", 1036, 476, 0.5), mark("flop", 932, 476, 0.5, -8),
              rect(330, 130, 477, 250, data_name="playArea", data_marker=""), mark("truco_middle", 568, 280), *parts,
              use("TrucoHand", name="player_hand", **HIDDEN),
              balloon("north", "UpRight", 206, 108, 200), balloon("west", "West", 112, 228), balloon("east", "East", 765, 228),
              balloon("south", "West", 108, 508, 240))


sheet.add("TrucoMark", 172, 240, rect(-86, -120, 172, 240), centred=True)
for draw in (faces, sign_panel, shouts, glass, flip_button, hand, table):
    draw()
sheet.write()
