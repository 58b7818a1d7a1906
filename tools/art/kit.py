"""Draws kit.svg: the buttons, panels, controls, prizes, backdrops and seats that every screen is built from."""

import random

from motifs import *

FELTS = {"Green": ("#1F8A5B", "#0C4A31"), "Blue": ("#2470A8", "#103A5C"), "Red": ("#A83442", "#5A1620"), "Black": ("#3A4048", "#16191D")}
METALS = {"": GOLD, "Silver": "#BCC6CE", "Bronze": "#CD8248"}
DEEP_GREEN = "#1E8750"  # White labels need a darker green than GREEN to stay legible.
MUTED = "#8FA3B0"
STAGE = (1137, 640)

# Name: face, label colour, rim.
BUTTONS = {
    "Primary": (GOLD, INK, None),
    "Confirm": (DEEP_GREEN, WHITE, None),
    "Danger": ("#C93535", WHITE, None),
    "Secondary": ("#2C4658", CHALK, "#55748A"),
    "Light": (PAPER, INK, "#B9C0B2"),
}


def icon(x, y, width, height, size, fill):
    return field("icon", x, y, width, height, size, fill, 400, font_family="Material Icons")


def key(width, height, radius, face, rim):
    """A button's body: a lit face standing on a darker lip."""
    top = linear(lighter(face, 0.22 if face == GOLD else 0.08), darker(face, 0.04))
    return (rect(0, 4, width, height - 2, radius, BLACK, fill_opacity=0.16) + rect(0, 2, width, height - 2, radius, darker(face, 0.3))
            + rect(0, 0, width, height - 4, radius, top)
            + rect(0.75, 0.75, width - 1.5, height - 5.5, radius - 0.75, **pen(rim or WHITE, 1.5, 0.8 if rim else 0.22)))


def buttons(sheet):
    for name, (face, text, rim) in BUTTONS.items():
        body = key(240, 64, 12, face, rim)
        sheet.add(f"Button{name}", 240, 64, body, field("label", 12, 2, 216, 56, 24, text), hitbox(0, 0, 240, 64), data_slice=16)
        sheet.add(f"Button{name}Icon", 240, 64, body, icon(12, 2, 44, 56, 32, text), field("label", 58, 2, 168, 56, 24, text),
                  hitbox(0, 0, 240, 64), data_slice="60 16")
        sheet.add(f"Round{name}", 64, 64, at(2, 0, key(60, 64, 30, face, rim)), icon(8, 6, 48, 48, 34, text), hitbox(0, 0, 64, 64), rigid=True)
    sheet.add("IconButton", 64, 64, icon(8, 8, 48, 48, 36, CHALK), hitbox(0, 0, 64, 64))
    sheet.add("ButtonText", 240, 64, field("label", 8, 2, 224, 60, 22, GOLD, 600), hitbox(0, 0, 240, 64), data_slice=16)


def plate(width, height, radius, fill, rim=WHITE, rim_opacity=0.1, **more):
    return rect(0, 0, width, height, radius, fill, **more) + rect(0.75, 0.75, width - 1.5, height - 1.5, radius - 0.75, **pen(rim, 1.5, rim_opacity))


def panels(sheet):
    for name, fill in (("Panel", SURFACE), ("PanelDark", BAR), ("PanelRaised", RAISED)):
        sheet.add(name, 240, 160, shadow(0, 0, 240, 160), plate(240, 160, 12, fill), data_slice=24)
    sheet.add("PanelGlass", 240, 160, plate(240, 160, 12, "#0A1218", rim_opacity=0.14, fill_opacity=0.66), data_slice=24)
    sheet.add("Well", 240, 160, plate(240, 160, 12, BLACK, fill_opacity=0.2), data_slice=24)
    for name, fill in (("DialogFrame", SURFACE), ("DialogFrameDark", BAR)):
        # The plate starts below the title's corners, or it would glint round them.
        sheet.add(name, 480, 280, shadow(0, 0, 480, 280, 16, 16, 6, 0.4), at(0, 40, plate(480, 240, 16, fill)),
                  path("M0 72V16A16 16 0 0 1 16 0H464A16 16 0 0 1 480 16V72Z", linear("#2A4455", RAISED)), rect(0, 70, 480, 3, 0, GOLD),
                  field("label", 64, 8, 352, 56, 28, CHALK), data_slice="72 80")
    sheet.add("Scrim", 160, 160, rect(0, 0, 160, 160, 0, "#060B10", fill_opacity=0.7))
    sheet.add("TopBar", 480, 72, rect(0, 72, 480, 8, 0, linear((0, BLACK, 0.3), (1, BLACK, 0))), rect(0, 0, 480, 72, 0, BAR),
              rect(0, 70, 480, 2, 0, GOLD, fill_opacity=0.55), data_slice=8)
    sheet.add("BottomBar", 480, 72, rect(0, -8, 480, 8, 0, linear((0, BLACK, 0), (1, BLACK, 0.3))), rect(0, 0, 480, 72, 0, BAR),
              rect(0, 0, 480, 1.5, 0, WHITE, fill_opacity=0.12), data_slice=8)
    for name, fill, rim, chosen in (("ListRow", PAPER, INK, "#FFF1C9"), ("ListRowDark", RAISED, WHITE, "#2C4658")):
        sheet.add(name, 400, 72, frame(1, plate(400, 72, 12, fill, rim)), frame(2, plate(400, 72, 12, chosen, GOLD, 1)),
                  data_slice=16, data_labels="off:1 on:2")
    for name, fill, text in (("Pill", "#0C161D", CHALK), ("PillGold", GOLD, INK), ("PillGreen", DEEP_GREEN, WHITE)):
        sheet.add(name, 120, 36, plate(120, 36, 18, fill, rim_opacity=0.18), field("label", 10, 2, 100, 32, 20, text), data_slice="18 17")
    sheet.add("Badge", 32, 32, rect(0, 0, 32, 32, 15.5, RED, **pen(WHITE, 2)), field("label", 3, 2, 26, 28, 18, WHITE), data_slice=15)
    body = "M16 0H224A16 16 0 0 1 240 16V64A16 16 0 0 1 224 80H16A16 16 0 0 1 0 64V16A16 16 0 0 1 16 0Z"
    tails = {"": "M20 79L18 98L44 79Z", "Up": "M20 1L18-18L44 1Z", "Right": "M220 79L222 98L196 79Z", "UpRight": "M220 1L222-18L196 1Z"}
    for name, tail in tails.items():
        sheet.add(f"Balloon{name}", 240, 80, shadow(0, 0, 240, 80, 16, 8, 3), path(body, PAPER), path(tail, PAPER),
                  field("label", 14, 6, 212, 68, 20, INK, 600, data_wrap=""), data_slice="48 20")


def controls(sheet):
    two = dict(data_labels="off:1 on:2")
    sheet.add("Tab", 200, 64, frame(1, plate(200, 64, 12, BAR)),
              frame(2, plate(200, 64, 12, "#34546A", GOLD, 0.9), rect(16, 56, 168, 4, 2, GOLD)),
              field("label", 10, 4, 180, 54, 22, CHALK), data_slice=20, **two)
    for name, fill, rim in (("FieldBox", WHITE, "#9AA59B"), ("FieldBoxDark", "#0C161D", "#55748A")):
        sheet.add(name, 320, 64, rect(0, 0, 320, 64, 12, fill), frame(1, rect(1, 1, 318, 62, 11, **pen(rim, 2))),
                  frame(2, rect(1.5, 1.5, 317, 61, 11, **pen(GOLD, 3))), frame(3, rect(1.5, 1.5, 317, 61, 11, **pen(RED, 3))),
                  data_slice=16, data_labels="normal:1 focus:2 error:3")

    def knob(x):
        return circle(x, 34, 18, BLACK, fill_opacity=0.22) + circle(x, 32, 17, linear(WHITE, "#E6E9E0"))

    sheet.add("Switch", 88, 64, frame(1, rect(2, 10, 84, 44, 22, "#6B7C88"), knob(24)),
              frame(2, rect(2, 10, 84, 44, 22, GREEN), line("M19 32l6 6l11-12", WHITE, 3.5), knob(64)), hitbox(0, 0, 88, 64), rigid=True, **two)
    sheet.add("Checkbox", 64, 64, frame(1, rect(14, 14, 36, 36, 8, WHITE, **pen("#7C8C96", 2.5))),
              frame(2, rect(13, 13, 38, 38, 9, GREEN), line("M22 32l7 8l13-15", WHITE, 4.5)), hitbox(0, 0, 64, 64), rigid=True, **two)
    sheet.add("Radio", 64, 64, frame(1, circle(32, 32, 18, WHITE, **pen("#7C8C96", 2.5))),
              frame(2, circle(32, 32, 17.5, WHITE, **pen(GREEN, 4)), circle(32, 32, 10, GREEN)), hitbox(0, 0, 64, 64), rigid=True, **two)
    sheet.add("ProgressTrack", 240, 16, plate(240, 16, 8, "#0A1218", rim_opacity=0.2), data_slice="8 7")
    sheet.add("ProgressFill", 240, 16, rect(0, 0, 240, 16, 8, gilt()), data_slice="8 7")
    steps = 12
    turns = [frame(f"{2 * step + 1}-{2 * step + 2}",
                   *(circle(*polar(25, (step - i) * 30), 5.5 - i * 0.3, GOLD, fill_opacity=1 - i * 0.09) for i in range(9))) for step in range(steps)]
    sheet.add("Spinner", 64, 64, circle(32, 32, 32, BAR, fill_opacity=0), *(at(32, 32, turn) for turn in turns), rigid=True, data_play="loop")


def prizes(sheet):
    def add(name, size, drawing):
        sheet.add(name, size, size, at(size / 2, size / 2, drawing, scale=size / 100), rigid=True)

    add("Coin", 48, coin())
    add("CoinPile", 96, at(-22, 16, coin(), scale=0.54) + at(23, 18, coin(), scale=0.5) + at(2, -8, coin(), scale=0.7) + sparkle(38, -34, 10, "#FFF0B3"))
    add("Star", 48, star())
    add("StarEmpty", 48, at(0, 4, path(star_outline(47, 23), MUTED, fill_opacity=0.25, **pen(MUTED, 5))))
    for name, metal in METALS.items():
        add(f"Trophy{name}", 96, trophy(metal))
        add(f"Medal{name}", 64, medal(metal))
    add("Crown", 48, crown())
    add("VipMark", 40, circle(0, 0, 47, lit("#5B2A86"), **pen(GOLD, 6)) + at(0, -2, crown(), scale=0.64))


def grain(width, height, count, seed, opacity):
    """Straight lines and short wavering ones that read as wood. Qt's time for a nearly level curve grows with the square of its length."""
    chance = random.Random(seed)
    lines = []
    for i in range(count):
        y = 10 + (height - 20) * (i + chance.random()) / count
        ink, thickness = chance.choice(("#24130A", "#24130A", "#D9A56B")), round(chance.uniform(0.6, 3), 1)
        strength = round(opacity * chance.uniform(0.4, 1), 2)
        if i % 2:
            lines.append(rect(0, round(y), width, thickness, 0, ink, fill_opacity=strength))
            continue
        for third in range(3):
            length, sway = chance.uniform(120, 220), chance.uniform(-5, 5)
            x = third * width / 3 + chance.uniform(0, width / 3 - length)
            lines.append(path(f"M{x:.0f} {y:.0f}q{length / 2:.0f} {sway - thickness:.1f} {length:.0f} {sway / 2:.1f}"
                              f"q{-length / 2:.0f} {sway / 2 + 2 * thickness:.1f} {-length:.0f} {-sway / 2:.1f}Z", ink, fill_opacity=strength))
    return "".join(lines)


def cloth(width, height, radius, rail, centre, edge):
    """Felt inside a walnut rail, with a brass inlay and the rail's shade falling on it."""
    def ring(inset, **paint):
        return rect(inset, inset, width - 2 * inset, height - 2 * inset, max(radius - inset, 1), **paint)

    return (ring(0, fill=linear("#80552F", WALNUT, "#462A16")) + ring(rail * 0.4, **pen("#C08A52", rail * 0.3, 0.18))
            + ring(rail * 0.15, **pen("#24130A", 1, 0.3)) + ring(rail * 0.7, **pen("#24130A", 1, 0.25))
            + ring(rail, fill=radial((0, centre, 1), (0.45, mix(centre, edge, 0.22), 1), (1, edge, 1), cy=0.46, r=0.72))
            + "".join(ring(rail + w / 2, **pen(BLACK, w, 0.07)) for w in (4, 8, 13, 19))
            + ring(rail, **pen("#D9AE5F", 1.5, 0.85)) + ring(rail + 22, **pen(WHITE, 1.5, 0.07)))


def backdrops(sheet):
    width, height = STAGE
    whole = (0, 0, width, height, 0)
    vignette = rect(*whole, radial((0.45, BLACK, 0), (1, BLACK, 0.5), r=0.75))
    for name, (w, h) in (("Backdrop", STAGE), ("BackdropPortrait", STAGE[::-1])):
        marks = "".join(pip("ecpo"[(column + 2 * row) % 4], x, y, 26, WHITE, fill_opacity=0.028)
                        for row, y in enumerate(range(40, h - 16, 70)) for column, x in enumerate(range(36 + row % 2 * 48, w - 16, 96)))
        sheet.add(name, w, h, rect(0, 0, w, h, 0, radial("#1F5A55", "#16383F", "#0E1A23", cy=0.3, r=0.85)), marks,
                  rect(0, 0, w, h, 0, radial((0, GOLD, 0.13), (1, GOLD, 0), cy=0, r=0.6)))
    for name, (centre, edge) in FELTS.items():
        sheet.add(f"Felt{name}", width, height, rect(*whole, "#1A110B"), cloth(width, height, 56, 16, centre, edge), data_slice=80)
        sheet.add(f"Table{name}", 720, 400, shadow(0, 0, 720, 400, 120, 20, 8, 0.45), cloth(720, 400, 120, 22, centre, edge), data_slice=128)
    seams = "".join(rect(0, y, width, 2, 0, "#1E0F06", fill_opacity=0.4) + rect(0, y + 2, width, 1, 0, MAPLE, fill_opacity=0.1) for y in range(128, height, 128))
    planks = "".join(rect(0, i * 128, width, 128, 0, linear(*tones, to=(1, 0))) for i, tones in enumerate(
        (("#6A4327", "#7A4F2D"), ("#77492A", "#6B4426"), ("#6E4729", "#7E5230"), ("#7A4E2C", "#684124"), ("#6A4226", "#754B2B"))))
    sheet.add("WoodTop", width, height, rect(*whole, WALNUT), planks, grain(width, height, 110, 7, 0.16), seams, vignette)


def seats(sheet):
    sheet.add("SeatFrame", 96, 96, frame(1, rect(1, 1, 94, 94, 13, **pen(BAR, 6)), rect(1, 1, 94, 94, 13, **pen(MAPLE, 3))),
              frame(2, *(rect(1, 1, 94, 94, 13, **pen(GOLD, w, 0.16)) for w in (18, 13, 9)), rect(1, 1, 94, 94, 13, **pen(GOLD, 5))),
              data_slice=20, data_labels="off:1 on:2")
    sheet.add("SeatPlate", 144, 32, frame(1, plate(144, 32, 10, BAR, MAPLE, 0.35)), frame(2, plate(144, 32, 10, RAISED, GOLD, 1)),
              field("label", 6, 1, 132, 30, 18, CHALK, 600), data_slice=12, data_labels="off:1 on:2")
    leather = "#9A3038"
    sheet.add("Chair", 96, 96, ellipse(48, 89, 42, 6, BLACK, fill_opacity=0.25), at(48, 0,
              mirrored(path("M24 76h9l-2 14h-5Z", "#3E2513")),
              path("M-31 62V22C-31 8-16 3 0 3S31 8 31 22V62Z", lit(leather), **pen(WALNUT, 4)),
              line("M-24 18L12 54M0 9L26 35M-26 36L-10 52M24 18L-12 54M0 9L-26 35M26 36L10 52", darker(leather, 0.35), 1, 0.6),
              *(circle(x, y, 1.8, GOLD) for x, y in ((-16, 25.5), (16, 25.5), (0, 42))),
              rect(-33, 68, 66, 12, 4, darker(leather, 0.3)), rect(-29, 55, 58, 17, 7, lit(lighter(leather, 0.1))),
              mirrored(rect(27, 44, 15, 36, 7, lit(leather, 0.22), **pen(darker(leather, 0.4), 1)), circle(34.5, 52, 2, GOLD))))
    sheet.add("SeatEmpty", 96, 96, rect(1, 1, 94, 94, 13, BLACK, fill_opacity=0.22, stroke_dasharray="8 7", **pen(WHITE, 2, 0.4)),
              circle(48, 37, 14, WHITE, fill_opacity=0.3), path("M22 76C22 48 74 48 74 76Z", WHITE, fill_opacity=0.3), rigid=True)


def draw():
    sheet = Sheet("kit", 2400)
    for family in (buttons, panels, controls, prizes, seats, backdrops):
        family(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
