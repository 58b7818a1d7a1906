"""Draws res/art/poker.svg: the Poker table with its eight seats, chips and action bar."""

from motifs import pip
from svg import *
from table_parts import achievement_place, balloon, invitation_places, strip, widget_place

sheet = Sheet("poker", 2400)

FELTS = {"green": ("#1F8A5B", "#0C4A31"), "blue": ("#2470A8", "#103A5C"), "red": ("#A83442", "#5A1620"),
         "black": ("#3A4048", "#16191D")}
CHIPS = {1: "#E4E6DF", 5: RED, 25: GREEN, 100: "#2A2F36", 500: "#7546B8", 2000: GOLD, 10000: "#E0821A", 50000: "#2F9BD6",
         250000: "#DB5A8C", 1000000: "#12858A", 5000000: "#8A3B2A", 25000000: "#3B479E"}
FOLD, CALL, RAISE, IDLE = "#A92B2B", "#1B7A48", "#1F63A0", "#2B3D4A"
ACTIONS = {"cobriu": CALL, "aumentou": RAISE, "all_in_raise": "#A3500B", "all_in_call": "#A3500B", "small": "#4A6078",
           "big": "#4A6078", "ante": "#4A6078", "mesa": "#4A6078", "correu": FOLD, "trocou": "#7546B8"}

# The centre of each avatar, the side (-1 or 1) on which its plate lies, its bet and its dealer mark.
SEATS = {"a": ((719.5, 475), -1, (612, 422), (566, 422)),
         "b": ((46, 385), 1, (284, 362), (250, 326)), "c": ((46, 180), 1, (290, 252), (248, 222)),
         "d": ((217, 46), 1, (326, 146), (282, 140)), "e": ((496, 46), 1, (600, 146), (560, 140)),
         "f": ((920, 46), -1, (770, 146), (726, 140)),
         "g": ((1091, 180), -1, (847, 252), (889, 222)), "h": ((1091, 385), -1, (853, 362), (887, 326))}
BALLOONS = {"b": ("", 8, 286, 220), "c": ("", 8, 84, 168), "d": ("Up", 256, 82, 200), "e": ("Up", 536, 82, 168), "f": ("UpRight", 712, 82, 168),
            "g": ("Right", 961, 84, 168), "h": ("Right", 909, 286, 220)}
BOARD = {name: (568.5 + 88 * (i - 2), 314) for i, name in enumerate(["flop1", "flop2", "flop3", "turn", "river"])}


def labels(names):
    return " ".join(f"{name}:{i + 1}" for i, name in enumerate(names))


def use(symbol, name, x=0, y=0, scale=1, turn=0, hidden=False, **more):
    return tag("use", data_name=name, href=symbol if "#" in symbol else "#" + symbol, transform=placed(x, y, scale, turn),
               visibility="hidden" if hidden else None, **more)


def place(name, x, y, scale, turn=0):
    return use("PokerCardPlace", name, x, y, scale, turn, data_marker="")


def oval(inset, fill="none", **more):
    return rect(-490 + inset, -244 + inset, 980 - 2 * inset, 488 - 2 * inset, 244 - inset, fill, **more)


def felt(centre, edge):
    return oval(30, radial(centre, mix(centre, edge, 0.35), edge, r=0.62)) + oval(33, **pen(BLACK, 6, 0.22))


def chip(colour):
    """Seen from the side, as it lies in a pile."""
    spot = RED if colour == CHIPS[1] else WHITE
    return (ellipse(0, 4, 17, 11, darker(colour, 0.4)) + ellipse(0, 0, 17, 11, colour)
            + ellipse(0, 0, 14.5, 9, stroke=spot, stroke_width=3.4, stroke_dasharray="5.5 7")
            + ellipse(0, 0, 9, 5.4, lighter(colour, 0.2), **pen(spot, 1, 0.7)))


def slab(width, colour, pressed=False):
    sunk = 3 if pressed else 0
    return rect(0, 4, width, 62, 12, darker(colour, 0.45)) + rect(0, sunk, width, 62, 12, lit(darker(colour, 0.06 * sunk), 0.1))


def button(name, width, colour, amount=False):
    texts = ([field("texto", 8, 4, width - 16, 30, 22, WHITE), field("value", 8, 32, width - 16, 26, 20, WHITE, 600)]
             if amount else [field("texto", 8, 4, width - 16, 54, 24, WHITE)])
    sheet.add(name, width, 66, frame(1, slab(width, colour)), frame(2, slab(width, colour, True)), frame(3, slab(width, IDLE)),
              *texts, hitbox(0, 0, width, 66), sized=False, data_labels="on:1 pressed:2 off:3")


def stepper(name, sign):
    sheet.add(name, 64, 64, frame(1, circle(0, 0, 26, lit(RAISE)), line(sign, WHITE, 4)),
              frame(2, circle(0, 0, 26, IDLE), line(sign, WHITE, 4, 0.35)), hitbox(-32, -32, 64, 64), centred=True, sized=False,
              data_labels="on:1 off:2")


def face(level, colour):
    mouth = 9 - 4.5 * level
    return (circle(0, 0, 20, lit(colour)) + circle(-7, -5, 2.6, INK) + circle(7, -5, 2.6, INK)
            + line(f"M-9 {8 - mouth / 3}Q0 {8 + mouth} 9 {8 - mouth / 3}", INK, 2.6))


def seat(letter):
    """What lies under the cards, and what lies over them."""
    (x, y), side, bet, mark = SEATS[letter]
    plate = x - 194 if side < 0 else x + 26
    # The shown cards of the top corners keep clear of the plates below them.
    middle = x + (122 if letter in "df" else 72) * side
    if letter == "a":
        five = [(274 + 54 * i, 482, 0.52, 0) for i in range(5)]
        two = [(398, 480, 0.56, -4), (476, 480, 0.56, 4)]
        shown_five, shown_two, name = five, two, (539, 516, 216)
    else:
        inward = x + 4 * side
        five = [(inward + 9 * (i - 2), y + 66 + abs(i - 2), 0.21, 6 * (i - 2)) for i in range(5)]
        two = [(inward - 12, y + 72, 0.26, -6), (inward + 12, y + 72, 0.26, 6)]
        shown_five = [(middle + 36 * (i - 2), y + 86, 0.36, 0) for i in range(5)]
        shown_two = [(middle - 32, y + 86, 0.36, 0), (middle + 32, y + 86, 0.36, 0)]
        name = (middle - 108, y + 131, 216)
    amount = (bet[0] - 45, bet[1] + 15, "middle") if letter in "bcgh" else (bet[0] + 22, bet[1] - 12, "start")

    under = [place(f"{prefix}{i + 1}{letter}", *spot) for prefix, spots in
             (("card", five), ("cardt", two), ("show", shown_five), ("showt", shown_two)) for i, spot in enumerate(spots)]
    under += [use("PokerCoin", f"coin_bet_{letter}", *bet, hidden=True),
              field(f"bet_value_{letter}", amount[0], amount[1], 90, 26, 20, CHALK, anchor=amount[2], visibility="hidden"),
              use("PokerDealerMark", f"dealer_button_{letter}", *mark, hidden=True)]
    over = [] if letter == "a" else [use("PokerEmptyChair", f"empty_chair_{letter}", x, y)]
    over += [use("PokerHalo", f"avatar_back_{letter}", x, y, hidden=True),
             use("PokerPlate", f"hand_{letter}", plate, y - 40, hidden=True, pointer_events="none"),
             use("PokerTimer", f"current_{letter}", plate + 34, y + 38, hidden=True),
             use("table.svg#SeatPlace", f"avatar_show_{letter}", x, y, 0.75, data_marker="")]
    away = {"a": (x, 700), "b": (-60, y), "c": (-60, y), "g": (1197, y), "h": (1197, y)}.get(letter, (x, -60))
    over += [use("table.svg#SeatPlace", f"avatar_hide_{letter}2", *away, 0.75, data_marker=""),
             use("table.svg#Avatar", f"avatar_hide_{letter}", *away, 0.75, hidden=True, data_frame="poker"),
             use("PokerHandName", f"show_game_{letter}", *name[:2], hidden=True)]
    return under, over


sheet.add("PokerFelt", 1000, 520, shadow(-490, -244, 980, 488, 244, 18, 8, 0.5), oval(0, linear("#7A5030", WALNUT, "#3E2614")),
          oval(5, **pen(WHITE, 2, 0.12)), oval(28, **pen(MAPLE, 3, 0.8)),
          *(frame(i + 1, felt(*colours)) for i, colours in enumerate(FELTS.values())), oval(62, **pen(WHITE, 2, 0.1)),
          centred=True, sized=False, data_labels=labels(FELTS))
sheet.add("PokerDecoration", 1137, 640,
          frame(1, *(rect(x - 40, y - 56, 80, 112, 7, BLACK, fill_opacity=0.1, **pen(WHITE, 1.5, 0.14)) for x, y in BOARD.values())),
          frame(2, *(pip(suit, x, 278, 44, WHITE, fill_opacity=0.08) for suit, x in zip("opce", (392, 456, 681, 745)))),
          sized=False, data_labels="texas:1 draw:2")
sheet.add("PokerCardPlace", 172, 240, rect(-86, -120, 172, 240, 14, PAPER), centred=True, sized=False)
sheet.add("PokerCardVeil", 172, 240, rect(-86, -120, 172, 240, 14, BAR, fill_opacity=0.5), centred=True, sized=False)
sheet.add("PokerEmptyChair", 72, 72, rect(-34, -34, 68, 68, 12, BAR, fill_opacity=0.85, **pen(MAPLE, 2, 0.4)),
          circle(0, -9, 10, MAPLE, fill_opacity=0.35), path("M-19 22Q-19 4 0 4Q19 4 19 22Z", MAPLE, fill_opacity=0.35),
          centred=True, sized=False)
sheet.add("PokerHalo", 100, 100,
          *(frame(i + 1, *(rect(-r, -r, 2 * r, 2 * r, r - 26, colour, fill_opacity=alpha) for r, alpha in ((48, 0.15), (44, 0.3), (40, 1))))
            for i, colour in enumerate((GOLD, "#7CF0A8"))), centred=True, sized=False, data_labels="turn:1 winner:2")
sheet.add("PokerTimer", 104, 12, rect(-2, -2, 104, 12, 6, BAR), rect(0, 0, 100, 8, 4, GOLD, data_name="bar"), sized=False)
sheet.add("PokerActionLabel", 140, 28,
          *(frame(i + 1, rect(-66, -15, 132, 28, 14, colour, **pen(WHITE, 1, 0.35))) for i, colour in enumerate(ACTIONS.values())),
          field("texto", -60, -15, 120, 28, 18, WHITE), centred=True, sized=False, data_labels=labels(ACTIONS))
sheet.add("PokerPlate", 168, 110,
          group(*(frame(i + 1, rect(14, 9, 140, 62, 12, fill, **pen(edge, width)))
                  for i, (fill, edge, width) in enumerate(((BAR, "#41566A", 1.5), (RAISED, GOLD, 3), ("#12512F", "#7CF0A8", 3)))),
                data_name="background", data_labels="off:1 on:2 showdown:3"),
          field("nick", 24, 13, 122, 27, 18, CHALK, 600, "start"), field("value", 24, 39, 70, 28, 20, GOLD, anchor="start"),
          field("betValue", 94, 39, 54, 28, 18, "#9FE3BC", 600, "end"),
          frame(2, rect(14, 9, 140, 62, 12, "#10161B", fill_opacity=0.55)),
          use("PokerActionLabel", "label", 84, 93, hidden=True), sized=False, data_labels="on:1 off:2")
sheet.add("PokerHandName", 216, 28, frame(1, rect(8, 0, 200, 26, 13, BAR, **pen(WHITE, 1, 0.3))),
          frame(2, rect(8, 0, 200, 26, 13, gilt())), field("texto", 16, 0, 184, 26, 18, CHALK), sized=False,
          data_labels="shown:1 winner:2")
sheet.add("PokerDealerMark", 36, 36,
          *(frame(i + 1, circle(0, 2, 16, BLACK, fill_opacity=0.35), circle(0, 0, 16, lit(colour)), circle(0, 0, 13.5, **pen(ink, 1, 0.4)),
                  lettering(sign, 0, size * 0.36, size, ink))
            for i, (sign, size, colour, ink) in enumerate((("D", 20, PAPER, INK), ("SB", 15, BLUE, WHITE), ("BB", 15, GOLD, INK)))),
          centred=True, sized=False, rigid=True, data_labels="dealer:1 small:2 big:3")

sheet.add("PokerCoin", 36, 36, at(0, 2, chip(RED)), at(0, -3, chip(RED)), centred=True, sized=False)
sheet.add("PokerChip", 36, 36, *(frame(i + 1, chip(colour)) for i, colour in enumerate(CHIPS.values())), centred=True, sized=False,
          data_labels=labels(f"v{value}" for value in CHIPS))
sheet.add("PokerStack", 36, 48, *(use("PokerChip", f"ficha{i + 1}", 0, 8 - 5 * i) for i in range(4)), centred=True, sized=False)
sheet.add("PokerPilha", 108, 48, use("PokerStack", "pilha1"), use("PokerStack", "pilha2", 36, 0, data_frames="2,3"),
          use("PokerStack", "pilha3", -36, 0, data_frames="3"), centred=True, sized=False)
# The total takes the colour of the felt, and red does not read on black.
sheet.add("PokerTotalPot", 180, 32, *(frame(frames, rect(0, 0, 180, 32, 16, ground, **pen(MAPLE, 1, 0.4))) for frames, ground in (("1,2,4", "#05080A"), ("red", PAPER))),
          field("texto", 10, 0, 160, 32, 22, CHALK, 800), sized=False, data_labels="green:1 blue:2 red:3 black:4")

button("PokerFoldButton", 168, FOLD)
button("PokerCheckButton", 196, CALL)
button("PokerCallButton", 196, CALL, amount=True)
button("PokerRaiseButton", 196, RAISE, amount=True)
button("PokerSeeCardsButton", 196, "#4A6078")
for name, width, amount in (("PokerFoldBox", 168, False), ("PokerCallBox", 196, True)):
    sheet.add(name, width, 66, frame(1, rect(0, 1, width, 64, 12, RAISED, **pen("#5C7488", 1.5)), rect(12, 19, 28, 28, 6, BAR, **pen(CHALK, 2))),
              frame(2, rect(0, 1, width, 64, 12, RAISED, **pen(GOLD, 3)), rect(12, 19, 28, 28, 6, GOLD), line("M19 33l5 6l10-12", INK, 3.5)),
              field("texto", 48, 4, 84 if amount else width - 54, 58, 19, CHALK, anchor="start"),
              field("value1", 132, 4, 58, 58, 19, GOLD, anchor="end") if amount else "", hitbox(0, 0, width, 66), sized=False,
              data_labels="on:1 pressed:2")
stepper("PokerMinus", "M-10 0H10")
stepper("PokerPlus", "M-10 0H10M0-10V10")
sheet.add("PokerSlider", 200, 64, rect(-6, -7, 189, 14, 7, "#070C10", **pen("#41566A", 1)),
          group(rect(0, -4, 177, 8, 0, GOLD), data_name="bar"), hitbox(-18, -32, 213, 64), sized=False)
sheet.add("PokerSliderCoin", 64, 64,
          *(frame(i + 1, circle(0, 0, 19, fill), circle(0, 0, 15.5, stroke=WHITE, stroke_opacity=alpha, stroke_width=5, stroke_dasharray="7 9.2"),
                  circle(0, 0, 9, **pen(BLACK, 1.5, 0.25))) for i, (fill, alpha) in enumerate(((gilt(), 1), (IDLE, 0.2)))),
          hitbox(-22, -32, 44, 64), centred=True, sized=False, data_labels="on:1 off:2")

RISKS = {"Risco muito baixo": "#4CC785", "Risco baixo": "#A6D04A", "Risco médio": GOLD, "Risco alto": "#F08A3C",
         "Risco muito alto": "#EE6257"}
sheet.add("PokerRiskFace", 40, 40, *(frame(i + 1, face(i, colour)) for i, colour in enumerate(RISKS.values())), centred=True, sized=False)
sheet.add("PokerRisk", 340, 150, rect(0, 0, 64, 68, 12, BAR, **pen("#41566A", 1.5)), use("PokerRiskFace", "smile", 32, 27),
          group(*(frame(level + 1, *(rect(8 + 10 * i, 53, 8, 8, 2, colour if i <= level else IDLE) for i, colour in enumerate(RISKS.values())))
                  for level in range(len(RISKS))), data_name="escala"),
          group(rect(0, 0, 300, 64, 12, SURFACE), use("PokerRiskFace", "smile", 34, 32),
                *(frame(i + 1, tag("text", words, data_name=f"level{i + 1}", data_box="66 8 226 48", font_size=22, font_weight=700, fill=INK))
                  for i, words in enumerate(RISKS)), data_name="dialog", transform=placed(0, 74), visibility="hidden"), sized=False)

seats = [seat(letter) for letter in SEATS]
sheet.add("PokerScreen", 1137, 640,
          tag("use", data_name="room", href="kit.svg#Backdrop", width=1137, height=640), use("PokerFelt", "table", 568.5, 296),
          use("PokerDecoration", "table_decoration", hidden=True, pointer_events="none"),
          tag("use", data_name="kellogo", href="games.svg#KelmoraLogo", x=512, y=374, width=113, height=30, opacity=0.45, pointer_events="none"),
          field("order_label", 338, 340, 461, 54, 18, "#DDEFE2", 600, visibility="hidden"),
          place("deck", 568.5, 296, 0.21), *(place(name, x, y, 0.46) for name, (x, y) in BOARD.items()),
          use("PokerTotalPot", "total_pot", 478.5, 172, hidden=True), use("PokerPilha", "pot", 512, 228, hidden=True),
          field("pot_value", 570, 216, 116, 30, 24, "#FFD76A", 800, visibility="hidden"),
          *(part for under, _ in seats for part in under),
          group(rect(0, 0, 1, 1, data_marker="", data_name="origin"), data_name="cards"),
          rect(0, 554, 1137, 86, 0, BAR), rect(0, 554, 1137, 1.5, 0, "#41566A"),
          use("PokerFoldButton", "button_run", 12, 564), use("PokerCheckButton", "button_check", 192, 564),
          use("PokerCallButton", "button_call", 192, 564), use("PokerRaiseButton", "button_raise", 400, 564),
          use("PokerRaiseButton", "button_change", 284, 564), use("PokerSeeCardsButton", "button_see_cards", 326, 446, hidden=True),
          use("PokerFoldBox", "checkbox_run", 12, 564), use("PokerCallBox", "checkbox_call", 192, 564),
          use("PokerMinus", "button_minus", 644, 596), use("PokerPlus", "button_plus", 931, 596), use("PokerSlider", "bet_slider", 699, 596),
          use("PokerSliderCoin", "coin", 699, 596), rect(972, 570, 153, 52, 12, "#070C10", **pen("#41566A", 1)),
          tag("use", data_name="bet_cifrao", href="kit.svg#Coin", x=980, y=580, width=32, height=32),
          field("bet_field", 1016, 572, 102, 48, 26, GOLD, 800),
          *(part for _, over in seats for part in over),
          *(use("PokerDealerMark", f"button_{name}_anim", 568.5, 296, hidden=True, data_frame=role)
            for name, role in (("dealer", "dealer"), ("sb", "small"), ("bb", "big"))),
          *(balloon(letter, *place, 50) for letter, place in BALLOONS.items()), achievement_place(90, 0), widget_place("time_bank", 100, 474),
          invitation_places((60, 482, 275, 64), (802, 482, 275, 64)), strip(768, 488, 362), widget_place("waiting_message", 387.5, 94),
          use("PokerRisk", "risco", 12, 12, hidden=True), sized=False)
sheet.write()
