/*
 * Opens a game table behind a loading banner. `open` creates the table at once but adds it to the
 * screens two seconds later, while the banner is drawn after a tenth of a second. The delayed
 * steps belong to one shared owner, so `cancel` can drop them together, and the banner lives in
 * `Screen::loadingBanner`, where each step looks it up afresh.
 */
#include "mobile/graphics/screen/TableLauncher.h"

#include "mobile/game/GameFactory.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/MenuTop.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/display/Stage.h"
#include "platform/net/Url.h"

#include <utility>

namespace kelmora {
namespace {

constexpr Seconds BANNER_DELAY = 0.1s;
constexpr Seconds TABLE_DELAY = 2s;
/// A device takes a while to report its size after turning.
constexpr Seconds REMEASURE_DELAY = 2.2s;
constexpr double LOGO_X = 300;
constexpr double REMOTE_LOGO_SCALE = 0.9;

/// Owns the steps of the launches in progress.
Owner& launches() {
    static auto* const owner = new Owner;
    return *owner;
}

double logoWidth(const std::string& game) {
    using QXStringUtils::contains;
    const bool narrow =
        contains(game, "truco") || contains(game, "sueca") || contains(game, "sketch") || game == "pokertexas";
    return narrow ? 354 : 360;
}

void removeBanner() {
    if (const auto banner = std::exchange(Screen::loadingBanner, nullptr))
        banner->removeFromParent();
}

void drawBanner() {
    Layout::turnTo(true);
    removeBanner();
    const std::string game = QXStringUtils::toLowerCase(Selection::selectedGameType);
    const auto banner = makeClip("GameLoading");
    banner->child("bg").setTint(Selection::gameColor(game));
    Clip& logo = banner->addChild(TableLauncher::getGameLogoClip(game));
    // A fetched logo places itself, and a missing one has no size to scale.
    if (!dynamic_cast<AsyncImage*>(&logo) && logo.width() > 0) {
        // A logo 720 wide gets 360 / 720 = 0.5, or 354 / 720 for a narrow one. The scale is set
        // before the centring, which reads the height.
        logo.setScale(logoWidth(game) / logo.width());
        logo.setPosition(LOGO_X, (Layout::SHORT_SIDE - logo.height()) / 2);
    }
    Layout::showOnStage(*banner);
    Screen::loadingBanner = banner;
    // At about 2.3 seconds after a launch this comes later than the table's step, which removes
    // the banner at 2, so the banner may be gone.
    after(REMEASURE_DELAY, launches().own([] {
        Layout::turnTo(Layout::isLandscape());
        if (Screen::loadingBanner)
            Layout::scaleObj(*Screen::loadingBanner);
    }));
}

/// Pushed on a screen that does not, a table would show without being the active screen.
bool leadsTo(const Screen& screen, const Screen& active) {
    // With the lobby, the rooms and a dialog stacked in that order, the climb starts at the dialog
    // and finds the lobby on its third comparison.
    return &screen == &active || (active.parentScreen() && leadsTo(screen, *active.parentScreen()));
}

/// The table needs a room list under it, for leaving it to land somewhere.
Screen& screenUnderTable(Screen* from, const std::string& gameType, const std::string& roomType) {
    // Away from the game choice, the opener gets the table if the active screen stands on it; a
    // null or detached opener gives way to the active screen.
    Screen& active = ScreenStack::getActiveScreen();
    if (!ScreenStack::activeAs<GameChoiceScreen>())
        return from && leadsTo(*from, active) ? *from : active;
    Selection::selectedGameType = QXStringUtils::toLowerCase(gameType);
    Screen& room = active.push<RoomChoiceScreen>(Selection::selectedGameType);
    Selection::selectedRoomType = roomType;
    return room;
}

} // namespace

void TableLauncher::open(Screen& from, const std::string& gameType, const std::string& playerId,
                         const Value& extraArg) {
    Dialogs::onCancelCo();
    MenuTop::removeConfigScreen();
    // Copied now, because the selection can change before the delayed step runs.
    const std::string roomType = Selection::selectedRoomType;
    const std::shared_ptr<Screen> table = GameFactory::createScreen(gameType, playerId, roomType, extraArg);
    showBanner();
    // The opener is held weakly, so the wait does not keep it alive; if it is gone, the active
    // screen takes its place. A table that was not created or has been closed is not added, and
    // the aspect ratio is restored unless some table is active.
    after(TABLE_DELAY, launches().own([=, opener = std::weak_ptr(ref(from))] {
        guarded([&] {
            if (table && !table->isClosed())
                screenUnderTable(opener.lock().get(), gameType, roomType).addScreen(table);
            else if (!ScreenStack::isTableActive())
                Rotation::restoreAspectRatio();
        });
        Dialogs::removeSimpleLoading();
        removeBanner();
    }));
}

void TableLauncher::cancel() {
    const std::shared_ptr<Screen> table = GameFactory::currentGame();
    // This drops the steps of all launches in progress, so that none adds the table or draws a
    // banner afterwards.
    launches().cancelCallbacks();
    removeBanner();
    // A table without a parent has not reached the screens yet and is closed here; one already
    // added stays open.
    if (table && !table->parentScreen())
        table->close();
}

void TableLauncher::showBanner() {
    after(BANNER_DELAY, launches().own(&drawBanner));
}

std::shared_ptr<Clip> TableLauncher::getGameLogoClip(const std::string& gameType) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    const std::string userLocale = ResourceBundle::getUserPreferredLocale();
    const std::string prefix = "logo_" + game;
    if (hasSymbol(prefix + userLocale))
        return makeClip(prefix + userLocale);
    // A game outside the known list gets its logo from the server at once, without trying the
    // built-in logos of the other locales below.
    if (!game.empty() && !CollectionUtils::contains(Selection::gameTypes, game)) {
        const std::string host = configValue(ServerChoice::isONLINE() ? "logo_host" : "logo_host_local");
        return make<AsyncImage>(host + "images/orbisk/game-logo/" + url::encode(game) + "-m" + userLocale + ".png",
                                REMOTE_LOGO_SCALE);
    }
    for (const std::string& locale : {ResourceBundle::currentLocale, std::string(ResourceBundle::BASE_LOCALE)})
        if (hasSymbol(prefix + locale))
            return makeClip(prefix + locale);
    return make<Clip>();
}

} // namespace kelmora
