#!/usr/bin/env python3
"""Writes res/art/sketch.svg: the Sketch table with its board, tools, keyboard and panels."""

from svg import *
from table_parts import MUTED, TableSheet, achievement_place, icon, invitation_places, label, speech, use, widget_place

PINK = "#DB5A8C"
HIDDEN = dict(visibility="hidden")
BLIND = dict(pointer_events="none")
SWATCHES = ["#ED1C24", "#FF7E00", "#FFC20E", "#FFF200", "#A8E61D", "#22B14C", "#00B7EF", "#4D6DF3", "#2F3699", "#6F3198", "#B3B3B3",
            "#1A1A1A", "#FFFFFF"]
BOARD = {"_small": (156, 50, 1), "_big": (99, 52, 1.14)}
BUTTONS = {
    "_small": dict(penTool=(16, 492), brushTool=(92, 492), bucketTool=(168, 492), eraserTool=(244, 492), undo=(92, 566), redo=(168, 566)),
    "_big": dict(penTool=(10, 100), brushTool=(10, 176), bucketTool=(10, 252), eraserTool=(10, 328), undo=(1060, 252), redo=(1060, 328)),
}
COLOURS = {
    "_small": [(842 + 64 * (i % 5) + 64 * (i > 9), 512 + 49 * (i // 5)) for i in range(13)],
    "_big": [(28 + 46 * i if i < 7 else 832 + 54 * (i - 7), 598) for i in range(13)],
}
sheet = TableSheet("sketch")


def marker(name, x, y, scale=1):
    return use("SketchMark", name=name, transform=placed(x, y, scale), data_marker="")


def tools():
    def eraser(colour):
        return at(34, 32, rect(-17, -10, 34, 20, 4, **pen(colour, 3)), rect(-17, -10, 14, 20, 4, colour), turn=-40)

    glyphs = dict(Pen="edit", Brush="brush", Bucket="format_color_fill", Eraser=None)
    for name, glyph in glyphs.items():
        faces = [frame(i + 1, use(ground, 0, 0, 68, 64), icon(glyph, 12, 9, 44, colour) if glyph else eraser(colour))
                 for i, (ground, colour) in enumerate([("ButtonSecondary", CHALK), ("ButtonPrimary", INK)])]
        sheet.add(f"Sketch{name}", 68, 64, *faces, hitbox(0, 0, 68, 64))
    for suffix, places in COLOURS.items():
        sheet.add(f"SketchColors{suffix}", 1137, 640, *(marker(f"color{i + 1}", *place) for i, place in enumerate(places)))
    swatches = [group(circle(0, 0, 19, colour, **pen(INK, 3)), hitbox(-23, -25, 46, 50), data_name=f"color{i + 1}",
                      transform=placed(*place)) for i, (colour, place) in enumerate(zip(SWATCHES, COLOURS["_small"]))]
    def wells(suffix):
        """The swatches that are not chosen are nearly transparent: the paint beneath keeps their hue."""
        return (circle(*place, 18, colour, fill_opacity=0.8) for colour, place in zip(SWATCHES, COLOURS[suffix]))

    tray = group(frame(1, rect(808, 485, 324, 152, 12, PAPER), *wells("_small")),
                 frame(2, rect(3, 570, 327, 56, 12, PAPER), rect(804, 570, 328, 56, 12, PAPER), *wells("_big")),
                 data_name="tray", data_labels="_small:1 _big:2")
    sheet.add("SketchColors", 1137, 640, tray, *swatches)


def keyboard():
    def cap(width, colour):
        return rect(2, 5, width - 4, 45, 9, darker(colour, 0.45)) + rect(2, 2, width - 4, 45, 9, lit(colour, 0.08))

    sheet.add("SketchKey", 65, 51, cap(65, SURFACE), field("letter", 2, 2, 61, 44, 26, INK), hitbox(0, 0, 65, 51))
    keys = [use("SketchKey", name=("l" if letter in "xyz" else "") + letter, x=left + 65 * column, y=51 * row)
            for left, rows in ((6, "qwert asdfg zxcv"), (806, "yuiop hjkl bnm"))
            for row, letters in enumerate(rows.split()) for column, letter in enumerate(letters)]
    sheet.add("SketchKeyboard", 1137, 153, group(*keys, data_name="letters"),
              group(cap(65, "#52697A"), icon("backspace", 14, 6, 36, CHALK), hitbox(0, 0, 65, 51), data_name="backspace", transform=placed(1066, 51)),
              group(cap(130, GOLD), icon("send", 46, 5, 38, INK), hitbox(0, 0, 130, 51), data_name="enter", transform=placed(1001, 102)))
    log = field("chatText", 0, 0, 436, 24, 17, CHALK, 600, "start", data_wrap="", data_valign="top")
    sheet.add("SketchChat", 460, 184, use("PanelRaised", 0, 32, 460, 84, "bg"), group(log, data_name="window", transform=placed(12, 40)),
              use("FieldBox", 0, 124, 460, 56, "inputBg"), field("inputText", 16, 128, 428, 48, 28, INK, 800, "start", letter_spacing=3),
              rect(18, 136, 3, 32, 1, PINK, data_name="carret"))


def player_boxes():
    for side, picture, points in (("Left", 36, 68), ("Right", 100, 4)):
        # A line of talk goes under the picture: there is no other room beside the drawing.
        sheet.add(f"SketchBalloon{side}", 144, 44, *speech(3, 144, 42, ((picture - 4, 4), (picture + 4, -5), (picture + 12, 4))))

        def role(number, colour, glyph):
            return frame(number, rect(0, 0, 136, 88, 12, darker(colour, 0.55), **pen(colour, 3)), icon(glyph, points + 18, 2, 30, colour))

        sheet.add(f"SketchPlayer{side}", 136, 88, frame(1, rect(0, 0, 136, 88, 12, RAISED, **pen(WHITE, 1, 0.15))),
                  role(2, GOLD, "brush"), role(3, "#4FD18B", "check_circle"), use("Avatar", name="avatar", transform=placed(picture, 35, 0.58)),
                  label("0", points, 28, 64, 34, 26, GOLD, name="pts"))


def panels():
    sheet.add("SketchLetter", 40, 40, rect(0, 2, 40, 38, 7, darker(MAPLE, 0.4)), rect(0, 0, 40, 37, 7, lit(MAPLE)), field("letter", 0, 0, 40, 37, 26, INK, 800))
    sheet.add("SketchTips", 460, 40, *(use("SketchLetter", name=f"letter_{i}", x=46 * i + 3) for i in range(10)),
              field("longTip", -120, 0, 700, 40, 28, MAPLE, 800, letter_spacing=4))
    sheet.add("SketchTime", 498, 4, rect(0, 0, 498, 4, 0, BLACK, fill_opacity=0.5), rect(0, 0, 498, 4, 0, GREEN, data_name="bar"), data_mask="0 0 498 4 2")

    def word(i):
        stars = [use("Star", 116 - 22 * (i + 1) + 44 * n + 2, 16, 40, 40) for n in range(i + 1)]
        return group(use("PanelRaised", 0, 0, 232, 136), *stars, field("word", 10, 68, 212, 52, 30, CHALK), hitbox(0, 0, 232, 136),
                     data_name=f"word{i + 1}", transform=placed(204 + 248 * i, 220))

    sheet.add("SketchWordDialog", 1137, 640, use("Scrim", 0, 0, 1137, 640), use("DialogFrame", 176, 124, 784, 384, text="Escolha o que desenhar"),
              *map(word, range(3)), use("ButtonLight", 448, 380, 240, 64, "pass", text="Passar a vez"),
              field("automaticPlay", 200, 456, 736, 36, 18, INK, 600))

    sheet.add("SketchStanding", 368, 68, rect(0, 0, 368, 68, 12, RAISED), field("pos", 4, 0, 52, 68, 24, MUTED, 800),
              use("Avatar", name="avatar", transform=placed(88, 34, 0.56), **BLIND), field("playerName", 128, 0, 156, 68, 22, CHALK, 600, "start"),
              field("pts", 284, 0, 72, 68, 26, GOLD, 800, "end"))
    sheet.add("SketchMatchScreen", 1137, 640, use("Scrim", 0, 0, 1137, 640), use("PanelDark", 168, 68, 800, 504),
              field("title", 192, 84, 752, 40, 24, MUTED, 600), field("resultWord", 192, 122, 752, 68, 46, GOLD, 800),
              *(use("SketchStanding", name=f"avatar_box_{i}", x=192 + 384 * (i % 2), y=206 + 78 * (i // 2), **HIDDEN) for i in range(8)),
              field("autoClose", 192, 522, 752, 36, 18, MUTED, 600))


def table():
    def time_place(x, y, scale):
        return x, y + 424 * scale + 5, 824 * scale / 498

    sheet.add("DrawBoard", 824, 424, rect(-4, -4, 832, 432, 6, MAPLE, **BLIND))
    parts = [marker("drawArea" + suffix, *place) + marker("roundTime" + suffix, *time_place(*place)) for suffix, place in BOARD.items()]
    parts += [marker(name + suffix, *place) for suffix, places in BUTTONS.items() for name, place in places.items()]
    parts += [use(f"SketchColors{suffix}", name="colors" + suffix, data_marker="") for suffix in COLOURS]
    for name, (x, y) in BUTTONS["_small"].items():
        parts.append(use(f"Sketch{name[:-4].title()}", name=name, x=x, y=y) if name.endswith("Tool") else
                     use("RoundSecondary", name=name, x=x, y=y, icon=name))
    balloons = []
    for side, seats, x in (("Left", "acbd", 10), ("Right", "egfh", 991)):
        for row, seat in enumerate(seats):
            parts.append(use(f"SketchPlayer{side}", name=f"avatar_box_{seat}", x=x, y=92 + 97 * row, **HIDDEN))
            balloons.append(use(f"SketchBalloon{side}", name=f"msg_{seat}", x=x - 4, y=149 + 97 * row, **HIDDEN))
    sheet.add("SketchScreen", 1137, 640, use("Backdrop", 0, 0, 1137, 640, "room"), use("TableFelt", name="table", transform=placed(568.5, 320), **HIDDEN),
              use("DrawBoard", name="drawArea", transform=placed(*BOARD["_small"])),
              use("SketchTime", name="roundTime", transform=placed(*time_place(*BOARD["_small"]))), use("SketchTips", name="tipBoard", x=338, y=3),
              use("SketchChat", name="chatText", x=338, y=457), marker("chatTextSmall", 338, 457), marker("chatTextBig", 338, 516),
              use("SketchKeyboard", name="keyboard", y=486), use("SketchColors", name="colors"), *parts,
              use("RoundSecondary", 992, 15, 58, 58, "maximize", icon="fullscreen"),
              use("RoundSecondary", 1062, 100, 64, 64, "minimize", icon="fullscreen_exit"),
              use("RoundDanger", 12, 15, 64, 64, "report", icon="flag"),
              rect(8, 16, 140, 56, data_name="logo_place", data_marker=""), marker("waiting_place", 443, 603),
              invitation_places((326, 1, 240, 44), (572, 1, 240, 44)), widget_place("credits", 154, 0, 0.82),
              achievement_place(926, -7, 0.25), widget_place("time_bank", 880, 1, 0.58),
              use("BoardMessage", 338, 489, 460, 84, "errorMessage", **HIDDEN),
              *balloons, use("SketchWordDialog", name="overlayWord", **HIDDEN))


sheet.add("SketchMark", 8, 8, rect(0, 0, 8, 8))
for draw in (tools, keyboard, player_boxes, panels, table):
    draw()
sheet.write()
