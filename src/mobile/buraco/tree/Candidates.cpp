/*
 * Lists the plays for one node in three passes over the hand: single cards onto melds, natural
 * trincas, then trincas with a wild. The passes append to one list and draw on a count that
 * belongs to the whole search, so what one node spends is gone for later ones. A refused count
 * ends just the pass that asked; generate() looks at the total and the time before it starts the
 * next.
 */
#include "mobile/buraco/tree/Candidates.h"

#include "mobile/buraco/system/CardLists.h"
#include "mobile/buraco/system/MeldOrder.h"

#include <algorithm>

namespace kelmora::buraco {
namespace {

/// From this progress on a short meld may begin A-2-3.
constexpr double LATE_IN_THE_HAND = 0.9;

class Generator {
public:
    Generator(const BuracoState& state, NodeCount& nodeCount)
        : state_(state), nodeCount_(nodeCount), hand_(getNoDuplicatedCards(state.getCurrentHandCards())),
          isEarly_(state.getGameFinishPercentage() < LATE_IN_THE_HAND) {}

    std::vector<BuracoDataPlay> generate() && {
        generateNewNodesWithMelds();
        if (!nodeCount_.isSpent())
            generateNewNodesWithTrincas();
        // This pass has a far lower cap than the others, so big trees go without it.
        if (!nodeCount_.isSpent(NodeCount::MAX_TOTAL_NODE_GEN_NEW_NODES_WITH_TRINCAS))
            generateNewNodeWithTrincasWithCuringas();
        return std::move(plays_);
    }

private:
    void generateNewNodesWithMelds() {
        const Melds& melds = state_.currentMelds();
        for (const SysCard card : hand_) {
            for (std::size_t i = 0; i < melds.size(); ++i) {
                const Cards& meld = melds[i].getCards();
                // A wild may join any suit, but just one per meld; a natural card must match the
                // meld's suit.
                const bool qualifies =
                    isCuringa(card) ? !hasCuringaOnSequence(meld) : card.getSuit() == getSuitFromASequence(meld);
                if (!qualifies || !fitsMeld(card, meld) || isHeldBack(joinCardsList(meld, {&card, 1})))
                    continue;
                plays_.push_back(BuracoDataPlay::addition(card, static_cast<int>(i)));
                // The play is stored before it is counted, so even a refused count leaves this one
                // in the list.
                if (!nodeCount_.incNewMelds())
                    return;
            }
        }
    }

    void generateNewNodesWithTrincas() {
        const Cards ordered = getOrderedByValue(hand_);
        for (const CardSpan suit : separateCardsBySuit(ordered)) {
            if (suit.size() < MIN_MELD_SIZE || isHeldBack(suit))
                continue;
            TrincaWindow window;
            for (const SysCard card : suit) {
                if (!window.push(card))
                    continue;
                propose({window.cards()[0], window.cards()[1], window.cards()[2]});
                // Counted even when propose() held the trinca back, so the budget measures tries
                // and not results.
                if (!nodeCount_.incNewTrincas())
                    return;
            }
        }
    }

    void generateNewNodeWithTrincasWithCuringas() {
        const Cards wilds = getCuringasFromCards(hand_);
        const Cards naturals = getOrderedByValue(removeCuringasFromSequence(hand_));
        // Place is the wild's index in the trinca. With 5 and 7, place 1 rotates 5, 7, wild into
        // 5, wild, 7. Gives false once the count refuses, and true when the hand has no wilds.
        const auto tryWildAt = [&](std::ptrdiff_t place, SysCard low, SysCard high) {
            return std::ranges::all_of(wilds, [&](SysCard wild) {
                std::array trinca{low, high, wild};
                std::rotate(trinca.begin() + place, trinca.end() - 1, trinca.end());
                propose(trinca);
                return nodeCount_.incNewTrincasWithCuringa();
            });
        };
        for (std::size_t i = 1; i < naturals.size(); ++i) {
            const SysCard low = naturals[i - 1];
            const SysCard high = naturals[i];
            // Cards of different suits get step 0, which matches no case below.
            const int step = low.getSuit() == high.getSuit() ? high.getValue() - low.getValue() : 0;
            // Neighbours such as 5 and 6 take the wild above and then below; with a king on top it
            // goes just below.
            if (step == 1 && high.getValue() < SysCard::KING && !tryWildAt(2, low, high))
                return;
            if (step == 1 && !tryWildAt(0, low, high))
                return;
            if (step == 2 && !tryWildAt(1, low, high))
                return;
        }
    }

    void propose(std::array<SysCard, 3> trinca) {
        if (!isHeldBack(trinca))
            plays_.push_back(BuracoDataPlay::newMeld(trinca));
    }

    /// A short meld that begins A-2-3 spends a 2 for little.
    bool isHeldBack(CardSpan cards) const { return isEarly_ && cards.size() < CANASTRA_SIZE && is123Sequence(cards); }

    const BuracoState& state_;
    NodeCount& nodeCount_;
    const Cards hand_;
    const bool isEarly_;
    std::vector<BuracoDataPlay> plays_;
};

} // namespace

std::vector<BuracoDataPlay> generateCandidates(const BuracoState& state, NodeCount& nodeCount) {
    return Generator(state, nodeCount).generate();
}

} // namespace kelmora::buraco
