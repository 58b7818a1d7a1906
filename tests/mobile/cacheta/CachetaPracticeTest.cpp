/*
 * Plays Cacheta and PifPaf in practice against the bots, by touch, with the real engine behind the
 * screen. Each test runs once per game, and a fixed seed makes the deals repeatable. The user's
 * turn is awaited with awaitsUser, then draw() and discard() play it while the screen is compared
 * with the engine's state. turns and claims are kept in the fixture: the first chooses between
 * tapping and dragging, the second counts matches won on another player's discard.
 */
#include "CachetaFixture.h"
#include "mobile/cacheta/system/CachetaSystem.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/time/RandomSource.h"

namespace kelmora::cacheta {
namespace {

class CachetaPractice : public CachetaFixture, public testing::WithParamInterface<std::string> {
protected:
    static CachetaSystem& engine() { return *screen().engine(); }
    static const CachetaState& state() { return engine().state(); }
    // An idle timeline is part of the condition because a picture still in motion would not match
    // the engine's state.
    static bool awaitsUser() {
        return engine().isUserOnTurn() && !engine().isDisputeOpen() && table().animTimeline.idle();
    }

    void open() {
        boot();
        // Seeded before the game opens, because the hands and pages that the tests expect belong
        // to this deal.
        RandomSource::getInstance().seed(5);
        openPractice<CachetaGameScreen>(GetParam());
        chooseLevel(BotLevel::Easy);
    }

    // Call this on the user's turn, as it also expects the table to show that. Hands are compared
    // without regard to order, which the user may change; the discards must match in order.
    void expectEnginesPicture() {
        for (const Seat seat : state().positions)
            EXPECT_TRUE(std::ranges::is_permutation(hand(seatName(seat)), state().handIds(seat)));
        EXPECT_EQ(rummy::idsOf(cards().discardList), state().discard.getCardsId());
        EXPECT_EQ(std::ssize(cards().deckList), state().deck.getLenght());
        EXPECT_TRUE(table().isMyTurn());
        expectTidyHand();
    }

    void draw() {
        rest();
        expectEnginesPicture();
        // Odd turns drag the draw and tap the discard, even turns the other way round, so two
        // turns cover all four gestures.
        if (++turns % 2 == 0)
            tap(*cards().deckList.back());
        else
            carry(*cards().deckList.back(), {560, 540});
        rest();
        // A failed assertion leaves only this helper, so the calling test goes on unless it looks
        // at HasFailure().
        ASSERT_EQ(state().phase, Phase::Discarding);
    }

    void discard() {
        // Throws the last card outside the best melds, or the last of the hand if every card is in
        // a meld.
        const Ids unmelded = removeMelds(hand(), state().rules.getBestMelds(hand()));
        Card& spare = card(unmelded.empty() ? hand().back() : unmelded.back());
        if (turns % 2 == 0) {
            carry(spare, table().obj("discard").position());
        } else {
            tap(spare);
            tapAt(onStage(table().obj("discard").position()));
        }
        wait(0.3s);
        ASSERT_EQ(state().handIds(Seat::South).size(), 9u);
    }

    static bool canClaim() {
        if (!engine().isDisputeOpen() || !state().playerOnGood.contains(Seat::South) || !table().animTimeline.idle())
            return false;
        // The nine cards alone are not enough: the claim counts with the latest discard as the
        // tenth, which is also named as the card going out.
        Ids held = hand();
        held.push_back(cards().discardList.back()->value());
        return state().rules.findGoingOut(held, Runs::Counted, held.back()).has_value();
    }

    void claim() {
        tap(*cards().discardList.back());
        waitUntil([] { return state().phase == Phase::MatchEnded; }, 4s);
        // Adds one only if the user is the current player when the match has ended.
        claims += state().currentPlayer == Seat::South;
    }

    /// Two pages wait for a play, and offer no way past it.
    void expectNextControls(bool shown) const {
        EXPECT_EQ(showsText(tr("cachetaTutorialNext")), shown) << page();
        EXPECT_EQ(findShowing("TutorialCacheta/RoundSecondary") != nullptr, shown) << page();
    }

    void turnPage(std::vector<int>& read) {
        wait(0.6s);
        read.push_back(page());
        // Pages 6 and 7 are passed by drawing and discarding, so they show no way to go on.
        expectNextControls(page() != 6 && page() != 7);
        if (screen().isCacheta())
            shot("cacheta-tutorial-" + std::to_string(page()));
        tap("TutorialCacheta/bg");
    }

    int turns = 0;
    int claims = 0;
};

TEST_P(CachetaPractice, TheTutorialHoldsTheBotsAndFollowsTheFirstTurns) {
    open();
    waitUntil([&] { return findShowing("TutorialCacheta"); });
    // The bots would have had time to play by now; the empty discard pile shows that the lesson
    // holds them back.
    wait(10s);
    EXPECT_TRUE(cards().discardList.empty());
    EXPECT_EQ(marks().substr(0, 7), "1111222");
    std::vector<int> read;
    while (findShowing("TutorialCacheta"))
        turnPage(read);

    waitUntil(&awaitsUser);
    EXPECT_TRUE(findShowing("TutorialCacheta") && page() == 6);
    shot("cacheta-tutorial-6");
    expectNextControls(false);
    draw();
    EXPECT_EQ(page(), 7);
    expectNextControls(false);
    discard();
    waitUntil(&awaitsUser);
    EXPECT_FALSE(findShowing("TutorialCacheta"));
    draw();
    while (findShowing("TutorialCacheta")) {
        // Page 10 is about going out, so the button reads "Bater" there; PifPaf has that label
        // throughout.
        EXPECT_EQ(buttonLabel(), page() == 10 || !screen().isCacheta() ? "Bater" : "Na boa");
        turnPage(read);
    }
    // Pages 6 and 7 are missing because the plays turned them, not turnPage.
    EXPECT_EQ(read, (screen().isCacheta() ? std::vector{1, 2, 3, 4, 5, 8, 9, 10, 11, 12, 13}
                                          : std::vector{1, 2, 3, 4, 8, 10, 13}));
    EXPECT_FALSE(engine().needShowTutorial());
    leave();
}

TEST_P(CachetaPractice, AfterEarlyTapsOnTheButtonTheTutorialFramesWhatItNames) {
    open();
    waitUntil([&] { return findShowing("TutorialCacheta"); });
    while (findShowing("TutorialCacheta"))
        tap("TutorialCacheta/bg");
    waitUntil(&awaitsUser);
    tap("cacheta_na_boa");
    // The hand is looked at after the draw because a tap with a hand that can go out would end the
    // match before the pages are read.
    draw();
    // A refusal hides the button.
    if (!state().rules.findGoingOut(hand()))
        tap("cacheta_na_boa");
    rest();
    std::vector<int> read;
    while (findShowing("TutorialCacheta")) {
        if (page() == 9 || page() == 10) {
            EXPECT_TRUE(findShowing("cacheta_na_boa")) << page();
            EXPECT_EQ(buttonLabel(), page() == 9 ? "Na boa" : "Bater");
        }
        turnPage(read);
    }
    EXPECT_EQ(std::ranges::count(read, 10), 1);
    // Knocking exists in Cacheta alone, so the early tap puts the user on good there and not in
    // PifPaf.
    EXPECT_EQ(screen().isOnGood(), screen().isCacheta());
    EXPECT_EQ(buttonLabel(), "Bater");
}

TEST_P(CachetaPractice, SortsByValueOrSuitAndMarksTheMeldsOfEachOrder) {
    open();
    waitUntil([&] { return findShowing("TutorialCacheta"); });
    while (findShowing("TutorialCacheta"))
        tap("TutorialCacheta/bg");
    waitUntil(&awaitsUser);
    // In this order four sevens and o08 to o10 are marked. By suit o07 joins the run instead, and
    // the remaining sevens are left without a meld.
    const Ids byValue{"c07a06", "o07a06", "p07a06", "p07b06", "o08a07", "o09a08", "o10a09", "e11a10", "e13a12"};
    EXPECT_EQ(hand(), byValue);

    tap("sort_button");
    rest();
    EXPECT_EQ(hand(), (Ids{"c07a06", "e11a10", "e13a12", "o07a06", "o08a07", "o09a08", "o10a09", "p07a06", "p07b06"}));
    EXPECT_EQ(marks(), "---1111--");
    expectEnginesPicture();

    // Moving a card by hand must not upset the button: the next tap still changes from suit to
    // value.
    carry(card("c07a06"), card("p07b06").position() + Point{30, 0});
    rest();
    EXPECT_EQ(hand().at(7), "c07a06");
    tap("sort_button");
    rest();
    EXPECT_EQ(hand(), byValue);
    EXPECT_EQ(marks(), "1111222--");
    expectEnginesPicture();
}

TEST_P(CachetaPractice, PlaysByTouchToTheFinalScreenAndIntoASecondGame) {
    for (const char* key : {"tutorialCACHETA", "tutorialPIFPAF"})
        Register::getInstance().saveValue(key, true);
    open();
    bool shotEnd = false;
    while (!table().finalScreen && !HasFailure()) {
        if (awaitsUser()) {
            draw();
            if (turns == 3)
                shot(GetParam() + "-play");
            // Worked out before the knock, which leaves the hand unchanged, so it still holds for
            // the tap that goes out.
            const bool goesOut = state().rules.findGoingOut(hand()).has_value();
            if (buttonLabel() == "Na boa" && (goesOut || state().rules.isOnGood(hand()))) {
                tap("cacheta_na_boa");
                rest();
            }
            goesOut ? tap("cacheta_na_boa") : discard();
        } else if (canClaim()) {
            claim();
        } else if (state().phase == Phase::MatchEnded && !std::exchange(shotEnd, true)) {
            wait(5s);
            shot(GetParam() + "-gone-out");
        }
        wait(0.5s);
        // A limit in table time, so that a game that gets stuck fails instead of running on.
        ASSERT_LT(table().animTimeline.time(), 7200s);
    }
    // With this seed the user wins at least one match by a claim in Cacheta, while PifPaf offers
    // none.
    EXPECT_EQ(claims > 0, screen().isCacheta());
    wait(2s);
    shot(GetParam() + "-end");

    passFinalScreen();
    chooseLevel(BotLevel::Easy);
    waitUntil(&awaitsUser);
    EXPECT_EQ(table().obj("table").scaleX(), table().obj("table_big").scaleX());
    draw();
    leave();
}

INSTANTIATE_TEST_SUITE_P(Games, CachetaPractice, testing::Values("cacheta", "pifpaf"),
                         [](const auto& game) { return game.param; });

} // namespace
} // namespace kelmora::cacheta
