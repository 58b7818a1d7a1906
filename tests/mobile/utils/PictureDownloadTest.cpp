/*
 * Checks how picture downloads are shared, kept and given up, against a scripted site instead of a
 * network. A test serves or holds a path, asks for it on behalf of an owner, and compares the
 * widths that have arrived since it last looked. Destroying an owner stands for closing the screen
 * that asked.
 */
#include "mobile/utils/PictureDownload.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Network.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

// The fixture is an Owner itself and plays the screen that stays open, while tests destroy a
// second one.
struct PictureDownload : testing::Test, Owner {
    PictureDownload() { serve("/badge.png", 64); }

    // Blanks behind the PNG make the download larger without changing the picture.
    void serve(const std::string& path, int side, std::size_t padding = 0) {
        const Bytes png = Image(side, side).encodePng();
        site.serve(path, std::string(png.begin(), png.end()) + std::string(padding, ' '));
    }

    /// Notes the picture's width when it comes, or 0 for none.
    void ask(const std::string& path, Owner& owner, std::optional<int> maxSide = {}) {
        const auto note = [this](const std::optional<Image>& picture) {
            widths.push_back(picture ? picture->width() : 0);
        };
        downloadPicture("https://img.example" + path, owner.own(note), maxSide);
    }

    // Answers are delivered through the scheduler, so time has to move a little after the network
    // is quiet. The list is emptied, and the next call reports new arrivals only.
    std::vector<int> arrived() {
        settleNetwork();
        Scheduler::getInstance().advance(1ms);
        return std::exchange(widths, {});
    }

    std::size_t requests(const std::string& path) const { return site.requests(path).size(); }

    ScriptedSite site;
    std::vector<int> widths;
};

TEST_F(PictureDownload, OneRequestServesAllThatAskEachAtItsOwnSize) {
    // The request stays unanswered until the path is served again.
    site.hold("/badge.png");
    auto closed = std::make_unique<Owner>();
    ask("/badge.png", *closed, 8);
    ask("/badge.png", *this, 16);
    ask("/badge.png", *this);
    EXPECT_THAT(arrived(), ElementsAre());
    closed.reset();
    serve("/badge.png", 64);
    // The closed owner's 8 is missing, but the request it started still serves the two others.
    EXPECT_THAT(arrived(), ElementsAre(16, 64));
    // Answered from the kept picture at a size nobody asked for before, so the count below stays
    // at one.
    ask("/badge.png", *this, 32);
    EXPECT_TRUE(widths.empty()) << "never inside the call";
    EXPECT_THAT(arrived(), ElementsAre(32));
    EXPECT_EQ(requests("/badge.png"), 1U);
}

TEST_F(PictureDownload, NobodyJoinsARequestThatOnlyClosedScreensWaitFor) {
    site.hold("/badge.png");
    auto closed = std::make_unique<Owner>();
    ask("/badge.png", *closed);
    EXPECT_THAT(arrived(), ElementsAre());
    Scheduler::getInstance().advance(29s);
    closed.reset();
    ask("/badge.png", *this);
    settleNetwork();
    // The first request is now 31 seconds old and the second only 2. If the new asker had joined
    // the first, its failure would show up here as a 0.
    Scheduler::getInstance().advance(2s);
    EXPECT_THAT(arrived(), ElementsAre()) << "the end of the one that hung";
    serve("/badge.png", 64);
    EXPECT_THAT(arrived(), ElementsAre(64));
}

TEST_F(PictureDownload, KeepsNoFailure) {
    // One failure is a 404, the other a good status with a body that is no picture.
    for (const char* failure : {"", "not a picture"}) {
        site.serve("/new.png", failure, *failure ? 200 : 404);
        ask("/new.png", *this);
        EXPECT_THAT(arrived(), ElementsAre(0));
    }
    serve("/new.png", 8);
    ask("/new.png", *this);
    EXPECT_THAT(arrived(), ElementsAre(8));
}

// Each padded file is a little over a megabyte, so /1 to /4 do not fit together and /1, the
// longest unused of them, has to go. Of the nine fetches four are repeats answered from memory,
// which leaves five requests. Asking for /1 again makes the sixth.
TEST_F(PictureDownload, KeepsTheLatestFourMegabytes) {
    const auto fetch = [this](const std::string& path) {
        ask(path, *this);
        EXPECT_THAT(arrived(), ElementsAre(64)) << path;
    };
    for (const char* path : {"/1", "/2", "/3", "/4"})
        serve(path, 64, 1 << 20);
    for (const char* path : {"/badge.png", "/1", "/2", "/3", "/badge.png", "/4", "/2", "/3", "/4"})
        fetch(path);
    EXPECT_EQ(site.requests().size(), 5U);
    fetch("/1");
    EXPECT_EQ(site.requests().size(), 6U);
}

TEST_F(PictureDownload, PhotosAreFetchedAnew) {
    // The address stays the same while the picture changes, so a kept copy would give 8 twice.
    for (const int side : {8, 16}) {
        serve("/photo.png", side);
        downloadPhoto("https://img.example/photo.png",
                      own([this](const std::optional<Image>& photo) { widths.push_back(photo.value().width()); }), 384);
        EXPECT_THAT(arrived(), ElementsAre(side));
    }
}

} // namespace
} // namespace kelmora::test
