#pragma once

#include "mobile/domino/system/DominoAIQX.h"
#include "mobile/domino/system/DominoUtils.h"
#include "platform/time/RandomSource.h"

#include <deque>
#include <sstream>

namespace kelmora::domino {

/// The ids of pieces written like "25 66".
inline PieceIds pieces(const std::string& tableIds) {
    PieceIds ids;
    std::istringstream words(tableIds);
    for (std::string word; words >> word;)
        ids.push_back(idKelMobileToOstrevan(DominoData(2), word));
    return ids;
}

inline DominoMove left(const std::string& piece) {
    return DominoMove::play(pieces(piece).at(0), Side::Left);
}

inline DominoMove right(const std::string& piece) {
    return DominoMove::play(pieces(piece).at(0), Side::Right);
}

/// A match with these hands and nothing played, seat 0 to open. Any piece may open unless it is the first match.
inline DominoData dealt(const std::vector<std::string>& hands, const std::string& boneyard = "", bool first = false) {
    DominoData data(static_cast<int>(hands.size()));
    data.started = true;
    data.deck = pieces(boneyard);
    data.matches.resize(first ? 1 : 2);
    for (DominoSlot& slot : data.slots)
        slot.hand = pieces(hands.at(slot.id));
    return data;
}

/// A game with a driver in each seat, which keeps the names of the events it raises.
struct Position : DominoEvents {
    explicit Position(DominoData start, std::uint64_t seed = 1) : random(seed), game(*this, random, std::move(start)) {
        for (const DominoSlot& slot : data.slots)
            ais.emplace_back(game, slot.id);
    }

    DominoPlayResult play(DominoMove move) { return game.playPredefined(data.currentSlot, move); }

    void matchStarted() override { events += "matchStarted "; }
    void slotPlayed(int, const DominoMove&) override { events += "slotPlayed "; }
    void jogoTrancado() override { events += "jogoTrancado "; }
    void slotTurn() override { events += "slotTurn "; }
    void matchEnded(int total0, int total1) override {
        events += "matchEnded " + std::to_string(total0) + ":" + std::to_string(total1) + " ";
    }
    void gameEnded() override { events += "gameEnded "; }

    RandomSource random;
    DominoGame game;
    const DominoData& data = game.data();
    std::deque<DominoAIQX> ais;
    std::string events;
};

} // namespace kelmora::domino
