"""Draws domino.svg: the tile, the two table layouts and the end-of-hand panel."""

from table_parts import *

W, H = 40, 90
TEAL = "#1791A8"
PIP_COLOURS = ("#1B2730", "#1F7A4D", "#C22F2F", "#7A3FB0", "#1F5FA8", "#B5560F")
CORNERS = [(-1, -1), (1, -1), (-1, 1), (1, 1)]
PIPS = ([(0, 0)], [(1, -1), (-1, 1)], [(1, -1), (0, 0), (-1, 1)], CORNERS, CORNERS + [(0, 0)], CORNERS + [(-1, 0), (1, 0)])
IN_GAME = 0.75
NOTICE_FRAMES = 45

# Seat: the middle of its row as dealt, its avatar during a hand, and the notice of its pass.
SEATS = {
    "south": ((586, 567), (56, 584), (170, 516)),
    "north": ((586, 82), (330, 52), (330, 124)),
    "west": ((82, 340), (88, 340), (120, 412)),
    "east": ((1055, 340), (1049, 340), (1017, 412)),
}
BALLOONS = {"west": ("", 64, 230), "east": ("Right", 813, 230)}
# The row of a lone opponent grows with every tile drawn, so his seat stands further off.
MANO_SEATS = {"south": SEATS["south"], "north": ((586, 82), (160, 52), (170, 124))}
MANO_BALLOONS = {"north": ("Up", 136, 106)}
BONEYARD = (150, 360)


def body(inset=0, fill="none", **more):
    return rect(-W / 2 + inset, -H / 2 + inset, W - 2 * inset, H - 2 * inset, 6 - inset / 2, fill, **more)


def pips(name, y):
    def pip(column, row, colour):
        x, y = column * 10, row * 11.5
        return circle(x, y, 4.7, "#D9D0B8") + circle(x, y, 4.1, radial(lighter(colour, 0.22), darker(colour, 0.2), cx=0.4, cy=0.35, r=0.7))

    return named(name, *(frame(i + 1, *(pip(*spot, PIP_COLOURS[i]) for spot in spots)) for i, spots in enumerate(PIPS)), y=y)


def tile(sheet):
    hidden = dict(visibility="hidden")
    diamond = polygon([(0, -13), (9, 0), (0, 13), (-9, 0)])
    back = named("back", body(0, darker(TEAL, 0.45)), body(1.2, linear(lighter(TEAL, 0.1), darker(TEAL, 0.25), to=(1, 1))),
                 body(5, **pen(PAPER, 1, 0.55)), path(diamond, gilt()), *(at(0, y, path(diamond, **pen(PAPER, 1.6, 0.5)), scale=0.8) for y in (-26, 26)), **hidden)
    divisor = named("divisor", line("M-15 0H15", "#8E8468", 1.6), circle(0, 0, 2.8, gilt(), **pen("#8A5A0C", 0.6)))
    # A tile turns every way, so its shadow falls evenly all round.
    sheet.add("DominoPiece", 60, 110, shadow(-W / 2, -H / 2, W, H, 6, 4, 0, 0.5),
              named("peca", body(0, "#B9AE90"), body(1.2, linear(WHITE, "#E6DDC4", to=(1, 1))), body(3, linear(PAPER, "#F4EEDC", to=(1, 1))),
                    named("overlay", body(1, GOLD, fill_opacity=0.25, **pen(GOLD, 2.5)), **hidden), divisor, back),
              pips("topNumbers", -22), pips("bottomNumbers", 22),
              named("pieceHighlight", body(-3, **pen("#7CFFB2", 8, 0.3)), body(-2, **pen("#7CFFB2", 3)), **hidden),
              hitbox(-W / 2 - 3, -H / 2, W + 6, H), centred=True)
    sheet.add("DominoHelp", 44, 94, rect(-W / 2, -H / 2, W, H, 8, "#FFFACD", fill_opacity=0.1, stroke="#FFFACD", stroke_width=2, stroke_opacity=0.9), centred=True)


def widgets(sheet):
    sheet.add("DominoPassButton", 200, 76,
              frame(1, use("ButtonPrimary", 0, 0, 200, 72), blank("txt2", 12, 5.5, 176, 60, 26, "#FFE48A", 800), blank("txt", 12, 4, 176, 60, 26, INK, 800)),
              frame(2, use("ButtonPrimary", 0, 4, 200, 68), blank("txt", 12, 7, 176, 60, 26, INK, 800)),
              hitbox(0, 0, 200, 72), data_labels=labels("dominoNormal", "dominoDown"))

    sheet.add("DominoPassTag", 150, 48, shadow(-72, -22, 144, 44, 22, 6, 3), rect(-72, -22, 144, 44, 22, lit(RED), **pen(CHALK, 2)),
              label("Passou!", -62, -22, 124, 44, 22, weight=800), centred=True)

    def pop(index):
        grown = min(index / 5, 1)
        return use("DominoPassTag", name="tag", data_frames=index + 1, transform=placed(0, 0, grown + 0.2 * math.sin(grown * math.pi)),
                   opacity=min((NOTICE_FRAMES - 1 - index) / 8, 1.0))

    sheet.add("DominoPassAnim", 150, 48, *map(pop, range(1, NOTICE_FRAMES - 1)), centred=True, data_length=NOTICE_FRAMES, data_stop=NOTICE_FRAMES)


def layout(sheet, name, seats, balloons, boneyard=None):
    place = dict(data_marker="")
    parts = []
    for seat, (row, avatar, notice) in seats.items():
        parts += [marker(f"centralPiece{seat.title()}", *row, 1, 1),
                  use("SeatPlace", name=f"avatar_mini_{seat}", transform=placed(*avatar, IN_GAME), **place),
                  use("DominoPassAnim", *notice, name=f"pass_turn_anim_{seat}", pointer_events="none")]
    parts += [balloon(seat, *spot) for seat, spot in balloons.items()]
    if boneyard:
        parts.append(marker("centralPieceWest", *boneyard, 1, 1))
    # The strip lies between the first stretch of the line and its way back.
    parts += [use("DominoPassButton", 917, 548, name="dominoPassButton"), strip(208.5, 304, 720), widget_place("waiting_message", 208.5, 128)]
    sheet.add(name, STAGE_W, STAGE_H, *parts)


def panel(sheet):
    sheet.add("DominoMatchPlayer", 152, 100, use("Avatar", name="avatar", transform=placed(76, 34, 0.66)), blank("playerName", 2, 70, 148, 28, 18, weight=600))

    def slot(seat, x, y, frames=None):
        return use("DominoMatchPlayer", x, y, name=f"{seat}Player", data_frames=frames)

    def team(number, y, first, second, colour):
        return [rect(24, y, 592, 112, 12, RAISED), rect(24, y + 16, 5, 80, 2, colour),
                slot(first, 36, y + 8), slot(second, 188, y + 8, "teams"), slot(second, 112, y + 8, "mano"),
                blank(f"t{number}Current", 352, y, 136, 112, 40, weight=800), blank(f"t{number}Total", 488, y, 120, 112, 40, GOLD, 800)]

    # The table puts the origin at (470, 310); this centres the panel between the revealed hands.
    sheet.add("DominoMatchScreen", 640, 440, at(
        (STAGE_W - 640) / 2 - 470, 110 - 310, use("PanelDark", 0, 0, 640, 386), marker("logo", 24, 16, 267, 80),
        blank("winText", 320, 6, 296, 76, 26, GOLD, 800, wrap=True),
        blank("matchPtsText", 340, 80, 160, 28, 18, MUTED, 600), blank("totalText", 500, 80, 96, 28, 18, MUTED, 600),
        *team(1, 108, "south", "north", GREEN), *team(2, 226, "west", "east", RED), blank("missingPoints", 24, 341, 592, 40, 22, weight=600)),
        centred=True, data_labels=labels("teams", "mano"))


def draw():
    sheet = TableSheet("domino")
    tile(sheet)
    widgets(sheet)
    panel(sheet)
    layout(sheet, "DominoGameScreen", SEATS, BALLOONS)
    layout(sheet, "DominoManoGameScreen", MANO_SEATS, MANO_BALLOONS, BONEYARD)
    sheet.write()


if __name__ == "__main__":
    draw()
