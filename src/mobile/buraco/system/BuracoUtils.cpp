/*
 * Prices melds, grades canastras and looks for 2s and runs of three. Scoring goes from
 * getMeldPoints through MeldPoints::add, which sums card values and then lets
 * getCanastraStateFromASequence choose the bonus row. The clean and dirty tests rest on the same
 * grading, so they throw on the same malformed melds. The searches for 2s read cards in the order
 * given, while hasTrincaOnSequence feeds a sorted copy to a TrincaWindow.
 */
#include "mobile/buraco/system/BuracoUtils.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

namespace kelmora::buraco {
namespace {

template <class Test>
std::optional<std::size_t> findCuringa(CardSpan sequence, Test test) {
    for (std::size_t i = 0; i < sequence.size(); ++i)
        if (isCuringa(sequence[i]) && test(sequence[i]))
            return i;
    return std::nullopt;
}

// Moves the lowest set bit down to bit 0 and adds 1, which leaves a single bit only when there is
// no gap: 0b11100 gives 0b1000, but 0b1011 gives 0b1100. `bits` must not be 0, or the shift is as
// wide as the type.
bool isOneBlockOfBits(unsigned bits) {
    return std::has_single_bit((bits >> std::countr_zero(bits)) + 1);
}

} // namespace

void MeldPoints::add(CardSpan sequence) {
    cards += getRawPointsFromCards(sequence);
    const CanastraState state = getCanastraStateFromASequence(sequence);
    if (state == CanastraState::NoCanastra)
        return;
    // A dirty canastra earns 100 at any length; a clean one earns 200 at 7 to 12 cards, 500 at 13
    // and 1000 at 14.
    if (state != CanastraState::Clean)
        dirtyCanastras += 100;
    else if (sequence.size() == MAX_MELD_SIZE)
        canastras1000 += 1000;
    else if (sequence.size() == MAX_MELD_SIZE - 1)
        canastras500 += 500;
    else
        cleanCanastras += 200;
}

int getCardGameValue(SysCard card) {
    if (card.getValue() == SysCard::ACE)
        return 15;
    return isCuringa(card) || card.getValue() >= 8 ? 10 : 5;
}

int getRawPointsFromCards(CardSpan sequence) {
    int points = 0;
    for (const SysCard card : sequence)
        points += getCardGameValue(card);
    return points;
}

int getPointsFromCanastras(CardSpan sequence) {
    MeldPoints points;
    points.add(sequence);
    return points.bonus();
}

MeldPoints getMeldPoints(const Melds& melds) {
    MeldPoints points;
    for (const auto& meld : melds)
        points.add(meld.getCards());
    return points;
}

CanastraState getCanastraStateFromASequence(CardSpan sequence) {
    if (sequence.size() < CANASTRA_SIZE)
        return CanastraState::NoCanastra;

    // Aces are left out: low or high, they never make a canastra dirty.
    unsigned values = 0;
    unsigned naturalSuits = 0;
    unsigned curingaSuits = 0;
    int count = 0;
    for (const SysCard card : sequence) {
        if (card.getValue() == SysCard::ACE)
            continue;
        (isCuringa(card) ? curingaSuits : naturalSuits) |= 1u << card.getSuitAsInt();
        values |= 1u << card.getValue();
        ++count;
    }
    // Also fails when there is no natural at all, so past this check `values` is never 0, as
    // isOneBlockOfBits requires.
    if (!std::has_single_bit(naturalSuits))
        throw std::invalid_argument("Not a meld: " + joinCardIds(sequence));
    if (curingaSuits & ~naturalSuits)
        return CanastraState::DirtyDiffSuit;
    // A repeated value makes the popcount fall short of `count`, and a 2 filling a gap leaves a
    // hole: 4 5 6 2 8 9 10 of one suit is dirty, ace to 7 is clean.
    return std::popcount(values) == count && isOneBlockOfBits(values) ? CanastraState::Clean
                                                                      : CanastraState::DirtySameSuit;
}

std::string getCanastraStateStr(CanastraState state) {
    switch (state) {
    case CanastraState::NoCanastra: return "NO_CANASTRA";
    case CanastraState::Clean: return "CLEAN_CANASTRA_ENUM";
    case CanastraState::DirtySameSuit: return "DIRTY_CANASTRA_SAMESUIT_ENUM";
    case CanastraState::DirtyDiffSuit: return "DIRTY_CANASTRA_DIFFSUIT_ENUM";
    }
    throw std::invalid_argument("Wrong canastra state: " + std::to_string(static_cast<int>(state)));
}

bool isCleanCanastra(CardSpan sequence) {
    return getCanastraStateFromASequence(sequence) == CanastraState::Clean;
}

bool isDirtyCanastra(CardSpan sequence) {
    return sequence.size() >= CANASTRA_SIZE && !isCleanCanastra(sequence);
}

int getNumCleanCanastras(const Melds& melds) {
    return static_cast<int>(std::ranges::count_if(melds, isCleanCanastra, &SysContainer::getCards));
}

bool is123Sequence(CardSpan sequence) {
    std::array<SysCard, 3> lowest;
    if (sequence.size() < lowest.size())
        return false;
    std::ranges::partial_sort_copy(sequence, lowest);
    return lowest[0].getValue() == 1 && lowest[1].getValue() == 2 && lowest[2].getValue() == 3;
}

bool hasTrincaOnSequence(CardSpan cards) {
    Cards sorted(cards.begin(), cards.end());
    std::ranges::sort(sorted);
    TrincaWindow window;
    for (const SysCard card : sorted)
        if (window.push(card))
            return true;
    return false;
}

std::optional<std::size_t> hasCuringaOnSequence(CardSpan sequence) {
    return findCuringa(sequence, [](SysCard) { return true; });
}

std::optional<std::size_t> hasCuringaOfSuitOnSequence(CardSpan sequence, Suit suit) {
    return findCuringa(sequence, [suit](SysCard card) { return card.getSuit() == suit; });
}

std::optional<std::size_t> hasCuringaOfDiffSuitOnSequence(CardSpan sequence, Suit suit) {
    return findCuringa(sequence, [suit](SysCard card) { return card.getSuit() != suit; });
}

std::optional<std::size_t> hasCuringaOnSequenceComplete(CardSpan sequence) {
    constexpr std::size_t LAST_NATURAL_INDEX = 3;
    // Counts down so that an empty meld never reaches back(). A 2 passes as natural only at index
    // 0 to 3, below the top card and in its suit: 2 3 4 5 of hearts gives nothing, 4 5 6 7 2 9
    // gives index 4.
    for (std::size_t i = sequence.size(); i-- > 0;)
        if (isCuringa(sequence[i]) &&
            (i + 1 == sequence.size() || i > LAST_NATURAL_INDEX || sequence[i].getSuit() != sequence.back().getSuit()))
            return i;
    return std::nullopt;
}

// A twin (step 0) leaves the window alone, so 4 4 5 6 completes at the 6. Longer runs slide: 3 4 5
// 6 returns true at the 5 and again at the 6.
bool TrincaWindow::push(SysCard card) {
    const SysCard previous = previous_.value_or(card);
    previous_ = card;
    const int step = card.getValue() - previous.getValue();
    if (step == 1) {
        if (window_.empty())
            window_.push_back(previous);
        window_.push_back(card);
        if (window_.size() > MIN_MELD_SIZE)
            window_.erase(window_.begin());
        return window_.size() == MIN_MELD_SIZE;
    }
    // Aces sort below queens, so a queen right after an ace stores both, and a king one step later
    // completes the trinca as queen, ace, king.
    if (step == SysCard::QUEEN - SysCard::ACE && previous.getValue() == SysCard::ACE)
        window_.insert(window_.end(), {card, previous});
    else if (step > 1)
        window_.clear();
    return false;
}

} // namespace kelmora::buraco
