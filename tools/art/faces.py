"""Draws faces.svg: the nine bots and the pictures of players who have none."""

from motifs import *

EDGE = pen("#1B2730", 1.8)
STEEL, GLOW = "#B9C6D0", "#6FF0E0"


def part(x, y, width, height, radius, colour):
    return rect(x, y, width, height, radius, lit(colour, 0.22), **EDGE)


def eye(x, y, radius=7):
    return circle(x, y, radius, WHITE, **EDGE) + circle(x, y + 0.5, radius * 0.55, INK) + circle(x + radius * 0.2, y - radius * 0.2, radius * 0.18, WHITE)


def smile(y, colour=INK, width=8):
    return line(f"M{-width} {y}Q0 {y + width} {width} {y}", colour, 2.4)


def shoulders(colour):
    return part(-7, 20, 14, 14, 2, "#6B7C88") + path("M-32 47C-32 34-20 31 0 31S32 34 32 47Z", lit(colour), **EDGE) + circle(0, 41, 3.5, GOLD, **EDGE)


def clean():
    bubbles = "".join(circle(x, y, r, WHITE, fill_opacity=0.45, **pen(WHITE, 1.2)) for x, y, r in ((-35, -28, 6), (-25, -38, 3.5), (38, 20, 4)))
    return (bubbles + shoulders("#F2F6F8") + mirrored(part(24, -8, 9, 18, 4, "#59B7E8")) + part(-28, -28, 56, 52, 24, "#F2F6F8")
            + rect(-21, -15, 42, 29, 14, BAR) + mirrored(line("M5-2Q10-9 15-2", GLOW, 3)) + smile(5, GLOW, 5) + sparkle(31, -31, 10))


def antennae():
    return (shoulders("#7FCB55") + mirrored(line("M10-18Q12-32 22-35", INK, 2.5), circle(24, -36, 5.5, RED, **EDGE))
            + ellipse(0, 1, 31, 24, lit("#8FD862"), **EDGE) + mirrored(eye(12, -3, 9)) + smile(12))


def brain():
    lobes = mirrored(path("M0-33C6-39 15-34 15-29C22-28 23-19 20-12H0Z", "#F794B0", **pen("#B8456C", 1.5)), line("M5-27q6-1 6 5M7-16q4-4 9-3", "#B8456C", 1.4))
    return (shoulders("#8E9BD8") + lobes + path("M-26-10C-30-52 30-52 26-10Z", WHITE, fill_opacity=0.28, **EDGE) + part(-28, -13, 56, 38, 10, STEEL)
            + mirrored(eye(11, 2, 7), circle(11, 2, 9, **pen(WALNUT, 2.4))) + smile(16, width=5))


def blocks():
    return (shoulders(BLUE) + "".join(part(x, -36, 11, 10, 2, RED) for x in (-22, -5.5, 11)) + part(-28, -29, 56, 16, 2, RED)
            + part(-28, -13, 56, 24, 2, GOLD) + part(-28, 11, 56, 14, 2, GREEN)
            + mirrored(rect(6, -8, 13, 13, 2, WHITE, **EDGE), rect(9, -4, 6, 7, 1, INK)) + path("M-11 14H11Q9 22 0 22T-11 14Z", WHITE, **EDGE))


def recycle():
    arrows = "".join(at(0, 32, line("M-6-6Q0-11 4-7", WHITE, 2.4), path("M2-3L9-4L6-11Z", WHITE), turn=turn) for turn in (0, 120, 240))
    return (path("M-28-18H28L23 47H-23Z", lit("#2F9E62"), **EDGE) + rect(-26, -21, 52, 5, 0, BAR)
            + at(0, -25, part(-9, -11, 18, 10, 4, STEEL), part(-32, -5, 64, 10, 4, "#3FB877"), turn=-7) + mirrored(eye(11, -3, 8)) + smile(10) + arrows)


def headphone():
    return (shoulders("#434E5C") + line("M-31-2C-34-48 34-48 31-2", INK, 8) + line("M-31-2C-34-48 34-48 31-2", "#F0566A", 4.5)
            + part(-26, -25, 52, 49, 15, STEEL) + mirrored(part(24, -13, 14, 28, 7, "#F0566A"), path("M1-11H22V-4Q21 3 11 3T1-6Z", BAR), line("M7-3l4-5", WHITE, 1.5, 0.7))
            + "".join(rect(x - 1.5, 13 - h / 2, 3, h, 1.5, "#6B3FA0") for x, h in ((-10, 4), (-5, 8), (0, 11), (5, 8), (10, 4))))


def toaster():
    toast = path("M-16-8V-25C-24-38 24-38 16-25V-8Z", "#F3CF8A", **pen("#9A5A22", 3))
    return (at(-7, -6, toast, turn=-9) + at(9, 0, toast, turn=8) + mirrored(part(16, 32, 10, 8, 2, BAR)) + part(31, -2, 10, 6, 2, BAR)
            + part(-33, -14, 66, 48, 15, "#D5DEE6") + part(-34, 27, 68, 8, 3, RED) + line("M-27 8V0Q-27-8-19-8", WHITE, 2.5)
            + mirrored(eye(12, 4), ellipse(22, 16, 4.5, 3, "#F0566A", fill_opacity=0.5)) + smile(15, width=7))


def b9():
    return (shoulders("#C98A3A") + line("M0-26V-37", INK, 2.5) + circle(0, -39, 4, GLOW, **EDGE) + mirrored(part(24, -6, 9, 16, 2, "#6B7C88"))
            + path("M-26 24V-6C-26-37 26-37 26-6V24Z", lit("#E0A64E", 0.28), **EDGE) + rect(-21, -13, 42, 16, 8, BAR)
            + mirrored(circle(10, -5, 5, "#FF6A55"), circle(10, -5, 2, "#FFE9C9")) + rect(-14, 9, 28, 10, 3, "#FFF8E8", **EDGE) + line("M-7 9v10M0 9v10M7 9v10", INK, 1.3))


def vacuum():
    hose = "M-6-14C-6-44 33-44 33-14V18"
    return (line(hose, INK, 10) + line(hose, STEEL, 6.5) + path(hose, stroke="#6B7C88", stroke_width=6.5, stroke_dasharray="1.3 3.5")
            + path("M29 16H37L44 36H22Z", lit("#434E5C"), **EDGE) + path("M-38 32V12C-38-28 20-28 20 12V32Z", lit("#E8543F"), **EDGE)
            + part(-40, 27, 61, 8, 4, "#434E5C") + "".join(circle(x, 37, 6, STEEL, **EDGE) for x in (-27, 8)) + at(-9, 0, mirrored(eye(10, 4)), smile(16, width=7)))


# In the order of the pictures' numbers, from 3.
BOTS = [(clean, "#3FA9DC"), (antennae, "#6B4BB0"), (brain, "#1F8F8A"), (blocks, "#5C7FA8"), (recycle, "#E8C04A"),
        (headphone, "#E88A3A"), (toaster, "#3FA877"), (b9, "#2B4A85"), (vacuum, "#8FC9C4")]


def player():
    return circle(0, -10, 18, lit("#F1E4C8")) + path("M-34 48C-34 22-18 14 0 14S34 22 34 48Z", lit("#F1E4C8")) + pip("e", 0, 32, 17, "#3B6A7C")


def guest():
    return (player() + path("M-17-19L-14-37Q-6-41 0-37Q6-41 14-37L17-19Z", BAR) + rect(-16.5, -25, 33, 6, 0, GOLD) + rect(-29, -20, 58, 6, 3, BAR))


def draw():
    sheet = Sheet("faces", 800)
    faces = [(f"avBot{number}", *bot) for number, bot in enumerate(BOTS, 3)] + [("AvatarDefault", player, "#3B6A7C"), ("AvatarGuest", guest, "#7A6A9E")]
    for name, drawing, colour in faces:
        sheet.add(name, 96, 96, rect(0, 0, 96, 96, 0, radial(lighter(colour, 0.3), darker(colour, 0.12), cy=0.4, r=0.75)), at(48, 48, drawing()))
    sheet.write()


if __name__ == "__main__":
    draw()
