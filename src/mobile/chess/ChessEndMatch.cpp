/*
 * Shows why a match ended, with both players' names and used time, and closes after a countdown.
 * The buttons and the end of the countdown share one finish callback.
 */
#include "mobile/chess/ChessEndMatch.h"

#include "mobile/chess/ChessClock.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::chess {

namespace {

constexpr int SECONDS_OPEN = 20;

std::string reason(const Map& info, const std::string& opponent) {
    // Without a cause the mate message gets the winner's name; a cause that has a message gets the
    // loser's. A cause without one falls back to naming the winner, or to chessEnded if there is
    // none.
    const auto cause = info.getValue("CAUSE").to<std::string>();
    const auto player = info.getValue(cause.empty() ? "WINNER" : "LOOSER").to<std::string>();
    if (!cause.empty() && !ResourceBundle::getMessages(true).has(cause)) {
        const auto winner = info.getValue("WINNER").to<std::string>();
        return winner.empty() ? tr("chessEnded") : tr("chessWon", winner);
    }
    return tr(cause.empty() ? "mate" : cause, player.empty() ? opponent : player);
}

} // namespace

ChessEndMatch::ChessEndMatch(const Value& gameInfo, const Player& south, const Player& north, const Callback<>& onDone)
    : Clip("ChessEndMatch") {
    text("cause").setText(reason(gameInfo.to<Map>(), north.nick));
    text("player1").setText(south.nick);
    text("player2").setText(north.nick);
    text("time1").setText(convertToHHMMSS(south.usedSeconds));
    text("time2").setText(convertToHHMMSS(north.usedSeconds));

    // The timer stops first, so after a tap the countdown doesn't call finish as well.
    const Callback<> finish = own([this, onDone] {
        endTimer_.stop();
        onDone();
    });
    for (const char* name : {"nextBtn", "nextLabel"})
        child<DisplayObject>(name).onTap(own([finish] { finish(); }));
    const auto countDown = [this] {
        text("willClose").setText(tr("thisWindowWillClose", SECONDS_OPEN - endTimer_.ticks()));
    };
    endTimer_.start(1s, own(countDown), SECONDS_OPEN, finish);
}

} // namespace kelmora::chess
