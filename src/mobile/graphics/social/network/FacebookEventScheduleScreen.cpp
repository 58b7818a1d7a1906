/*
 * Fills in the event form, filters the friends as the player types and posts the result as one
 * request. init() lays out the screen and then asks for the friends; the reply fills friends_, and
 * showFriends() rebuilds the rows from that list and the current search text. The picks are kept
 * in selectedFriends_, apart from the rows, so they outlast a rebuild. send() gathers the fields
 * and picks into a ScheduledGame, and the answer ends in report().
 */
#include "mobile/graphics/social/network/FacebookEventScheduleScreen.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/network/ScheduledGame.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/ScrollPane.h"
#include "platform/net/Http.h"

namespace kelmora {
namespace {

constexpr Seconds SEARCH_PAUSE = 0.5s;
constexpr std::chrono::milliseconds LEAD_TIME = 10min;
constexpr std::chrono::milliseconds GAME_LENGTH = 30min;
constexpr int HTTP_OK = 200;

// Both the name and the search text must pass through here, so that "José" and "jose" compare
// equal.
std::string searchable(const std::string& text) {
    return QXStringUtils::removeAccents(QXStringUtils::toLowerCase(text));
}

void report(const HttpResponse& response) {
    // Status 0 means that no HTTP answer came at all, so the reason is in `error`. The player sees
    // the same failure text as for a status other than 200.
    if (response.status == 0)
        QXMESharedController::log("io error: " + response.error);
    Dialogs::showOverlay(tr(response.status == HTTP_OK ? "eventCreatedWithSucess" : "eventFail"));
}

} // namespace

FacebookEventScheduleScreen::FacebookEventScheduleScreen(std::string gameType, std::string roomType)
    : gameType_(std::move(gameType)), roomType_(std::move(roomType)) {}

void FacebookEventScheduleScreen::init() {
    Screen::init();
    Clip& layout = setBackground(makeClip("FacebookEventScreen"));
    lobbyLook::placeLogo(layout, getGameLogoClip(gameType_), layout.child("logoArea").bounds());
    socialLook::addList(layout);
    fillDefaults();
    layout.child("goBack").onTap(own(&Screen::back));
    layout.child("anotherGame").onTap(own([] { goBackToScreen<GameChoiceScreen>(); }));
    layout.child("scheduleButton").onTap(own(&FacebookEventScheduleScreen::send));
    layout.text("nameSearch").changed.connect(own([this] {
        // The rows wait half a second, since a rebuild remakes the box of every match.
        searchPause_.startOnce(SEARCH_PAUSE, own(&FacebookEventScheduleScreen::showFriends));
    }));
    addButtonFeedback(layout);
    scaleObj(layout);
    // The reply uses the list and the search field, so the layout has to be in place before this
    // request.
    FacebookUtil::getFriendsOrderedByName(own([this](const Json& records) {
        friends_ = SocialFriend::listFrom(records);
        showFriends();
    }));
}

void FacebookEventScheduleScreen::fillDefaults() {
    const auto fill = [this](const char* name, std::chrono::milliseconds ahead, const char* pattern,
                             const char* allowed) {
        TextField& field = background->text(name);
        field.setText(
            formatTime(Scheduler::getInstance().wallClock() + ahead.count(), pattern, ResourceBundle::BASE_LOCALE));
        field.setAllowedCharacters(allowed);
    };
    fill("curDate", {}, "d/M/yyyy", "0-9/");
    fill("initTime", LEAD_TIME, "H:mm", "0-9:");
    // Opened at 14:05, the form proposes 14:15 as the start and 14:45 as the end, 10 + 30 minutes
    // ahead.
    fill("endTime", LEAD_TIME + GAME_LENGTH, "H:mm", "0-9:");
}

void FacebookEventScheduleScreen::showFriends() {
    auto& list = background->child<ScrollPane>("list");
    list.content().removeChildren();
    const std::string wanted = searchable(background->text("nameSearch").text());
    for (const SocialFriend& person : friends_) {
        if (!QXStringUtils::contains(searchable(person.name), wanted))
            continue;
        Clip& box = person.addBoxTo(list);
        // The box is new, so its tick is restored from the stored picks.
        box.child("check").gotoAndStop(std::ranges::count(selectedFriends_, person.id) ? "set" : "clear");
        box.onTap(own([this, &box, id = person.id] { toggleGuest(id, box); }));
    }
    // The new list may be shorter than the old scroll offset.
    list.scrollTo(0);
}

void FacebookEventScheduleScreen::toggleGuest(const std::string& id, Clip& box) {
    // Erasing doubles as the test: 0 removed means the friend was not picked yet. With picks a, b,
    // a tap on a leaves b, and another gives b, a.
    const bool picking = std::erase(selectedFriends_, id) == 0;
    if (picking)
        selectedFriends_.push_back(id);
    box.child("check").gotoAndStop(picking ? "set" : "clear");
}

void FacebookEventScheduleScreen::send() {
    // The hints of the name and the description are suggestions, and go out when nothing is typed.
    const auto typed = [this](const char* name) {
        const TextField& field = background->text(name);
        return field.text().empty() ? field.hint() : field.text();
    };
    const ScheduledGame game{gameType_,        roomType_,         typed("eventName"), typed("description"),
                             typed("curDate"), typed("initTime"), typed("endTime"),   selectedFriends_};
    if (const auto address = game.requestUrl())
        http::send({*address, HttpRequest::Method::Post}, own(&report));
}

} // namespace kelmora
