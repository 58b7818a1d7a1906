/*
 * Builds the settings overlay: switches that store their change when tapped, and a list of rows
 * that lead elsewhere. `setUp` chooses the frame first, since the row positions, the panel size
 * and some listeners depend on it, then wires the switches and appends the rows that suit the
 * player, edition and screen. A change of language or orientation finishes after a delay under the
 * app's ownership, so it does not depend on the overlay staying on the stage.
 */
#include "mobile/graphics/component/ConfigScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/Retranslation.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

// Frames count from 1, so the tables below are indexed with the frame less one.
enum Frame { PORTRAIT = 1, LANDSCAPE, WIDE };
enum SwitchFrame { ON = 1, OFF };

constexpr Point FIRST_ROW[] = {{36, 262}, {200, 268}, {271, 268}};
/// The panel's size before any row is added.
constexpr Size PANEL[] = {{616, 270}, {608, 332}, {608, 332}};
/// The legacy table menu holds the overlay this far from the left edge of the table.
constexpr double TABLE_MENU_X = 497;
constexpr Seconds RETRANSLATION_DELAY = 0.5s;
/// A device reports its new size only once it has finished turning.
constexpr Seconds SECOND_LAYOUT_DELAY = 2.2s;

bool stored(const std::string& key) {
    return Register::getInstance().getValue(key).toBool();
}

std::string versionLabel() {
    return tr("version") + " " + Edition::getAppVersion();
}

void openPrivacyTerms() {
    SitePages::openWebViewer(configValue("site_url") + "download/term" + ResourceBundle::getUserPreferredLocale() +
                             ".jsp?app=true");
}

} // namespace

bool ConfigScreen::removeCurrent() {
    // `current` is already null when `takeOff` runs, so code that this sets off does not find the
    // same overlay again.
    return takeOff(std::exchange(current, nullptr));
}

void ConfigScreen::setUp() {
    chooseLayout();
    wireSwitches();
    addRows();
}

void ConfigScreen::chooseLayout() {
    // Only a table holds the overlay inside its own wide layout; elsewhere it is scaled as a normal one.
    const bool overTable = ScreenStack::isTableActive();
    gotoAndStop(overTable ? WIDE : Layout::orientationFrame());
    setX(overTable ? -TABLE_MENU_X : 0);
    nextRow_ = FIRST_ROW[currentFrame() - 1];
    panel_ = PANEL[currentFrame() - 1];
    // In portrait none of the listeners below is attached.
    if (currentFrame() == PORTRAIT)
        return;
    // Both buttons just emit `closed`, whereas a tap on the overlay also removes it. Nothing is
    // left to save here, as the switches store their changes on the tap.
    for (const char* button : {"close", "save"})
        child(button).onTap(own([this] { closed.emit(); }));
    child("overlay").onTap(own(&ConfigScreen::dismiss));
}

void ConfigScreen::wireSwitches() {
    // Has to come before the vibration switch takes its first position from `vibrationEnabled`.
    Feedback::loadVibrationSetting();
    // The player may be silent through the system volume, whatever is stored.
    wireSwitch("sound", "soundDisabled", !SoundMananger::enabled, [](bool on) {
        // The channel is set before the sample plays, so that the player hears the sound come
        // back.
        SoundMananger::setChannelSound(on ? 1 : 0);
        if (on)
            SoundMananger::playSound("ErrorSound");
    });
    wireSwitch("vibration", "vibrationDisabled", !Feedback::vibrationEnabled, [](bool on) {
        Feedback::vibrationEnabled = on;
        Feedback::vibrate(300ms);
    });
    wireSwitch("notifications", "notificationsDisabled", stored("notificationsDisabled"));
    wireSwitch("disconect", "notKeepConnected", stored("notKeepConnected"));
}

// The keys name the disabled state, so the stored value is the opposite of the lever. A tap on a
// lever at `OFF` moves it to `ON`, stores false and calls `apply` with true. Without `apply`, the
// change is just stored.
void ConfigScreen::wireSwitch(const std::string& name, const std::string& key, bool off,
                              std::function<void(bool)> apply) {
    Clip& lever = child(name);
    lever.gotoAndStop(off ? OFF : ON);
    lever.onTap(own([&lever, key, apply] {
        const bool on = lever.currentFrame() == OFF;
        lever.gotoAndStop(on ? ON : OFF);
        Register::getInstance().saveValueSoon(key, !on);
        if (apply)
            apply(on);
    }));
}

void ConfigScreen::addRows() {
    // One key serves as the row's name and as its translation key. The version row calls `addRow`
    // directly, because its label is joined from two parts.
    const auto row = [this](const char* key, const char* icon, PointerListener action) {
        addRow(key, icon, tr(key), std::move(action));
    };
    // The stand-in of a practice table is told that a photo takes a login.
    if (QXMEUser::getInstance())
        row("changeAvatar", "photo_camera", own([] { PhotoChange::sendPhoto(); }));
    if (!QXMEUser::isNotLogged())
        row("tableExtract", "receipt_long", own([] { SitePages::openCoinExtract(); }));
    row("privacyPolitics", "privacy_tip", own(&openPrivacyTerms));
    if (Edition::isSingle() && ResourceBundle::currentLocale != "_en_US")
        row("moreGames", "apps", own(&RateUtils::goToMoreGames));
    row("language", "language", own(&ConfigScreen::pickLanguage));
    if (ScreenStack::getActiveScreen().hasGameSettings())
        row("configGame", "tune", own([this] {
                // The overlay is off the stage before the game's settings open.
                dismiss();
                ScreenStack::getActiveScreen().openGameSettings();
            }));
    if (!ScreenStack::isTableActive())
        row("changeOrientation", "screen_rotation", own(&ConfigScreen::changeOrientation));
    addRow("version", "info", versionLabel(), {});
}

// Puts one row at `nextRow_` and grows the panel by the same step, so rows that `addRows` leaves
// out make no gap. With steps of 70 in portrait, the first two rows stand at y 262 and 332, and
// the panel grows from 270 to 410.
void ConfigScreen::addRow(const std::string& name, const std::string& icon, const std::string& label,
                          PointerListener action) {
    const bool landscape = currentFrame() != PORTRAIT;
    Clip& row = addChild(makeClip("ConfigItem"));
    row.setName(name);
    row.gotoAndStop(landscape ? "landscape" : "portrait");
    row.text("icon").setText(icon);
    row.text("msg").setText(label);
    // `action` is tested here and on the next line, before it is moved into the listener. A row
    // without one, such as the version, shows neither arrow nor hand cursor.
    row.child("arrow").setVisible(static_cast<bool>(action));
    row.setHandCursor(static_cast<bool>(action));
    row.onPress(std::move(action));
    row.setPosition(nextRow_);

    const double step = row.child("hitbox").bounds().bottom();
    nextRow_.y += step;
    panel_.height += step;
    child("bg").resize(panel_.width, panel_.height);
    // Keeps the button level with the panel's lower edge as that moves down.
    if (landscape)
        child("save").moveBy(0, step);
}

void ConfigScreen::pickLanguage() {
    const auto list = make<ComboBox>();
    for (const std::string_view label : ResourceBundle::availableLangsLabel)
        list->addItem(std::string(label), list->own([&combo = *list, self = ref(*this)](const std::string& chosen) {
            // The list does not close on a choice by itself. `self` keeps this overlay alive for
            // as long as the list may still call it.
            combo.removeFromParent();
            self->changeLanguage(chosen);
        }));
    StageBands::show(*list);
}

void ConfigScreen::changeLanguage(const std::string& label) {
    // Labels are found by their base text, so everything goes back to that first, on the covered screens too.
    Translation::translateTextsToBaseLocale(*this);
    for (Screen* screen = &ScreenStack::getActiveScreen(); screen; screen = screen->parentScreen())
        Translation::translateTextsToBaseLocale(*screen);
    if (const auto login = Areas::get().loginScreen(false))
        Translation::translateTextsToBaseLocale(*login);
    // Comes after the return to the base texts, which starts from the old language, and before the
    // retranslation, which needs the new one.
    ResourceBundle::setUserPreferredLocale(label);
    Dialogs::showSimpleLoading();

    // The app owns the call and `self` holds the overlay, so the work is completed even if the
    // overlay is closed during the half second. The screens are walked anew, as the active one may
    // have changed meanwhile.
    after(RETRANSLATION_DELAY, appOwner().own([self = ref(*this)] {
        retranslateTexts(*self);
        // This label joins a translated word with the version number, so it is built again instead
        // of being looked up.
        self->text("version.msg").setText(versionLabel());
        for (Screen* screen = &ScreenStack::getActiveScreen(); screen; screen = screen->parentScreen())
            retranslateTexts(*screen);
        ScreenStack::getActiveScreen().languageChanged();
        if (const auto login = Areas::get().loginScreen(false))
            retranslateTexts(*login);
        // Listeners run once the overlay, the screens and the login screen have their new texts.
        retranslated.emit();
        Dialogs::removeSimpleLoading();
    }));
}

void ConfigScreen::changeOrientation() {
    removeFromParent();
    Layout::isLand = !Layout::isLandscape();
    Rotation::changeOri();
    closed.emit();
    // The overlay is already off the stage, so the app owns the delayed call. If the orientation
    // is still the same after 2.2 s, the turn is applied once more, now with the size that the
    // device reports by then.
    after(SECOND_LAYOUT_DELAY, appOwner().own([chosen = Layout::isLandscape()] {
        // A table may have turned the stage since, which is not the player's choice.
        if (Layout::isLandscape() == chosen)
            Rotation::changeOri();
    }));
}

void ConfigScreen::dismiss() {
    removeFromParent();
    closed.emit();
}

} // namespace kelmora
