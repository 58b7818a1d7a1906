"""Draws games.svg: an emblem and a logo for each game, and the Kelmora brand."""

from motifs import *

IVORY = "#FFF8E8"


def drop(drawing):
    """`drawing(fill)` as a shadow, then in its own colours."""
    return at(1, 4, drawing(BLACK), opacity=0.25) + drawing(None)


def blank(fill=PAPER):
    return rect(-26, -35, 52, 73, 7, BLACK, fill_opacity=0.2) + rect(-24, -35, 48, 69, 5, fill)


def card(name):
    """A small card such as "Ae"; "#" is a back."""
    if name == "#":
        return blank() + rect(-21, -32, 42, 63, 3, "#B02A3A") + rect(-17, -28, 34, 55, 2, **pen("#EBC878", 1.2)) + sparkle(0, 0, 14, "#EBC878")
    rank, suit = name
    return blank() + lettering(rank, -14, -17, 19, suit_colour(suit)) + pip(suit, -14, -7, 12) + pip(suit, 5, 14, 28)


def spread(faces, y=0, scale=1):
    step = 22 if len(faces) < 4 else 15
    turns = [(i - (len(faces) - 1) / 2) * step for i in range(len(faces))]
    return at(0, y, *(at(0, 56, at(0, -58, face), turn=turn) for face, turn in zip(faces, turns)), scale=scale)


def fan(names, y=0, scale=1):
    return spread([card(name) for name in names.split()], y, scale)


def ribbon(words, width=58):
    return rect(-width / 2, 29, width, 27, 13.5, BAR, **pen(GOLD, 2)) + lettering(words, 0, 49.5, 19, GOLD)


def padlock():
    return (line("M-10-4V-13A10 10 0 0 1 10-13V-4", BAR, 9) + line("M-10-4V-13A10 10 0 0 1 10-13V-4", "#DCE4EA", 5.5)
            + rect(-17, -6, 34, 28, 6, gilt(), **pen("#7A4E0A", 1.5)) + circle(0, 5, 4, BAR) + line("M0 6V14", BAR, 3.5))


DOTS = {1: [(0, 0)], 2: [(-1, -1), (1, 1)], 4: [(-1, -1), (1, 1), (1, -1), (-1, 1)]}
DOTS.update({3: DOTS[2] + DOTS[1], 5: DOTS[4] + DOTS[1], 6: DOTS[4] + [(-1, 0), (1, 0)]})


def dots(count, y=0):
    return "".join(circle(dx * 9.5, y + dy * 10, 3.8, INK) for dx, dy in DOTS[count])


def tile(top, bottom):
    return (rect(-22, -38, 44, 85, 8, BLACK, fill_opacity=0.22) + rect(-20, -38, 40, 82, 7, "#CDBF9F") + rect(-20, -41, 40, 80, 7, IVORY)
            + line("M-14-1H14", "#A89A7A", 2) + dots(top, -21) + dots(bottom, 19))


def die(count):
    return rect(-20, -16, 40, 42, 10, BLACK, fill_opacity=0.25) + rect(-19, -17, 38, 40, 9, "#CDBF9F") + rect(-19, -19, 38, 38, 9, IVORY) + dots(count)


def chip(colour):
    return (circle(0, 3, 25, darker(colour, 0.5)) + circle(0, 0, 25, colour) + circle(0, 0, 21, stroke=WHITE, stroke_width=7, stroke_dasharray="8 14")
            + circle(0, 0, 14, IVORY) + path(star_outline(11, 4.6), colour))


def disc(colour):
    return (path("M-34 0V11A34 17 0 0 0 34 11V0Z", darker(colour, 0.3)) + ellipse(0, 0, 34, 17, lit(colour))
            + ellipse(0, 0, 24, 11, **pen(darker(colour, 0.25), 2)))


def knight(fill):
    return (path("M-22 30C-22 12-4 6-2-8C-8-2-14-2-20 0C-24 8-34 6-37-2C-32-12-24-22-18-32L-14-38L-15-50L-5-42L0-50L5-40C30-34 34 0 27 30Z",
                 fill or linear(WHITE, "#E3D3AE", to=(1, 1)))
            + rect(-28, 28, 61, 9, 4, fill or GOLD) + rect(-33, 37, 71, 11, 4, fill or IVORY)
            + ("" if fill else circle(-13, -24, 3, INK) + circle(-30, -3, 1.6, INK) + line("M7-32C21-24 24 0 20 22", "#BFA878", 3)))


def mill():
    squares = "".join(rect(-r, -r, 2 * r, 2 * r, **pen(WALNUT, 2.5)) for r in (35, 23, 11))
    men = [(-35, -35, RED), (0, -35, RED), (35, -35, RED), (-23, 23, BAR), (23, 0, BAR), (35, 35, BAR)]
    return (rect(-47, -44, 94, 95, 10, BLACK, fill_opacity=0.25) + rect(-47, -47, 94, 94, 10, lit(MAPLE)) + squares
            + line("M0-35V-11M0 11V35M-35 0H-11M11 0H35", WALNUT, 2.5)
            + "".join(circle(x, y, 9, radial(lighter(colour, 0.4), colour, cx=0.35, cy=0.3, r=0.6)) for x, y, colour in men))


def pawn(colour):
    paint = dict(fill=linear(lighter(colour, 0.3), darker(colour, 0.1), to=(1, 0)), **pen(WHITE, 2))
    return path("M-6-10H6C7 6 16 14 17 25Q0 33-17 25C-16 14-7 6-6-10Z", **paint) + circle(0, -18, 12, **paint)


def ball(number, colour):
    return (circle(0, 3, 26, BLACK, fill_opacity=0.25) + circle(0, 0, 26, radial(lighter(colour, 0.4), darker(colour, 0.12), cx=0.35, cy=0.25, r=0.8))
            + circle(0, 0, 16, WHITE) + lettering(number, 0, 7, 19, INK))


def pencil():
    return (line("M-46 30C-44 2-22 6-28 28S-6 50 6 38S30 30 44 40", IVORY, 5)
            + at(14, -10, rect(-10, -48, 20, 18, 6, "#F58C9A"), rect(-10, -32, 20, 54, 0, GOLD), rect(3, -32, 7, 54, 0, "#D98E14"),
                 rect(-10, -36, 20, 8, 0, "#DCE4EA"), path("M-10 22H10L0 46Z", MAPLE), path("M-4 36H4L0 46Z", INK), turn=32))


def points():
    teeth = "".join(path(f"M{x} {edge}h20l-10 {reach}Z", RED if (i + (edge > 0)) % 2 else BAR)
                    for i, x in enumerate(range(-40, 40, 20)) for edge, reach in ((-42, 38), (42, -38)))
    return rect(-44, -44, 88, 88, 6, MAPLE, **pen(WALNUT, 6)) + teeth + at(-17, 6, die(5), turn=-14, scale=0.9) + at(20, 14, die(3), turn=16, scale=0.9)


def lone_suit(suit):
    return drop(lambda fill: pip(suit, 0, 0, 88, fill or linear(WHITE, "#EADDBE"))) + pip(suit, 0, -1, 48) + sparkle(40, -40, 10, "#FFE48A")


DUEL = ribbon("1×1")
# Three aces struck out, for all who do not read Portuguese abbreviations.
NO_SETS = ribbon("AAA", 72) + line("M-29 52L29 33", RED, 4)
BOLT = path("M6-28L-16 4H-2L-8 30L17-7H3L12-28Z", gilt(), **pen("#7A4E0A", 1.5))
MAU_MAU = [blank() + rect(-21, -32, 42, 63, 3, colour) + pip(suit, 0, 0, 28, WHITE) for suit, colour in (("e", BLUE), ("o", "#E09A12"), ("c", RED))]
DOMINOES = at(-19, -2, tile(6, 3), turn=-13) + at(20, 1, tile(5, 2), turn=12)

# By game; the app tints its pages with the same.
COLOURS = {game.lower(): f"#{colour}" for game, colour in
           re.findall(r"GameType::(\w+), 0x(\w{6})", (RES.parent / "src/mobile/game/GameType.cpp").read_text(encoding="utf-8"))}

# Game: drawing, name. A "|" starts the name's smaller second line.
GAMES = {
    "truco": (fan("Ae 7c 4p", -2) + at(38, 28, BOLT), "Truco"),
    "trucomineiro": (fan("7o 7c 4p", -4) + path("M32 16L53 52H11Z", RED, **pen(WHITE, 4)), "Truco|Mineiro"),
    "buraco": (fan("Jc Qc Kc Ac"), "Buraco"),
    "buracomano": (fan("Qc Kc Ac", -7) + DUEL, "Buraco|Mano a Mano"),
    "buracofechado": (fan("# # Ae"), "Buraco|Fechado"),
    "buracofechadosemtrinca": (fan("# Ko Ao", -7) + NO_SETS, "Buraco|Fechado STBL"),
    "buracofechadosujo": (fan("# Kc 2p", -4) + at(36, 34, star(), scale=0.4), "Buraco|Fechado Sujo"),
    "buracojustificadomano": (fan("5o 6o 7o", -7) + DUEL, "Buraco|Justificado"),
    "kelburaco": (fan("Qe Ke Ae", 14, 0.92) + at(0, -37, crown(), scale=0.48), "Kel-Buraco"),
    "kelburacomano": (fan("Ke Ae", 8, 0.85) + at(0, -38, crown(), scale=0.44) + DUEL, "Kel-Buraco|Mano a Mano"),
    "tranca": (fan("3e 3c 3p", -4) + at(33, 31, padlock()), "Tranca"),
    "domino": (DOMINOES, "Dominó"),
    "dominomano": (at(0, -7, DOMINOES, scale=0.94) + DUEL, "Dominó|Mano a Mano"),
    "sketch": (pencil(), "Rabisco"),
    "chess": (drop(knight), "Xadrez"),
    "damas": (at(-14, 28, disc(BAR)) + at(14, 16, disc(IVORY)) + at(14, 3, disc(IVORY)) + at(14, -22, crown(), scale=0.58), "Damas"),
    "maumau": (spread(MAU_MAU), "Mau-Mau"),
    "sueca": (fan("7o Ao", -2, 1.12), "Sueca"),
    "pokertexas": (fan("Ac Ae", -8) + at(29, 29, chip(BLUE)), "Poker|Texas Hold'em"),
    "poker": (fan("Je Qe Ke Ae", -10, 0.92) + at(-17, 33, chip(GREEN), scale=0.85) + at(15, 33, chip(RED), scale=0.85), "Poker"),
    "cacheta": (fan("9p 9o 9e"), "Cacheta"),
    "pifpaf": (fan("5c 6c 7c") + sparkle(44, 40, 13, IVORY) + sparkle(-46, -44, 9, IVORY), "Pif-Paf"),
    "spades": (lone_suit("e"), "Espadas"),
    "hearts": (lone_suit("c"), "Copas"),
    "trilha": (mill(), "Trilha"),
    "parchis": (at(-32, -6, pawn(GREEN)) + at(32, -6, pawn(GOLD)) + at(0, -14, pawn(RED), scale=1.15) + at(0, 33, die(5), turn=12, scale=0.85), "Parchis"),
    "bingo": (at(0, -23, ball("7", RED)) + at(-25, 19, ball("22", GOLD)) + at(25, 21, ball("90", GREEN)), "Bingo"),
    "scala40": ("".join(at(-25 + i * 25, 6 - i * 10, card(f"{rank}p"), scale=0.92) for i, rank in enumerate("789")) + ribbon("40", 50), "Scala 40"),
    "backgammon": (points(), "Gamão"),
}

# The names that are not the same in English, Spanish, French and Italian.
LOCALES = ("en_US", "es_ES", "fr_FR", "it_IT")
TRANSLATED = {
    "chess": ("Chess", "Ajedrez", "Échecs", "Scacchi"),
    "damas": ("Checkers", "Damas", "Dames", "Dama"),
    "trilha": ("Nine Men's|Morris", "Molino", "Moulin", "Mulino"),
    "backgammon": ("Backgammon",) * 4,
    "domino": ("Dominoes", "Dominó", "Dominos", "Domino"),
    "dominomano": ("Dominoes|Duel", "Dominó|a Dos", "Dominos|à deux", "Domino|a Due"),
    "buracomano": ("Buraco|Duel", "Buraco|a Dos", "Buraco|à deux", "Burraco|a Due"),
    "kelburacomano": ("Kel-Buraco|Duel", "Kel-Buraco|a Dos", "Kel-Buraco|à deux", "Kel-Burraco|a Due"),
    "buracofechado": ("Buraco|Closed", "Buraco|Cerrado", "Buraco|Fermé", "Burraco|Chiuso"),
    "buracofechadosemtrinca": ("Buraco|No Sets", "Buraco|Sin Tríos", "Buraco|Sans Brelan", "Burraco|Senza Tris"),
    "buracofechadosujo": ("Buraco|Closed Dirty", "Buraco|Cerrado Sucio", "Buraco|Fermé Impur", "Burraco|Chiuso Sporco"),
    "buracojustificadomano": ("Buraco|Justified", "Buraco|Justificado", "Buraco|Justifié", "Burraco|Giustificato"),
    "buraco": ("Buraco", "Buraco", "Buraco", "Burraco"),
    "kelburaco": ("Kel-Buraco", "Kel-Buraco", "Kel-Buraco", "Kel-Burraco"),
    "sketch": ("Sketch", "Garabato", "Croquis", "Schizzo"),
    "spades": ("Spades", "Picas", "Pique", "Picche"),
    "hearts": ("Hearts", "Corazones", "Dame|de pique", "Cuori"),
    "parchis": ("Parchis", "Parchís", "Parchis", "Parchis"),
}


def emblem(colour, drawing):
    return (rect(0, 0, 128, 128, 28, radial(lighter(colour, 0.22), colour, darker(colour, 0.32), cy=0.3, r=0.85))
            + rect(1.5, 1.5, 125, 125, 26.5, **pen(WHITE, 2, 0.22)) + at(64, 63, drawing))


def ems(words):
    """About how wide extra-bold Open Sans sets the words."""
    widths = {**dict.fromkeys("ijlíI' ", 0.31), **dict.fromkeys("frt-", 0.43), **dict.fromkeys("csz", 0.53), **dict.fromkeys("mMœ", 0.99)}
    return sum(widths.get(letter, 0.68 if letter.isupper() else 0.64) for letter in words)


def embossed(words, x, y, size, fill):
    return lettering(words, x, y + round(size / 16), size, BLACK, anchor="start", fill_opacity=0.4) + lettering(words, x, y, size, fill, anchor="start")


def logo(game, name):
    """The emblem and the name, centred together in 320 by 96."""
    title, _, subtitle = name.partition("|")
    size = min(46 if subtitle else 54, int(214 / ems(title)))
    small = min(24, int(214 / ems(subtitle))) if subtitle else 0
    left = round((320 - 102 - max(size * ems(title), small * ems(subtitle))) / 2)
    words = embossed(title, left + 102, round((33 if subtitle else 48) + size * 0.36), size, CHALK)
    words += embossed(subtitle, left + 103, 79, small, GOLD) if subtitle else ""
    return rect(0, 0, 320, 96, 0, WHITE, fill_opacity=0) + words + tag("use", href=f"#emblem_{game}", x=left, y=4, width=88, height=88)


def brand_mark():
    """A crowned K on a card, before two more."""
    letter = path("M-17-9H-7V4L4-9H16L2 7L17 27H5L-4 14L-7 17V27H-17Z", BAR)
    front = blank() + rect(-21.5, -32.5, 43, 64, 3, **pen("#C9972F", 1)) + at(0, 1.5, letter, scale=0.88) + at(0, -19, crown(), scale=0.27)
    sides = at(-22, 5, blank(lit(RED)), pip("c", -11, -20, 14, IVORY), turn=-17) + at(22, 5, blank(gilt()), pip("e", 11, -20, 14, BAR), turn=17)
    return emblem("#17774E", at(0, 0, sides, scale=1.02) + at(0, 1, front, scale=1.28))


def draw():
    sheet = Sheet("games", 1800)
    for game, (drawing, _) in GAMES.items():
        sheet.add(f"emblem_{game}", 128, 128, emblem(COLOURS[game], drawing), rigid=True)
    sheet.add("KelmoraMark", 128, 128, brand_mark(), rigid=True)
    sheet.add("KelmoraLogo", 480, 128, rect(0, 0, 480, 128, 0, WHITE, fill_opacity=0), brand_mark(), embossed("Kelmora", 146, 80, 76, GOLD),
              line("M152 106H238M390 106H474", GOLD, 2, 0.6),
              *(pip(suit, 266 + i * 32, 106, 20, CHALK if suit in "ep" else "#F0566A") for i, suit in enumerate("ecpo")), rigid=True)
    for game, (_, name) in GAMES.items():
        sheet.add(f"logo_{game}_pt_BR", 320, 96, logo(game, name), rigid=True)
        for locale, translation in zip(LOCALES, TRANSLATED.get(game, ())):
            if translation != name:
                sheet.add(f"logo_{game}_{locale}", 320, 96, logo(game, translation), rigid=True)
    sheet.write()


if __name__ == "__main__":
    draw()
