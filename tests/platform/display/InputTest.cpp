/*
 * Checks how touches, clicks and keys on the stage find their target. Many tests lay out squares
 * of 100 by 100, let listeners add a word to trace, and compare the words after a gesture. Several
 * deal with quick clicks in a row, where a click must not hit something that has only just come to
 * light under the finger. The others cover dragging, text fields and scrolling panes.
 */
#include "platform/display/Box.h"
#include "platform/display/Image.h"
#include "platform/display/ScrollPane.h"
#include "support/platform/StageTest.h"

namespace kelmora {
namespace {

struct InputTest : test::StageTest {
    std::string trace;

    Clip& square(Clip& parent, const std::string& name, Point at) {
        Clip& clip = parent.add<Clip>();
        clip.setName(name);
        clip.setPosition(at);
        clip.add<Box>(Rect{0, 0, 100, 100});
        return clip;
    }
    void record(DisplayObject& object, Pointer type, std::string word, Phase phase = Phase::Bubble) {
        object.on(type, own([this, word] { trace += word + " "; }), phase);
    }
};

TEST_F(InputTest, EventsComeInOrder) {
    Clip& button = square(stage, "button", {});
    record(button, Pointer::Enter, "enter");
    record(stage, Pointer::Press, "capture", Phase::Capture);
    record(button, Pointer::Press, "press");
    record(button, Pointer::Release, "release");
    record(stage, Pointer::Release, "stage");
    record(button, Pointer::Tap, "tap");
    record(button, Pointer::Leave, "leave");
    record(button, Pointer::ReleaseOutside, "outside");
    record(button, Pointer::Swipe, "swipe");
    stage.pointers().move({50, 50});
    tap("button");
    EXPECT_EQ(std::exchange(trace, ""), "enter capture press release stage tap ");
    drag(button, {400, 60});
    // Once the finger has left the button, the stage hears the release, and the button gets
    // "outside" and "swipe" instead. The new press enters again, although no leave came after the
    // tap.
    EXPECT_EQ(trace, "enter capture press leave stage outside swipe ");
}

TEST_F(InputTest, TheHitTestHonoursBlindnessMasksAndHitboxesButNotAlpha) {
    Clip& below = square(stage, "below", {});
    Clip& above = square(stage, "above", {});
    Clip& inner = square(above, "inner", {50, 0});
    const auto at = [](double x) { return PointerRouter::targetAt({x, 50}).name(); };
    above.setAlpha(0);
    // Alpha 0 does not matter: above is hit from 0 to 100, and inner, which lies on it, from 50 to
    // 150.
    EXPECT_EQ(at(10) + at(60), "aboveinner");
    EXPECT_THROW(tap(below), std::runtime_error);
    above.setTouchChildren(false);
    EXPECT_EQ(at(60), "above");
    above.setTouchChildren(true);
    above.setTouchEnabled(false);
    // Being disabled concerns the clip alone: 10 falls through to below, while 60 still finds the
    // child.
    EXPECT_EQ(at(10) + at(60), "belowinner");
    // The mask is in inner's own coordinates. On the stage it begins at 50 + 20 = 70, so 60 falls
    // through.
    inner.setMask(Rect{20, 0, 80, 100});
    EXPECT_EQ(at(60), "below");

    above.hide();
    Box& hitbox = below.add<Box>(Rect{90, 0, 200, 100});
    hitbox.setName("hitbox");
    hitbox.hide();
    // The box named hitbox sets the area although it is hidden, from 90 to 290. So 10 gives an
    // empty name and 250 gives "below".
    EXPECT_EQ(at(10) + at(250), "below");
}

TEST_F(InputTest, AListenerMayRemoveItsTargetAndStopTheEvent) {
    Clip& dialog = square(stage, "dialog", {});
    const std::weak_ptr<Clip> watched = ref(square(dialog, "ok", {}));
    // The dialog owns the very listener that removes it. Both have to live until the listener
    // returns, as it still reads the dialog, and the last check shows that nothing holds them
    // longer.
    watched.lock()->onPress(dialog.own([&](PointerEvent& event) {
        dialog.removeFromParent();
        trace += dialog.child("OK").name();
        event.stopPropagation();
    }));
    record(stage, Pointer::Press, "stage");
    tap("dialog/ok");
    EXPECT_EQ(trace, "ok");
    EXPECT_TRUE(watched.expired());
}

TEST_F(InputTest, ADoubleClickReachesOnlyWhatWasThereBefore) {
    Clip& left = square(stage, "left", {});
    Clip& right = square(stage, "right", {100, 0});
    Clip& question = square(stage, "question", {});
    question.hide();
    record(left, Pointer::Tap, "left");
    record(right, Pointer::Tap, "right");
    record(question, Pointer::Tap, "question");

    doubleClick("left");
    clickAt({95, 50});
    clickAt({105, 50});
    EXPECT_EQ(std::exchange(trace, ""), "left left left right ") << "two keys side by side may be hit quickly";
    // The cards begin at 314, 328 and 342, each over the one before. So 321 hits the first and 335
    // the second, only 14 apart.
    for (double x = 300; const char* card : {"one", "two", "three"})
        record(square(stage, card, {x += 14, 0}), Pointer::Tap, card);
    clickAt({321, 50});
    clickAt({335, 50});
    EXPECT_EQ(std::exchange(trace, ""), "one two ") << "and so may the cards of a tight fan";

    left.onTap(own([&] { question.show(); }));
    // The first tap brings question up over left. The second click and the one after it come too
    // soon for question and are dropped.
    doubleClick("left");
    clickAt({50, 50});
    EXPECT_EQ(std::exchange(trace, ""), "left ");
    wait(PointerRouter::DOUBLE_CLICK_TIME);
    question.onTap(own([&] { question.hide(); }));
    doubleClick("question");
    EXPECT_EQ(std::exchange(trace, ""), "question ") << "left has not been seen again either";

    record(stage, Pointer::Press, "felt");
    right.onTap(own([&] { right.hide(); }));
    // Two clicks give one "felt": the second falls on the bare stage and is dropped from its press
    // on.
    doubleClick("right", {45, 0});
    EXPECT_EQ(std::exchange(trace, ""), "felt right ") << "it lies beside the button, and under it";
}

TEST_F(InputTest, ACardThatSinksUnderAQuickFingerHidesNoOther) {
    Clip& behind = square(stage, "behind", {80, 120});
    Clip& raised = square(stage, "raised", {100, 100});
    record(behind, Pointer::Tap, "behind");
    record(raised, Pointer::Tap, "raised");
    raised.onTap(own([&] { raised.setY(120); }));
    // Only raised lies at (105, 115), as behind begins at y 120. After raised has sunk, (95, 125)
    // is still left of its edge at 100, where behind could be hit before.
    clickAt({105, 115});
    clickAt({95, 125});
    EXPECT_EQ(trace, "raised behind ");
}

TEST_F(InputTest, WhoKeepsTappingGetsOn) {
    for (const char* page : {"third", "second", "first"}) {
        Clip& shown = square(stage, page, {});
        record(shown, Pointer::Tap, page);
        shown.onTap(own([&] { shown.hide(); }));
    }
    // Clicks come at 0, 0.2 and so on up to 1.8 s. With 1.2 s for each page, the second is tapped
    // at 1.2 s, and the third would need 2.4 s.
    for (int click = 0; click < 10; ++click) {
        clickAt({50, 50});
        wait(0.2s);
    }
    EXPECT_EQ(trace, "first second ") << "one of them in 1.2 s";
}

TEST_F(InputTest, ADragFollowsItsOwnFingerWithinItsLimits) {
    Clip& table = stage.add<Clip>();
    table.setScale(2);
    Clip& card = square(table, "card", {});
    card.onPress(own([&] { card.startDrag(Rect{0, 0, 100, 30}); }));
    stage.pointers().press({20, 20}, 1);
    stage.pointers().press({900, 500}, 2);
    stage.pointers().move({700, 400}, 2);
    stage.pointers().move({120, 220}, 1);
    // The finger moved by (100, 200) on the stage, which is (50, 100) in a table of scale 2, and
    // the limit cuts y to 30. The second finger has no part in it.
    EXPECT_EQ(card.position(), (Point{50, 30}));
}

TEST_F(InputTest, TypingKeepsToTheFieldsLimits) {
    TextField& nick = stage.add<TextField>(Size{200, 40});
    nick.setEditable(true);
    nick.setMaxChars(5);
    nick.setAllowedCharacters("a-zçã");
    // "A" and "-" are not allowed, and after five letters the field is full. Letters count and not
    // bytes, as ç and ã take two bytes each in UTF-8.
    type(nick, "A-maçãs verdes");
    EXPECT_EQ(nick.text(), "maçãs");
    pressKey(Key::Left);
    pressKey(Key::Backspace);
    EXPECT_EQ(nick.text(), "maçs");
    // This takes the focus away. The "x" would be allowed and there is room for it, so nothing
    // else keeps it out.
    tapAt({500, 500});
    stage.typeText("x");
    EXPECT_EQ(nick.text(), "maçs");
}

TEST_F(InputTest, ASelectedRangeIsMarkedAndTypedOver) {
    TextField& field = stage.add<TextField>(Size{200, 40});
    field.setEditable(true);
    type(field, "maçãs");
    const auto plain = field.snapshot().encodePng();
    field.selectRange(2, 99);
    EXPECT_EQ(field.selectionActiveIndex(), 5);
    EXPECT_NE(field.snapshot().encodePng(), plain);

    // A range may be given backwards. Characters 2 and 3, "çã", are replaced, and the cursor ends
    // at 3, behind the "r".
    field.selectRange(4, 2);
    stage.typeText("r");
    EXPECT_EQ(field.text(), "mars");
    const auto unselected = field.snapshot().encodePng();
    EXPECT_EQ(field.selectionAnchorIndex(), 3);
    EXPECT_EQ(field.selectionActiveIndex(), 3);

    field.selectRange(1, 3);
    // Paints the field with its selection, so a picture wrongly kept from here would show in the
    // comparison below.
    field.snapshot();
    stage.typeText("ar");
    EXPECT_EQ(field.snapshot().encodePng(), unselected) << "the same text over itself";
}

TEST_F(InputTest, ScrollingIsNoTapAndStopsAtTheEnd) {
    ScrollPane& pane = stage.add<ScrollPane>(Size{100, 200});
    for (int row = 0; row < 5; ++row)
        record(square(pane.content(), "row", {0, 100.0 * row}), Pointer::Tap, std::to_string(row));
    dragAt({50, 190}, {50, 10});
    wait(1s);
    // Five rows are 500 high in a pane of 200, which leaves 300 to scroll. The finger moves only
    // 180, and the pane runs on to the end by itself.
    EXPECT_EQ(pane.scrollPosition(), 300);
    // 150 + 300 = 450 lies in row 4, whereas 250 is below the pane.
    tapAt({50, 150});
    tapAt({50, 250});
    EXPECT_EQ(trace, "4 ");
}

TEST_F(InputTest, TheScrollBarFollowsTheMouseAtItsOwnPace) {
    ScrollPane& pane = stage.add<ScrollPane>(Size{100, 200});
    record(square(pane.content(), "row", {}), Pointer::Tap, "row");
    square(pane.content(), "last", {0, 400});
    pane.update();
    dragAt({97, 40}, {60, 100}, 0.1s);
    // With 200 of 500 visible, the bar is 80 long and has 120 to travel for a range of 300. So 60
    // down the bar scrolls by 60 × 2.5 = 150.
    EXPECT_NEAR(pane.scrollPosition(), 150, 0.01);
    wait(1s);
    EXPECT_NEAR(pane.scrollPosition(), 150, 0.01) << "it stays where it was let go";
    dragAt({92, 100}, {92, 0});
    EXPECT_EQ(pane.scrollPosition(), 0);
    dragAt({97, 190}, {97, 150});
    EXPECT_GT(pane.scrollPosition(), 0) << "below the bar the rows are grabbed";
    pane.scrollTo(0);
    stage.pointers().press({97, 70}, 1);
    stage.pointers().move({97, 30}, 1);
    EXPECT_EQ(pane.scrollPosition(), 40) << "and so they are by a finger";
    EXPECT_EQ(trace, "");
}

} // namespace
} // namespace kelmora
