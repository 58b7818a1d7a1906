/*
 * Drives the bingo lounge through its public surface: a scripted server answers or withholds
 * calls, taps and typing act for the user, and wait advances the clock. The tests follow a card
 * from purchase through marking, claims and the final screen back to the lobby, then cover chat,
 * sound and the tutorial. Many depend on two timings: cards are bought when under ten seconds
 * remain, and the table resets about ten seconds after a round ends.
 */
#include "mobile/bingo/BingoGameScreen.h"
#include "mobile/bingo/CardView.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/audio/Audio.h"
#include "platform/device/Application.h"
#include "support/app/TableTest.h"
#include "support/platform/ScriptedDevice.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using namespace bingo;
using Numbers = std::vector<int>;
using Calls = std::vector<Value::List>;
using testing::Contains;
using testing::Not;

/// Column c holds 15c + `first` and the four numbers after it: with 1, the top row is 1, 16, 31, 46, 61.
BingoCard cardFrom(int id, int first = 1) {
    // The inner lists are rows, so a column's numbers are found by going down. A `first` of 1, 6
    // or 11 gives cards with no number in common, each within the usual fifteen numbers per
    // column.
    BingoCard card;
    card.bingoCardId = id;
    card.bingoGameId = 77;
    for (int row = 0; row < 5; ++row)
        card.numbers.push_back({first + row, first + row + 15, first + row + 30, first + row + 45, first + row + 60});
    // The centre counts towards a pattern without a mark, which is why the middle row needs just
    // 3, 18, 48 and 63.
    card.numbers[2][2] = BingoCard::FREE;
    return card;
}

// The patterns are row, column, diagonal and four corners. In the last two cases 1, 2 and 4 are
// marked but were not called. Alone they complete nothing and the middle row wins; adding 5
// completes the first column with false marks, and that spoils the valid row as well.
TEST(BingoCard, WinsWithAPatternOfCalledMarksUnlessAnotherHasAFalseOne) {
    const struct {
        Numbers marked, called;
        bool wins;
    } cases[] = {
        {{}, {}, false},
        {{3, 18, 48, 63}, {3, 18, 48, 63}, true},
        {{1, 2, 3, 4, 5}, {1, 2, 3, 4, 5}, true},
        {{5, 19, 47, 61}, {5, 19, 47, 61}, true},
        {{1, 5, 61, 65}, {1, 5, 61, 65}, true},
        {{1, 5, 61, 65}, {1, 5, 61}, false},
        {{3, 18, 48, 63, 1, 2, 4}, {3, 18, 48, 63}, true},
        {{3, 18, 48, 63, 1, 2, 4, 5}, {3, 18, 48, 63}, false},
    };
    for (const auto& [marked, called, wins] : cases) {
        BingoCard card = cardFrom(1);
        card.numbersMarked = marked;
        EXPECT_EQ(card.alreadyBingoCheck(called), wins) << Value(marked);
    }
}

class Bingo : public TableTest {
protected:
    // Defaults that let a purchase succeed: 100 coins a card, 14 seconds to the start and an
    // approved check. The 900 is the id given to a power-up earned during play. Tests override
    // these before the step that reads them.
    Bingo() {
        server.reply("getCardPrice", 100);
        server.reply("getTimeLeftToStart", 14000);
        server.reply("checkBuyCard", true);
        server.reply("saveGift", 900);
    }

    GameScreen& enter(bool tutorialDone = true) {
        auto& lounge = openOnline<BingoGameScreen>("BINGO", "bingo_level_1", listOf(tutorialDone, false));
        SoundMananger::enabled = true;
        return lounge;
    }
    // Cards are handed over before the round starts, as for a user who has already bought. The
    // wait lets the opening of the round pass before a test taps a card.
    void play(const std::vector<BingoCard>& cards) {
        enter();
        call("bingoGameInfo", 42, 17, 0, 3, 2500);
        call("setBingoCards", cards);
        call("bingoStarted", 77);
        wait(1.3s);
    }
    void callBalls(const Numbers& balls) {
        for (const int ball : balls) {
            call("numberCalled", ball);
            wait(0.5s);
        }
    }
    // Kinds and ids travel as two parallel lists. The id comes back in updateGift once the
    // power-up is used or pushed out, which is how the tests tell one from another.
    void give(const std::string& kind, int id) {
        call("showGiftLoaded", listOf("BINGO_PU_" + kind), listOf(id));
        wait(0.5s);
    }

    static CardView& card(char letter) { return table().obj<CardView>(std::string("card") + letter); }
    // Looks the number up on the card as it is now, so after a card change the same call finds the
    // new numbers. Indexes run from 1. A missing number throws instead of tapping a wrong cell.
    static Clip& cell(char letter, int number) {
        for (int index = 1; index <= BingoCard::CELLS; ++index)
            if (card(letter).card->valueAt(index) == number)
                return card(letter).cell(index);
        throw std::runtime_error("The card lacks " + std::to_string(number));
    }
    // A tap toggles, so listing a number twice marks it and takes the mark off again.
    void mark(char letter, const Numbers& numbers) {
        for (const int number : numbers)
            tap(cell(letter, number));
    }
    void scroll() {
        tap("nextCardsDown");
        wait(0.6s);
    }
    /// Goes on with the tutorial by its button and its clock.
    void reach(int step) {
        const Clip& panel = table().obj("tutorial");
        // Steps without a button advance by the clock, one second per try. The limit of 40 keeps a
        // stuck tutorial from looping for ever, and the exact comparison afterwards also catches a
        // step that was jumped over. A failed ASSERT leaves just this helper, not the calling
        // test.
        for (int tries = 0; panel.currentFrame() < step && tries < 40; ++tries)
            findShowing("nextBtn") ? tap("nextBtn") : wait(1s);
        ASSERT_EQ(panel.currentFrame(), step);
    }
    static std::string text(std::string_view path) { return table().obj<TextField>(path).text(); }
    static std::vector<std::string> heard() { return scripted<ScriptedSpeaker>().names(); }
};

TEST_F(Bingo, APurchaseIsCheckedAtTheTapAndMadeUnderTenSeconds) {
    // One request is made per kind of card, so the answer depends on the second argument.
    server.replyWith("buyCard", [](const Value::List& args) {
        BingoCard special = cardFrom(4, 8);
        special.special = true;
        return args.at(1) == "NORMAL" ? listOf(cardFrom(1), cardFrom(2, 6), cardFrom(3, 11)) : listOf(special);
    });
    enter();
    call("bingoGameInfo", 42, 17, 0, 3, 2500);
    call("chat", listOf("bia: ", "Boa sorte a todos, hoje eu levo esse prêmio!"));
    call("nextGameStartsIn", 0);
    // The form starts with one normal card. Taking it away leaves nothing to buy, and the buy
    // button then sends no check.
    tap("normalCardMinus");
    tap("lobbyBuyBtn");
    EXPECT_EQ(server.count("checkBuyCard"), 0);
    for (int i = 0; i < 5; ++i)
        tap("normalCardPlus");
    tap("specialCardPlus");
    // Five taps end at three normal cards: 3 x 100 plus 200 for the special one makes 500.
    EXPECT_EQ(text("lobbyBuyCard.form.buyCardTotal"), "500");
    wait(1s);
    shot("bingo-lobby");

    tap("lobbyBuyBtn");
    EXPECT_EQ(server.last("BingoGameBridge.checkBuyCard"), listOf(4, listOf("NORMAL", "NORMAL", "NORMAL", "ORDENED")));
    EXPECT_EQ(text("lobbyBuyCard.waiting.numberCardInfo"), tr("bingoCardPlay", 4, "s"));
    tap("lobbyCancelBtn");
    // Cancelling gives back the reserved cards as two counts, normal first and special second.
    EXPECT_EQ(server.last("removeCurrentCardNumberAndPrize"), listOf(3, 1));
    // The first click buys again and puts the cancel button under the finger; the second must not
    // hit it.
    doubleClick("lobbyBuyBtn");
    EXPECT_EQ(server.count("removeCurrentCardNumberAndPrize"), 1) << "the cancel button takes its place";
    wait(0.5s);
    shot("bingo-waiting");
    EXPECT_EQ(server.count("buyCard"), 0);

    // The round has begun by the time the cards arrive.
    server.reply("getTimeLeftToStart", -1);
    // About 4.5 of the 14 seconds have now passed, so the time left drops below ten and the
    // purchase goes out. The -1 answers the lounge's next question about the time.
    wait(3s);
    EXPECT_EQ(server.calls("buyCard"), (Calls{listOf(3, "NORMAL"), listOf(1, "ORDENED")}));
    // 77 is the game id that cardFrom writes on the cards.
    EXPECT_EQ(Register::getInstance().getValue("lastGameData").at(0), "77");
    callBalls({1, 22, 40, 57, 70, 9, 33});
    mark('A', {1});
    mark('B', {22, 40, 70});
    give("TIME", 1);
    give("CHANGE", 2);
    wait(2s);
    shot("bingo-round");
    scroll();
    EXPECT_EQ(card('D').y(), 349);
    EXPECT_TRUE(card('B').child("tipUp").visible());
    Application::get().close();
    // During a round a request to close asks first; option1 stays, which is why the test still has
    // to leave.
    EXPECT_FALSE(Application::get().hasExited());
    tap("confirmation/option1");
    leave();
    EXPECT_EQ(server.last("onPropagableAction").at(0), "quit");
}

TEST_F(Bingo, AFailedOrRefusedPurchaseReturnsToTheForm) {
    enter();
    // An empty answer stands for a failed purchase. After 6 of 14 seconds it has been tried, and
    // both reserved cards are given back.
    server.reply("buyCard", Value());
    call("bingoScheduled", 0);
    tap("specialCardPlus");
    tap("lobbyBuyBtn");
    wait(6s);
    EXPECT_EQ(server.calls("removeCurrentCardNumberAndPrize"), Calls{listOf(1, 1)});

    // One that waits through a round is checked again after it.
    call("bingoStarted", 5);
    wait(2s);
    tap("lobbyBuyBtn");
    server.reply("checkBuyCard", false);
    server.reply("getUserCoins", 30);
    // The second check, made while the round ran, was approved. The third comes by itself once the
    // final screen is over and is the one refused, so the form is back for the next tap.
    call("bingoEnded", listOf(), listOf(), listOf());
    wait(11s);
    EXPECT_EQ(server.count("checkBuyCard"), 3);
    tap("lobbyBuyBtn");
    EXPECT_TRUE(showsText("Você não tem moedas suficientes para jogar."));
}

TEST_F(Bingo, AnUnansweredPurchaseReturnsToTheFormAfterItsRound) {
    // The purchase is sent but gets no answer, through the whole round. The lounge must not wait
    // for it for ever: after the reset the form is offered again.
    server.hold("buyCard");
    enter();
    call("bingoScheduled", 0);
    tap("lobbyBuyBtn");
    wait(14s);
    ASSERT_EQ(server.count("buyCard"), 1);
    call("bingoStarted", 78);
    wait(60s);
    call("bingoEnded", listOf("bia"), listOf(), listOf());
    wait(11s);
    EXPECT_TRUE(findShowing("lobbyBuyBtn"));
}

TEST_F(Bingo, ACancelledPurchaseIsNotMade) {
    enter();
    call("nextGameStartsIn", 0);
    tap("lobbyBuyBtn");
    EXPECT_EQ(text("lobbyBuyCard.waiting.numberCardInfo"), tr("bingoCardPlay", 1, ""));
    tap("lobbyCancelBtn");
    // Runs past the whole countdown, including the ten-second mark at which an order still
    // standing would be bought.
    wait(14s);
    EXPECT_EQ(server.count("buyCard"), 0);
}

TEST_F(Bingo, ACardThatAwaitsItsVerdictIsNotChanged) {
    play({cardFrom(1)});
    callBalls({1, 2, 3, 4, 5});
    mark('A', {1, 2, 3, 4, 5});
    give("CHANGE", 7);
    // Holding the answer keeps the claim open while the user goes on tapping. The verdict belongs
    // to the card as it was claimed, so neither a change nor a new mark may reach it.
    server.hold("callBingo");
    tap("cardA/bingoButton");
    call("errorMessage", "Boa sorte!"); // hides the busy icon
    tap("BINGO_PU_CHANGE");
    tap("closeInfo");
    mark('A', {20});
    EXPECT_EQ(server.count("changeCard"), 0);
    server.answer("callBingo", true);
    EXPECT_TRUE(card('A').child("cardWinnerOverlay").visible());
}

TEST_F(Bingo, MarksAreReportedWithTheNextBallAndAClaimIsJudged) {
    play({cardFrom(1), cardFrom(2, 6)});
    // Marks are collected until the next ball. By then 1 is marked and 2 has been marked and
    // unmarked, so the two are reported in separate calls.
    mark('A', {1, 2, 2});
    callBalls({1});
    EXPECT_EQ(server.last("markNumberService"), listOf(1, listOf(1)));
    EXPECT_EQ(server.last("unmarkNumberService"), listOf(1, listOf(2)));
    callBalls({5, 61});
    // Counts called numbers that are on the card but not marked: 5 and 61, since 1 already is.
    EXPECT_EQ(text("cardA.tipDown.tipNumber"), "2");
    // 17 was not called; it is there to be shown as wrong after the claim.
    mark('A', {5, 61, 17});

    // Three corners: holding the fourth tells the lounge, and does not mark it.
    const Point corner = cell('A', 65).stageBounds().center();
    // A drag from a point to itself is a long press. It must not end as a tap, or 65 would be
    // marked before it is called.
    dragAt(corner, corner, 1.2s);
    EXPECT_EQ(server.last("sendChatText"), listOf("Estou por uma! Esperando a bola 65.", "ana: "));
    EXPECT_FALSE(card('A').isMarked(25));

    server.reply("callBingo", false);
    server.reply("getPrizeLeft", 2);
    tap("cardA/bingoButton");
    // The claim carries the marks no ball has reported yet. 1 went out earlier and is left out,
    // and there are no pending removals.
    EXPECT_EQ(server.last("callBingo"), listOf(1, listOf(5, 61, 17), listOf()));
    wait(2.1s);
    EXPECT_EQ(text("cardA.wrongOverlay.counter"), "3");
    EXPECT_TRUE(cell('A', 17).child("wrong").visible());
    // While the penalty counter runs, the card takes neither a mark nor another claim.
    mark('A', {65});
    tap("cardA/bingoButton");
    EXPECT_FALSE(card('A').isMarked(25));
    EXPECT_EQ(server.count("callBingo"), 1);
    server.reply("getPrizeLeft", 0);
    tap("cardB/bingoButton");
    wait(0.5s);
    shot("bingo-refused");

    // Lets the penalty run out; the corners 1, 5, 61 and 65 can then be completed.
    wait(3s);
    callBalls({65});
    mark('A', {65});
    server.reply("callBingo", true);
    tap("cardA/bingoButton");
    tap("cardB/bingoButton");
    EXPECT_EQ(server.count("callBingo"), 3);
    EXPECT_THAT(heard(), Contains("bingo_pt_BR_masc"));
    call("bingo", "ana", 1, 1200);
    EXPECT_EQ(text("prizeCard.bingoPrizeLeft"), "1/3");
    tap("historicChatClick");
    wait(1s);
    shot("bingo-won");

    call("bingoEnded", listOf("ana", "bia", "caio", "ana", "duda"), listOf(1200, 600, 300, 200, 100), listOf("bia"));
    wait(1s);
    // Names and prizes are parallel lists, and ana appears twice: 1200 + 200 = 1400.
    EXPECT_TRUE(showsText("Você ganhou 1400 moedas!"));
    EXPECT_FALSE(table().hasGameBegan());
    shot("bingo-final");
    wait(9.5s);
    EXPECT_FALSE(card('A').visible());
    EXPECT_TRUE(findShowing("lobbyBuyBtn"));
    EXPECT_TRUE(showsText("Vencedores"));
    shot("bingo-after");
}

TEST_F(Bingo, CardsBoughtDuringTheFinalScreenSurviveTheReset) {
    server.reply("buyCard", listOf(cardFrom(9)));
    // With six seconds left the purchase is already due while the final screen is up, so the reset
    // comes after the cards have arrived and must not clear them.
    server.reply("getTimeLeftToStart", 6000);
    enter();
    tap("lobbyBuyBtn");
    call("bingoEnded", listOf("bia"), listOf(), listOf());
    call("bingoScheduled", 0);
    wait(6s);
    call("bingoStarted", 78);
    wait(10s);
    ASSERT_TRUE(card('A').showing());
    EXPECT_EQ(card('A').card->bingoCardId, 9);
}

TEST_F(Bingo, PaidCardsAreNeitherOfferedAgainNorLostUnasked) {
    server.reply("getTimeLeftToStart", 16000);
    // The reset falls about ten seconds after the round. The cards are paid for at 8 seconds,
    // before it, or at 10.5, after it; the outcome has to be the same.
    for (const bool paidAfterReset : {false, true}) {
        // Drops the calls recorded in the previous pass, so the counts below belong to this one.
        server.forget();
        server.hold("buyCard");
        enter();
        tap("lobbyBuyBtn");
        call("bingoEnded", listOf("bia"), listOf(), listOf());
        call("bingoScheduled", 0);
        // Opens the question about leaving while the purchase is unanswered. By the time option2
        // agrees to leave, the cards are paid for, so that old answer no longer counts and closing
        // has to ask anew.
        pressBack();
        wait(paidAfterReset ? 10.5s : 8s);
        server.answer("buyCard", listOf(cardFrom(9)));
        tap("confirmation/option2");
        ASSERT_TRUE(ScreenStack::isTableActive()) << "asked before they were paid for";
        Application::get().close();
        ASSERT_FALSE(Application::get().hasExited());
        tap("confirmation/option1");
        wait(paidAfterReset ? 0.1s : 3s);
        EXPECT_FALSE(findShowing("lobbyBuyBtn"));

        call("bingoRescheduled", 0);
        // The cancel button stays in view after the postponement but cannot be used, since the
        // cards are already bought.
        EXPECT_FALSE(showing("lobbyCancelBtn").touchEnabled()) << "after a delay";
        wait(16s);
        call("bingoStarted", 78);
        wait(1.3s);
        EXPECT_TRUE(card('A').showing());
        // The new countdown passes the ten-second mark again and must not buy a second time.
        EXPECT_EQ(server.count("buyCard"), 1);
        call("bingoEnded", listOf("bia"), listOf(), listOf());
        wait(11s);
        EXPECT_TRUE(findShowing("lobbyBuyBtn"));
        leave();
    }
}

TEST_F(Bingo, ALateApprovalAfterTheRoundBuysNothingMore) {
    server.reply("getTimeLeftToStart", 20000);
    server.reply("buyCard", listOf(cardFrom(9)));
    for (const int purchases : {0, 1}) {
        server.forget();
        server.reply("checkBuyCard", true);
        enter();
        tap("lobbyBuyBtn");
        call("bingoEnded", listOf("bia"), listOf(), listOf());
        call("bingoScheduled", 0);
        // The check repeated after the round is left open. In the first pass the user cancels
        // meanwhile, so the late approval must buy nothing; in the second the order still stands
        // and is bought once.
        server.hold("checkBuyCard");
        wait(10.5s);
        ASSERT_EQ(server.count("checkBuyCard"), 2) << "once more after the round";
        if (purchases == 0)
            tap("lobbyCancelBtn");
        // At 12.5 of 20 seconds the time left is already below ten, so an approval that counts
        // leads to a purchase straight away.
        wait(2s);
        server.answer("checkBuyCard", true);
        wait(3s);
        EXPECT_EQ(server.count("buyCard"), purchases);
        leave();
    }
}

TEST_F(Bingo, WhatIsHandedOverDuringTheFinalScreenSurvivesTheReset) {
    play({cardFrom(1)});
    give("TIME", 1);
    call("bingoEnded", listOf("bia"), listOf(5), listOf());
    // Arrives after the round has ended, so it belongs to the next one and is kept. The TIME
    // power-up from before the end is dropped by the reset.
    give("JOKER", 2);
    call("setBingoCards", listOf(cardFrom(9)));
    EXPECT_TRUE(findShowing("bingoFinalScreen"));
    // Set while the final screen is up; the lounge has to ask for the balance again when it
    // resets.
    server.reply("getUserCoins", 7000);
    wait(11s);
    EXPECT_EQ(text("userCoinInfo.userCoin"), "7.000");
    EXPECT_FALSE(findShowing("bingoFinalScreen") || findShowing("BINGO_PU_TIME"));
    EXPECT_TRUE(findShowing("BINGO_PU_JOKER"));
    ASSERT_TRUE(card('A').showing());
    EXPECT_EQ(card('A').card->bingoCardId, 9);
}

TEST_F(Bingo, MissingBallsFillTheGiftBarAndAFifthPowerUpPushesOutTheOldest) {
    play({cardFrom(1), cardFrom(2), cardFrom(3)});
    server.reply("newPowerUp", "BINGO_PU_JOKER");
    for (int id = 1; id <= 4; ++id)
        give("TIME", id);
    // The balls come without a pause and have to be worked off in turn during the wait. The first
    // is on the cards; the other four are on none of them and fill the bar.
    for (const int ball : {1, 10, 11, 12, 13})
        call("numberCalled", ball);
    wait(8s);
    // Each miss adds 39: 39, 78, then 117, which earns a power-up and keeps 17, then 56.
    EXPECT_EQ(server.calls("saveGiftLevel"), (Calls{listOf(39), listOf(78), listOf(17), listOf(56)}));
    EXPECT_EQ(server.calls("saveGift"), Calls{listOf("BINGO_PU_JOKER")});
    // The joker is the fifth power-up, so the oldest, with id 1, makes room.
    EXPECT_EQ(server.calls("updateGift"), Calls{listOf(1)});

    Clip& joker = showing("BINGO_PU_JOKER");
    tap(joker);
    tap(joker);
    // One joker marks a number on each of the three cards. The second tap must not spend it again,
    // which would make six.
    EXPECT_EQ(server.count("markNumberJoker"), 3);
    EXPECT_EQ(server.last("updateGift"), listOf(900));
    wait(2s);
    tap("BINGO_PU_TIME");
    // The hint on a called, unmarked number is still there after 11 seconds and gone three seconds
    // later.
    wait(11s);
    EXPECT_TRUE(cell('A', 1).child("giftHint").visible());
    shot("bingo-power-ups");
    wait(3s);
    EXPECT_FALSE(cell('A', 1).child("giftHint").visible());
}

TEST_F(Bingo, AChosenJokerIsHandedOnToTheChangedCard) {
    play({cardFrom(1)});
    callBalls({1, 7});
    give("CHOOSE", 11);
    give("CHANGE", 12);
    tap("BINGO_PU_CHOOSE");
    tap("closeInfo");
    // 1 has been called and needs no joker, so the tap must not use up the power-up. 20 has not
    // been called and takes it.
    mark('A', {1});
    EXPECT_EQ(server.count("updateGift"), 0);
    mark('A', {20});
    EXPECT_EQ(server.last("markNumberJoker"), listOf(1, 20));
    EXPECT_EQ(server.last("updateGift"), listOf(11));

    server.reply("changeCard", cardFrom(5, 6));
    tap("BINGO_PU_CHANGE");
    // 5 is on the old card and serves as the place to tap; the new card starts at 6.
    mark('A', {5});
    wait(1.1s);
    EXPECT_EQ(server.last("changeCard"), listOf(1));
    EXPECT_EQ(server.last("updateGift"), listOf(12));
    // The new card has the called 7, which is marked and reported under the new id 5. The joker
    // spent on the old card is placed again as well.
    EXPECT_EQ(server.last("markNumberService"), listOf(5, listOf(7)));
    EXPECT_EQ(server.last("markNumberJoker").at(0), 5);
    EXPECT_TRUE(card('A').card->holds(BingoCard::JOKER));
}

TEST_F(Bingo, ALatecomerSeesTheCalledBallsAndUnsoundDataIsSkipped) {
    server.reply("getTimeLeftToStart", -5000);
    const std::weak_ptr<GameScreen> first = ref(enter());
    // 0 and 99 lie outside the 75 balls and are skipped; 1 and 2 count, as the tip on the card
    // shows later.
    call("gameInRunning", listOf(1, 2, 0, 99));
    EXPECT_TRUE(table().obj<TextField>("waitMsg").showing());
    EXPECT_FALSE(table().hasGameBegan());
    shot("bingo-watching");
    // The empty card and the null are passed over, so the third entry lands on the first place.
    call("setBingoCards", listOf(BingoCard(), Value(), cardFrom(3)));
    EXPECT_TRUE(table().hasGameBegan());
    call("numberCalled", -4);
    // Two kinds without any ids: the lists differ in length and must not be read past the shorter
    // one.
    call("showGiftLoaded", listOf("BINGO_PU_TIME", "other"), listOf());
    EXPECT_EQ(card('A').card->bingoCardId, 3);
    EXPECT_EQ(text("cardA.tipDown.tipNumber"), "2");
    EXPECT_EQ(server.count("saveGiftLevel"), 0);

    enter();
    // Opening the table again has to release the earlier lounge, so nothing may still hold on to
    // it.
    EXPECT_TRUE(first.expired());
    call("bingoServerOffline");
    EXPECT_FALSE(ScreenStack::isTableActive());
}

TEST_F(Bingo, ChatsAndTakesTheChosenVoiceInTheUsersLanguage) {
    boot({.user = "ana", .locale = "_fr_FR"});
    enter();
    type("chatInput", std::string(1001, 'a'));
    // The field cuts the text at 1000 characters.
    EXPECT_EQ(showing<TextField>("chatInput").text().size(), 1000u);
    showing<TextField>("chatInput").setText("");
    type("chatInput", "salut");
    pressKey(Key::Enter);
    EXPECT_EQ(server.calls("sendChatText"), Calls{listOf("salut", "ana: ")});
    call("chat", listOf("bia: ", "Comprar"));
    EXPECT_TRUE(showsText("Comprar"));
    tap("bingoDemoClickHit");
    shot("bingo-demo");
    pressBack();

    tap("MenuIcon");
    wait(1s);
    tap("menuModern/config");
    wait(1s);
    tap("configGame");
    tap("voiceType");
    tap("joke");
    shot("bingo-voice");
    tap("voiceSettings/save");
    wait(1s);
    EXPECT_EQ(Register().getValue("bingoGenderVoiceStatus"), "fem");
    EXPECT_EQ(Register().getValue("bingoJoke"), 18);
    callBalls({20});
    // The saved choice applies to the next ball without entering the lounge again.
    EXPECT_THAT(heard(), Contains("bingo_fr_FR_20_fem_alt"));

    table().openGameSettings();
    tap("bingoVoice");
    tap("voiceSettings/save");
    callBalls({70});
    wait(3s);
    // With the voice switched off the ball is still called, but without its sound.
    EXPECT_THAT(heard(), Not(Contains("bingo_fr_FR_70_fem_alt")));

    // Left unsent on purpose. The Enter keys that follow belong to the report and must not reach
    // the chat field behind it.
    type("chatInput", "à plus");
    tap("MenuIcon");
    wait(1s);
    tap("menuModern/bug");
    tapText(tr("txtBugReportOpt2"));
    stage.typeText("Les boules ne sortent plus depuis ce matin.");
    pressKey(Key::Enter);
    wait(2s);
    pressKey(Key::Enter);
    EXPECT_EQ(server.count("sendChatText"), 1) << "by the Enter that sends a ticket, or the next";
}

TEST_F(Bingo, TheChatKeepsItsLastRowsBetweenRounds) {
    play({cardFrom(1)});
    for (int line = 1; line <= 700; ++line)
        call("chat", listOf("bia: ", "linha " + std::to_string(line)));
    const Clip& area = table().obj("bingoChat.chatContainer");
    // Holds the container of the rows by reference, so the later checks also need the lounge to
    // keep it through the reset.
    const auto& rows = dynamic_cast<const Clip&>(*area.children().back());
    // Old rows are removed during the round, but not on each line: of 700 lines more than 250 and
    // fewer than 650 remain.
    EXPECT_GT(rows.numChildren(), 250);
    EXPECT_LT(rows.numChildren(), 650) << "a flood must not slow the round down";
    tap("historicChatClick");
    type("chatInput", "boa!");
    mark('A', {1});
    pressKey(Key::Enter);
    EXPECT_EQ(server.count("sendChatText"), 1) << "typed before a tap on the card";
    call("bingoEnded", listOf("bia"), listOf(5), listOf());
    // The next line arrives just before the reset, which cuts the list to about 200 rows. The
    // newest one must still end up inside the window, although rows above it vanish while it
    // moves.
    wait(9.9s);
    call("chat", listOf("caio: ", "Parabéns!"));
    wait(2s);
    EXPECT_LE(rows.numChildren(), 201);
    const Rect last = rows.children().back()->stageBounds();
    const Rect window = table().obj("bingoChat").stageBounds();
    EXPECT_TRUE(window.contains(last.center())) << "the line that was on its way into the window";
    shot("bingo-long-chat");
}

TEST_F(Bingo, TheCallerSaysEveryBallInItsTurnAndJokesAboutSome) {
    play({cardFrom(1)});
    for (int ball = 1; ball <= 75; ++ball) {
        call("numberCalled", ball);
        wait(3s);
    }
    int said = 0, jokes = 0;
    for (const std::string& sound : heard()) {
        // The name is built from the ball expected next, so a missing or misplaced call stops the
        // count below 75. The plain name is the joke and "_alt" the ordinary call; either one
        // moves the count on.
        const std::string joke = "bingo_pt_BR_" + std::to_string(said + 1) + "_masc";
        said += sound == joke || sound == joke + "_alt";
        jokes += sound == joke;
    }
    EXPECT_EQ(said, 75);
    EXPECT_GT(jokes, 0);
}

TEST_F(Bingo, TheLobbyMusicLastsForAWholeCountdown) {
    bool isOver = false;
    // The callback reports the end of the track, so it must not have come after 45 seconds.
    audio::play("bingo_lobby_music", 1, appOwner().own([&] { isOver = true; }));
    wait(45s);
    EXPECT_FALSE(isOver);
}

TEST_F(Bingo, TheMusicFallsSilentWithTheSoundSwitchAndComesBackAsItWouldBe) {
    enter();
    call("bingoScheduled", 0);
    // Keeps the playing sound itself, so its volume can be followed after other sounds have
    // started.
    const auto music = scripted<ScriptedSpeaker>().played.back();
    ASSERT_EQ(music->name, "bingo_lobby_music");
    wait(1s);
    SoundMananger::setChannelSound(0);
    EXPECT_EQ(music->volume, 0);
    // Long enough for the fade to finish while the sound is off. The fade must go on counting
    // silently, so that switching back gives its final 0.2 and not the volume from before.
    wait(11.5s);
    EXPECT_EQ(music->volume, 0) << "its fade turned it up again";
    SoundMananger::setChannelSound(1);
    EXPECT_EQ(music->volume, 0.2);
    EXPECT_FALSE(music->stopped);
}

TEST_F(Bingo, TheTutorialIsPlayedToItsReward) {
    server.reply("newPowerUp", "BINGO_PU_TIME");
    server.reply("endBingoTutorial", true);
    // A weak reference, so the test does not keep the lounge alive when it checks that it is
    // freed.
    const std::weak_ptr<GameScreen> lounge = ref(enter(false));
    reach(4);
    shot("bingo-tutorial-lobby");
    reach(10);
    // The board shows two cards at a time: this brings up C and D, and the later scroll goes back
    // to A and B.
    scroll();
    reach(14);
    shot("bingo-tutorial-board");
    reach(17);
    mark('C', {15});
    mark('D', {15});
    scroll();
    mark('A', {15});
    mark('B', {15});
    reach(25);
    mark('B', {25, 66});
    // The power-up needs a moment to appear before it can be tapped.
    wait(2s);
    tap("BINGO_PU_CHOOSE");
    tap("closeInfo");
    reach(28);
    mark('A', {7});
    mark('B', {13});
    reach(32);
    mark('B', {56});
    reach(34);
    wait(2s);
    shot("bingo-tutorial-claim");
    tap("cardB/bingoButton");
    wait(1s);
    shot("bingo-tutorial-won");
    // The closing words are not shown as soon as the claim wins, and the user can still leave at
    // this point.
    EXPECT_FALSE(showsText("Parabéns! Você já sabe tudo para jogar nos salões."));
    EXPECT_TRUE(findShowing("tutorial/exit"));
    reach(36);
    tap("nextBtn");
    EXPECT_EQ(server.last("endBingoTutorial"), listOf(true));
    wait(0.5s);
    shot("bingo-tutorial-reward");
    tap("gotCoin/ok");

    expectFreed(lounge);
    EXPECT_EQ(server.count("BingoGameBridge.setBingoServiceTutorial"), 1);
    EXPECT_EQ(Register::getInstance().getValue("bingoTutorial"), true);
    // The practice round runs on the device: its marks, jokers and claims must not reach the
    // server as real ones.
    for (const char* heldBack : {"markNumberService", "markNumberJoker", "callBingo", "saveGift", "onPropagableAction"})
        EXPECT_EQ(server.count(heldBack), 0) << heldBack;
}

TEST_F(Bingo, TheTutorialGoesOnAfterASecondTapOnThePowerUpAndEarlyMarks) {
    server.reply("newPowerUp", "BINGO_PU_TIME");
    enter(false);
    reach(10);
    // 15 is marked on the four cards at step 10, well before the tutorial asks for it, and these
    // marks have to count later.
    mark('A', {15});
    mark('B', {15});
    scroll();
    mark('C', {15});
    mark('D', {15});
    scroll();
    reach(25);
    wait(2s);
    tap("BINGO_PU_CHOOSE");
    // A second tap on the power-up must not leave the tutorial waiting for a choice that can no
    // longer be made.
    tap("BINGO_PU_CHOOSE");
    reach(28);
    // Both numbers are taken ahead of the order followed in the full run, where 56 comes last.
    mark('B', {56, 25});
    tap("BINGO_PU_CHOOSE");
    mark('B', {13});
    // 66 is still missing, so the tutorial asks the user to go on marking instead of moving to the
    // claim.
    EXPECT_EQ(text("tutorial.infoTutorial"), "Continue marcando os números que sairam!");
    wait(1s);
    shot("bingo-tutorial-chosen");
    mark('B', {66});
    reach(34);
}

TEST_F(Bingo, AnAbandonedTutorialClosesForGood) {
    server.reply("endBingoTutorial", false);
    const std::weak_ptr<GameScreen> lounge = ref(enter(false));
    // The buy button lies under the tutorial and must not start a real purchase.
    tap("lobbyBuyBtn");
    tap("tutorial/exit");
    EXPECT_EQ(server.count("checkBuyCard"), 0);
    EXPECT_EQ(server.last("endBingoTutorial"), listOf(false));
    expectFreed(lounge);
    // The flag is stored although the server answered false.
    EXPECT_EQ(Register::getInstance().getValue("bingoTutorialReward"), true);
}

} // namespace
} // namespace kelmora::test
