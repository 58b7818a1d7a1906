#pragma once

#include "mobile/cacheta/system/CachetaRules.h"
#include "mobile/system/BotLevel.h"

namespace kelmora::cacheta {

/// The choices of a bot. An easy one sees no runs; only a hard one keeps its pairs and declares on good.
class CachetaBot {
public:
    /// How a turn ends after the take.
    struct Plan {
        /// The melds to go out with; otherwise the bot discards.
        std::optional<Melds> goOut;
        std::string discard;
        /// Whether the bot first tries to declare on good.
        bool declares = false;
    };

    CachetaBot(CachetaRules rules, BotLevel level) : rules_(rules), level_(level) {}

    Runs runs() const { return level_ == BotLevel::Easy ? Runs::Ignored : Runs::Counted; }

    /// The rest of the turn if the bot takes the discard, which it does when that puts more cards in melds.
    std::optional<Plan> planWithDiscard(const CardIds& hand, const std::string& discard) const;
    /// The rest of the turn, with the drawn card in the hand.
    Plan planAfterDraw(const CardIds& hand) const;

private:
    Plan plan(const CardIds& hand, const Melds& melds) const;
    Plan getBestCardToDiscard(const CardIds& loose) const;

    CachetaRules rules_;
    BotLevel level_;
};

} // namespace kelmora::cacheta
