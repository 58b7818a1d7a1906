"""Draws table-menus.svg: the menus of the tables and the lobby, and the panels that they open."""

from table_parts import *

FELTS = {"green": "Green", "blue": "Blue", "red": "Red", "black": "Black"}


def modern_menu(sheet):
    pictures = {"chat": "chat", "search": "search", "config": "settings", "customise": "palette", "rules": "help_outline", "bug": "bug_report", "closeGame": "exit_to_app",
                "closeApp": "power_settings_new"}
    sheet.add("MenuModernConfigList", 405, 67, rect(24, 66, 357, 1, 0, CHALK, fill_opacity=0.1),
              named("icon", *(frame(i + 1, icon(picture, 0, 0, 44, GOLD)) for i, picture in enumerate(pictures.values())), x=24, y=11, data_labels=labels(*pictures)),
              blank("txt", 86, 0, 296, 67, 24, weight=600, anchor="start"), hitbox(0, 0, 405, 67))
    sheet.add("GameMenuModern", 405, STAGE_H, named("overlay", rect(-1142, 0, 1547, STAGE_H, 0, BLACK), visibility="hidden", opacity=0),
              rect(0, 100, 405, 540, 0, BAR, data_name="bg"), named("sc", rect(0, 0, 405, 540, 0, BAR), y=100),
              named("top", rect(0, 0, 405, 100, 0, RAISED), rect(0, 97, 405, 3, 0, GOLD), label("Menu", 28, 0, 280, 96, 32, weight=800, anchor="start"), icon("close", 332, 26, 44)),
              rect(390, 100, 6, 100, 3, MUTED, data_name="scroll"))


def top_menu(sheet):
    def option(name, picture, x, y=10, **more):
        return use("IconButton", x, y, 64, 64, name, icon=picture, **more)

    sheet.add("Symbol17", 240, 64, named("avatar", named("avatarImage", frame(1, use("AvatarDefault", 0, 0, 56, 56)), frame(2, rect(0, 0, 56, 56, 0, RAISED)), data_mask="0 0 56 56 10"),
                                         use("SeatFrame", 0, 0, 56, 56), y=4, data_rigid="28 28"),
              blank("alias", 68, 0, 140, 64, 20, anchor="start", pointer_events="none"), named("downArrow", icon("arrow_drop_down", 0, 0, 32), x=208, y=16))
    sheet.add("GameTopMenu", STAGE_W, 84, frame("2,3", use("TopBar", -1040, 0, STAGE_W, 84), option("back", "arrow_back", -1032),
              named("logo", use("KelmoraLogo", 0, 0, 210, 56), x=-956, y=14, data_length=6),
              named("profile", use("Symbol17", name="profile"), named("notification", circle(0, 0, 16, RED), blank("text", -16, -16, 32, 32, 18), hitbox(-32, -32, 64, 64), x=244, y=32), x=-690, y=10)),
              named("options", option("chat", "chat", 208, 8), frame(1, option("config", "settings", 80), option("bug", "bug_report", 12), option("search", "search", -56)),
                    x=-260, data_length=2), option("menuBtn", "menu", 24))


def slide_menu(sheet):
    rows = {"chatButtonArea": ("Chat", "chat"), "rulesButton": ("Regras", "help_outline"), "bugButton": ("Relatar problema", "bug_report"),
            "photoButton": ("Trocar foto", "photo_camera"), "tutButton": ("Tutorial", "school"), "profileButton": ("Perfil", "person"),
            "otherButton": ("Outros jogos", "apps"), "anulButton": ("Anular", "block"), "exitButton": ("Voltar", "arrow_back")}

    def column(frames, *names):
        return frame(frames, *(use("ButtonSecondaryIcon", 16, 16 + 76 * i, 288, 64, name, *rows[name]) for i, name in enumerate(names)))

    # The two buttons travel with the panel's left edge and are drawn to the left of their origins.
    sheet.add("GameMenu", 320, STAGE_H,
              named("slide", rect(0, 0, 320, STAGE_H, 0, BAR), column("1,3-5", "rulesButton", "bugButton", "photoButton", "profileButton", "otherButton", "exitButton", "anulButton"),
                    column(2, "chatButtonArea", "rulesButton", "bugButton", "photoButton", "tutButton", "profileButton", "exitButton"),
                    use("SoundIcon", 128, 552, name="soundButton", data_frames=2)),
              named("menuButton", frame(1, use("RoundSecondary", -96, 0, 64, 64, icon="menu")), frame(2, use("RoundSecondary", -96, 0, 64, 64, icon="close")), x=15, y=16),
              named("chatButton", use("RoundSecondary", -98, 0, 64, 64, icon="chat"), x=17, y=92), data_length=5)
    sheet.add("UserProfile", 560, 340, at(-280, -170, use("DialogFrame", 0, 0, 560, 340, text="Perfil"), use("IconButton", 488, 4, 64, 64, "closeBtn", icon="close"),
              use("Avatar", name="myAvatar", transform=placed(96, 160, 1.2)), blank("playerName", 180, 112, 350, 48, 28, INK, 800, "start"),
              blank("email", 180, 162, 350, 36, 20, SLATE, 400, "start"), use("ButtonLight", 32, 248, 236, 64, "logoutBtn", "Sair da conta"),
              use("ButtonPrimary", 292, 248, 236, 64, "avatarBtn", "Trocar foto")), centred=True)


def panels(sheet):
    chosen = labels("selected", "not")

    def ring(width, height):
        return frame("selected", rect(-7, -7, width + 14, height + 14, 18, **pen(GOLD, 6)), circle(width, 0, 17, GOLD), icon("check", width - 15, -15, 30, INK))

    sheet.add("FeltTile", 144, 88, named("color", *(frame(i + 1, at(0, 0, use(f"Table{felt}", 0, 0, 720, 440), scale=0.2)) for i, felt in enumerate(FELTS.values())),
                                         data_labels=labels(*FELTS)), ring(144, 88), data_labels=chosen, data_length=2)
    sheet.add("DeckTile", 96, 132, marker("naipe", 0, 0, 96, 132), ring(96, 132), hitbox(0, 0, 300, 132), data_labels=chosen, data_length=2)
    sheet.add("CustomGameOverlay", STAGE_W, STAGE_H, scrim(), dialog(
        720, 560, "Personalizar a mesa", use("IconButton", 648, 4, 64, 64, "close", icon="close"),
        label("Cor do feltro", 36, 88, 640, 36, 22, INK, anchor="start"), *(use("FeltTile", 36 + 168 * i, 140, name=f"tableColor{i + 1}") for i in range(4)),
        label("Baralho do Truco", 36, 252, 640, 36, 22, INK, anchor="start"),
        *(part for i in range(2) for part in (blank(f"card{i + 1}Text", 156 + 336 * i, 304, 196, 132, 22, SLATE, 600, "start", wrap=True), use("DeckTile", 36 + 336 * i, 304, name=f"card{i + 1}"))),
        use("ButtonPrimary", 220, 468, 280, 64, "confirmBtn", "Confirmar")))

    # Drawn just beyond the right edge of a table, from where it slides in.
    sheet.add("BugReport", 415, STAGE_H, at(STAGE_W, 0, use("DialogFrame", 0, 16, 403, 440, text="Relatar problema"), use("IconButton", 335, 20, 64, 64, "closeButton", icon="close"),
              use("FieldBox", 20, 108, 363, 240),
              blank("inputReport", 34, 118, 335, 220, 20, INK, 400, "start", wrap=True, data_input="", data_valign="top", data_hint="Conte o que aconteceu"),
              use("ButtonLight", 20, 368, 174, 64, "cancelButton", "Cancelar"), use("ButtonPrimary", 209, 368, 174, 64, "sendReportButton", "Enviar")))

    def photo_choice(frames, stage_width, stage_height):
        x, y = (stage_width - 520) / 2, (stage_height - 400) / 2
        return frame(frames, use("Scrim", 0, 0, stage_width, stage_height), at(
            x, y, use("Panel", 0, 0, 520, 400), blank("desc", 72, 24, 376, 96, 26, INK, wrap=True), use("IconButton", 452, 4, 64, 64, "close", icon="close", color=INK),
            use("ButtonPrimaryIcon", 48, 140, 424, 64, "option1", icon="photo_library"), use("ButtonSecondaryIcon", 48, 220, 424, 64, "option2", icon="photo_camera"),
            use("ButtonLight", 48, 300, 424, 64, "option4")))

    sheet.add("OverlayThreeButtons", 960, 960, photo_choice(1, 640, 960), photo_choice(2, 960, 640))


def draw():
    sheet = TableSheet("table-menus")
    for family in (modern_menu, top_menu, slide_menu, panels):
        family(sheet)
    sheet.write()


if __name__ == "__main__":
    draw()
