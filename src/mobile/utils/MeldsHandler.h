#pragma once

#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// Finds the melds in a hand of card ids: sets (one value in several suits, a "TOK") and runs (consecutive values
/// of one suit). A card is a joker exactly when its id is in the list of jokers.
class MeldsHandler {
public:
    using Cards = std::vector<std::string>;
    using Melds = std::vector<Cards>;

    /// No card: added to the jokers to ask what one more joker would give.
    static constexpr const char* VIRTUAL_JOKER = "x00x00";

    /// Whether the cards are a set of `suitsNeeded` or `maxSuits` suits, with at most one joker. `usingDoubled`
    /// allows a second copy of a suit.
    static bool isTOK(const Cards& combination, const Cards& jokers, bool usingDoubled = true, int suitsNeeded = 3,
                      int maxSuits = 3);

    /// Whether the cards are a run with at most one wild joker; the suits of the natural cards are not compared.
    /// On success a joker is moved into its gap, or a high ace from the front to the end.
    static bool isValidSeq(Cards& list, const Cards& jokers, char suit);

    /// Every set that the natural cards in `list` can form with the jokers.
    static Melds getTOKs(const Cards& list, const Cards& jokers, int minNumberOfSuits, int maxNumberSuits);

    /// Every choice of one to three melds that have no card in common.
    static std::vector<Melds> getAllPossibleMelds(const Cards& normalCards, const Cards& jokers,
                                                  int tokMinNumberOfSuits, int tokMaxNumberOfSuits,
                                                  bool includeSequences = true);

    /// The melds most worth keeping. They need not hold the most cards: a choice whose remainder is one card short
    /// of another meld may win over a larger one.
    static Melds getBestMelds(const Cards& normalCards, const Cards& jokers, int tokMinNumberOfSuits,
                              int tokMaxNumberOfSuits, bool useSequences = true);

    /// The melds that hold the most cards, among those that hold `required` when it is given.
    static Melds getLargestMelds(const Cards& normalCards, const Cards& jokers, int tokMinNumberOfSuits,
                                 int tokMaxNumberOfSuits, bool useSequences = true,
                                 const std::optional<std::string>& required = std::nullopt);

    /// The melds formed by neighbouring cards of a hand as the user sees it. They may overlap.
    static Melds getMeldsInHandOrder(const Cards& hand, const Cards& jokers, int tokMinNumberOfSuits = 3,
                                     int tokMaxNumberOfSuits = 3, bool usingDouble = true);
};

} // namespace kelmora
