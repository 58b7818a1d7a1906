/*
 * Builds the replay text from strings, one line per finished turn. A turn is gathered in turn_
 * between startCurrentPlayer and finishCurrentPlayer, with the purchase and the melds recorded in
 * between. A new deck replaces the old one, but the lines of earlier hands stay.
 */
#include "mobile/buraco/system/BuracoReplay.h"

namespace kelmora::buraco {
namespace {

std::string countedIds(CardSpan cards) {
    return std::to_string(cards.size()) + "," + joinCardIds(cards);
}

/// The count and the plays, each followed by a bar except the last, which `closer` follows.
std::string playFields(const std::vector<std::string>& plays, const char* whenNone, const char* closer) {
    // With closer "]", the plays P and Q give "2,|,0,false,P,|,0,false,Q,],", and no plays give
    // "0,|,0,false,0,,".
    std::string text = std::to_string(plays.size()) + ",|," + (plays.empty() ? whenNone : "");
    // The loop variable must stay a reference: the last play is recognised by its address.
    for (const std::string& play : plays)
        text += "0,false," + play + "," + (&play == &plays.back() ? closer : "|") + ",";
    return text;
}

} // namespace

BuracoReplay& BuracoReplay::get() {
    static BuracoReplay instance;
    return instance;
}

std::string BuracoReplay::getAliasString(const std::string& nick) {
    return "buraco_replay_begin_alias: " + nick + ", buraco_replay_end_alias.";
}

void BuracoReplay::setDeck(CardSpan shuffledDeck) {
    deck_ = "--- deck: " + joinCardIds(shuffledDeck);
}

void BuracoReplay::addCombination(bool hadMortoOnThisPlay, CardSpan played, CardSpan meldBefore, int index) {
    (hadMortoOnThisPlay ? turn_.playsAfterMorto : turn_.plays)
        .push_back(countedIds(played) + ",0,,0,," + countedIds(meldBefore) + "," + std::to_string(index));
}

// Doesn't clear turn_, so startCurrentPlayer has to run before the next turn is recorded.
void BuracoReplay::finishCurrentPlayer(SysCard discarded) {
    replayListRecord_.push_back(turn_.buy + "," + playFields(turn_.plays, "0,false,0,,", "]") +
                                playFields(turn_.playsAfterMorto, "0,,|,", "|") + discarded.getCardId());
}

std::vector<std::string> BuracoReplay::getPieces() const {
    std::vector<std::string> pieces{deck_ + "\n"};
    for (const std::string& line : replayListRecord_)
        pieces.push_back("replayList.push(\"" + line + "\");\n");
    // Looks at the turns alone, so a deck without a finished turn still gets this text.
    if (replayListRecord_.empty())
        pieces.emplace_back("NO REPLAY YET");
    return pieces;
}

std::string BuracoReplay::toString() const {
    std::string text;
    for (const std::string& piece : getPieces())
        text += piece;
    return text;
}

} // namespace kelmora::buraco
