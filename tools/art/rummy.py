"""Draws rummy.svg: the Cacheta and Scala 40 tables, their buttons and the tutorial."""

from motifs import pip
from table_parts import *

IN_GAME = 0.75
HIDDEN, BLIND, PLACE = dict(visibility="hidden"), dict(pointer_events="none"), dict(data_marker="")

TAKE_AND_DISCARD = "Na sua vez, compre uma carta do monte ou do lixo e depois descarte uma."
DISCARD_ONE = "Agora descarte uma carta que não serve: arraste-a até o lixo, ou toque nela e depois no lixo."

# What the tutorial says, and what it outlines on the Cacheta table.
HAND, PILES, DISCARD = (164, 450, 774, 200), (420, 218, 306, 186), (596, 232, 130, 172)
BUTTON, SORT = (936, 476, 188, 88), (936, 560, 188, 76)
CACHETA_PAGES = (
    ("Vamos aprender! Você tem 9 cartas, e vence a rodada quem primeiro combinar todas em trincas e sequências.", [HAND]),
    ("Trinca são três cartas do mesmo valor e de naipes diferentes, como os seus setes. Um naipe repetido pode entrar como carta extra.", [(164, 450, 284, 200)]),
    ("Sequência são três ou mais cartas seguidas do mesmo naipe, como o seu 8, 9 e 10 de ouros.", [(438, 450, 214, 200)]),
    (TAKE_AND_DISCARD, [PILES]),
    ("A carta virada sob o monte define os curingas: o valor seguinte, da mesma cor. Um curinga substitui qualquer carta.", [(322, 258, 116, 124), (742, 244, 156, 152)]),
    # The next two wait for a play.
    ("É a sua vez! Toque no monte ou no lixo para comprar, ou arraste a carta até a sua mão.", [PILES]),
    (DISCARD_ONE, [DISCARD]),
    ("As marcas coloridas mostram os jogos prontos. Arraste as cartas para juntá-las, ou toque em Ordenar.", [HAND, SORT]),
    ("Quando faltar só uma carta para bater, toque em Na boa para avisar a mesa.", [BUTTON]),
    ("Com 9 ou 10 cartas combinadas, toque em Bater para vencer a rodada.", [BUTTON]),
    ("Quem está na boa pode bater com o descarte de qualquer jogador: toque na carta enquanto ela pisca. Se ela não servir, você queima!", [DISCARD]),
    ("Quando alguém bate, os outros perdem 1 ponto, ou 2 se for com 10 cartas. Quem fica sem pontos sai do jogo.", [(98, 564, 64, 64)]),
    ("Pronto, você já sabe jogar. Boa sorte!", []),
)

# The same for Scala 40.
SCALA40_HAND, SCALA40_DRAWN_HAND, SCALA40_BOARD = (204, 480, 878, 170), (204, 480, 960, 170), (206, 222, 758, 246)
SCALA40_PILES, SCALA40_DECK, SCALA40_DISCARD = (8, 400, 194, 146), (106, 400, 96, 146), (8, 400, 98, 146)
SCALA40_BUTTON, SCALA40_SORT = (962, 382, 172, 88), (966, 306, 76, 76)
SCALA40_PAGES = (
    ("Vamos aprender! Você tem 13 cartas, e vence a rodada quem primeiro ficar sem nenhuma.", [SCALA40_HAND]),
    ("Trinca são três ou quatro cartas do mesmo valor, todas de naipes diferentes.", []),
    ("Sequência são três ou mais cartas seguidas do mesmo naipe. O ás vem antes do 2 ou depois do rei.", []),
    ("Um curinga substitui qualquer carta de uma trinca ou sequência.", []),
    (TAKE_AND_DISCARD, [SCALA40_PILES]),
    # The next two wait for a play.
    ("É a sua vez! Toque no monte para comprar uma carta, ou arraste-a até a sua mão.", [SCALA40_DECK]),
    (DISCARD_ONE, [SCALA40_DISCARD]),
    ("As marcas coloridas mostram os jogos prontos. Arraste as cartas para juntá-las, ou toque nas setas para ordená-las.", [SCALA40_DRAWN_HAND, SCALA40_SORT]),
    ("Para abrir, os seus primeiros jogos devem somar pelo menos 40 pontos. As figuras valem 10, e o ás, 11, ou 1 antes do 2.", []),
    ("Este botão soma os jogos marcados. Com 40 pontos ou mais, toque nele para baixá-los.", [SCALA40_BUTTON]),
    ("Depois de abrir, baixe mais jogos ou complete os da mesa: arraste a carta até um jogo, ou toque nela e depois no jogo.", [SCALA40_BOARD]),
    ("Troque um curinga da mesa pela carta que ele substitui: arraste-a até o jogo e fique com o curinga.", [SCALA40_BOARD]),
    ("Para fechar a rodada, descarte a última carta. Os outros somam pontos, e quem chega ao limite sai do jogo. Boa sorte!", [SCALA40_DISCARD]),
)


def card_place(name, x, y, scale, turn=0):
    return use("CardSlot", name=name, transform=placed(x, y, scale, turn), **PLACE)


def slot(x, y, scale):
    return use("CardSlot", transform=placed(x, y, scale))


def popping(frames, draw):
    """`draw` on each frame, growing with a slight overshoot."""
    grown = [min(i / (frames - 1), 1) for i in range(frames)]
    return [at(0, 0, draw, scale=max(g + 0.25 * math.sin(g * math.pi), 0.05), data_frames=i + 1) for i, g in enumerate(grown)]


def suits(name, x, y, size):
    return named(name, *(frame(i + 1, pip(suit, 0, 0, size)) for i, suit in enumerate("opce")), x=x, y=y, data_labels=labels(*"opce"))


def shared(sheet):
    def turning(x):
        return [at(x, -2, use("RummySortIcon", name="arrows"), turn=i * 20, data_frames=i + 1) for i in range(10)]

    sheet.add("RummySortIcon", 40, 40, icon("swap_horiz", -20, -20, 40), centred=True)
    sheet.add("RummySortButton", 172, 64, use("ButtonSecondary", -86, -30, 172, 60), *turning(-56), label("Ordenar", -34, -31, 112, 58, 22),
              hitbox(-86, -32, 172, 64), centred=True, data_stop=10)
    sheet.add("RummySortRound", 64, 64, use("RoundSecondary", -32, -32, 64, 64), *turning(0), hitbox(-32, -32, 64, 64), centred=True, data_stop=10)
    sheet.add("OnGoodTag", 160, 56, shadow(-76, -25, 152, 50, 25, 6, 3), rect(-76, -25, 152, 50, 25, gilt(), **pen(CHALK, 2)),
              label("Na boa!", -66, -25, 132, 50, 26, INK, 800), centred=True)
    sheet.add("OnGoodBalloon", 160, 56, *popping(8, use("OnGoodTag", name="tag")), centred=True, data_stop=8)


def tutorial(sheet, symbol, pages):
    def outline(box):
        return rect(*box, 16, **pen(GOLD, 14, 0.25)) + rect(*box, 16, **pen(GOLD, 4))

    last = len(pages)
    outlines = named("outline", *(frame(i + 1, *map(outline, boxes)) for i, (_, boxes) in enumerate(pages) if boxes), data_length=last)
    sheet.add(symbol, STAGE_W, STAGE_H,
              named("background", rect(0, 0, STAGE_W, STAGE_H, 0, BLACK, fill_opacity=0.05), outlines, **BLIND),
              named("bg", use("Panel", 0, 0, 736, 136), circle(48, 68, 30, gilt()), icon("lightbulb_outline", 26, 46, 44, INK), x=200, y=76),
              *(label(words, 292, 82, 580, 94, 22, INK, 600, "start", wrap=True, data_frames=i + 1, **BLIND) for i, (words, _) in enumerate(pages)),
              label("Toque aqui para continuar", 292, 176, 580, 28, 18, "#1F6B47", 700, "start", name="btnText", data_frames="1-5,8-13", **BLIND),
              named("close", *(use("RoundSecondary", 6, 6, 52, 52, icon=sign, data_frames=frames) for sign, frames in (("arrow_forward", f"1-5,8-{last - 1}"), ("close", last))),
                    hitbox(0, 0, 64, 64), x=872, y=78))


def seats(places):
    """Seat: its first card with their scale, its avatar, its declaration and its chat balloon."""
    parts = []
    for seat, (hand, avatar, declaration, chat) in places.items():
        parts += [card_place(f"hand_{seat}", *hand), use("SeatPlace", name=f"avatar_game_{seat}", transform=placed(*avatar, IN_GAME), **PLACE),
                  use("OnGoodBalloon", *declaration, name=f"na_boa_ballon_{seat}", **HIDDEN, **BLIND), balloon(seat, *chat)]
    return parts


def cacheta(sheet):
    glints = (frame(i + 2, rect(-86 - i, -36 - i, 172 + 2 * i, 72 + 2 * i, 14 + i, **pen(GOLD, 5, 1 - i / 14))) for i in range(14))
    sheet.add("CachetaOnGoodButton", 172, 72, *glints, use("ButtonPrimary", -86, -36, 172, 72), blank("cacheta_na_boa_text", -78, -34, 156, 62, 28, INK, 800),
              hitbox(-86, -36, 172, 72), centred=True, data_length=16, data_stop=16)
    sheet.add("CachetaBallColor", 52, 52, *(frame(i + 1, circle(0, 2, 25, BLACK, fill_opacity=0.3), circle(0, 0, 24, lit(colour), **pen(CHALK, 2.5)))
                                           for i, colour in enumerate((RAISED, "#B5560F", "#B82525"))), centred=True)
    sheet.add("CachetaPointsBall", 52, 52, *popping(8, use("CachetaBallColor", name="ball_color")),
              *(blank("points", -22, -22, 44, 44, 24, weight=800, data_frames=frames, opacity=alpha) for frames, alpha in (("1-4", 0), ("5-8", 1))),
              centred=True, data_stop=8, data_labels="last_frame:8")
    jokers = named("jokers_panel", use("PanelGlass", 0, 0, 140, 136), label("Curingas", 4, 4, 132, 32, 20, GOLD),
                   *(part for i, x in ((1, 12), (2, 74)) for part in (
                       rect(x, 40, 54, 84, 7, PAPER), blank(f"joker{i}_value", x, 42, 54, 42, 34, INK, 800), suits(f"joker{i}_suit", x + 27, 101, 32))),
                   x=750, y=252, **HIDDEN, **BLIND)
    balls = {"south": (130, 596), "north": (258, 52), "west": (148, 346), "east": (989, 346)}
    sheet.add("CachetaScreen", STAGE_W, STAGE_H, named("trash_area", slot(661, 320, 0.7), **HIDDEN, **BLIND), jokers,
              card_place("deck", 500, 320, 0.62), card_place("discard", 661, 320, 0.62), card_place("vira", 404, 320, 0.62, -90),
              card_place("firstMeldCard", 335, 192, 0.52), marker("myPlayerArea", 164, 458, 774, 182),
              *(use("CachetaPointsBall", *spot, name=f"{seat}_points", **HIDDEN, **BLIND) for seat, spot in balls.items()),
              use("RummySortButton", 1030, 598, name="sort_button", **HIDDEN), use("CachetaOnGoodButton", 1030, 520, name="cacheta_na_boa", **HIDDEN),
              *seats({"south": ((245, 560, 0.85), (56, 584), (90, 510), ("", 8, 472, 160)),
                      "north": ((700, 64, 0.5), (330, 52), (330, 124), ("UpRight", 114, 106, 240)),
                      "west": ((52, 290, 0.5), (148, 276), (182, 202), ("", 124, 168)),
                      "east": ((1085, 290, 0.5), (989, 276), (955, 202), ("Right", 753, 168))}),
              widget_place("time_bank", 956, 85), strip(208.5, 394, 720), widget_place("waiting_message", 208.5, 128))


def scala40(sheet):
    sheet.add("Scala40OpenButton", 156, 72, use("ButtonPrimary", -78, -36, 156, 72), blank("txt", -68, -34, 136, 38, 24, INK, 800),
              blank("pts", -72, 2, 144, 26, 18, INK), hitbox(-78, -36, 156, 72), centred=True)
    sheet.add("Scala40Points", 76, 40, *(frame(i + 1, rect(-36, -19, 72, 38, 19, colour, **pen(CHALK, 2, 0.9 if i < 4 else 0.25)))
                                        for i, colour in enumerate(("#1A6F2D", "#1F5FA8", "#A85A00", "#B82525", BAR))),
              blank("points", -32, -19, 64, 38, 22, weight=800), centred=True)
    sheet.add("Scala40SuitChoice", 220, 140, use("PanelDark", 0, 0, 220, 132), label("Escolha o naipe", 8, 4, 204, 36, 20),
              *(named(f"suit{i}", rect(0, 0, 88, 76, 10, PAPER), suits("suit", 44, 38, 52), x=x, y=44) for i, x in ((1, 16), (2, 116))))

    def counter(back, text, x):
        return [rect(x - 28, 512, 56, 30, 15, "#1A6F2D", data_name=back, **HIDDEN, **BLIND), blank(text, x - 28, 512, 56, 30, 20, weight=800, **BLIND)]

    panels = {"south": (146, 618), "north": (274, 52), "west": (140, 196), "east": (1006, 232)}
    sheet.add("Scala40Screen", STAGE_W, STAGE_H, named("trash_area", slot(58, 468, 0.54), slot(154, 468, 0.54), **HIDDEN, **BLIND),
              named("discard_area", hitbox(10, 402, 96, 132)),
              card_place("deck", 154, 468, 0.5), card_place("discard", 58, 468, 0.5), marker("myPlayerArea", 303, 484, 834, 156),
              marker("meldsArea", 210, 100, 750, 368), card_place("firstMeldCard", 0, 0, 0.55),
              named("count_rims", *(rect(x - 28, 512, 56, 30, 15, **pen(CHALK, 4)) for x in (58, 154)), **BLIND),
              *counter("count_back", "deck_size_text", 154), *counter("count_discard_back", "discard_size_text", 58),
              named("current_player_south", use("TurnRing", transform=placed(56, 590, IN_GAME)), rect(212, 473, 912, 7, 3, BAR, fill_opacity=0.7),
                    rect(212, 473, 912, 7, 0, GOLD, data_name="bar"), **HIDDEN, **BLIND),
              *(use("Scala40Points", *spot, name=f"{seat}_points", data_frame=5, **HIDDEN, **BLIND) for seat, spot in panels.items()),
              use("RummySortRound", 1004, 344, name="sort_button", **HIDDEN), use("Scala40OpenButton", 1048, 426, name="scala40_open", **HIDDEN),
              *seats({"south": ((277, 577, 0.76), (56, 590), (290, 444), ("West", 106, 544, 104, 54)),
                      "north": ((915, 48, 0.36), (358, 52), (480, 52), ("West", 410, 24, 150)),
                      "west": ((44, 190, 0.4), (140, 132), (140, 60), ("", 56, 22, 176)),
                      "east": ((1093, 262, 0.4), (1006, 166), (884, 166), ("East", 754, 138, 200))}),
              use("Scala40SuitChoice", 0, 340, name="suitChoiceAnime", **HIDDEN),
              achievement_place(1046, 308), widget_place("time_bank", 109, 232), strip(224, 404, 720), widget_place("waiting_message", 208.5, 128))


def draw():
    sheet = TableSheet("rummy")
    shared(sheet)
    tutorial(sheet, "TutorialCacheta", CACHETA_PAGES)
    cacheta(sheet)
    tutorial(sheet, "TutorialScala40", SCALA40_PAGES)
    scala40(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
