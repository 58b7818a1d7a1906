/*
 * Boots the app with a stored count of played games and follows the rating prompt to its possible
 * ends: not shown, closed, sent on to the store after four stars, or turned into a feedback form
 * after three. The outcome is read from the register, from the links that the scripted device was
 * asked to open and from what the scripted server was sent. The count must be in the register
 * before the boot, which bootAfterGames takes care of. The last test leaves the prompt out and
 * checks the store addresses alone.
 */
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/screen/Rotation.h"
#include "mobile/utils/RateUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/Application.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/wire/ConfigOverride.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

struct Rating : AppTest {
    void bootAfterGames(int games, bool portrait = false) {
        store.setValue("rating_playedGames", games);
        boot({.user = "ana", .portrait = portrait});
    }

    void tapAndWait(std::string_view query) {
        tap(query);
        wait(0.2s);
    }

    Register& store = Register::getInstance();
    // A reference to the device's own list, so links opened later in a test show up here.
    std::vector<std::string>& links = scripted<ScriptedDevice>().openedLinks;
};

TEST_F(Rating, fourGamesAreTooFew) {
    bootAfterGames(4);
    EXPECT_EQ(findShowing("RatingOverlay"), nullptr);
}

TEST_F(Rating, aRebuiltScreenAsksOnlyOnce) {
    bootAfterGames(5);
    // The boot was not in portrait, so the layout is turned by hand and changeOri rebuilds the
    // screen. If that put up a second overlay, the single close below would leave one showing.
    Layout::isLand = false;
    Rotation::changeOri();
    tapAndWait("RatingOverlay/close");
    EXPECT_EQ(findShowing("RatingOverlay"), nullptr);
}

TEST_F(Rating, afterFiveGamesFourStarsLeadToTheStore) {
    overrideConfig("store_url", "https://store.example");
    bootAfterGames(5);
    tap("star4");
    shot("rating");
    wait(0.2s);
    EXPECT_THAT(links, ElementsAre("https://store.example/store/apps/details?id=air.br.com.kelmora.mobile"));
    EXPECT_EQ(findShowing("RatingOverlay"), nullptr);
    // Asked of a newly made Register and not of the shared one, so the values must be found
    // without the instance that wrote them.
    EXPECT_EQ(Register().getValue("ratedApp"), true);
    EXPECT_EQ(Register().getValue("rating_playedGames"), 0);
}

TEST_F(Rating, feedbackMustBeLongEnoughAndIsThankedForOnlyWhenItArrived) {
    bootAfterGames(5, true);
    tapAndWait("star3");
    shot("rating-form");
    // Thirty characters but 33 bytes in UTF-8, since ç, õ and à take two each. It is refused and
    // one more sign is accepted, so the length must be counted in characters and exceed 30.
    const std::string opinion = "Gostaria de mais opções à mesa";
    type("opinion", opinion);
    tapAndWait("RatingOverlay/send");
    EXPECT_TRUE(showsText(tr("minimumMsgSize", 30)));
    tap("ConfirmOverlay2/ok");

    retype("opinion", opinion + "!");
    tapAndWait("RatingOverlay/send");
    server.raise("sendTicket", "down");
    EXPECT_TRUE(showsText(tr("feedbackNotSent")));
    // A failed send must not count as a rating.
    EXPECT_TRUE(store.getValue("ratedApp").isNull());
    tap("ConfirmOverlay2/ok");

    server.reply("sendTicket", nullptr);
    // The text is not typed again, so the form has to keep it through the failure.
    tapAndWait("RatingOverlay/send");
    shot("rating-thanks");
    EXPECT_EQ(server.last("sendTicket"),
              listOf(opinion + "!", "USER_FEEDBACK", "Rating", "Android", "KELMORA 1.0.0", nullptr));
    EXPECT_TRUE(showsText(tr("thankYouFeedback")));
    EXPECT_EQ(store.getValue("ratedApp"), true);
    tap("RatingOverlay/close");
    EXPECT_TRUE(links.empty());
}

TEST_F(Rating, onAndroidTheStoreItselfOpensAndTheForeignPortalsShareOnePage) {
    Device::get().facts.manufacturer = DeviceFacts::ANDROID;
    // The truco id leads to a truco page of its own, the other one to the general page that the
    // four-star test expects too.
    for (const char* id : {"it.com.truco.mobile", "fr.com.melvarin.mobile"}) {
        Application::get().setDescriptor({.id = id});
        RateUtils::goToDefaultMarketORStore();
    }
    RoomChoiceScreen::openOtherGamesStore();
    EXPECT_THAT(links, ElementsAre("market://details?id=air.br.com.truco.mobile",
                                   "market://details?id=air.br.com.kelmora.mobile", "market://search?q=pub:Kelmora"));
}

} // namespace
} // namespace kelmora::test
