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


def dog():
    ear = path("M15-23C27-27 37-19 39-5C40 8 37 19 31 20C25 20 23 10 24 0Z", lit("#B8682F"), **EDGE)
    patch = path("M2-19C10-25 24-21 26-6C27 5 20 11 13 10C4 8-1-8 2-19Z", "#E0954F")
    return (shirt("#2C8C86", WHITE) + ellipse(0, 2, 29, 27, lit("#FFFAF2", 0.1), **EDGE) + patch + ellipse(0, 2, 29, 27, **EDGE) + mirrored(ear, eye(12, -3, 7.5))
            + path("M-5 19H5V25Q5 30.5 0 30.5T-5 25Z", "#F0768E", **pen(INK, 1.4)) + line("M0 21v5", "#B8456C", 1.3) + snout(8))


def zebra():
    ear = path("M8-22C9-32 15-40 22-42C27-34 26-24 19-17Z", lit(WHITE, 0.1), **EDGE) + path("M13-23Q15-32 20.5-36Q23-28 18-20Z", "#39434E")
    tuft = path("M-7-22C-11-33-8-41-3-38Q0-45 3-38C8-41 11-33 7-22Z", lit("#39434E"), **EDGE)
    stripes = path("M1-28H5.5Q6-20 3-13Q1-20 1-28ZM13-26L18-22.5Q13-17 7-15Q11-20 13-26ZM21 5Q15 8 9 5Q15 5 21.5 1Z", "#39434E")
    head = "M0-29C15-29 24-20 23-6C22 4 19 10 19 15H-19C-19 10-22 4-23-6C-24-20-15-29 0-29Z"
    return (shirt("#3C9A5F", WHITE) + mirrored(ear) + tuft + path(head, lit(WHITE, 0.1)) + mirrored(stripes) + path(head, **EDGE)
            + ellipse(0, 15, 20, 12.5, lit("#56626F"), **EDGE) + mirrored(eye(12.5, -4), ellipse(7, 11, 2, 2.8, INK)) + smile(17.5, WHITE, 7))


def frog():
    head = "M0-13C8-13 34-8 36 9C37 22 19 29 0 29S-37 22-36 9C-34-8-8-13 0-13Z"
    return (shirt("#E8703A", "#CDE8A0") + mirrored(circle(18, -15, 13, lit("#4FA84C"), **EDGE)) + path(head, lit("#58B453"), **EDGE)
            + path("M-33 12Q0 22 33 12C31 23 17 27.5 0 27.5S-31 23-33 12Z", "#D6EDA6") + mirrored(eye(18, -16, 9), ellipse(4, 2, 1.3, 1.8, "#24622F"), blush(26, 4)) + line("M-32 10Q0 25 32 10", INK, 2.4))


def penguin():
    body = "M0-36C19-36 29-22 29-5C29 12 36 26 37 47H-37C-36 26-29 12-29-5C-29-22-19-36 0-36Z"
    face = "M0-14C4-23 24-24 23-3C22 11 12 18 0 18S-22 11-23-3C-24-24-4-23 0-14Z"
    scarf = path("M-30 18Q0 32 30 18L33 29Q0 44-33 29Z", lit(RED), **EDGE) + path("M10 33L23 30L26 47H13Z", lit(RED), **EDGE) + line("M13.5 42.5L25 40", GOLD, 3)
    return (path(body, lit("#33476B"), **EDGE) + path("M-22 47C-22 34-14 28 0 28S22 34 22 47Z", WHITE) + path(face, WHITE) + mirrored(eye(11, -5), blush(16, 7))
            + path("M-8 3Q0-4 8 3Q4 11 0 12Q-4 11-8 3Z", lit("#F59A2C"), **EDGE) + line("M-7 4Q0 7 7 4", INK, 1.5) + scarf)


def giraffe():
    spots = "".join(path(outline, "#B5632A") for outline in ("M-6-27L5-28L7-20L0-16L-7-20Z", "M-19-17L-12-19L-10-11L-17-9Z", "M19-17L12-19L10-11L17-9Z"))
    neck = path("M-12 10L-14 36Q0 45 14 36L12 10Z", lit("#F3BE4B"), **EDGE) + path("M-12 27L-5 25L-4 33L-12.5 36Z", "#B5632A") + path("M12.5 29L5 28L2 36L8 39L13.5 36Z", "#B5632A")
    horn = line("M8-26L10-37", INK, 7.5) + line("M8-26L10-36", "#F3BE4B", 4) + circle(10.5, -39, 4.6, lit("#8A4A22"), **EDGE)
    ear = path("M18-18C25-27 34-27 39-22C36-13 28-7 19-9Z", lit("#F3BE4B"), **EDGE) + path("M23-16Q29-22 34.5-20.5Q31-14 23-13Z", "#F4A3A0")
    return (shirt("#7B58C9", "#F3BE4B") + neck + mirrored(horn, ear) + path("M0-30C15-30 23-20 22-7C21 3 18 10 18 14H-18C-18 10-21 3-22-7C-23-20-15-30 0-30Z", lit("#F9CB5C"), **EDGE)
            + spots + ellipse(0, 14, 20, 12, lit("#FFE9BC", 0.1), **EDGE) + mirrored(eye(13, -4), ellipse(6.5, 10, 1.7, 2.4, "#8A4A22")) + smile(16.5, width=7))


def sheep():
    ear = path("M17-6C27-13 38-10 42-2C37 7 26 9 18 4Z", lit("#6B5560"), **EDGE) + path("M25-3Q32-7 37-2Q32 3 25 2Z", "#E79AAA")
    return (shirt("#3D8FD1", "#FBF3E3") + at(0, -8, mane(29, 11, lit("#FFF8EA", 0.1), **EDGE)) + mirrored(ear)
            + path("M0-16C14-16 21-8 20 4C19 18 11 27 0 27S-19 18-20 4C-21-8-14-16 0-16Z", lit("#6B5560"), **EDGE) + at(0, -19, mane(12, 8, lit("#FFF8EA", 0.1), **EDGE), mane(9, 8, "#FFF8EA"))
            + mirrored(eye(10, 1, 7)) + path("M-5 12Q0 9 5 12Q3 17 0 17.5Q-3 17-5 12Z", "#F4A9B8") + line("M-6 20.5Q0 25 6 20.5", "#F7E6DC", 2))


def macaw():
    body = "M0-34C19-34 29-21 29-4C29 12 36 26 37 47H-37C-36 26-29 12-29-4C-29-21-19-34 0-34Z"
    wing = path("M30 11C19 18 19 34 23 47H37Q36 26 30 11Z", lit("#2E6FC9"), **EDGE) + path("M30 11C23 15 20 22 20 29Q28 30 34.5 25Q32 17 30 11Z", lit(GOLD), **EDGE)
    cheek = ellipse(15, -4, 12, 14, "#FFF8EE", **pen(INK, 1.4)) + line("M11 5h9M13 7.8h5", RED, 1.3)
    return (path(body, lit("#E5484A"), **EDGE) + mirrored(wing, cheek, eye(15, -7, 7)) + path("M-7 10Q-6 24 0 24T7 10Z", lit("#39434E"), **EDGE)
            + path("M0-7C7-7 10-1 9 6C8 12 3 14 0 20C-3 14-8 12-9 6C-10-1-7-7 0-7Z", lit("#FFE9B8", 0.1), **EDGE) + mirrored(circle(3.2, -1.5, 1.2, INK)))


def elephant():
    skin = "#86B3E6"
    ear = path("M16-20C25-33 44-30 44-10C44 8 34 19 22 13Z", lit("#6FA0DA"), **EDGE) + path("M24-16C30-24 39.5-21 39-9C38.5 2 33 8 26 7Z", "#F4B3C2")
    trunk = "M-9 1C-8 12-9 20-9 27C-9 42 16 43 21 30L13 26C11 31 8 29 8 24C8 17 8 12 9 1"
    return (shirt("#F0A72E", skin) + mirrored(ear) + path("M0-28C17-28 26-17 25-3C24 10 15 21 0 21S-24 10-25-3C-26-17-17-28 0-28Z", lit(skin), **EDGE)
            + mirrored(path("M8 10Q17 12 18 21Q11 22 7 15Z", WHITE, **EDGE)) + path(trunk, skin, **EDGE) + line("M-5 10Q0 12 5 10M-5 16Q0 18 5 16M-5 22Q0 24 5 22", "#4E7DB8", 1.7) + mirrored(eye(13, -6), blush(19, 5)))


TEAL, IRIS, SUN, SKY, ROSE, SLATE = "#3E9C94", "#6B6FC4", "#F0C45A", "#8CC3E0", "#E58CA0", "#4B627A"

# Each player without a picture has one of them on one of its grounds, by the nick: a change here changes everybody's.
ANIMALS = [(fox, TEAL, SKY, IRIS, ROSE), (panda, TEAL, SUN, IRIS, ROSE), (cat, IRIS, SUN, TEAL, ROSE), (owl, SLATE, SKY, SUN, TEAL),
           (koala, SUN, ROSE, TEAL, IRIS), (bear, SKY, SUN, TEAL, ROSE), (rabbit, ROSE, TEAL, SUN, IRIS), (lion, IRIS, TEAL, SKY, ROSE),
           (dog, SUN, SKY, ROSE, IRIS), (zebra, SKY, TEAL, SUN, ROSE), (frog, ROSE, SKY, IRIS, SUN), (penguin, SKY, SUN, ROSE, TEAL),
           (giraffe, TEAL, SKY, IRIS, ROSE), (sheep, ROSE, SUN, TEAL, IRIS), (macaw, SKY, TEAL, SUN, IRIS), (elephant, SUN, ROSE, TEAL, IRIS)]


def nobody():
    return circle(0, -10, 18, lit("#F1E4C8")) + path("M-34 48C-34 22-18 14 0 14S34 22 34 48Z", lit("#F1E4C8")) + pip("e", 0, 32, 17, "#3B6A7C")


def guest():
    return (nobody() + path("M-17-19L-14-37Q-6-41 0-37Q6-41 14-37L17-19Z", BAR) + rect(-16.5, -25, 33, 6, 0, GOLD) + rect(-29, -20, 58, 6, 3, BAR))


def ground(colour):
    return rect(0, 0, 96, 96, 0, radial(lighter(colour, 0.3), darker(colour, 0.12), cy=0.4, r=0.75))


def face(drawing, colour):
    return ground(colour) + at(48, 48, drawing())


def players():
    """Nobody, then all animals on their first ground, all on their second, and so on."""
    backs, animals = {}, []
    for first, (animal, *colours) in enumerate(ANIMALS, 2):
        frames = [first + row * len(ANIMALS) for row in range(len(colours))]
        animals.append(frame(" ".join(map(str, frames)), at(48, 48, animal())))
        for number, colour in zip(frames, colours):
            backs.setdefault(colour, []).append(str(number))
    return frame(1, face(nobody, "#3B6A7C")), *(frame(" ".join(numbers), ground(colour)) for colour, numbers in backs.items()), *animals


def draw():
    sheet = Sheet("faces", 800)
    for number, bot in enumerate(BOTS, 3):
        sheet.add(f"avBot{number}", 96, 96, face(*bot))
    sheet.add("AvatarDefault", 96, 96, *players())
    sheet.add("AvatarGuest", 96, 96, face(guest, "#7A6A9E"))
    sheet.write()


if __name__ == "__main__":
    draw()
