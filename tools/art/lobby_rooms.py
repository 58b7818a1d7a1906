#!/usr/bin/env python3
"""Draws res/art/lobby_rooms.svg: the table lists, their widgets and page bar, and the ranked-pro levels."""

from lobby_parts import *

METALS = ("#A9632F", "#7F8E9B", "#D99A14", "#3A4048")  # Bronze, silver and gold, then the levels above.
COLOUR_LABELS = " ".join(f"{name}:{number}" for number, name in enumerate(TABLE_COLOURS, 1))
# The eight places round a long table: the top row, the right end, the bottom row, the left end.
PLACES = [(102, 52), (166, 48), (230, 52), (278, 118), (230, 184), (166, 188), (102, 184), (54, 118)]
SEATS = {4: (1, 3, 5, 7), 6: (0, 1, 2, 4, 5, 6), 8: range(8)}


def table_top(x, y, width, height, radius, felt):
    return (shadow(x, y, width, height, radius, 8, 5, 0.5) + rect(x, y, width, height, radius, lit("#7A4E2C", 0.22))
            + rect(x + 9, y + 9, width - 18, height - 18, radius - 9, radial(lighter(felt, 0.1), darker(felt, 0.35), r=0.7), **pen("#2E1B0E", 2))
            + rect(x + 18, y + 18, width - 36, height - 36, max(radius - 18, 4), **pen(WHITE, 1.5, 0.14)))


def number(x, y, size=40, fill=WHITE):
    return label("tableNumberLabel", "", x - 44, y - 26, 88, 52, size, fill, 800)


def name_label(slot, x, y):
    """Wider than a seat: the names of a row share one line under it, and those at the ends keep off the next table."""
    left, width, anchor = {102: (33, 88, "end"), 166: (126, 80, "middle"), 230: (211, 88, "start"), 278: (220, 88, "middle"), 54: (24, 88, "middle")}[x]
    top = 78 if y < 60 else 210 if y > 180 else y + 24
    return label(f"name{slot}", "", left, top, width, 22, 16, WHITE, 700, anchor, visibility="hidden", data_glow="#000000 1 4")


def seat(name, x, y, scale=1):
    return use("#LobbySeat", 0, 0, name=name, transform=placed(x, y, scale))


def widgets(sheet):
    free = circle(0, 0, 29, "#223845", **pen("#8FA6B3", 2)) + line("M-9 0H9M0-9V9", GOLD, 4)
    sheet.add("LobbySeat", 64, 64, circle(0, 3, 31, BLACK, fill_opacity=0.3), group(free, data_name="emptyAvatar"),
              portrait_picture(-30, -30, 60), group(circle(0, 0, 30, **pen(GOLD, 3)), data_name="border"), hitbox(-33, -33, 66, 66),
              centred=True, sized=False, rigid=True)
    sheet.add("ShowProfileBtn", 132, 36, shadow(-66, -18, 132, 36, 18, 6, 2), use("PillGold", -66, -18, 132, 36, data_text="Ver perfil"),
              centred=True, sized=False)

    green = TABLE_COLOURS["green"]
    around = [(166, 187), (266, 122), (166, 57), (66, 122)]
    sheet.add("TableBase", 480, 230,
              frame(2, rect(-106, 94, 592, 96, 14, BLACK, fill_opacity=0.25)),
              group(frame(1, table_top(72, 58, 188, 128, 44, green)), frame(2, table_top(-90, 102, 150, 80, 32, green)), data_name="tableMc"),
              frame(1, number(166, 122), *(seat(f"avatar{i}", x, y) for i, (x, y) in enumerate(around, 1))),
              frame(2, number(-15, 142, 32), *(seat(f"avatar{i}", 34 + i * 98, 142, 1.2) for i in range(1, 5))), sized=False)

    felts = (frame(n, table_top(52, 56, 228, 124, 62, felt)) for n, felt in enumerate(TABLE_COLOURS.values(), 1))
    sheet.add("PokerTable", 320, 230, group(*felts, data_name="tableMc", data_labels=COLOUR_LABELS), number(166, 110, 36),
              group(rect(120, 132, 92, 24, 12, gilt()), label("text", "Turbo", 124, 132, 84, 24, 16, INK, 800), data_name="tableTarja", pointer_events="none"),
              *(seat(f"avatar{i}", x, y, 0.88) for i, (x, y) in enumerate(PLACES)),
              *(name_label(i, x, y) for i, (x, y) in enumerate(PLACES)), sized=False)

    sheet.add("SketchChair", 64, 64, free, group(portrait_picture(-30, -30, 60), circle(0, 0, 30, **pen(GOLD, 3)), data_name="avatar"),
              hitbox(-33, -33, 66, 66), centred=True, sized=False, rigid=True)
    # Dark, and the paper clear of the names, which are white.
    desk = shadow(52, 56, 228, 124, 20, 8, 5, 0.5) + rect(52, 56, 228, 124, 20, lit("#7A4E2C", 0.12), **pen("#2E1B0E", 3)) + \
        line("M104 138L113 104", "#DB5A8C", 6) + line("M219 104L228 138", GOLD, 6)
    for size, seats in SEATS.items():
        places = [PLACES[s] for s in seats]
        sheet.add(f"SketchTable{size}", 320, 230, group(desk, data_name="bg"),
                  group(rect(130, 99, 72, 40, 4, PAPER), number(166, 119, 30, INK), data_name="board", pointer_events="none"),
                  *(use("#SketchChair", 0, 0, name=f"chair{slot}", transform=placed(x, y, 0.88)) for slot, (x, y) in enumerate(places)),
                  *(name_label(slot, x, y) for slot, (x, y) in enumerate(places)), sized=False)


def page_bar(sheet):
    looks = [(name + suffix, colour, bool(suffix)) for name, colour in TABLE_COLOURS.items() for suffix in ("", "-selected")]
    labels = " ".join(f"{name}:{n}" for n, (name, _, _) in enumerate(looks, 1))
    for name, width, height, size in (("PageButton", 76, 52, 26), ("PageButtonSlim", 40, 40, 19)):
        faces = (frame(n, rect(0, 0, width, height, 8, lit(colour) if chosen else darker(colour, 0.35), **(pen(GOLD, 3) if chosen else {})))
                 for n, (_, colour, chosen) in enumerate(looks, 1))
        track = width - 14
        fullness = (frame(n + 2, rect(7, height - 10, track * n / 16, 4, 2, GOLD)) for n in range(1, 17))
        sheet.add(name, width, height, *faces, label("room", "", 2, 1, width - 4, height - 11, size, WHITE, 700),
                  group(rect(7, height - 10, track, 4, 2, BLACK, fill_opacity=0.4), *fullness, data_name="border", visibility="hidden"),
                  hitbox(-1, -4, width + 2, height + 8), sized=False, data_labels=labels)

    def bar(frames, width, height, button, count, step, x, y):
        arrows = (use("IconButton", left, 0, height, height, name=name, data_icon=glyph)
                  for name, left, glyph in (("back", 2, "chevron_left"), ("next", width - height - 2, "chevron_right")))
        return frame(frames, rect(0, 0, width, height, 0, RAISED, data_name="bg"), *arrows,
                     *(use(button, x + i * step, y, name=f"bt{i + 1}") for i in range(count)))

    sheet.add("SessionsBar", 960, 64, bar("1,2", 640, 64, "#PageButton", 6, 84, 72, 6), bar(3, 960, 48, "#PageButtonSlim", 20, 43, 51, 4), sized=False)


def play_button(x, y, width, height):
    return at(x, y, use("ButtonPrimary", 0, 0, width, height), label("text", "", 8, 2, width - 16, height - 8, 24, INK, 800), data_name="freeTable")


def room(sheet):
    def carpet(width, height):
        spots = (pip("ecpo"[i % 4], x, y, size * 0.6, WHITE, turn) for i, (x, y, size, turn) in enumerate(scattered(width, height, 80)))
        return rect(0, 0, width, height, 0, radial(*FLOOR, r=0.8)) + group(*spots, opacity=0.03)

    sheet.add("RoomScreenHoriz", 961, 847, frame(1, carpet(641, 847)), frame(2, carpet(961, 527)), sized=False)
    sheet.add("RoomHeader", 960, 76, frame(1, room_header(640, 76, play_button(468, 7, 160, 62))),
              frame(2, room_header(960, 52, play_button(788, 3, 160, 48))), sized=False)
    sheet.add("RoomErrorOverlay", 960, 960, *(frame(n, use("Scrim", 0, 0, w, h), use("#RoomErrorBox", (w - 560) / 2, (h - 380) / 2, name="box"))
                                               for n, (w, h) in enumerate((PORTRAIT, LANDSCAPE), 1)), sized=False)
    sheet.add("RoomErrorBox", 560, 380, use("Panel", 0, 0, 560, 380), icon("error", 280, 48, 52, RED),
              label("msg", "", 32, 84, 496, 192, 30, INK, data_wrap=""),
              at(160, 288, use("ButtonPrimary", 0, 0, 240, 68), label("text", "", 8, 2, 224, 60, 26, INK, 800), data_name="ok"), sized=False)
    plates = (frame(n, rect(0, 0, 480, 88, 16, lit(colour), **pen(GOLD, 3))) for n, colour in enumerate(TABLE_COLOURS.values(), 1))
    sheet.add("TableLimitAlert", 480, 88, shadow(0, 0, 480, 88, 16), *plates, use("CoinPile", 16, 8, 72, 72),
              label("pingoTable", "", 100, 12, 364, 64, 28, WHITE, 800), sized=False, data_labels=COLOUR_LABELS)

    semitop = at(0, 156, rect(0, 0, 640, 56, 0, BAR), use("Checkbox", 8, -4, name="onlyFreeTables"),
                 label("moreSpots", "Só mesas com lugar", 72, 4, 380, 48, 21, anchor="start"),
                 at(564, -4, frame(1, icon("view_list", 32, 32, 36)), frame(2, icon("view_module", 32, 32, 36)), hitbox(0, 0, 64, 64), data_name="changeView"),
                 data_name="semitop")

    def layout(n, size, top, alert_y):
        return frame(n, rect(0, 0, *size, 0, BAR), use("#RoomHeader", 0, top, name="top", data_frame=n),
                     use("#SessionsBar", 0, size[1] - 160, name="sessions"),
                     use("#TableLimitAlert", size[0] / 2 - 240, alert_y, name="tableLimitAlert", visibility="hidden", pointer_events="none"),
                     use("#RoomErrorOverlay", 0, 0, name="errorOverlay", data_frame=n, visibility="hidden"))

    sheet.add("RoomScreenMobile", 960, 960, layout(1, PORTRAIT, 80, 232), layout(2, LANDSCAPE, 64, 132),
              frame(1, semitop, rect(630, 192, 6, 96, 3, WHITE, data_name="scroll", opacity=0.35, pointer_events="none")), sized=False)


def level_rows(sheet):
    def row(name, width, height, columns, colours):
        """Frame 5 is a level that the player cannot afford."""
        wide = width > 640
        chip_y = height / 2

        def chip(colour):
            return circle(60, chip_y, 31, colour) + circle(60, chip_y, 26.5, stroke=WHITE, stroke_width=7, stroke_dasharray="10.4") + \
                circle(60, chip_y, 18, lighter(colour, 0.12), **pen(WHITE, 1.5, 0.6)) + pip("e", 60, chip_y, 20, WHITE)

        faces = [frame(n, card(0, 0, width, height), edge(0, 0, height, colour), rigid(60, chip_y, chip(colour)), icon("chevron_right", width - 24, chip_y, 36, "#8996A0"))
                 for n, colour in enumerate(colours, 1)]
        faces.append(frame(5, rect(0, 0, width, height, 14, "#DADED6"), rigid(60, chip_y, circle(60, chip_y, 31, "#8996A0")), icon("lock", 60, chip_y, 32)))
        left, top = (320, 12) if wide else (108, 50)
        spans = (184, 120, 156) if len(columns) == 3 else (228, 228)
        figures = (label(f"{figure}Caption", words, left + sum(spans[:i]), top, spans[i] - 8, 24, 18, SOFT_INK, 600, "start")
                   + label(figure, "", left + sum(spans[:i]), top + 24, spans[i] - 8, 32, 24, INK, 800, "start")
                   for i, (figure, words) in enumerate(columns))
        count_x, count_y = (width - 132, chip_y - 15) if wide else (width - 148, 14)
        sheet.add(name, width, height, *faces, label("type", "", 108, chip_y - 22 if wide else 8, 208 if wide else 340, 44, 27, INK, 800, "start"), *figures,
                  icon("person", count_x + 12, count_y + 15, 22, "#1D824D"), label("players", "", count_x + 26, count_y, 62, 30, 20, "#14633A", 700, "start"),
                  hitbox(0, 0, width, height), sized=False)

    bets = (("min", "Aposta mínima"), ("max", "Aposta máxima"))
    limits = (("maxBet", "Aposta máxima"), ("ceiling", "Teto"), ("minCash", "Saldo mínimo"))
    for name, columns, colours in (("RankeadaProEntry", bets, METALS), ("PokerTableTypeEntry", limits, TABLE_COLOURS.values())):
        row(name, 608, 116, columns, colours)
        row(name + "Horiz", 928, 80, columns, colours)
    sheet.add("RankeadaProHeader", 960, 76, frame(1, room_header(640, 76)), frame(2, room_header(960, 52)), sized=False)
    sheet.add("RankeadaProScreenHoriz", 960, 960,
              *(frame(n, rect(0, 0, *size, 0, SURFACE), use("#RankeadaProHeader", 0, top, name="header", data_frame=n))
                for n, size, top in ((1, PORTRAIT, 80), (2, LANDSCAPE, 64))), sized=False)


def draw():
    sheet = Sheet("lobby_rooms", 3100)
    for part in (widgets, page_bar, room, level_rows):
        part(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
