/*
 * Plays scenes on a Buraco table that is fed by a scripted server: call() and script deliver the
 * server's messages, taps and drags stand for the player, and the checks read both what is shown
 * and what the table sent back. Time passes through wait, waitUntil and drain, so a time limit is
 * often pinned by one check shortly before it and one shortly after. Since server.forget()
 * restarts the counts, an expected number covers only what came after it. One case, on HandResult,
 * needs no table.
 */
#include "BuracoFixture.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/GameFinalScreen.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::buraco {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Online : public BuracoFixture {
protected:
    void open(const std::string& gameType, const std::string& room = "RANKEADA") {
        openOnline<BuracoGameScreen>(gameType, room);
        seatPlayers();
    }

    /// Deals, and gives the player the turn.
    void begin(const std::string& gameType, const test::BuracoScript::Hands& hands) {
        // The order matters: players are seated before the deal, and the turn is named only after
        // the dealt hand has been drained and adjusted, so a test starts with a settled hand and
        // may act at once.
        open(gameType);
        script.deal(hands);
        drain();
        call("adjustCardsOnHand", "SOUTH", script.hand("SOUTH"));
        call("setCurrentPlayer", "SOUTH");
        drain();
    }

    void select(std::string_view cards) { tapCards(buracoCards(cards)); }
    static CardIds selected() { return round().selection.getSelectedPieces(); }
    // The arguments of the latest move: its kind, the index of a meld or null, and the selected
    // cards.
    Value::List lastPlay() { return server.last("BurracoController2.selectCardsAndPlay"); }
    int plays() { return server.count("selectCardsAndPlay"); }

    // The figures add up, which later checks rely on: 85 - 100 - 85 = -100 and 120 + 200 + 100 =
    // 420. The totals before the hand are therefore 300 + 100 = 400 for the first team and 950 -
    // 420 = 530 for the second.
    static Map result(const Value& team1, const Value& team2) {
        return {{"team1", team1},
                {"team2", team2},
                {"T1", Map{{"TOTAL_POINTS", 300}}},
                {"T2", Map{{"TOTAL_POINTS", 950}}},
                {"scores1", Map{{"MELD", 85}, {"FOOT", -100}, {"CARDS_IN_HAND", -85}, {"TOTAL", -100}}},
                {"scores2", Map{{"MELD", 120}, {"PURE_CANASTA", 200}, {"RED_THREE", 100}, {"TOTAL", 420}}}};
    }

    // Forwards each scripted message to the screen's interface on the server, under the same
    // prefix for every method.
    test::BuracoScript script{[this](const std::string& method, const Args& args) {
        server.callWith("BuracoScreenUserInterface." + method, args);
    }};
};

TEST_F(Online, TheLengthIsChosenOnceOrByTheCountdown) {
    open("BURACOFECHADO", "GALERA");
    call("beginConfirmation");
    wait(5s);
    call("beginConfirmation");
    // 15.4 seconds after the first question, but only 10.4 after the second. The answer falls due
    // within the next second, so the countdown must have started anew.
    wait(10.4s);
    EXPECT_EQ(server.count("onMatchesChoice"), 0) << "the second dialog replaces the first";
    wait(1s);
    EXPECT_THAT(server.calls("onMatchesChoice"), ElementsAre(listOf(1)));

    server.forget();
    call("beginConfirmation");
    wait(0.2s);
    tap("button3000");
    // The second tap comes after the choice is made and must not send another; the 12 seconds
    // after it outlast the countdown, which must not answer either.
    tap("button2000");
    wait(12s);
    EXPECT_THAT(server.calls("onMatchesChoice"), ElementsAre(listOf(3000)));
    EXPECT_FALSE(findShowing("BuracoGameDurationSelect"));

    server.forget();
    call("beginConfirmation");
    wait(2s);
    call("drawBotsButton");
    wait(12s);
    EXPECT_EQ(server.count("onMatchesChoice"), 0) << "the offer replaces the question";
    tap("botsButton");
    EXPECT_EQ(server.count("onFillWithBots"), 1);

    call("beginConfirmation");
    wait(2s);
    // The deal closes the dialog but not its countdown, so the default answer 1 is still sent when
    // the time is up.
    script.deal({{"SOUTH", "c03-13a"}});
    wait(0.1s);
    EXPECT_FALSE(findShowing("BuracoGameDurationSelect")) << "it would cover the cards";
    wait(12s);
    EXPECT_THAT(server.calls("onMatchesChoice"), ElementsAre(listOf(1))) << "the server counts the answers";
}

TEST_F(Online, TheDealWaitsForItsLeadTimeAndIsAcknowledgedOnce) {
    open("TRANCA");
    script.deal({{"SOUTH", "c01-11a"}, {"EAST", "e01-11a"}});
    // Measured on the table's own timeline, because seating the players has already used some of
    // it; the wait ends when that timeline reads 9.45 seconds.
    wait(9.45s - table().animTimeline.time());
    EXPECT_EQ(server.count("onReadyToPlay"), 0);
    wait(5s);
    EXPECT_EQ(server.count("onReadyToPlay"), 1);
    EXPECT_EQ(server.count("onSortBySuit"), 1);

    tap("sort_button");
    EXPECT_EQ(server.count("onSortByNumber"), 0) << "the first sort is still awaited";
    // This reply answers the sort that the table requested by itself after the deal. It frees the
    // button, and the next reply, which has no request behind it, must leave the order alone.
    call("handSorted", "SOUTH", buracoCards("c11-01a"));
    drain();
    EXPECT_LT(card("c11a").x(), card("c01a").x());
    call("handSorted", "SOUTH", buracoCards("c01-11a"));
    drain();
    EXPECT_LT(card("c11a").x(), card("c01a").x()) << "nobody asked for that one";
    // The two orders alternate: after the sort by suit, the button asks for the sort by number.
    tap("sort_button");
    EXPECT_EQ(server.count("onSortByNumber"), 1);
}

TEST_F(Online, NoCardFliesBeforeTheTableIsAtRest) {
    open("BURACO");
    wait(10s);
    const Map info = result(listOf("ana", "bia"), listOf("caio", "duda"));
    // Each pass prepares the next: the score sheet leads to another hand, and the second pass adds
    // endGame, whose final screen leads to another match. The ten seconds before the loop make the
    // first deal a late one.
    for (const std::string when : {"a game that starts late", "the next hand", "the next match"}) {
        SCOPED_TRACE(when);
        server.forget();
        script.deal({{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}});
        // Its light waits for the cards.
        call("setCurrentPlayer", "EAST");
        // Polling stops at the first visible card, so the checks below see the table at the very
        // moment when its scaling and the avatars' stepping aside must already be over.
        waitUntil([this] { return !allShowing<Card>().empty(); }, 10s, "the first card");
        EXPECT_EQ(table().obj("table").scaleX(), table().obj("table_big").scaleX());
        EXPECT_TRUE(findShowing("deck2"));
        for (const GameScreen::Position& seat : table().directions)
            EXPECT_EQ(table().obj("avatar_hide_" + seat).position(), table().obj("avatar_off_" + seat).position());
        // The turn was named right after the deal, yet its light may appear only once the table
        // has reported itself ready.
        waitUntil([] { return table().obj("current_player_east").visible(); }, 10s, "the turn");
        EXPECT_EQ(server.count("onReadyToPlay"), 1);

        call("endMatch", info);
        waitUntil([this] { return server.count("onEndMatch") == 1; }, 30s, "the end of the score sheet");
        if (when == "the next hand") {
            call("endGame", info);
            waitUntil([this] { return server.count("onEndGame") == 1; }, 60s, "the end of the final screen");
        }
    }
}

TEST_F(Online, OnlyCardsThatMayMeldStaySelectedTogether) {
    begin("BURACOFECHADO", {{"SOUTH", "c05-07a e07a o02a x00a p09a p11-13a o04a"}});
    // Two sevens and two wilds can form one meld, so all four stay selected, and the tap on the
    // felt plays them as a new meld with no index.
    select("e07a c07a o02a x00a");
    tapFelt();
    EXPECT_EQ(lastPlay(), listOf("PLAY_MELD", nullptr, buracoCards("e07a c07a o02a x00a")));
    // The nine cannot join the sevens, so it replaces them: it stands raised by 10 at 570, while
    // the seven is back at 580.
    select("p09a");
    EXPECT_EQ(selected(), buracoCards("p09a"));
    EXPECT_EQ(card("p09a").y(), 570);
    EXPECT_EQ(card("e07a").y(), 580);

    // The sweep starts on the selected nine and so deselects it, then selects the three cards
    // after it.
    dragAt(*touchPoint(card("p09a")), *touchPoint(card("p13a")));
    EXPECT_EQ(selected(), buracoCards("p11-13a")) << "a sweep toggles what it passes";
}

TEST_F(Online, ASweepEndsWhereTheFingerThatBeganItLifts) {
    begin("BURACO", {{"SOUTH", "c03-13a"}});
    script.meld("SOUTH", 0, "c03-05a");
    drain();
    // The finger leaves the hand and lifts over the felt. The card it began on must stay selected,
    // and the lift must not count as a tap there.
    drag(card("c13a"), table().gameScreen->localToGlobal({700, 300}));
    drain();
    tapMeld(Team::South, 0);
    EXPECT_EQ(lastPlay(), listOf("INSERT_MELD", 0, buracoCards("c13a")));

    stage.pointers().press(*touchPoint(card("c06a")), 0);
    // A second finger taps another card during the sweep. Its lift must not end the sweep of
    // finger 0, which goes on to c07a; the expected list also shows that cards are kept in the
    // order they were touched.
    stage.pointers().press(*touchPoint(card("c08a")), 1);
    stage.pointers().release(*touchPoint(card("c08a")), 1);
    stage.pointers().move(*touchPoint(card("c07a")), 0);
    stage.pointers().release(*touchPoint(card("c07a")), 0);
    EXPECT_EQ(selected(), buracoCards("c13a c06a c08a c07a"));
}

TEST_F(Online, AnOpenPileIsLookedThroughTakenAndDiscardedOn) {
    begin("BURACOFECHADOSUJO", {{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}});
    for (const char* discarded : {"e04a", "e09a", "e11a"})
        script.discard("EAST", discarded);
    drain();
    const Point gathered = card("e11a").position();

    press(showing("discard_area"));
    for (int moves = 1; moves <= 60; ++moves) {
        // Sixty moves of 0.1 add up to only 6 units in 0.6 seconds, a trembling finger that must
        // still count as holding the pile and not as dragging it.
        stage.pointers().move(showing("discard_area").stageBounds().center() + Point{0, 0.1 * moves}, 0);
        wait(0.01s);
    }
    // While held the pile is fanned out and its last card is displaced by this much; release
    // gathers it again without playing.
    EXPECT_EQ(card("e11a").position(), gathered + (Point{80, -100}));
    release();
    wait(0.4s);
    EXPECT_EQ(card("e11a").position(), gathered);

    tap("discard_area");
    wait(0.4s);
    shot("buraco-pile");
    EXPECT_EQ(plays(), 0);
    // With the pile open on the player's turn, a tap on a hand card takes the pile. The empty list
    // shows that the tapped card is neither sent nor selected.
    tap(card("c13a"));
    EXPECT_EQ(lastPlay(), listOf("DISCARD", nullptr, CardIds{}));
    EXPECT_THAT(selected(), IsEmpty());
    script.takePile("SOUTH");
    drain();
    // Taken cards are highlighted but lie at the resting height of 580; the next selection ends
    // the highlight.
    EXPECT_TRUE(card("e04a").highlight3());
    EXPECT_EQ(card("e04a").y(), 580);

    select("c03a");
    EXPECT_FALSE(card("e04a").highlight3());
    press(showing("discard_area"));
    // After the pile has been taken, even a press of 0.9 seconds on its area is a move: it
    // discards the selected card.
    wait(0.9s);
    release();
    EXPECT_EQ(lastPlay(), listOf("DISCARD", nullptr, buracoCards("c03a")));
}

TEST_F(Online, ARestlessFingerLeavesThePileAsItCountsAndRaisesNoTakenCard) {
    begin("BURACO", {{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}});
    tap("discard_area");
    wait(0.5s);
    // The tap came before this card did, so it must not leave the pile marked as open; otherwise
    // the next tap on a hand card would take it.
    script.discard("EAST", "e09a");
    drain();
    tap(card("c13a"));
    EXPECT_EQ(selected(), buracoCards("c13a")) << "the pile was empty when it was tapped";
    tap(card("c13a"));

    script.discard("EAST", "e11a");
    call("setCurrentPlayer", "EAST");
    drain();
    const Point gathered = card("e11a").position();
    const auto isSpread = [&] { return card("e11a").position() != gathered; };
    // Faster than the cards move.
    for (int taps = 0; taps < 4; ++taps) {
        // Four taps cancel out in pairs although the cards are still moving, so the state must
        // follow the number of taps and not the positions. The fifth opens the pile.
        tap("discard_area");
        wait(0.05s);
    }
    wait(0.5s);
    EXPECT_FALSE(isSpread());
    tap("discard_area");
    wait(0.5s);
    EXPECT_TRUE(isSpread());

    call("setCurrentPlayer", "SOUTH");
    drain();
    // An opening made during East's turn does not carry over: the tap selects the card as usual,
    // and the pile closes. Opened again on the player's own turn, it is taken by the same tap.
    tap(card("c13a"));
    EXPECT_EQ(plays(), 0) << "he opened it on another's turn, to look at it";
    EXPECT_EQ(selected(), buracoCards("c13a"));
    wait(0.5s);
    EXPECT_FALSE(isSpread());
    tap("discard_area");
    wait(0.5s);
    tap(card("c13a"));
    EXPECT_EQ(plays(), 1);
    // The refusal from the server must close the pile that the table had left open for taking.
    call("errorMessage", "notyourturn");
    wait(0.5s);
    EXPECT_FALSE(isSpread()) << "it was not to be had";

    tap("discard_area");
    // The pile grows and is then taken while it is still opening. Once all has settled, a card
    // from it must lie level with the hand and not remain raised.
    script.discard("EAST", "e01a");
    script.takePile("SOUTH");
    wait(0.5s);
    script.discard("SOUTH", "c13a");
    drain();
    EXPECT_EQ(card("e09a").y(), 580);
}

TEST_F(Online, OnlyADragThatBeganOnThePileTakesIt) {
    begin("BURACO", {{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}});
    script.buy("SOUTH", "o05a");
    drain();
    select("c03a");
    tap("discard_area");
    // Puts a card on the pile for the drags below. The turn then passes away and back, so that the
    // player starts a new turn with the pile to take, and the counts start at zero.
    script.discard("SOUTH", "c03a");
    call("setCurrentPlayer", "EAST");
    call("setCurrentPlayer", "SOUTH");
    drain();
    server.forget();

    const Point pile = showing("discard_area").stageBounds().center();
    const Point felt = table().gameScreen->localToGlobal({700, 300});
    press(card("c06a"));
    // Crossing the pile is not enough: this finger went down on a hand card, so its whole path
    // counts as a sweep.
    stage.pointers().move(pile, 0);
    stage.pointers().move(felt, 0);
    stage.pointers().release(felt, 0);
    wait(0.5s);
    EXPECT_EQ(plays(), 0) << "a sweep that overshoots the hand";
    stage.pointers().press(pile);
    stage.pointers().cancel();
    // The second is long enough for a hold to fan the pile out, so it shows that the cancelled
    // touch left no timer behind.
    wait(1s);
    EXPECT_EQ(plays(), 0) << "a touch that the system cancels";
    EXPECT_FALSE(round().discardPile.isFannedOut());
    // Too quick to be a hold, yet it takes the pile, because it started there and ended on the
    // felt.
    dragAt(pile, felt, 0.1s);
    EXPECT_EQ(plays(), 1);
    call("setCurrentPlayer", "EAST");
    drain();
    // There is no drain between naming the turn and pressing, so the finger is down before the
    // change of turn has played out.
    call("setCurrentPlayer", "SOUTH");
    stage.pointers().press(pile);
    wait(0.15s);
    stage.pointers().move(felt);
    stage.pointers().release(felt);
    EXPECT_EQ(plays(), 2) << "begun just before the turn, but not to look at it";

    call("setCurrentPlayer", "EAST");
    drain();
    script.discard("EAST", "e09a");
    call("setCurrentPlayer", "SOUTH");
    wait(0.8s);
    tap("discard_area");
    wait(0.3s);
    tap(card("c06a"));
    EXPECT_EQ(plays(), 3) << "nor are two quick taps";
}

TEST_F(Online, ATapOnAClosedPileThatIsBeingTakenRaisesNoCard) {
    begin("TRANCA", {{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}});
    script.discard("EAST", "e09a");
    call("setCurrentPlayer", "EAST");
    drain();
    script.discard("EAST", "e07a");
    call("setCurrentPlayer", "SOUTH");
    script.takePile("SOUTH");
    // Tapped before the taken cards have been drained, so the touch falls among moving cards. It
    // must neither raise nor select the one that ends up in the hand.
    tap("discard_area");
    script.meld("SOUTH", 0, "c07a e07a c08a");
    drain();
    EXPECT_EQ(card("e09a").y(), 580);
    EXPECT_FALSE(card("e09a").selected);
}

TEST_F(Online, TheCountersRemindOfTheBuyAndThenOfTheDiscard) {
    begin("BURACO", {{"SOUTH", "c03-13a"}});
    // The tint compared here is the counter's colour at rest; anything else means that it is
    // reminding.
    const auto lit = [](const std::string& counter) { return table().obj(counter + ".back").tint().color != 0x1A6F2D; };
    // The reminder begins between 3.8 and 4.4 seconds into the turn.
    wait(3.8s);
    EXPECT_FALSE(lit("count_back"));
    wait(0.6s);
    EXPECT_TRUE(lit("count_back"));
    EXPECT_FALSE(lit("count_discard_back")) << "it is empty";

    tap("deck_area");
    EXPECT_EQ(server.last("onPlay"), listOf("BUY"));
    script.buy("SOUTH", "e05a");
    drain();
    // After the buy the reminder moves to the discard counter, with the same delay, even though a
    // card is already selected.
    select("e05a");
    wait(4.4s);
    EXPECT_FALSE(lit("count_back"));
    EXPECT_TRUE(lit("count_discard_back"));

    call("setCurrentPlayer", "WEST");
    drain();
    // Out of turn the table answers by itself: the message appears and no second request reaches
    // the server.
    tap("deck_area");
    wait(0.5s);
    EXPECT_EQ(server.count("onPlay"), 1);
    EXPECT_EQ(textOf("errorMessage/msg"), tr("notyourturn"));
}

TEST_F(Online, TrancasPileStaysClosedAndIsLockedByAThree) {
    begin("TRANCA", {{"SOUTH", "c03-13a"}, {"EAST", "e01-11a"}, {"NORTH", "o01-11a"}, {"WEST", "p01-11a"}});
    script.meld("SOUTH", 0, "c03a");
    script.discard("EAST", "e09a");
    // A three on top locks the pile. The tap then shows the lock and no error message, until the
    // next discard covers the three.
    script.discard("EAST", "e03a");
    drain();
    tap("discard_area");
    wait(2s);
    shot("tranca-locked");
    EXPECT_TRUE(findShowing("tranca_lock"));
    EXPECT_FALSE(findShowing("errorMessage"));

    script.discard("EAST", "e07a");
    wait(2s);
    EXPECT_FALSE(findShowing("tranca_lock"));
    select("c07a");
    tap("discard_area");
    wait(2s);
    // The two cards still share one position, so the tap has not fanned the pile out; it explains
    // how to buy instead.
    EXPECT_EQ(card("e07a").position(), card("e09a").position());
    EXPECT_EQ(textOf("errorMessage/msg"), tr("howToBuyDiscard"));

    call("setCurrentPlayer", "SOUTH");
    drain();
    // The tapped card only confirms: what is sent is the earlier selection, c07a, and not c13a.
    tap(card("c13a"));
    EXPECT_EQ(lastPlay(), listOf("DISCARD", nullptr, buracoCards("c07a")));
    script.takePile("SOUTH");
    drain();
    select("c08a");
    shot("tranca-taken");
    // The card taken from the top and those below it are highlighted in different ways. Playing
    // the top card in a meld ends the highlight of the others.
    EXPECT_TRUE(card("e07a").highlight3());
    EXPECT_TRUE(card("e09a").highlight4());
    script.meld("SOUTH", 1, "c07a e07a c08a");
    EXPECT_FALSE(card("e09a").highlight4());
}

TEST_F(Online, ACrowdedHandShowsItsCanastrasAndWhoHoldsWhat) {
    open("BURACO");
    script.playCrowdedHand();
    drain();
    wait(3s);
    shot("buraco-crowded");
    EXPECT_EQ(round().melds.of(Team::South)[0].label().clip().currentLabel(), "limpa");
    EXPECT_EQ(round().melds.of(Team::North)[1].label().clip().currentLabel(), "suja");

    tapMeld(Team::South, 2);
    select("o08a");
    // Neither the tap on an own meld with nothing selected nor the tap on the other team's meld
    // with a selection may send a move. Only the next one, on an own meld with a card selected,
    // does.
    tapMeld(Team::North, 2);
    EXPECT_EQ(plays(), 0);
    tapMeld(Team::South, 2);
    EXPECT_EQ(lastPlay(), listOf("INSERT_MELD", 2, buracoCards("o08a")));
    // The seventh card without a wild makes the meld worth 200, which is announced.
    script.meld("SOUTH", 2, "o07-13a");
    wait(1.9s);
    shot("buraco-canastra");
    EXPECT_EQ(textOf("CanastraLimpaEffect2/text"), "+200");
    wait(3s);

    // This tap brings the names forward with the number of cards held. They leave by themselves
    // within the next two seconds, and the avatars step back.
    tap(card("c01b"));
    wait(1s);
    shot("buraco-names");
    EXPECT_EQ(textOf("fundo_nome_west/nameTxt"), "caio\nCartas: 5");
    wait(2s);
    EXPECT_FALSE(findShowing("fundo_nome_west"));
    EXPECT_EQ(table().obj("avatar_hide_west").position(), table().obj("avatar_off_west").position());
}

TEST_F(Online, ANewcomerStepsAsideAndATapOnAnAvatarBringsEverybodyForward) {
    begin("BURACO", {{"SOUTH", "c03-13a"}, {"EAST", "e01-06a"}});
    const auto standsAt = [](const std::string& marker) {
        return table().obj("avatar_hide_east").position() == table().obj(marker + "_east").position();
    };
    // The seat changes hands but keeps its cards, which is why the name plate further down counts
    // six for the newcomer.
    call("hideHand", "EAST");
    call("enterPlayer", "EAST", "bot-zeca", "avBot2");
    wait(2s);
    EXPECT_TRUE(standsAt("avatar_show"));
    // An arrival keeps the avatar forward for between 2 and 4.1 seconds; a tap on it only for
    // between 1 and 2.6.
    wait(2.1s);
    EXPECT_TRUE(standsAt("avatar_off"));

    tap("avatar_hide_east");
    wait(1s);
    EXPECT_TRUE(standsAt("avatar_show"));
    EXPECT_EQ(textOf("fundo_nome_east/nameTxt"), "bot-zeca\nCartas: 6");
    wait(1.6s);
    EXPECT_TRUE(standsAt("avatar_off"));
    EXPECT_EQ(plays(), 0) << "the tap is not one on the felt";
}

TEST_F(Online, OnlyTheOtherSeatsSpeakInBalloons) {
    open("BURACO");
    script.playCrowdedHand();
    drain();
    wait(3s);
    // Each seat speaks, the player's own included, to show that its balloon alone is left out.
    for (const auto& [position, nick] : table().getPlayersByPosition())
        call("userMessage", nick, "Aqui fala " + nick, position);
    shot("buraco-balloons");
    EXPECT_FALSE(findShowing("msg_south"));
    EXPECT_EQ(textOf("msg_west/msg"), "Aqui fala caio");

    // East's lies over a meld of ours, whose touch box must not take the tap.
    select("o08a");
    // The selected card makes a wrongly routed tap visible, as it would be added to the meld. The
    // balloon must take the tap, close and open the chat.
    tapAt(showing("msg_east").stageBounds().center());
    EXPECT_EQ(plays(), 0);
    EXPECT_FALSE(findShowing("msg_east"));
    EXPECT_TRUE(table().chat()->open);
}

TEST_F(Online, OnThreeLinesAChangeOfKindIsAnnouncedOnceAndAPeekDropsTheSelection) {
    begin("BURACO", {{"SOUTH", "c03-09a e02a o01-13a p01-13a e03-05a"}});
    script.meld("SOUTH", 0, "c03-09a");
    // Cards that the table has not met are good enough to fill the lines.
    for (int index = 1; index < 19; ++index)
        script.meld("NORTH", index, std::string{"opce"[index % 4]} + "04-08" + char('b' + index / 4), true);
    wait(9s);
    // The added two turns a meld worth 200 into one worth 100, so the announcement is -100.
    script.meld("SOUTH", 0, "c03-09a e02a");
    wait(1.5s);
    EXPECT_EQ(textOf("CanastraLimpaEffect2/text"), "-100");
    wait(3s);
    shot("buraco-three-lines");
    EXPECT_EQ(round().melds.of(Team::South)[0].label().clip().currentLabel(), "suja2");

    select("e04a");
    // The hand now has two lines; the lower rests at 637, so a selected card there stands at 627.
    EXPECT_EQ(card("e04a").y(), 627);
    const Point stacked = card("c07a").position();
    press(round().melds.of(Team::South)[0].touchBox());
    wait(0.5s);
    shot("buraco-peek");
    // During the peek the cards are a full 40 apart.
    EXPECT_EQ(card("c07a").position() - card("c06a").position(), (Point{40, 0}));
    // Lifting must undo the peek completely: the cards return to their stack, the change of kind
    // is not announced again, the selection is dropped, and nothing is sent, although a card was
    // selected while the finger was on the meld.
    release();
    wait(1.5s);
    EXPECT_FALSE(findShowing("CanastraLimpaEffect2"));
    EXPECT_EQ(card("c07a").position(), stacked);
    EXPECT_THAT(selected(), IsEmpty());
    EXPECT_FALSE(card("e04a").selected);
    EXPECT_EQ(card("e04a").y(), 637);
    EXPECT_EQ(plays(), 0);
}

TEST_F(Online, KelBuracosColumnsOpenASecondRow) {
    const std::vector<std::string> ours{"c10-03a", "e11-08a c02a e06-04a", "o13-09a",           "p13-01a", "o06-03a",
                                        "c13-11a", "e13b c13b o13b",       "p12-09b x00a p07b", "c07-04b"};
    const std::vector<std::string> theirs{"o09-01b", "p06-03b", "e09-03b", "c12-09b"};
    std::string north, east;
    for (const std::string& meld : ours)
        north += meld + " ";
    for (const std::string& meld : theirs)
        east += meld + " ";
    // The one who lays a meld must hold its cards, so each hand is the joined list of melds plus a
    // few cards that remain in it.
    begin("KELBURACO", {{"SOUTH", "o01-02a o07-08a c01a e01-03a e12-13a y00b"},
                        {"NORTH", north + "c01b"},
                        {"EAST", east + "c02-03b"},
                        {"WEST", "e10-12b"}});
    shot("kelburaco-empty");
    const double strip = table().guiLayer->child("errorMessage").y();
    // Closing the scoreboard must not move the message strip into the space where the melds will
    // lie.
    tap("scoreboard/closeButton");
    EXPECT_EQ(table().guiLayer->child("errorMessage").y(), strip) << "below the first row of melds";
    EXPECT_GT(strip, 300);
    for (int index = 0; index < std::ssize(ours); ++index)
        script.meld("NORTH", index, ours[index]);
    for (int index = 0; index < std::ssize(theirs); ++index)
        script.meld("EAST", index, theirs[index]);
    drain();
    wait(3s);
    shot("kelburaco-columns");
    // Nine melds in six columns put the seventh under the first, 232 lower, just as the column
    // layout computes it.
    EXPECT_EQ(card("e13b").position() - card("c10a").position(), (Point{0, 232}));
    EXPECT_EQ(card("c03a").y() - card("c10a").y(), 126) << "the last play was the other side's";
    EXPECT_NEAR(card("o09b").x(), 616.5, 0.1);
    // The sixth of eight cards lies at the foot of the stack with the next one only 18 below, too
    // little to show its suit.
    EXPECT_FALSE(card("c05a").child("suit").visible());
}

TEST_F(Online, KelBuracosIndexGrowsPastTwentyMelds) {
    begin("KELBURACO", {{"SOUTH", "c03-13a"}});
    // The count lives in the lambda, so each call only adds the melds still needed to reach its
    // argument. Sides alternate, and the suit and last letter are chosen so that no card occurs
    // twice.
    auto layUpTo = [this, laid = 0](int melds) mutable {
        for (; laid < melds; ++laid)
            script.meld(laid % 2 ? "EAST" : "NORTH", laid / 2,
                        std::string{"opce"[laid % 4]} + "10-07" + char('b' + laid / 4), true);
        wait(10s);
        // The Point merely carries two scales: x for the value's text and y for the suit.
        return Point{card("o10b").text("valueTxt").scaleY(), card("o10b").child("suit").scaleY()};
    };
    const Point usual = layUpTo(1);
    // Twenty melds must leave the scales exactly as they were with one; the growth starts at the
    // twenty-first.
    EXPECT_EQ(layUpTo(20), usual);
    const Point grown = layUpTo(21);
    EXPECT_NEAR(grown.x / usual.x, 101.0 / 96, 0.001);
    EXPECT_NEAR(grown.y / usual.y, 65.0 / 60, 0.001);
    layUpTo(24);
    shot("kelburaco-full");
}

TEST_F(Online, MortosGoToAHandAndToTheEmptyDrawPile) {
    begin("BURACOJUSTIFICADOMANO", {{"SOUTH", "c03-13a"}, {"NORTH", "e03-05a"}});
    call("createDeck", 1);
    // North lays down its whole hand and so receives one foot as a new hand. The messages follow
    // each other without a pause, so each must work while the previous one is still being shown.
    script.meld("NORTH", 0, "e03-05a");
    call("moveFootToHand", "NORTH", buracoCards("o01-11b"));
    call("boughtFromDrawDeck", "NORTH", "p05a05", buracoCards("o01-11b p05a"), "");
    // North has just bought the last card of the draw pile, so the other foot takes its place, and
    // the counter shows its 11 cards.
    call("moveFootToDeck");
    drain();
    EXPECT_EQ(round().melds.of(Team::North).size(), 1U);
    EXPECT_TRUE(findShowing("foot_north1"));
    EXPECT_FALSE(findShowing("foot1") || findShowing("foot2"));
    EXPECT_TRUE(findShowing("deck"));
    EXPECT_EQ(textOf("count_back/size"), "11");
}

TEST_F(Online, ARestoredHandFadesInWhole) {
    open("TRANCA");
    call("updateScore", 40, 15);
    // The last argument marks the deal as restored: the cards appear in place instead of flying
    // in.
    script.deal({{"SOUTH", "c03-07a"}, {"EAST", "e01-04a"}}, true);
    script.meld("SOUTH", 0, "o04-07a", true);
    call("createCardOnDiscard", "p09a09", 1);
    call("createCardOnDiscard", "p03a03", 2);
    call("refreshDiscardSize", 2);
    call("refreshFoots", false, false, true, false, 1);
    call("setCurrentPlayer", "SOUTH");
    // Nothing may be seen before the table is ready, not even the lock that the three on the pile
    // calls for. Two seconds later everything is there at once.
    wait(7.5s);
    EXPECT_THAT(allShowing<Card>(), IsEmpty());
    EXPECT_FALSE(findShowing("tranca_lock"));
    wait(2s);
    shot("tranca-restored");
    // Two hands of 5 and 4 cards, a meld of 4 and the 2 on the pile.
    EXPECT_EQ(allShowing<Card>().size(), 15U);
    for (const char* piece : {"tranca_lock", "foot1", "foot_east2", "sort_button", "deck2", "MeldLabel"})
        EXPECT_TRUE(findShowing(piece)) << piece;
    EXPECT_EQ(textOf("nos_pts"), "40");
    EXPECT_EQ(textOf("count_discard_back/size"), "2");
    EXPECT_EQ(server.count("onSortBySuit"), 1);
    select("c05a");
    EXPECT_EQ(selected(), buracoCards("c05a"));
}

TEST_F(Online, APileOfWhichOnlyTheTopWasRestoredIsTakenWhole) {
    open("BURACO");
    script.deal({{"SOUTH", "c03-07a"}, {"EAST", "e01-04a"}}, true);
    // The pile counts three cards, but only its top one exists on the table until the pile is
    // taken.
    call("createCardOnDiscard", "p09a09", 3);
    call("setCurrentPlayer", "SOUTH");
    wait(10s);
    call("boughtDiscardPile", "SOUTH", buracoCards("c03-07a p07-09a"), buracoCards("p07-09a"));
    drain();
    shot("buraco-restored-pile-taken");
    // 5 + 4 + 3: the two cards below the top are created on the way to the hand, face up,
    // highlighted and ready to be selected.
    EXPECT_EQ(allShowing<Card>().size(), 12U);
    EXPECT_FALSE(card("p07a").fliped());
    EXPECT_TRUE(card("p07a").highlight3());
    select("p07a");
    EXPECT_EQ(selected(), buracoCards("p07a"));
}

TEST_F(Online, AHandRestoredInPlaceKeepsTheTurnThatWasNamedBefore) {
    begin("BURACO", {{"SOUTH", "c03-13a"}});
    for (const bool bought : {true, false}) {
        call("setCurrentPlayer", "EAST");
        drain();
        // The turn and the buy are reported before the hand is restored, so the restoring must not
        // reset either of them. Both values are tried, since a lost one could pass for the
        // default.
        call("setCurrentPlayer", "SOUTH");
        call("setBoughtThisTurn", bought);
        wait(0.3s);
        script.deal({{"SOUTH", "c03-12a"}}, true);
        wait(10s);
        EXPECT_TRUE(findShowing("current_player_south"));
        EXPECT_EQ(round().mayDiscard(), bought);
        // The reminder shows that the turn is really running again and not only marked by the
        // light.
        if (!bought)
            waitUntil([] { return table().obj("count_back.back").tint().color != 0x1A6F2D; }, 1s,
                      "the reminder to buy");
    }
}

TEST(HandResult, TheTotalBeforeAHandIsTheOneKeptUnlessTheTableMissedAHand) {
    struct Case {
        int kept, hand, total, before;
    };
    // The kept total wins if adding the hand to it gives the new total, with zero as the floor:
    // 100 - 150 counts as 0, so 100 stays. Otherwise the hand is subtracted: 0 + 420 is not 950,
    // so the total before was 950 - 420 = 530.
    for (const auto& [kept, hand, total, before] : {Case{0, -150, 0, 0},
                                                    {0, 400, 250, -150},
                                                    {250, 100, 350, 250},
                                                    {100, -150, 0, 100},
                                                    {0, 420, 950, 530},
                                                    {900, 300, 300, 0}}) {
        // Only the first team is filled in, and totalBefore is asked for index 0.
        const HandResult result{{total, 0}, {Map{{"TOTAL", hand}}, Map()}};
        EXPECT_EQ(result.totalBefore(0, kept), before) << kept << " and " << hand << " make " << total;
    }
}

TEST_F(Online, AGameGivenUpBeforeItsScoreSheetLeavesNoTotalToTheNext) {
    begin("BURACO", {{"SOUTH", "c03-13a"}});
    Map info = result(listOf("ana", "bia"), listOf("caio", "duda"));
    call("endMatch", info);
    // Follows at once, so the final screen takes over before the score sheet has been shown.
    call("endGame", info);
    wait(30s);
    // The first hand of a new game: -100 from nothing stays at 0. Had the old 300 been kept, it
    // would not fit this total, and the sheet would show 0 + 100 = 100 as the total before.
    info.putValue("T1", Map{{"TOTAL_POINTS", 0}});
    call("endMatch", info);
    wait(6s);
    EXPECT_EQ(textOf("lastMatchs1"), "0");
}

TEST_F(Online, APlayerOfTheSecondTeamSeesTheOwnTeamFirst) {
    begin("TRANCA", {{"SOUTH", "c03-13a"}, {"NORTH", "o01-11a"}, {"WEST", "p10a"}, {"EAST", "e01-06a"}});
    // The player's own team is the second one here, so its figures must change places with the
    // first team's wherever they are shown.
    Map info = result(listOf("caio", "duda"), listOf("ana", "bia"));
    info.putValue("WEST", script.hand("WEST"));
    info.putValue("NORTH", script.hand("NORTH"));
    // One card more than East was dealt: the list sent with the result is the one to be revealed.
    info.putValue("EAST", buracoCards("e01-07a"));
    call("endMatch", info);
    wait(1s);
    shot("tranca-revealed");
    // A single revealed card lies in the middle of West's edge, at 280.
    EXPECT_EQ(card("p10a").y(), 280);
    EXPECT_FALSE(card("e06a").fliped());

    wait(4.3s);
    EXPECT_FALSE(findShowing("redThree1"));
    wait(0.7s);
    shot("tranca-score");
    EXPECT_EQ(textOf("redThree1"), "100");
    // 950 - 420 = 530 for the own team, then 300 + 100 = 400 for the other.
    EXPECT_EQ(textOf("lastMatchs1"), "530");
    EXPECT_EQ(textOf("lastMatchs2"), "400");
    EXPECT_EQ(textOf("player_name_2"), "caio");
    EXPECT_TRUE(findShowing("player_0/bottom_left"));
    EXPECT_FALSE(findShowing("c5001"));
    // The waits add up to 14.9 seconds since the result arrived; the acknowledgement follows
    // within the next 0.2.
    wait(8.9s);
    EXPECT_EQ(server.count("onEndMatch"), 0);
    wait(0.2s);
    EXPECT_EQ(server.count("onEndMatch"), 1);

    call("endGame", info);
    // The final screen swaps the teams in the same way, so team1 stands for the player's side.
    EXPECT_EQ(table().finalScreen->result().team1points, 950);
    EXPECT_THAT(table().finalScreen->result().team1names, ElementsAre("ana", "bia"));
    wait(30s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    EXPECT_EQ(table().obj("avatar_hide_west").position(), table().obj("avatar_show_west").position());
}

TEST_F(Online, ADealThatOvertakesTheScoreSheetIsKept) {
    begin("BURACO", {{"SOUTH", "c03-13a"}, {"WEST", "p10a"}});
    Map info = result(listOf("ana", "bia"), listOf("caio", "duda"));
    info.putValue("WEST", script.hand("WEST"));
    call("endMatch", info);
    // Sent without a pause after the result, so it must be held back until the score sheet is over
    // and may not cut it short.
    script.deal({{"SOUTH", "o03-13a"}, {"WEST", "p10a"}});
    wait(6s);
    EXPECT_TRUE(findShowing("BuracoEndGameScreen"));
    wait(15s);
    EXPECT_EQ(server.count("onEndMatch"), 1);
    // One for the deal in begin() and one for the deal that was held back.
    EXPECT_EQ(server.count("onReadyToPlay"), 2);
    EXPECT_EQ(allShowing<Card>().size(), 12U);
    // West's card was revealed with the result; as part of the new hand it must lie face down
    // again.
    EXPECT_TRUE(card("p10a").fliped());
}

TEST_F(Online, UnknownCardsAndAnEmptySeatDoNotStopTheHand) {
    begin("KELBURACOMANO", {{"SOUTH", "c03-13a"}, {"NORTH", "e01-11a"}});
    // None of these messages fits the table: a card that North does not hold, a meld index of 1
    // with no meld before it, an index of -1, and null lists. They must be passed over, leaving no
    // meld and a hand that can still be played.
    call("discardCard", "NORTH", "o05b05", script.hand("NORTH"), 1);
    call("boughtDiscardPile", "SOUTH", script.hand("SOUTH"), buracoCards("o05b"));
    call("meldPlayed", "SOUTH", 1, buracoCards("c03-05a"), buracoCards("c06-13a"));
    call("meldPlayed", "SOUTH", -1, buracoCards("c03-05a"), script.hand("SOUTH"));
    call("meldPlayed", "SOUTH", 0, nullptr, nullptr);
    drain();
    EXPECT_THAT(round().melds.of(Team::South), IsEmpty());
    select("c03a");
    EXPECT_EQ(selected(), buracoCards("c03a"));

    EXPECT_EQ(table().scoreboard->eastPlayer, "bia");
    // The seat's name disappears from the scoreboard and, further down, from the score sheet, even
    // though the result still lists it.
    call("hideHand", "NORTH");
    EXPECT_EQ(table().scoreboard->eastPlayer, "");
    call("endMatch", result(listOf("ana"), listOf("bia")));
    wait(6.6s);
    EXPECT_EQ(textOf("player_name_1"), "ana");
    EXPECT_FALSE(showsText("bia"));
    EXPECT_FALSE(findShowing("player_0"));

    leave();
    // With the 6.6 seconds before, this passes the 15 seconds or so after which the score sheet
    // would be acknowledged.
    wait(10s);
    EXPECT_EQ(server.count("onEndMatch"), 0) << "the countdown ends with the table";
}

} // namespace
} // namespace kelmora::buraco
