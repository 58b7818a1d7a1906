/*
 * Puts the player's own table into a room and provides the requests, stories and tracking that
 * call friends to it. The table is chosen by the room's game and takes its size and place from a
 * marker in the background. Sharing runs as a chain of callbacks: login, the profile of the
 * table's owner, the caller's post, and finally the outcome, which removes the loading screen.
 */
#include "mobile/graphics/social/network/SocialTable.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/graphics/lobby/RoomScreen.h"
#include "mobile/graphics/lobby/TableWidget.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/anim/Tween.h"

namespace kelmora::socialTable {
namespace {

using QXStringUtils::toLowerCase;

constexpr Seconds SLIDE_IN = 0.8s;
constexpr const char* NETWORK = "Facebook";
// Written in lower case, because makeTable compares them with the lowered game type.
constexpr std::array<std::string_view, 5> GAMES_FOR_TWO{"damas", "chess", "buracomano", "buracojustificadomano",
                                                        "kelburacomano"};

std::shared_ptr<TableWidget> makeTable(RoomScreen& room) {
    const auto user = QXMEUser::getInstance();
    // The table takes its number from the user's id, or 0 when there is no user or the id is not a
    // number.
    const int number = user ? QXStringUtils::parseInt(user->id).value_or(0) : 0;
    const std::string game = toLowerCase(room.getGameType());
    if (game == "sketch")
        return make<SketchTable>(number, room, true);
    // Each name occurs once in the list, so the count works as a yes or no: "chess" gets 2, a game
    // not listed gets 4.
    return make<Table>(number, room, std::ranges::count(GAMES_FOR_TWO, game) ? 2 : 4, true);
}

} // namespace

std::shared_ptr<TableWidget> place(RoomScreen& room) {
    Clip& layout = *room.background;
    Clip& marker = layout.child("table_0");
    const auto table = makeTable(room);
    table->setName("myTable");
    table->hideTableNumber();
    table->fitInto(marker.bounds());
    // Inserting at the marker's index gives the table the marker's place in the stacking order of
    // the layout.
    layout.addChildAt(table, layout.childIndex(marker));
    // Read after fitInto, since this is where the slide has to end; the table then starts one
    // LONG_SIDE further right.
    const double x = table->x();
    table->setX(x + Layout::LONG_SIDE);
    tween(*table, SLIDE_IN).x(x);
    return table;
}

std::string invitation(const std::string& gameType) {
    return tr("comePlayWithMe", tr(toLowerCase(gameType)));
}

void trackRequest(const Json& result, const std::string& recipientName) {
    ExtensionManager::getAnalytics().trackSocialEvent(NETWORK, "Game Request",
                                                      result["request"].text() + " / Name: " + recipientName);
}

void postStory(const std::string& gameType, const std::string& roomType, FacebookUtil::OutcomeCallback done) {
    const std::string game = tr(toLowerCase(gameType));
    const std::string brand = configValue("brand");
    FacebookUtil::postImgOnFeed(tr("facebookWallText", game, brand), tr("facebookWallTitle", game, brand),
                                configValue("site_url") + "images/ico_kelmora_ios_114.png",
                                FacebookUtil::feedLink(gameType, roomType), std::move(done));
}

void trackStory(const std::string& gameType, const std::string& roomType) {
    ExtensionManager::getAnalytics().trackSocialEvent(NETWORK, "Share on Feed",
                                                      FacebookUtil::feedLink(gameType, roomType));
}

// `post` receives `done` and must call it on success and on failure alike, because nothing else
// here takes the loading screen away.
void share(RoomScreen& room, std::function<void(FacebookUtil::OutcomeCallback)> post) {
    FacebookUtil::whenLoggedIn(room.own([&room, post = std::move(post)] {
        Dialogs::removeSimpleLoading();
        room.showLoading();
        const FacebookUtil::OutcomeCallback done = room.own([&room](const SocialOutcome& outcome) {
            room.removeLoading();
            if (outcome.success)
                Dialogs::showOverlay(tr("facebookWallFeedback"));
        });
        FacebookUtil::getTableOwner(room.own([post, done](const Json& profile) {
            // Without a profile the story is not posted, but `done` still has to run to remove the
            // loading screen.
            if (profile.isNull())
                done({});
            else
                post(done);
        }));
    }));
}

} // namespace kelmora::socialTable
