"""Draws res/art/account.svg: the login and registration screens, their dialogs and the photo editor."""

from account_parts import button, entry, link, note
from lobby_parts import LANDSCAPE, MUTED, PORTRAIT, SOFT_INK, card, icon, scattered, spotlight
from motifs import pip
from screen_parts import label, use
from svg import *

WIDTH = 512  # of every form, whatever the orientation
TAGLINES = ("JOGOS ONLINE", "ONLINE GAMES", "JUEGOS EN LÍNEA", "ONLINE-SPIELE", "GIOCHI ONLINE", "JEUX EN LIGNE")


def hero(width, height):
    """Felt with the brand over a fan of game tiles."""
    marks = group(*(pip("ecpo"[i % 4], x, y, size, WHITE, turn) for i, (x, y, size, turn) in enumerate(scattered(width, height))),
                  opacity=0.06)
    tiles = (("chess", -2), ("domino", 2), ("buraco", -1), ("pokertexas", 1), ("truco", 0))
    fan = "".join(at(place * 76, 80 + place * place * 8, shadow(-48, -48, 96, 96, 22),
                     use(f"games.svg#emblem_{game}", -48, -48, 96, 96), turn=place * 10) for game, place in tiles)
    logo = group(use("games.svg#KelmoraLogo", -180, -150, 360, 96),
                 *(frame(n, lettering(words, 48, -26, 20, CHALK, 700)) for n, words in enumerate(TAGLINES, 1)),
                 data_name="logo", data_rigid="0 -40", pointer_events="none")
    return (rect(0, 0, width, height, 0, "#177049") + marks + spotlight(width, height)
            + at(width / 2, height / 2, rigid(0, -40, fan), logo, scale=1 if min(width, height) > 400 else 0.8))


def screen(sheet, name, *forms, long=1137):
    """Portrait frames come first, then the same in landscape."""
    frames = []
    for landscape in (False, True):
        felt = hero(long - 576, 640) if landscape else hero(640, long - 648)
        ground = (rect(long - 576, 0, 576, 640, 0, SURFACE) + rect(long - 580, 0, 4, 640, 0, GOLD) if landscape else
                  rect(0, long - 648, 640, 648, 0, SURFACE) + rect(0, long - 652, 640, 4, 0, GOLD))
        first = len(forms) * landscape + 1
        frames.append(frame(f"{first}-{first + len(forms) - 1}", felt, ground))
        frames += [frame(first + i, at(*((long - 544, 20) if landscape else (64, long - 624)), form)) for i, form in enumerate(forms)]
    sheet.add(name, long, long, *frames, use("RoundSecondary", 16, 16, name="back", data_icon="arrow_back"), sized=False)


def title(words, y=0):
    return label("title", words, 0, y, WIDTH, 56, 32, INK, 800)


def holder(name, symbol, y, **more):
    return at(0, y, entry("text", 0, 0, WIDTH, 60, **more), icon(symbol, 32, 32, 28, SOFT_INK), data_name=name)


def outside_logins(y):
    def provider(name, x, words, colour):
        return at(x, y + 44, card(0, 0, 248, 64), rigid(36, 32, circle(36, 32, 18, colour), lettering(words[0], 36, 40, 22, WHITE)),
                  rigid(144, 32, lettering(words, 144, 40, 23, INK, 700)), data_name=name)

    return (line(f"M0 {y + 16}H140M372 {y + 16}H{WIDTH}", "#C9CFC6") + label("or", "ou continue com", 148, y, 216, 32, 19, SOFT_INK)
            + provider("facebook", 0, "Facebook", BLUE) + provider("google", 264, "Google", RED))


def emblem(symbol, colour, y):
    return rigid(WIDTH / 2, y, circle(WIDTH / 2, y, 64, colour, fill_opacity=0.16), circle(WIDTH / 2, y, 50, lit(colour)), icon(symbol, WIDTH / 2, y, 56, WHITE))


def address(y):
    return (label("pageTitle", "Sua página na comunidade", 0, y, WIDTH, 28, 19, SOFT_INK)
            + label("comunityPage", "", 0, y + 28, WIDTH, 32, 21, INK, 700))


def forms(sheet):
    screen(sheet, "LoginScreenHoriz",
           title("Que bom ver você!") + holder("loginField", "person", 72) + holder("passwordField", "lock", 152, kind="password")
           + use("Checkbox", -12, 224, name="rememberPass") + label("rememberPassText", "Manter conectado", 52, 224, 210, 64, 21, INK, anchor="start")
           + link("lostPassword", "Esqueci a senha", 280, 228, 232, "end") + button("Primary", "loginButton", "Entrar", 0, 304, WIDTH)
           + outside_logins(404) + link("createProfile", "Criar conta", 96, 532, 320))
    screen(sheet, "CreateProfileScreenHoriz",
           title("Criar conta") + holder("emailField", "mail", 72) + holder("pass1Field", "lock", 152, kind="password")
           + holder("pass2Field", "lock", 232, kind="password") + button("Primary", "createProfile", "Criar", 0, 320, WIDTH)
           + outside_logins(416) + link("termsOfService", "Termos de uso", 96, 540, 320))
    screen(sheet, "AskProfileScreenHoriz",
           emblem("person", GREEN, 88) + title("Você já tem um perfil?", 168)
           + note("desc", "Com um perfil você joga online, ganha moedas e entra no ranking.", 0, 228, WIDTH, 72)
           + group(button("Primary", "dontHave", "Sou novo por aqui", 0, 332, WIDTH),
                   button("Light", "have", "Já tenho perfil", 0, 424, WIDTH), data_name="screen")
           + link("createProfile", "Criar conta com e-mail", 56, 520, 400))
    screen(sheet, "LostPasswordScreen",
           emblem("vpn_key", BLUE, 80) + title("Esqueci a senha", 156)
           + note("desc", "Diga o seu e-mail ou apelido e enviaremos as instruções para recuperar a senha.", 0, 216, WIDTH, 96)
           + holder("emailField", "person", 332) + button("Primary", "rememberPassword", "Recuperar senha", 0, 420, WIDTH)
           + link("createProfile", "Criar conta", 96, 520, 320))
    screen(sheet, "RememberPasswordOkHoriz", *(
        emblem(symbol, colour, 120) + title(heading, 208) + note("desc", words, 0, 272, WIDTH, 96)
        + button("Primary", "backButton", "Voltar", 0, 420, WIDTH) + link("createProfile", "Criar conta", 96, 520, 320)
        for symbol, colour, heading, words in (
            ("mail", GREEN, "Confira o seu e-mail", "Enviamos as instruções. Se não chegarem, olhe também a caixa de spam."),
            ("search", RED, "Conta não encontrada", "Confira o e-mail ou o apelido e tente de novo."))))
    screen(sheet, "ProfileOKScreenHoriz",
           title("Seu perfil está pronto!") + card(0, 72, WIDTH, 232) + rigid(48, 48, use("faces.svg#AvatarGuest", 0, 0), data_name="face", transform=placed(208, 96), data_mask="0 0 96 96 14")
           + use("SeatFrame", 208, 96, 96, 96, data_rigid="48 48") + group(label("text", "", 16, 200, 480, 48, 34, INK, 800), data_name="nick")
           + label("email", "", 16, 252, 480, 32, 21, SOFT_INK) + address(328)
           + button("Primary", "startPlay", "Começar a jogar", 0, 420, WIDTH) + button("Light", "changeNick", "Trocar apelido", 0, 512, WIDTH, 64))
    verdicts = (frame(n, icon(symbol, 20, 28, 28, colour), label("txt", "", 44, 0, 468, 56, 21, colour, 700, "start", data_wrap=""))
                for n, (symbol, colour) in enumerate((("check_circle", "#1B7A48"), ("cancel", "#B82E2E")), 1))
    screen(sheet, "ChangeProfileScreenHoriz",
           emblem("edit", GREEN, 72) + title("Trocar apelido", 144) + label("email", "", 0, 200, WIDTH, 32, 21, SOFT_INK)
           + holder("nick", "person", 252) + at(0, 320, *verdicts, data_name="check") + address(396)
           + button("Primary", "startPlay", "Começar a jogar", 0, 492, WIDTH), long=960)


def dialogs(sheet):
    sheet.add("ChooseNick", 495, 80, path("M0 80V12a12 12 0 0 1 12-12H483a12 12 0 0 1 12 12V80Z", RAISED),
              label("title", "Escolha a sua conta", 24, 0, 390, 80, 27, weight=700, anchor="start"), icon("close", 455, 40, 34),
              hitbox(0, 0, 495, 80), sized=False)
    origins = "KELMORA:1 OTHER:2"
    sheet.add("ChooseNickUser", 495, 135, rect(16, 134, 463, 1, 0, "#D9DDD4"),
              use("table.svg#Avatar", 72, 68, name="avatar", pointer_events="none"),
              label("nick", "", 140, 26, 270, 44, 28, INK, 700, "start"), label("email", "", 140, 72, 280, 32, 19, SOFT_INK, anchor="start"),
              group(frame(1, use("games.svg#KelmoraMark", 428, 44, 48, 48)), frame(2, icon("public", 452, 68, 44, BLUE)),
                    data_name="brand", data_labels=origins), hitbox(0, 0, 495, 135), sized=False)
    sheet.add("AskOrbiskUserDialog", 960, 960, *(
        frame(n, use("Scrim", 0, 0, *stage),
              at(stage[0] // 2 - 272, stage[1] // 2 - 150, use("DialogFrame", 0, 0, 544, 300, data_text="Você já tem um perfil?"),
                 button("Primary", "newUser", "Sou novo por aqui", 32, 104, 480), button("Light", "hasUser", "Já tenho perfil", 32, 196, 480)))
        for n, stage in enumerate((PORTRAIT, LANDSCAPE), 1)), sized=False)


def photo_editor(sheet):
    corners = "".join(line(f"M{x * 83} {y * 81}V{y * 109}H{x * 55}", GOLD, 5) for x in (-1, 1) for y in (-1, 1))
    thirds = line("M-28-109V109M28-109V109M-83-36H83M-83 36H83", WHITE, 0.6, 0.5)
    sheet.add("AvatarRect", 166, 218, rect(-83, -109, 166, 218, 0, stroke=BLACK, stroke_width=4, stroke_opacity=0.4),
              rect(-83, -109, 166, 218, 0, stroke=WHITE, stroke_width=1.5), thirds, corners, hitbox(-83, -109, 166, 218),
              centred=True, sized=False)

    def area(x, y, width, height):
        return at(x, y, rect(0, 0, width, height, 0, BLACK), use("#AvatarRect", width / 2, height / 2, name="avatarRect"),
                  data_name="image", data_mask=f"0 0 {width} {height}")

    sheet.add("PhotoScreen", 960, 960,
              frame(1, rect(0, 0, 640, 960, 0, BAR), area(0, 80, 640, 880), use("IconButton", 8, 8, name="close", data_icon="close"),
                    label("title", "Trocar foto", 84, 8, 472, 64, 30, weight=800),
                    button("Secondary", "rotateButton", "", 24, 864, 284, icon="rotate_left", colour=CHALK),
                    button("Primary", "okButton", "", 332, 864, 284, icon="check")),
              frame(2, rect(0, 0, 960, 640, 0, BAR), area(0, 0, 680, 640), use("IconButton", 888, 8, name="close", data_icon="close"),
                    label("title", "Trocar foto", 704, 96, 232, 48, 30, weight=800),
                    button("Secondary", "rotateButton", "", 704, 452, 232, icon="rotate_left", colour=CHALK),
                    button("Primary", "okButton", "", 704, 544, 232, icon="check")), sized=False)


if __name__ == "__main__":
    sheet = Sheet("account", 3600)
    forms(sheet)
    dialogs(sheet)
    photo_editor(sheet)
    sheet.write()
