/*
 * Runs a game of dominoes from the deal to the final score. `playPredefined` takes each move, lets
 * `check` judge it before anything changes, and then plays a piece, passes or buys. A piece or a
 * pass leads on to `passTurn` or `endMatch`, while a buy leaves the turn where it is. A fresh game
 * needs `start` first; after each match the next one waits for a call to `startMatch`.
 */
#include "mobile/domino/system/DominoGame.h"

#include "mobile/domino/system/DominoUtils.h"
#include "platform/time/RandomSource.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

namespace kelmora::domino {
namespace {

constexpr int HAND_SIZE = 7;

/// Closes the side of the piece that shows the number.
void cover(PieceData& piece, int number) {
    // A piece with both sides free keeps its other side open: covering the 3 of 3|5 leaves
    // `Second`, the 5. A piece already joined on one side has no free side after this.
    if (piece.freeSide != FreeSide::Both)
        piece.freeSide = FreeSide::None;
    else
        piece.freeSide = piece.getLeftNumber() == number ? FreeSide::Second : FreeSide::First;
}

} // namespace

DominoGame::DominoGame(DominoEvents& events, RandomSource& random, DominoData data)
    : events_(events), random_(random), data_(std::move(data)) {}

void DominoGame::start() {
    if (data_.started)
        throw std::logic_error("IllegalStateException, already_started");
    data_.started = true;
    // `startMatch` refuses to deal while a match is running, so the first match has to look as if
    // it followed a finished one.
    data_.matchOver = true;
    startMatch();
}

void DominoGame::startMatch() {
    if (data_.ended || !data_.matchOver)
        return;
    data_.matchOver = false;
    for (DominoAI* ai : dominoAis_)
        ai->resetDominoMemory();
    distribute();
    data_.startingSlot = data_.isFirstMatch() ? findFirstOpener() : data_.slotAfter(data_.startingSlot);
    data_.currentSlot = data_.startingSlot;
    events_.matchStarted();
}

void DominoGame::distribute() {
    for (PieceData& piece : data_.pieces)
        piece.freeSide = FreeSide::Both;
    for (DominoSlot& slot : data_.slots)
        slot.hand.clear();
    data_.table.clear();

    data_.deck.resize(NUM_PIECES);
    std::iota(data_.deck.begin(), data_.deck.end(), 0);
    random_.shuffle(data_.deck);

    // Two seats get 14 of the 28 pieces and leave 14 to buy; four seats get all 28 and leave the
    // deck empty.
    const int dealt = HAND_SIZE * data_.getNumPlayers();
    for (int i = 0; i < dealt; ++i)
        data_.slots[i % data_.getNumPlayers()].hand.push_back(data_.deck[i]);
    data_.deck.erase(data_.deck.begin(), data_.deck.begin() + dealt);
}

/// With four seats this is whoever holds the double six.
int DominoGame::findFirstOpener() const {
    const auto greatestValue = [this](const DominoSlot& slot) { return getGreaterPiece(data_, slot.id).value; };
    return std::ranges::max_element(data_.slots, {}, greatestValue)->id;
}

DominoPlayResult DominoGame::playPredefined(int slot, DominoMove move) {
    const DominoPlayResult result = check(slot, move);
    if (result != DominoPlayResult::domino_play_ok)
        return result;
    switch (move.kind) {
    case DominoMove::Kind::Piece: playPiece(slot, move); break;
    case DominoMove::Kind::Pass: pass(slot); break;
    case DominoMove::Kind::Buy: buy(slot); break;
    }
    return result;
}

DominoPlayResult DominoGame::check(int slot, const DominoMove& move) const {
    using enum DominoPlayResult;
    if (data_.ended)
        throw std::logic_error("game_ended");
    if (data_.matchOver || slot != data_.currentSlot)
        return domino_not_your_turn;
    if (move.kind == DominoMove::Kind::Pass)
        return isStuck(slot) ? domino_play_ok : domino_cannot_pass;
    if (move.kind == DominoMove::Kind::Buy) {
        if (!data_.isManoAMano())
            throw std::logic_error(
                "Nao devia chegar aqui pois e jogo mano a mano e numero de jogadores eh 2, mas esta com: " +
                std::to_string(data_.getNumPlayers()));
        return isStuck(slot) && !data_.deck.empty() ? domino_play_ok : domino_cannot_buy;
    }
    if (std::ranges::count(data_.hand(slot), move.piece) == 0)
        return domino_piece_not_in_hands;
    return isValidPlay(data_, slot, move.piece, move.side) ? domino_play_ok : domino_piece_doesnt_combine;
}

bool DominoGame::isStuck(int slot) const {
    // The table is tested first because `hasCompatiblePiece` reads the ends of the line. An opener
    // is therefore never stuck.
    return !data_.table.empty() && !hasCompatiblePiece(data_, slot);
}

bool DominoGame::dominoStopped() const {
    return data_.deck.empty() &&
           std::ranges::all_of(data_.slots, [this](const DominoSlot& slot) { return isStuck(slot.id); });
}

void DominoGame::playPiece(int slot, const DominoMove& move) {
    PieceData& piece = data_.pieces.at(move.piece);
    if (!data_.table.empty()) {
        // The open number is read before either `cover`, since covering the end piece changes what
        // it shows. Both joined halves are then closed: 5|6 put at the 5 of a lone 3|5 leaves 3
        // and 6 open.
        const int number = openNumber(data_, move.side);
        cover(data_.pieces.at(data_.endPiece(move.side).id), number);
        cover(piece, number);
    }
    for (DominoAI* ai : dominoAis_)
        ai->played(move.piece);

    DominoSlot& player = data_.slots.at(slot);
    piece.slotWhoPlayed = slot;
    std::erase(player.hand, move.piece);
    data_.table.insert(move.side == Side::Left ? data_.table.begin() : data_.table.end(), move.piece);
    events_.slotPlayed(slot, move);

    if (player.hand.empty())
        endMatch(player.team());
    else
        passTurn();
}

void DominoGame::pass(int slot) {
    reportPass(slot);
    if (!dominoStopped()) {
        events_.slotPlayed(slot, DominoMove::pass());
        passTurn();
        return;
    }
    events_.jogoTrancado();
    const int pips0 = getTeamPips(data_, 0);
    const int pips1 = getTeamPips(data_, 1);
    // Fewer pips win a blocked match: 12 against 15 goes to team 0. Equal pips give no winner, and
    // `endMatch` then leaves both scores alone.
    endMatch(pips0 == pips1 ? std::nullopt : std::optional(pips0 < pips1 ? 0 : 1));
}

void DominoGame::buy(int slot) {
    // `check` has already made sure that the deck holds a piece.
    const PieceId piece = data_.deck.front();
    data_.deck.erase(data_.deck.begin());
    data_.slots.at(slot).hand.push_back(piece);
    events_.slotPlayed(slot, {DominoMove::Kind::Buy, piece});
}

void DominoGame::passTurn() {
    data_.currentSlot = data_.slotAfter(data_.currentSlot);
    // A stuck seat is not skipped; it still has to send its own pass or buy.
    if (isStuck(data_.currentSlot))
        reportPass(data_.currentSlot);
    events_.slotTurn();
}

void DominoGame::reportPass(int slot) {
    for (DominoAI* ai : dominoAis_)
        ai->passed(slot);
}

void DominoGame::endMatch(std::optional<int> winnerTeam) {
    data_.matchOver = true;
    // The winner earns the pips the other team still holds, so this must run before the next deal
    // clears the hands.
    if (winnerTeam)
        data_.teams.at(*winnerTeam).score += getTeamPips(data_, 1 - *winnerTeam);
    const int total0 = data_.teams[0].score;
    const int total1 = data_.teams[1].score;
    // The last entry of `matches` stands for the running match. It is filled in here, and a new
    // one is added for the next match unless the game is over.
    data_.matches.back() = {winnerTeam, total0, total1};

    data_.ended = std::max(total0, total1) >= WINNING_SCORE;
    if (data_.ended)
        data_.matches.clear();
    else
        data_.matches.emplace_back();

    events_.matchEnded(total0, total1);
    if (data_.ended)
        events_.gameEnded();
}

} // namespace kelmora::domino
