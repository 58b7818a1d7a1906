"""Draws table-dialogs.svg: a table's questions, votes and bets, the level choice and the end-of-game screen."""

import random

from table_parts import *


def questions(sheet):
    sheet.add("ConfirmOverlay", STAGE_W, STAGE_H, scrim(), centred(
        600, 280, use("Panel", 0, 0, 600, 280), use("DialogSeal", 260, -40, icon="question_mark"), blank("msg", 32, 44, 536, 128, 27, INK, wrap=True),
        use("ButtonLight", 32, 184, 256, 64, "option1", "Não"), use("ButtonPrimary", 312, 184, 256, 64, "option2", "Sim")))

    def mark(fill, picture):
        return circle(28, 28, 26, fill), icon(picture, 8, 8, 40, WHITE)

    sheet.add("VoteMark", 56, 56, frame(1, *mark(GREEN, "check")), frame(2, *mark(RED, "close")), frame(3, *mark("#8FA3B0", "more_horiz")),
              data_labels=labels("yes", "no", "pending"))
    sheet.add("AnulationScreen", 686, 400, use("DialogFrame", 0, 0, 686, 400),
              label("Anular a partida", 72, 8, 542, 56, 28, name="title", data_frames="1,3"), label("Votação", 72, 8, 542, 56, 28, data_frames=2),
              label("A partida só é anulada se todos os jogadores concordarem.", 40, 88, 606, 64, 21, SLATE, 400, name="description", wrap=True),
              frame(1, icon("thumbs_up_down", 283, 160, 120, SLATE), use("ButtonLight", 64, 308, 264, 64, "no", "Não"), use("ButtonPrimary", 358, 308, 264, 64, "yes", "Sim")),
              frame("2,3", *(use("VoteMark", 63 + 72 * i, 168, name=f"result{i}") for i in range(8)), blank("timeLeft", 40, 244, 606, 36, 20, SLATE, 600)),
              frame(2, use("PanelDark", 64, 304, 558, 64, "band", visibility="hidden"), label("Aguarde o voto dos outros jogadores.", 40, 304, 606, 64, 26, INK, 800, name="response")),
              frame(3, use("ButtonDanger", 64, 308, 264, 64, "refuse", "Recusar"), use("ButtonConfirm", 358, 308, 264, 64, "accept", "Aceitar")),
              use("IconButton", 614, 4, 64, 64, "closeBtn", icon="close"))


def bets(sheet):
    rows = (("Aposta", "aposta", GOLD), ("Na mesa", "mesa", CHALK), ("Saldo", "saldo", CHALK))
    sheet.add("RankeadaProPlayerInfo", 236, 196, use("PanelDark", 0, 0, 236, 196), blank("nome", 12, 8, 212, 44, 24, weight=800), rect(16, 56, 204, 2, 1, GOLD),
              *(part for i, (words, name, fill) in enumerate(rows) for part in (
                  label(words, 16, 66 + 40 * i, 104, 40, 18, MUTED, 400, "start"), blank(name, 124, 66 + 40 * i, 96, 40, 20, fill, anchor="end"))))
    sheet.add("RankeadaProBetSlider", STAGE_W, 110, use("BottomBar", 0, 0, STAGE_W, 110),
              named("controls", use("RoundSecondary", 16, 24, 64, 64, "minusButton", icon="remove"), use("ProgressTrack", 106, 48, 331, 16),
                    named("bar", rect(0, 0, 299, 10, 0, GOLD), x=112, y=51), named("moeda", use("Coin", 0, 0, 56, 56), hitbox(-8, -12, 72, 80), x=94, y=28),
                    use("RoundSecondary", 463, 24, 64, 64, "plusButton", icon="add"), x=72),
              use("Well", 624, 24, 190, 64), label("V$", 634, 24, 44, 64, 22, MUTED), blank("betValue", 678, 24, 126, 64, 30, GOLD, 800),
              frame("enabled", use("ButtonPrimary", 838, 24, 216, 64, "betButton", "Apostar")),
              frame("waiting", blank("waitYourTurn", 830, 16, 280, 80, 20, weight=600, wrap=True)), data_labels=labels("enabled", "waiting"))
    sheet.add("RankeadaProAnswerBet", 793, 600, at(0, 44, use("DialogFrame", 0, 0, 793, 540, "title"),
              blank("desc", 32, 88, 729, 40, 22, SLATE, 600), use("PanelDark", 32, 132, 729, 68), blank("text1", 44, 132, 705, 68, 27),
              named("result", frame(1, blank("result", 0, 0, 729, 68, 30, "#45D184", 800)), frame(2, blank("result", 0, 0, 729, 68, 30, "#FF6B5E", 800)), x=32, y=132),
              use("Well", 32, 212, 729, 124, opacity=0.25),
              *(part for i in range(4) for part in (named(f"checkbox{i + 1}", use("VoteMark", 60, 0, name="mark"), x=44 + 176 * i, y=226),
                                                    blank(f"player{i + 1}", 44 + 176 * i, 288, 176, 36, 20, INK, 600))),
              use("Checkbox", 210, 342, 64, 64, "checkbox"), blank("refuseNext", 276, 342, 420, 64, 20, INK, 600, "start"),
              use("ButtonDanger", 116, 414, 264, 64, "refuseButton", "Recusar"), use("ButtonConfirm", 412, 414, 264, 64, "acceptButton", "Aceitar"),
              blank("closeWindow", 32, 490, 729, 36, 18, SLATE, 600)))


def levels(sheet):
    cards = (("easy", "Fácil", "avBot9", 40), ("medium", "Médio", "avBot8", 50), ("hard", "Difícil", "avBot5", 60))
    for i, (name, words, face, prize) in enumerate(cards):
        stars = (use("Star" if k <= i else "StarEmpty", 58 + 38 * k, 186, 32, 32) for k in range(3))
        sheet.add(f"BotLevel{name.title()}", 224, 296, use("PanelRaised", 0, 0, 224, 296),
                  named("face", use(face, 0, 0, 112, 112), x=56, y=22, data_mask="0 0 112 112 16", data_rigid="56 56"),
                  use("SeatFrame", 56, 22, 112, 112, data_rigid="56 56"),
                  label(words, 8, 140, 208, 42, 28, weight=800), *stars,
                  frame("prize", use("ButtonPrimary", 24, 228, 176, 52), use("Coin", 62, 235, 34, 34), label(f"+{prize}", 100, 228, 76, 48, 26, INK, 800, "start")),
                  frame("nocoin", use("ButtonPrimary", 24, 228, 176, 52, text="JOGAR")),
                  frame("2,4", rect(0, 0, 224, 296, 12, BAR, fill_opacity=0.62), icon("lock", 76, 42, 72), label("Bloqueado", 8, 228, 208, 52, 22)),
                  hitbox(0, 0, 224, 296), data_labels=labels("prize", "locked", "nocoin", "nocoin2"))
    sheet.add("BotDificultyDialog", STAGE_W, STAGE_H, scrim("overlay"), centred(
        784, 520, named("bg", *(frame(i + 1, use("DialogFrameDark", 0, 0, 784, tall, text="Escolha a dificuldade")) for i, tall in enumerate((484, 520))),
                        blank("loginToRecive", 32, 462, 720, 44, 20, GOLD, 600, data_frames=2)),
        label("Vença os robôs para ganhar moedas e liberar o próximo nível.", 32, 88, 720, 52, 21, MUTED, 400, name="desc", wrap=True),
        *(use(f"BotLevel{name.title()}", 32 + 248 * i, 156, name=name) for i, (name, *_) in enumerate(cards)),
        use("IconButton", 712, 4, 64, 64, "close", icon="close")))
    sheet.add("Choice2OverlayCheckBox", STAGE_W, STAGE_H, scrim(), centred(
        620, 392, use("DialogFrame", 0, 0, 620, 392, "title"), use("CoinPile", 36, 100, 112, 112), blank("desc", 172, 96, 416, 120, 24, INK, 600, "start", wrap=True),
        use("Checkbox", 28, 222, 64, 64, "check"), blank("checkText", 94, 222, 480, 64, 20, SLATE, 600, "start"),
        named("checkArea", hitbox(0, 0, 420, 64), x=28, y=222), use("ButtonLight", 36, 300, 262, 64, "cancel"), use("ButtonPrimary", 322, 300, 262, 64, "confirm")))


def confetti(width):
    """Scattered on both sides of the trophy, clear of the title."""
    chance = random.Random(7)
    colours = (GOLD, "#45D184", "#FF6B5E", "#5DB2F0", CHALK)
    shapes = (lambda fill: rect(-7, -3, 14, 6, 1.5, fill), lambda fill: path(star_outline(8, 3.5), fill), lambda fill: circle(0, 0, 3.5, fill))
    cells = [(x, y) for x in range(20, width - 60, 58) for y in (12, 62, 112, 162) if abs(x + 20 - width / 2) > (170 if y < 60 else 290)]
    return "".join(at(x + chance.randrange(44), y + chance.randrange(40), chance.choice(shapes)(chance.choice(colours)),
                      turn=chance.randrange(180), opacity=round(0.95 - y / 260, 2)) for x, y in cells)


def final_screen(sheet):
    width, height = 960, 576
    sheet.add("FinalSlot", 179, 216, use("Avatar", 89.5, 56, name="avatar"),
              named("points", use("PillGold", 0, 0, 84, 36), blank("points", 6, 0, 72, 36, 22, INK, 800), x=47.5, y=90, visibility="hidden"),
              blank("nick", 12, 126, 155, 32, 21),
              named("player_rank", frame(1, path("M0 16L9 2L18 16Z", "#45D184")), frame(2, path("M0 2L9 16L18 2Z", "#FF6B5E")), x=20, y=163),
              blank("player_pos", 42, 158, 126, 28, 18, CHALK, 600, "start"), use("Coin", 48, 188, 26, 26, "coin"), blank("player_coins", 80, 186, 92, 30, 20, GOLD, 800, "start"))

    def footer(frames):
        return named("footer", rect(24, 0, width - 48, 1, 0, CHALK, fill_opacity=0.14), marker("logo", 28, 20, 187, 56), blank("secondsLeft", 228, 16, 244, 64, 18, MUTED, 400, wrap=True),
                     use("ButtonSecondaryIcon", 488, 16, 224, 64, "fbBtn", "Compartilhar", "share") if frames else "",
                     use("ButtonPrimary", 728, 16, 208, 64, "nextBtn", "Continuar"), y=480)

    rays = path("".join(polygon([(0, 0), polar(230, a - 7), polar(230, a + 7)]) for a in range(15, 360, 30)), radial((0, GOLD, 0.4), (1, GOLD, 0)))
    glow = circle(0, 0, 170, radial((0, GOLD, 0.4), (1, GOLD, 0)))
    couples, singles, wins = "1,2", "3,4", "1,3"

    def felt(x, across, colours):
        """A patch of table for players to stand on. The code spreads them over its room."""
        return (rect(x, 232, across, 232, 16, radial(*colours, cy=0.3, r=0.9), **pen(MAPLE, 2, 0.35))
                + rect(x + 6, 238, across - 12, 220, 11, **pen(CHALK, 1, 0.1)) + marker("room", x, 232, across, 232))

    def side(name, colours, pair_x, lone_x):
        return named(name, frame("pair", felt(pair_x, 336, colours)), frame("2,3", felt(lone_x, 256, colours)),
                     frame("left", use("SeatEmpty", lone_x + 66, 256, 125, 125, "empty_seat")), data_labels=labels("pair", "lone", "left"), data_frames=couples)

    green, blue = ("#17724A", "#0A3826"), ("#1D5C8C", "#0D2C46")
    sheet.add("FinalResultPage", width, height, use("PanelDark", 0, 0, width, height),
              rect(1, 1, width - 2, 230, 12, linear((0, "#2B4A5E", 0.9), (1, BAR, 0))),
              named("light", at(480, 62, glow, rays), confetti(width), data_mask="0 0 960 232"),
              use("Trophy", 432, 10, 96, 96, "trophy", data_frames=wins), use("MedalSilver", 436, 16, 88, 88, "trophy", data_frames="2,4"),
              label("Você venceu!", 40, 102, 880, 56, 42, GOLD, 800, name="you_win", data_frames=wins),
              label("Não foi desta vez", 40, 102, 880, 56, 40, CHALK, 800, name="you_lose", data_frames="2,4"), blank("endtime_txt", 40, 154, 880, 28, 20, MUTED, 600),
              side("ours", green, 24, 104), side("theirs", blue, 600, 600), named("everybody", felt(24, 912, green), data_frames=singles),
              label("×", 464, 316, 32, 64, 40, MUTED, data_frames=couples),
              named("score", blank("placar_txt", 0, 0, 224, 32, 20, MUTED, 600), blank("t1_points", 14, 36, 78, 64, 42, weight=800, anchor="end"),
                    blank("t2_points", 132, 36, 78, 64, 42, weight=800, anchor="start"), x=368, y=280, data_frames=couples),
              *(use("FinalSlot", 24 + 228 * i, 272, name=f"player_{i}") for i in range(4)),
              *(use("Crown", 89.5 + 228 * i, 242, 48, 48, f"player_winner_{i}", data_frames=singles) for i in range(4)),
              footer(True), data_labels=labels("win_couples", "loss_couples", "win_singles", "loss_singles"))

    burst = (frame(i + 2, *(at(*polar(20 + i * 6, a), path(star_outline(11, 5), GOLD, fill_opacity=round(1 - i / 14, 2))) for a in range(0, 360, 45))) for i in range(13))
    sheet.add("FinalCreditsPage", width, height, use("PanelDark", 0, 0, width, height), frame("win", named("light", at(480, 136, glow, rays), confetti(width), data_mask="0 0 960 370")),
              label("Seu resultado", 40, 16, 880, 52, 30, weight=800), use("FinalSlot", 390.5, 80, name="player_0"),
              named("credits_panel", frame("no_coins", blank("congrats_text", 60, 20, 840, 120, 30, GOLD, 800, wrap=True)),
                    frame("gain_coins", blank("congrats_text", 60, 0, 840, 52, 30, GOLD, 800, wrap=True), use("ProgressTrack", 156, 118, 648, 24),
                          named("green_bar", rect(0, 0, 640, 16, 8, lit(GREEN)), x=160, y=122), marker("coin_end", 772, 102, 56, 56),
                          named("stars_end", *burst, x=800, y=130, data_length=15, data_stop=15), use("Coin", 132, 102, 56, 56, "coin_init"),
                          marker("coins_text_end", 740, 60, 120, 40), named("coins_text_init", blank("coins_text", 0, 0, 120, 40, 30, weight=800), x=100, y=60)),
                    y=300, data_labels=labels("no_coins", "gain_coins")),
              footer(False), data_labels=labels("win", "lose"))

    sheet.add("FinalBalloon", 164, 70, *speech(0, 164, 56, ((72, 55), (82, 70), (92, 55))))
    sheet.add("GameFinalScreen", STAGE_W, STAGE_H, scrim(), centred(
        width, height, use("FinalResultPage", name="panel", data_frames="1-4"), use("FinalCreditsPage", name="panel", data_frames=5)),
        *(use("FinalBalloon", 120 + 228 * i, 212, name=f"balloon_{i}", visibility="hidden", data_frames="1-4") for i in range(4)),
        data_labels=labels("win_couples", "loss_couples", "win_singles", "loss_singles", "rake_bar"))


def draw():
    sheet = TableSheet("table-dialogs")
    for family in (questions, bets, levels, final_screen):
        family(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
