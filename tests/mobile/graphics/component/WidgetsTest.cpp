/*
 * Tests small widgets one by one on a stage without the app: a button, a pick list, a remote
 * picture, an error box and a native text field. Device facts and the picture site are scripted,
 * so no real network takes part. Several checks turn on order, such as loading before there is a
 * parent, or leaving the stage and returning to it, because what a widget keeps or computes at
 * that point is what is being tested.
 */
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/component/ComboBox.h"
#include "mobile/graphics/component/NativeText.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/StageBands.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Box.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"
#include "support/platform/StageTest.h"

namespace kelmora::test {
namespace {

using WidgetsTest = StageTest;

TEST_F(WidgetsTest, AButtonFitsItsLabelAroundAFixedCentre) {
    auto& button = stage.add<QXButton>();
    const auto background = [&] { return button.child("bg").stageBounds(); };
    const double centre = background().center().x;
    button.setLabel("A label far too long for it");
    const double shrunk = button.text("text").style().size;
    EXPECT_LT(shrunk, 24);
    EXPECT_NEAR(background().width, 235, 15);
    EXPECT_NEAR(background().center().x, centre, 0.01);

    button.setLabel("OK");
    EXPECT_NEAR(background().width, 160, 0.01);
    EXPECT_NEAR(background().center().x, centre, 0.01);
    // The background narrows again for the short label, but the text keeps its reduced size: a
    // later label that would fit does not bring the old size back.
    EXPECT_EQ(button.text("text").style().size, shrunk);
    button.gotoAndStop(3);
    EXPECT_EQ(button.child("bg").currentFrame(), 3);
}

TEST_F(WidgetsTest, APickListScrollsToItsLastRowAndClosesFromItsBackdrop) {
    const auto list = make<ComboBox>();
    std::vector<std::string> picked;
    bool closed = false;
    for (int i = 0; i < 12; ++i)
        list->addItem("row " + std::to_string(i), own([&](const std::string& label) { picked.push_back(label); }));
    list->closed.connect(own([&] { closed = true; }));
    StageBands::show(*list);
    // A flick of 200 units sends the twelve rows gliding. The wait lets them come to rest so that
    // row 11, the last because counting starts at 0, can be found and tapped.
    dragAt({568, 480}, {568, 280}, 0.1s);
    wait(1.5s);
    tapText("row 11");
    EXPECT_EQ(picked, std::vector<std::string>{"row 11"});
    tapAt({50, 300});
    EXPECT_TRUE(closed && !list->parent());
}

TEST_F(WidgetsTest, ARemotePictureIsScaledAndPlacedInItsParent) {
    struct Case {
        Size picture;
        double scale;
        double forcedHeight;
        Rect expected;
    };
    ScriptedSite site;
    // A forced height of 0 means none: 400 x 300 at 0.9 gives 360 x 270, and half the spare width,
    // (600 - 360) / 2, is x 120. A forced height of 165 takes the width along, so 200 x 100 grows
    // to 330 x 165 and 600 x 400 shrinks to 247.5 x 165.
    for (const Case& c : {Case{{400, 300}, 0.9, 0, {120, 60, 360, 270}}, Case{{200, 100}, 1, 165, {0, 0, 330, 165}},
                          Case{{600, 400}, 1, 165, {176.25, 0, 247.5, 165}}}) {
        // The widths differ between the cases, so each picture gets an address of its own.
        const std::string path = "/" + std::to_string(c.picture.width);
        const Bytes png = Image(static_cast<int>(c.picture.width), static_cast<int>(c.picture.height)).encodePng();
        site.serve(path, {png.begin(), png.end()});
        const auto image = make<AsyncImage>("https://img.example" + path, c.scale);
        image->setH(c.forcedHeight);
        image->setCenter(true);
        // Loading ends before the picture has a parent, so its place can be settled only when it
        // is added. The frame gets its box first, as placing needs a parent with a size.
        settle();
        Clip& frame = stage.add<Clip>();
        frame.add<Box>(Rect{0, 0, 600, 400});
        frame.addChild(image);
        EXPECT_NEAR((image->bounds().topLeft() - c.expected.topLeft()).length(), 0, 0.01) << path;
        EXPECT_NEAR(image->width(), c.expected.width, 0.01) << path;
        EXPECT_NEAR(image->height(), c.expected.height, 0.01) << path;
    }
}

TEST_F(WidgetsTest, TheErrorBoxShowsItsLinesOnceOpenOrOnIOSAtOnce) {
    const Clip& box = stage.addChild(makeClip("ErrorOverlaySmall_638"));
    EXPECT_FALSE(box.text("msg").visible());
    wait(0.3s);
    EXPECT_TRUE(box.text("msg").visible());
    // Set before the second box is made, since that one is checked without a wait.
    Device::get().facts.manufacturer = DeviceFacts::IOS;
    EXPECT_TRUE(makeClip("ErrorOverlaySmall_638")->text("msg2").visible());
}

TEST_F(WidgetsTest, ANativeTextComesBackWithItsTextSettingsAndLastListener) {
    const auto input = make<NativeText>();
    std::string heard;
    input->setSettings({.returnKeyLabel = "go", .restrict = "a-z", .maxChars = 4});
    input->setWidth(300);
    // Written to the view directly and not through setSettings, so it is not carried over: after
    // the return the keyboard type reads "email", while the label from the settings is still "go".
    input->view()->keyboard.softKeyboardType = "number";
    input->addEventListener(NativeText::Event::Change, own([&] { heard += '1'; }));
    input->addEventListener(NativeText::Event::Change, own([&] { heard += '2'; }));
    stage.addChild(input);
    input->assignFocus();
    stage.typeText("ab");

    input->removeFromParent();
    EXPECT_EQ(stage.numChildren(), 0);
    EXPECT_EQ(input->text(), "ab");
    stage.addChild(input);
    input->assignFocus();
    // The restriction drops the 1, and the limit of 4 leaves room for c and d after ab, so the e
    // is dropped too.
    stage.typeText("1cde");
    EXPECT_EQ(input->text(), "abcd");
    // Both listeners hear the first typing, in the order they were added. After the return only
    // the later one is still attached, which adds the final 2.
    EXPECT_EQ(heard, "122");
    EXPECT_EQ(input->view()->keyboard.returnKeyLabel, "go");
    EXPECT_EQ(input->view()->keyboard.softKeyboardType, "email");
}

TEST_F(WidgetsTest, AFrozenNativeTextThawsAtATap) {
    auto& input = stage.add<NativeText>(2);
    input.setWidth(300);
    const double plain = input.height();
    input.setBorder({.thickness = 3});
    input.setHeight(5);
    // A border of 3 adds 3 at the top and 3 at the bottom, and the requested height of 5 is too
    // small to take effect.
    EXPECT_EQ(input.height(), plain + 6);

    input.setText("kept");
    input.freeze();
    // A second freeze must not stack another bitmap on the first, which the count below checks.
    // The tap then has to bring back both the live text and its focus.
    input.freeze();
    EXPECT_FALSE(showsText("kept"));
    EXPECT_EQ(allShowing<Bitmap>().size(), 1u);
    tap(input);
    EXPECT_TRUE(input.view()->hasFocus());
    EXPECT_TRUE(showsText("kept"));
}

} // namespace
} // namespace kelmora::test
