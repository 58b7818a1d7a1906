/*
 * Judges whether cards form a set or a run, and lists the candidate melds of a hand. Candidates
 * come from cards sorted by value: sets are sought within each group of equal value, runs within
 * each suit, and both pass their pool to one helper that tries the combinations against a rule. A
 * successful run check may also put the cards in playing order, and that order is what the
 * candidate lists keep.
 */
#include "mobile/utils/MeldRules.h"

#include "mobile/utils/CombinationGenerator.h"

#include <algorithm>
#include <bitset>
#include <charconv>
#include <iterator>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <tuple>

namespace kelmora::melds {
namespace {

constexpr int MIN_MELD_SIZE = 3;
/// A longer run is found as two.
constexpr int MAX_CANDIDATE_RUN_SIZE = 5;
constexpr int ACE = 1;
constexpr int KING = 13;
/// A card of value v marks slot v - 1, and an ace this slot as well.
constexpr int HIGH_ACE_SLOT = 13;

using Slots = std::bitset<HIGH_ACE_SLOT + 1>;

class SuitCounter {
public:
    /// False when the suit was there already.
    bool add(char suit) {
        // This is a bitset reference, not a bool, so the assignment below writes through to seen_.
        auto seen = seen_[static_cast<unsigned char>(suit)];
        if (seen)
            return false;
        seen = true;
        ++count_;
        return true;
    }
    int count() const { return count_; }

private:
    std::bitset<256> seen_;
    int count_ = 0;
};

/// None when two natural cards have the same value.
std::optional<Slots> markSlots(const Meld& cards) {
    Slots slots;
    for (const Card& card : cards) {
        if (card.joker)
            continue;
        // The range check has to come before the lookup: a value of 0 would wrap to a huge index,
        // and the bitset's operator[] does not check bounds.
        if (card.value < ACE || card.value > KING || slots[card.value - 1U])
            return std::nullopt;
        slots.set(card.value - 1U);
    }
    slots[HIGH_ACE_SLOT] = slots[0];
    return slots;
}

// The position counts after the removal. The card must be in the list, and the reference must not
// point into that list, because erasing shifts its elements.
void moveCard(Meld& cards, const Card& card, int position) {
    cards.erase(std::ranges::find(cards, card.index, &Card::index));
    cards.insert(cards.begin() + position, card);
}

// Repeated suits are allowed but count once. The wild card counts as a suit only while the natural
// ones fall short: with bounds of 3 and 3, two suits and a joker show 3, and three suits and a
// joker also show 3. A joker whose own value matches counts by its suit instead.
bool isCandidateSet(const Meld& cards, int value, SuitBounds bounds) {
    SuitCounter suits;
    int wild = 0;
    for (const Card& card : cards) {
        if (card.value == value)
            suits.add(card.suit);
        else
            ++wild;
    }
    const int shown = suits.count() + (suits.count() < bounds.min ? wild : 0);
    return wild <= 1 && shown >= bounds.min && shown <= bounds.max;
}

/// Appends the sub-lists of `pool` followed by the jokers that pass the test.
template <typename Test>
void collect(std::vector<Meld>& found, std::vector<Card> pool, const std::vector<Card>& jokers, int minSize,
             int maxSize, Test test) {
    // Jokers go last, so they also stand last in each combination before the test sees it.
    pool.insert(pool.end(), jokers.begin(), jokers.end());
    auto melds =
        CombinationGenerator::compute(pool, static_cast<std::size_t>(minSize), static_cast<std::size_t>(maxSize), test);
    std::ranges::move(melds, std::back_inserter(found));
}

} // namespace

// The first character is the suit and the next two are the value, so "X07" gives suit X and value
// 7. Without a digit after the suit the value stays 0, which isRun refuses for a natural card.
Card readCard(std::string_view id, std::size_t index, bool joker) {
    if (id.size() < 3)
        throw std::invalid_argument("Wrong card: " + std::string(id));
    Card card{static_cast<std::uint8_t>(index), 0, id[0], joker};
    std::from_chars(id.data() + 1, id.data() + 3, card.value);
    return card;
}

bool isSet(Meld cards, SuitBounds bounds, bool usingDoubled) {
    const int size = static_cast<int>(cards.size());
    if (size < MIN_MELD_SIZE || std::ranges::count_if(cards, &Card::joker) > 1)
        return false;
    // With the joker at the end, the suits of the natural cards are all counted when the loop
    // reaches it. The list is a copy, so the caller's order is kept.
    std::ranges::stable_partition(cards, [](const Card& card) { return !card.joker; });

    SuitCounter suits;
    for (const Card& card : cards) {
        if (card.joker) {
            if (bounds.min == 3 && (suits.count() == 2 || suits.count() == 3))
                return true;
            if (bounds.min < 3 && size <= 4 && suits.count() == size - 1)
                return true;
        }
        // A joker that did not complete the set above is judged here like a natural card, by its
        // own value and suit.
        if (card.value != cards.front().value || (!suits.add(card.suit) && !usingDoubled))
            return false;
    }
    return bounds.min <= 1 || suits.count() == bounds.min || suits.count() == bounds.max;
}

// Walks the slots from the first marked one and lets jokers fill gaps of one slot. For 5, 7 and a
// joker, slots 4 and 6 are marked and slot 5 becomes the wild gap; at slot 7 the span is 7 - 4 =
// 3, the number of cards, so the joker moves to position 5 - 4 = 1.
bool isRun(Meld& cards, char suit) {
    const int size = static_cast<int>(cards.size());
    const std::optional<Slots> slots = markSlots(cards);
    if (size < MIN_MELD_SIZE || !slots)
        return false;
    const auto marked = [&](int slot) { return slots->test(static_cast<std::size_t>(slot)); };

    Meld jokers;
    std::ranges::copy_if(cards, std::back_inserter(jokers), &Card::joker);
    constexpr int NONE = -1;
    int first = NONE;
    int wildGap = NONE;
    // A lone joker that fills no gap extends the run at an end.
    const auto holdsEveryCard = [&](int end) {
        return end - first + (wildGap == NONE && jokers.size() == 1 ? 1 : 0) == size;
    };

    for (int slot = 0; slot <= HIGH_ACE_SLOT; ++slot) {
        if (marked(slot) && first == NONE)
            first = slot;
        if (marked(slot) || first == NONE)
            continue;

        if (slot < HIGH_ACE_SLOT && marked(slot + 1) && jokers.size() > (wildGap == NONE ? 0U : 1U)) {
            // Slot s stands for value s + 1. A joker that fits the gap by its own value and suit
            // plays as itself and leaves the list, so it does not use up the one wild gap.
            const auto itself = std::ranges::find_if(
                jokers, [&](const Card& joker) { return joker.value == slot + 1 && joker.suit == suit; });
            if (itself != jokers.end())
                jokers.erase(itself);
            else if (wildGap == NONE)
                wildGap = slot;
            else
                return false;
        } else if (holdsEveryCard(slot)) {
            if (wildGap != NONE)
                moveCard(cards, jokers.front(), wildGap - first);
            return true;
        } else if (first == 0) {
            first = NONE; // The ace may still count high.
        } else {
            return false;
        }
    }
    // A run still open after the loop ends with the high ace. Sorted by value that ace stands
    // first, so A, Q, K is turned into Q, K, A.
    if (first == NONE || !holdsEveryCard(HIGH_ACE_SLOT + 1))
        return false;
    std::ranges::rotate(cards, cards.begin() + 1);
    return true;
}

void sortByValue(std::vector<Card>& cards) {
    // The index settles ties between equal cards, which makes the order the same each time.
    std::ranges::sort(cards, {}, [](const Card& card) { return std::tuple(card.value, card.suit, card.index); });
}

std::vector<Meld> candidateSets(const std::vector<Card>& naturals, const std::vector<Card>& jokers, SuitBounds bounds) {
    std::vector<Meld> found;
    for (auto next = naturals.begin(); next != naturals.end();) {
        const int value = next->value;
        const auto begin = next;
        SuitCounter suits;
        for (; next != naturals.end() && next->value == value; ++next)
            suits.add(next->suit);
        // At most one joker is counted, because isCandidateSet accepts a single wild card. The
        // upper size leaves room for each suit twice.
        if (suits.count() + (jokers.empty() ? 0 : 1) >= bounds.min)
            collect(found, {begin, next}, jokers, bounds.min, 2 * bounds.max,
                    [&](const Meld& cards) { return isCandidateSet(cards, value, bounds); });
    }
    return found;
}

std::vector<Meld> candidateRuns(const std::vector<Card>& naturals, const std::vector<Card>& jokers) {
    std::set<char> suits;
    for (const Card& card : naturals)
        suits.insert(card.suit);

    std::vector<Meld> found;
    for (const char suit : suits) {
        std::vector<Card> pool;
        std::ranges::copy_if(naturals, std::back_inserter(pool), [&](const Card& card) { return card.suit == suit; });
        if (std::ssize(pool) + (jokers.empty() ? 0 : 1) >= MIN_MELD_SIZE)
            collect(found, pool, jokers, MIN_MELD_SIZE, MAX_CANDIDATE_RUN_SIZE,
                    [&](Meld& cards) { return isRun(cards, suit); });
    }
    return found;
}

} // namespace kelmora::melds
