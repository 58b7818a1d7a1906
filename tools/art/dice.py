"""Draws dice.svg: the die and the seat plate that the tables of the dice games share."""

from boards import *

DIE = 50
PIPS = {1: "4", 2: "26", 3: "246", 4: "0268", 5: "02468", 6: "023568"}  # cells of a grid of three by three
PLATE_W, PLATE_H = 192, 100


def die_face(value):
    pips = (circle((int(cell) % 3 - 1) * 13, (int(cell) // 3 - 1) * 13, 7 if value == 1 else 4.8, RED if value == 1 else INK) for cell in PIPS[value])
    return (square(DIE / 2 + 2, 12, BLACK, fill_opacity=0.3) + square(DIE / 2, 10, linear("#E4DFD0", "#B5AE9A", to=(1, 1)), **pen("#6F6857", 1))
            + square(DIE / 2 - 2.5, 9, radial(WHITE, PAPER, "#ECE7D8", cx=0.35, cy=0.3, r=0.9)) + "".join(pips))


def seat_plate(seat, x, y, mine):
    """The panel of a seat, and what goes over it: the turn marker, the avatar and the nick."""
    ground = use("PanelDark", x, y, PLATE_W, PLATE_H) + use("SeatEmpty", x + 26, y + 42, 48, 48)
    turn = named(f"current_{seat}", rect(0, 0, PLATE_W, PLATE_H, 12, **pen(GOLD, 3)), on("TurnRing", "ring", (50, 66), 0.5),
                 label("Sua vez" if mine else "Jogando", 94, 26, 94, 36, 18, GOLD, anchor="start", name="due", wrap=True), x=x, y=y, **HIDDEN, **BLIND)
    return ground, turn + on("Avatar", f"avatar_game_{seat}", (x + 50, y + 66), 0.5, **HIDDEN) + blank(
        f"player_name_{seat}", x + 20, y + 2, PLATE_W - 32, 28, 20, weight=600, anchor="start")


def draw():
    sheet = TableSheet("dice")
    tumble = (at(0, -5 * (i % 3), die_face(value), scale=1 + 0.08 * (i % 3), turn=30 * i) for i, value in enumerate((3, 6, 2, 5, 1, 4)))
    sheet.add("Die", 80, 80, named("highlight", *(square(DIE / 2 + 4, 13, **pen(GOLD, w, a)) for w, a in ((22, 0.2), (14, 0.35), (6, 1))), **HIDDEN),
              *(frame(value, die_face(value)) for value in PIPS), *(frame(f"{7 + 2 * i}-{8 + 2 * i}", face) for i, face in enumerate(tumble)),
              hitbox(-40, -40, 80, 80), centred=True, data_labels=labels(*(f"d{value}" for value in PIPS), "animation"))
    sheet.write()


if __name__ == "__main__":
    draw()
