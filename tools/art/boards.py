"""Draws checkerboard.svg (Chess and Damas) and trilha.svg. Each board and its marks come from one set of measures."""

from chessmen import *
from motifs import crown
from table_parts import *

CENTRE = (STAGE_W / 2, STAGE_H / 2)
HIDDEN, BLIND, PLACE = dict(visibility="hidden"), dict(pointer_events="none"), dict(data_marker="")
MINT = "#3DDC84"

SQUARE = 72  # Checkerboard::SQUARE in the code
GRID, RIM = 8 * SQUARE, 20
COLUMN, LEFT, RIGHT = 236, 12, 889

STEP = 84  # between the points of the Trilha board
TILE = 72
# A piece stands this far from the origin of its tile's touch area.
PIECE_OFFSET = (8.75, 29)
TILE_PLACES = ((-1, -1), (1, 1), (-1, 1), (1, -1), (0, -1), (0, 1), (-1, 0), (1, 0))
DRAWERS = {"south": (265.2, 191.95, 38), "north": (786.8, 860.05, 47)}  # closed, open, and the pieces' x inside
DISCS = {"preta": "#272C33", "branca": "#F7F3E8", "marrom": "#7C3F1D", "bege": "#E8C88E"}


def on(symbol, name, place, scale=1, **more):
    return use(symbol, name=name, transform=placed(*place, scale), **more)


def square(half, *paint, **more):
    return rect(-half, -half, 2 * half, 2 * half, *paint, **more)


def wooden_frame(half):
    return (shadow(-half, -half, 2 * half, 2 * half, 14, 14, 4, 0.6) + square(half, 14, linear("#4A2C17", "#2C190C", to=(1, 1)))
            + square(half - 2, 12, **pen(MAPLE, 1.5, 0.28)))


def tray(x, y, width, height, places, radius, flat=1):
    """Mid-toned, so that both sides' pieces show on it, with a hollow for each: a circle, or flatter where pieces are seen from the side."""
    hollows = (ellipse(*place, radius, radius * flat, linear((0, BLACK, 0.2), (1, BLACK, 0.04)), **pen(MAPLE, 1, 0.3)) for place in places)
    return (rect(x, y, width, height, 12, linear("#9C7A52", "#B8966A"), **pen("#2C190C", 3))
            + rect(x + 2, y + 2, width - 4, 8, 4, BLACK, fill_opacity=0.12) + "".join(hollows))


def disc(colour, radius=29):
    rings = lighter(colour, 0.25) if colour == DISCS["preta"] else darker(colour, 0.25)
    return (ellipse(1, 5, radius + 1, radius, BLACK, fill_opacity=0.3) + circle(0, 2.5, radius, darker(colour, 0.38), **pen(darker(colour, 0.7), 1))
            + circle(0, -1.5, radius, radial(lighter(colour, 0.28), colour, darker(colour, 0.1), cx=0.35, cy=0.25, r=0.85), **pen(darker(colour, 0.5), 1))
            + circle(0, -1.5, radius * 0.76, **pen(rings, 2)) + circle(0, -1.5, radius * 0.52, **pen(rings, 1.4, 0.7)))


def halo(radius, colour):
    return circle(0, 0, radius, **pen(colour, 10, 0.3)) + circle(0, 0, radius, **pen(colour, 4))


def message(x, y, width, height):
    """The message strip, narrow enough to stay beside the board."""
    return use("BoardMessage", x, y, width, height, "errorMessage", **HIDDEN)


def waiting_panel(*board):
    """Behind the logo and the waiting text, over the dimmed board. The start button covers the two pieces."""
    x, y = CENTRE[0], 408
    return named("waitingPanel", rect(*board, 14, BAR, fill_opacity=0.45), use("PanelRaised", x - 220, 160, 440, 312),
                 at(x - 64, y - 2, disc(DISCS["branca"])), label("×", x - 20, y - 24, 40, 48, 32, MUTED), at(x + 64, y - 2, disc(DISCS["preta"])), **BLIND)


def checkerboard(sheet):
    def squares(parity):
        return "".join(rect(column * SQUARE - GRID / 2, row * SQUARE - GRID / 2, SQUARE, SQUARE, 0, linear("#B27E4E", "#A06C3F", to=(1, 1)))
                       for row in range(8) for column in range(8) if (row + column) % 2 == parity)

    size, half = GRID + 2 * RIM, SQUARE / 2
    sheet.add("Checkerboard", size, size, wooden_frame(size / 2), square(GRID / 2 + 4, 3, **pen(GOLD, 1.5, 0.7)),
              square(GRID / 2, 0, linear("#F3DFB8", MAPLE, to=(1, 1))), frame(1, squares(1)), frame(2, squares(0)), centred=True)
    sheet.add("SquareMark", SQUARE, SQUARE, frame(1, square(half, 0, "#FFE14D", fill_opacity=0.6)),
              frame(2, square(half - 3, 6, MINT, fill_opacity=0.5, **pen("#0C6B3A", 3)), circle(0, 0, 11, "#0C6B3A")), centred=True)
    sheet.add("ManMark", SQUARE, SQUARE, square(half - 2, 6, RED, fill_opacity=0.7), centred=True, data_length=2)
    sheet.add("SelectSquare", SQUARE, SQUARE, use("ManMark", name="path", data_frames=1, **HIDDEN), use("SquareMark", name="path", data_frames=2, **HIDDEN),
              hitbox(-half, -half, SQUARE, SQUARE), centred=True)

    for kind in KINDS:
        for side, colours in (("Black", BLACK_SET), ("White", WHITE_SET)):
            sheet.add(side + kind, SQUARE, SQUARE, ellipse(1, 29, 23, 4.5, BLACK, fill_opacity=0.25), figure(kind, colours), centred=True)
        sheet.add(kind, SQUARE, SQUARE, named("selected", square(half - 2, 8, MINT, fill_opacity=0.55, **pen(CHALK, 3)), **HIDDEN),
                  named("piece", frame(1, use("Black" + kind)), frame(2, use("White" + kind))), hitbox(-half, -half, SQUARE, SQUARE), centred=True)
    sheet.add("DamasPiece", SQUARE, SQUARE, named("selected", halo(33, MINT), **HIDDEN, **BLIND),
              frame(1, disc(DISCS["preta"])), frame(2, disc(DISCS["branca"])),
              named("crown", circle(0, -1.5, 21, "#8E1F2B", **pen(GOLD, 2)), at(0, -2.5, crown(), scale=0.36), **HIDDEN),
              hitbox(-half, -half, SQUARE, SQUARE), centred=True)


def chess_panels(sheet):
    def actions(name, *buttons):
        height = 72 * len(buttons) + 8
        sheet.add(name, 252, height, use("PanelDark", -16, 0, 212, height),
                  *(use(symbol, 8, 8 + 72 * i, 180, 64, child, words, font_size=20) for i, (symbol, child, words) in enumerate(buttons)),
                  named("close", use("RoundSecondary", 4, 0, 56, 56), frame(1, icon("chevron_left", 12, 6, 40, GOLD)), frame(2, icon("flag", 14, 8, 36, GOLD)),
                        hitbox(0, -4, 64, 64), x=196, y=12))

    draw = ("ButtonSecondary", "draw", "Propor empate")
    actions("ChessActions", draw, ("ButtonDanger", "abandon", "Abandonar"))
    actions("DamasActions", draw)
    sheet.add("ChessCopy", 64, 64, use("RoundPrimary", 10, 10, 44, 44, icon="content_copy"), hitbox(0, 0, 64, 64))
    sheet.add("ChessMoves", COLUMN, 288, use("Panel", 0, 0, COLUMN, 288), label("Jogadas", 16, 0, 150, 60, 22, INK, 800, "start"),
              rect(12, 60, COLUMN - 24, 2, 0, INK, fill_opacity=0.15), marker("list", 16, 68, COLUMN - 24, 210), use("ChessCopy", COLUMN - 66, 0, name="copyButton"))

    choices = (("queenSelect", "Queen"), ("rookSelect", "Rook"), ("bishopSelect", "Bishop"), ("knigthSelect", "Knight"))
    sheet.add("PromovePiece", STAGE_W, STAGE_H, scrim("scrim"), dialog(592, 248, "Escolha a nova peça", *(
        named(name, rect(0, 0, 124, 124, 12, linear(MAPLE, "#CFA872"), **pen(WALNUT, 2)),
              *(frame(i + 1, use(side + kind, transform=placed(62, 63, 1.55))) for i, side in enumerate(("White", "Black"))), x=24 + 140 * n, y=98)
        for n, (name, kind) in enumerate(choices))))

    def player(n, x):
        return blank(f"player{n}", x, 204, 220, 32, 22, INK) + blank(f"time{n}", x, 236, 220, 44, 32, WALNUT, 800)

    # The table puts this at (34, 147), from where it is drawn to come out in the middle.
    sheet.add("ChessEndMatch", STAGE_W, STAGE_H, at(-34, -147, centred(
        560, 416, use("DialogFrame", 0, 0, 560, 416), label("Fim de jogo", 24, 0, 512, 72, 28, name="endGame"),
        blank("cause", 24, 80, 512, 76, 26, INK, wrap=True), rect(24, 164, 512, 128, 12, INK, fill_opacity=0.07),
        label("Tempo usado", 24, 168, 512, 32, 18, SLATE, 600, name="stats"), player(1, 32), player(2, 308), named("clock", icon("timer", 256, 216, 48, SLATE)),
        use("ButtonPrimary", 150, 304, 260, 64, "nextBtn"), label("Continuar", 158, 304, 244, 60, 24, INK, name="nextLabel"),
        blank("willClose", 24, 376, 512, 28, 18, SLATE, 400))))


def chess_screen(sheet):
    sheet.add("BoardMessage", COLUMN, 120, use("Panel", 0, 0, COLUMN, 120), blank("msg", 10, 4, COLUMN - 20, 112, 22, INK, wrap=True), data_length=2, sized=True, data_slice=16)
    # Seat: the corner of its plate, the top of the tray of its lost pieces, and where its avatar leaves to.
    seats = {"north": (RIGHT, 92, 204, STAGE_W + 80), "south": (LEFT, 524, 388, -80)}
    plates, parts = [], []
    for seat, (x, y, tray_y, out) in seats.items():
        places = [(x + 30 + 44 * column, tray_y + 26 + 38 * row) for row in range(3) for column in range(5)]
        plates += [use("PanelDark", x, y, COLUMN, 104), tray(x, tray_y, COLUMN, 128, places, 15)]
        parts += [blank(f"{seat}_name", x + 110, y + 12, 116, 32, 20, weight=600, anchor="start"), blank(f"time_{seat}", x + 110, y + 44, 120, 48, 34, GOLD, 800, "start"),
                  on("SeatPlace", f"avatar_{seat}_in", (x + 52, y + 52), 0.75, **PLACE), on("SeatPlace", f"avatar_{seat}_out", (out, y + 52), 0.75, **PLACE),
                  marker(f"captured_{seat}", x + 8, tray_y + 7, COLUMN - 16, 114)]
    sheet.add("ChessScreen", STAGE_W, STAGE_H, named("gameBg", use("WoodTop", 0, 0, STAGE_W, STAGE_H), *plates, **HIDDEN),
              on("Checkerboard", "board", CENTRE, 0.5, **HIDDEN), on("SeatPlace", "boardBig", CENTRE, **PLACE), *parts,
              use("ChessMoves", RIGHT, 340, name="movesBox", **HIDDEN),
              named("boardPieces", marker("grid", 0, 0, GRID, GRID), x=CENTRE[0] - GRID / 2, y=CENTRE[1] - GRID / 2, **HIDDEN),
              use("ChessActions", 0, 92, name="gameActions", **HIDDEN), use("DamasActions", 0, 92, name="gameActionsSmall", **HIDDEN),
              balloon("north", "Up", RIGHT, 204, COLUMN), balloon("south", "", LEFT, 460, COLUMN),
              achievement_place(885, 0), widget_place("time_bank", 186, 8), message(LEFT, 256, COLUMN, 120))


def tile_centre(tile):
    reach = STEP * (3 - (tile - 1) // 8)
    x, y = TILE_PLACES[(tile - 1) % 8]
    return x * reach, y * reach


def trilha_parts(sheet):
    def side_view(colour):
        return (ellipse(1, 13, 29, 12, BLACK, fill_opacity=0.3) + path("M-28 -6V8A28 13 0 0 0 28 8V-6Z", linear(darker(colour, 0.1), darker(colour, 0.45), to=(1, 0)))
                + ellipse(0, -6, 28, 13, lit(colour), **pen(darker(colour, 0.5), 1)) + ellipse(0, -6, 19, 8, **pen(mix(colour, "#808080", 0.45), 1.5)))

    views = {"lado": side_view, "cima": disc, "cima2": lambda colour: halo(35, MINT) + disc(colour)}
    faces = {f"{name}_{view}": draw(colour) for view, draw in views.items() for name, colour in DISCS.items()}
    half = TILE / 2
    sheet.add("trilha_peca_lado", TILE, TILE, *(frame(i + 1, face) for i, face in enumerate(faces.values())),
              named("capturable", halo(33, "#FF4B3E"), line("M-10 -11L10 9M10 -11L-10 9", "#FF4B3E", 6), **HIDDEN),
              marker("core", -12, -12, 24, 24), hitbox(-half, -half, TILE, TILE), centred=True, data_labels=labels(*faces))
    sheet.add("TrilhaTileArea", TILE, TILE, hitbox(PIECE_OFFSET[0] - half, PIECE_OFFSET[1] - half, TILE, TILE))
    sheet.add("TrilhaTarget", TILE, TILE, circle(0, 0, 22, MINT, fill_opacity=0.45), halo(22, MINT), centred=True)
    sheet.add("TrilhaSelection", TILE, TILE, halo(35, GOLD), centred=True)

    lines = "".join(f"M{-r} {-r}H{r}V{r}H{-r}Z" for r in (STEP, 2 * STEP, 3 * STEP))
    lines += "".join("M%g %gL%g %g" % (*tile_centre(tile), *tile_centre(tile + 16)) for tile in range(5, 9))
    sheet.add("TrilhaBoard", 608, 608, wooden_frame(304), square(290, 6, radial("#2F8C62", "#14573A", r=0.75), **pen(GOLD, 1.5, 0.7)),
              at(0, 2, line(lines, BLACK, 7, 0.3)), line(lines, MAPLE, 5),
              *(circle(*tile_centre(tile), 14, "#0E3F2A", **pen(MAPLE, 4)) for tile in range(1, 25)),
              *(at(0, 0, path("M0 -46L9 -9L0 0L-9 -9Z", MAPLE, fill_opacity=0.22), turn=45 * i, scale=1 - i % 2 * 0.35) for i in range(8)), centred=True)

    for seat, (*_, x) in DRAWERS.items():
        places = [(x, 44 + 60 * n) for n in range(9)]
        sheet.add(f"TrilhaDrawer_{seat}", 85, 568, shadow(0, 0, 85, 568, 10), rect(0, 0, 85, 568, 10, "#3A2212"), tray(4, 5, 77, 558, [(x, y + 8) for x, y in places], 28, 0.45),
                  *(on("trilha_peca_lado", f"peca{n + 1}", place) for n, place in enumerate(places)))
        sheet.add(f"TrilhaTurn_{seat}", 168, 184, rect(0, 0, 168, 184, 12, **pen(GOLD, 12, 0.25)), rect(0, 0, 168, 184, 12, **pen(GOLD, 4)),
                  label("Sua vez" if seat == "south" else "Jogando", 54, 132, 104, 28, 20, GOLD, anchor="start"),
                  rect(54, 162, 100, 10, 5, WHITE, fill_opacity=0.18), named("bar", rect(0, 0, 100, 10, 5, GOLD), x=54, y=162))
    pairs = (("preta", "branca"), ("marrom", "bege"))
    sheet.add("TrilhaColorButton", 168, 64, use("ButtonSecondary", 0, 0, 168, 64), icon("palette", 14, 10, 40),
              *(frame(i + 1, *(at(88 + 42 * n, 30, disc(DISCS[name]), scale=0.6) for n, name in enumerate(pair))) for i, pair in enumerate(pairs)))


def trilha_screen(sheet):
    def point(tile, dx=0, dy=0):
        x, y = tile_centre(tile)
        return CENTRE[0] + x - dx, CENTRE[1] + y - dy

    # Seat: the corner of its plate and the top of the tray of the pieces it has taken.
    seats = {"north": (957, 92, 346), "south": (12, 444, 256)}
    ground, drawers, parts, pieces = [], [], [], []
    for seat, (x, y, tray_y) in seats.items():
        closed, opened, inside = DRAWERS[seat]
        places = [(x + 24 + 40 * (n % 4) + 20 * (n // 4), tray_y + 36 + 44 * (n // 4)) for n in range(7)]
        ground += [use("PanelDark", x, y, 168, 184), use("SeatEmpty", x + 46, y + 18, 76, 76), tray(x, tray_y, 168, 116, places, 17)]
        drawers += [use(f"TrilhaDrawer_{seat}", closed, 36, name=f"gaveta_{seat}")]
        parts += [use(f"TrilhaTurn_{seat}", x, y, name=f"current_{seat}", **HIDDEN), on("trilha_peca_lado", f"icon_{seat}", (x + 29, y + 154), 0.55, **HIDDEN, **BLIND),
                  on("Avatar", f"avatar_game_{seat}", (x + 84, y + 56), 0.85, **HIDDEN), blank(f"{seat}_name", x + 8, y + 104, 152, 28, 20, weight=600),
                  *(on("SeatPlace", f"captured_{seat}{n + 1}", place, 0.66, **PLACE) for n, place in enumerate(places)),
                  *(on("SeatPlace", f"peca_{seat}{n + 1}_ref", (opened + inside, 80 + 60 * n), **PLACE) for n in range(9))]
        pieces += [on("trilha_peca_lado", f"peca_{seat}{n + 1}", CENTRE, **HIDDEN) for n in range(9)]
    tiles = range(1, 25)
    sheet.add("TrilhaScreen", STAGE_W, STAGE_H, named("table_big", use("WoodTop", 0, 0, STAGE_W, STAGE_H), *ground), *drawers, on("TrilhaBoard", "table", CENTRE),
              *(on("TrilhaTileArea", f"clique{tile}", point(tile, *PIECE_OFFSET)) for tile in tiles),
              *(on("TrilhaTarget", f"highlight{tile}", point(tile), **HIDDEN, **BLIND) for tile in tiles), on("TrilhaSelection", "selected", CENTRE, **HIDDEN, **BLIND),
              *parts, use("TrilhaColorButton", 957, 474, name="botao_cor"), named("pieces", *pieces), waiting_panel(CENTRE[0] - 304, 16, 608, 608),
              balloon("north", "Up", 957, 280, 168), balloon("south", "", 12, 380, 168), achievement_place(1003, 546), widget_place("time_bank", 118, 8),
              invitation_places((12, 100, 168, 64), (12, 176, 168, 64)), message(12, 100, 168, 140), widget_place("waiting_message", 12, 252))


def draw():
    for name, families in (("checkerboard", (checkerboard, chess_panels, chess_screen)), ("trilha", (trilha_parts, trilha_screen))):
        sheet = TableSheet(name)
        for family in families:
            family(sheet)
        sheet.write()


if __name__ == "__main__":
    draw()
