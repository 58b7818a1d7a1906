"""The king, queen, jack and jester of the playing cards.

A figure's origin is the middle of its face; it fills a window from x -52 to 52 and y -76 to 146.
"""

from collections import namedtuple

from motifs import *

Look = namedtuple("Look", "robe tunic skin hair")
OUTLINE = pen("#2A1C1C", 1.5)
STEEL = "#D5DEE6"
CREAM = "#FFF8E8"
BODY = "M-52 68C-48 50-30 44-14 38H14C30 44 48 50 52 68V138Q52 146 44 146H-44Q-52 146-52 138Z"


def inked(outline, fill):
    return path(outline, fill, **OUTLINE)


def face(look, lips="#A5483C", lashes=False):
    shade = mix(look.skin, "#7A3320", 0.4)
    eye = (path("M5-1Q11-7 17-1Q11 3 5-1Z", WHITE) + circle(10, -1.8, 3, "#2A1C1C") + circle(9.2, -2.8, 0.9, WHITE)
           + line("M5-1Q11-7 17-1" + ("l2.5-2" if lashes else ""), "#2A1C1C", 1.6)
           + line("M5-9Q11-13 18-9", darker(look.hair, 0.4), 1.4 if lashes else 2.4) + ellipse(14, 10, 5.5, 4, "#E5584A", fill_opacity=0.25))
    mouth = path("M-7 18Q-3 14.5 0 16Q3 14.5 7 18Q0 25-7 18Z", lips) if lashes else line("M-7 18Q0 23 7 18", lips, 2)
    return (inked("M-10 22V42Q0 54 10 42V22Z", mix(look.skin, shade, 0.35))
            + inked("M-23-12C-23-36 23-36 23-12V2C23 20 10 31 0 31S-23 20-23 2Z", look.skin) + mirrored(eye)
            + line("M-1 0L-3.5 9Q0 12 3.5 9.5", shade, 1.5) + mouth)


def hand(x, y, look):
    return (rect(x - 9, y - 9, 18, 19, 7, look.skin, **OUTLINE)
            + line(f"M{x - 8} {y - 3}h8M{x - 8} {y + 1}h8M{x - 7} {y + 5}h7", mix(look.skin, "#7A3320", 0.5), 1))


def brooch(emblem, y, radius=17):
    return circle(0, y, radius + 4, gilt(), **OUTLINE) + circle(0, y, radius, CREAM, **pen("#B8740E", 1)) + at(0, y, emblem, scale=radius / 70)


def king(look, emblem):
    ermine = inked("M12 36L38 45C40 62 28 80 25 146H13C13 100 16 60 12 36Z", CREAM) + "".join(
        path("M0-4L2.2 3L0 2L-2.2 3Z", INK, transform=placed(x, y)) for x, y in ((30, 53), (22, 62), (25, 76), (20, 94), (20, 114), (19, 134)))
    sword = (inked("M37 92V-22L42-36L47-22V92Z", STEEL) + line("M42-26V90", "#8C9BA8", 1.2) + rect(39, 94, 6, 30, 2, WALNUT, **OUTLINE)
             + rect(32, 89, 19, 7, 3, gilt(), **OUTLINE) + circle(42, 125, 5, gilt(), **OUTLINE) + hand(41, 108, look))
    return (mirrored(inked("M0-28H24C34-14 30 0 33 12C40 26 28 38 16 34H0Z", look.hair), line("M27 2Q26 14 30 20Q30 28 23 28", darker(look.hair, 0.3), 1.2))
            + inked(BODY, lit(look.robe)) + rect(-14, 40, 28, 106, 0, look.tunic)
            + line("M-13 118L0 128L13 118M-13 128L0 138L13 128", GOLD, 2.5) + mirrored(ermine)
            + "".join(sparkle(x, y, 5, GOLD) for x, y in ((-44, 76), (-35, 94), (-44, 112), (-35, 130)))
            + face(look) + inked("M-23 4C-20 14-14 17-9 16Q-8 26 0 26Q8 26 9 16C14 17 20 14 23 4C28 32 14 50 0 60C-14 50-28 32-23 4Z", look.hair)
            + line("M0 33V50M-9 31Q-10 39-6 45M9 31Q10 39 6 45M-17 24Q-17 31-14 36M17 24Q17 31 14 36", darker(look.hair, 0.3), 1.2)
            + mirrored(inked("M0 13C6 9 11 16 19 14C16 23 5 22 0 17Z", lighter(look.hair, 0.12)))
            + inked("M-24-30C-26-62 26-62 24-30Z", look.robe)
            + inked("M-25-24L-33-56L-15-41L0-63L15-41L33-56L25-24Z", gilt())
            + "".join(circle(x, y, 4, CREAM, **OUTLINE) for x, y in ((-33, -58), (0, -66), (33, -58)))
            + rect(-27, -28, 54, 11, 4, gilt(), **OUTLINE) + pip("o", 0, -41, 14, look.tunic)
            + "".join(circle(x, -22.5, 2.6, look.robe) for x in (-18, -6, 6, 18)) + brooch(emblem, 88) + sword)


def queen(look, emblem):
    petals = "".join(circle(*polar(7.5, a), 6, "#F0566A", **pen("#8E1F33", 1.2)) for a in range(0, 360, 72))
    rose = (line("M37 128Q41 90 37 60", "#1F6B43", 3) + inked("M39 92Q50 88 50 74Q38 78 39 92Z", GREEN)
            + at(37, 56, petals, circle(0, 0, 4.5, GOLD, **pen("#8E1F33", 1))) + hand(38, 112, look))
    pearls = "".join(circle(x, 36 + y, 2.3, WHITE, **pen("#8A7A66", 0.7)) for x, y in (polar(15, a) for a in range(110, 251, 20)))
    return (mirrored(inked("M0 50L46 56Q54 42 47 34Q52 22 42 18Q42 6 30 8Z", CREAM), line("M20 44L44 36M20 38L39 21", "#CDBB98", 1))
            + inked("M0-36C30-36 33-10 31 6C30 20 40 28 36 42Q32 56 16 54H-16Q-32 56-36 42C-40 28-30 20-31 6C-33-10-30-36 0-36Z", look.hair)
            + mirrored(line("M26 14Q26 24 30 32Q32 40 28 44", lighter(look.hair, 0.3), 1.3))
            + inked(BODY, lit(look.robe)) + inked("M-27 60H27L15 146H-15Z", look.tunic)
            + line("M-16 116L14 128L-13 140M16 116L-14 128L13 140", GOLD, 1.8) + mirrored(line("M28 62L16 144", GOLD, 3.5))
            + line("M-38 62Q-44 80-40 98M-50 104Q-38 110-25 104", lighter(look.robe, 0.4), 1.6) + line("M-50 110Q-38 116-24 110", GOLD, 3)
            + face(look, "#C8283C", True) + path("M-9 36L-27 45Q-24 68 0 68Q24 68 27 45L9 36Z", look.skin)
            + line("M-28 45Q-25 68 0 68Q25 68 28 45", GOLD, 4) + pearls
            + mirrored(inked("M0-24C4-16 16-14 24 0C30-20 20-36 0-35Z", look.hair), circle(24, 15, 3.2, GOLD, **pen("#2A1C1C", 1)))
            + inked("M-22-27L-29-50L-17-41L-13-56L-5-44L0-63L5-44L13-56L17-41L29-50L22-27Q0-35-22-27Z", gilt())
            + "".join(circle(x, y, 3, WHITE, **pen("#2A1C1C", 1)) for x, y in ((-29, -52), (-13, -58), (0, -65), (13, -58), (29, -52)))
            + circle(0, -38, 3.6, look.robe) + brooch(emblem, 92, 16) + rose)


def jack(look, emblem):
    halberd = (rect(40, -24, 5, 169, 0, "#8A5A32", **OUTLINE) + inked("M42.5-66Q53-40 42.5-26Q32-40 42.5-66Z", STEEL)
               + line("M42.5-56V-30", "#8C9BA8", 1) + rect(37, -27, 11, 6, 2, gilt(), **OUTLINE) + hand(41, 100, look))
    return (inked("M-24-22H24C32-8 28 4 32 16Q28 28 16 24H-16Q-28 28-32 16C-28 4-32-8-24-22Z", look.hair)
            + inked(BODY, lit(look.tunic)) + mirrored(line("M37 54Q42 68 40 84M45 62Q49 72 47 84", CREAM, 2.5), line("M30 88H50", GOLD, 3.5))
            + inked("M-30 45L-14 38H14L30 45L27 146H-27Z", lit(look.robe)) + path("M0 40H14L29 46L26 145H0Z", BLACK, fill_opacity=0.16)
            + mirrored(line("M29 47L26.5 144", GOLD, 3)) + rect(-28, 120, 56, 11, 0, WALNUT, **OUTLINE) + rect(-7, 118, 14, 15, 2, **pen(GOLD, 3))
            + face(look) + mirrored(inked("M0 46L12 33L25 42L15 60Z", CREAM))
            + inked("M-24-4C-28-18-22-26-10-26H22Q27-14 24-4Q20-12 16-17Q2-11-14-17Q-20-12-24-4Z", look.hair)
            + inked("M-8-36C-10-60-28-72-47-68C-44-62-46-58-40-55C-42-48-28-36-8-36Z", CREAM) + line("M-10-37Q-22-58-41-65", "#CDBB98", 1.3)
            + inked("M-26-24C-42-36-16-52 8-52C36-52 42-32 25-22Z", lit(look.robe))
            + inked("M-26-29Q0-36 26-27L25-18Q0-27-25-20Z", gilt()) + circle(-15, -30, 5, look.tunic, **OUTLINE)
            + brooch(emblem, 88) + halberd)


def jester():
    look = Look("#6B3FA0", RED, "#F6D2B0", "#B5562A")
    bells = "".join(circle(x, y, 6, gilt(), **OUTLINE) for x, y in ((-46, -14), (46, -14), (14, -67), (-42, 72), (42, 72), (-16, 86), (16, 86)))
    diamonds = "".join(path(polygon([(x, y - 15), (x + 12, y), (x, y + 15), (x - 12, y)]), GOLD if (x + 39) % 52 else CREAM)
                       for y in (98, 128) for x in (-39, -13, 13, 39))
    return (inked(BODY, lit(look.robe)) + diamonds + mirrored(circle(24, -4, 8, look.hair, **OUTLINE), circle(24, 7, 6, look.hair, **OUTLINE))
            + mirrored(inked("M8 32L30 40L42 68L14 56Z", GREEN)) + face(look) + mirrored(inked("M0 42L11 33L24 48L16 82L0 58Z", RED))
            + inked("M-11 15Q0 19 11 15Q8 26 0 26Q-8 26-11 15Z", WHITE) + circle(0, 8, 4.2, RED)
            + inked("M-14-26C-18-50-8-70 12-68C4-58 14-44 14-26Z", GREEN)
            + inked("M0-24C-6-56-48-62-47-18C-40-32-28-32-24-16Z", RED) + inked("M0-24C6-56 48-62 47-18C40-32 28-32 24-16Z", look.robe)
            + inked("M-25-23Q0-33 25-23V-15Q0-24-25-15Z", gilt()) + bells)


_FAIR, _TAN, _BROWN = "#F8D8B8", "#E9B88C", "#B9794E"
_DYES = {"o": ("#D9532B", "#1F7A7A"), "p": ("#1F7A55", "#27344F"), "c": ("#C42B3A", "#24508F"), "e": ("#27488A", "#B02A3A")}
_PEOPLE = {
    11: (jack, {"o": (_TAN, "#6B3E1E"), "p": (_FAIR, "#B5562A"), "c": (_FAIR, "#E2B04A"), "e": (_BROWN, "#33241F")}),
    12: (queen, {"o": (_BROWN, "#33241F"), "p": (_TAN, "#6B3E1E"), "c": (_FAIR, "#E2B04A"), "e": (_FAIR, "#2E2A38")}),
    13: (king, {"o": (_FAIR, "#C0702E"), "p": (_BROWN, "#CFCBC6"), "c": (_FAIR, "#F1ECE2"), "e": (_TAN, "#5A3B28")}),
}


def window(colour):
    return (rect(-52, -76, 104, 222, 8, linear(mix("#FFF3D2", colour, 0.08), mix("#FFF3D2", colour, 0.4)))
            + circle(0, -8, 47, WHITE, fill_opacity=0.5))


def court(suit, value, emblem):
    """The jack (11), queen (12) or king (13) of a suit in a gilt window, wearing `emblem`."""
    figure, people = _PEOPLE[value]
    look = Look(*_DYES[suit], *people[suit])
    return window(look.robe) + figure(look, emblem) + rect(-52, -76, 104, 222, 8, **pen("#C9972F", 2.2))


def joker():
    return window("#6B3FA0") + jester() + rect(-52, -76, 104, 222, 8, **pen("#C9972F", 2.2))
