"""Draws cards.svg: the playing card with its traditional, Spanish and Mau-Mau faces, and the backs."""

from courts import court, joker
from motifs import *

WIDTH, HEIGHT, RADIUS = 172, 240, 13
INDEX_X = -55  # The middle of the strip that stays visible in a fan.
FIGURE = (38, 18)  # High enough for a meld's counter to leave it free.
BACKS = {"A": "#B02A3A", "B": "#22589A"}
MAU_MAU = {"o": "#E09A12", "p": "#23915A", "c": "#D23B3B", "e": "#2470A8"}
# Body frames: plain, selected, then the three alternative highlights.
BODIES = {1: (PAPER, None), 2: ("#FFEDB0", "#F0A500"), 5: ("#D6F3DC", GREEN), 6: ("#D9ECFF", "#3B8FD6"), 7: ("#FFDDD0", "#E8703A")}


def inset(by, fill="none", **more):
    return rect(-WIDTH / 2 + by, -HEIGHT / 2 + by, WIDTH - 2 * by, HEIGHT - 2 * by, max(RADIUS - by * 0.6, 3), fill, **more)


def body(colour=PAPER, rim=None):
    edge = inset(2.5, **pen(rim, 5)) if rim else inset(1, **pen("#8F8B7C", 2))
    return inset(0.5, linear(lighter(colour, 0.4), mix(colour, "#C9BE9E", 0.16))) + edge


def back(colour):
    cells = [(x, y) for row, y in enumerate(range(-90, 91, 15)) for x in range(-54 + row % 2 * 13, 56, 27)]
    lattice = "".join(polygon([(x, y - 11), (x + 10, y), (x, y + 11), (x - 10, y)]) for x, y in cells)
    return (body() + inset(8, radial(lighter(colour, 0.08), darker(colour, 0.3), r=0.8)) + path(lattice, WHITE, fill_opacity=0.13)
            + inset(15, **pen("#EBC878", 2)) + path(star_outline(50, 40, 16), "#EBC878") + circle(0, 0, 37, darker(colour, 0.4))
            + circle(0, 0, 32, **pen("#EBC878", 1.2)) + "".join(pip(suit, *polar(16, i * 90), 21, "#F7DF9F") for i, suit in enumerate("ecpo"))
            + mirrored(sparkle(0, -72, 11, "#EBC878"), sparkle(0, 72, 11, "#EBC878")))


def spanish(suit):
    """Coin, club, cup or sword."""
    ink = pen("#3A2414", 3)
    if suit == "o":
        return (circle(0, 0, 46, gilt(), **ink) + circle(0, 0, 35, "#D9532B", **pen("#3A2414", 2))
                + path(star_outline(33, 18, 12), "#FFE48A") + circle(0, 0, 12, GOLD, **pen("#3A2414", 2)))
    if suit == "c":
        return (path("M-6 6H6V26Q10 38 28 42V50H-28V42Q-10 38-6 26Z", gilt(), **ink) + path("M-37-42H37C39-6 20 12 0 12S-39-6-37-42Z", lit(RED), **ink)
                + line("M-31-17Q0-7 31-17", GOLD, 7) + rect(-41, -50, 82, 12, 5, gilt(), **ink) + ellipse(0, 22, 13, 6, GOLD, **ink))
    if suit == "p":
        return at(0, 0, path("M12-6Q36-8 38-30Q14-30 12-6ZM-8 20Q-32 20-36 0Q-12-2-8 20Z", "#D9532B", **ink),
                  path("M-7 52C-6 20-14 0-19-32C-22-62 22-62 19-32C14 0 6 20 7 52Q0 58-7 52Z", lit("#2F9456"), **ink),
                  line("M-7-40Q-9-26-5-14M4 2l-2 12", "#B8E6A8", 3.5), circle(7, -28, 4, "#1B5C35"), turn=24)
    return at(0, 0, path("M-11 22V-40L0-62L11-40V22Z", linear("#BFE0F7", "#3F86C4", to=(1, 0)), **ink), line("M0-44V20", "#1F4F80", 2),
              rect(-6, 28, 12, 22, 3, RED, **ink), path("M-30 14Q0 26 30 14L32 24Q0 38-32 24Z", gilt(), **ink), circle(0, 53, 8, GOLD, **ink), turn=24)


def large_pip(suit):
    colour = suit_colour(suit)
    return pip(suit, 0, 0, 100, linear(lighter(colour, 0.2), colour, darker(colour, 0.12), to=(0.6, 1)))


def ace(emblem):
    rays = "".join(line("M{:.1f} {:.1f}L{:.1f} {:.1f}".format(*polar(53, a), *polar(60 if a % 30 else 65, a)), "#D9AE5F", 2) for a in range(0, 360, 15))
    return at(*FIGURE, circle(0, 0, 48, "#FFF3D2", **pen("#C9972F", 2.5)), rays, at(0, 0, emblem, scale=0.68), scale=0.66)


def mau_mau_ink(suit, usual=WHITE):
    """Amber takes dark signs: white is too faint on it, and a darker amber too near the red for the colour-blind."""
    return INK if suit == "o" else usual


def figures():
    """One frame for each picture, labelled with the start of the card's id or, for Mau-Mau, by suit; plain ranks of a suit share a picture."""
    frames, labels = [], []
    for prefix, large, small in (("", large_pip, lambda suit: pip(suit, 0, 0, 100)), ("es_", spanish, spanish)):
        for suit in "opce":
            pictures = [([1], ace(large(suit))), (range(2, 11), at(*FIGURE, large(suit), scale=0.84))]
            pictures += [([value], at(26, -35, court(suit, value, small(suit)))) for value in (11, 12, 13)]
            for values, picture in pictures:
                frames.append("\n      " + frame(len(frames) + 1, picture))
                labels += [f"{prefix}{suit}{value:02}:{len(frames)}" for value in values]
    for suit, colour in MAU_MAU.items():
        frames.append("\n      " + frame(len(frames) + 1, at(*FIGURE, circle(0, 0, 37, PAPER), pip(suit, 0, 0, 50, mau_mau_ink(suit, colour)))))
        labels.append(f"maumau_{suit}:{len(frames)}")
    return group(*frames, data_name="figure", data_labels=" ".join(labels))


def card_body():
    rim = pen(GOLD, 6)
    glow = inset(3, GOLD, fill_opacity=0.22, **rim)
    faces = [frame(number, body(*look)) for number, look in BODIES.items()]
    backs = [frame(3 + i, back(colour)) for i, colour in enumerate(BACKS.values())]
    mau_mau = [frame(8 + i, body(), inset(7, lit(colour)), group(inset(3, **rim), data_name=f"highlight_{suit}", visibility="hidden"))
               for i, (suit, colour) in enumerate(MAU_MAU.items())]
    return group(*faces, *backs, *mau_mau, group(glow, data_name="highlight", visibility="hidden"), data_name="card",
                 data_labels=" ".join(f"maumau_{suit}2:{8 + i}" for i, suit in enumerate(MAU_MAU)))


def mau_mau_suit(suit):
    """The suit, with a small sign under it on the ranks that have an effect, where a fan does not hide it."""
    signs = {"n1": circle(0, 0, 11, **pen(WHITE, 4)) + line("M-7 7L7-7", WHITE, 4), "n7": lettering("+2", 0, 9, 25, WHITE),
             "n9": lettering("+1", 0, 9, 25, WHITE), "n11": path(star_outline(16, 7), WHITE),
             "n12": line("M-11-6H11L5-12M11 6H-11L-5 12", WHITE, 3.5), "n13": at(0, 0, crown(WHITE), scale=0.32)}
    marks = [frame(i + 2, at(29, 70, circle(0, 0, 21, INK), sign, scale=0.95)) for i, sign in enumerate(signs.values())]
    labels = " ".join(f"{name}:{i + 2}" for i, name in enumerate(signs))
    return pip(suit, 28, 25, 40, mau_mau_ink(suit)) + group(*marks, data_name="naipe", data_labels=labels)


def suits():
    """The index pip, at the top left of a box of the size that the tables scale."""
    frames = [rect(0, 0, 101, 117, 0, WHITE, fill_opacity=0)]
    for i, suit in enumerate("opce"):
        frames += [frame(i + 1, pip(suit, 26, 27, 49)), frame(i + 9, mau_mau_suit(suit)), frame(i + 14, at(26, 30, spanish(suit), scale=0.52))]
    return group(*frames, data_name="suit", transform=placed(INDEX_X - 26, -35))


def rank(name, fill=INK, transform="translate(-84 -120) scale(0.78 1)"):
    """Narrowed, so that a "10" stays inside the strip."""
    return field(name, 0, 0, 76, 80, 74, fill, letter_spacing=-5, transform=transform)


def joker_face():
    letters = "".join(lettering(letter, INDEX_X, -76 + i * 36, 40, "#6B3FA0") for i, letter in enumerate("JOKER"))
    # The second face has room for the suit that the joker stands for: none on frame 13, with the star in its own colour.
    stars = (frame(i + 1, at(INDEX_X, -78, path(star_outline(29, 13), colour))) for i, colour in enumerate(("#6B3FA0", suit_colour("e"), suit_colour("c"))))
    stands_for = [frame(i + 1, pip(suit, INDEX_X, -12, 48)) for i, suit in enumerate("opce")] + [frame(13, lettering("J", INDEX_X + 4, 0, 52, "#6B3FA0"))]
    return group(at(26, -35, joker()), frame(1, letters, at(INDEX_X, 94, path(star_outline(16, 7), GOLD))),
                 group(*stars, data_name="jokerColor", data_frames=2), group(*stands_for, data_name="suit", data_frames=2),
                 data_name="joker", visibility="hidden")


def meld_marks():
    marks = [frame(i + 1, rect(-78, 26, 46, 20, 10, colour, **pen(WHITE, 2))) for i, colour in enumerate((GREEN, "#3B8FD6", "#E8703A"))]
    return group(*marks, data_name="cardMeldMark", visibility="hidden")


def draw():
    sheet = Sheet("cards", 880)
    # The shadow is kept thin, since it counts in the width and height by which the tables size a card.
    shade = group(*(at(0, 1, inset(-by, BLACK, fill_opacity=0.11)) for by in (1, 2, 3)), data_name="shadow")
    # Mostly white, so it must keep clear of the white rim.
    mau_mau_rank = group(*(frame(i + 1, rank("valueTxt2", mau_mau_ink(suit), "translate(-76 -116) scale(0.66 0.95)")) for i, suit in enumerate("opce")),
                         data_name="valueTxt3", data_labels="o:1 p:2 c:3 e:4", visibility="hidden")
    small_suit = group(pip("e", 60, -92, 28), data_name="smallSuit", visibility="hidden")
    sheet.add("Card", WIDTH, HEIGHT, shade, card_body(), figures(), joker_face(), suits(), small_suit, rank("valueTxt"), rank("espanholValueTxt"),
              rank("valueTxt2"), mau_mau_rank, meld_marks(), hitbox(-WIDTH // 2, -HEIGHT // 2, WIDTH, HEIGHT), centred=True, sized=False)
    for name, colour in BACKS.items():
        sheet.add(f"CardBack{name}", WIDTH, HEIGHT, back(colour), centred=True)
    sheet.add("CardSlot", WIDTH, HEIGHT, inset(2, BLACK, fill_opacity=0.16, **pen(WHITE, 4, 0.3)), centred=True)
    sheet.write()


if __name__ == "__main__":
    draw()
