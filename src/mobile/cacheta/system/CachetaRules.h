#pragma once

#include "mobile/system/SysCard.h"
#include "mobile/utils/MeldsHandler.h"

#include <optional>

namespace kelmora::cacheta {

using Melds = MeldsHandler::Melds;

inline constexpr int HAND_SIZE = 9;

/// Whether a search for melds sees runs as well as sets.
enum class Runs { Counted, Ignored };

/// Judges the hands of one deal, whose jokers depend on the vira.
class CachetaRules {
public:
    /// Pif-Paf has no vira, and so no jokers.
    explicit CachetaRules(std::optional<SysCard> vira = std::nullopt) : vira_(vira) {}

    const std::optional<SysCard>& vira() const { return vira_; }
    /// The jokers are the cards of the vira's colour one value above it.
    bool isJoker(const std::string& cardId) const;

    Melds getBestMelds(const CardIds& cards, Runs runs = Runs::Counted) const;
    /// The best groups of two or more cards of one value.
    Melds getBestPairs(const CardIds& cards) const;
    /// The melds with which these cards go out: nine cards or more, `required` among them when it is given.
    std::optional<Melds> findGoingOut(const CardIds& cards, Runs runs = Runs::Counted,
                                      const std::optional<std::string>& required = std::nullopt) const;
    /// Whether the hand is close enough to going out to declare it.
    bool isOnGood(const CardIds& hand) const;

private:
    struct Split {
        CardIds naturals;
        CardIds jokers;
    };

    Split split(const CardIds& cards) const;

    std::optional<SysCard> vira_;
};

int countCards(const Melds& melds);
/// The cards that none of the melds holds, in their order.
CardIds removeMelds(CardIds cards, const Melds& melds);

} // namespace kelmora::cacheta
