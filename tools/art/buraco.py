"""Draws buraco.svg: the table of the Buraco family, its labels and effects, its dialog and its score sheets."""

from motifs import pip, sparkle
from table_parts import *

BLIND, HIDDEN, PLACE = dict(pointer_events="none"), dict(visibility="hidden"), dict(data_marker="")
HAND, MELD, PILE, SMALL = 0.6, 0.42, 0.46, 0.3
DECK, DISCARD = (118, 570), (208, 570)
# The fill and the text of a meld's label.
KINDS = {"normal": (BAR, CHALK), "limpa": (GOLD, INK), "suja": ("#A8502A", WHITE), "mil": ("#7546B8", WHITE)}

# Seat: the avatar during a hand with its scale, the first card with its turn, the morto mark and the name plate.
SEATS = {
    "south": ((37, 600, 0.6), (324, 580, HAND, 0), (37, 484), (568.5, 474)),
    "north": ((516, 30, 0.56), (718, 24, SMALL, 0), (568, 30), (568.5, 166)),
    "west": ((34, 262, 0.56), (16, 336, SMALL, 90), (34, 210), (160, 410)),
    "east": ((1103, 262, 0.56), (1124, 436, SMALL, -90), (1103, 210), (977, 410)),
}

CARD_ROWS = (("mesa", "Cartas baixadas"), ("limpas", "Canastras limpas"), ("sujas", "Canastras sujas"))
LAST_ROWS = (("batida", "Bônus por bater"), ("morto", "Morto não jogado"), ("maos", "Cartas na mão"), ("totalMatch", "Total da rodada"),
             ("lastMatchs", "Rodadas anteriores"), ("total", "Total da partida"))
SHEETS = {"Buraco": CARD_ROWS + (("c500", "Canastras de 500"), ("c1000", "Canastras de 1000")) + LAST_ROWS,
          "Tranca": CARD_ROWS + (("redThree", "Três vermelhos"),) + LAST_ROWS}


def on(symbol, name, x, y, scale=1, turn=0, **more):
    return use(symbol, name=name, transform=placed(x, y, scale, turn), **more)


def piles(sheet):
    for letter in "AB":
        edges = (rect(-86 - i * 3, -120 + i * 4, 172, 240, 13, PAPER, **pen("#8F8B7C", 2)) for i in (3, 2, 1))
        sheet.add(f"BuracoPile{letter}", 190, 260, shadow(-95, -110, 176, 240, 13, 14, 4), *edges, use(f"CardBack{letter}"), centred=True)
    sheet.add("BuracoCardPlace", 172, 240, rect(-86, -120, 172, 240), centred=True)
    sheet.add("BuracoCounter", 56, 32, rect(-28, -16, 56, 32, 16, CHALK), named("back", rect(-26, -14, 52, 28, 14, "#1A6F2D")),
              blank("size", -24, -15, 48, 29, 21, WHITE, 800), centred=True)

    cards = (at(x, 0, rect(-8, -11, 16, 22, 3, fill, **pen(CHALK, 1.5)), turn=turn) for x, turn, fill in ((-4, -14, "#22589A"), (4, 12, "#B02A3A")))
    sheet.add("BuracoMortoMark", 40, 40, circle(0, 0, 18, BAR, **pen(GOLD, 2)), *cards, centred=True)

    def shackle(lift):
        outline = f"M-14 {-2 - lift}V{-16 - lift}a14 14 0 0 1 28 0V0"
        return line(outline, BAR, 12) + line(outline, "#DCE4EA", 7)

    lifts = (14, 14, 11, 7, 2, -2, 0, 0, 0, 3, 7, 11, 15, 14)
    sheet.add("TrancaLock", 64, 96, *(frame(i + 1, shackle(lift)) for i, lift in enumerate(lifts)), shadow(-24, -6, 48, 38, 8, 6, 3),
              rect(-24, -6, 48, 38, 8, gilt(), **pen("#6B4408", 2)), circle(0, 9, 5.5, INK), rect(-2.5, 10, 5, 13, 2, INK),
              centred=True, data_labels="closing:1 opening:9", data_stop="8,14")

    turns = (frame(i + 1, at(0, 0, line("M-14-7H14L7-14M14 7H-14L-7 14", CHALK, 4), turn=i * 20)) for i in range(10))
    sheet.add("BuracoSortButton", 64, 64, circle(0, 2, 27, BLACK, fill_opacity=0.3), circle(0, 0, 26, lit(RAISED), **pen(GOLD, 2)), *turns,
              hitbox(-34, -32, 68, 64), centred=True, data_stop=10)


def melds(sheet):
    def badge(x, y, kind):
        fill, ink = KINDS[kind]
        return rect(x, y, 30, 26, 8, fill, **pen(CHALK, 1.5)), blank("size", x, y, 30, 25, 19, ink, 800)

    # A label's origin is where the table puts it; the badge is drawn so as to meet the extension's end.
    names = [kind + form for form in ("", "2") for kind in KINDS]
    for symbol, x, y in (("MeldLabel", 20, 7), ("MeldLabelVertical", 17, 5)):
        frames = [frame(i + 1, *badge(*((x, y) if i < len(KINDS) else (x + 14, -4)), name.rstrip("2"))) for i, name in enumerate(names)]
        sheet.add(symbol, 68, 40, *frames, data_labels=labels(*names))
    bars = (frame(i + 1, rect(0, 0, 40, 13, 0, lit(fill, 0.3)), rect(0, 0, 40, 1.5, 0, CHALK)) for i, (fill, _) in enumerate(KINDS.values()))
    sheet.add("MeldLabelExtension", 40, 13, *bars, data_labels=labels(*KINDS))

    sheet.add("MeldArrow", 12, 30, path("M2 5L10 15L2 25Z", BLUE, **pen(BLUE, 2)))
    sheet.add("MeldArrowVertical", 30, 12, path("M-9 1H9L0 7Z", BLUE, **pen(BLUE, 2)))
    sheet.add("MeldEventBox", 100, 100, hitbox(0, 0, 100, 100), sized=True)

    sheet.add("CardPoints", 40, 40, circle(-38, -32, 15, gilt(), **pen("#6B4408", 1.5)), blank("points", -53, -47, 30, 29, 18, INK, 800))
    sheet.add("CanastraLimpaEffect2", 190, 72, rect(0, 0, 190, 72, 36, BAR, fill_opacity=0.9, **pen(GOLD, 3)),
              blank("text2", 10, 3, 172, 70, 50, BLACK, 800), blank("text", 9, 0, 172, 70, 50, "#FFD65C", 800))
    sheet.add("EstrelaCanastra", 44, 44, frame(1, path(star_outline(20, 9), gilt(), **pen("#FFF3C4", 1.5))), frame(2, sparkle(0, 0, 18)),
              frame(3, path(star_outline(12, 5), "#FFF3C4")), centred=True)


def felt_markings():
    """What is printed on the felt. It lets touches through, since a tap on the felt lays a meld."""
    def area(y, fill, opacity, rim):
        return rect(-505, y, 1010, 216, 14, fill, fill_opacity=opacity, **pen(rim, 2, 0.4))

    suits = (pip(suit, x, -110, 44, WHITE, fill_opacity=0.07) for suit, x in zip("oecp", (-87, -29, 29, 87)))
    yield named("divisao_central", area(-219, BLACK, 0.16, THEM), *suits, area(3, WHITE, 0.05, US), x=568.5, y=283, **BLIND)
    yield named("divisao_central_vertical", line("M-4-210V205", US, 2, 0.6), line("M2-210V205", THEM, 2, 0.6), x=568.5, y=282, **BLIND)


def table():
    tray = (258, 506, 900, 170, 16)
    yield named("hand_south_base", rect(*tray, BLACK, fill_opacity=0.22), rect(*tray, **pen(WHITE, 2, 0.12)))
    yield named("points", use("PanelGlass", 0, 0, 192, 56), rect(95, 10, 2, 36, 0, WHITE, fill_opacity=0.2),
                *(part for side, words, x, colour in (("nos", "Nós", 4, US), ("eles", "Eles", 100, THEM)) for part in (
                    label(words, x, 2, 88, 24, 18, colour, 600, name=f"{side}_txt"), blank(f"{side}_pts", x, 22, 88, 32, 24, weight=800))), x=108, y=0, **BLIND)

    yield on("CardSlot", "deck_slot", *DECK, PILE, **BLIND)
    yield on("CardSlot", "trash", *DISCARD, PILE, **BLIND)
    yield on("BuracoPileA", "deck", *DECK, PILE, **BLIND)
    yield on("BuracoPileB", "deck2", *DECK, PILE, **BLIND)
    yield on("BuracoCardPlace", "discard", *DISCARD, PILE, **PLACE)
    yield on("BuracoPileB", "foot2", 928, 29, 0.27, 84, **BLIND)
    yield on("BuracoPileA", "foot1", 862, 29, 0.27, 95, **BLIND)
    for seat, (_, first_card, _, _) in SEATS.items():
        yield on("BuracoCardPlace", f"card_{seat}_base", *first_card, **PLACE)
    yield on("BuracoCardPlace", "meld_north_base", 104, 118, MELD, **PLACE)
    yield on("BuracoCardPlace", "meld_south_base", 104, 340, MELD, **PLACE)
    # The columns' cards take its scale, and 0.52 of its width as theirs.
    yield named("meld_north_base_vertical", rect(-86 / 0.52, -120, 172 / 0.52, 240), x=114, y=103, scale=0.3976, **PLACE)

    # The cards lie here: over what precedes the lock, and under what follows.
    yield on("TrancaLock", "tranca_lock", DISCARD[0] + 12, DISCARD[1] + 4, 0.9, **BLIND)
    for pile, counter, (x, y) in (("deck", "count_back", DECK), ("discard", "count_discard_back", DISCARD)):
        yield on("BuracoCounter", counter, x, y + 52, **BLIND)
        yield named(f"{pile}_area", hitbox(-45, -58, 90, 128), x=x, y=y)
    yield on("BuracoSortButton", "sort_button", 37, 534)
    for seat, (avatar, _, mark, (x, y)) in SEATS.items():
        yield from (on("BuracoMortoMark", f"foot_{seat}{number}", *mark, **BLIND) for number in (1, 2))
        yield on("TurnRing", f"current_player_{seat}", *avatar, **HIDDEN)
        yield on("SeatPlace", f"avatar_off_{seat}", *avatar, **PLACE)
        yield named(f"fundo_nome_{seat}", use("PanelDark", -100, -34, 200, 68), blank("nameTxt", -92, -32, 184, 64, 20, weight=600, wrap=True), x=x, y=y, **HIDDEN, **BLIND)
    yield from (balloon("north", "East", 304, 2, 166), balloon("west", "West", 80, 234, 220), balloon("east", "East", 837, 234, 220))
    # The message stays above the discard pile when that is fanned out.
    yield from (achievement_place(750, -9, 0.32), strip(208.5, 170, 720), widget_place("waiting_message", 208.5, 438))


def duration_dialog(sheet):
    def choice(x, value, figure, words):
        return named(f"button{value}", use("ButtonPrimary" if value == 1 else "ButtonConfirm", 0, 0, 176, 128),
                     label(figure, 8, 10, 160, 64, 48, INK if value == 1 else WHITE, 800, **BLIND),
                     label(words, 8, 72, 160, 36, 22, INK if value == 1 else WHITE, **BLIND), hitbox(0, 0, 176, 128), x=x, y=96)

    sheet.add("BuracoGameDurationSelect", STAGE_W, STAGE_H, dialog(
        616, 296, "Duração da partida", choice(28, 1, "1", "rodada"), choice(220, 2000, "2000", "pontos"), choice(412, 3000, "3000", "pontos"),
        blank("secondsLeft", 24, 238, 568, 44, 20, SLATE, 600)))


def score_sheet(sheet, game, rows):
    top, bottom = 150, 548
    height = (bottom - top - 8) / len(rows)
    parts = [use("Scrim", -88, 0, STAGE_W + 1, STAGE_H), use("PanelDark", 88, 8, 784, 624), marker("logo", 336, 26, 288, 100)]
    for slot, x in enumerate((154, 268, 692, 806)):
        parts += [on("Avatar", f"player_{slot}", x, 66, 0.8), blank(f"player_name_{slot}", x - 56, 110, 112, 30, 18, US if slot < 2 else THEM, 600)]
    for index, (field_name, words) in enumerate(rows):
        y, last, strong = round(top + index * height), index == len(rows) - 1, field_name.startswith("total")
        tall = round(height) + (8 if last else 0)
        size, colour, weight = (26, INK, 800) if last else (21, GOLD if strong else CHALK, 800 if strong else 600)
        if last:
            parts.append(rect(104, y + 2, 752, tall - 2, 12, gilt()))
        elif strong or index % 2 == 0:
            parts.append(rect(104, y, 752, tall, 8, WHITE, fill_opacity=0.12 if strong else 0.05))
        parts.append(label(words, 320, y, 320, tall, size - 1, colour if strong else MUTED, weight))
        parts += [blank(f"{field_name}{side}", x, y, 200, tall, size, colour, weight) for side, x in ((1, 111), (2, 649))]
    parts.append(use("ButtonConfirm", 350, 558, 260, 64, "nextBtn", "Continuar"))
    sheet.add(f"{game}EndGameScreen", 960, STAGE_H, *parts)


def draw():
    sheet = TableSheet("buraco")
    piles(sheet)
    melds(sheet)
    sheet.add("BuracoScreen", STAGE_W, STAGE_H, *felt_markings(), *table())
    duration_dialog(sheet)
    for game, rows in SHEETS.items():
        score_sheet(sheet, game, rows)
    sheet.write()


if __name__ == "__main__":
    draw()
