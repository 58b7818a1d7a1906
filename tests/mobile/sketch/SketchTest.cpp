/*
 * Runs the drawing game as a user and a server would, on a table that waits or, after
 * watchBiaDraw(), while another player draws. Finger strokes go from the stage to the board, which
 * paints them and sends each one when it ends; paint() brings strokes the other way. The tests
 * compare single pixels, or a whole second board fed with the sent strokes, to show that the
 * players see the same drawing. The rest covers guesses and where keys go, turns with their
 * timings, seats, and the invitations of a waiting table.
 */
#include "mobile/graphics/component/Chat.h"
#include "mobile/sketch/SketchGameScreen.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Raster.h"
#include "support/app/TableTest.h"

#include <gmock/gmock.h>

namespace kelmora::sketch {
namespace {

using testing::ElementsAre;
using enum PaintToolType;

constexpr Color WHITE = 0xFFFFFF;
constexpr Color BLUE = 0x00B7EF;

/// A stroke as the server names it.
struct Received : QXMEPaintEvent {
    Received(PaintToolType with, Color in, std::vector<double> through) : QXMEPaintEvent(with, static_cast<int>(in)) {
        points = std::move(through);
    }
    std::string getClassName() const override { return std::string(RECEIVED_NAME); }
};

class Sketch : public test::TableTest {
protected:
    // The user is ana in seat A. No turn has begun, so the table waits and the user may draw
    // already.
    void SetUp() override {
        game_ = &openOnline<SketchGameScreen>("SKETCH", "GALERA", listOf(6));
        for (const auto& [seat, nick] :
             {std::pair{"A", "ana"}, {"C", "bia"}, {"B", "caio"}, {"H", "duda"}, {"G", "edu"}})
            call("enterPlayer", seat, nick, "av01");
        drain();
    }

    // Seat C draws from here on, so the user can guess but not paint.
    void watchBiaDraw() {
        call("setCurrentPlayer", "C");
        call("beginMatch");
        wait(1s);
    }

    template <class... S>
    void paint(const S&... strokes) {
        call("updatePaintBoard", listOf(strokes...), listOf());
    }

    // The mask drops the bits above 0xFFFFFF, so that the result compares with plain RGB values.
    Color at(int x, int y) { return game_->drawArea().drawing().image().pixel(x, y) & WHITE; }
    Point onBoard(double x, double y) { return game_->drawArea().localToGlobal({x, y}); }
    void drawThrough(const std::vector<Point>& points) {
        PointerRouter& finger = stage.pointers();
        finger.press(onBoard(points.front().x, points.front().y));
        for (const Point point : points)
            finger.move(onBoard(point.x, point.y));
        finger.release(onBoard(points.back().x, points.back().y));
    }
    QXMEPaintEvent lastStroke() { return server.last("onPaintEventsFromGUI").at(0).to<QXMEPaintEvent>(); }
    const std::string& guess() { return game_->obj<TextField>("chatText.inputText").text(); }

    SketchGameScreen* game_ = nullptr;
};

TEST_F(Sketch, StrokesArePaintedAndSentWhileTheTableWaits) {
    EXPECT_EQ(server.last("SketchController.setMyPaintBoardDimension"), listOf(824, 424));
    EXPECT_LT(game_->obj("avatar_box_h").y(), game_->obj("avatar_box_e").y());
    tap(game_->obj("colors.color3"));
    tapAt(onBoard(100, 50));
    EXPECT_THAT(lastStroke().points, ElementsAre(100, 50));
    EXPECT_EQ(lastStroke().tool, "BRUSH");
    // The brush is four pixels wide: a tap at x = 100 covers 98 to 101 and leaves 97 and 102
    // white.
    EXPECT_THAT((std::array{at(97, 48), at(98, 48), at(101, 51), at(102, 51)}),
                ElementsAre(WHITE, 0xFFC20E, 0xFFC20E, WHITE));

    // 900 lies beyond the board's width of 824, so the stroke ends at the edge and the release
    // outside must not send another.
    dragAt(onBoard(600, 200), onBoard(900, 200));
    EXPECT_EQ(server.count("onPaintEventsFromGUI"), 2) << "leaving the board ends the stroke, once";
    call("drawBotsButton");
    wait(1s);
    shot("sketch-waiting");

    tap("bucketTool");
    stage.pointers().press(onBoard(300, 300));
    stage.pointers().cancel();
    EXPECT_EQ(at(300, 300), WHITE) << "a touch that the system cancels";
    tapAt(onBoard(300, 300));
    tap("eraserTool");
    tapAt(onBoard(10, 5));
    // The eraser's square is held inside the board: a tap at (10, 5) gives the corner (0, 0), and
    // column 39 is wiped while column 40 keeps the fill.
    EXPECT_THAT(lastStroke().points, ElementsAre(0, 0));
    EXPECT_THAT((std::array{at(39, 39), at(40, 39)}), ElementsAre(WHITE, 0xFFC20E));
    leave();
}

TEST_F(Sketch, TheDrawerSeesThePixelsThatTheOthersGet) {
    // Stands for another player's board: it gets each stroke the user finishes, and the server's
    // strokes are replayed on it by hand.
    const auto theirs = make<DrawBoard>();
    game_->drawArea().strokeFinished.connect(
        game_->own([&](const QXMEPaintEvent& stroke) { theirs->replay({stroke}); }));
    const auto expectSame = [&](const char* after) {
        EXPECT_TRUE(game_->drawArea().drawing().pixels() == theirs->drawing().pixels()) << after;
    };
    // The finger's first move is already far from where it went down.
    stage.pointers().press(onBoard(200, 100));
    for (const Point corner : {Point{300, 250}, {100, 250}, {200, 100}})
        stage.pointers().move(onBoard(corner.x, corner.y));
    stage.pointers().release(onBoard(201, 101));
    expectSame("a closed line");
    tap("bucketTool");
    tap(game_->obj("colors.color6"));
    tapAt(onBoard(200, 200));
    EXPECT_EQ(at(400, 200), WHITE) << "outside the closed line";
    expectSame("a fill");
    const QXMEPaintEvent fill = lastStroke();

    tap("eraserTool");
    drawThrough({{200, 200}, {240, 210}, {250, 240}});
    tap("penTool");
    tap(game_->obj("colors.color1"));
    drawThrough({{10, 10}, {180, 240}, {800, 30}});
    expectSame("the eraser and the pencil");
    // The server returns the user's own strokes too. Such an echo must not paint the fill over
    // what was erased and drawn since, nor change the chosen tool or colour.
    paint(fill);
    EXPECT_EQ(game_->drawArea().currentTool, Pincel);
    EXPECT_EQ(game_->drawArea().color, 0xED1C24U);
    expectSame("the server has sent the fill back");

    stage.pointers().press(onBoard(500, 300));
    stage.pointers().move(onBoard(600, 350));
    // The stroke runs from (500, 300) to (600, 350) and so meets the blue line's x = 550 at y =
    // 325. The other board gets the blue line first and the red stroke when it is cut off, so red
    // has to lie on top for the user as well.
    paint(Received(Brush, BLUE, {550, 100, 550, 400}));
    theirs->replay({Received(Brush, BLUE, {550, 100, 550, 400})});
    EXPECT_EQ(at(550, 325), 0xED1C24U) << "the stroke under way lies on top";
    game_->drawArea().setEnabled(false);
    expectSame("a stroke that was cut off");

    game_->drawArea().setEnabled(true);
    tap("undo");
    theirs->clearBoard();
    // This stroke comes after the undo was asked for but before the answer, whose empty list does
    // not name it, and it has to survive that answer.
    drawThrough({{100, 100}, {300, 150}});
    call("undo", listOf());
    expectSame("a stroke drawn before the answer to an undo");

    // While the table waits, the others undo too.
    const QXMEPaintEvent pencil = lastStroke();
    const Received across(Brush, BLUE, {200, 50, 200, 200});
    paint(across);
    // The server's undo lists the strokes that remain, and the board is painted anew from them.
    call("undo", listOf(pencil, across));
    theirs->clearBoard();
    theirs->replay({pencil, across});
    expectSame("another player's undo");

    tap("eraserTool");
    drawThrough({{200, 100}, {240, 110}});
    paint(pencil, across, lastStroke());
    expectSame("the whole drawing, for a player who comes back");
}

TEST_F(Sketch, ALongDrawingIsPaintedOverFramesAndInOrder) {
    watchBiaDraw();
    Value::List fills;
    // Each fill has its number as its colour, so the pixel tells how far the painting has come,
    // and 200 means that the last fill came last.
    for (int i = 1; i <= 200; ++i)
        fills.push_back(Received(Fill, i, {5, 5}));
    call("updatePaintBoard", fills, listOf());
    paint(Received(Brush, BLUE, {300, 200, 500, 200}));
    EXPECT_NE(at(5, 5), 200U) << "all at once";
    wait(1s);
    EXPECT_THAT((std::array{at(5, 5), at(400, 200)}), ElementsAre(200, BLUE));

    call("updatePaintBoard", fills, listOf());
    // The undo drops the fills still waiting and leaves the strokes it lists; the change of turn
    // below drops them too, and leave() closes the table right after more fills have come in.
    call("undo", listOf(Received(Brush, BLUE, {300, 200, 500, 200})));
    wait(1s);
    EXPECT_THAT((std::array{at(5, 5), at(400, 200)}), ElementsAre(WHITE, BLUE));
    call("updatePaintBoard", fills, listOf());
    call("setCurrentPlayer", "B");
    wait(1s);
    EXPECT_EQ(at(5, 5), WHITE) << "the next turn";
    call("updatePaintBoard", fills, listOf());
    leave();
}

TEST_F(Sketch, ReceivedStrokesAreScaledBoundedAndUndone) {
    watchBiaDraw();
    // 412 by 212 is half of 824 by 424, so received points are doubled: (75, 75) fills at (150,
    // 150). The size 0 by -1 is ignored and the scale stays.
    call("setCurrentBoardDimension", 412, 212);
    call("setCurrentBoardDimension", 0, -1);
    const Received square(Brush, 0, {50, 50, 100, 50, 100, 100, 50, 100, 50, 50});
    paint(square, Received(Fill, BLUE, {75, 75}), Received(Eraser, 0, {80, 80}));
    EXPECT_THAT((std::array{at(150, 100), at(150, 150), at(161, 161), at(250, 150)}),
                ElementsAre(0, BLUE, WHITE, WHITE));

    // Huge, non-finite and unpaired coordinates, a fill off the board and one without a point: the
    // board must still carry out the undo that follows.
    paint(Received(Pincel, 0, {-1e300, 2e9, 1e300, std::nan(""), 7}), Received(Fill, BLUE, {-5, 9000}),
          Received(Fill, BLUE, {}));
    call("undo", listOf(square));
    EXPECT_THAT((std::array{at(150, 100), at(150, 150)}), ElementsAre(0, WHITE));
    tapAt(onBoard(400, 300));
    EXPECT_EQ(server.count("onPaintEventsFromGUI"), 0);
}

TEST_F(Sketch, AGuessIsTypedOnEitherKeyboardAndADrawingReported) {
    watchBiaDraw();
    paint(Received(Brush, 0, {300, 200, 520, 200, 520, 380, 300, 380, 300, 200, 410, 90, 520, 200}),
          Received(Fill, 0xED1C24, {410, 150}), Received(Fill, 0xFFC20E, {410, 300}), Received(Fill, BLUE, {5, 5}));
    call("showTip", "C _ _ A");
    EXPECT_EQ(game_->obj<TextField>("tipBoard.letter_6.letter").text(), "A");
    EXPECT_FALSE(findShowing("letter_2") || findShowing("letter_7"));

    tap("letters/lx");
    stage.typeText("ab 3cdefghijk");
    // The space and the digit are dropped, and the guess stops at ten letters: X plus ABCDEFGHI.
    EXPECT_EQ(guess(), "XABCDEFGHI");
    pressKey(Key::Backspace);
    tap("keyboard/enter");
    // The first enter empties the guess, so the second has nothing to send.
    tap("keyboard/enter");
    EXPECT_THAT(server.calls("onUserMessage"), ElementsAre(listOf("XABCDEFGH")));

    for (const auto& [typed, sent] : {std::pair{"coração", "CORACAO"}, {"piña", "PINA"}, {"Œuvre ÉtÉ", "OEUVREETE"}}) {
        stage.typeText(typed);
        pressKey(Key::Enter);
        EXPECT_EQ(server.last("onUserMessage"), listOf(sent));
    }

    stage.typeText("casa");
    for (const char* word : {"SOL", "PREDIO", "IGREJA"})
        call("userMessage", "caio", word, "B");
    call("anonymousMessage", "== edu acertou! ==");
    call("showAsWinner", "G");
    call("updateScore", listOf("edu", "nobody"), listOf(10, 3));
    wait(30s);
    call("userMessage", "duda", "TENDA", "H");
    shot("sketch-guessing");
    const Point erase = showing("backspace").stageBounds().center();
    dragAt(erase, erase, 1.2s);
    EXPECT_EQ(guess(), "");

    stage.typeText("casa");
    pressKey(Key::Backspace);
    wait(2s);
    EXPECT_EQ(guess(), "CAS");
    // Unlike the short press above, which took one letter, this key stays down, and a held key
    // clears the whole guess.
    stage.pressKey(Key::Backspace);
    wait(1.1s);
    EXPECT_EQ(guess(), "") << "the device's key is still down";

    tap("report");
    tapText(tr("yes"));
    EXPECT_EQ(Image::decode(server.last("denounceClicked").at(0).to<Bytes>()).value().width(), 824);
}

TEST_F(Sketch, NoPlayerWritesALineForAnother) {
    const auto& log = game_->obj<TextField>("chatText.window.chatText");
    int lines = 0;
    for (const char* lineBreak : {"\n", "\r\n", "\v", "\f", "\u0085", "\u2028"}) {
        // Each of these could break the line and let bia's text pass for a message from caio, so
        // the log must grow by just one line.
        call("userMessage", "bia", "oi" + std::string(lineBreak) + "caio: SOL", "C");
        EXPECT_EQ(log.numLines(), ++lines) << testing::PrintToString(lineBreak);
    }
}

TEST_F(Sketch, AWordNamedBehindTheBannerIsReadAtTheTable) {
    // The word arrives while the banner still covers the table. It is shown once the table
    // appears, unless the turn has passed on by then.
    for (const bool passed : {true, false}) {
        leave();
        createTable("SKETCH", "GALERA", "P1", listOf(6));
        call("setCurrentPlayer", "A");
        call("updateCurrentWord", "sol");
        if (passed)
            call("setCurrentPlayer", "C");
        waitForTable();
        EXPECT_EQ(showsText(tr("currentWordIs", "sol")), !passed);
    }
    shot("sketch-word");
    table().forceClose();
    wait(1s);
    EXPECT_FALSE(showsText(tr("currentWordIs", "sol")));
}

TEST_F(Sketch, TheGuessTakesNoKeysThatAreMeantForWhatLiesOverIt) {
    watchBiaDraw();
    stage.typeText("cas");
    game_->openChat();
    wait(1s);
    stage.typeText("oi");
    pressKey(Key::Backspace);
    pressKey(Key::Enter);
    // The chat takes the keys while it is open, backspace and enter too, and the guess stays CAS
    // underneath.
    EXPECT_THAT(server.calls("onUserMessage"), ElementsAre(listOf("o")));
    stage.typeText("tudo bem?");
    pressKey(Key::Backspace);
    pressKey(Key::Enter);
    EXPECT_EQ(server.last("onUserMessage"), listOf("tudo bem"));
    EXPECT_EQ(guess(), "CAS");
    pressBack();
    stage.typeText("a");
    EXPECT_EQ(guess(), "CASA") << "while the chat slides out";
    wait(1s);

    tap("MenuIcon");
    wait(1s);
    tap("menuModern/bug");
    tapText(tr("txtBugReportOpt2"));
    stage.typeText("O desenho");
    pressKey(Key::Enter);
    stage.typeText(" some da tela"); // below the notice that the text is too short
    pressKey(Key::Enter);
    wait(2s);
    EXPECT_EQ(server.count("onUserMessage"), 2);
    EXPECT_EQ(guess(), "CASA");
}

TEST_F(Sketch, ANewcomerTakesOnlyTheSeatOfThePlayerBefore) {
    watchBiaDraw();
    call("showAsWinner", "G");
    call("updateScore", listOf("edu", "duda"), listOf(10, 4));
    // duda comes back to the same seat and keeps the 4 points; gil takes the seat that edu left
    // and starts at 0.
    call("enterPlayer", "H", "duda", "av01");
    call("hideHand", "G");
    call("enterPlayer", "G", "gil", "av01");
    drain();
    EXPECT_EQ(game_->obj("avatar_box_g").currentFrame(), 1);
    EXPECT_EQ(game_->obj<TextField>("avatar_box_g.pts").text(), "0");
    EXPECT_EQ(game_->obj<TextField>("avatar_box_h.pts").text(), "4");
}

TEST_F(Sketch, ATurnFromTheChoiceToTheStandings) {
    call("setCurrentPlayer", "A");
    EXPECT_EQ(server.last("setUndoStepSize"), listOf(1));
    call("showChooseWordDialog", "SOL", "AVIÃO", "paralelepípedo");
    wait(29s);
    shot("sketch-choice");
    tap("word2");
    EXPECT_EQ(server.last("chooseWordMobile"), listOf("avião", 1));
    call("beginMatch");
    wait(4s);
    dragAt(onBoard(100, 300), onBoard(700, 100));
    // The board is shown larger during the user's own turn, yet the points are sent in board
    // units; the conversion may cost a rounding error.
    EXPECT_NEAR(lastStroke().points.at(0), 100, 0.01) << "the big board sends its own pixels";
    call("userMessage", "caio", "NAVIO", "B");
    EXPECT_FALSE(findShowing("msg_b")) << "no guess lies on the big board";
    dragAt(onBoard(815, 200), onBoard(400, 300));
    EXPECT_EQ(server.count("onPaintEventsFromGUI"), 2);
    EXPECT_FALSE(game_->chat()->open) << "by a stroke from the edge";
    tap("undo");
    EXPECT_EQ(server.count("SketchController.undo"), 1);
    shot("sketch-drawing");

    call("endMatch", listOf("bia", "ana", "edu", "caio", "duda"), listOf(20, 14, 9), "avião");
    wait(5s);
    shot("sketch-result");
    wait(6.1s);
    EXPECT_EQ(server.count("onEndMatch"), 1);
    // The word was chosen after 29 s, in time. The choice below goes unanswered for 32 s, and then
    // the end of the turn is reported once.
    EXPECT_EQ(server.count("endTimeOfCurrentPlayer"), 0);
    EXPECT_FALSE(game_->drawArea().enabled());

    call("setCurrentPlayer", "A");
    call("showChooseWordDialog", "a", "b", "c");
    wait(32s);
    EXPECT_EQ(server.count("endTimeOfCurrentPlayer"), 1);
    call("endGameSketch", listOf("bia"), listOf(20));
    wait(11.1s);
    EXPECT_EQ(server.count("onEndGame"), 1);
    // The board was locked after the match; with the game over, the user may draw again.
    EXPECT_TRUE(game_->drawArea().enabled());
}

// Names the two invitation buttons that a kind of table offers, so that the test can run once for
// each kind.
struct Invitations {
    const char* table;
    const char* friends;
    const char* player;
};

class SketchInvitations : public test::TableTest, public testing::WithParamInterface<Invitations> {};

TEST_P(SketchInvitations, ComeBackWhenAPlayerLeavesTheWaitingTableAndAfterAGame) {
    const auto [lobby, friends, player] = GetParam();
    openOnline<SketchGameScreen>("SKETCH", "GALERA", listOf(4, lobby));
    const auto invites = [&, this] { return findShowing(friends) && findShowing(player); };
    for (int game = 0; game < 2; ++game) {
        call("enterPlayer", "C", "bia", "av01");
        call("beginConfirmation");
        EXPECT_FALSE(invites());
        call("hideHand", "C");
        EXPECT_TRUE(invites());
        call("setCurrentPlayer", "A");
        call("hideHand", "B");
        // A player who leaves during a game does not bring the invitations back.
        EXPECT_FALSE(invites());
        call("endGameSketch", listOf("ana"), listOf(20));
        wait(12s);
        EXPECT_TRUE(invites());
    }
    shot(std::string("sketch-invitations") + lobby);
}

INSTANTIATE_TEST_SUITE_P(Sketch, SketchInvitations,
                         testing::Values(Invitations{"", "InviteFacebookFriends", "InvitePlayerButton"},
                                         Invitations{"FACEBOOK", "CallFriendsButton", "InviteMultipleFriends"}));

} // namespace
} // namespace kelmora::sketch
