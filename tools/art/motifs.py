"""Small drawings that several sheets share. Each is centred on the origin and about 100 units across."""

from svg import *

SUIT_RED, SUIT_BLACK = "#CC0E00", "#15191E"

# By suit letter: diamonds (ouros), clubs (paus), hearts (copas), spades (espadas).
SUITS = {
    "o": "M0-53Q18-23 43 0Q18 23 0 53Q-18 23-43 0Q-18-23 0-53Z",
    "p": "M0-50C22-50 31-26 17-10C34-20 50-7 50 10C50 35 17 41 4 17C5 34 9 43 19 50H-19C-9 43-5 34-4 17"
         "C-17 41-50 35-50 10C-50-7-34-20-17-10C-31-26-22-50 0-50Z",
    "c": "M0 49C-12 28-48 7-48-20C-48-51-8-56 0-24C8-56 48-51 48-20C48 7 12 28 0 49Z",
    "e": "M0-52C12-30 47-13 47 12C47 37 15 41 4 21C5 35 9 44 19 50H-19C-9 44-5 35-4 21C-15 41-47 37-47 12C-47-13-12-30 0-52Z",
}


def suit_colour(suit):
    return SUIT_BLACK if suit in "pe" else SUIT_RED


def pip(suit, x, y, size, fill=None, turn=0, **more):
    return path(SUITS[suit], fill or suit_colour(suit), transform=placed(x, y, size / 100, turn), **more)


def sparkle(x, y, size, fill=WHITE, **more):
    return path("M0-10Q1.5-1.5 10 0Q1.5 1.5 0 10Q-1.5 1.5-10 0Q-1.5-1.5 0-10Z", fill, transform=placed(x, y, size / 10), **more)


def coin():
    return (circle(0, 3, 47, "#A8680C") + circle(0, -2, 47, gilt()) + circle(0, -2, 36, linear("#DE9616", "#FBCB4E"))
            + pip("e", 0, 0, 44, "#B8740E") + pip("e", 0, -4, 44, "#FFF0B3") + line("M-38-18A42 42 0 0 1-12-42", WHITE, 3, 0.7))


def star():
    facets = "".join(path(polygon([(0, 0), polar(48, a), polar(24, a + 36)]), "#C77C0A", fill_opacity=0.3) for a in range(0, 360, 72))
    return at(0, 4, path(star_outline(47, 23), gilt(), **pen("#E9A622", 6)), facets)


def crown(fill=None):
    fill = fill or gilt()
    return (path("M-37 26L-45-20L-21 0L0-32L21 0L45-20L37 26Z", fill, **pen("#B8740E", 2))
            + "".join(circle(x, y, 6, fill, **pen("#B8740E", 2)) for x, y in ((-44, -23), (0, -35), (44, -23)))
            + rect(-39, 24, 78, 14, 5, fill, **pen("#B8740E", 2)) + pip("o", 0, 7, 22, RED)
            + mirrored(circle(24, 13, 4, BLUE)))


def trophy(metal):
    shine = linear(darker(metal, 0.12), lighter(metal, 0.55), metal, darker(metal, 0.25), to=(1, 0))
    return (mirrored(line("M26-35H43C45-12 34-3 19 0", darker(metal, 0.15), 6))
            + path("M-6 8H6C6 22 10 26 18 31H-18C-10 26-6 22-6 8Z", shine)
            + path("M-30-44H30C31-8 20 13 0 14C-20 13-31-8-30-44Z", shine) + rect(-33, -48, 66, 8, 4, lighter(metal, 0.4))
            + at(0, -17, path(star_outline(14, 6), darker(metal, 0.3)))
            + rect(-26, 30, 52, 19, 4, lit("#7A4E2C")) + rect(-14, 36, 28, 7, 2, metal))


def medal(metal):
    return (path("M-32-50H-10L12-8H-10Z", BLUE) + path("M32-50H10L-12-8H10Z", RED) + circle(0, 17, 32, lit(metal, 0.35))
            + circle(0, 17, 24, linear(darker(metal, 0.2), metal)) + at(0, 18, path(star_outline(18, 8), lighter(metal, 0.65))))
