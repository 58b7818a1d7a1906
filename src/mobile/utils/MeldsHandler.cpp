/*
 * Finds melds in lists of card ids. Ids are read into cards whose index points back into the list,
 * the work is done on those cards, and the indices are turned into ids again at the end. One route
 * builds the candidate melds of a hand and combines up to three that share no card; the best and
 * largest choices are picked from these combinations. The other route walks a hand in its given
 * order with sliding windows.
 */
#include "mobile/utils/MeldsHandler.h"

#include "mobile/utils/MeldRules.h"

#include <algorithm>
#include <array>
#include <bit>
#include <iterator>
#include <stdexcept>
#include <unordered_map>

namespace kelmora {
namespace {

using melds::Card;
using melds::Meld;
using melds::SuitBounds;
using Cards = MeldsHandler::Cards;
using Melds = MeldsHandler::Melds;

/// One bit for each card of a search, by its index.
using Mask = std::uint64_t;
// The width of Mask: shifting by an index of 64 or more would be undefined.
constexpr std::size_t MAX_SEARCHED_CARDS = 64;
/// A hand with more loose cards than this is never one card from going out.
constexpr int MAX_REMAINDER_ON_GOOD = 4;

Meld readCards(const Cards& ids, const Cards& jokers) {
    Meld cards;
    for (const std::string& id : ids)
        cards.push_back(melds::readCard(id, cards.size(), std::ranges::find(jokers, id) != jokers.end()));
    return cards;
}

// The ids must be the same list, in the same order, from which the cards were read.
Cards idsOf(const Meld& meld, const Cards& ids) {
    Cards result;
    for (const Card& card : meld)
        result.push_back(ids[card.index]);
    return result;
}

// Cards with indices 0 and 3 give binary 1001, so two melds share a card exactly when their masks
// have a common bit.
Mask maskOf(const Meld& cards) {
    Mask mask = 0;
    for (const Card& card : cards)
        mask |= Mask{1} << card.index;
    return mask;
}

/// One to three candidates with no card in common.
struct MeldSet {
    // Only the first `size` entries count; they are positions in the search's candidate list.
    std::array<std::size_t, 3> candidates{};
    std::size_t size = 0;
    Mask cards = 0;

    int cardCount() const { return std::popcount(cards); }
};

/// The candidate melds of one hand and the ways to combine them.
class MeldSearch {
public:
    MeldSearch(const Cards& naturals, const Cards& jokers, SuitBounds suits, bool withRuns)
        : ids_(naturals), suits_(suits) {
        // Naturals come first and jokers after them, so the index alone tells them apart: with 10
        // naturals and 2 jokers, the jokers have indices 10 and 11. Indices are given before the
        // sort, so they still lead to the right id afterwards.
        ids_.insert(ids_.end(), jokers.begin(), jokers.end());
        if (ids_.size() > MAX_SEARCHED_CARDS)
            throw std::length_error("Too many cards to search for melds");
        for (std::size_t i = 0; i < ids_.size(); ++i) {
            const bool joker = i >= naturals.size();
            (joker ? jokers_ : naturals_).push_back(melds::readCard(ids_[i], i, joker));
        }
        melds::sortByValue(naturals_);
        naturalsMask_ = maskOf(naturals_);

        candidates_ = melds::candidateSets(naturals_, jokers_, suits_);
        if (withRuns)
            std::ranges::copy(melds::candidateRuns(naturals_, jokers_), std::back_inserter(candidates_));
        // Runs parallel to candidates_: the same position means the same meld in both.
        std::ranges::transform(candidates_, std::back_inserter(masks_), maskOf);
    }

    /// Visits the single melds, then the pairs, then the triples, each in lexicographic order.
    template <typename Visit>
    void forEachMeldSet(Visit visit) const {
        // One pass for each size makes smaller groups come first, and callers that replace their
        // choice only for more cards therefore keep the group with fewer melds on a tie. The work
        // grows with the cube of the candidates: 20 of them with no overlap give 20 + 190 + 1140 =
        // 1350 visits.
        for (std::size_t size = 1; size <= MeldSet{}.candidates.size(); ++size)
            extend({}, 0, size, visit);
    }

    /// Whether the cards that the melds leave over are at most one card short of another meld.
    bool leavesOnGood(const MeldSet& set) {
        const Mask remainder = naturalsMask_ & ~set.cards;
        if (std::popcount(remainder) > MAX_REMAINDER_ON_GOOD)
            return false;
        // Different melds can leave the same cards, so each remainder is worked out once. The
        // cached answer stays valid because the hand does not change after construction. An empty
        // remainder gives false, as it holds no candidate.
        const auto [known, isNew] = onGoodByRemainder_.try_emplace(remainder);
        if (isNew) {
            Meld cards;
            std::ranges::copy_if(naturals_, std::back_inserter(cards),
                                 [&](const Card& card) { return (remainder >> card.index & 1) != 0; });
            // Its index lies just past the hand, so it differs from each real card when isRun
            // moves a joker by index. No id is looked up for it, since only the existence of a run
            // matters.
            const Card virtualJoker = melds::readCard(MeldsHandler::VIRTUAL_JOKER, ids_.size(), true);
            known->second = !melds::candidateSets(cards, jokers_, suits_).empty() ||
                            !melds::candidateRuns(cards, {virtualJoker}).empty();
        }
        return known->second;
    }

    bool holds(const MeldSet& set, const std::string& id) const {
        const auto found = std::ranges::find(ids_, id);
        return found != ids_.end() && (set.cards >> (found - ids_.begin()) & 1) != 0;
    }

    Melds meldsOf(const MeldSet& set) const {
        Melds result;
        for (std::size_t i = 0; i < set.size; ++i)
            result.push_back(idsOf(candidates_[set.candidates[i]], ids_));
        return result;
    }

    Melds candidates() const {
        Melds result;
        for (const Meld& meld : candidates_)
            result.push_back(idsOf(meld, ids_));
        return result;
    }

private:
    template <typename Visit>
    void extend(const MeldSet& set, std::size_t from, std::size_t size, Visit& visit) const {
        // Going on from i + 1 visits each group once, with its positions ascending. If candidates
        // 0 and 1 share a card and 2 is free of both, the pairs visited are 0 with 2 and 1 with 2.
        for (std::size_t i = from; i < masks_.size(); ++i) {
            if ((masks_[i] & set.cards) != 0)
                continue;
            MeldSet larger = set;
            larger.candidates[larger.size++] = i;
            larger.cards |= masks_[i];
            if (larger.size == size)
                visit(larger);
            else
                extend(larger, i + 1, size, visit);
        }
    }

    Cards ids_;
    SuitBounds suits_;
    std::vector<Card> naturals_;
    std::vector<Card> jokers_;
    Mask naturalsMask_ = 0;
    std::vector<Meld> candidates_;
    std::vector<Mask> masks_;
    std::unordered_map<Mask, bool> onGoodByRemainder_;
};

/// Slides two windows of three cards over a hand, one looking for runs and one for sets.
class HandScan {
public:
    HandScan(Meld hand, SuitBounds suits, bool usingDouble)
        : hand_(std::move(hand)), suits_(suits), usingDouble_(usingDouble) {}

    std::vector<Meld> run() {
        if (hand_.size() < WINDOW)
            return {};
        for (std::size_t i = 0; i < hand_.size(); ++i) {
            // Both windows receive each card, and a find empties only its own window, so a run and
            // a set in the result may share cards.
            pushOnRunWindow(i);
            setWindow_.push_back(hand_[i]);
            takeRun(i + 1);
            takeSet(i + 1);
        }
        return found_;
    }

private:
    static constexpr std::size_t WINDOW = 3;
    static constexpr std::size_t MAX_RUN_EXTENSION = 4;
    static constexpr std::size_t MAX_SET_EXTENSION = 2;

    bool followsSuit(const Card& card) const { return card.joker || card.suit == suit_; }

    void pushOnRunWindow(std::size_t i) {
        const Card& card = hand_[i];
        const bool jokerLeadsOtherSuit =
            card.joker && runWindow_.size() == 1 && i + 1 < hand_.size() && hand_[i + 1].suit != suit_;
        if (runWindow_.empty() || jokerLeadsOtherSuit || !followsSuit(card)) {
            runWindow_.clear();
            // A joker at the start of the hand takes the suit of the card after it. That card
            // exists because run turns away hands of fewer than three.
            suit_ = i == 0 && card.joker ? hand_[1].suit : card.suit;
        }
        runWindow_.push_back(card);
    }

    void takeRun(std::size_t next) {
        if (!melds::isRun(runWindow_, suit_)) {
            // Below three cards isRun fails and nothing is dropped, so the window fills up first;
            // from then on the oldest card makes room for the next.
            slide(runWindow_);
            return;
        }
        const std::size_t end = std::min(hand_.size(), next + MAX_RUN_EXTENSION);
        for (; next < end && followsSuit(hand_[next]); ++next) {
            // Each extension is tried on a copy, so a card that breaks the run does not stay in
            // the window. Up to four cards can be added, for a run of seven.
            Meld longer = runWindow_;
            longer.push_back(hand_[next]);
            if (!melds::isRun(longer, suit_))
                break;
            runWindow_ = longer;
        }
        found_.push_back(runWindow_);
        // The loop in run does not skip the cards taken ahead, so they enter the emptied window
        // again on later steps.
        runWindow_.clear();
    }

    void takeSet(std::size_t next) {
        if (setWindow_.size() < WINDOW)
            return;
        Meld cards = setWindow_;
        for (std::size_t i = next; i < std::min(hand_.size(), next + MAX_SET_EXTENSION); ++i)
            cards.push_back(hand_[i]);
        // Starts with the window and up to two cards after it, then drops cards from the end, so
        // the longest set is found first: five cards, then four, then three.
        for (; cards.size() >= WINDOW; cards.pop_back()) {
            if (melds::isSet(cards, suits_, usingDouble_)) {
                found_.push_back(cards);
                setWindow_.clear();
                return;
            }
        }
        slide(setWindow_);
    }

    static void slide(Meld& window) {
        if (window.size() == WINDOW)
            window.erase(window.begin());
    }

    Meld hand_;
    SuitBounds suits_;
    bool usingDouble_;
    Meld runWindow_;
    Meld setWindow_;
    char suit_ = ' ';
    std::vector<Meld> found_;
};

} // namespace

bool MeldsHandler::isTOK(const Cards& combination, const Cards& jokers, bool usingDoubled, int suitsNeeded,
                         int maxSuits) {
    return melds::isSet(readCards(combination, jokers), {suitsNeeded, maxSuits}, usingDoubled);
}

bool MeldsHandler::isValidSeq(Cards& list, const Cards& jokers, char suit) {
    Meld cards = readCards(list, jokers);
    if (!melds::isRun(cards, suit))
        return false;
    // The caller's list is rewritten in the order of the run, and only on success.
    list = idsOf(cards, list);
    return true;
}

Melds MeldsHandler::getTOKs(const Cards& list, const Cards& jokers, int minNumberOfSuits, int maxNumberSuits) {
    return MeldSearch(list, jokers, {minNumberOfSuits, maxNumberSuits}, false).candidates();
}

std::vector<Melds> MeldsHandler::getAllPossibleMelds(const Cards& normalCards, const Cards& jokers,
                                                     int tokMinNumberOfSuits, int tokMaxNumberOfSuits,
                                                     bool includeSequences) {
    const MeldSearch search(normalCards, jokers, {tokMinNumberOfSuits, tokMaxNumberOfSuits}, includeSequences);
    std::vector<Melds> all;
    search.forEachMeldSet([&](const MeldSet& set) { all.push_back(search.meldsOf(set)); });
    return all;
}

Melds MeldsHandler::getBestMelds(const Cards& normalCards, const Cards& jokers, int tokMinNumberOfSuits,
                                 int tokMaxNumberOfSuits, bool useSequences) {
    MeldSearch search(normalCards, jokers, {tokMinNumberOfSuits, tokMaxNumberOfSuits}, useSequences);
    MeldSet best;
    bool bestIsOnGood = false;
    search.forEachMeldSet([&](const MeldSet& set) {
        const bool onGood = search.leavesOnGood(set);
        // The first melds to leave the hand on good win even with fewer cards, so 3 cards can
        // replace 6. Apart from that only a higher card count wins, whether or not it leaves the
        // hand on good.
        if ((onGood && !bestIsOnGood) || set.cardCount() > best.cardCount()) {
            best = set;
            bestIsOnGood = onGood;
        }
    });
    return search.meldsOf(best);
}

Melds MeldsHandler::getLargestMelds(const Cards& normalCards, const Cards& jokers, int tokMinNumberOfSuits,
                                    int tokMaxNumberOfSuits, bool useSequences,
                                    const std::optional<std::string>& required) {
    const MeldSearch search(normalCards, jokers, {tokMinNumberOfSuits, tokMaxNumberOfSuits}, useSequences);
    MeldSet largest;
    search.forEachMeldSet([&](const MeldSet& set) {
        // The strict comparison keeps the earlier melds on a tie. If none holds the required card,
        // the result is empty.
        if (set.cardCount() > largest.cardCount() && (!required || search.holds(set, *required)))
            largest = set;
    });
    return search.meldsOf(largest);
}

Melds MeldsHandler::getMeldsInHandOrder(const Cards& hand, const Cards& jokers, int tokMinNumberOfSuits,
                                        int tokMaxNumberOfSuits, bool usingDouble) {
    Melds result;
    // Here the jokers are expected among the cards of the hand, not in addition to them. The list
    // comes back by value, so it outlives the temporary scan.
    for (const Meld& meld :
         HandScan(readCards(hand, jokers), {tokMinNumberOfSuits, tokMaxNumberOfSuits}, usingDouble).run())
        result.push_back(idsOf(meld, hand));
    return result;
}

} // namespace kelmora
