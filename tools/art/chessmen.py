"""The six chess figures, each about 64 units high around its centre. They differ in outline alone, so they read when small."""

from svg import *

# Body, outline and engraved lines.
BLACK_SET = (linear("#5A6470", "#2A3038", "#14181D", to=(1, 0.4)), "#07090B", "#C9D2DA")
WHITE_SET = (linear(WHITE, "#FBF1DA", "#DCC79C", to=(1, 0.4)), "#33230F", "#33230F")


def symmetric(start, *steps):
    """A closed outline from its right half: a start on the axis, then lines (x, y) and curves (cx, cy, x, y)."""
    ends = [start] + [step[-2:] for step in steps]
    outline = "M%g %g" % start + "".join(("L%g %g" if len(step) == 2 else "Q%g %g %g %g") % step for step in steps)
    outline += "L%g %g" % (-ends[-1][0], ends[-1][1])
    for step, (x, y) in zip(reversed(steps), reversed(ends[:-1])):
        outline += "L%g %g" % (-x, y) if len(step) == 2 else "Q%g %g %g %g" % (-step[0], step[1], -x, y)
    return outline + "Z"


def figure(kind, colours):
    body, edge, engraving = colours
    solid = dict(fill=body, **pen(edge, 2))

    def shape(*half):
        return path(symmetric(*half), **solid)

    def band(half_width, y, height=6):
        return rect(-half_width, y, 2 * half_width, height, height / 2, **solid)

    def ball(x, y, radius):
        return circle(x, y, radius, **solid)

    def cut(outline):
        return line(outline, engraving, 1.8)

    def foot(half_width):
        return band(half_width - 4, 17) + rect(-half_width, 22, 2 * half_width, 8, 3.5, **solid)

    return "".join({
        "Pawn": lambda: (shape((0, -3), (5, -3), (5, 12, 13, 23)), band(11, -5), ball(0, -13, 9.5), rect(-17, 22, 34, 8, 3.5, **solid)),
        "Rook": lambda: (shape((0, -10), (11, -10), (13.5, 18)),
                         shape((0, -26), (4, -26), (4, -19), (9.5, -19), (9.5, -26), (17.5, -26), (17.5, -14), (12, -8)),
                         cut("M-12 -13.5H12"), foot(21)),
        "Knight": lambda: (path("M-12 19C-13 8 -3 5 -1 -4C-5 -1 -9 -1 -12 1C-15 5 -18 6 -21 3C-25 2 -26 -2 -23 -6C-19 -11 -17 -18 -9 -22"
                                "L-9 -30L-2 -24L2 -30L5 -23C18 -19 22 -2 17 19Z", **solid),
                           cut("M6 -17C13 -12 15 0 13 13"), ellipse(-10, -13.5, 1.9, 2.3, engraving), circle(-20.5, -3, 1.2, engraving), foot(21)),
        "Bishop": lambda: (shape((0, 5), (6, 5), (6, 13, 12, 19)), shape((0, -25), (15, -13, 13.5, -4), (12.5, 2, 7, 5)), ball(0, -27, 4),
                           line("M6.5 -15L-0.5 -5", engraving, 2.8), band(12, 4), foot(20)),
        "Queen": lambda: (shape((0, -26), (5, -4), (13, -23), (13.5, -1), (25, -16), (15, 11), (13, 14, 15, 18)),
                          *(ball(x, y, 3.8) for x, y in ((0, -27), (-13.5, -24), (13.5, -24), (-25.5, -17), (25.5, -17))),
                          cut("M-13 10Q0 6 13 10"), foot(22)),
        "King": lambda: (shape((0, -33), (2.8, -33), (2.8, -28.5), (8, -28.5), (8, -23), (2.8, -23), (2.8, -14)),
                         shape((0, -8), (7, -16, 16, -14), (26, -11, 24, -1), (22, 6, 15, 11), (15, 18)),
                         shape((0, -18), (7, -17, 6, -9), (5, -2, 0, 7)), cut("M-13 11Q0 7 13 11"), foot(22)),
    }[kind]())


KINDS = ("King", "Queen", "Rook", "Bishop", "Knight", "Pawn")
