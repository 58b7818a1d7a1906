"""Draws backgammon.svg. The board, its reference marks and its drop areas come from one set of measures."""

from dice import *

POINT, BAR_W, RADIUS, PITCH = 57, 56, 26, 50
HALVES = (218, 218 + 6 * POINT + BAR_W)  # the left edges
TOP, BOTTOM, MIDDLE = 32, 608, 320
TRAY_X, THICKNESS = 1056, 12
TRAYS = {"north": (86, 104), "south": (408, 616 - 14 * THICKNESS)}  # the top of the box, and its uppermost piece
BOX_W, BOX_H = 136, 226


def point_x(tile):
    column = 12 - tile if tile <= 12 else tile - 13
    return HALVES[column // 6] + POINT * (column % 6 + 0.5)


def board():
    left, width = HALVES[0] - 12, 12 * POINT + BAR_W + 24
    parts = [shadow(left, 6, width, 628, 14, 14, 4, 0.6), rect(left, 6, width, 628, 14, linear("#4A2C17", "#2C190C", to=(1, 1))),
             rect(left + 2, 8, width - 4, 624, 12, **pen(MAPLE, 1.5, 0.28))]
    for x in HALVES:
        parts += [rect(x, TOP, 6 * POINT, BOTTOM - TOP, 3, radial("#2F8C62", "#14573A", r=0.75), **pen(GOLD, 1.5, 0.7)),
                  *(at(x + 3 * POINT, MIDDLE, path("M0 -34L7 -7L0 0L-7 -7Z", MAPLE, fill_opacity=0.18), turn=45 * i, scale=1 - i % 2 * 0.35) for i in range(8))]
    for tile in range(1, 25):
        x, (base, tip) = point_x(tile), (BOTTOM - 1, BOTTOM - 244) if tile <= 12 else (TOP + 1, TOP + 244)
        colour = "#D9B77E" if tile % 2 else "#A8402F"
        parts.append(path(polygon(((x - POINT / 2 + 2, base), (x + POINT / 2 - 2, base), (x, tip))), linear(lighter(colour, 0.1), darker(colour, 0.14), to=(1, 0)),
                          **pen("#0C3524", 1, 0.6)))
    bar = HALVES[1] - BAR_W / 2
    parts += [rect(bar - 1, 8, 2, 624, 0, BLACK, fill_opacity=0.5), *(rect(bar - 12, y, 24, 44, 4, gilt(), opacity=0.8) + rect(bar - 2, y, 4, 44, 2, "#8A5A10") for y in (250, 346))]
    return "".join(parts)


def tray_box(seat):
    top, first = TRAYS[seat]
    left = TRAY_X - BOX_W / 2
    return (shadow(left, top, BOX_W, BOX_H) + rect(left, top, BOX_W, BOX_H, 12, linear("#4A2C17", "#2C190C", to=(1, 1)))
            + rect(left + 2, top + 2, BOX_W - 4, BOX_H - 4, 10, **pen(MAPLE, 1.5, 0.28)) + tray(TRAY_X - 36, first - 11, 72, 14 * THICKNESS + 22, (), 0)
            + label("Saída", left + 8, first + 180 if seat == "north" else top + 3, BOX_W - 16, 26, 18, MAPLE, name=f"marca_{seat}"))


def parts(sheet):
    def side_view(colour):
        return rect(-RADIUS, -THICKNESS / 2, 2 * RADIUS, THICKNESS - 0.5, 4, linear(darker(colour, 0.3), lighter(colour, 0.2), colour, darker(colour, 0.35), to=(1, 0)),
                    **pen(darker(colour, 0.6), 1))

    views = {"lado": side_view, "cima": lambda colour: disc(colour, RADIUS), "cima2": lambda colour: halo(RADIUS + 5, MINT) + disc(colour, RADIUS)}
    faces = {f"{name}_{view}": draw(colour) for view, draw in views.items() for name, colour in DISCS.items()}
    sheet.add("BackgammonPiece", 72, 72, *(frame(i + 1, face) for i, face in enumerate(faces.values())), hitbox(-POINT / 2, -27, POINT, 54),
              centred=True, data_labels=labels(*faces))
    sheet.add("BackgammonSelection", 72, 72, halo(RADIUS + 3, GOLD), centred=True)

    def number(colour, x=0, y=0, **more):
        return blank("numero", x - 23, y - 16, 46, 32, 22, colour, 800, **more)

    touch = hitbox(-POINT / 2, -34, POINT, 68)
    for name, colour in (("BackgammonMove", MINT), ("BackgammonCapture", "#FFB02E")):
        body = path(star_outline(29, 22, 12), colour, **pen(INK, 1.5)) if "Capture" in name else circle(0, 0, 23, lit(colour), **pen(CHALK, 2.5))
        sheet.add(name, 72, 72, frame(1, circle(0, 0, 25, **pen(colour, 10, 0.35))), frame(2, circle(0, 0, 30, **pen(WHITE, 14, 0.6))), body, number(INK), touch,
                  centred=True, data_labels=labels("unlit", "lit"))
    shake = ((0, 0), (4, 0), (-1, -2), (0, 2), (-1, -2), (-2, 0), (2, 0), (-2, 1))
    sheet.add("BackgammonInvalid", 72, 72, circle(0, 0, 22, BAR, fill_opacity=0.85, **pen("#FF5A4E", 3.5)), line("M-15 15L15 -15", "#FF5A4E", 3.5, 0.7),
              *(number(CHALK, *offset, data_frames=i + 1) for i, offset in enumerate(shake)), touch, centred=True, data_stop=1)

    def burst(step):
        return frame(step + 2, *(at(*polar(18 + 62 * (step / 12) ** 0.6 * (1 - i % 2 * 0.3), 36 * i), path(star_outline(11, 5), GOLD if i % 2 else "#FFF0B0"),
                                    scale=1.1 - step / 12, turn=14 * step) for i in range(10)))

    sheet.add("BackgammonStars", 180, 180, *map(burst, range(12)), centred=True, data_labels="invisible:1", data_stop=1)
    sheet.add("BackgammonCounter", 32, 32, circle(9, 9, 14, gilt(), **pen(INK, 1.5)), blank("label", -5, -5, 28, 28, 18, INK, 800), centred=True)
    sheet.add("BackgammonDouble", PLATE_W, 180, use("PanelDark", -96, -90, PLATE_W, 180), rect(-96, -90, PLATE_W, 180, 12, **pen(GOLD, 3)),
              label("Dados iguais!", -88, -82, 176, 36, 24, GOLD, 800, name="texto1"), on("Die", "dadinho1", (-34, -8)), on("Die", "dadinho2", (34, -8)),
              label("Você joga quatro vezes", -88, 28, 176, 54, 18, name="texto2", wrap=True), centred=True)


def screen(sheet):
    def numbers(count):
        return (label(str(count(tile)), point_x(tile) - 24, BOTTOM + 1 if tile <= 12 else TOP - 25, 48, 24, 18, MAPLE, 600) for tile in range(1, 25))

    def area(number):
        tile = 25 - number
        return marker(f"clique{number}", point_x(tile) - POINT / 2, MIDDLE if tile <= 12 else 0, POINT, MIDDLE)

    north, south = TRAYS["north"][1], TRAYS["south"][1]
    upper, lower = TOP + RADIUS + 2, BOTTOM - RADIUS - 4
    references = ((TRAY_X, north), (TRAY_X, north + 14 * THICKNESS), (TRAY_X, south), (TRAY_X, south + 14 * THICKNESS), (point_x(13), upper),
                  (point_x(18), upper + 4 * PITCH), (point_x(6), lower - 4 * PITCH), (point_x(1), lower), (TRAY_X, MIDDLE))
    places = {f"piece{i + 1}ref": place for i, place in enumerate(references)}
    places |= {"dado_ref": (TRAY_X, 360), "dado_ref_north": (HALVES[0] + 3 * POINT, MIDDLE), "dado_ref_south": (HALVES[1] + 3 * POINT, MIDDLE)}
    seats = {"north": 88, "south": 440}
    plates = [seat_plate(seat, 6, y, seat == "south") for seat, y in seats.items()]
    marks = {"highlight": "BackgammonMove", "captura": "BackgammonCapture", "invalido": "BackgammonInvalid"}
    sheet.add("BackgammonScreen", STAGE_W, STAGE_H,
              named("table_big", use("WoodTop", 0, 0, STAGE_W, STAGE_H), board(), *map(tray_box, TRAYS), *(ground for ground, _ in plates)),
              on("SeatPlace", "table", CENTRE, **PLACE), *(on("SeatPlace", name, place, **PLACE) for name, place in places.items()),
              *map(area, range(1, 25)), marker("clique25", HALVES[1] + 6 * POINT, 0, STAGE_W - HALVES[1] - 6 * POINT, STAGE_H),
              named("numbers", frame(1, *numbers(lambda tile: tile)), frame(2, *numbers(lambda tile: 25 - tile)), data_labels=labels("south", "north"), **HIDDEN, **BLIND),
              *(seat for _, seat in plates), *(on("BackgammonPiece", f"icon_{seat}", (118, y + 79), 0.5, **HIDDEN) for seat, y in seats.items()),
              use("TrilhaColorButton", 18, 556, name="botao_cor"),
              named("pieces", *(on("BackgammonPiece", f"peca_{seat}{n + 1}", CENTRE, **HIDDEN) for n in range(15) for seat in seats)),
              on("BackgammonSelection", "selected", CENTRE, **HIDDEN, **BLIND),
              named("dice", *(on("Die", f"dado{n}", CENTRE, **HIDDEN) for n in (1, 2))),
              *(on("BackgammonCounter", f"dice_uses_{n}", CENTRE, **HIDDEN, **BLIND) for n in (1, 2)),
              *(on(symbol, f"{name}{n + 1}", CENTRE, **HIDDEN) for n in range(4) for name, symbol in marks.items()),
              on("BackgammonStars", "stars", CENTRE, **BLIND), on("BackgammonDouble", "equal_dice_message", (102, 316), **HIDDEN, **BLIND),
              waiting_panel(HALVES[0] - 12, 6, 12 * POINT + BAR_W + 24, 628),
              balloon("north", "Up", 6, 196, PLATE_W), balloon("south", "", 6, 376, PLATE_W), achievement_place(56, 0), widget_place("time_bank", 138, 8),
              invitation_places((6, 257, PLATE_W, 56), (6, 316, PLATE_W, 56)), message(18, 257, 168, 114), widget_place("waiting_message", 965, 96))


if __name__ == "__main__":
    sheet = TableSheet("backgammon")
    parts(sheet)
    screen(sheet)
    sheet.write()
