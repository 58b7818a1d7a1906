/*
 * Drives logging in, registering, logging out and returning to a game through the real screens,
 * with the server, site and kits scripted. Taps and typed text lead to calls that the tests
 * inspect on the server, and the answers come back either from replies set beforehand or through
 * calls on QXMELoginListener. Much of it concerns order: answers that come late, connections that
 * drop and credentials of an earlier user. Login state and stored values are shared by the
 * screens, so the tests also check what is left behind.
 */
#include "AccountTest.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/account/AskProfileScreen.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/core/Resources.h"
#include "support/platform/ScriptedKits.h"

#include <filesystem>
#include <fstream>

namespace kelmora::test {
namespace {

// The base is a parameter so that the same helpers serve tests with and without an orientation.
// Inherited members need "this->" because the compiler cannot look them up in a dependent base by
// itself.
template <class Base>
class WithLoginForm : public Base {
protected:
    void openLogin(bool portrait = false) {
        this->boot({.online = true, .portrait = portrait});
        this->tapBadge();
    }

    void logInAs(const std::string& nick, const std::string& password) {
        this->type("loginField", nick);
        // Enter moves on from the nick to the password field, so the next text lands there without
        // a tap. The helper does not answer the login; a test calls the listener or uses
        // acceptLogin beforehand.
        this->pressKey(Key::Enter);
        this->stage.typeText(password);
        this->tap("loginButton");
        this->settle();
    }

    // Begins a login, gives up the wait for it and leaves the form, and lets the server accept
    // only then. The screen given in "below" must show the user although the form that asked is
    // gone.
    void outliveForm(const std::string& below) {
        logInAs("ana", "pw");
        this->wait(0.2s); // for the keyboard to go
        this->pressBack();
        this->pressBack();
        ASSERT_EQ(this->stack(), below);
        this->server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "pw"));
        EXPECT_TRUE(this->showsText("ana"));
    }
};

using LoginTest = WithLoginForm<AccountTest>;
using AccountRoadTest = WithLoginForm<EitherWayTest>;
INSTANTIATE_TEST_SUITE_P(Portrait, AccountRoadTest, testing::Bool());

// Searches the raw bytes of the files in the data directory, subdirectories included. It finds
// text that is stored as it is, not text in an encoded form, so a test does well to look for
// something known to be there too.
bool anyFileHolds(const std::string& text) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(resources::dataDirectory())) {
        std::ifstream file(entry.path(), std::ios::binary);
        if (entry.is_regular_file() &&
            std::string(std::istreambuf_iterator<char>(file), {}).find(text) != std::string::npos)
            return true;
    }
    return false;
}

TEST_P(AccountRoadTest, AWrongPasswordIsToldAndTheRightOneLogsIn) {
    scripted<ScriptedPushKit>();
    openLogin(portrait());
    picture("login");
    tap("loginButton");
    expectMessage(tr("pleaseInputEmailOrNick"));
    // The empty form is refused in the app itself and nothing reaches the server.
    EXPECT_EQ(server.count("login"), 0);

    logInAs(" Ana ", "wrong");
    server.call("QXMELoginListener.onLoginError", "Senha errada\nat line 12");
    // Only the first line of the server's error is meant for the user, so the text after the line
    // break must not appear.
    EXPECT_FALSE(showsText("Senha errada\nat line 12"));
    expectMessage("Senha errada");
    EXPECT_FALSE(LoginScreen::loggedIn);

    type("passwordField", "rigth");
    pressBack(); // closes the keyboard
    type("passwordField", "Right ");
    // Rebuilding the form must not lose what was typed into it.
    activeScreen().reinit(); // as when the device turns
    pressKey(Key::Enter);
    // The nick is trimmed and put in lower case, from " Ana " to "ana". The password is trimmed as
    // well but keeps its capitals, and nothing of the first attempt "rigth" is left in it.
    EXPECT_EQ(server.last("login"), listOf("ana", "Right", DeviceID::getDeviceID(), "desktop linux"));
    server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "Right"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_TRUE(showsText("ana"));
    EXPECT_EQ(server.last("setTindrelStatus"), listOf("ONLINE"));
    EXPECT_EQ(server.count("activateCoinMode"), 1);
    wait(2s);
    EXPECT_EQ(server.last("setPushToken").at(0), Value("push-token"));
}

TEST_F(LoginTest, WithoutAnOnScreenKeyboardAPasswordStaysUntilItIsSent) {
    openLogin();
    tap("loginField");
    // Tab goes back and forth between the two fields, so "ana" and ".b" join in the first and
    // "wro" and "ng" in the second. Returning to the password must therefore not empty it.
    for (const char* text : {"ana", "wro", ".b", "ng"}) {
        stage.typeText(text);
        pressKey(Key::Tab);
    }
    tap("loginButton");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana.b", "wrong"));
    server.call("QXMELoginListener.onLoginError", "no");
    expectMessage("no");
    tap("passwordField");
    stage.typeText("right");
    pressKey(Key::Enter);
    // After a password was sent and refused, typing starts afresh, so the server gets "right" and
    // not "wrongright".
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana.b", "right"));
}

TEST_F(LoginTest, TheNextConnectionLogsInWithAPasswordThatOnlyTheKeychainHolds) {
    openLogin();
    logInAs("ana", "hunter22");
    server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "hunter22"));
    // Forgetting comes before the cut, so that the login counted below is the one the app sends by
    // itself after reconnecting.
    server.forget();
    server.cut();
    waitUntil([&] { return server.count("login") > 0; });
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana", "hunter22"));

    // A new Register has to fetch the password from where it was kept, not from the memory of the
    // running one.
    EXPECT_EQ(Register().getValue("lastPassword"), Value("hunter22"));
    // Proves that the register has been written and the search can find things in it. Without
    // this, the absence of the password on the next line would mean little.
    EXPECT_TRUE(anyFileHolds("lastLogin"));
    EXPECT_FALSE(anyFileHolds("hunter22"));
    EXPECT_FALSE(wasLogged("hunter22"));
    EXPECT_FALSE(server.logged("hunter22"));
}

TEST_F(LoginTest, WithoutKeepConnectedTheFormIsFilledInInstead) {
    Register::getInstance().setValue("notKeepConnected", true);
    boot({.user = "ana"});
    EXPECT_EQ(server.count("login"), 0);
    tapBadge();
    EXPECT_EQ(showing("rememberPass").currentLabel(), "off");
    tap("rememberPass");
    EXPECT_EQ(stored("notKeepConnected"), Value(false));
    EXPECT_EQ(showing("rememberPass").currentLabel(), "on");
    // Gives the register time to write the change, which a new Register then reads back.
    wait(1s);
    EXPECT_EQ(Register().getValue("notKeepConnected"), false);
    // The login stays unanswered, so the test can refuse it itself further down.
    server.hold("login");
    tap("loginButton");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana", "secret"));

    server.call("QXMELoginListener.onLoginError", "no");
    expectMessage("no");
    logInAs("bia", "pw");
    // The new nick replaces the one that was filled in; it is not appended to it.
    EXPECT_EQ(firstTwo(server.last("login")), listOf("bia", "pw"));
}

TEST_F(LoginTest, WithoutAKeychainTheNickIsFilledInAndThePasswordIsAskedFor) {
    // A nick is stored here but no password, so the user still has to type the latter.
    Register::getInstance().setValue("lastLogin", "ana");
    openLogin();
    type("passwordField", "pw");
    tap("loginButton");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana", "pw"));
}

TEST_F(LoginTest, ALoginBegunOfflineKeepsItsCredentialsAndIsSentOnce) {
    Register::getInstance().setValue("notKeepConnected", true);
    boot();
    activeScreen().addScreen(LoginScreen::getInstance());
    type("passwordField", "p");
    // Long enough for an attempt to connect to fail while the form is open and the keyboard is up.
    wait(16s);
    EXPECT_LT(activeScreen().background->y(), 0) << "a failed attempt leaves the form above the keyboard";
    server.comeUp();
    logInAs("Ana.B@mail.com", "pw");
    wait(1s);
    // The button was pressed before the connection stood. The login waits for it and then goes out
    // once, with "pw" and without the "p" typed earlier.
    ASSERT_EQ(server.count("login"), 1);
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana.b@mail.com", "pw"));
    EXPECT_FALSE(wasLogged("@mail.com"));

    server.call("QXMELoginListener.onLoginError", "no");
    Register::getInstance().setValue("lastLogin", {});
    server.cut();
    wait(30s);
    // Without a new connection the count below would stay at 1 anyway and prove nothing. The
    // refused credentials must not be sent again on it.
    ASSERT_TRUE(server.hasClient());
    EXPECT_EQ(server.count("login"), 1);
}

TEST_P(AccountRoadTest, ALoginThatOutlivesItsFormShowsInTheGrid) {
    openLogin(portrait());
    outliveForm("GameChoiceScreen");
}

TEST_P(AccountRoadTest, ALoginThatOutlivesItsFormShowsInTheRooms) {
    boot({.online = true, .portrait = portrait()});
    chooseGame("truco");
    showAllRooms();
    tapBadge();
    outliveForm("GameChoiceScreen > RoomChoiceScreen");
}

TEST_F(LoginTest, ARememberedLoginThatEndsInTheRoomsRefreshesThemOnce) {
    Register::getInstance().setValue("lastLogin", "ana");
    Register::getInstance().setValue("lastPassword", "pw");
    boot({.online = true});
    ASSERT_EQ(server.count("login"), 1);
    chooseGame("truco");
    showAllRooms();
    // Taken after the rooms are open and just before the login is answered, so the difference of
    // one is due to the login alone.
    const int asked = server.count("requestUsersOnline");
    server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "pw"));
    EXPECT_TRUE(showsText("ana"));
    EXPECT_EQ(server.count("requestUsersOnline"), asked + 1);
}

TEST_F(LoginTest, ALoginThatALinkBeganShowsInTheHeader) {
    scripted<ScriptedSocialKit>();
    boot({.online = true, .portrait = true, .link = "kelmora://open"});
    ASSERT_EQ(server.count("facebookConnect"), 1);
    server.call("QXMELoginListener.onLoginOk", QXMEUser("7", "ana", "pw"));
    EXPECT_TRUE(showsText("ana"));
}

TEST_F(LoginTest, TheFormWorksAgainAfterALogout) {
    openLogin();
    acceptLogin("ana");
    logInAs("ana", "pw");
    tapBadge();
    tap("logout");
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
    // The form is reached again through the logout and takes a second user, so nothing of the
    // first login may block it.
    acceptLogin("bia");
    logInAs("bia", "pw");
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_EQ(QXMEUser::currentAlias(), "bia");
}

TEST_F(LoginTest, TheNextUserIsNotLoggedInAsTheLastOne) {
    openLogin();
    acceptLogin("mariana");
    server.call("QXMELoginListener.chooseNick", listOf(QXMEUser("1", "mariana", "p1", "m@mail.com", "NORMAL")));
    tapText("mariana");
    settle();
    tapBadge();
    tap("logout");
    // The logout drops the chosen nick, which would otherwise decide who is logged in at the next
    // connection.
    EXPECT_TRUE(stored("lastLoginChoice").isNull());

    // As after a start at which the first one was not logged in.
    Register::getInstance().setValue("lastLoginChoice", "mariana.br");
    acceptLogin("maria");
    logInAs("maria", "p2");
    server.forget();
    server.cut();
    waitUntil([&] { return server.count("login") > 0; });
    // "mariana.br" begins with "maria" but is another user, so the old choice must not be taken
    // for her. The password sent is "secret" and not the typed "p2", because the one kept is that
    // of the user the server accepted.
    EXPECT_EQ(firstTwo(server.last("login")), listOf("maria", "secret"));
}

TEST_F(LoginTest, AnotherSessionIsTakenOverOnlyWithConsent) {
    openLogin();
    logInAs("Ana", "pw");
    server.call("QXMELoginListener.onUserAlreadyConnected", "ana");
    tapText(tr("no"));
    EXPECT_FALSE(LoginScreen::loggedIn);

    tap("loginButton");
    server.call("QXMELoginListener.onUserAlreadyConnected", "ana");
    // Going back counts as a refusal. It closes the question but leaves the form open, and the
    // same credentials can be sent again at once.
    pressBack();
    EXPECT_FALSE(LoginScreen::loggedIn || findShowing("Choice2Overlay"));
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
    EXPECT_EQ(server.count("forceLogin"), 0);

    tap("loginButton");
    server.call("QXMELoginListener.onUserAlreadyConnected", "ana");
    tapText(tr("yes"));
    // The forced login repeats the typed credentials in their cleaned form. The last argument is
    // false because they are a nick and a password and not a social account.
    EXPECT_EQ(server.last("forceLogin"), listOf("ana", "pw", DeviceID::getDeviceID(), "desktop linux", false));
}

TEST_P(AccountRoadTest, OneOfSeveralAccountsIsChosen) {
    openLogin(portrait());
    const auto users = listOf(QXMEUser("1", "ana", "p1", "ana@mail.com", "NORMAL"),
                              QXMEUser("2", "ana.it", "p2", "ana@mail.com", "ITALIA"));
    server.call("QXMELoginListener.chooseNick", users);
    picture("choose-nick");
    tapText("ana");
    // The chosen user logs in with the password from the server's list, not with one typed into
    // the form. "ana" is sent as "ana.br", while "ana.it" goes out unchanged.
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana.br", "p1"));
    EXPECT_EQ(stored("lastLoginChoice"), Value("ana.br"));

    server.call("QXMELoginListener.chooseNick", users);
    tapText("ana.it");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana.it", "p2"));

    server.call("QXMELoginListener.chooseNick", users);
    pressBack();
    EXPECT_FALSE(findShowing("AccountChoice"));
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
}

TEST_P(AccountRoadTest, AGuestIsMadeWithoutAnIdentityKitAndMayChangeTheNick) {
    server.reply("registerGuestUser", QXMEUser("31", "guest31", "gp", "31@guest.kelmora", "", "", 0, true));
    boot({.online = true, .portrait = portrait()});
    activeScreen().push<AskProfileScreen>();
    picture("ask-profile");
    tap("dontHave");
    settle();
    EXPECT_EQ(server.count("registerGuestUser"), 1);
    // The guest's mail address was made up for the account and tells the user nothing, so it stays
    // hidden.
    EXPECT_FALSE(showsText("31@guest.kelmora"));
    picture("profile-ok");
    tap("changeNick");

    site.hold("/ajax/check_nick.jsp");
    type("nick", "Zeca");
    tap("nick/text");
    // Tapping the field empties it, so that the next letter starts a new nick.
    EXPECT_EQ(showing<TextField>("nick/text").text(), "");
    type("nick", "z");
    // The check for "Zeca" is answered when the field already holds "z". Accepting it would offer
    // to start with a nick that was never checked.
    site.serve("/ajax/check_nick.jsp", "<ok>");
    settle();
    EXPECT_FALSE(findShowing("startPlay")) << "the late answer was for another nick";

    type("nick", "ZecaPagodinho1");
    picture("change-nick");
    server.fail("changeNick", "Apelido proibido");
    tap("startPlay");
    // The field takes twelve characters, so "ZecaPagodinho1" is cut to "ZecaPagodinh". The id goes
    // out as the number 31.
    EXPECT_EQ(server.last("changeNick"), listOf(31, "ZecaPagodinh", "gp"));
    EXPECT_TRUE(showsText("Apelido proibido"));

    server.reply("changeNick", true);
    acceptLogin("zeca");
    type("nick", "Zeca");
    settle();
    tap("startPlay");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("zeca", "gp"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_P(AccountRoadTest, ARegistrationIsCheckedAndEndsLoggedIn) {
    openLogin(portrait());
    tap("createProfile");
    picture("register");
    // Watches the form without keeping it alive, so that the end of the test can tell whether the
    // screen was released.
    const std::weak_ptr<Screen> form = ref(activeScreen());
    const auto submit = [&](const std::string& holder, const std::string& text) {
        retype(holder, text);
        tap("createProfile");
    };
    // "E-MAIL" counts as no address at all. Each step below fills in one more field and meets the
    // next check: address, password, confirmation, equality.
    submit("emailField", "E-MAIL");
    expectMessage(tr("pleaseInsertEmail"));
    submit("emailField", "ana@mail.com");
    expectMessage(tr("pleaseInsertPassword"));
    submit("pass1Field", "pw");
    expectMessage(tr("pleaseConfirmPassword"));
    // The trailing blank makes the two passwords differ, so they are compared exactly as typed.
    submit("pass2Field", "pw ");
    expectMessage(tr("passwordsDoNotMatch"));
    // The code 902 with an empty body is told to the user as an address in use, and the form can
    // be sent again afterwards.
    site.serve("/service/register", "", 902);
    type("pass1Field", "pw");
    submit("pass2Field", "pw");
    expectMessage(tr("mailInUse"));

    site.serve("/service/register", R"({"userId":"12","nick":"ana12"})");
    acceptLogin("ana12");
    tap("createProfile");
    settle();
    EXPECT_TRUE(showsText("ana@mail.com"));
    tap("startPlay");
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana12", "pw"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    EXPECT_TRUE(form.expired());
}

TEST_P(AccountRoadTest, ARefusedPasswordRecoveryLeadsBackToItsForm) {
    const std::string path = "/ajax/forgotpassOrbisk.jsp";
    openLogin(portrait());
    tap("lostPassword");
    picture("lost-password");
    site.serve(path, "<no>");
    type("emailField", "ana");
    tap("rememberPassword");
    picture("recovery-refused");
    // Text without an @ is sent as a nick, and text with one as an e-mail address.
    EXPECT_EQ(site.requests(path).back().target, path + "?nick=ana");
    pressBack();

    site.serve(path, "<ok>");
    type("emailField", "ana@mail.com");
    tap("rememberPassword");
    picture("recovery-sent");
    EXPECT_EQ(site.requests(path).back().target, path + "?email=ana@mail.com");
    tap("backButton");
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");
}

TEST_F(LoginTest, WithoutTheirKitsTheOutsideWaysInSaySoAndStayUsable) {
    openLogin();
    tap("facebook");
    expectMessage(tr("notSupported"));
    // The second round shows that the first refusal left no unfinished attempt behind that would
    // swallow the tap.
    for (int attempt = 0; attempt < 2; ++attempt) {
        tap("google");
        expectMessage(tr("notSupported"));
    }
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
}

TEST_F(LoginTest, TheLoginThatWasRefusedIsTheOneForced) {
    scripted<ScriptedSocialKit>();
    for (const auto& [key, text] :
         {std::pair{"lastLogin", "ana"}, {"lastPassword", "pw"}, {"lastLoginChoice", "ana.br"}})
        Register::getInstance().setValue(key, text);
    boot({.online = true});
    server.call("QXMELoginListener.onUserAlreadyConnected", "ana");
    tapText(tr("yes"));
    // The server names "ana", but the login it refused was sent as "ana.br", the stored choice.
    // That is the one to repeat.
    EXPECT_EQ(server.last("forceLogin"), listOf("ana.br", "pw", DeviceID::getDeviceID(), "desktop linux", false));
    server.call("QXMELoginListener.onLoginError", "no");
    expectMessage("no");

    tapBadge();
    tap("facebook");
    wait(0.1s);
    EXPECT_EQ(firstTwo(server.last("facebookConnect")), listOf("1001", "secret-access-token"));
    server.call("QXMELoginListener.onUserAlreadyConnected", "bia");
    tapText(tr("yes"));
    EXPECT_EQ(server.last("forceLogin"),
              listOf("1001", "secret-access-token", DeviceID::getDeviceID(), "desktop linux", true));
    EXPECT_FALSE(wasLogged("secret-access-token"));
}

TEST_F(LoginTest, ALateAnswerToTheProfileFormChangesNoOtherUser) {
    boot({.user = "ana"});
    header().openProfileData();
    type("email", "ana@mail.com");
    type("userName", "Ana Lima");
    tap("save");
    ASSERT_EQ(server.count("updateUserData"), 1);
    pressBack(); // gives up the wait
    activeScreen().logout();
    acceptLogin("bia");
    logInAs("bia", "pw");
    // The answer belongs to ana's form, but bia is logged in by now. Her name and mail stay empty
    // and no update is announced to the server.
    server.answer("updateUserData", true);
    EXPECT_EQ(QXMEUser::currentAlias(), "bia");
    EXPECT_EQ(QXMEUser::getInstance()->name + QXMEUser::getInstance()->email, "");
    EXPECT_EQ(server.count("onProfileUpdate"), 0);
}

TEST_F(LoginTest, LateAnswersChangeNothingOnceSomebodyIsLoggedIn) {
    scripted<ScriptedIdentityKit>();
    openLogin();
    tap("google");
    // The kit answers with a delay, and the registration must have reached the server before a
    // test can answer it later. The same holds for the waits after the other attempts.
    wait(0.1s);
    pressBack(); // gives up the wait
    server.call("QXMELoginListener.chooseNick", listOf(QXMEUser("1", "ana", "p1", "ana@mail.com", "NORMAL")));
    server.call("QXMELoginListener.onLoginOk", QXMEUser("9", "bia", "pw"));
    // The list of accounts is still open when bia's login succeeds. Choosing from it now must
    // change neither the login nor what is stored.
    tapText("ana");
    createTable("DOMINO", "GALERA", "P1", {});
    wait(0.5s);
    server.answer("registerGoogleGamesGuestUser", QXMEUser("8", "caio", "gp"));
    EXPECT_EQ(stored("lastLogin"), Value("bia"));
    EXPECT_EQ(stored("lastPassword"), Value("pw"));
    EXPECT_TRUE(stored("lastLoginChoice").isNull());

    waitForTable();
    LoginScreen::getInstance()->googleConnect();
    wait(0.1s);
    server.answer("registerGoogleGamesGuestUser", QXMEUser("8", "caio", "gp", "", "", "", 0, true));
    // Even an answer with a newly made guest must not tear the user away from a running table.
    EXPECT_TRUE(ScreenStack::isTableActive()) << stack();
    EXPECT_EQ(QXMEUser::forceMyAvatarURL, "");

    LoginScreen::getInstance()->googleConnect();
    wait(0.4s);
    server.raise("registerGoogleGamesGuestUser", "no");
    // A late error must not end a login that another road has completed.
    EXPECT_TRUE(LoginScreen::loggedIn);
}

TEST_F(LoginTest, ANewGoogleUserOfTheRegistrationFormEndsInTheLobby) {
    scripted<ScriptedIdentityKit>();
    server.reply("registerGoogleGamesGuestUser", QXMEUser("8", "analima", "gp", "ana@mail.example", "", "", 0, true));
    acceptLogin("analima");
    openLogin();
    tap("createProfile");
    tap("google");
    wait(1s);
    EXPECT_TRUE(showsText("analima"));
    tap("startPlay");
    settle();
    EXPECT_EQ(stack(), "GameChoiceScreen");
}

TEST_P(AccountRoadTest, TheSoftKeyboardLiftsTheFormButNotItsFieldOffTheScreen) {
    openLogin(portrait());
    tap("createProfile");
    for (const char* holder : {"emailField", "pass2Field"}) {
        type(holder, "x");
        EXPECT_LT(activeScreen().background->y(), 0);
        // The form moves up to make room for the keyboard, but the field being typed in has to
        // stay below the top edge.
        EXPECT_GE(showing(holder).stageBounds().y, 0);
        pressBack();
        EXPECT_EQ(activeScreen().background->y(), 0);
        EXPECT_EQ(activeScreen().background->text(std::string(holder) + ".text").text(), "x");
    }
}

TEST_F(LoginTest, AnUnknownSocialAccountIsMadeOrJoinedOnTheSite) {
    openLogin();
    LoginScreen::facebookID = "55";
    LoginScreen::accessToken = "token";
    server.call("QXMELoginListener.askIfIsOrbiskUser");
    pressBack();
    EXPECT_FALSE(findShowing("newUser"));
    EXPECT_EQ(stack(), "GameChoiceScreen > LoginScreen");

    server.call("QXMELoginListener.askIfIsOrbiskUser");
    shot("account-social-question");
    tap("newUser");
    // The id and token set above go out again, this time with the request to make a new user.
    EXPECT_EQ(server.last("facebookConnect"),
              listOf("55", "token", DeviceID::getDeviceID(), "desktop linux", -1, true, true));

    FacebookUtil::fbUid = "5&x=1";
    FacebookUtil::signedRequest = "a#b";
    server.call("QXMELoginListener.askIfIsOrbiskUser");
    tap("hasUser");
    const std::string page = scripted<ScriptedDevice>().openedLinks.at(0);
    // The values are encoded because a bare "&" would begin another parameter and a bare "#" would
    // cut off the rest of the link. For "5&x=1" this gives "5%26x%3D1".
    EXPECT_NE(page.find("&facebook_user_id=5%26x%3D1&access_token=null&"), std::string::npos) << page;
    EXPECT_TRUE(page.ends_with("&signed_request=a%23b&new_user=true")) << page;
}

TEST_F(LoginTest, ASocialAccountIsJoinedToTheUserWhoIsLoggedIn) {
    scripted<ScriptedSocialKit>();
    boot({.user = "ana"});
    LoginScreen::getInstance()->facebookConnect();
    wait(0.1s);
    EXPECT_EQ(server.last("facebookConnect").at(5), Value(true));
    server.call("QXMELoginListener.askIfIsOrbiskUser");
    // Somebody is logged in already, so the account is joined to that user directly and the
    // question about a new or existing user is not asked.
    EXPECT_EQ(server.last("associateFacebookAccount"), listOf("1001", "secret-access-token", "ana"));
    EXPECT_FALSE(Dialogs::hasSimpleLoading());
    EXPECT_FALSE(wasLogged("secret-access-token"));
}

// One way to a login, with the name its test gets. The walk takes SecretsTest by a declaration
// within the parameter, since that class needs Road for its own base and can only come later.
struct Road {
    const char* name;
    void (*walk)(class SecretsTest&);
};

/// Every secret of these tests holds "secret".
class SecretsTest : public LoginTest, public testing::WithParamInterface<Road> {
public:
    using AccountTest::site, AccountTest::tapBadge, AppTest::activeScreen, AppTest::server, LoginTest::logInAs;

    static inline const QXMEUser USER{"7", "ana", "secret-password", "ana@mail.com"};

    template <class... A>
    void say(const std::string& method, const A&... args) {
        server.call("QXMELoginListener." + method, args...);
    }
    // Has the server report another session and agrees to take it over, so the credentials travel
    // a second time in forceLogin.
    void force() {
        wait(0.1s);
        say("onUserAlreadyConnected", "ana");
        tapText(tr("yes"));
    }
};

// Lambdas without captures turn into the plain function pointers of Road. They stand outside the
// class, so they reach protected helpers through the using declarations in SecretsTest.
const Road ROADS[] = {
    {"Form",
     [](SecretsTest& t) {
         t.logInAs("ana", "secret-password");
         t.force();
     }},
    {"AccountChoice",
     [](SecretsTest& t) {
         t.say("chooseNick", listOf(t.USER));
         t.tapText("ana");
     }},
    {"Social",
     [](SecretsTest& t) {
         t.tap("facebook");
         t.force();
     }},
    {"Google",
     [](SecretsTest& t) {
         // The error itself carries the token, so passing the server's text on to the log would
         // give it away. The second attempt then succeeds.
         t.server.fail("registerGoogleGamesGuestUser", "bad token secret-id-token");
         t.tap("google");
         t.settle();
         t.pressBack();
         t.server.reply("registerGoogleGamesGuestUser", t.USER);
         t.tap("google");
     }},
    {"Guest",
     [](SecretsTest& t) {
         t.server.reply("registerGuestUser", t.USER);
         // The failing answer again has a token in its text, while the guest registration has a
         // user ready.
         t.server.fail("registerGoogleGamesGuestUser", "bad token secret-id-token");
         t.activeScreen().push<AskProfileScreen>();
         t.tap("dontHave");
     }},
    {"Site",
     [](SecretsTest& t) {
         t.site.serve("/service/register", R"({"userId":"7","nick":"ana"})");
         t.tap("createProfile");
         t.type("emailField", "ana@mail.com");
         t.type("pass1Field", "secret-password");
         t.type("pass2Field", "secret-password");
         t.tap("createProfile");
         t.settle();
         t.tap("startPlay");
     }},
    {"RegisteredByTheServer",
     [](SecretsTest& t) {
         // Unheard or unfit, a call is written to the server's log too.
         t.server.call("Nobody.onUserRegistered", t.USER, "secret-password", "ana@mail.com");
         // One argument is missing, so the call does not fit the listener. The error that this
         // logs is expected and taken out, and it must not quote the arguments.
         t.say("onUserRegistered", t.USER, "secret-password");
         EXPECT_TRUE(takeError("Error in QXMELoginListener.onUserRegistered"));
         // The user comes without a password here. It is taken from the second argument, as the
         // login at the end shows.
         t.say("onUserRegistered", QXMEUser("7", "ana"), "secret-password", "ana@mail.com");
         EXPECT_TRUE(t.showsText("ana@mail.com"));
         t.tap("startPlay");
         EXPECT_EQ(t.server.last("login").at(1), Value("secret-password"));
     }},
};
INSTANTIATE_TEST_SUITE_P(Road, SecretsTest, testing::ValuesIn(ROADS), [](const auto& road) { return road.param.name; });

TEST_P(SecretsTest, ReachNoLogAndNoFileAndEndWithTheLogout) {
    scripted<ScriptedSocialKit>();
    scripted<ScriptedIdentityKit>();
    server.reply("getNotifications", listOf("Promoção;0;promo.jsp;"));
    for (const char* link : {"getLogedLink", "getCreditsReportLink"})
        server.reply(link, "https://site.test/in?key=secret-key");
    openLogin();
    ServerChoice::FORCE_SERVER = ServerChoice::LocalSite; // where the most is logged
    GetParam().walk(*this);
    wait(1s);
    // Makes sure that the road sent credentials at all. Otherwise the searches below would find
    // nothing for the wrong reason.
    ASSERT_GT(server.count("login") + server.count("forceLogin"), 0);
    say("onLoginOk", USER);
    say("setAuthenticationCode", "secret-code");
    tap("notification");
    tapText("Promoção");
    wait(0.5s); // sooner, it would pass for a double click
    tap("extract");
    wait(3s);
    EXPECT_EQ(scripted<ScriptedDevice>().openedLinks.size(), 1u);
    // Files are searched before the logout, while the credentials are still in use and most likely
    // to have been written somewhere.
    EXPECT_FALSE(anyFileHolds("secret"));

    pressBack();
    tapBadge();
    tap("logout");
    // After the logout neither the token nor the credentials last sent may remain in memory for
    // the next user.
    EXPECT_FALSE(LoginScreen::accessToken || LoginScreen::sentCredentials);
    EXPECT_EQ(FacebookUtil::getAccessToken(), "");
    // Shows that received calls were logged, so the loop has real lines to search.
    ASSERT_TRUE(wasLogged("<< Method receive"));
    for (const std::string& line : loggedLines())
        EXPECT_EQ(line.find("secret"), line.npos) << line;
    EXPECT_FALSE(server.logged("secret"));
}

TEST_F(LoginTest, AnAuthenticationCodeNamesTheDeviceAndNoneEndsTheLogin) {
    openLogin();
    // With the stored id gone and the screen set up anew, the device has to be named by the code
    // that the server sends, which becomes the third argument of the login.
    Register::getInstance().setValue("deviceId", {});
    LoginScreen::getInstance()->init();
    server.call("QXMELoginListener.setAuthenticationCode", "CODE7");
    logInAs("ana", "pw");
    EXPECT_EQ(server.last("login").at(2), Value("CODE7"));
    // A null code breaks off the login under way: no user, no waiting sign and no message remain.
    server.call("QXMELoginListener.setAuthenticationCode", nullptr);
    EXPECT_FALSE(LoginScreen::loggedIn || Dialogs::hasSimpleLoading() || findShowing("ConfirmOverlay2"));
}

class ResumeTest : public AccountTest {
protected:
    void bootAfterGameIn(const std::string& room) {
        const auto now = Scheduler::getInstance().wallClock();
        // The order is that of StoredGame: seed, table, seat, a number, room, game, time, alias
        // and tournament. The time is the present and the alias is the user who boots, so the game
        // counts as the user's own and recent.
        Register::getInstance().setValue("lastGameData", listOf("seed", "P2", 1, 14, room, "Domino", now, "ana", "2"));
        boot({.user = "ana"});
    }
};

TEST_F(ResumeTest, APracticeGameIsAskedForAndItsTableOpens) {
    bootAfterGameIn("TREINO");
    // The arguments come in another order than in the record, and the name "Domino" has become the
    // id "DOMINO".
    EXPECT_EQ(server.last("resumeSingleGame"), listOf("DOMINO", 14, 1, "seed", "P2"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    server.call("QXMERoomSystemListener.showGameUserInterface", "DOMINO", "P2");
    // The server announces the table first and confirms the request after that. The table is
    // awaited because it opens with a delay.
    server.answer("resumeSingleGame", true);
    waitUntil(&ScreenStack::isTableActive, 3s);
}

TEST_F(ResumeTest, AnOnlineGameLeadsToItsTableList) {
    bootAfterGameIn("GALERA");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > MobileRoomScreen");
}

TEST_F(ResumeTest, TheServerMayNameTheGameToReturnTo) {
    boot({.user = "ana"});
    const auto record = listOf("seed", "P2", 1, 14, "TREINO", "Domino", 0, "ana", nullptr);
    server.call("QXMELoginListener.updateResumePlayData", record);
    // The record is stored and its game selected, but nothing is asked of the server until
    // resumePlay arrives.
    EXPECT_EQ(stored("lastGameData"), Value(record));
    EXPECT_EQ(Selection::selectedGameType + " " + Selection::selectedRoomType, "domino TREINO");
    server.call("QXMELoginListener.resumePlay");
    EXPECT_EQ(server.last("resumeSingleGame"), listOf("DOMINO", 14, 1, "seed", "P2"));
    server.raise("resumeSingleGame", "gone");
    expectMessage(tr("error"));
}

TEST_F(ResumeTest, ARankedProGameLeadsToItsLounge) {
    bootAfterGameIn("RANKEADAPRO");
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > RankeadaProScreen");
}

TEST_F(ResumeTest, ATournamentWaitsForTheListOfTournaments) {
    bootAfterGameIn("TORNEIO");
    EXPECT_EQ(server.last("getTournamentDataAndType"), listOf("domino"));
    EXPECT_EQ(stack(), "GameChoiceScreen");
    // The screens open once the list is there, even if it is empty. Until then the user stays at
    // the choice of games.
    server.answer("getTournamentDataAndType", listOf());
    EXPECT_EQ(stack(), "GameChoiceScreen > RoomChoiceScreen > TournamentPreScreen");
}

} // namespace
} // namespace kelmora::test
