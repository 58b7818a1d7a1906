#pragma once

#include "mobile/buraco/system/BuracoState.h"

#include <sstream>

namespace kelmora {

inline void PrintTo(SysCard card, std::ostream* out) {
    *out << card.getCardId();
}

namespace test {

/// Cards written short: "c3 o12b" is the three of hearts of deck "a" and the queen of diamonds of deck "b", and
/// "e4-7" the spades from four to seven.
inline Cards cards(const std::string& text) {
    Cards result;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const auto suit = static_cast<Suit>(getSuitAsInt(word.substr(0, 1)));
        const int last = std::stoi(word.substr(word.find('-') == std::string::npos ? 1 : word.find('-') + 1));
        for (int value = std::stoi(word.substr(1)); value <= last; ++value)
            result.emplace_back(value, suit, word.back() == 'b' ? DeckType::B : DeckType::A);
    }
    return result;
}

inline buraco::Melds melds(const std::vector<std::string>& texts) {
    buraco::Melds result;
    for (const std::string& text : texts)
        result.emplace_back(cards(text));
    return result;
}

/// South on turn with this hand and these melds, both mortos on the table, and a draw pile of that many kings of
/// spades: 38 is the start of a four-seat hand and 0 a progress of 0.66.
inline buraco::BuracoState position(const std::string& hand, const std::vector<std::string>& teamMelds = {},
                                    int deckSize = 0, int seats = 4) {
    buraco::BuracoState state(seats);
    state.currentHand().addCards(cards(hand));
    state.currentMelds() = melds(teamMelds);
    state.deck = SysContainer(Cards(static_cast<std::size_t>(deckSize), SysCard("e13b")));
    state.mortoCounter = 2;
    return state;
}

} // namespace test
} // namespace kelmora
