/*
 * Plays random valid pieces for the user and rebuilds the hands, the line and the totals from the
 * table calls, to compare them with the engine's data. `beginDistribution` clears the picture,
 * `distribute` fills the hands, and `playPiece` moves pieces to the line for the seat last named
 * by `setCurrentPlayer`. `updateScore` makes the last comparison of a match, checks the totals and
 * asks the engine to go on.
 */
#include "DominoPlay.h"

#include "SelfPlay.h"
#include "mobile/domino/system/DominoUtils.h"

#include <algorithm>

namespace kelmora::selfplay {

using namespace domino;

namespace {

const Registration fourSeats("domino", [](GameSetup setup) { return std::make_unique<DominoPlay>(setup, 4); });
const Registration twoSeats("dominomano", [](GameSetup setup) { return std::make_unique<DominoPlay>(setup, 2); });

} // namespace

DominoPlay::DominoPlay(GameSetup setup, int numPlayers) : HeadlessTable(setup), engine_(*this, context(), numPlayers) {}

void DominoPlay::playUser() {
    if (!engine_.isUserOnTurn())
        return;
    const DominoData& data = engine_.data();
    std::vector<DominoMove> moves;
    for (const PieceId piece : data.hand(0))
        for (const Side side : {Side::Left, Side::Right})
            if (isValidPlay(data, 0, piece, side))
                moves.push_back(DominoMove::play(piece, side));
    if (moves.empty()) {
        send("onPass");
        return;
    }
    const DominoMove move = pickAny(moves);
    send("onPieceSelection", {idOstrevanToKelMobile(data, move.piece), 1, false});
    send("onPlay", {sideSideOstrevanToKelMobile(move.side)});
}

void DominoPlay::checkInvariants() {
    // Between matches the engine's data and this picture need not agree.
    if (!inMatch_)
        return;
    const DominoData& data = engine_.data();
    PieceIds all = data.deck;
    all.insert(all.end(), data.table.begin(), data.table.end());
    for (const DominoSlot& slot : data.slots) {
        all.insert(all.end(), slot.hand.begin(), slot.hand.end());
        // Compares in order, so a hand with the right pieces in another order fails too.
        require(std::ranges::equal(slot.hand, hands_[seatName(engine_.positions().at(slot.id))], {},
                                   [&](PieceId id) { return idOstrevanToKelMobile(data, id); }),
                "a hand differs from the table's");
    }
    // The size alone would miss a duplicate that stands in for a lost piece; the set catches it.
    require(all.size() == NUM_PIECES && std::set(all.begin(), all.end()).size() == NUM_PIECES,
            "not 28 pieces, each once");
    require(line_.size() == data.table.size(), "the line differs from the table's");
    // An empty line has no ends, and a lone piece has no neighbour to settle which way it lies, so
    // the ends are compared from two pieces on.
    require(line_.size() < 2 || (line_.front()[0] - '0' == openNumber(data, Side::Left) &&
                                 line_.back()[1] - '0' == openNumber(data, Side::Right)),
            "the open numbers differ from the table's");
}

void DominoPlay::beginDistribution() {
    record("beginDistribution");
    hands_.clear();
    line_.clear();
    inMatch_ = true;
}

void DominoPlay::distribute(const std::string& position, const std::string& pieceId) {
    record("distribute", {position, pieceId});
    // Once the line has begun, a piece that arrives was bought. The check comes before the piece
    // joins the hand, since the new piece may well be playable.
    require(line_.empty() || !canPlay(position), "a seat bought that could play");
    hands_[position].push_back(pieceId);
}

void DominoPlay::setCurrentPlayer(const std::string& position) {
    HeadlessTable::setCurrentPlayer(position);
    current_ = position;
}

void DominoPlay::playPiece(const std::string& pieceId, int side, bool) {
    record("playPiece", {pieceId, side});
    // Exactly one must go: 0 means the seat never held the piece, 2 that it was dealt twice.
    require(std::erase(hands_[current_], pieceId) == 1, "a piece was not in the hand on turn");
    const std::string turned(pieceId.rbegin(), pieceId.rend());
    if (line_.empty()) {
        line_.push_back(pieceId);
    } else if (side == LEFT_SIDE) {
        // With "61" at the left end, "36" goes in as it is and "63" is turned to "36", so the
        // sixes touch. A piece without a six is turned as well and fails the next check.
        line_.push_front(pieceId[1] == line_.front()[0] ? pieceId : turned);
        require(line_[0][1] == line_[1][0], "a piece does not match the left end");
    } else {
        // Copied first, because after the push `back()` is the new piece.
        const char open = line_.back()[1];
        line_.push_back(pieceId[0] == open ? pieceId : turned);
        require(line_.back()[0] == open, "a piece does not match the right end");
    }
}

void DominoPlay::onPass() {
    record("onPass");
    require(!line_.empty() && !canPlay(current_), "a seat passed that could play");
}

bool DominoPlay::canPlay(const std::string& position) const {
    // Needs a line that is not empty, so callers test that first. With ends 3 and 5, a hand of
    // "36" can play and one of "12" cannot.
    const std::string ends{line_.front()[0], line_.back()[1]};
    return std::ranges::any_of(hands_.at(position),
                               [&](const std::string& piece) { return piece.find_first_of(ends) != piece.npos; });
}

void DominoPlay::updateScore(int total1, int total2, bool, const std::string& methodToPropagate) {
    record("updateScore", {total1, total2});
    // The loop's own check runs only after this step, when `inMatch_` is already off, so the final
    // state is compared here.
    checkInvariants();
    inMatch_ = false;

    std::array<int, 2> pips{};
    std::optional<int> winner;
    for (const DominoSlot& slot : engine_.data().slots) {
        const auto& hand = hands_[seatName(engine_.positions().at(slot.id))];
        if (hand.empty())
            winner = slot.team();
        for (const std::string& piece : hand)
            pips.at(slot.team()) += (piece[0] - '0') + (piece[1] - '0');
    }
    // With no empty hand the match is blocked and the lower sum wins. Equal sums leave no winner
    // and the totals as they were.
    if (!winner && pips[0] != pips[1])
        winner = pips[0] < pips[1] ? 0 : 1;
    // The winner gains only the other team's pips: with sums of 7 and 12 in a blocked match, team
    // 0 gains 12. Pips left with the winner's partner do not count.
    if (winner)
        totals_.at(*winner) += pips.at(1 - *winner);
    require(totals_ == std::array{total1, total2}, "the totals are not the sum of the matches");

    appendStep(4s, [this, methodToPropagate] { send(methodToPropagate); });
}

} // namespace kelmora::selfplay
