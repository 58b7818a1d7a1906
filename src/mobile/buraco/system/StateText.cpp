/*
 * Writes a whole game as plain text, one labelled line or block at a time: the player on turn, the
 * discard pile, hands, mortos, counters, the melds of both teams and the scores. The same ruled
 * line opens and closes the text. The state is only read.
 */
#include "mobile/buraco/system/StateText.h"

#include <sstream>

namespace kelmora::buraco {
namespace {

constexpr std::string_view STATE_TEXT_HEADER =
    "-------------------------------- print state ------------------------------\n";

} // namespace

std::string describeGame(const BuracoState& state, bool hasBought, const std::array<std::vector<int>, 2>& handTotals) {
    std::ostringstream text;
    // Shared by the mortos and the melds; it writes a line for each container and nothing for an
    // empty list.
    const auto listCards = [&text](const char* prefix, const auto& containers) {
        for (std::size_t i = 0; i < containers.size(); ++i)
            text << prefix << "i: " << i << ", cards: " << joinCardIds(containers[i].getCards()) << '\n';
    };

    text << STATE_TEXT_HEADER << "currentPlayer, as num: " << state.currHandPos
         << ", as pos: " << seatName(state.seatAt(state.currHandPos)) << '\n'
         << "mainDeck: \n" // The undealt deck: always empty, as the deal is one step.
         << "discard: " << joinCardIds(state.discard.getCards()) << "\n--- hands ---\n";
    for (int seat = 0; seat < state.seatCount(); ++seat)
        text << "hand " << seatName(state.seatAt(seat)) << ": " << joinCardIds(state.hand(seat).getCards()) << '\n';
    text << "--- morto ---\n";
    listCards("morto, ", state.morto);
    text << "mortoCounter: " << state.mortoCounter << "\nstateComprou: " << std::boolalpha << hasBought << '\n';
    text << "--- melds NORTH ---\n";
    listCards("", state.team(Team::North).melds);
    text << "--- melds SOUTH ---\n";
    listCards("", state.team(Team::South).melds);
    // Teams are numbered from 1 but scores from 0: a first score of 250 for the second team reads
    // "T2, match, i: 0, score: 250".
    for (std::size_t team = 0; team < handTotals.size(); ++team)
        for (std::size_t i = 0; i < handTotals[team].size(); ++i)
            text << 'T' << team + 1 << ", match, i: " << i << ", score: " << handTotals[team][i] << '\n';
    text << STATE_TEXT_HEADER;
    return text.str();
}

} // namespace kelmora::buraco
