#!/usr/bin/env python3
"""Draws res/art/offers.svg: the coin dialogs and bonuses, the rating prompt and the news banner."""

from screen_parts import *

PORTRAIT, LANDSCAPE = (640, 1137), (1137, 640)


def day_cell(sheet):
    heaps = [[(0, 0)], [(-12, 2), (12, -2)], [(0, -9), (-18, 7), (18, 7)], [(-10, -9), (14, -9), (-22, 8), (6, 8)],
             [(-14, -9), (14, -9), (-28, 8), (28, 8), (0, 10)]]
    coins = [frame(day, *(use("Coin", x - 22, y - 22, 44, 44) for x, y in heap)) for day, heap in enumerate(heaps, 1)]
    sheet.add("DailyBonusDay", 136, 168,
              group(frame(1, rect(0, 0, 136, 152, 12, lit(RAISED, 0.08), **pen(WHITE, 1.5, 0.12))),
                    frame(2, rect(0, 0, 136, 152, 12, linear("#1F8A5B", "#0C4A31"), **pen(GOLD, 3))), data_name="bg"),
              label("day", "", 8, 4, 120, 32, 20),
              at(68, 68, *coins, data_name="coin"),
              label("value", "", 8, 102, 120, 34, 26, GOLD, 800),
              use("Crown", 48, -30, 40, 40, name="lastDay"),
              group(frame(1, use("PillGold", 8, 138, 120, 32, name="now", data_text="Hoje")),
                    frame(2, use("PillGreen", 8, 138, 120, 32, name="next", data_text="Amanhã")), data_name="today"),
              at(68, 152, circle(0, 0, 16, lit(GREEN), **pen(BAR, 3)), line("M-7 0L-2 5L7 -5", WHITE, 3.5),
                 data_name="ok", visibility="hidden"), sized=False)


def bonus_buttons(sheet):
    def thanks(x, width):
        return use("ButtonPrimary", x, 36, width, 72, name="ok") + \
            label("thanks", "Obrigado!", x + 12, 40, width - 24, 60, 26, INK, 700)

    sheet.add("DailyBonusButtons", 528, 108,
              frame(1, label("question", "Quer ganhar mais moedas?", 0, 0, 320, 32, 20, MUTED),
                    use("ButtonConfirm", 0, 36, 320, 72, name="more"),
                    label("moreTxt", "Assistir a um vídeo", 12, 40, 296, 60, 24, weight=700), thanks(336, 192)),
              frame(2, thanks(124, 280)), sized=False)


def bingo_ball(x, y, radius, colour, number, turn):
    return at(x, y, ellipse(0, radius, radius * 0.8, radius * 0.16, BLACK, fill_opacity=0.35),
              circle(0, 0, radius, radial(lighter(colour, 0.45), colour, darker(colour, 0.45), cx=0.35, cy=0.3, r=0.8)),
              at(0, 0, circle(0, 0, radius * 0.58, PAPER), lettering(number, 0, radius * 0.23, radius * 0.64, INK),
                 turn=turn))


def bingo_page(stage):
    balls = [(-192, 28, 42, BLUE, "7", -18), (192, 28, 42, "#8A4FC0", "68", 16), (-108, 8, 56, RED, "23", -10),
             (108, 8, 56, GREEN, "51", 12), (0, -8, 72, GOLD, "42", 0)]
    return dialog(stage, 576, 496, "Conheça o nosso Bingo!", rays(288, 186, 112),
                  at(288, 190, *(bingo_ball(*ball) for ball in balls)),
                  label("pitch", "Salas animadas, várias cartelas e prêmios em moedas a cada rodada.", 40, 288, 496, 88,
                        24, data_wrap=""),
                  use("ButtonSecondary", 32, 392, 248, 72, name="niceBtn"),
                  label("niceTxt", "Legal!", 44, 396, 224, 60, 26, weight=700),
                  use("ButtonPrimary", 296, 392, 248, 72, name="downloadBtn"),
                  label("downloadTxt", "Baixar", 308, 396, 224, 60, 26, INK, 700), scrim="bg")


def daily_bonus(sheet):
    def page(stage, width, height, cells):
        middle = width // 2
        days = [use("#DailyBonusDay", x, y, name=f"day{day}") for day, (x, y) in enumerate(cells, 1)]
        return dialog(stage, width, height, "Bônus diário", treasure(middle - 128, 152, 96),
                      label("won", "Hoje você ganhou", middle - 48, 96, 280, 36, 24, anchor="start"),
                      label("bonus", "", middle - 48, 128, 280, 76, 60, GOLD, 800, "start"),
                      group(*days, data_name="days"),
                      use("#DailyBonusButtons", middle - 264, height - 132, name="btns"), scrim="bg")

    stacked = [(68 + 152 * i, 240) for i in range(3)] + [(144 + 152 * i, 448) for i in range(2)]
    sheet.add("DailyBonusPopUp", 1137, 1137,
              frame(1, page(PORTRAIT, 576, 776, stacked)),
              frame(2, page(LANDSCAPE, 808, 560, [(32 + 152 * i, 240) for i in range(5)])),
              frame(3, bingo_page(PORTRAIT)), frame(4, bingo_page(LANDSCAPE)), sized=False)


def both_ways(sheet, name, draw):
    sheet.add(name, 1137, 1137, frame(1, draw(PORTRAIT)), frame(2, draw(LANDSCAPE)), sized=False)


def table_bonus(stage):
    box = dialog(stage, 560, 504, "Bônus de mesa", use("TableBlue", 0, 0, 640, 288, transform=placed(120, 112, 0.5)),
                 treasure(280, 180, 104), label("descTxt", "", 32, 272, 496, 112, 24, data_wrap=""),
                 use("ButtonPrimary", 140, 400, 280, 72, name="ok"),
                 label("playTxt", "Jogar", 152, 404, 256, 60, 26, INK, 700), scrim=None)
    return use("Scrim", 0, 0, *stage, name="scrim") + group(box, data_name="box")


def match_charge(stage):
    return dialog(stage, 560, 488, "Valor da partida", treasure(152, 160, 96),
                  label("bonus", "", 232, 116, 296, 88, 64, WHITE, 800, "start"),
                  label("desc", "", 32, 224, 496, 72, 24, data_wrap=""), use("Well", 32, 304, 496, 56),
                  label("saldo", "", 40, 304, 480, 56, 24, GOLD, 700),
                  use("ButtonPrimary", 140, 384, 280, 72, name="ok"),
                  label("pay", "", 152, 388, 256, 60, 26, INK, 700), title_name="matchValueTitle")


def conversion_notice(stage):
    return dialog(stage, 560, 432, "Novas moedas", treasure(152, 160, 96),
                  label("convertedCoins", "", 232, 116, 296, 88, 64, GOLD, 800, "start"),
                  label("txt", "Suas mesas foram convertidas em moedas. Aproveite!", 32, 224, 496, 88, 24, data_wrap=""),
                  use("ButtonPrimary", 140, 328, 280, 72, name="cool", data_text="Legal!"))


def rating(sheet):
    sheet.add("RatingStar", 96, 96, frame(1, use("StarEmpty", 4, 4, 88, 88)), frame(2, use("Star", 4, 4, 88, 88)),
              hitbox(0, 0, 96, 96), sized=False)

    def stars(stage):
        return dialog(stage, 576, 320, "", label("desc", "", 32, 96, 512, 72, 24, data_wrap=""),
                      *(use("#RatingStar", 32 + 104 * i, 184, name=f"star{i + 1}") for i in range(5)), title_name="title")

    def form(stage):
        opinion = field("opinion", 48, 116, 480, 184, 22, INK, 400, "start", data_input="", data_wrap="", data_max=1000,
                        data_valign="top", data_hint="Escreva aqui a sua opinião")
        return dialog(stage, 576, 440, "", use("FieldBox", 32, 104, 512, 208), opinion,
                      use("ButtonPrimary", 148, 336, 280, 72, name="send"), title_name="title")

    def thanks(stage):
        return dialog(stage, 576, 344, "", rays(288, 160, 84, GREEN), circle(288, 160, 48, lit(GREEN)),
                      line("M266 161L282 177L311 145", WHITE, 9), label("desc", "", 32, 232, 512, 80, 24, data_wrap=""),
                      title_name="title")

    pages = [page(stage) for stage in (PORTRAIT, LANDSCAPE) for page in (stars, form, thanks)]
    sheet.add("RatingOverlay", 1137, 1137, *(frame(i, page) for i, page in enumerate(pages, 1)), sized=False)


def news_banner(sheet):
    sheet.add("NewsThumbnail", 120, 120, rigid=True)

    def card(width, text_width, *more):
        return rect(0, 0, width, 144, 12, lit(RAISED, 0.08), **pen(GOLD, 1.5, 0.5)) + \
            rigid(72, 72, rect(12, 12, 120, 120, 8, BAR)) + use("games.svg#KelmoraMark", 32, 32, 80, 80) + \
            rect(12, 12, 120, 120, data_name="img", data_marker="") + \
            label("title", "", 148, 12, text_width, 40, 24, GOLD, 700, "start") + \
            label("desc", "", 148, 52, text_width, 80, 20, CHALK, 400, "start", data_wrap="", data_valign="top") + \
            use("IconButton", width - 64, 0, name="closeBtn", data_icon="close") + "".join(more)

    sheet.add("NewsBanner", 912, 144, frame(1, card(912, 552, use("ButtonSecondary", 716, 68, 184, 64, name="btn"))),
              frame(2, card(608, 396)), sized=False)


def main():
    sheet = Sheet("offers", 3600)
    daily_bonus(sheet)
    both_ways(sheet, "AncorageBonus", table_bonus)
    both_ways(sheet, "PayGameDialog", match_charge)
    both_ways(sheet, "TablesToCoinsConversionDialog", conversion_notice)
    rating(sheet)
    day_cell(sheet)
    bonus_buttons(sheet)
    news_banner(sheet)
    sheet.write()


if __name__ == "__main__":
    main()
