#pragma once

#include "mobile/system/SysContainer.h"

// What cards and melds are worth in Buraco, and the tests on 2s. A 2 is a "curinga": wild, unless it is of the meld's
// suit and stands on its own place. A "sequence" is a meld's cards in the order they were played.
namespace kelmora::buraco {

using Melds = std::vector<SysContainer>;

inline constexpr int CURINGA = 2;
inline constexpr std::size_t MIN_MELD_SIZE = 3;
inline constexpr std::size_t MAX_MELD_SIZE = 14;
inline constexpr std::size_t CANASTRA_SIZE = 7;
/// The size of a dealt hand and of a morto.
inline constexpr int HAND_SIZE = 11;

enum class CanastraState { NoCanastra, Clean, DirtySameSuit, DirtyDiffSuit };

/// The points of a team's melds, by the rows of the score sheet.
struct MeldPoints {
    int cards = 0;
    int cleanCanastras = 0;
    int dirtyCanastras = 0;
    int canastras500 = 0;
    int canastras1000 = 0;

    int bonus() const { return cleanCanastras + dirtyCanastras + canastras500 + canastras1000; }
    int total() const { return cards + bonus(); }
    void add(CardSpan sequence);
};

constexpr bool isCuringa(SysCard card) {
    return card.getValue() == CURINGA;
}

int getCardGameValue(SysCard card);
int getRawPointsFromCards(CardSpan sequence);
int getPointsFromCanastras(CardSpan sequence);
MeldPoints getMeldPoints(const Melds& melds);

/// Throws for seven or more cards whose naturals are of two suits: no meld is like that.
CanastraState getCanastraStateFromASequence(CardSpan sequence);
std::string getCanastraStateStr(CanastraState state);
bool isCleanCanastra(CardSpan sequence);
bool isDirtyCanastra(CardSpan sequence);
/// Of any length, the 500 and 1000 canastras included.
int getNumCleanCanastras(const Melds& melds);

/// Whether the three lowest cards in code order are an ace, a 2 and a 3, whatever their suits.
bool is123Sequence(CardSpan sequence);
/// Whether three values follow each other in code order. Suits are not compared, so the highest heart and the lowest
/// diamond may count as neighbours.
bool hasTrincaOnSequence(CardSpan cards);

// Each of these gives the index of the card it finds.
std::optional<std::size_t> hasCuringaOnSequence(CardSpan sequence);
std::optional<std::size_t> hasCuringaOfSuitOnSequence(CardSpan sequence, Suit suit);
std::optional<std::size_t> hasCuringaOfDiffSuitOnSequence(CardSpan sequence, Suit suit);
/// The topmost 2 that plays as a wild in a meld given in laid-out order.
std::optional<std::size_t> hasCuringaOnSequenceComplete(CardSpan sequence);

/// Slides over cards in code order and tells where three consecutive values (or queen, ace, king) end.
class TrincaWindow {
public:
    /// Takes the next card; true when it completes a trinca.
    bool push(SysCard card);
    /// The trinca just completed.
    CardSpan cards() const { return window_; }

private:
    std::optional<SysCard> previous_;
    Cards window_;
};

} // namespace kelmora::buraco
