/*
 * Checks which address a player's picture has and how pictures are fetched, cached and put into a
 * slot. A slot starts with a green drawing and the scripted site serves plain red or blue images,
 * so the colour of one pixel tells whether the drawing, an old picture or a new one is on show.
 * Network and clock move when the tests drive them, which makes queues and time limits exact. Many
 * tests change what the site serves under the same path, so that a cached picture can be told from
 * a fresh one.
 */
#include "mobile/game/AvatarAddress.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/AvatarBotChooser.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Box.h"
#include "platform/display/Clip.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Network.h"
#include "support/platform/ScriptedSite.h"
#include "support/wire/ConfigOverride.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

constexpr Color RED = 0xFF0000;
constexpr Color BLUE = 0x0000FF;
constexpr Color DRAWING = 0x00FF00;

TEST(AvatarAddress, ComesFromNickAndAvatarNameWithBothEncoded) {
    overrideConfig("site_url", "https://www.site.invalid/");
    overrideConfig("social_picture_url", "https://social.invalid/");
    QXMEUser::facebookUsersMap.putValue("friend", "12/34");
    struct Case {
        std::string nick;
        std::optional<std::string> avatar;
        std::optional<std::string> address;
    };
    // Without an avatar name the site is asked by nick, while a name such as "av01b" gives no
    // address at all. An entry in facebookUsersMap wins over a given avatar name. Text from
    // outside is encoded, so "../x?y" stays one path segment, and malformed or huge bot numbers
    // still end at a bundled picture.
    for (const Case& c :
         std::vector<Case>{{"ana", "av01b", std::nullopt},
                           {"ana", "", std::nullopt},
                           {"ana", "am_3", "http://cdn.site.invalid/avatars/am_3.png"},
                           {"ana", "../x?y", "http://cdn.site.invalid/avatars/..%2Fx%3Fy.jpg"},
                           {"zé&a=1", std::nullopt, "http://cdn.site.invalid/photos.jsp?nick=z%C3%A9%26a%3D1"},
                           {"friend", "x", "https://social.invalid/12%2F34/picture?width=166&height=218"},
                           {"avBot5/../../x", std::nullopt, "res/avBot5.png"},
                           {"bot_3_2", std::nullopt, "res/avBot8.png"},
                           {"bot_5_4", std::nullopt, "res/avBot3.png"},
                           {"bot_", std::nullopt, "res/avBot3.png"},
                           {"bot_-1_x", std::nullopt, "res/avBot11.png"},
                           {"bot_2147483647_2147483647", std::nullopt, "res/avBot5.png"},
                           {AvatarBotChooser::getBotNick(8), std::nullopt, "res/avBot11.png"},
                           {"bot-Unknown", std::nullopt, "res/avBot3.png"}}) {
        EXPECT_EQ(avatarAddress(c.nick, c.avatar), c.address) << c.nick;
    }
}

struct Avatars : testing::Test {
    static std::shared_ptr<Clip> makeSlot() {
        auto slot = make<Clip>();
        slot->add<Box>(Rect{0, 0, 40, 40}, DRAWING, 1);
        return slot;
    }

    /// The colour near the slot's far corner, once everything has arrived.
    static Color shown(Clip& slot) {
        // Replies have to arrive before the clock moves, since the one millisecond lets scheduled
        // work run without coming near a time limit. The width check proves that the picture was
        // fitted to the slot instead of stretching it.
        settleNetwork();
        Scheduler::getInstance().advance(1ms);
        EXPECT_DOUBLE_EQ(slot.width(), 40);
        return slot.snapshot().pixel(35, 35) & 0xFFFFFF;
    }

    // The first settling sends out what was asked for before time passes, and the second delivers
    // what the passing of time set off.
    static void pass(Seconds span) {
        settleNetwork();
        Scheduler::getInstance().advance(span);
        settleNetwork();
    }

    // The slot dies on return, so a picture loaded this way is no longer on show afterwards. The
    // cache test depends on this difference.
    static Color load(const std::string& nick) {
        const auto slot = makeSlot();
        QXMEUser::getUserAvatar(nick, *slot, "res/avBot3.png");
        return shown(*slot);
    }

    void serve(const std::string& path, Color color) {
        site.serve(path, Value(Image(8, 4, color, 1).encodePng()).toString());
    }

    ScriptedSite site;
};

TEST_F(Avatars, PicturesAreCachedUpToALimitAndFailuresAreNotTriedAgain) {
    site.serve("/photos.jsp", "not a picture");
    EXPECT_EQ(load("broken"), DRAWING);
    serve("/photos.jsp", RED);
    // The site now has a proper picture, yet the drawing stays, because the earlier failure is
    // remembered.
    EXPECT_EQ(load("broken"), DRAWING);
    EXPECT_EQ(load("un_cached"), RED);
    // This slot lives until the end of the test and keeps its picture in use while the others come
    // and go.
    const auto friendsSlot = makeSlot();
    QXMEUser::getUserAvatar("friend", *friendsSlot);
    for (int i = 1; i <= 120; ++i) {
        load("p" + std::to_string(i));
    }
    serve("/photos.jsp", BLUE);
    EXPECT_EQ(load("un_cached"), BLUE);
    // Red can only come from the cache, as the site serves blue by now. One more picture, p121,
    // then pushes p1 out although it was read a moment ago, so reading does not prolong a
    // picture's stay.
    EXPECT_EQ(load("p1"), RED);
    load("p121");
    EXPECT_EQ(load("p1"), BLUE);
    EXPECT_EQ(load("friend"), RED) << "it is still on show";
}

TEST_F(Avatars, ALongListIsFetchedAFewAtATimeAndKeptSmall) {
    site.hold("/photos.jsp");
    std::vector<std::shared_ptr<Clip>> slots;
    for (int i = 0; i < 20; ++i) {
        QXMEUser::getUserAvatar("p" + std::to_string(i), *slots.emplace_back(makeSlot()));
    }
    settleNetwork();
    // Twenty pictures are wanted, but six requests are under way at once and the other fourteen
    // wait their turn.
    EXPECT_EQ(ScriptedSite::heldCount(), 6);
    site.serve("/photos.jsp", Value(Image(1024, 2048, RED, 1).encodePng()).toString());
    for (const auto& slot : slots) {
        EXPECT_EQ(shown(*slot), RED);
        // The site sends an image 2048 high and the bitmap keeps 384, so large pictures are shrunk
        // before they are held in memory.
        EXPECT_EQ(dynamic_cast<Bitmap&>(*slot->children().back()).image().height(), 384);
    }
}

TEST_F(Avatars, ASilentSiteHoldsUpALaterPictureForHalfAMinuteAtMost) {
    site.hold("/photos.jsp");
    std::vector<std::shared_ptr<Clip>> list;
    for (int i = 0; i < 30; ++i) {
        QXMEUser::getUserAvatar("p" + std::to_string(i), *list.emplace_back(makeSlot()));
    }
    pass(1s);
    // Asked for at second 1, while the six running requests still block the queue.
    QXMEUser::getUserAvatar("hurried", *list.emplace_back(makeSlot()));
    pass(9s);
    const auto opponent = makeSlot();
    QXMEUser::getUserAvatar("opponent", *opponent);
    const auto listed = makeSlot();
    // p20 has been waiting since second 0 and is asked for again at second 10. When the clock
    // reaches 31, the newer wish is 21 seconds old and still stands.
    QXMEUser::getUserAvatar("p20", *listed);
    pass(21s);
    // Six requests went out at the start, so just two more followed in 31 seconds. The rest of the
    // list was given up without troubling the site.
    EXPECT_EQ(site.requests().size(), 8);
    serve("/photos.jsp", RED);
    EXPECT_EQ(shown(*opponent), RED);
    EXPECT_EQ(shown(*listed), RED) << "its time had begun anew";
    // p0 was sent and never answered, which counts as a failure and is not tried again. Pictures
    // that were given up while waiting carry no such mark and can be loaded later.
    EXPECT_EQ(load("p0"), DRAWING);
    EXPECT_EQ(load("p29"), RED) << "the site was never asked for it";
    EXPECT_EQ(load("hurried"), RED) << "the site had but a second for it";
}

TEST_F(Avatars, ASlowSiteLosesNoPicture) {
    const auto path = [](int i) { return "/avatars/a" + std::to_string(i) + ".jpg"; };
    std::vector<std::shared_ptr<Clip>> slots;
    for (int i = 0; i < 18; ++i) {
        site.hold(path(i));
        QXMEUser::getUserAvatar("p" + std::to_string(i), *slots.emplace_back(makeSlot()), "", "a" + std::to_string(i));
    }
    for (int i = 0; i < 18; ++i) {
        // Six pictures are under way at a time, so each group of six waits another 25 seconds. The
        // last group is answered after 75 seconds, which shows that time spent in the queue of a
        // site that does answer costs no picture.
        if (i % 6 == 0) {
            pass(25s);
        }
        serve(path(i), RED);
        EXPECT_EQ(shown(*slots[i]), RED) << i;
    }
}

TEST_F(Avatars, ANewScreenDoesNotWaitForPicturesThatNobodyAwaitsAnyMore) {
    site.hold("/photos.jsp");
    std::vector<std::shared_ptr<Clip>> list;
    for (int i = 0; i < 20; ++i) {
        QXMEUser::getUserAvatar("p" + std::to_string(i), *list.emplace_back(makeSlot()));
    }
    // Lets the first six requests leave before the slots are dropped, so that both running and
    // waiting pictures lose their slots.
    pass(0s);
    list.clear();
    const auto slot = makeSlot();
    QXMEUser::getUserAvatar("p19", *slot);
    serve("/photos.jsp", RED);
    EXPECT_EQ(shown(*slot), RED);
    // The six early requests and p19 make seven. The thirteen others that waited were dropped with
    // their slots, and p10 shows below that being dropped is not a failure.
    EXPECT_EQ(site.requests().size(), 7);
    EXPECT_EQ(load("p10"), RED);
}

TEST_F(Avatars, ASlowPictureDoesNotReplaceALaterOne) {
    site.hold("/avatars/slow.jpg");
    serve("/avatars/quick.jpg", BLUE);
    const auto slot = makeSlot();
    QXMEUser::getUserAvatar("ana", *slot, "", "slow");
    QXMEUser::getUserAvatar("bia", *slot, "", "quick");
    EXPECT_EQ(shown(*slot), BLUE);
    serve("/avatars/slow.jpg", RED);
    // The slot belongs to the latest wish, so the late red picture is ignored. A further wish
    // without an address then removes the blue one and brings the drawing back.
    EXPECT_EQ(shown(*slot), BLUE);
    QXMEUser::getUserAvatar("caio", *slot, "", "av01");
    EXPECT_EQ(shown(*slot), DRAWING);
}

TEST_F(Avatars, TheStoredOwnPictureServesUntilTheServerKnowsANewerOne) {
    const auto savedAt = static_cast<double>(Scheduler::getInstance().wallClock());
    const auto logIn = [savedAt](std::chrono::minutes changedAfter) {
        QXMEUser::setInstance(std::make_shared<QXMEUser>("7", "me"));
        // Dividing by 1ms turns the minutes into a plain count of milliseconds, the unit of the
        // wall clock. One minute adds 60000.
        QXMEUser::getInstance()->lastAvatarChange = savedAt + static_cast<double>(changedAfter / 1ms);
    };
    logIn(0min);
    serve("/photos.jsp", RED);
    EXPECT_EQ(load("me"), RED);
    serve("/photos.jsp", BLUE);
    logIn(1min);
    // A change noted one minute after the saving still counts as the stored picture, while three
    // minutes make it outdated. The margin keeps a small difference between the times from causing
    // a new download.
    EXPECT_EQ(load("me"), RED);
    logIn(3min);
    EXPECT_EQ(load("me"), BLUE);
}

TEST_F(Avatars, OfflineOnlyBotsGetPictures) {
    QXMEUser::setInstance(std::make_shared<QXMEUser>(QXMEUser::OFFLINE_ID, "me"));
    EXPECT_EQ(load("ana"), DRAWING);
    EXPECT_NE(load(AvatarBotChooser::getBotNick(2)), DRAWING);
    EXPECT_TRUE(site.requests().empty());
}

} // namespace
} // namespace kelmora::test
