/*
 * Runs the waiting room of a tournament: the countdown to the start, the number of people, the
 * bonus that goes with it, and the reminder button. `init` fills these from what the client knows
 * and asks the server for the rest, and later calls refresh them. When a call about a round
 * arrives, the screen switches to the round screen and repeats the call there, so that its data is
 * not lost.
 */
#include "mobile/tournament/TournamentPreScreen.h"

#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/tournament/TournamentChoiceScreen.h"
#include "mobile/tournament/TournamentRoundScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr Seconds BONUS_TIMEOUT = 6s;
constexpr double FULL_BAR_HEIGHT = 216;
constexpr int FULL_BAR_PLAYERS = 300;

} // namespace

void TournamentPreScreen::registerCalls(CallTable& calls) {
    TournamentRoomScreen::registerCalls(calls);
    calls.add("onNextTournamentStarts", [this](const std::string& time) { clock_.set(time); });
    calls.add("updateUsersCount", [this](int usersCount, int bonus) {
        showPeople(usersCount);
        showBonus(bonus);
    });

    // Registers a call that the round screen is to answer. It is invoked again under the same name
    // with the same arguments, and the round screen's answer is returned. With `onlyWhenFree`, a
    // call that comes while a table covers this screen or its message box is open is dropped with
    // an empty answer, and no switch happens.
    const auto handOver = [this, &calls](const char* name, bool onlyWhenFree) {
        calls.addVariadic(name, [this, name, onlyWhenFree](const Value::List& args) {
            return onlyWhenFree && !isFreeToAsk() ? Value() : switchToRound()->invoke(name, args);
        });
    };
    // These switch at once, even from under a table. The round screen ignores
    // `initTournamentRound`, so for that one the switch is the whole effect.
    for (const char* name : {"initTournamentRound", "setTimeRemainingRound", "setTimeNextRound", "setTimeEndTournament",
                             "showWarningTournamentBye", "showWarningGameEnded"})
        handOver(name, false);
    for (const char* name :
         {"showEnterQueueDialog", "setCurrentRound", "updateResults", "updateRoundGame", "showWarningNotInTournament"})
        handOver(name, true);
}

void TournamentPreScreen::setUp() {
    // Connected here and not in `init`, which runs again when the orientation has changed and
    // would connect a second time.
    clock_.changed.connect(own(&TournamentPreScreen::showTime));
}

void TournamentPreScreen::init() {
    wireButtons(openRoom("TournamentPreScreenBg", true).child("sc"));
    showTime();
    // The count known from the choice screen serves until `updateUsersCount` brings a newer one,
    // and the bonus is asked for that same count.
    const int people = TournamentChoiceScreen::getPlayersOnline(selectedLevel);
    showPeople(people);

    const std::string& game = Selection::selectedGameType;
    if (const auto user = QXMEUser::getInstance())
        propagateMethod("initRoom",
                        {user->alias, user->avatar, QXStringUtils::toUpperCase(game), "torneio", selectedLevel});
    // The button starts out as not subscribed, so just a positive answer needs to change anything.
    propagateMethod("checkIfSubscribed", {game, selectedLevel, selectedHour_}, own([this](const Value& subscribed) {
                        if (subscribed.toBool())
                            showSubscribed(true);
                    }));
    // The loading sign goes when a bonus arrives, when the request fails or when the screen
    // closes; the timeout is for an answer that never comes.
    showSimpleLoading(BONUS_TIMEOUT);
    propagateMethod("getTournamentBonus", {game, people}, own([this](const Value& bonus) { showBonus(bonus.toInt()); }),
                    own(&removeSimpleLoading));
}

void TournamentPreScreen::deInit() {
    // A tick writes into the layout, so the clock stops before the base class closes the screen.
    clock_.stop();
    removeSimpleLoading();
    TournamentRoomScreen::deInit();
}

void TournamentPreScreen::wireButtons(Clip& content) {
    showSubscribed(false);
    wireInviteButton(background->child(isLandscape() ? "header.invitePlayer" : "sc.invitePlayer"));
    content.child("inviteFb").onTap(own(&TournamentPreScreen::inviteFriends));
    for (const char* name : {"inviteFb", "inviteText"})
        content.child<DisplayObject>(name).setVisible(FacebookUtil::facebookID.has_value());
    addButtonFeedback(content);
}

void TournamentPreScreen::showTime() {
    // The time is empty until the server has sent one; it then reads as no time left.
    background->text("sc.startTime").setText(clock_.time().empty() ? tournament::NO_TIME_LEFT : clock_.time());
}

void TournamentPreScreen::showSubscribed(bool subscribed) {
    Clip& content = background->child("sc");
    content.gotoAndStop(subscribed ? 2 : 1);
    translateTexts(content);
    if (subscribed)
        return;
    // The button goes with its frame, and this is another one each time.
    Clip& remember = content.child("remember");
    remember.onTap(own(&TournamentPreScreen::subscribe));
    addFeedback(remember);
}

void TournamentPreScreen::subscribe() {
    // The change shows before the server has answered and is taken back if the request fails.
    // Success needs no further step.
    showSubscribed(true);
    askServer("subscribePlayerInTournament", {Selection::selectedGameType, selectedLevel, selectedHour_}, own([] {}),
              own([this] { showSubscribed(false); }));
}

void TournamentPreScreen::showPeople(int count) {
    Clip& thermometer = background->child("sc.termometer");
    thermometer.text("numPeople").setText(count);
    // The bar grows in proportion up to 300 people: 150 give a height of 108, and 400 stay at the
    // full 216, while the text above shows the true count.
    thermometer.child("bar").setHeight(FULL_BAR_HEIGHT * std::clamp(count, 0, FULL_BAR_PLAYERS) / FULL_BAR_PLAYERS);
}

void TournamentPreScreen::showBonus(int percent) {
    background->text("sc.termometer.bonusPercent").setText(percent);
    removeSimpleLoading();
}

void TournamentPreScreen::inviteFriends() {
    // A copy, since the selected game may have changed by the time the invitation is sent.
    const std::string game = Selection::selectedGameType;
    const auto onSent = [this, game](const Json& result) {
        // A null result ends here, with neither the thanks nor the analytics event.
        if (result.isNull())
            return;
        showNotice(tr("facebookInviteSuccess"));
        ExtensionManager::getAnalytics().trackSocialEvent("Facebook", "Tournament Game Request", game);
    };
    FacebookUtil::sendGameRequest(own(onSent), game, "torneio", false,
                                  tr("facebookInviteMessage", tr(game), selectedHour_));
}

// The switch comes first, because the handlers that the caller then invokes write into the round
// screen's layout.
std::shared_ptr<TournamentRoundScreen> TournamentPreScreen::switchToRound() {
    const auto round = make<TournamentRoundScreen>(selectedLevel);
    switchTo(round);
    return round;
}

} // namespace kelmora
