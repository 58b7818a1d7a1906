/*
 * Fills in the support form as a user would and checks the ticket that reaches the server, the
 * notice that follows and what the form remembers. A ticket holds the text, the game, the room,
 * the platform with its kind, the app version and last a picture of the screen. Unsent text and
 * the limit between tickets outlive a single form, so the tests open new forms to see them. Other
 * kinds lead to a support page and send no ticket.
 */
#include "mobile/graphics/component/BugReportScreen.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Image.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

const std::string COMPLAINT = "A mesa parou no meio da partida de ontem à noite.";

class BugReportScreenTest : public AppTest {
protected:
    // Makes a new form each time and picks its kind by the translated label, so anything a later
    // form still shows was kept outside the form object.
    void openForm(const std::string& kindKey = "txtBugReportOpt2") {
        form = make<BugReportScreen>();
        StageBands::show(*form);
        tapText(tr(kindKey));
    }

    void send(const std::string& text) {
        type(form->text("msg"), text);
        tap(form->child("send"));
        wait(0.2s);
    }

    // Looks for combo boxes on the whole stage as well as at the form's parent, because a detached
    // form alone would not show that a list was left behind.
    bool nothingIsLeft() const { return !form->parent() && allShowing<ComboBox>().empty(); }

    std::shared_ptr<BugReportScreen> form;
};

TEST_F(BugReportScreenTest, ATicketArrivesWithAJpegOfTheScreenWithoutTheForm) {
    server.reply("sendTicket", true);
    boot({.user = "ana"});
    Selection::selectedGameType = "truco";
    // Taken before the form opens, at half size, as the reference for the picture in the ticket.
    // It has to be earlier than openForm or the form would be in both pictures.
    const Image before = stage.screenshot(0.5);
    openForm();
    shot("shell-ticket-landscape");
    send(COMPLAINT);

    Value::List ticket = server.last("MobileLoginHandler.sendTicket");
    const auto picture = Image::decode(ticket.back().to<Bytes>());
    ticket.pop_back();
    // The picture was removed from the end first, so this compares the rest. A selected game is
    // not named for this kind: both places say "APP".
    EXPECT_EQ(ticket, listOf(COMPLAINT, "APP", "APP", "Android", Edition::getAppAndVersion()));
    ASSERT_TRUE(picture);
    EXPECT_EQ(std::pair(picture->width(), picture->height()), std::pair(568, 320));
    // Takes the green byte of one pixel near the middle. JPEG changes colours slightly, hence the
    // tolerance of 40 in the comparison.
    const auto green = [](const Image& image) { return static_cast<int>(image.pixel(284, 110) >> 8 & 0xFF); };
    EXPECT_NEAR(green(*picture), green(before), 40);
    EXPECT_TRUE(showsText(tr("msgSentToJanitor")));
    EXPECT_FALSE(showsText(tr("sendingTicket")));
}

TEST_F(BugReportScreenTest, ACoinsTicketNamesItsKindGameAndRoom) {
    boot({.user = "ana", .portrait = true});
    activeScreen().push<PlainScreen>();
    Selection::selectedGameType = "truco";
    Selection::selectedRoomType = "GALERA";
    openForm("txtBugReportOpt1");
    tapText(tr("yes"));
    shot("shell-ticket-portrait");
    send(COMPLAINT);
    const Value::List ticket = server.last("sendTicket");
    // Skips the text in front and leaves out the version and the picture behind, so just game,
    // room and platform with kind are compared.
    EXPECT_EQ(Value::List(ticket.begin() + 1, ticket.begin() + 4),
              listOf("truco", "GALERA", "Android - " + tr("txtBugReportOpt1")));
}

TEST_F(BugReportScreenTest, AtATableTheOutcomeShowsOnTheStrip) {
    server.reply("sendTicket", true);
    boot({.user = "ana"});
    auto& table = activeScreen().push<PlainTable>();
    openForm();
    send(COMPLAINT);
    EXPECT_EQ(table.errorMsg->text("msg").text(), tr("msgSentToJanitor"));
    EXPECT_FALSE(findShowing("ConfirmOverlay2"));
}

TEST_F(BugReportScreenTest, ShortTextsAndTicketsInQuickSuccessionAreRefused) {
    server.reply("sendTicket", true);
    boot({.user = "ana"});
    openForm();
    // Thirty characters but 31 bytes in UTF-8, because the last letter takes two. It is refused,
    // so characters are counted and thirty are still too few.
    send(std::string(29, 'a') + "ç");
    EXPECT_TRUE(showsText(tr("minimumMsgSize", 30)));
    tapText(tr("close"));
    // One character more is enough, and blanks count too: this ticket goes out, and it is the
    // first of the two counted at the end.
    send(std::string(31, ' '));
    tapText(tr("close"));

    // The form stays blocked for about two minutes after a ticket: it refuses at this point and
    // opens one second later, with its text emptied by the successful sending.
    wait(119s);
    openForm();
    EXPECT_TRUE(showsText(tr("onlyOneTicketPerMinute")));
    tapText(tr("close"));
    wait(1s);
    openForm();
    EXPECT_EQ(form->text("msg").text(), "");
    send(COMPLAINT);
    EXPECT_EQ(server.count("sendTicket"), 2);
}

TEST_F(BugReportScreenTest, ARefusedTicketIsNotReportedAsSentAndKeepsItsText) {
    server.fail("sendTicket", "database down");
    boot({.user = "ana"});
    openForm();
    send(COMPLAINT);
    EXPECT_FALSE(showsText(tr("msgSentToJanitor")));
    EXPECT_TRUE(showsText(tr("ticketNotSent")));
    tapText(tr("close"));
    // The text of a failed ticket must survive into a new form, so the user need not write it
    // again.
    openForm();
    EXPECT_EQ(form->text("msg").text(), COMPLAINT);
}

TEST_F(BugReportScreenTest, ALogoutTakesTheTextAndTheSupportPageAlong) {
    server.fail("sendTicket", "database down");
    server.reply("getLogedLink", "https://site.example/ana");
    boot({.user = "ana"});
    openForm("txtBugReportOpt3");
    openForm();
    send(COMPLAINT);
    tapText(tr("close"));
    activeScreen().logout();

    // The reply changes after the logout, so a link remembered from the earlier user would show up
    // as the old address. The unsent text is checked in the same way below.
    server.reply("getLogedLink", "https://site.example/guest");
    openForm("txtBugReportOpt3");
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks.back(), "https://site.example/guest");
    openForm();
    EXPECT_EQ(form->text("msg").text(), "");
}

TEST_F(BugReportScreenTest, TheWaysThatLeadElsewhereLeaveNoFormBehind) {
    server.reply("getLogedLink", "https://site.example/support");
    boot({.user = "ana"});
    openForm("txtBugReportOpt3");
    EXPECT_TRUE(nothingIsLeft());
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks.back(), "https://site.example/support");

    // Answering no asks the server for a link that has no scripted reply, so the form is gone
    // while the request is still open.
    openForm("txtBugReportOpt1");
    tapText(tr("no"));
    EXPECT_TRUE(nothingIsLeft());
    EXPECT_EQ(server.count("getCreditsReportLink"), 1);
    pressBack(); // the link is still awaited

    openForm("txtBugReportOpt1");
    pressBack();
    EXPECT_TRUE(nothingIsLeft());
}

} // namespace
} // namespace kelmora::test
