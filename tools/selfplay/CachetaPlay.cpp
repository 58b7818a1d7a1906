/*
 * Plays South's seat in Cacheta and Pif-paf and checks the engine against a second reckoning of
 * its own. playUser takes or buys a card, goes out, or discards, according to the phase. The table
 * methods record what the engine reports; moveHandToBoard also judges the winning melds with
 * separate code and books the losses in points_. checkInvariants then compares that book and the
 * cards with the engine's state.
 */
#include "CachetaPlay.h"

#include "SelfPlay.h"

#include <algorithm>

namespace kelmora::selfplay {

using namespace cacheta;

namespace {

const Registration fourSeats("cacheta",
                             [](GameSetup setup) { return std::make_unique<CachetaPlay>(setup, "CACHETA"); });
const Registration twoSeats("pifpaf", [](GameSetup setup) { return std::make_unique<CachetaPlay>(setup, "PIFPAF"); });

// Two packs of 52. The check for doubles below relies on the two copies of a card comparing as
// different.
constexpr std::size_t DECK_SIZE = 104;
constexpr Seconds END_OF_HAND_DISPLAY = 7s;

/// Whether the cards, with that many wild jokers, are a set or a run. Judged apart from the meld finder.
bool isMeldWith(const Cards& cards, std::size_t wild) {
    // Sets may repeat a suit but span at most three, and the wild card can supply one: two suits
    // and a joker make 2 + 1 = 3, while four suits fail.
    std::set<Suit> suits;
    std::set<int> aceLow;
    std::set<int> aceHigh;
    for (const SysCard card : cards) {
        suits.insert(card.getSuit());
        aceLow.insert(card.getValue());
        aceHigh.insert(card.getWeight());
    }
    if (aceLow.size() == 1)
        return suits.size() <= 3 && suits.size() + wild >= 3;
    // A run fits if its span is smaller than the number of cards. 5, 6, 8 with one joker gives 3 <
    // 4 and fits; without the joker 3 < 3 fails.
    const auto fits = [&](const std::set<int>& values) {
        return std::cmp_less(*values.rbegin() - *values.begin(), cards.size() + wild);
    };
    // The suit test comes first and also stops an empty list, for which fits would dereference the
    // end of a set. Comparing sizes rejects a run with a repeated value.
    return suits.size() == 1 && aceLow.size() == cards.size() && (fits(aceLow) || fits(aceHigh));
}

bool isMeld(const CardIds& ids, const CachetaRules& rules) {
    const Cards cards = createCardsWithStringArr(ids);
    // Tries one card as the joker and judges the rest without it. A joker that stands for itself
    // is already covered by the call with no wild cards, and two wild jokers are never accepted.
    const auto worksAsWild = [&](const std::string& id) {
        Cards others = cards;
        std::erase(others, SysCard(id));
        return rules.isJoker(id) && isMeldWith(others, 1);
    };
    return cards.size() >= 3 && (isMeldWith(cards, 0) || std::ranges::any_of(ids, worksAsWild));
}

} // namespace

CachetaPlay::CachetaPlay(GameSetup setup, const std::string& gameType)
    : HeadlessTable(setup), engine_(*this, context(), gameType) {
    flags.insert("tutorial" + gameType);
}

/// Takes and discards at random, but declares and goes out whenever the hand allows it.
void CachetaPlay::playUser() {
    if (!engine_.isUserOnTurn())
        return;
    const CachetaState& state = engine_.state();
    const CardIds hand = state.handIds(Seat::South);
    if (state.phase == Phase::Buying) {
        // One chance in four, drawn only when there is a discard to take.
        const bool takesDiscard = !state.discard.isEmpty() && userRandom().below(4) == 0;
        send("onPlayMobile", {takesDiscard ? DISCARDPILE_CLIKED : BUYPILE_CLIKED, listOf()});
    } else if (state.rules.findGoingOut(hand)) {
        send("onGoOutPlayMobile");
    } else {
        // Declaring does not end the turn: the discard follows in the same call, chosen from the
        // copy of the hand taken above.
        if (state.rules.vira() && !state.playerOnGood.contains(Seat::South) && state.rules.isOnGood(hand))
            send("onOnGoodClikedMobile");
        // Discards from the whole hand would almost never let the user declare, claim or win.
        const CardIds loose = removeMelds(hand, state.rules.getBestMelds(hand));
        send("onPlayMobile", {DISCARDPILE_CLIKED, listOf(pickAny(loose))});
    }
}

void CachetaPlay::checkInvariants() {
    const CachetaState& state = engine_.state();
    if (state.phase == Phase::Idle)
        return;
    Cards all = state.deck.getCards();
    std::ranges::copy(state.discard.getCards(), std::back_inserter(all));
    // The vira lies in neither the deck, the discards nor a hand, so it is added by itself.
    if (state.rules.vira())
        all.push_back(*state.rules.vira());
    for (const auto& [seat, hand] : state.hands) {
        std::ranges::copy(hand.getCards(), std::back_inserter(all));
        // The flag adds as 0 or 1: whoever has taken a card and not yet discarded holds one more.
        // The hand of a player who went out may have any size.
        const bool hasTaken = seat == state.currentPlayer && state.phase == Phase::Discarding;
        const bool wentOut = seat == state.currentPlayer && state.phase == Phase::MatchEnded;
        require(wentOut || hand.getLenght() == HAND_SIZE + hasTaken, "a hand has the wrong size");
    }
    // Sorting puts equal cards side by side for adjacent_find. Looking for a blank only at the
    // front relies on blanks sorting lowest.
    std::ranges::sort(all);
    require(all.size() == DECK_SIZE && std::ranges::adjacent_find(all) == all.end() && all.front() != SysCard::blank(),
            "not 104 cards, each once");
    for (const auto& [seat, points] : state.playersPoints) {
        require(points == points_.getValue(seatName(seat)).asInt(), "the points are not the start less the losses");
        // The comparison counts as 1 or 0, so a seat with points must be listed exactly once and
        // one without points not at all.
        require(std::ranges::count(state.positions, seat) == (points > 0), "a seat is in or out against its points");
    }
}

void CachetaPlay::distributeCardsCacheta(int deckSize, const Ids& discardPile, const Map& hands,
                                         const std::string& firstPosition, const std::optional<std::string>& vira,
                                         const std::string& topDeckCard, bool refresh, const std::string& currentPlayer,
                                         const Map& playersPoints, bool playerOnGood) {
    record("distributeCardsCacheta", {deckSize, discardPile, hands, firstPosition, vira, topDeckCard, refresh,
                                      currentPlayer, playersPoints, playerOnGood});
    // Only the first deal is copied from the engine. Copying later ones would make the comparison
    // in checkInvariants meaningless.
    if (points_.length() == 0)
        points_ = playersPoints;
}

void CachetaPlay::showHighlightOnTrashCard(const std::string& topCard) {
    record("showHighlightOnTrashCard", {topCard});
    if (claimsDiscards && userRandom().below(3) == 0)
        send("onGoOutJump");
}

void CachetaPlay::moveHandToBoard(const std::string& position, const std::vector<Ids>& melds,
                                  const Map& playersPoints) {
    record("moveHandToBoard", {position, melds, playersPoints});
    const CachetaState& state = engine_.state();
    const CardIds hand = state.handIds(seatNamed(position));
    // Equal counts and an empty remainder together rule out both a card left over and a card that
    // was never in the hand.
    require(countCards(melds) == std::ssize(hand) && removeMelds(hand, melds).empty(), "the melds are not the hand");
    for (const Ids& meld : melds)
        require(isMeld(meld, state.rules), "no meld: " + Value(meld).toString());

    // Going out with more cards than a normal hand costs the others two points instead of one. A
    // seat with 1 point then drops to 0, not to -1.
    const int loss = countCards(melds) > HAND_SIZE ? 2 : 1;
    // Walks over a copy, because putValue changes points_ inside the loop.
    for (const auto& [seat, points] : Map(points_))
        if (seat != position)
            points_.putValue(seat, std::max(points.asInt() - loss, 0));
}

void CachetaPlay::endMatch(const Value&) {
    record("endMatch");
    // The answer waits for the display time instead of being sent from within the engine's own
    // call.
    after(END_OF_HAND_DISPLAY, own([this] { send("onEndMatch"); }));
}

} // namespace kelmora::selfplay
