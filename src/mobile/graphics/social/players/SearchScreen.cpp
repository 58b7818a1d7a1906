/*
 * Runs the player search in one panel: setUp() wires the form, search() sends the choices to the
 * server, and onResults() moves the same clip to its results frame and builds a row for each
 * record. The choices are kept as indexes in age_, sex_ and game_, where 0 means no choice, and
 * become query values when search() runs. From a row the user goes to the player's room or table,
 * opens the player's card or sends an invitation.
 */
#include "mobile/graphics/social/players/SearchScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/HeaderPage.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/MobileRoomScreen.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/RoomRoad.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/players/FoundPlayer.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

/// The frame after each shows the results.
enum FormFrame { Portrait = 1, Landscape = 3, Wide = 5 };

constexpr Seconds SEARCH_TIMEOUT = 20s;
// Indexed by sex_, so the order must be that of the labels given to wireChoice() in setUp().
constexpr std::array SEX_CODES{int{' '}, int{'M'}, int{'F'}};
constexpr std::array TOGGLES{"online", "friends", "opponents", "partners"};

// Two columns fill row by row: index 3 stands at x 26 + 300 = 326 and y 18 + 160 = 178. In one
// column the same index stands at y 18 + 540 = 558.
Point rowPlace(int index, bool twoColumns) {
    return twoColumns ? Point{26.0 + 300 * (index % 2), 18.0 + 160 * (index / 2)} : Point{32, 18.0 + 180 * index};
}

// A player who is already at the user's last selected table, or in a running game, gets no
// invitation. The check of the room type counts only while a game screen is active.
bool canBeInvited(const FoundPlayer& player, bool offersSeat) {
    const auto* table = ScreenStack::activeAs<GameScreen>();
    return player.online && !offersSeat && !(player.seated() && player.running) &&
           !player.sitsAt(Selection::selectedGameType, RoomScreen::lastSelectedTableNumber) &&
           !(table && table->getRoomType() == "TREINO");
}

// The player must be reachable(), since value() throws when the game or the room is unknown;
// wireRowButton() checks this before it calls.
void goToPlayer(SearchScreen& search, const FoundPlayer& player) {
    const std::string game = player.gameType().value();
    const std::string room = player.roomType().value();
    if (RoomRoad::isOutsideEdition(game))
        return RoomChoiceScreen::openOtherGamesStore();
    search.dismiss();
    RoomChoiceScreen* rooms = RoomRoad::toRoomChoice(game, room);
    if (!rooms)
        return;
    auto& tables = rooms->push<MobileRoomScreen>(game, QXStringUtils::toLowerCase(room));
    if (player.hasOpenTable())
        tables.enterTableSoon(player.table);
}

} // namespace

SearchScreen::SearchScreen(bool invitePlayer)
    : Clip("SearchScreen"), invitePlayer_(invitePlayer), twoColumns_(Layout::isLandscape()) {}

void SearchScreen::setUp() {
    // The new panel is recorded before the earlier one, if it still exists, is dismissed. The weak
    // pointer does not keep a closed panel alive.
    if (const auto earlier = std::exchange(currentInstance, ref(*this)).lock())
        earlier->dismiss();
    gotoAndStop(!twoColumns_ ? Portrait : ScreenStack::isTableActive() ? Wide : Landscape);
    child("top.close").onTap(own(&SearchScreen::dismiss));
    if (twoColumns_)
        child("bg").onTap(own(&SearchScreen::dismiss));

    games_ = socialLook::labelsOf(unlockedGames());
    // The empty first entry gives the game list its "no choice" at index 0, as in the other two
    // lists, and sends an empty game to the server.
    games_.insert(games_.begin(), "");
    wireChoice("age", {"", "18-24", "25-34", "35-44", "45-54", "55-64", "65+"}, age_);
    wireChoice("sex", {" ", tr("masculine"), tr("feminine")}, sex_);
    wireChoice("game", games_, game_);
    Clip& form = child("sc");
    for (const char* name : TOGGLES) {
        Clip& toggle = form.child(name);
        toggle.onTap(own([&toggle] { toggle.gotoAndStop(toggle.currentLabel() == "on" ? "off" : "on"); }));
    }
    form.child("search").onTap(own(&SearchScreen::search));
    form.text("nick").submitted.connect(own(&SearchScreen::search));
}

void SearchScreen::wireChoice(const char* name, std::vector<std::string> labels, std::size_t& choice) {
    Clip& field = child("sc").child(name);
    // The field goes as the results come, which may be under its open list.
    const Callback<std::size_t> choose = field.own([&field, &choice, labels](std::size_t index) {
        choice = index;
        field.text("text").setText(labels.at(index));
        field.text("prompt").setVisible(index == 0);
    });
    field.onTap(own([labels, choose] { socialLook::pickFrom(labels, choose); }));
}

void SearchScreen::search() {
    const Clip& form = child("sc");
    // The age goes out as its index less one: -1 for no choice, 0 for "18-24" and 5 for "65+".
    Value::List query =
        listOf(form.text("nick").text(), static_cast<int>(age_) - 1, SEX_CODES.at(sex_), games_.at(game_));
    // The flags follow the four choices by position, so the order of TOGGLES is part of the
    // request.
    for (const char* name : TOGGLES)
        query.emplace_back(form.child(name).currentLabel() == "on");
    // Only one reply may reach onResults(), which moves one frame on each time: from the portrait
    // form at 1 a first reply leads to 2, and a second would lead to 3, the landscape form.
    request_.cancelCallbacks();
    Dialogs::showSimpleLoading(SEARCH_TIMEOUT, own(&SearchScreen::dismiss));
    askServer("getPlayersSearch", query, request_.own(this, &SearchScreen::onResults));
}

void SearchScreen::onResults(const Value& reply) {
    Dialogs::removeSimpleLoading();
    gotoAndStop(currentFrame() + 1);
    if (!reply.isList())
        return showNotice("serviceOut");
    text("top.searchTitle").setText(tr("searchResults"));
    if (reply.size() == 0)
        return showNotice("noSearchResult");

    ScrollPane& list = socialLook::addList(*this);
    for (const Value& record : reply.asList()) {
        const auto row = makeRow(FoundPlayer::parse(record.to<std::string>()));
        // The number of children before the row is added serves as its index, so the list's
        // content must hold nothing but rows.
        row->setPosition(rowPlace(list.content().numChildren(), twoColumns_));
        list.content().addChild(row);
    }
    list.update();
}

void SearchScreen::showNotice(const char* key) {
    text("noResult").setText(tr(key));
}

std::shared_ptr<Clip> SearchScreen::makeRow(const FoundPlayer& player) {
    const auto row = make<lobbyLook::NameClip>("UserSearchContainer");
    row->gotoAndStop(twoColumns_ ? 2 : 1);
    row->setName("found_" + player.nick);
    row->text("nick").setText(player.nick);
    row->text("status").setText(player.statusText());
    row->child("mark").gotoAndStop(player.online ? "online" : "offline");
    row->text("game").setText(player.game + (player.seated() ? "(" + std::to_string(player.table) + ")" : ""));
    row->text("room").setText(player.room);
    auto& avatar = row->child<Avatar>("avatar");
    avatar.loadAvatar(player.nick);
    avatar.playerName = player.nick;
    if (!twoColumns_)
        wireRowButton(row->child("button"), player);

    Clip& invite = row->child("inviteButton");
    // In two columns the row's button is not wired, so an open table does not count as an offered
    // seat and the invitation stays possible. In one column the button already leads to that
    // table.
    invite.setVisible(invitePlayer_ && canBeInvited(player, !twoColumns_ && player.hasOpenTable()));
    // The nick is copied because the player is a temporary of onResults() and is gone by the time
    // of the tap.
    invite.onTap(own([nick = player.nick] {
        QXMESharedController::getInstance().propagateMethod("MobileLoginHandler.inviteFriendToGame", nick);
    }));
    return row;
}

void SearchScreen::wireRowButton(Clip& button, const FoundPlayer& player) {
    // An online player at table 7 of a known game and room gets "play" before the game runs and
    // "goTo" while it runs. One who is offline or not reachable gets the profile instead.
    const bool leadsThere = player.online && player.reachable();
    const char* label = !leadsThere ? "showProfileUpper" : player.hasOpenTable() ? "play" : "goTo";
    button.text("text").setText(QXStringUtils::toUpperCase(tr(label)));
    button.onTap(own([this, player, leadsThere] {
        if (leadsThere)
            goToPlayer(*this, player);
        else
            ScreenStack::getActiveScreen().push<UserInteractionScreen>(player.nick);
    }));
}

} // namespace kelmora
