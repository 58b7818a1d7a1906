/*
 * Binds the names of calls to the methods that carry them out, most of them on the table itself.
 * The names are plain strings that must match what the caller sends, so a method can be renamed
 * freely but its string cannot. A value after the handler stands in for a last argument that the
 * call leaves out. The table is held by pointer or reference, so it must outlive these entries.
 */
#include "mobile/graphics/table/TableCalls.h"

#include "mobile/graphics/table/TableSeats.h"

namespace kelmora {

void registerTableCalls(CallTable& calls, GameScreen& table) {
    calls.add("setTableNumber", &table, &GameScreen::setTableNumber);
    calls.add("setTableType", &table, &GameScreen::setTableType);
    calls.add("setRankingMatchValue", &table, &GameScreen::setRankingMatchValue);

    calls.add("enterPlayer", &table, &GameScreen::enterPlayer);
    calls.add("hideHand", &table, &GameScreen::hideHand);
    calls.add("setAvatarImg", &table, &GameScreen::setAvatarImg);
    // Goes straight to the seats, with no method of the table between.
    calls.add("setFacebookId", &table.seats(), &TableSeats::setFacebookId, Value());
    calls.add("showPlayers", &table, &GameScreen::showPlayers);
    calls.add("setUserVip", &table, &GameScreen::setUserVip);

    calls.add("onSetOwner", &table, &GameScreen::onSetOwner);
    calls.add("beginConfirmation", &table, &GameScreen::beginConfirmation);
    calls.add("beginDistribution", &table, &GameScreen::beginDistribution);
    calls.add("distribute", &table, &GameScreen::distribute);
    calls.add("onPay", &table, &GameScreen::onPay, 100);
    calls.add("drawBotsButton", &table, &GameScreen::drawBotsButton);
    calls.add("hideBotsButton", &table, &GameScreen::hideBotsButton);

    calls.add("setCurrentPlayer", &table, &GameScreen::setCurrentPlayer);
    calls.add("showPlayTime", &table, &GameScreen::showPlayTime);
    calls.add("hidePlayTime", &table, &GameScreen::hidePlayTime);
    // The reply "mobileReady" goes out through a step of one second, not at once.
    calls.add("confirmSchedulePlay",
              [&table] { table.appendStep(1s, [&table] { table.propagateMethod("mobileReady"); }); });

    calls.add("setFinalScreenRankingData", &table, &GameScreen::setFinalScreenRankingData);
    calls.add("endGame", &table, &GameScreen::endGame, Value());
    calls.add("iWon", &table, &GameScreen::iWon);
    calls.add("iLost", &table, &GameScreen::iLost);

    // The wrapper takes the second argument only to drop it, as the table's method needs just the
    // text.
    calls.add(
        "anonymousMessage", [&table](const std::string& text, bool) { table.anonymousMessage(text); }, false);
    calls.add("userMessage", &table, &GameScreen::userMessage);
    calls.add(
        "errorMessage", [&table](const std::string& text, const Value&) { table.errorMessage(text); }, Value());

    calls.add("onPlayerKicked", &table, &GameScreen::onPlayerKicked, "onPlayerKicked");
    calls.add("forceClose", &table, &GameScreen::forceClose);

    // Known names that need no action on this table.
    calls.ignore({"handChanged", "initScoreboard", "onRequestRankingPolicyPlay", "rankeadaProWon", "rankeadaProLost"});
}

} // namespace kelmora
