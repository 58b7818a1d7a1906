/*
 * Checks clips made from SVG symbols: how they are painted, cached, played frame by frame and told
 * of coming to the stage. One drawing, added to the art library once for the whole suite, provides
 * the symbols, and tests make clips from them by name. Painting is judged by the pixels of a
 * screenshot, a snapshot or a canvas, and drawing ahead by the size of the picture cache.
 */
#include "platform/art/Library.h"
#include "platform/art/SymbolClass.h"
#include "platform/display/Image.h"
#include "platform/display/Renderer.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Canvas.h"
#include "support/platform/StageTest.h"

namespace kelmora {
namespace {

// TestForm carries the same named button on both frames at different places, and a slot on the
// first frame only. Its own shift by 500 must not show in the positions of its children.
const std::string ART = R"svg(<svg>
  <g id="TestButton" data-size="100 40" data-slice="10">
    <rect width="100" height="40" rx="10" fill="#f00"/>
    <text data-name="label" data-box="10 0 80 40"/>
  </g>
  <g id="TestForm" transform="translate(500 500)" data-labels="portrait:1 landscape:2">
    <rect data-frames="landscape" width="400" height="200" fill="#00f"/>
    <use data-name="ok" data-frames="1" href="#TestButton" x="5" y="5" data-text="Sim"/>
    <use data-name="ok" data-frames="2" href="#TestButton" x="50" y="60" width="300" data-text="Sim"/>
    <g transform="translate(7 0)" data-frames="1"><rect data-name="slot" data-marker="" x="1" y="2" width="30" height="300"/></g>
  </g>
  <g id="TestRigid" data-rigid="20 20"><rect width="40" height="40" fill="#f00"/></g>
  <g id="TestWall"><rect width="1000" height="900" fill="#00f"/><circle cx="500" cy="450" r="400" fill="#0f0"/></g>
  <g id="TestVeil"><rect width="500" height="900" fill="#f00" fill-opacity="0.5"/></g>
  <g id="TestFilm" data-play="loop" data-stop="3" data-length="6"/>
  <g id="TestBroken"><rect width="9" height="9" fill="url(#nowhere)"/></g>
</svg>)svg";

// Notes its name during setUp to show that the name is given before that call.
struct TestButton : Clip {
    TestButton() : Clip("TestButton") {}
    void setUp() override { nameAtSetUp = name(); }
    std::string nameAtSetUp;
};
// Ties the symbol to the class, so a button placed inside other art is also made as a TestButton.
const SymbolClass<TestButton> buttonSymbol{"TestButton"};

struct ClipTest : test::StageTest {
    static void SetUpTestSuite() { art::Library::getInstance().add("test.svg", ART); }
};

TEST_F(ClipTest, RigidArtIsPaintedInItsOwnProportionsInAStretchedLayout) {
    Clip& layout = stage.add<Clip>();
    Clip& square = layout.addChild(makeClip("TestRigid"));
    const auto isRed = [&](int x, int y) { return stage.screenshot().pixel(x, y) == 0xFFFF0000; };
    layout.setScale(1.5, 1);
    // The layout makes the square's room 60 wide, but it is painted 40 wide in the middle, from 10
    // to 50.
    EXPECT_TRUE(isRed(11, 1) && isRed(48, 38));
    EXPECT_FALSE(isRed(8, 20) || isRed(51, 20));
    layout.setScale(1, 1.5);
    EXPECT_TRUE(isRed(1, 11) && isRed(38, 48));
    EXPECT_FALSE(isRed(20, 8) || isRed(20, 51));

    // 1.5 times 1 / 1.5 is 1, so the square already has its proportions and must fill 0 to 40.
    square.setScaleY(1 / 1.5);
    EXPECT_TRUE(isRed(1, 1) && isRed(38, 38)) << "a stretch that is already cancelled is not undone again";
}

TEST_F(ClipTest, LargeArtIsDrawnAheadOrOverSeveralFramesAndNotAtAllUnderACover) {
    stage.setScreen({1000, 900}, 160);
    test::Canvas canvas;
    const PictureCache& cache = PictureCache::getInstance();

    const auto wall = makeClip("TestWall");
    Renderer::prepare(*wall, {}, *this);
    wait(1s);
    const std::size_t prepared = cache.bytes();
    // Four bytes for each pixel of the screen.
    EXPECT_GE(prepared, 4u * 1000 * 900);

    Clip& hidden = stage.addChild(makeClip("TestWall"));
    // At another scale the hidden wall would need a picture of its own, so drawing it would show
    // as growth of the cache.
    hidden.setScale(0.98);
    stage.addChild(wall);
    stage.addChild(makeClip("TestVeil")).setTint(0xFFFFFF);
    canvas.repaint();
    EXPECT_EQ(cache.bytes(), prepared);
    // Red at half strength over a blue that has none gives about 128.
    EXPECT_NEAR(canvas.image().pixel(5, 5) >> 16 & 0xFF, 128, 1);
    // Column 510 lies just right of the veil, and the circle covers it from about 50 to 850, so
    // each pixel between must be plain green.
    for (int y = 51; y < 849; ++y)
        ASSERT_EQ(canvas.image().pixel(510, y), 0xFF00FF00) << "a seam between bands at " << y;

    hidden.setScale(1.05);
    wall->setScale(1.6);
    // Half transparent, the wall no longer covers the one beneath. Both also have new scales, so
    // two large pictures are wanted at once.
    wall->setAlpha(0.5);
    canvas.repaint();
    EXPECT_LT(cache.bytes(), prepared * 2.5) << "one large picture is enough for a frame";
    // What was put off in the first frame is made up in the following ones.
    for (int frame = 0; frame < 6; ++frame) {
        wait(Scheduler::FRAME);
        canvas.repaint();
    }
    EXPECT_GT(cache.bytes(), prepared * 3.5);
}

TEST_F(ClipTest, AChildOnSeveralFramesIsOneObjectAndOthersComeAndGo) {
    Clip& form = stage.addChild(makeClip("TestForm"));
    // Names are found regardless of case.
    auto& ok = form.child<TestButton>("OK");
    EXPECT_EQ(ok.nameAtSetUp, "ok");
    // The group's shift of 7 and the slot's own 1 make 8.
    EXPECT_EQ(form.child("slot").bounds(), (Rect{8, 2, 30, 300}));
    // The slot, though only a marker, counts: it reaches from 2 to 302.
    EXPECT_EQ(form.height(), 300);
    // The drawing gives the button a text on each frame, which must not replace one set by code.
    ok.text("label").setText("Yes");
    const Clip& added = form.add<Clip>();

    form.gotoAndStop("landscape");
    EXPECT_EQ(&form.child("ok"), &ok);
    EXPECT_EQ(form.text("ok.label").text(), "Yes");
    EXPECT_EQ(ok.bounds(), (Rect{50, 60, 300, 40}));
    EXPECT_EQ(form.childIndex(ok), 1);
    // Art that appears with a new frame goes below children added by code.
    EXPECT_EQ(form.childIndex(added), 2);
    EXPECT_THROW(form.child("slot"), std::out_of_range);
}

TEST_F(ClipTest, ASlicedSymbolKeepsItsCorners) {
    const auto button = makeClip("TestButton");
    button->resize(500, 40);
    const Image picture = button->snapshot();
    EXPECT_EQ(picture.pixel(0, 0), 0u);
    // Stretched fivefold with the rest, the rounded corners would leave the ends of this row
    // empty.
    for (int x = 9; x < 491; ++x)
        ASSERT_EQ(picture.pixel(x, 1), 0xFFFF0000) << x;
    // The label keeps its margin of 10 on each side: 500 - 20 = 480.
    EXPECT_EQ(button->text("label").box(), (Size{480, 40}));
}

TEST_F(ClipTest, FramesPlayAtThirtyASecondAndRunTheirActions) {
    auto film = makeClip("TestFilm");
    int laps = 0;
    film->onFrame(6, own([&] { ++laps; }));
    // Two steps lead from frame 1 to 3, where the film stops by itself.
    wait(2 * Scheduler::FRAME);
    EXPECT_EQ(film->currentFrame(), 3);
    wait(1s);
    EXPECT_FALSE(film->playing());
    film->play();
    // From frame 3 it runs through 6, where the action fires, round to 1 and on to 3, where it
    // stops again.
    wait(1s);
    EXPECT_EQ(laps, 1);
    EXPECT_EQ(film->currentFrame(), 3);
}

TEST_F(ClipTest, SymbolsAreFoundHoweverADrawingProgramSavesThem) {
    // Names inside a comment, an entity or another attribute's value must not be found, nor those
    // of nested groups. Line breaks, tabs, single quotes, blanks around the equals sign and a >
    // inside a value must not hide a real one.
    art::Library::getInstance().add("saved.svg", R"svg(<?xml version="1.0"?>
<!DOCTYPE svg [ <!ENTITY made "<g id='SavedEntity'>"> ]>
<svg xmlns:editor="urn:editor">
  <!-- <g id="SavedComment"> -->
  <g
     id="SavedOnTheNextLine"><g id="SavedInner"/></g>
  <g editor:label="a > b, id='SavedLabel'" id = 'SavedAfterALabel' />
  <metadata><![CDATA[ <b><b> ]]></metadata>
  <g	id="SavedLast"></g
  >
</svg>)svg");
    auto names = art::Library::getInstance().names();
    // The library is shared with the other tests, whose symbols are left out here.
    std::erase_if(names, [](const std::string& name) { return !name.starts_with("Saved"); });
    EXPECT_EQ(names, (std::vector<std::string>{"SavedAfterALabel", "SavedLast", "SavedOnTheNextLine"}));
    for (const std::string& name : names)
        makeClip(name); // each can be read by itself
}

TEST_F(ClipTest, ComingAndGoingAlternateWhenAListenerChangesTheTree) {
    const auto parent = make<Clip>();
    Clip& child = parent->add<Clip>();
    std::string heard;
    child.addedToStage.connect(own([&] { heard += "added "; }));
    child.removedFromStage.connect(own([&] { heard += "removed "; }));

    // The parent leaves while its own arrival is being announced, before the child's turn.
    parent->addedToStage.connect(parent->own(&Clip::removeFromParent));
    stage.addChild(parent);
    EXPECT_EQ(heard, "") << "it was gone before it could be told";

    // Drops the listener from the step before, which would take the parent away again.
    parent->cancelCallbacks();
    stage.addChild(parent);
    // Puts the parent back while its removal is being announced, so the child hears of neither the
    // going nor the return.
    parent->removedFromStage.connect(parent->own([&] { stage.addChild(parent); }));
    parent->removeFromParent();
    EXPECT_EQ(heard, "added ") << "it was back before it could be told";

    parent->cancelCallbacks();
    parent->removeFromParent();
    EXPECT_EQ(heard, "added removed ");
}

TEST_F(ClipTest, MissingAndBrokenArtIsLoggedAndEmpty) {
    // Both come back as clips without children, so callers need no check for null.
    EXPECT_EQ(makeClip("TestAbsent")->numChildren() + makeClip("TestBroken")->numChildren(), 0);
    EXPECT_TRUE(test::takeError("no symbol TestAbsent"));
    EXPECT_TRUE(test::takeError("TestBroken in test.svg: there is no gradient"));
}

} // namespace
} // namespace kelmora
