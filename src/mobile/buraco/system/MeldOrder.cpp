/*
 * Decides whether cards form a meld and lays them out in order, with one builder behind all the
 * public functions. The builder sorts the cards of the suit, then walks them from the highest
 * down, putting each under the run, on top of it as a high ace or second 2, or behind a wild that
 * fills a gap. A 2 of another suit is kept aside until a gap needs it or the walk is over. Its
 * fields are never reset, so each builder serves for one `build` call.
 */
#include "mobile/buraco/system/MeldOrder.h"

#include "mobile/buraco/system/BuracoUtils.h"
#include "mobile/buraco/system/CardLists.h"

#include <algorithm>
#include <utility>

namespace kelmora::buraco {
namespace {

/// Lays a group out as a run by walking its cards from the highest down. The bot's search does this thousands of times
/// in a turn, hence the fixed arrays.
class RunBuilder {
public:
    // The size check must come first, as it keeps the later steps inside the fixed arrays. Each
    // step relies on the success of the one before.
    bool build(CardSpan cards1, CardSpan cards2) {
        const std::size_t count = cards1.size() + cards2.size();
        return count >= MIN_MELD_SIZE && count <= MAX_MELD_SIZE && collect(cards1, cards2) && walk() && finish();
    }

    // A view into the builder, so it has to be copied before the builder goes away.
    CardSpan run() const { return CardSpan(run_).subspan(bottom_, top_ - bottom_); }

private:
    enum class Step { Next, Again, Refuse };

    bool collect(CardSpan cards1, CardSpan cards2) {
        // The 2s wait here because the suit of the run is known only after the natural cards are
        // in. A third 2 refuses the group.
        std::array<SysCard, 2> twos;
        std::size_t twoCount = 0;
        for (const CardSpan cards : {cards1, cards2}) {
            for (const SysCard card : cards) {
                if (isCuringa(card)) {
                    if (twoCount == twos.size())
                        return false;
                    twos[twoCount++] = card;
                } else if (size_ > 0 && card.getSuit() != working_[0].getSuit()) {
                    return false;
                } else {
                    insertSorted(card);
                }
            }
        }
        // Three cards with at most two 2s: there is a natural.
        const Suit suit = working_[0].getSuit();
        // A 2 of the run's suit may be natural or wild, so it joins the sorted cards and is also
        // noted as a candidate. One of another suit can only be wild, and a second such 2 refuses
        // the group.
        for (const SysCard two : CardSpan(twos).first(twoCount)) {
            if (two.getSuit() == suit) {
                candidates_[candidateCount_++] = two;
                insertSorted(two);
            } else if (foreign_) {
                return false;
            } else {
                foreign_ = two;
            }
        }
        return true;
    }

    void insertSorted(SysCard card) {
        std::size_t i = size_++;
        for (; i > 0 && card < working_[i - 1]; --i)
            working_[i] = working_[i - 1];
        working_[i] = card;
    }

    bool walk() {
        // A card may already be placed when its turn comes, since a 2 can be taken early as a
        // wild; the loop then passes over it. `Again` tries the same card once more after a gap
        // has been filled.
        for (std::size_t i = size_; i-- > 0;) {
            Step step = Step::Again;
            while (step == Step::Again && !placed_[i])
                step = place(i);
            if (step == Step::Refuse)
                return false;
        }
        return true;
    }

    // The order of the tests matters: the next lower place comes first, so an ace goes under a 2
    // before it is tried on top of a king.
    Step place(std::size_t i) {
        const SysCard card = working_[i];
        const int value = card.getValue();
        if (!isCuringa(card) && i + 1 != size_ && value == highest())
            return Step::Refuse;
        if (run().empty() || value == current_ - 1) {
            putUnder(take(i));
            current_ = value;
            return Step::Next;
        }
        if (value == SysCard::ACE && placeAceHigh(i))
            return Step::Next;
        if (value < current_ - 1 && wildFree_)
            return fillGap(i);

        // The twin of the bottom card: a second 2 is the wild on top, a second ace closes a full run.
        const SysCard top = run().back();
        const bool closes = value == SysCard::ACE && (top.getValue() == SysCard::KING || isCuringa(top));
        if (value != current_ || !(isCuringa(card) || closes))
            return Step::Refuse;
        putOnTop(take(i));
        return Step::Next;
    }

    bool placeAceHigh(std::size_t i) {
        if (highest() == SysCard::KING) {
            // Aces come first in code order, so after this one only a second ace can be left to
            // place.
            --current_;
        } else if (const auto wild = highest() == SysCard::QUEEN && wildFree_ ? takeWildForKing() : std::nullopt) {
            putOnTop(*wild);
            wildFree_ = false;
            current_ = SysCard::ACE;
        } else {
            return false;
        }
        putOnTop(take(i));
        return true;
    }

    // The 2 of another suit goes first, as it has no natural place. Otherwise the last given 2 of
    // the suit that is still unplaced is taken.
    std::optional<SysCard> takeWildForKing() {
        if (foreign_)
            return std::exchange(foreign_, std::nullopt);
        for (std::size_t c = candidateCount_; c-- > 0;)
            for (std::size_t i = 0; i < size_; ++i)
                if (working_[i] == candidates_[c] && !placed_[i])
                    return take(i);
        return std::nullopt;
    }

    // Fills one place with the one wild. For 5, 7, 8 and a foreign 2, the 2 goes under the 7 as a
    // six, and the 5 then fits. For 4, 7, 8 the 4 still does not fit afterwards, and as the wild
    // is spent the group is refused.
    Step fillGap(std::size_t i) {
        if (foreign_) {
            putUnder(*std::exchange(foreign_, std::nullopt));
        } else if (isCuringa(working_[i]) && highest() == SysCard::QUEEN && i > 0 &&
                   working_[i - 1].getValue() == SysCard::ACE) {
            return Step::Next; // This 2 is kept for the king's place.
        } else if (const auto two = nearestTwo(i)) {
            putUnder(take(*two));
        } else {
            return Step::Refuse;
        }
        wildFree_ = false;
        --current_;
        return Step::Again;
    }

    // Starts at the card itself, so a spare 2 can become the wild on its own turn: 2, 5, 6, 7
    // keeps the 2 in the four's place. In 2, 2, 3, 5 the 3 finds one 2 for the gap, and the other
    // goes to the bottom: 2, 3, 2, 5.
    std::optional<std::size_t> nearestTwo(std::size_t from) const {
        for (std::size_t i = from + 1; i-- > 0;)
            if (isCuringa(working_[i]))
                return i;
        return std::nullopt;
    }

    bool finish() {
        // Aces sort to the front, so a second one is at index 1. Two are allowed only in a run of
        // the full length.
        const bool twoAces = size_ > 1 && working_[1].getValue() == SysCard::ACE;
        if (twoAces && run().size() != MAX_MELD_SIZE)
            return false;
        // A foreign 2 that filled no gap extends the run at the bottom, unless an ace is there and
        // no lower place exists.
        if (foreign_ && run().front().getValue() == SysCard::ACE)
            putOnTop(*foreign_);
        else if (foreign_)
            putUnder(*foreign_);
        return true;
    }

    int highest() const { return working_[size_ - 1].getValue(); }
    SysCard take(std::size_t i) {
        placed_[i] = true;
        return working_[i];
    }
    void putUnder(SysCard card) { run_[--bottom_] = card; }
    void putOnTop(SysCard card) { run_[top_++] = card; }

    /// The cards of the run's suit in code order, its 2s included.
    std::array<SysCard, MAX_MELD_SIZE> working_;
    std::bitset<MAX_MELD_SIZE> placed_;
    std::size_t size_ = 0;
    /// The 2s of the run's suit, in the order given.
    std::array<SysCard, 2> candidates_;
    std::size_t candidateCount_ = 0;
    /// The 2 of another suit, until it has its place.
    std::optional<SysCard> foreign_;

    /// Grows both ways from the middle.
    std::array<SysCard, 2 * MAX_MELD_SIZE> run_;
    // Both ends start in the middle with room for `MAX_MELD_SIZE` cards on each side, so the size
    // check in `build` keeps them within the array.
    std::size_t bottom_ = MAX_MELD_SIZE;
    std::size_t top_ = MAX_MELD_SIZE;
    /// The place that the bottom of the run stands for.
    int current_ = 0;
    // Turns false once a wild fills a gap or the king's place; a second gap then refuses the
    // group.
    bool wildFree_ = true;
};

} // namespace

std::optional<Cards> sortGroup(CardSpan cards1, CardSpan cards2) {
    RunBuilder builder;
    if (!builder.build(cards1, cards2))
        return std::nullopt;
    return Cards(builder.run().begin(), builder.run().end());
}

// The span points at the parameter, which lives until the call returns; the result is a copy.
std::optional<Cards> sortGroupWithCard(SysCard card, CardSpan cards2) {
    return sortGroup({&card, 1}, cards2);
}

bool isMeld(CardSpan cards1, CardSpan cards2) {
    return RunBuilder().build(cards1, cards2);
}

bool isSequential(CardSpan sequence, bool checkSuit) {
    const auto run = sortGroup(sequence);
    // 5, 2, 7 breaks at the 2. A, 3, 4 with a foreign 2 is laid out as A, 2, 3, 4 and passes this
    // test, so only `checkSuit` can turn it down.
    const auto breaksTheRun = [](SysCard lower, SysCard upper) {
        const bool isHighAce =
            upper.getValue() == SysCard::ACE && (lower.getValue() == SysCard::KING || isCuringa(lower));
        return upper.getValue() != lower.getValue() + 1 && !isHighAce;
    };
    return run && (!checkSuit || isOfSameSuit(*run)) && std::ranges::adjacent_find(*run, breaksTheRun) == run->end();
}

bool fitsMeld(SysCard card, CardSpan meld) {
    return isMeld({&card, 1}, meld);
}

} // namespace kelmora::buraco
