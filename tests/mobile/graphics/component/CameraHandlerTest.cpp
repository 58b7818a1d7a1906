/*
 * Runs the picture handler against a scripted camera and gallery and records the width of each
 * picture it completes with. Asking for permission comes first, then the source opens, and the
 * picture is decoded and handed on through the complete signal. Refusals, unreadable data and a
 * missing source end in a message or the cancel signal instead.
 */
#include "mobile/graphics/component/CameraHandler.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Image.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"

namespace kelmora::test {
namespace {

class CameraHandlerTest : public AppTest {
protected:
    void SetUp() override {
        boot({.online = true});
        handler.complete.connect(own([this](const Image& picture) { widths.push_back(picture.width()); }));
        camera.supply(Image(12, 8, 0xFFFFFF, 1).encodeJpeg(80));
    }

    ScriptedCamera& camera = scripted<ScriptedCamera>();
    CameraHandler handler;
    std::vector<int> widths;
};

TEST_F(CameraHandlerTest, OffersTheSettingsOnlyWhenTheSystemRefusedByItself) {
    camera.current = camera.answer = Permission::Denied;
    // The time the answer takes tells the two refusals apart. Below 300 ms nobody can have read a
    // question, so the system refused by itself and the settings button is offered; from 300 ms on
    // the user is taken to have refused and gets the plain message.
    for (const auto delay : {299ms, 300ms}) {
        camera.delay = delay;
        handler.launchCameraUI();
        wait(1s);
        EXPECT_EQ(showsText(tr("txtPermissionButton")), delay < 300ms);
        EXPECT_EQ(showsText(tr("photosAccessDeny")), delay == 300ms);
        Dialogs::onCancelCo();
    }

    // The second request replaces the first.
    camera.answer = Permission::Granted;
    // The delay is still 300 ms from the loop, so the first request is waiting when the second
    // arrives. One opening and one width show that the two did not both complete.
    handler.launchCameraUI();
    handler.launchCameraUI();
    wait(1s);
    EXPECT_EQ(camera.timesOpened, 1);
    EXPECT_EQ(widths, std::vector{12});
}

TEST_F(CameraHandlerTest, OnlyTheGalleryTellsTheServerOfItsSteps) {
    auto& gallery = scripted<ScriptedGallery>();
    gallery.supply(Image(12, 8).encodePng());
    camera.current = gallery.current = Permission::Unknown;
    // Clears what was logged while booting, so the check after the camera run sees that run alone.
    // The search text lacks its first letter to match both spellings, with a capital and without.
    server.forget();
    handler.launchCameraUI();
    wait(1s);
    EXPECT_FALSE(server.logged("ermission"));

    handler.launchImageBrowser();
    wait(1s);
    for (const char* line :
         {"requestGaleryPermission true unknown granted", "requestGaleryPermission cameraRoll created",
          "requestGaleryPermission permition not granted: unknown", "requestPermission", "permission granted granted",
          "imageSelected false", "Synchronous media promise."})
        EXPECT_TRUE(server.logged(line)) << line;
}

TEST_F(CameraHandlerTest, TakesAPhotoOfEighteenMegapixels) {
    // 5184 by 3456 is about 17.9 million pixels. The longer side is scaled down to PHOTO_SIDE, and
    // here that is the width.
    camera.supply(Image(5184, 3456).encodeJpeg(50));
    handler.launchCameraUI();
    wait(0.1s);
    EXPECT_EQ(widths, std::vector{Image::PHOTO_SIDE});
}

TEST_F(CameraHandlerTest, ReportsABadPictureAndAMissingSource) {
    // Three bytes that are no picture: the handler reports the error and must not emit complete,
    // so no width is recorded.
    camera.supply({1, 2, 3});
    handler.launchCameraUI();
    wait(0.1s);
    EXPECT_TRUE(showsText(tr("erroLoadImageProfile")));
    EXPECT_TRUE(widths.empty());

    bool cancelled = false;
    handler.cancel.connect(own([&] { cancelled = true; }));
    scripted<ScriptedGallery>().supported = false;
    handler.launchImageBrowser();
    EXPECT_TRUE(cancelled);
}

} // namespace
} // namespace kelmora::test
