/*
 * Plays South's seat at a Buraco table, answers the engine's questions and audits cards and
 * scores. The engine calls the table methods, which record the call and in a few cases send a
 * message straight back. playUser makes one decision per call: confirm a score, buy, meld or
 * discard. The flags set by beginDistribution and endMatch tell playUser and checkInvariants where
 * the hand stands, while endMatch keeps its own sum of the hands to compare with the engine's
 * totals.
 */
#include "BuracoGame.h"

#include "SelfPlay.h"
#include "mobile/buraco/system/MeldOrder.h"

#include <algorithm>

namespace kelmora::selfplay {
namespace {

using namespace buraco;

/// Without some urge to meld, a random player would hardly ever reach the morto or go out.
constexpr double MELD_CHANCE = 0.9;
// Drawn only when the pile holds a card, so an empty pile uses up no random number.
constexpr double TAKE_PILE_CHANCE = 0.3;

/// Every new meld of three cards and every addition of one card, as arguments of "selectCardsAndPlay".
std::vector<Args> legalMeldPlays(const BuracoState& state) {
    // A result from checkMeldPlay means a refusal, hence the negations below. Longer melds come
    // about by adding single cards on later calls.
    std::vector<Args> plays;
    const Cards& hand = state.getCurrentHandCards();
    for (auto first = hand.begin(); first != hand.end(); ++first) {
        for (int meld = 0; meld < std::ssize(state.currentMelds()); ++meld)
            if (!checkMeldPlay(state, {first, 1}, meld))
                plays.push_back({"INSERT_MELD", meld, CardIds{first->getCardId()}});
        // Each iterator starts after the one before it, so a trio comes up once and not in six
        // orders. A hand of 11 cards gives 165 trios. The cheaper question, whether the cards form
        // a meld at all, is asked first.
        for (auto second = first + 1; second != hand.end(); ++second)
            for (auto third = second + 1; third != hand.end(); ++third)
                if (const std::array cards{*first, *second, *third}; isMeld(cards) && !checkMeldPlay(state, cards))
                    plays.push_back({"PLAY_MELD", nullptr, getIdsFromCards(cards)});
    }
    return plays;
}

/// The seed also picks the game length, so that a run covers all three.
TableFactory tableOf(const char* gameType) {
    return [gameType](GameSetup setup) {
        // The remainder chooses the entry: seed 6 gives 1, seed 7 gives 2000 and seed 8 gives
        // 3000.
        constexpr std::array MODES{1, 2000, 3000};
        return std::make_unique<BuracoGame>(setup, gameType, MODES[setup.seed % MODES.size()]);
    };
}

const Registration fourSeats("buraco", tableOf("BURACO"));
const Registration twoSeats("buracomano", tableOf("BURACOMANO"));

} // namespace

BuracoGame::BuracoGame(GameSetup setup, std::string_view gameType, int mode)
    : HeadlessTable(setup), mode_(mode), engine_(*this, gameType, context(), replay_) {}

void BuracoGame::playUser() {
    // Asked before the turn, since a score needs its answer whichever seat is on turn. The flag is
    // cleared before sending, so one score gets one answer.
    if (std::exchange(isShowingScore_, false))
        return send("onEndMatch");
    if (engine_.seatOnTurn() != Seat::South)
        return;

    const BuracoState& state = engine_.state();
    // Buying ends this call. Melds and discards wait for a later one, when the engine says that
    // the user has bought.
    if (!engine_.hasBought()) {
        if (!state.discard.isEmpty() && userRandom().next() < TAKE_PILE_CHANCE)
            return send("selectCardsAndPlay", {"DISCARD", nullptr, CardIds{}});
        return send("onPlay", {"BUY"});
    }
    // With a legal meld at hand, about one call in ten still goes on to the discard. Several melds
    // in one turn take several calls.
    if (const auto plays = legalMeldPlays(state); !plays.empty() && userRandom().next() < MELD_CHANCE)
        return send("selectCardsAndPlay", pickAny(plays));

    Cards discards = state.getCurrentHandCards();
    // checkDiscard returns a value when the card may not be thrown, so what remains is legal. If
    // nothing remains, this call sends no message.
    std::erase_if(discards, [&](SysCard card) {
        return checkDiscard(state, {&card, 1}, engine_.lastDiscard()).has_value();
    });
    if (!discards.empty())
        send("selectCardsAndPlay", {"DISCARD", nullptr, CardIds{pickAny(discards).getCardId()}});
}

void BuracoGame::checkInvariants() {
    // Before the first deal the containers need not add up to a full double deck. The flag is
    // never reset, so the checks also run between hands.
    if (!isDealt_)
        return;
    // Only the newest recorded call is looked at, so a refusal is noticed only if the check runs
    // before another call is recorded.
    require(calls().empty() || calls().back().name != "errorMessage", "a legal play was refused");

    const BuracoState& state = engine_.state();
    // A copy, so that gathering and sorting leave the engine's deck as it is.
    SysContainer all = state.deck;
    const auto gather = [&all](const auto& containers) {
        for (const SysContainer& container : containers)
            all.addCards(container.getCards());
    };
    all.addCards(state.discard.getCards());
    gather(state.hands);
    gather(state.morto);
    for (const auto& team : state.teams) {
        gather(team.melds);
        for (const SysContainer& meld : team.melds)
            require(isMeld(meld.getCards()), "a meld is not valid");
    }
    // Built once and sorted in the same way as the gathered cards. Where a card lies then makes no
    // difference, but a lost or doubled one does.
    static const SysContainer everyCard = [] {
        SysContainer deck = createDoubleDeck();
        deck.sortByOrderAndSuit();
        return deck;
    }();
    all.sortByOrderAndSuit();
    require(all == everyCard, "the 104 cards are not there once each");
}

void BuracoGame::endMatch(const Value& gameInfo) {
    record("endMatch", {gameInfo});
    // Fails if a second score arrives before the first was answered or a new hand was dealt.
    require(!std::exchange(isShowingScore_, true), "a hand was scored twice");
    for (std::size_t team = 0; team < sumOfHands_.size(); ++team) {
        const std::string number = std::to_string(team + 1);
        const Value& scores = gameInfo.get("scores" + number);
        int rows = 0;
        // TOTAL sits in the same map as the rows it sums up, so it counts as 0 here.
        for (const auto& [row, points] : scores.asMap())
            rows += row == "TOTAL" ? 0 : points.asInt();
        require(rows == scores.get("TOTAL").asInt(), "a hand's total is not the sum of its rows");
        sumOfHands_[team] += rows;
        // Only the comparison stops at zero; the sum itself may stay negative. Hands of -150 and
        // 100 leave -50 and must show 0, and a further 200 must then show 150, not 200.
        require(gameInfo.get("T" + number).get("TOTAL_POINTS").asInt() == std::max(sumOfHands_[team], 0),
                "a running total is not the sum of its hands");
    }
}

void BuracoGame::beginConfirmation() {
    record("beginConfirmation");
    // Cleared before the answer goes out, because the engine may begin the match from within send.
    sumOfHands_ = {};
    send("onMatchesChoice", {mode_});
}

void BuracoGame::createDeck(int deckSize) {
    record("createDeck", {deckSize});
}

void BuracoGame::beginDistribution() {
    record("beginDistribution");
    isDealt_ = true;
    isShowingScore_ = false;
}

void BuracoGame::updateFoot(const std::string& position, int chosenFootNumber) {
    record("updateFoot", {position, chosenFootNumber});
}

void BuracoGame::distributeBuraco(const std::string& position, const std::string& cardId, int deckSize,
                                  const CardIds& hand, const std::string& topCard, bool refresh) {
    record("distributeBuraco", {position, cardId, deckSize, hand, topCard, refresh});
    // Only South's full hand is answered. Reports on other seats, or on a hand of another size,
    // are just recorded.
    if (position == seatName(Seat::South) && std::ssize(hand) == HAND_SIZE)
        send("onReadyToPlay");
}

void BuracoGame::handSorted(const std::string& position, const CardIds& hand) {
    record("handSorted", {position, hand});
}

void BuracoGame::boughtFromDrawDeck(const std::string& position, const std::string& cardId, const CardIds& hand,
                                    const std::string& topCard) {
    record("boughtFromDrawDeck", {position, cardId, hand, topCard});
}

void BuracoGame::boughtDiscardPile(const std::string& position, const CardIds& hand, const CardIds& pile) {
    record("boughtDiscardPile", {position, hand, pile});
}

void BuracoGame::meldPlayed(const std::string& position, int indexMeld, const CardIds& meld, const CardIds& hand,
                            bool refresh) {
    record("meldPlayed", {position, indexMeld, meld, hand, refresh});
}

void BuracoGame::discardCard(const std::string& position, const std::string& cardId, const CardIds& hand,
                             int discardSize) {
    record("discardCard", {position, cardId, hand, discardSize});
}

void BuracoGame::adjustCardsOnHand(const std::string& position, const CardIds& hand) {
    record("adjustCardsOnHand", {position, hand});
}

void BuracoGame::moveFootToDeck() {
    record("moveFootToDeck");
}

void BuracoGame::moveFootToHand(const std::string& position, const CardIds& foot) {
    record("moveFootToHand", {position, foot});
}

void BuracoGame::updateScore(int total1, int total2) {
    record("updateScore", {total1, total2});
}

} // namespace kelmora::selfplay
