/*
 * Offers a bonus for one table level and, once accepted, claims it and takes the player there. The
 * popup leaves at once, so its game and level are copied into a callback owned by the app. That
 * callback uses an open ranked-pro screen of the same game or pushes a new one over the room
 * choice, then checks at intervals until the screen has its levels and no loading dialog is up.
 */
#include "mobile/graphics/bonus/AncorageBonus.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/bonus/Rewards.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomRoad.h"
#include "mobile/graphics/screen/GameResume.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

constexpr const char* CATEGORY = "ANCORAGE";
/// Time for a new ranked-pro screen to join its room.
constexpr Seconds ENTRY_DELAY = 0.4s;
constexpr Seconds CHECK_INTERVAL = 0.1s;
/// Later than this nobody expects to pay any more.
constexpr int CHECKS = Dialogs::SPINNER_TIMEOUT / CHECK_INTERVAL;

/// An interrupted game, which the screen asks for as it opens, goes first.
void enterWhenReady(RankeadaProScreen& screen, const std::string& tableType, int checks = CHECKS) {
    // Gives up when the player has moved to another screen or the checks have run out.
    if (&Screen::getActiveScreen() != &screen || checks == 0)
        return;
    if (screen.hasLevels() && !Dialogs::hasSimpleLoading()) {
        // With a stored game the checks end as well, but no room is entered.
        if (!GameResume::stored(screen.getRemoteClassName()))
            screen.enterRoom(tableType);
        return;
    }
    // Tied to the screen through own, since the lambda holds no more than a reference to it.
    after(CHECK_INTERVAL, screen.own([&screen, tableType, checks] { enterWhenReady(screen, tableType, checks - 1); }));
}

void enterLevel(const std::string& gameType, const std::string& tableType) {
    const std::string game = QXStringUtils::toLowerCase(gameType);
    // Selection holds the game in lower case here, so the name is lowered before the comparison.
    if (auto* open = Screen::activeAs<RankeadaProScreen>(); open && Selection::selectedGameType == game)
        return enterWhenReady(*open, tableType);
    RoomChoiceScreen* rooms =
        RoomRoad::toRoomChoice(game, QXStringUtils::contains(game, "poker") ? "ABONADOS" : "RANKEADAPRO");
    // Without a room choice there is nothing to push the level's screen onto.
    if (!rooms)
        return;
    auto& screen = rooms->push<RankeadaProScreen>();
    after(ENTRY_DELAY, screen.own([&screen, tableType] { enterWhenReady(screen, tableType); }));
}

} // namespace

void AncorageBonus::setUp() {
    gotoAndStop(Layout::orientationFrame());
    child("box.close").onTap(own(&AncorageBonus::removeFromParent));
    child("box.ok").onTap(own(&AncorageBonus::accept));
}

void AncorageBonus::init(const std::string& gameType, double bonus, const std::string& tableType) {
    gameType_ = gameType;
    bonus_ = bonus;
    tableType_ = tableType;
    text("box.descTxt").setText(tr("ancorageBonusDesc", bonus, tr(QXStringUtils::toLowerCase(gameType))));
}

void AncorageBonus::announce() {
    trackOffer(CATEGORY, "SHOW", " VISUALIZOU A TELA DE ANCORAGEM");
}

void AncorageBonus::accept() {
    removeFromParent();
    trackOffer(CATEGORY, "RECIVE", " SOLICITOU O BONUS DE ANCORAGEM");
    claimCoins("onAncorageBonus", {bonus_, Selection::gameOrNull(), Selection::roomOrNull()},
               appOwner().own([game = gameType_, level = tableType_] { enterLevel(game, level); }));
}

} // namespace kelmora
