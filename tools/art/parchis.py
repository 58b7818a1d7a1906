"""Draws parchis.svg. The board and its reference marks come from one set of measures, around the board's centre."""

from dice import *
from motifs import pip

COLOURS = {"red": "#DE4238", "yellow": "#F2BC24", "green": "#2FA866", "blue": "#2F83D6"}
SIDES = list(zip(COLOURS.values(), "cope"))  # Each colour has a suit too, for those who cannot tell red from green.
LANE, DEPTH, SIDE = 64, 26, 15  # a tile's two measures, and how far from its middle the pieces of a pair stand
HUB = 1.5 * LANE
EDGE = HUB + 8 * DEPTH
YARD = (HUB + EDGE) / 2  # the middle of a home, along both axes
SPOTS = ((-56, -56), (56, -56), (-56, 56), (56, 56))
GOAL_ROW, GOAL_MARKS = 76, (-45, 45, -20, 20)
PLATES = {"a": (915, 412), "b": (30, 412), "c": (30, 88), "d": (915, 88)}
LINE = "#6B5A44"


def turned(player, x, y):
    """A point of the user's quarter, in that player's quarter and on the stage."""
    for _ in range(player):
        x, y = -y, x
    return CENTRE[0] + x, CENTRE[1] + y


def quarter(colour):
    """The user's arm, home and goal."""
    parts = []
    for lane in (-1, 0, 1):
        for depth in range(8):
            x, y = lane * LANE, HUB + DEPTH * (depth + 0.5)
            start, safe = (lane, depth) == (1, 3), (lane, depth) in ((-1, 3), (0, 7))
            fill = colour if start else mix(colour, WHITE, 0.2 + 0.045 * depth) if lane == 0 and not safe else "#DCD3BE" if safe else PAPER
            parts.append(rect(x - LANE / 2, y - DEPTH / 2, LANE, DEPTH, 0, fill, **pen(LINE, 1)))
            if start:
                parts.append(at(x, y, line("M-9 5L0 -5L9 5", WHITE, 4)))
            if safe:
                parts.append(at(x, y + 0.5, path(star_outline(10, 4.5), "#8C7B5E")))
    size = EDGE - HUB
    return "".join((*parts, path(polygon(((0, 0), (HUB, HUB), (-HUB, HUB))), linear(darker(colour, 0.3), lighter(colour, 0.15)), **pen(PAPER, 2)),
                    rect(HUB, HUB, size, size, 0, radial(lighter(colour, 0.12), darker(colour, 0.2), r=0.75), **pen(LINE, 1)),
                    rect(HUB + 14, HUB + 14, size - 28, size - 28, 36, WHITE, fill_opacity=0.16, **pen(WHITE, 2, 0.55)),
                    circle(YARD, YARD, 47, darker(colour, 0.65), fill_opacity=0.85),
                    *(circle(YARD + x, YARD + y, 24, PAPER, **pen(darker(colour, 0.3), 2)) for x, y in SPOTS)))


def suit_mark(colour, suit, x, y, size):
    return pip(suit, x, y, size, darker(colour, 0.6), **pen(darker(colour, 0.6), 20)) + pip(suit, x, y, size, WHITE)


def pawn(colour, suit):
    shade = radial(lighter(colour, 0.5), colour, darker(colour, 0.35), cx=0.35, cy=0.3, r=0.8)
    body = "M-12.5 6A12.5 6.5 0 0 0 12.5 6C12 1 5 -2 4 -11H-4C-5 -2 -12 1 -12.5 6Z"
    return (ellipse(1.5, 9, 14, 6.5, BLACK, fill_opacity=0.3) + path(body, **pen(WHITE, 5)) + circle(0, -14, 8, **pen(WHITE, 5))
            + path(body, shade, **pen(darker(colour, 0.65), 1.5)) + circle(0, -14, 8, shade, **pen(darker(colour, 0.65), 1.5))
            + suit_mark(colour, suit, 0, 2, 13))


def pulsing(sheet, name, draw, *rest, steps=10, hold=3):
    """A symbol whose drawing swells from 0 to 1 and back."""
    sheet.add(name, 80, 80, *(frame(f"{hold * i + 1}-{hold * (i + 1)}", draw(math.sin(math.pi * i / steps) ** 2)) for i in range(steps)), *rest, centred=True)


def parts(sheet):
    names = list(COLOURS)

    def home(player, colour, suit):
        """What stands upright whichever way the board is turned: the suit in the yard and on the seat's bar."""
        x, y = list(PLATES.values())[player]
        return (pip(suit, *turned(player, YARD, YARD), 50, lighter(colour, 0.55)) + rect(x + 98, y + 69, 80, 22, 11, lit(colour))
                + suit_mark(colour, suit, x + 138, y + 80, 16))

    for name, colour in COLOURS.items():
        sheet.add(f"ParchisQuarter_{name}", 2 * EDGE, 2 * EDGE, quarter(colour), centred=True)
    sheet.add("ParchisBoard", STAGE_W, STAGE_H, at(*CENTRE, wooden_frame(EDGE + 10)), *(
        frame(mine + 1, *(use(f"ParchisQuarter_{names[(mine + player) % 4]}", transform=placed(*CENTRE, turn=90 * player)) for player in range(4)),
              *(home(player, *SIDES[(mine + player) % 4]) for player in range(4)))
        for mine in range(4)), at(*CENTRE, circle(0, 0, 30, BAR, **pen(GOLD, 3)), at(0, -1, crown(), scale=0.46)), data_labels=labels(*COLOURS))
    sheet.add("ParchisPawn", 64, 64, *(frame(i + 1, pawn(*side)) for i, side in enumerate(SIDES)), hitbox(-32, -36, 64, 64), centred=True, data_labels=labels(*COLOURS))

    pulsing(sheet, "ParchisArrow", lambda swell: at(0, -28 - 7 * swell, path("M0 0L-13 -14H-6V-24H6V-14H13Z", gilt(), **pen(INK, 2))))
    pulsing(sheet, "ParchisBall", lambda swell: circle(0, 0, 19 + 3 * swell, GOLD, fill_opacity=0.75, **pen(INK, 2)))
    for suffix, colour in (("", "#7A3FE0"), ("Red", "#E01818")):
        pulsing(sheet, f"ParchisStep{suffix}", lambda swell: circle(0, 0, 4.5 + 3 * swell, colour, **pen(WHITE, 1.5)), hold=5)
        for shape, (width, height) in (("H", (LANE, DEPTH)), ("V", (DEPTH, LANE))):
            box = (-width / 2 - 3, -height / 2 - 3, width + 6, height + 6, 6)
            pulsing(sheet, f"ParchisTile{suffix}{shape}", lambda swell: rect(*box, colour, fill_opacity=0.18 * swell, **pen(WHITE, 5.5 + swell)) + rect(*box, **pen(colour, 4 + swell)),
                    hitbox(-width / 2 - 5, -height / 2 - 5, width + 10, height + 10))

    sheet.add("ParchisSeatDice", 96, 96, on("Die", "dado", (0, 0), 1.1),
              named("bonus", path(star_outline(48, 39, 14), gilt(), **pen(INK, 2)), blank("label", -34, -22, 68, 44, 32, INK, 800), **HIDDEN), centred=True)
    sheet.add("ParchisPlusOne", 48, 48, circle(0, 0, 19, gilt(), **pen(INK, 2)), label("+1", -18, -16, 36, 32, 22, INK, 800), centred=True)
    sheet.add("ParchisDiceArea", 80, 80, hitbox(-40, -40, 80, 80), centred=True)

    def states(first, button, width, height, face):
        """Up, down and disabled. `face` draws in the colour that it is given."""
        resting = use(button, 0, 0, width, height) + face(INK if button == "ButtonPrimary" else CHALK)
        return (frame(first, resting), frame(first + 1, at(0, 4, resting)),
                frame(first + 2, use("ButtonSecondary", 0, 0, width, height), face(CHALK), rect(0, 0, width, height + 4, 12, BAR, fill_opacity=0.55)))

    def caption(words, ink):
        return label(words, 4, 60, 88, 28, 20, ink, 800)

    sheet.add("ParchisGo", 96, 96, *states(1, "ButtonPrimary", 96, 96, lambda ink: at(48, 34, die_face(5), scale=0.8, turn=12) + caption("Lançar", ink)),
              *states(4, "ButtonConfirm", 96, 96, lambda ink: icon("check", 20, 6, 56, ink) + caption("Mover", ink)), hitbox(0, 0, 96, 96),
              data_labels=labels(*(f"{mode}_{state}" for mode in ("dice", "go") for state in ("up", "down", "disabled"))))
    for side in ("left", "right"):
        sheet.add(f"ParchisStepper_{side}", 64, 72, *states(1, "ButtonSecondary", 64, 72, lambda ink: icon(f"chevron_{side}", 4, 6, 56, ink)), hitbox(0, 0, 64, 72),
                  data_labels=labels("up", "down", "disabled"))


def screen(sheet):
    inner, outer, near, far = HUB + DEPTH / 2, EDGE - DEPTH / 2, LANE - SIDE, LANE + SIDE
    lanes = ((-outer, far), (-inner, near), (-far, inner), (-near, outer), (near, -outer), (far, -inner), (inner, -near), (outer, -far))
    places = {f"peca_ref_x{i + 1}": turned(0, *place) for i, place in enumerate(lanes)}
    pawns, dice, badges = [], [], []
    for player, seat in enumerate(PLATES):
        x, y = places[f"dado_{seat}"] = turned(player, YARD, YARD)
        dice.append(on("ParchisSeatDice", f"animacao_dado_{seat}", (x, y), **HIDDEN, **BLIND))
        badges.append(on("ParchisPlusOne", f"animacao_mais1_{seat}", (x, y - 50), **HIDDEN, **BLIND))
        for n, (dx, dy) in enumerate(SPOTS):
            places[f"peca_ref_p{player + 1}{n + 1}"] = (x + dx, y + dy + 4)
            places[f"peca_ref_f{player + 1}{n + 1}"] = turned(player, GOAL_MARKS[n], GOAL_ROW)
            pawns.append(on("ParchisPawn", f"peca_p{player + 1}{n + 1}", CENTRE, **HIDDEN))
    plates = [seat_plate(seat, x, y, seat == "a") for seat, (x, y) in PLATES.items()]
    kinds = (("", ""), ("_verm", "Red"))
    sheet.add("ParchisScreen", STAGE_W, STAGE_H, named("table_big", use("WoodTop", 0, 0, STAGE_W, STAGE_H), *(ground for ground, _ in plates)),
              on("SeatPlace", "table", CENTRE, **PLACE), use("ParchisBoard", name="board"), *(on("SeatPlace", name, place, **PLACE) for name, place in places.items()),
              *(seat for _, seat in plates),
              *(on(f"ParchisStep{red}", f"aerobola{kind}{n + 1}", CENTRE, **HIDDEN, **BLIND) for kind, red in kinds for n in range(20)),
              on("ParchisBall", "selection_bola", CENTRE, **HIDDEN, **BLIND), on("ParchisDiceArea", "dado_event", places["dado_a"]), named("pawns", *pawns),
              *(on(f"ParchisTile{red}{shape}", f"selecao_casa{kind}_{shape.lower()}", CENTRE, **HIDDEN) for kind, red in kinds for shape in "HV"),
              *dice, on("Die", "dado", CENTRE, 1.25, **HIDDEN, **BLIND), *badges, on("ParchisArrow", "selection_seta", CENTRE, **HIDDEN, **BLIND),
              use("ParchisStepper_left", 893, 540, name="botao_seta_left"), use("ParchisGo", 963, 528, name="botao_go"), use("ParchisStepper_right", 1065, 540, name="botao_seta_right"),
              use("PanelDark", 640, 399, 280, 48, "waitingPanel"),
              *(balloon(seat, "", x, y - 66, 212) if y > CENTRE[1] else balloon(seat, "Up", x, y + PLATE_H + 10, 212) for seat, (x, y) in PLATES.items()),
              achievement_place(887, 0), widget_place("time_bank", 160, 6), invitation_places((8, 520, 238, 56), (8, 580, 238, 56)), message(893, 256, 236, 88))


if __name__ == "__main__":
    sheet = TableSheet("parchis")
    parts(sheet)
    screen(sheet)
    sheet.write()
