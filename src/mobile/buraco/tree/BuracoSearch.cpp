/*
 * Finds the best lay-down in two walks over one tree: the first grows it within the budget, the
 * second scores the state at each node and remembers the best path. Both go through withPlay,
 * which must leave the working state as it found it, because siblings and the final replay start
 * from that same state.
 */
#include "mobile/buraco/tree/BuracoSearch.h"

#include "mobile/buraco/tree/BuracoEvaluation.h"
#include "mobile/buraco/tree/Candidates.h"

namespace kelmora::buraco {
namespace {

// Limits the growing of the tree; the scoring walk that follows does not check it.
constexpr Seconds budgetOf(BotLevel level) {
    return level == BotLevel::Easy ? 250ms : level == BotLevel::Medium ? 1000ms : 4000ms;
}

/// `plays[i]` leads to `childs[i]`.
struct BuracoNode {
    std::vector<BuracoDataPlay> plays;
    std::vector<BuracoNode> childs;
};

/// Walks the tree on one working state, making each play on the way down and taking it back on the way up.
class Search {
public:
    Search(const BuracoState& initialState, BotLevel level, const SearchClock& clock)
        : initial_(initialState), state_(initialState), level_(level), nodeCount_(budgetOf(level), clock) {}

    std::optional<EvalResult> run() && {
        BuracoNode root;
        grow(root);
        evaluate(root);
        if (!bestPath_)
            return std::nullopt;
        // Replaying in path order matters, because a play's meld index may point to a meld that an
        // earlier play opened.
        for (const auto& play : *bestPath_)
            state_.cardsFromHandToMeld(play.cards(), play.meldIdx());
        return EvalResult{bestEval_, std::move(state_)};
    }

private:
    void grow(BuracoNode& node) {
        node.plays = generateCandidates(state_, nodeCount_);
        node.childs.resize(node.plays.size());
        // Children left ungrown when the budget runs out have no plays, yet are still scored as
        // the end of a plan.
        for (std::size_t i = 0; i < node.plays.size() && !nodeCount_.isSpent(); ++i)
            withPlay(node.plays[i], [&] { grow(node.childs[i]); });
    }

    void evaluate(const BuracoNode& node) {
        if (const double eval = evaluateState(initial_, state_, level_); eval >= bestEval_) {
            bestEval_ = eval;
            bestPath_ = path_;
        }
        for (std::size_t i = 0; i < node.plays.size(); ++i)
            withPlay(node.plays[i], [&] { evaluate(node.childs[i]); });
    }

    template <class Visit>
    void withPlay(const BuracoDataPlay& play, Visit visit) {
        // The hand is saved whole, so taking a play back also restores the order of the cards.
        SysContainer hand = state_.currentHand();
        state_.cardsFromHandToMeld(play.cards(), play.meldIdx());
        path_.push_back(play);
        visit();
        path_.pop_back();
        // An addition lays a single card, so one removal undoes it.
        if (play.meldIdx())
            state_.currentMelds()[static_cast<std::size_t>(*play.meldIdx())].removeTopCard();
        else
            state_.currentMelds().pop_back();
        state_.currentHand() = std::move(hand);
    }

    const BuracoState& initial_;
    BuracoState state_;
    const BotLevel level_;
    NodeCount nodeCount_;
    std::vector<BuracoDataPlay> path_;
    double bestEval_ = 0;
    std::optional<std::vector<BuracoDataPlay>> bestPath_;
};

} // namespace

std::optional<EvalResult> getBestCombination(const BuracoState& initialState, BotLevel level,
                                             const SearchClock& clock) {
    return Search(initialState, level, clock).run();
}

} // namespace kelmora::buraco
