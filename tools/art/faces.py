"""Draws faces.svg: the nine bots, and the faces of players without a picture."""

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


def shirt(colour, fur):
    return path("M-32 47C-32 34-20 31 0 31S32 34 32 47Z", lit(colour), **EDGE) + path("M-11 31.4Q0 43 11 31.4Q0 28-11 31.4Z", fur, **EDGE) + circle(0, 43, 2.6, GOLD, **pen(INK, 1.4))


def snout(y, colour=INK):
    """The nose, and the mouth under it."""
    return (path(f"M-5.5 {y}Q0 {y - 3} 5.5 {y}Q4 {y + 5.5} 0 {y + 6}Q-4 {y + 5.5}-5.5 {y}Z", colour, **pen(INK, 1.2))
            + line(f"M0 {y + 6}v2.5M-7 {y + 8}Q-4 {y + 12.5} 0 {y + 8.5}Q4 {y + 12.5} 7 {y + 8}", INK, 2))


def blush(x, y):
    return ellipse(x, y, 4.5, 3, "#F58AA0", fill_opacity=0.65)


def fox():
    head = "M0-25C15-25 25-18 28-5L36 7C28 20 13 28 0 28S-28 20-36 7L-28-5C-25-18-15-25 0-25Z"
    cheeks = "M-36 7C-24 2-12 4-8 11Q-5 2 0 1T8 11C12 4 24 2 36 7C28 20 13 28 0 28S-28 20-36 7Z"
    return (shirt("#2F7F6B", WHITE) + mirrored(path("M7-20C11-29 18-35 25-37C30-28 31-16 27-4Z", lit("#EE7F36"), **EDGE), path("M14-20Q18-27 23-30Q27-21 25-12Z", "#4A2A22"))
            + path(head, lit("#F28A3D")) + path(cheeks, "#FFF8EE") + path(head, **EDGE) + mirrored(eye(13, -4)) + snout(10))


def panda():
    return (shirt("#D8436A", WHITE) + mirrored(circle(23, -21, 10.5, lit("#39434E"), **EDGE)) + ellipse(0, 2, 32, 27, lit(WHITE, 0.1), **EDGE)
            + mirrored(ellipse(0, 0, 9.5, 12, "#2B343E", transform="translate(13.5 0) rotate(-28)"), eye(12.5, -1, 6), blush(22, 13)) + snout(10))


def cat():
    stripes = line("M-7-19.5V-15M0-20V-12.5M7-19.5V-15", "#5D6B78", 3.4)
    return (shirt("#F0A72E", "#DCE4EA") + mirrored(path("M7-20C12-28 19-34 25-36C31-27 32-16 29-4Z", lit("#9BABB9"), **EDGE), path("M15-21Q19-27 23.5-29.5Q28-21 26-13Z", "#F6A3B4"))
            + ellipse(0, 2, 32, 26, lit("#A9B8C4"), **EDGE) + stripes + mirrored(ellipse(6, 15, 9, 7.5, "#F4F7F9"), eye(13, -2, 7.5), line("M20 13L38 9M20 17L38 18", WHITE, 1.6)) + snout(8, "#F0768E"))


def owl():
    body = "M-28-35C-21-28-10-27 0-27S21-28 28-35C34-25 34-15 32-6C36 8 37 28 36 47H-36C-37 28-36 8-32-6C-34-15-34-25-28-35Z"
    feathers = "".join(line(f"M{x - 5} {y}q5 6 10 0", "#B07A45", 2) for x, y in ((-11, 27), (0, 27), (11, 27), (-6, 35), (6, 35), (-11, 42), (0, 42), (11, 42)))
    return (path(body, lit("#A8693C"), **EDGE) + path("M-21 47C-24 26-16 17 0 17S24 26 21 47Z", "#F2D6A6") + feathers
            + mirrored(path("M35 12C23 20 22 34 27 47H36Q37 28 35 12Z", lit("#8A5230"), **EDGE), circle(14, -6, 15, "#F7E4C0", **EDGE), circle(14, -6, 9.5, GOLD, **EDGE), circle(13, -6, 6, INK), circle(15, -8.5, 2, WHITE))
            + path("M-5 1Q0-3 5 1Q3 10 0 13Q-3 10-5 1Z", lit("#F08A24"), **EDGE))


def koala():
    ear = circle(28, -13, 14, lit("#93A1B5"), **EDGE) + circle(28, -12, 8, "#F7B9C4")
    return (shirt("#E8703A", "#E6EBF1") + mirrored(ear) + path("M0-25C19-25 28-13 28 3C28 19 17 28 0 28S-28 19-28 3C-28-13-19-25 0-25Z", lit("#A7B4C6"), **EDGE)
            + mirrored(eye(14, -3, 6.5), blush(18, 10)) + path("M0-7C6-7 7 0 7 6C7 11 4 13 0 13S-7 11-7 6C-7 0-6-7 0-7Z", lit("#39434E"), **EDGE) + line("M-2.5-3Q-4 0-4 3", WHITE, 1.8, 0.6) + smile(17, width=6))


def bear():
    return (shirt("#3D6FCC", "#8F5A34") + mirrored(circle(23, -20, 10.5, lit("#9C6239"), **EDGE), circle(23, -19, 5.5, "#E0AE7C")) + ellipse(0, 2, 31, 26.5, lit("#A86C40"), **EDGE)
            + ellipse(0, 15, 15, 11, "#F0CFA0") + mirrored(eye(12.5, -4)) + snout(9))


def rabbit():
    ear = path("M5-8C0-30 3-44 11-44S23-30 20-8Z", lit("#F3EEE8", 0.1), **EDGE) + path("M8-10C6-30 8-39 11.5-39S18-30 17-10Z", "#F6A3B4")
    return (shirt("#7B58C9", WHITE) + mirrored(ear) + path("M0-18C18-18 28-9 29 6C30 20 17 28 0 28S-30 20-29 6C-28-9-18-18 0-18Z", lit("#F7F2EC", 0.1), **EDGE)
            + path("M-4 18.8V23Q-4 25-2 25H2Q4 25 4 23V18.8Z", WHITE, **pen(INK, 1.4)) + mirrored(eye(12, 0, 7), blush(20, 13)) + snout(9, "#F0768E"))


def mane(radius, curls, colour, **more):
    ends = [polar(radius, 360 / curls * (i + 0.5)) for i in range(curls + 1)]
    curl = radius * math.sin(math.pi / curls) * 1.15
    return path(f"M{ends[0][0]:.1f} {ends[0][1]:.1f}" + "".join(f"A{curl:.1f} {curl:.1f} 0 0 1 {x:.1f} {y:.1f}" for x, y in ends[1:]) + "Z", colour, **more)


def lion():
    return (shirt("#C23B4A", "#F5C766") + at(0, 1, mane(35, 12, lit("#B5531A"), **EDGE), mane(29, 12, "#DB7A2A")) + mirrored(circle(17, -17, 7, lit("#F0B44C"), **EDGE))
            + ellipse(0, 3, 25, 23, lit("#F6C560"), **EDGE) + ellipse(0, 14, 13, 9.5, "#FFF1D2") + mirrored(eye(11, -3)) + snout(8))


# Each player without a picture has one of them, by the nick: a new one changes everybody's.
ANIMALS = [(fox, "#3E9C94"), (panda, "#79BE8C"), (cat, "#6B6FC4"), (owl, "#4B627A"), (koala, "#F0C45A"), (bear, "#8CC3E0"), (rabbit, "#E58CA0"), (lion, "#3F7FBF")]


def nobody():
    return circle(0, -10, 18, lit("#F1E4C8")) + path("M-34 48C-34 22-18 14 0 14S34 22 34 48Z", lit("#F1E4C8")) + pip("e", 0, 32, 17, "#3B6A7C")


def guest():
    return (nobody() + path("M-17-19L-14-37Q-6-41 0-37Q6-41 14-37L17-19Z", BAR) + rect(-16.5, -25, 33, 6, 0, GOLD) + rect(-29, -20, 58, 6, 3, BAR))


def face(drawing, colour):
    return rect(0, 0, 96, 96, 0, radial(lighter(colour, 0.3), darker(colour, 0.12), cy=0.4, r=0.75)) + at(48, 48, drawing())


def draw():
    sheet = Sheet("faces", 800)
    for number, bot in enumerate(BOTS, 3):
        sheet.add(f"avBot{number}", 96, 96, face(*bot))
    sheet.add("AvatarDefault", 96, 96, *(frame(n, face(*one)) for n, one in enumerate([(nobody, "#3B6A7C"), *ANIMALS], 1)))
    sheet.add("AvatarGuest", 96, 96, face(guest, "#7A6A9E"))
    sheet.write()


if __name__ == "__main__":
    draw()
