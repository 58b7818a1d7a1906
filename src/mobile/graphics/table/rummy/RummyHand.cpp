/*
 * Works on lists of card ids alone: it orders two cards, tells whether cards form a meld and
 * settles which of two neighbouring melds keeps the cards they share. separateMelds goes through
 * the found melds from first to last and lets shareOut settle each with the last one kept, then
 * goes back from the end. Nothing is stored here between calls.
 */
#include "mobile/graphics/table/rummy/RummyHand.h"

#include "mobile/utils/CardId.h"
#include "mobile/utils/CollectionUtils.h"

#include <algorithm>

namespace kelmora::rummy {
namespace {

using CollectionUtils::contains;

Ids without(Ids cards, const Ids& others) {
    std::erase_if(cards, [&](const std::string& card) { return contains(others, card); });
    return cards;
}

// Takes a copy, since isMeld may reorder a run and the caller's cards must stay in hand order.
bool wouldBeMeld(Ids cards, const Ids& jokers) {
    return isMeld(cards, jokers);
}

/// Takes the shared cards out of one of two melds, if it can spare them.
bool shareOut(Ids& previous, Ids& meld, const Ids& hand, const Ids& jokers, ShortMeld shortMeld) {
    Ids rest = without(meld, previous);
    if (rest.size() == meld.size())
        return true;
    bool stands = wouldBeMeld(rest, jokers);
    // With two cards left, the hand's next card may complete a set; a run is not tried. A
    // difference of 1 means that the last card ends the hand, and 0 that it is not there.
    if (shortMeld == ShortMeld::TakesNextCard && rest.size() == SMALLEST_MELD - 1) {
        const auto last = std::ranges::find(hand, rest.back());
        if (hand.end() - last > 1) {
            rest.push_back(*(last + 1));
            stands = MeldsHandler::isTOK(rest, jokers);
        }
    }
    if (stands) {
        meld = rest;
        return true;
    }
    // Otherwise the earlier meld gives way. With 3 4 5 6 and 6 7 8 of one suit and Yields, 7 8 is
    // too short, so the earlier one becomes 3 4 5.
    if (const Ids kept = without(previous, meld); wouldBeMeld(kept, jokers)) {
        previous = kept;
        return true;
    }
    return false;
}

} // namespace

bool orderCard(const std::string& a, const std::string& b, bool bySuit) {
    const auto key = [bySuit](const std::string& id) {
        const int suit = cardSuit(id);
        return bySuit ? std::pair(suit, cardRank(id)) : std::pair(cardRank(id), suit);
    };
    return key(a) < key(b);
}

bool isMeld(Ids& cards, const Ids& jokers) {
    if (cards.size() < SMALLEST_MELD)
        return false;
    char suit = ' ';
    for (const std::string& card : cards)
        if (contains(jokers, card))
            suit = cardSuit(card);
    return MeldsHandler::isTOK(cards, jokers) || MeldsHandler::isValidSeq(cards, jokers, suit);
}

Melds separateMelds(const Ids& hand, const Melds& found, const Ids& jokers, ShortMeld shortMeld) {
    Melds kept;
    for (const Ids& cards : found) {
        // Taking away twice leaves the meld in hand order: from the hand A B C D and the cards D
        // B, the inner call gives A C and the outer one B D.
        Ids meld = without(hand, without(hand, cards));
        if (!kept.empty() && !shareOut(kept.back(), meld, hand, jokers, shortMeld)) {
            // Neither can spare the shared cards, so the larger meld stays, and on a tie the
            // earlier one.
            if (kept.back().size() >= meld.size())
                continue;
            kept.pop_back();
        }
        kept.push_back(meld);
    }
    // A meld that has ousted its neighbour may reach into the one before that.
    for (std::size_t i = kept.size(); i-- > 1;)
        if (!shareOut(kept[i - 1], kept[i], hand, jokers, ShortMeld::Yields))
            kept.erase(kept.begin() + static_cast<std::ptrdiff_t>(kept[i - 1].size() >= kept[i].size() ? i : i - 1));
    return kept;
}

std::vector<std::string> dealOrder(const std::string& first) {
    std::vector<std::string> seats{"SOUTH", "WEST", "NORTH", "EAST"};
    // The search stops before the last seat, so a name that is not found ends on EAST. From NORTH
    // the order is NORTH, EAST, SOUTH, WEST.
    std::rotate(seats.begin(), std::find(seats.begin(), seats.end() - 1, first), seats.end());
    return seats;
}

} // namespace kelmora::rummy
