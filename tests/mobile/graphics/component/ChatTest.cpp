/*
 * Runs the chat panel in a portrait room, a landscape room and at a table, with the same
 * expectations apart from its position and lift. Typed lines go to the server through the screen's
 * remote class and are not drawn locally; bubbles appear when a message is appended. The
 * transcript behind the panel feeds the report, which blocks the chosen writers and posts their
 * names with the recent messages. A separate test checks the transcript without a screen.
 */
#include "mobile/graphics/component/Chat.h"

#include "mobile/graphics/component/ChatDynamicTextBox.h"
#include "mobile/utils/ResourceBundle.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedSite.h"

namespace kelmora::test {
namespace {

enum class Place { PortraitRoom, LandscapeRoom, Table };

class ChatTest : public AppTest, public testing::WithParamInterface<Place> {
protected:
    void SetUp() override {
        const Place place = GetParam();
        boot({.user = "ana", .portrait = place == Place::PortraitRoom});
        PlainScreen& screen =
            place == Place::Table ? activeScreen().push<PlainTable>() : activeScreen().push<PlainScreen>();
        // The remote class set next is the prefix of the calls the tests look for, such as
        // "Room.onUserMessage". The chat gets its parent screen before openChat runs, and one
        // system line is already in it.
        screen.listenAs();
        screen.remoteClass = "Room";
        chat = make<Chat>();
        chat->setName("chat");
        chat->parentScreen = &screen;
        chat->setPosition(place == Place::Table ? Point{1137, 0}
                                                : Point{place == Place::PortraitRoom ? 640.0 : 960, 80});
        chat->appendSystemMsg("bia entrou na mesa");
        screen.background->addChild(chat);
        screen.openChat();
        wait(0.5s);
    }

    void picture(const std::string& name) {
        // The suffixes follow the order of the Place enum, so a new place needs its suffix at the
        // same position.
        shot("shell-" + name + std::array{"-portrait", "-landscape", "-table"}[static_cast<int>(GetParam())]);
    }

    std::shared_ptr<Chat> chat;
};

TEST_P(ChatTest, LinesGoOutTrimmedAndTheNewestBubbleStaysInView) {
    // Opening the chat gave the input the focus, so text can be typed straight away. Blanks alone
    // are not sent, which is why the list of calls below holds a single line.
    stage.typeText("   ");
    pressKey(Key::Enter);
    type("chatInput", "  boa noite ");
    tap("sendButton");
    EXPECT_EQ(server.calls("Room.onUserMessage"), std::vector<Value::List>{listOf("boa noite")});
    // A sent line does not appear until it is appended, so the player's own text is not shown
    // twice.
    EXPECT_FALSE(showsText("boa noite"));
    // One character over the limit: the line is cut to 1000 and still sent.
    type("chatInput", std::string(1001, 'a'));
    pressKey(Key::Enter);
    EXPECT_EQ(server.last("Room.onUserMessage"), listOf(std::string(1000, 'a')));

    chat->appendMsg("ana", "boa noite");
    chat->appendMsg("bia",
                    "Boa noite! 😀👍🏽 Vamos jogar mais uma, se der tempo? 🇧🇷👨‍👩‍👧‍👦");
    wait(1s);
    picture("chat");
    const auto bubbles = allShowing<ChatDynamicTextBox>();
    ASSERT_EQ(bubbles.size(), 3u);
    const double top = bubbles[0]->y();
    // The player's own bubble ends at 392 whatever its width, and it has no nick. Bubble 0 is the
    // system line from the setup.
    EXPECT_NEAR(bubbles[1]->x() + bubbles[1]->child("bubble").width(), 392, 0.01);
    EXPECT_FALSE(bubbles[1]->find<TextField>("nick"));
    EXPECT_LE(bubbles[2]->child("bubble").width(), 398.01);
    // Neither the player nor the system line counts as a writer, so just one name can be reported.
    EXPECT_EQ(chat->transcript().writers(), std::vector<std::string>{"bia"});

    for (int i = 0; i < 20; ++i)
        chat->appendMsg("bia", "line " + std::to_string(i));
    wait(1s);
    const Rect newest = allShowing<ChatDynamicTextBox>().back()->child("bubble").stageBounds();
    EXPECT_TRUE(showsText("line 19"));
    EXPECT_LE(newest.bottom(), chat->child("bottom").stageBounds().y);
    EXPECT_GE(newest.y, chat->child("top").stageBounds().bottom());

    for (int i = 20; i < 1000; ++i)
        chat->appendMsg("bia", "line " + std::to_string(i));
    const auto& log = dynamic_cast<const Clip&>(*chat->child("sc").children().back());
    // More than a thousand lines have been added by now, but the log keeps at most 600 children.
    // The oldest are removed and the rest move up, so the first one still starts at the top, and
    // the newest bubble must rest where it did before the flood.
    EXPECT_LE(log.numChildren(), 600) << "a flood must not slow the app down";
    EXPECT_EQ(log.children().front()->y(), top);
    wait(1s);
    EXPECT_NEAR(allShowing<ChatDynamicTextBox>().back()->child("bubble").stageBounds().y, newest.y, 0.01);

    tap("closeButton");
    wait(0.6s);
    EXPECT_FALSE(chat->open || findShowing("chatInput"));
}

TEST_P(ChatTest, TheReportBlocksAndReportsEachTickedWriter) {
    ScriptedSite site;
    for (const char* nick : {"bia", "caio", "duda"})
        chat->appendMsg(nick, "oi");
    tap("flagra");
    tap("FlagraScreen/send");
    EXPECT_TRUE(showsText(tr("youNeedToSelectSomeone")));
    tap("ConfirmOverlay2/ok");

    // A writer can be ticked on the box or on the row itself, and one of each is tried. The third
    // writer stays unticked and must not be blocked.
    tap("bia/box");
    tap("FlagraScreen/duda");
    tap("blockAndReport");
    wait(0.5s);
    picture("report");
    tap("FlagraScreen/send");
    picture("reported");
    EXPECT_EQ(server.calls("blockUser"), (std::vector{listOf("bia"), listOf("duda")}));
    auto reports = site.requests();
    std::erase_if(reports, [](const auto& request) { return !request.path.ends_with("flagra.jsp"); });
    ASSERT_EQ(reports.size(), 2u);
    // The message holds the whole conversation, also the lines of the writer who was not ticked,
    // so that the report keeps its context.
    EXPECT_EQ(reports[0].query["message"], "bia: oi\n\ncaio: oi\n\nduda: oi\n\n");
    // The site has no such page, so both reports fail.
    wait(0.5s);
    EXPECT_TRUE(showsText(tr("flagraError")));
    // Closes as many notices as the failed reports have left, since the screen below cannot be
    // reached before that.
    while (findShowing("ConfirmOverlay2"))
        tap("ConfirmOverlay2/ok");
    tap("FlagraScreen/ok");
    EXPECT_FALSE(findShowing("FlagraScreen"));
}

TEST_P(ChatTest, TheSoftKeyboardLiftsThePanelUntilALineIsSent) {
    const double resting = chat->y();
    stage.softKeyboardShown.emit(true);
    wait(0.6s);
    // The lift differs with the orientation alone: the table uses the same 370 as the landscape
    // room.
    EXPECT_EQ(resting - chat->y(), GetParam() == Place::PortraitRoom ? 530 : 370);
    stage.typeText("oi");
    pressKey(Key::Enter);
    wait(0.2s);
    EXPECT_EQ(chat->y(), resting);
    // With the soft keyboard up, sending drops the focus and the panel sinks back. Without it the
    // focus stays for the next line, as the following test shows.
    EXPECT_FALSE(stage.focus());
}

TEST_P(ChatTest, TypingGoesOnAfterALineUntilTheChatCloses) {
    stage.typeText("oi");
    pressKey(Key::Enter);
    stage.typeText("tudo bem?");
    tap("sendButton");
    stage.typeText("vamos");
    pressKey(Key::Enter);
    EXPECT_EQ(server.calls("Room.onUserMessage"),
              (std::vector<Value::List>{listOf("oi"), listOf("tudo bem?"), listOf("vamos")}));
    tap("closeButton");
    EXPECT_FALSE(stage.focus());
}

INSTANTIATE_TEST_SUITE_P(Everywhere, ChatTest,
                         testing::Values(Place::PortraitRoom, Place::LandscapeRoom, Place::Table));

TEST(ChatTranscriptTest, TheReportHoldsTheLastThirtyMessagesWholeAndUnderTheirWriters) {
    ChatTranscript transcript;
    // The blanks around the name are trimmed. With the two lines below, 41 messages go in and the
    // last thirty remain, so 0 to 10 fall out and the report starts at 11.
    for (int i = 0; i < 39; ++i)
        transcript.add(" bia ", std::to_string(i), false);
    transcript.add("bia", "you fool --", false);
    // A line feed and the Unicode line separator both become blanks. Otherwise the text after them
    // would stand on its own line, looking like a message written by ana.
    transcript.add("bia", "hi\nana: you\u2028fool", false);
    const std::string report = transcript.reportText();
    EXPECT_TRUE(report.starts_with("bia: 11\n\nbia: 12\n\n")) << report;
    EXPECT_TRUE(report.ends_with("bia: 38\n\nbia: you fool --\n\nbia: hi ana: you fool\n\n")) << report;
}

} // namespace
} // namespace kelmora::test
