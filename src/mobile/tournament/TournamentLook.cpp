/*
 * Turns a level's prizes, a trophy number and a list of names or figures into texts and clip
 * frames. The functions keep no state, so the caller repeats the call when the data or the
 * language changes.
 */
#include "mobile/tournament/TournamentLook.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora::tournament {

std::string prizeText(const QXMETournamentData& level, bool withCoins) {
    std::string text = tr("tournamentVictoryBonus", level.winPoints);
    // Coins are left out when the level pays none, even if the caller asks for them.
    if (withCoins && level.winCoins > 0)
        text += " +" + std::to_string(level.winCoins) + " " + tr("coins");
    return text + "\n" + tr("tournamentCompleteBonus", level.finishPoints);
}

void showTrophy(Clip& trophy, int picture) {
    constexpr int PLAIN_CUP = 4;
    trophy.gotoAndStop(picture == 0 ? PLAIN_CUP : picture);
}

void showLines(Clip& holder, const std::vector<std::string>& lines) {
    // The frame is chosen before the texts are filled, since the second line belongs to frame 2.
    holder.gotoAndStop(lines.size() > 1 ? 2 : 1);
    holder.text("first").setText(lines.empty() ? "BYE" : lines.front());
    if (lines.size() > 1)
        holder.text("second").setText(lines[1]);
}

} // namespace kelmora::tournament
