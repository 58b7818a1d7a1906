/*
 * Plays Mau-Mau for seats A, C and E on the real table, while G holds cards but takes no turn.
 * held_ keeps each hand in order and play discards the front card, so the order set by dealTo and
 * sortHand decides what is played. A turn is announced with turnOf first; then play has the user
 * tap, if it is A's, and sends the discard.
 */
#include "TableScript.h"
#include "mobile/maumau/MauMauGameScreen.h"

namespace kelmora::test {
namespace {

class MauMauScript : public TableScript {
    using Ids = maumau::CardIds;

    static Card& card(const std::string& id) {
        return *dynamic_cast<maumau::MauMauGameScreen&>(table()).hands.getCard(id);
    }

    void playHand() override {
        call("createDeck", 104);
        call("beginDistribution");
        for (const std::string& seat : facts().seats)
            send(dealTo(seat, 5, false));
        call("moveCardFromDeckToDiscard", "c03a99", "b");
        sortHand();
        await("animationEnd");

        // A goes from five cards to one in four rounds. The last card is played outside the loop,
        // so that C and E get no further turn.
        while (held_["A"].size() > 1)
            playRound();
        send(turnOf("A"));
        play("A");
    }

    Steps dealTo(const std::string& seat, std::size_t count, bool refresh) {
        // The seat and a 0 are appended to keep ids apart between hands, as in c07aA0. A count
        // above six would make resize add empty names.
        Ids& hand = held_[seat] = {"c07a", "p12a", "o11b", "e05a", "c10b", "o04a"};
        hand.resize(count);
        for (std::string& id : hand)
            id += seat + "0";
        std::vector<Steps> cards;
        for (const std::string& id : hand)
            cards.push_back(step("distributeMauMau", seat, id, 0, hand, "a", refresh));
        return inOrder(cards);
    }

    void sortHand() {
        await("onReadyToPlay");
        await("sortbyNumber");
        // The new order is just the dealt one reversed. handSorted tells the table, and userPlays
        // later checks the places of the cards against it.
        std::ranges::reverse(held_["A"]);
        call("handSorted", "A", held_["A"]);
    }

    Steps turnOf(const std::string& seat) {
        return inOrder({step("setCurrentPlayer", seat), step("showMauMauPlayTime", 20000, seat)});
    }

    /// The user and C play, and E buys.
    void playRound() {
        for (const char* seat : {"A", "C"}) {
            send(turnOf(seat));
            play(seat);
        }
        send(turnOf("E"));
        // The hand's size makes the id new each time: five cards give e02b15, six give e02b16.
        held_["E"].push_back("e02b" + std::to_string(10 + held_["E"].size()));
        call("boughtFromDrawDeck", "E", Ids{held_["E"].back()}, held_["E"], "a");
        call("pass");
    }

    void play(const std::string& seat) {
        Ids& hand = held_[seat];
        // Copied, since the erase below destroys the string in the hand.
        const std::string id = hand.front();
        if (seat == "A")
            userPlays(id);
        hand.erase(hand.begin());
        call("discardCard", seat, id, hand, 1, 2);
        EXPECT_EQ(await("animationEnd"), listOf(id));
        // An o11 brings a choice of suit, unless it was the last card.
        if (id.starts_with("o11") && !hand.empty())
            chooseSuit(seat);
    }

    void userPlays(const std::string& id) {
        userTurn();
        // From left to right the cards must lie as held_ lists them.
        EXPECT_TRUE(std::ranges::is_sorted(held_["A"], {}, [](const std::string& held) { return card(held).x(); }));
        for (const std::string& held : held_["A"])
            expectTouchable(card(held));
        tap(card(id));
        wait(0.2s);
        tap("discard");
        EXPECT_EQ(await("onPlayMobile", 1s), listOf("normal", id));
    }

    void chooseSuit(const std::string& seat) {
        // Only the user has to tap; for C the choice is just announced.
        if (seat == "A") {
            call("chooseSuit");
            look();
            tap("buttonPaus");
            await("suitChosenMobile", 1s);
        }
        call("showChosenSuit", "p");
    }

    // The lowest total leads: when A has 20, C's 10 comes first, as expectResult checks.
    void endGame() override { call("endMatch", Map{{"A", userWins() ? 0 : 20}, {"C", 10}, {"E", 45}, {"G", 31}}); }
    void expectResult() override {
        look();
        EXPECT_EQ(showing<TextField>("first/player").text(), nickAt(userWins() ? "A" : "C"));
    }
    void closeResult() override {
        tap("jogarButton");
        await("onEndMatch");
        await("onEndGame");
    }

    void reconnect() override {
        const Steps table = anyOrder({dealTo("A", 6, true), dealTo("C", 3, true), dealTo("E", 6, true),
                                      dealTo("G", 1, true), step("createCardOnDiscard", "c03a99"),
                                      step("refreshOrientation", -1), step("showChosenSuit", "p")});
        // The deck and the start of the deal precede the rest of the table, but the turn may come
        // even before the cards.
        send(anyOrder({inOrder({anyOrder({step("createDeck", 80), step("beginDistribution")}), table}), turnOf("A")}));
        await("animationEnd");
        sortHand();
        call("showButtons");
        look();
        wait(9s);
        EXPECT_TRUE(findShowing("current_player_a"));
        expectTouchable(showing("drawPile"));
        play("A");
        playRound();
    }

    std::map<std::string, Ids> held_;
};

const bool entered = TableScript::enter<MauMauScript>(
    {.name = "MauMau", .gameType = "MAUMAU", .seats = {"A", "C", "E", "G"}, .extraArg = listOf(4), .raises = false});

} // namespace
} // namespace kelmora::test
