/*
 * Drives the bonus offers through a booted app: scripted server calls bring up the daily bonus,
 * the table bonus and the coin notices, taps answer them, and the tests read back the texts shown,
 * the calls the server received and the scripted kits. The daily popup can carry a second offer,
 * chosen from what the register and the user's profile still lack, so several tests fill those in
 * first to reach the offer they need. Replies have to be scripted before the tap that triggers the
 * call, while a call without a reply stays open until the test answers it.
 */
#include "mobile/extension/ExtensionManager.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/bonus/DailyBonusPopUp.h"
#include "mobile/graphics/bonus/PayGameDialog.h"
#include "mobile/graphics/bonus/TablesToCoinsConversionDialog.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/graphics/lobby/RankeadaProScreen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/graphics/table/PracticeProgress.h"
#include "mobile/graphics/web/WebViewer.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedKits.h"
#include "support/wire/ConfigOverride.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct Bonus : AppTest {
    // Plays the server's push that opens the popup. With secondOffer set, the popup also carries
    // the extra offer behind its "more" button; without it that button is not showing. The short
    // wait lets the popup come up before the caller taps it.
    void offerDailyBonus(int streak, bool secondOffer, std::vector<int> values = {100, 200, 300, 500, 1000}) {
        server.call("GameChoiceScreen.showDailyBonus", 300, streak, values, secondOffer);
        wait(0.1s);
    }

    /// A letter for each day: v ticked, T today, t tomorrow.
    std::string dayMarks() {
        // Reads the five day cells from left to right. A cell with neither mark gives a dot, and
        // one with both would give two letters, so a wrong overlap makes the string longer than
        // five and fails the comparison. Streak 4 reads "vvvTt": three days ticked, the fourth
        // today, the fifth tomorrow.
        std::string marks;
        for (const char* name : {"day1", "day2", "day3", "day4", "day5"}) {
            const Clip& cell = showing(name);
            const Clip& today = cell.child("today");
            marks += cell.child("ok").visible() ? "v" : "";
            marks += today.visible() ? (today.currentFrame() == 1 ? "T" : "t") : cell.child("ok").visible() ? "" : ".";
        }
        return marks;
    }

    // Offers are tried in a fixed order: play on PC, add a photo, complete the profile, like the
    // page, invite friends. Marking the first four as done leaves the last. The two register flags
    // cover the ones the profile doesn't.
    void leaveOnlyTheInvitationOffer() {
        Register::getInstance().setValue("playOnPC", true);
        Register::getInstance().setValue("likedFB", true);
        completeProfile();
    }

    // Settles two offers at once, since the avatar answers the photo offer and the other fields
    // answer the profile offer. Any birth date other than the unset one will do, hence the 1.
    static void completeProfile() {
        QXMEUser& user = *QXMEUser::getInstance();
        user.avatar = "photo";
        user.name = "Ana Lima";
        user.sex = "F";
        user.birthDate = 1;
    }

    void tapAndSettle(std::string_view query) {
        tap(query);
        wait(0.1s);
    }
};

TEST_F(Bonus, theDailyBonusMarksTheStreakAndItsFifthDayUnlocksTheAchievement) {
    auto& games = scripted<ScriptedGameServicesKit>();
    overrideConfig("achievements_google_b", "easy,medium,hard,ten,streak");
    boot({.user = "ana"});
    ExtensionManager::getInstance().loadAchievementsAndLeaderBoards();
    // A streak past five looks like the fifth day, so 9 gives the same marks as 5. Streak 0 has no
    // today at all and marks the first day as tomorrow.
    const std::pair<int, const char*> cases[] = {{0, "t...."}, {1, "Tt..."}, {4, "vvvTt"}, {5, "vvvvT"}, {9, "vvvvT"}};
    for (const auto& [streak, marks] : cases) {
        offerDailyBonus(streak, false, {100, 200});
        EXPECT_EQ(dayMarks(), marks);
        EXPECT_EQ(findShowing("more"), nullptr);
        tap("DailyBonusPopUp/close");
        EXPECT_EQ(DailyBonusPopUp::dailyBonusMC(), nullptr);
    }
    // The achievement is the fifth name in the configured list. Streaks 5 and 9 both reach the
    // last day and unlock it once apiece, while 0, 1 and 4 add nothing, which makes two entries.
    EXPECT_THAT(games.unlocked, ElementsAre("streak", "streak"));
}

TEST_F(Bonus, backClosesAnOfferAndLeavesTheScreenUnderItAlone) {
    boot({.user = "ana"});
    offerDailyBonus(1, false);
    server.call("GameChoiceScreen.showAncorageBonus", "DOMINO", 500, "RANKEADAPRO_2");
    // The table bonus was opened last and lies on top, so the first back press must take it and
    // leave the daily popup for the second. If a press fell through to the screen below, the
    // question about leaving the app would show at the end.
    for (const char* popup : {"AncorageBonus", "DailyBonusPopUp"}) {
        ASSERT_TRUE(findShowing(popup)) << popup;
        pressBack();
        EXPECT_FALSE(findShowing(popup)) << popup;
    }
    EXPECT_FALSE(showsText(tr("areYouSureExit")));
}

TEST_F(Bonus, okLeadsToTheBingoPageUntilItsDownloadWasTaken) {
    boot({.user = "ana"});
    offerDailyBonus(3, true);
    shot("daily-bonus");
    tap("btns/ok");
    shot("daily-bonus-bingo");
    tap("downloadBtn");
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks,
                ElementsAre(testing::EndsWith("/store/apps/details?id=air.br.com.bingo.mobile")));
    // The same offer comes again after the download link was opened. Now ok has no page to lead to
    // and just closes the popup.
    offerDailyBonus(3, true);
    tap("btns/ok");
    EXPECT_EQ(findShowing("DailyBonusPopUp"), nullptr);
}

TEST_F(Bonus, theSecondOfferIsTheFirstThatSuitsTheUser) {
    auto& analytics = scripted<ScriptedAnalyticsKit>();
    boot({.user = "ana", .portrait = true, .locale = "_fr_FR"});
    // Opens the popup afresh, checks that the offer's text and its analytics action agree, then
    // closes it with ok and leaves the offer itself untaken. The register and the user keep their
    // state between calls, so each step below has to settle just one more offer.
    const auto expectOffer = [&](const char* label, const char* action) {
        offerDailyBonus(2, true);
        EXPECT_EQ(showing<TextField>("moreTxt").text(), tr(label));
        EXPECT_EQ(analytics.actions("DAILYBONUS").back(), action);
        shot("daily-bonus-portrait");
        tap("btns/ok");
        EXPECT_EQ(findShowing("DailyBonusPopUp"), nullptr);
    };
    expectOffer("playPc", "SHOW_PLAY_PC");
    Register::getInstance().setValue("playOnPC", true);
    // The flag turns on while the photo offer is up, although the test never taps "more". It is
    // checked on both sides of the call to tie the change to that offer.
    EXPECT_FALSE(PhotoChange::giveAvatarBonus);
    expectOffer("addPhoto", "SHOW_ADD_PHOTO");
    EXPECT_TRUE(PhotoChange::giveAvatarBonus);
    QXMEUser::getInstance()->avatar = "photo";
    expectOffer("completeProfile", "SHOW_COMPLETE_PROFILE");
    completeProfile();
    expectOffer("likePage", "SHOW_LIKE_FB");
    Register::getInstance().setValue("likedFB", true);
    expectOffer("invite", "SHOW_INVITE_FRIENDS");
}

TEST_F(Bonus, aVideoWatchedToItsEndPaysOnceAndTheBalanceCountsUp) {
    auto& adverts = scripted<ScriptedAdvertKit>();
    server.reply("onAdViwed", 1000);
    boot({.user = "ana"});
    offerDailyBonus(1, true);
    tapAndSettle("more");
    // Scripted before the video ends because the balance is fetched anew after the reward. The
    // user starts with 5.000 and the reward is 1000, so 6000 is the balance to count up to.
    server.reply("getUserCoins", 6000);
    adverts.finishVideo(10);
    wait(0.1s);
    EXPECT_THAT(server.calls("onAdViwed"), ElementsAre(listOf(10)));

    tapAndSettle("GotCoin");
    // A tenth of a second after the tap the counter is between the two amounts. Seeing either one
    // here would mean that it had not started or had jumped straight to the end.
    EXPECT_FALSE(showsText("5.000") || showsText("6.000"));
    wait(2s);
    EXPECT_TRUE(showsText("6.000"));
}

TEST_F(Bonus, aPageOfferPaysOnceWhenThePlayerLeavesThePage) {
    server.reply("getTournamentLandingPageURL", "https://site.example/pc");
    server.reply("onPlayOnPC", 250);
    boot({.user = "ana"});
    offerDailyBonus(1, true);
    // A weak pointer, so that the test does not keep the popup alive itself. The popup is gone
    // once the page opens, so the later reward cannot depend on it.
    const std::weak_ptr popup = DailyBonusPopUp::dailyBonusMC();
    tapAndSettle("more");
    EXPECT_TRUE(popup.expired());

    // Turning the device while the page is open must not count as leaving it, so nothing has been
    // paid yet.
    Layout::isLand = false;
    Rotation::changeOri();
    wait(0.1s);
    EXPECT_EQ(server.count("onPlayOnPC"), 0);

    // Taken before the back tap, because the test needs the viewer once more afterwards. The extra
    // close() must not pay a second time, so the count stays at one.
    const auto viewer = WebViewer::current();
    tapAndSettle("webViewerBar/back");
    viewer->close();
    EXPECT_EQ(server.count("onPlayOnPC"), 1);
    EXPECT_TRUE(showsText(tr("youWonCoins", 250)));
}

TEST_F(Bonus, aServerExceptionShowsNoCoinsAndLeavesNoSpinner) {
    for (const char* call : {"getTournamentLandingPageURL", "onFbPageLiked", "onAncorageBonus"})
        server.fail(call, "refused");
    boot({.user = "ana"});
    offerDailyBonus(1, true);
    tapAndSettle("more");
    EXPECT_FALSE(Register::getInstance().getValue("playOnPC").toBool());
    tap("ConfirmOverlay2/ok");
    tap("DailyBonusPopUp/close");

    // With the PC offer marked as taken and the profile complete, the next second offer is the
    // page like, whose reward call also fails. Back leaves the page and so triggers that call.
    Register::getInstance().setValue("playOnPC", true);
    completeProfile();
    offerDailyBonus(1, true);
    tapAndSettle("more");
    pressBack();
    settle();
    tap("ConfirmOverlay2/ok");
    server.call("GameChoiceScreen.showAncorageBonus", "TRUCO", 500, "RANKEADAPRO_2");
    wait(Dialogs::NOTICE_TIME);
    tapAndSettle("AncorageBonus/ok");
    EXPECT_EQ(server.count("onFbPageLiked") + server.count("onAncorageBonus"), 2);
    EXPECT_EQ(findShowing("GotCoin"), nullptr);
}

TEST_F(Bonus, invitationsPayForEachFriendAndACancelledDialogPaysNothing) {
    using enum SocialKit::Notice::Kind;
    auto& social = scripted<ScriptedSocialKit>();
    server.reply("onFriendsInvited", 40);
    boot({.user = "ana"});
    leaveOnlyTheInvitationOffer();
    // Both notices carry the same response, so the kind alone decides. Just the finished one
    // reaches the server, with 2 as its argument because "to" lists two ids, 11 and 12.
    for (const auto outcome : {DialogCancelled, DialogFinished}) {
        offerDailyBonus(1, true);
        tapAndSettle("more");
        social.noticed.emit({.kind = outcome, .response = R"({"request":"9","to":"11,12"})"});
    }
    EXPECT_THAT(server.calls("onFriendsInvited"), ElementsAre(listOf(2)));
}

TEST_F(Bonus, withNoSocialKitTheInvitationOfferSaysSoInFrontOfThePopup) {
    boot({.user = "ana"});
    leaveOnlyTheInvitationOffer();
    offerDailyBonus(1, true);
    tapAndSettle("more");
    EXPECT_TRUE(showsText(tr("notSupported")));
    tap("ConfirmOverlay2/ok");
    tap("DailyBonusPopUp/close");
}

TEST_F(Bonus, theTableBonusPaysAndThenEntersItsLevel) {
    auto& analytics = scripted<ScriptedAnalyticsKit>();
    server.reply("onAncorageBonus", 500);
    server.reply("getAvaibleRankeadaProRooms", Value::List());
    boot({.user = "ana", .edition = "truco"});
    server.call("RoomChoiceScreen.showAncorageBonus", "TRUCO", 500, "RANKEADAPRO_2");
    EXPECT_TRUE(showsText(tr("ancorageBonusDesc", 500, "Truco")));
    shot("table-bonus");
    // Tapped at once on purpose: the dialog ignores ok until NOTICE_TIME has passed, so a tap
    // meant for what was there before cannot accept it. Other tests that accept this bonus wait
    // first for the same reason.
    tap("AncorageBonus/ok");
    EXPECT_EQ(server.count("onAncorageBonus"), 0) << "it came up under the finger";
    wait(Dialogs::NOTICE_TIME);
    tapAndSettle("AncorageBonus/ok");
    EXPECT_EQ(server.last("onAncorageBonus").at(0), 500);
    EXPECT_EQ(server.count("enterRankeadaPro"), 0);

    // Entering the level waits for the coin notice to be dismissed. Before this tap the bonus was
    // paid, but no room had been entered.
    tap("GotCoin");
    wait(0.5s);
    activeScreen<RankeadaProScreen>();
    EXPECT_THAT(server.last("enterRankeadaPro"), testing::Contains(Value("RANKEADAPRO_2")));
    EXPECT_THAT(analytics.actions("ANCORAGE"), ElementsAre("SHOW", "RECIVE"));
}

TEST_F(Bonus, theTableBonusOfPokerLeadsToItsOwnLounge) {
    server.reply("onAncorageBonus", 500);
    server.reply("getAvaibleRankeadaProRooms", Value::List());
    boot({.user = "ana"});
    server.call("GameChoiceScreen.showAncorageBonus", "POKERTEXAS", 500, "POKER_SL1");
    wait(Dialogs::NOTICE_TIME);
    tapAndSettle("AncorageBonus/ok");
    tap("GotCoin");
    wait(0.5s);
    EXPECT_EQ(Selection::selectedRoomType, "ABONADOS");
}

TEST_F(Bonus, aRewardThatIsAnsweredAfterALogoutSaysNothingToTheNextUser) {
    auto& adverts = scripted<ScriptedAdvertKit>();
    boot({.user = "ana"});
    server.call("GameChoiceScreen.showAncorageBonus", "TRUCO", 500, "RANKEADAPRO_2");
    wait(Dialogs::NOTICE_TIME);
    tapAndSettle("AncorageBonus/ok");
    adverts.finishVideo(10);
    PracticeProgress::rewardWin("MAUMAU", "TREINO");
    // Three rewards are under way by now, and none has a scripted reply, so their answers can
    // arrive after the logout.
    activeScreen().onLogout();
    const std::pair<const char*, int> answers[] = {
        {"onAncorageBonus", 500}, {"onAdViwed", 10}, {"incrementUserCash", 40}};
    for (const auto& [call, coins] : answers) {
        // Without a pending call the check below would pass for the wrong reason, so the loop
        // first makes sure that the call went out.
        ASSERT_EQ(server.count(call), 1) << call;
        server.answer(call, coins);
        EXPECT_FALSE(showsText(tr("youWonCoins", coins))) << call;
    }
}

TEST_F(Bonus, theMatchChargeLetsInOnlyWhoCanPay) {
    boot({.user = "ana"});
    // The balance is 5000, so the first cost takes exactly all of it and is allowed, and the
    // second is one coin too many.
    for (const int cost : {5000, 5001}) {
        bool entered = false;
        const auto dialog = make<PayGameDialog>();
        dialog->cost = cost;
        dialog->init(own([&] { entered = true; }));
        dialog->changeDesc(tr("winBet"));
        StageBands::show(*dialog);
        settle();
        const bool affordable = cost == 5000;
        shot(affordable ? "match-charge" : "match-charge-refused");
        // changeDesc asked for the "winBet" text in both rounds, yet the refused dialog has to
        // show its own message instead. Its ok closes the dialog without running the callback.
        EXPECT_EQ(dialog->text("desc").text(), tr(affordable ? "winBet" : "youDontHaveMoneyToPlay"));
        EXPECT_THAT(dialog->text("saldo").text(), testing::EndsWith("5.000"));
        tap("PayGameDialog/ok");
        EXPECT_EQ(entered, affordable);
        EXPECT_FALSE(dialog->onStage());
    }
}

TEST_F(Bonus, theConversionNoticeShowsItsAmountUntilDismissed) {
    boot({.user = "ana"});
    stage.add<TablesToCoinsConversionDialog>(1500);
    shot("tables-converted");
    // The amount stands here without a thousands separator, unlike the balance, which reads
    // "5.000".
    EXPECT_TRUE(showsText("1500"));
    tap("cool");
    EXPECT_FALSE(showsText("1500"));
}

} // namespace
} // namespace kelmora::test
