#include "mobile/graphics/table/TableLauncher.h"

#include "mobile/game/GameFactory.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/screen/Areas.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {
namespace {

constexpr Seconds BANNER_DELAY = 0.1s;
constexpr Seconds TABLE_DELAY = 2s;
/// A device takes a while to report its size after turning.
constexpr Seconds REMEASURE_DELAY = 2.2s;
constexpr double LOGO_X = 300;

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
    Clip& logo = banner->addChild(Screen::getGameLogoClip(game));
    // A fetched logo places itself, and a missing one has no size to scale.
    if (!dynamic_cast<AsyncImage*>(&logo) && logo.width() > 0) {
        logo.setScale(logoWidth(game) / logo.width());
        logo.setPosition(LOGO_X, (Layout::SHORT_SIDE - logo.height()) / 2);
    }
    StageBands::show(*banner, Band::Cover);
    Screen::loadingBanner = banner;
    if (const std::shared_ptr<Screen> table = GameFactory::currentGame())
        Renderer::prepare(
            *table, Matrix::scaling(Layout::stageWidth / Layout::WIDE_SIDE, Layout::stageHeight / Layout::SHORT_SIDE),
            banner->lifetime());
    after(REMEASURE_DELAY, launches().own([] {
        Layout::turnTo(Layout::isLandscape());
        if (Screen::loadingBanner)
            Layout::scaleObj(*Screen::loadingBanner);
    }));
}

/// Pushed on a screen that does not, a table would show without being the active screen.
bool leadsTo(const Screen& screen, const Screen& active) {
    return &screen == &active || (active.parentScreen() && leadsTo(screen, *active.parentScreen()));
}

/// The table needs a room list under it, for leaving it to land somewhere.
Screen& screenUnderTable(Screen* from, const std::string& gameType, const std::string& roomType) {
    Screen& active = ScreenStack::getActiveScreen();
    if (!ScreenStack::activeIs(ScreenRole::GameChoice))
        return from && leadsTo(*from, active) ? *from : active;
    Selection::selectedGameType = QXStringUtils::toLowerCase(gameType);
    const auto rooms = Areas::get().makeRoomChoice(Selection::selectedGameType);
    active.addScreen(rooms);
    Selection::selectedRoomType = roomType;
    return *rooms;
}

void pushTable(Screen& under, const std::shared_ptr<Screen>& table) {
    under.addScreen(table);
    // A message that came behind the banner waits, hidden, on its screen. The table needs the slot for its questions.
    if (Dialogs::co && !Dialogs::co->visible())
        Dialogs::co.reset();
}

} // namespace

void TableLauncher::open(Screen& from, const std::string& gameType, const std::string& playerId,
                         const Value& extraArg) {
    // Only its launch holds a table behind its banner, and it has yet to hear that it is replaced.
    const std::shared_ptr<Screen> replaced = GameFactory::currentGame();
    launches().cancelCallbacks();
    Dialogs::onCancelCo();
    ConfigScreen::removeCurrent();
    const std::string roomType = Selection::selectedRoomType;
    const std::shared_ptr<Screen> table = GameFactory::createScreen(gameType, playerId, roomType, extraArg);
    showBanner();
    after(TABLE_DELAY, launches().own([=, opener = std::weak_ptr(ref(from))] {
        guarded([&] {
            if (table && !table->isClosed())
                pushTable(screenUnderTable(opener.lock().get(), gameType, roomType), table);
            else if (!ScreenStack::isTableActive())
                Rotation::restoreAspectRatio();
        });
        Dialogs::endLoading();
        removeBanner();
        Rotation::fitActiveScreen();
    }));
}

void TableLauncher::cancel() {
    const std::shared_ptr<Screen> table = GameFactory::currentGame();
    launches().cancelCallbacks();
    removeBanner();
    if (table && !table->parentScreen())
        table->close();
}

void TableLauncher::showBanner() {
    after(BANNER_DELAY, launches().own(&drawBanner));
}

} // namespace kelmora
