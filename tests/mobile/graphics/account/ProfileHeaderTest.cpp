/*
 * Drives the profile header of the mobile client through scripted input and a faked server, with
 * each test run once in portrait and once in landscape. Replies are usually staged before the boot
 * or the action that asks for them, while one test answers its pending requests by hand. A test
 * then taps, types or drags, and checks the shown texts, the header's frame, the requests sent and
 * the stored values. The fixture stages the replies of the profile itself, and its helpers lead
 * from the bare header to a page or to the photo editor.
 */
#include "AccountTest.h"
#include "mobile/connection/QXMESharedController.h"
#include "mobile/graphics/component/PhotoChange.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/Bitmap.h"

namespace kelmora::test {
namespace {

std::string png(std::string_view resource) {
    const Bytes bytes = Image::fromResource(resource)->encodePng();
    return {bytes.begin(), bytes.end()};
}

class ProfileHeaderTest : public EitherWayTest {
protected:
    // These replies are staged in the constructor so that they are ready before a test calls
    // start(). A test can stage another reply for the same request later.
    ProfileHeaderTest() {
        server.reply("requestMyLevel", 12);
        server.reply("requestMyLevelProgress", 0.25);
        server.reply("requestTotalAchievsAndTrophies", listOf(31, 48));
        server.reply("checkEmailConfirm", true);
    }

    // The email is written straight into the user after the boot, so it has to be set before a
    // page that shows or judges it is opened. A guest is simulated by the address alone.
    void start(const std::string& email = "ana@mail.com") {
        boot({.user = "ana", .portrait = portrait()});
        QXMEUser::getInstance()->email = email;
    }

    // The badge is a toggle, so this must be called with the profile closed. With the profile open
    // the first tap would close it and the button would be gone.
    void openPage(const std::string& button) {
        tapBadge();
        tap(header().child("user." + button));
        settle();
    }

    // Supplies a picture 1000 wide whose left half is red and right half is blue, so a test can
    // tell from the colours which part was cut out and which way it was turned.
    void pickPhoto() {
        Image halves(1000, 800, 0xFF0000, 1);
        halves.fill({500, 0, 500, 800}, 0x0000FF);
        scripted<ScriptedGallery>().supply(halves.encodePng());
        openPage("editAvatar");
        tapText(tr("galery"));
        wait(1s);
    }
};
INSTANTIATE_TEST_SUITE_P(Portrait, ProfileHeaderTest, testing::Bool());

TEST_P(ProfileHeaderTest, TheBadgeTogglesAProfileThatIsFetchedOnce) {
    site.serve("/images/orbisk/brasao/gem-12-zoom.png", png("icon.png"));
    start();
    tapBadge();
    picture("profile");
    for (const char* text : {"Nível 12", "31", "48", "ana@mail.com"})
        EXPECT_TRUE(showsText(text)) << text;
    // The width belongs to the staged progress of 0.25, so changing that reply means changing this
    // number too.
    EXPECT_DOUBLE_EQ(header().child("user.bottom.progress.bar").width(), 49);
    // Held weakly on purpose: a shared pointer would keep the page alive and the check for its
    // release after closing could not succeed.
    const std::weak_ptr<Clip> page = ref(header().child("user"));

    tapBadge();
    EXPECT_EQ(header().currentFrame(), ProfileHeader::Bar);
    EXPECT_TRUE(page.expired());
    tapBadge();
    EXPECT_TRUE(showsText("Nível 12"));
    // The second opening shows the level again from what the first one fetched, so the count stays
    // at one.
    EXPECT_EQ(server.count("requestMyLevel"), 1);
    // The status choice below is exercised in landscape only.
    if (portrait())
        return;
    tap(header().child("user.status"));
    picture("status");
    tap("option2");
    EXPECT_EQ(server.last("setTindrelStatus"), listOf("INVISIBLE"));
}

TEST_P(ProfileHeaderTest, TheMenuTakesThePlaceOfAPageAndBackClosesIt) {
    start();
    tapBadge();
    // In the first round the menu replaces the open profile, in the second it opens over the bare
    // header. Each time one step back closes it, and the next returns false because nothing is
    // left to close.
    for (int round = 0; round < 2; ++round) {
        tap(header().child("userTop.menu"));
        EXPECT_EQ(header().currentFrame(), ProfileHeader::Bar);
        picture("menu");
        EXPECT_TRUE(header().goBack());
        EXPECT_FALSE(header().goBack());
    }
    // With nothing open, the back button asks whether to leave instead.
    tap(header().child("userTop.back"));
    EXPECT_TRUE(showsText(tr("areYouSureExit")));
}

TEST_P(ProfileHeaderTest, AGuestCompletesTheProfileInsteadOfLoggingOut) {
    start("7@guest.kelmora");
    openPage("bottom.logout");
    // Counts cannot be negative, so a sum of zero proves that neither request was sent.
    EXPECT_EQ(server.count("logout") + server.count("checkEmailConfirm"), 0);
    expectMessage(tr("toYourSafenessInputPassword"));
    tap("save");
    expectMessage(tr("toYourSafenessInputEmail"));
    type("email", "ana@mail.com");
    type("pass", "newpw");
    tap("save");
    EXPECT_TRUE(showsText(tr("changeNameFail")));
    picture("data-refused");
    // Back removes only the message. The email and password typed before it stay in the form and
    // are sent further down without being typed again.
    pressBack();
    EXPECT_FALSE(showsText(tr("changeNameFail")));

    EXPECT_TRUE(findShowing("nameBox"));
    type("userName", "Ana Lima");
    tap("female");
    // Without its letter the day reads 31, and 31 February 1990 carried past a month of 28 days is
    // 3 March, the date expected below.
    for (const auto& [field, text] : {std::pair{"day", "3x1"}, {"month", "02"}, {"year", "1990"}})
        type(field, text);
    // A refusal by the server must leave the player a guest with the form still filled, so that
    // the next save succeeds without more typing.
    server.reply("updateUserData", false);
    tap("save");
    expectMessage(tr("invalidMail"));
    picture("data");
    EXPECT_TRUE(QXMEUser::isLoggedAsGuestUser());

    server.reply("updateUserData", true);
    tap("save");
    expectMessage(tr("updateDataSucess"));
    // The last value is a timestamp. It is compared as a calendar date and then removed, so that
    // the other five can be compared as one list.
    auto sent = server.last("updateUserData");
    EXPECT_EQ(formatTime(sent.back().to<std::int64_t>(), "dd/MM/yyyy", "pt_BR"), "03/03/1990");
    sent.pop_back();
    EXPECT_EQ(sent, listOf("ana", "Ana Lima", "newpw", "ana@mail.com", "F"));
    EXPECT_TRUE(showsText("100%"));
    EXPECT_EQ(server.count("onProfileUpdate"), 1);
    EXPECT_EQ(stored("lastPassword"), Value("newpw"));
    EXPECT_FALSE(wasLogged("newpw"));

    // After the guest has become a full user, a further save replaces the password both in the
    // request, where it is the third value, and in the store.
    retype("pass", "corrected");
    tap("save");
    EXPECT_EQ(server.last("updateUserData").at(2), Value("corrected"));
    EXPECT_EQ(stored("lastPassword"), Value("corrected"));
    expectMessage(tr("updateDataSucess"));
    header().openProfileData();
    picture("data-known");
    EXPECT_FALSE(findShowing("nameBox")) << "a stored name is not drawn like an input";
}

TEST_P(ProfileHeaderTest, NotificationsComeFromThreeSourcesAndKeepTheirRoutes) {
    // The nick imitates the semicolon-separated form of a server notification, with a route of its
    // own inside. If the local entry were joined and split again, the tap would follow app//market
    // instead of the message route.
    const std::string nick = "x;0;app//market;y";
    // Must be stored before start(), under a key that ends in the user's name. The fourth value is
    // the nick handed to the route.
    Register::getInstance().setValue("local_notification_ana",
                                     listOf(listOf("De " + nick, 65280, "app//user_message", nick)));
    // Just the first entry is usable. The one without separators and the null must be skipped
    // without losing it.
    server.reply("getNotifications", listOf("Veja a promoção;0x2470A8;promo.jsp;", "broken", Value()));
    start();
    const auto choose = [&](const std::string& text) {
        tap("notification");
        picture("notifications");
        tapText(text);
        settle();
    };
    // Three is one stored locally, one valid entry from the server and the app's own reminder to
    // complete the profile.
    EXPECT_EQ(header().text("userTop.profile.notification.text").text(), "3");

    choose("De " + nick);
    EXPECT_TRUE(stack().ends_with(portrait() ? "MessageScreen" : "FriendListScreen"));
    Dialogs::removeSimpleLoading();
    pressBack();
    // Choosing the local notification uses it up, whereas the promotion from the server can be
    // chosen twice below.
    EXPECT_EQ(stored("local_notification_ana"), Value(listOf()));
    for (const char* address : {"file:///etc/passwd", "https://site.test/promo"}) {
        server.reply("getLogedLink", address);
        choose("Veja a promoção");
    }
    // Checked after both rounds: the promotion was chosen twice, yet only the https address
    // reached the device.
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks, std::vector<std::string>{"https://site.test/promo"});
    choose(tr("completeYourProfile"));
    EXPECT_EQ(header().currentFrame(), ProfileHeader::ProfileData);
}

TEST_P(ProfileHeaderTest, ALongListOfNotificationsScrolls) {
    Value::List lines;
    for (int number = 1; number <= 15; ++number)
        lines.push_back("Aviso " + std::to_string(number) + "!;0x2470A8;page" + std::to_string(number) + ";");
    server.reply("getNotifications", lines);
    start();
    tap("notification");
    picture("notifications-long");
    // Each drag moves the finger 200 up from below the middle, which brings later lines into view.
    // Six of them give up to 1200 of travel to reach the fifteenth line.
    for (int drags = 0; drags < 6; ++drags) {
        const Point middle{showing("NotificationBox").stageBounds().center().x, stage.stageHeight() / 2.0};
        dragAt(middle + Point{0, 200}, middle);
        wait(1s);
    }
    // The drags begin and end over the list, so this shows that none of them was taken for a tap
    // on a line.
    EXPECT_EQ(server.count("getLogedLink"), 0);
    tapText("Aviso 15!");
    EXPECT_EQ(server.last("getLogedLink"), listOf("page15"));
}

TEST_P(ProfileHeaderTest, TrophiesArePagedAndDrawnDespiteAMissingPicture) {
    // Two malformed rows come first, so the valid trophies appear only if bad rows are skipped
    // rather than ending the list.
    Value::List trophies{listOf("short row"), Value()};
    // Odd numbers point to a picture the site does not serve. Torneio 1 and Torneio 101, whose
    // texts are looked for below, are both odd and so prove that a missing picture does not hide
    // its row.
    for (int number = 1; number <= 101; ++number)
        trophies.push_back(listOf(number % 2 ? "http://site.test/gone.png" : "http://site.test/cup.png",
                                  "Torneio " + std::to_string(number)));
    server.reply("requestMyTrophies", trophies);
    const Bytes cup = Image::fromResource("icon.png")->scaled(1000, 1000).encodePng();
    site.serve("/cup.png", {cup.begin(), cup.end()});
    start();
    openPage("trophy");
    picture("trophies");
    // The cup is served 1000 wide, so a limit of 768 shows that large pictures are reduced before
    // they are drawn.
    for (const Bitmap* shown : allShowing<Bitmap>())
        EXPECT_LE(shown->image().width(), 768);
    EXPECT_TRUE(showsText("Torneio 1"));
    tapText("2");
    EXPECT_TRUE(showsText("Torneio 101"));

    tap("combobox/a");
    tapText(tr("tournament"));
    EXPECT_EQ(server.last("requestMyTrophies"), listOf("Tournament"));
    // Fifty rows share this picture and the list was loaded again by the filter, but it is fetched
    // once.
    EXPECT_EQ(site.requests("/cup.png").size(), 1u);

    server.reply("requestMyTrophies", Value());
    tap("combobox/a");
    tapText(tr("all"));
    picture("no-trophies");
    // An empty result must remove the page bar and also end the loading sign, so neither may be
    // found.
    EXPECT_FALSE(findShowing("SessionsBar") || Dialogs::hasSimpleLoading());
}

TEST_P(ProfileHeaderTest, AchievementsAreFilteredAndRanked) {
    // Only domino gets an entry, as item1 of the game list. The unknown name would have become
    // item2, whose absence is checked below.
    server.reply("getGamesWithAchievements", listOf("domino", "unknown"));
    server.reply("getMyAchievementRanking", listOf(152, 48, 1310));
    server.reply("getMyAchievements",
                 listOf(listOf("Primeira vitória", "a.png", "Vença uma partida online.", 10, 1, 1, 1), listOf("short"),
                        listOf("Maratona", "b.png", "Jogue dez partidas em um só dia.", 25, 0.5, 5, 10)));
    server.reply("getAchievementRanking", listOf(listOf(1, "bia", 9100, 210), Value(), listOf(2, "caio", 8750, 198)));
    site.serve("/images/a.png", png("avBot4.png"));
    start();
    openPage("achievements");
    picture("achievements");
    // The 5/10 comes from the last two values of the third row, so the short row before it was
    // skipped.
    EXPECT_TRUE(showsText("10 pontos") && showsText("5/10") && showsText("152"));

    tap("combobox/a");
    tapText(tr("notObtained"));
    tap("gameList");
    EXPECT_FALSE(findShowing("item2"));
    tap("item1");
    EXPECT_EQ(server.last("getMyAchievements"), listOf("notHave", "domino"));

    tap("ranking");
    picture("achievement-ranking");
    EXPECT_TRUE(showsText("caio") && !showsText("Maratona"));
    tap("combobox2/a");
    tapText(tr("friends"));
    EXPECT_EQ(server.last("getAchievementRanking"), listOf("friends"));
    // Returning from the ranking starts from the default filters again: the earlier choices
    // notHave and domino give way to have and APP.
    tap("listAchievs");
    EXPECT_EQ(server.last("getMyAchievements"), listOf("have", "APP"));
    EXPECT_EQ(site.requests("/images/a.png").size(), 1u);
    EXPECT_FALSE(showsText("caio"));
    tap("gameList");
    EXPECT_TRUE(findShowing("item1"));
}

TEST_P(ProfileHeaderTest, PerformanceTakesRepliesOfAnyLengthAndBackPeelsItsLayers) {
    const auto full = listOf(120, 80, 4, 204, 2, 1890, 37, "59%", 6, 9, 0.25, "Mestre", 14, "file:///etc/passwd");
    server.reply("getPlayerPerformance", full);
    start();
    openPage("performance");
    picture("performance");
    EXPECT_EQ(server.last("getPlayerPerformance"), listOf("truco", "level"));
    EXPECT_TRUE(showsText("37º") && showsText("Mestre"));

    // The place 37 is the seventh value but appears once nine values are there; the tenth value,
    // 9, adds the level. Lengths 0 and 5 end before the place, and 10 and 13 show both figures.
    for (const int length : {0, 5, 9, 10, 13}) {
        server.reply("getPlayerPerformance", Value::List(full.begin(), full.begin() + length));
        tap("rankingType");
        tap("item1");
        EXPECT_EQ(server.last("getPlayerPerformance"), listOf("truco", "weekly"));
        EXPECT_EQ(showsText("37º"), length >= 9) << length;
        EXPECT_EQ(showsText(tr("levelOnGame") + " 9"), length >= 10) << length;
    }

    tap("gameType");
    picture("pick-list");
    // The first step back closes only the pick list. The second leaves the page for the bare
    // header, not for the profile.
    pressBack();
    EXPECT_FALSE(findShowing("item0"));
    EXPECT_EQ(header().currentFrame(), ProfileHeader::Performance);
    pressBack();
    EXPECT_EQ(header().currentFrame(), ProfileHeader::Bar);
}

TEST_P(ProfileHeaderTest, PerformanceShowsNoFiguresOfAnEarlierChoice) {
    start();
    openPage("performance");
    tap("rankingType");
    tap("item1");
    // No reply was staged, so the requests of the first and the second choice are both waiting.
    // The first answer belongs to the abandoned choice and must be ignored, the second is shown.
    const auto answer = [this](int place) {
        server.answer("getPlayerPerformance", listOf(1, 2, 3, 4, 5, 6, place, 8, 9));
    };
    answer(37);
    EXPECT_FALSE(showsText("37º"));
    answer(21);
    EXPECT_TRUE(showsText("21º"));
}

TEST_P(ProfileHeaderTest, TheFramedPartOfAPhotoIsSentAndEarnsTheBonusOnce) {
    PhotoChange::giveAvatarBonus = true;
    start();
    pickPhoto();
    Clip& frame = showing("avatarRect");
    const Point middle = frame.stageBounds().center();
    stage.pointers().press(middle, 0);
    stage.pointers().press(middle + Point{40, 40}, 1);
    // Both fingers now lie on one point, a distance of zero. The frame must keep a usable width
    // here and still follow when they part again.
    stage.pointers().move(middle, 1);
    EXPECT_GT(frame.width(), 40);
    stage.pointers().move(middle + Point{150, 150}, 1);
    stage.pointers().release(middle, 1);
    stage.pointers().release(middle, 0);

    // A quarter turn to the left brings the blue half to the top.
    tap("rotateButton");
    // After the turn the picture is 800 wide and 1000 high with blue in its upper half, so the
    // frame is moved up to lie wholly within the blue.
    drag(frame, middle - Point{0, 150});
    picture("photo");
    tap("okButton");
    const auto sent = server.last("savePhoto").at(0).to<Bytes>();
    EXPECT_EQ(sent.at(1), 0xD8) << "a JPEG";
    const auto photo = Image::decode(sent);
    ASSERT_EQ(std::pair(photo->width(), photo->height()), std::pair(166, 218));
    // Rows 2 and 215 lie near the top and bottom edges of the 218 rows, so a cut that reached into
    // the red would show at one of them.
    for (const int y : {2, 215})
        EXPECT_TRUE((photo->pixel(83, y) & 0xF0F0F0) == 0x0000F0) << std::hex << photo->pixel(83, y);
    EXPECT_EQ(server.last("log").at(1), Value(Layout::isLandscape() ? "update photo true" : "update photo false"));
    expectMessage(tr("avatarSuccessful"));
    EXPECT_EQ(header().currentFrame(), ProfileHeader::Profile);

    // The flag is raised again, so it cannot be what keeps the count at one after the second
    // photo. The step back closes the profile, as pickPhoto() needs.
    PhotoChange::giveAvatarBonus = true;
    pressBack();
    pickPhoto();
    tap("okButton");
    EXPECT_EQ(server.count("onPhotoSent"), 1);
}

TEST_P(ProfileHeaderTest, ACornerOfThePhotosFrameIsPulledWhileTheOtherStays) {
    start();
    pickPhoto();
    Clip& frame = showing("avatarRect");
    // The frame is 166 by 218 around its own centre, so signs of 1 or -1 pick a corner and zeros
    // give the centre. The position is worked out anew on each call, after the frame has changed.
    const auto corner = [&](int x, int y) { return frame.localToGlobal({83.0 * x, 109.0 * y}); };
    const double shape = frame.scaleY() / frame.scaleX();
    for (const auto& [x, y] : {std::pair{1, 1}, {-1, 1}, {-1, -1}, {1, -1}}) {
        // The signs of the corner turn a pull into outward or inward movement: 60 at the corner
        // (-1, 1) moves the finger by (-60, 60) and enlarges the frame, -90 shrinks it.
        for (const double pull : {60, -90}) {
            // Grips a little inside the corner, since a finger seldom lands exactly on it.
            const Point grip = corner(x, y) - Point{6.0 * x, 6.0 * y};
            const Point opposite = corner(-x, -y);
            const double before = frame.scaleX();
            dragAt(grip, grip + Point{pull * x, pull * y});
            EXPECT_EQ(frame.scaleX() > before, pull > 0);
            EXPECT_NEAR(frame.scaleY() / frame.scaleX(), shape, 0.001);
            EXPECT_LT((corner(-x, -y) - opposite).length(), 0.01);
        }
    }

    // Past the other corner it is as small as it gets, and can still be moved and grabbed.
    dragAt(corner(1, 1), corner(-1, -1) - Point{100, 100});
    const double smallest = frame.scaleX();
    const Point middle = corner(0, 0);
    drag(frame, middle + Point{30, 20});
    EXPECT_LT((corner(0, 0) - middle - Point{30, 20}).length(), 0.01);
    EXPECT_EQ(frame.scaleX(), smallest);
    dragAt(corner(1, 1), corner(1, 1) + Point{800, 800});
    EXPECT_GT(frame.scaleX(), 2);
    // In landscape the frame may be at most 430 wide, a scale of about 2.59; the extra 0.01 allows
    // for rounding.
    EXPECT_TRUE(portrait() || frame.scaleX() * 166 < 430.01) << frame.scaleX();
}

TEST_P(ProfileHeaderTest, TheWheelResizesThePhotosFrameByHowFarItTurns) {
    start();
    pickPhoto();
    Clip& frame = showing("avatarRect");
    const Point middle = frame.stageBounds().center();
    // Returns the width after the given number of wheel events, so zero events simply read the
    // present width.
    const auto widthAfter = [&](int events, Point delta) {
        for (int event = 0; event < events; ++event)
            stage.pointers().wheel(middle, delta);
        return frame.scaleX() * 166;
    };
    const double before = widthAfter(0, {});
    EXPECT_EQ(widthAfter(9, {}), before);
    EXPECT_EQ(widthAfter(9, {5, 0}), before) << "sideways";
    // A turn of 80 enlarges by a tenth, and the opposite turn must undo it. That needs division by
    // 1.1, since taking a tenth off again would leave 0.99 of the start.
    const double notch = widthAfter(1, {0, 80});
    EXPECT_NEAR(notch, before * 1.1, 1);
    EXPECT_NEAR(widthAfter(1, {0, -80}), before, 0.001);
    // Forty events of 2 add up to 80 and must equal one notch, so the growth depends on the total
    // turn and not on how many events carry it.
    EXPECT_NEAR(widthAfter(40, {0, 2}), notch, 0.001) << "a touchpad's small events";
}

TEST_P(ProfileHeaderTest, APhotoThatWasNotSentKeepsTheBonus) {
    PhotoChange::giveAvatarBonus = true;
    start();
    pickPhoto();
    pressBack();
    EXPECT_FALSE(PhotoChange::ps);
    // The first step back left the photo editor; this one closes the profile so that pickPhoto()
    // can open it afresh.
    pressBack();
    pickPhoto();
    // The connection is closed after the photo is chosen but before it is confirmed, so the
    // sending itself fails. The flag and the empty avatarSent then leave the bonus open for a
    // later photo.
    QXMESharedController::getInstance().closeConnection();
    tap("okButton");
    EXPECT_FALSE(showsText(tr("avatarSuccessful")));
    EXPECT_TRUE(PhotoChange::giveAvatarBonus && stored("avatarSent").isNull());
}

TEST_P(ProfileHeaderTest, WithoutACameraThePlayerIsToldSo) {
    start();
    openPage("editAvatar");
    // Back removes the choice of sources but leaves the profile open, so the button is tapped
    // directly; openPage() would close the profile.
    pressBack();
    tap("editAvatar");
    tapText(tr("camera"));
    wait(1s);
    expectMessage(tr("notSupported"));
}

TEST_P(ProfileHeaderTest, TenQuickTapsOnTheLogoOfferTheServers) {
    start();
    const auto tapLogo = [&](int times) {
        for (int count = 0; count < times; ++count)
            tap(header().child("userTop.logo"));
    };
    tapLogo(9);
    // The pause breaks the run: eighteen taps in two groups of nine offer nothing, and one more
    // completes ten in quick succession.
    wait(1.1s);
    tapLogo(9);
    EXPECT_FALSE(showsText("LOCALHOST"));
    tapLogo(1);
    tapText("OFFLINE");
    EXPECT_EQ(ServerChoice::FORCE_SERVER, ServerChoice::LocalSite);
    EXPECT_EQ(server.count("logout"), 1);
    // Changing the server logs the player out and also discards the user object.
    EXPECT_FALSE(QXMEUser::getInstance());
}

} // namespace
} // namespace kelmora::test
