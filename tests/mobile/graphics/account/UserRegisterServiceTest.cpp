/*
 * Checks registration, player reports and the remote Google login against a faked site, by
 * comparing the exact addresses requested and the results handed back. The registration tests
 * share a helper that turns either callback into one string, so success and failure are compared
 * alike. Replies are set on the site before the call, except in the login test, which holds the
 * reply back and releases it later.
 */
#include "mobile/graphics/web/UserRegisterService.h"

#include "AccountTest.h"
#include "mobile/utils/DeviceID.h"
#include "support/wire/ConfigOverride.h"

namespace kelmora::test {
namespace {

class UserRegisterServiceTest : public AccountTest {
protected:
    /// The new user's fields, or the key of the error.
    std::string registerUser() {
        // Both callbacks write to this local by reference, so settle() has to deliver them before
        // it is returned. It stays empty if neither is called.
        std::string outcome;
        UserRegisterService::registerUser(" Ana@Mail.com ", " s3cret é ", own([&](std::shared_ptr<QXMEUser> user) {
                                              outcome = user->id + "|" + user->alias + "|" + user->email;
                                          }),
                                          own([&](const std::string& key) { outcome = key; }));
        settle();
        return outcome;
    }
};

TEST_F(UserRegisterServiceTest, SignsTheNormalisedRegistration) {
    overrideConfig("site_signing_key", "kelmoralocalkey");
    site.serve("/service/register", R"({"userId":"12","nick":"ana12"})");
    EXPECT_EQ(registerUser(), "12|ana12|ana@mail.com");
    // printf 'ana@mail.coms3cret é' | openssl dgst -sha256 -hmac kelmoralocalkey
    EXPECT_EQ(site.requests().back().target,
              "/service/register?email=ana@mail.com&pass=czNjcmV0IMOp&origin=android"
              "&sign_request=DBBC531944F70571D5883A4AD2D5D038CBD4E4DEB32D4BD29E8D4F5594CF6170");

    Device::get().facts.manufacturer = DeviceFacts::IOS;
    registerUser();
    // On iOS the last field repeats the encoded password in place of the HMAC.
    EXPECT_TRUE(site.requests().back().target.ends_with("&origin=iphone&sign_request=czNjcmV0IMOp"));
}

TEST_F(UserRegisterServiceTest, TheReplyNeedNotBeStrictJson) {
    // The third body holds the single byte E1, which is á in Latin-1 but not valid UTF-8 before a
    // comma. The fields after it must still be read.
    for (const char* body : {"{userId:12,nick:ana12}", " { \"userId\": 12, \"nick\": \"ana12\" }\r\n",
                             "{\"msg\":\"Ol\xE1, tudo bem\",\"userId\":\"12\",\"nick\":\"ana12\"}"}) {
        site.serve("/service/register", body);
        EXPECT_EQ(registerUser(), "12|ana12|ana@mail.com") << body;
    }
}

TEST_F(UserRegisterServiceTest, EveryFailureGivesAMessageKey) {
    // Status 200 is not enough: a body without a nick also fails. 902 and 912 have keys of their
    // own, and 418 falls back to the general one.
    const std::tuple<int, const char*, const char*> cases[] = {
        {200, "", "error"},     {200, "<html>", "error"}, {200, R"({"userId":"3"})", "error"},
        {902, "", "mailInUse"}, {912, "", "invalidPass"}, {418, "", "error"}};
    for (const auto& [status, body, key] : cases) {
        site.serve("/service/register", body, status);
        EXPECT_EQ(registerUser(), key) << status << body;
    }
    site.drop("/service/register");
    EXPECT_EQ(registerUser(), "internetError");
    // The text is the Base64 form of s3cret, so the log is searched for the encoded password after
    // the failures too.
    EXPECT_FALSE(wasLogged("czNjcmV0"));
}

TEST_F(UserRegisterServiceTest, AReportEscapesEveryValue) {
    overrideConfig("site_report_code", "code16");
    UserRegisterService::sendFlagra("ana", "zé&b", "oi €", "truco", {}, {});
    settle();
    // The letter é is escaped as its Latin-1 byte E9, while the euro sign lies beyond Latin-1 and
    // takes the %u form of JavaScript's escape().
    EXPECT_EQ(site.requests().at(0).target,
              "/system/flagra.jsp?code=code16&nick=ana&nickReported=z%E9%26b&message=oi%20%u20AC"
              "&place=truco&desc=Enviado%20do%20desktop%20linux");
}

TEST_F(UserRegisterServiceTest, TheRemoteGoogleLoginWaitsForTheSiteAndLogsIn) {
    DeviceID::setDeviceID("FP_X");
    acceptLogin("ana");
    // Holding the reply keeps the login waiting, so the player can go back and try again before
    // the site answers.
    site.hold("/GoogleRemoteLoginService");
    boot({.online = true});
    tapBadge();
    tap("google");
    settle();
    tap("webViewerBar/back");
    tap("google");
    settle();
    // Index 1 is the second attempt. Its key must match the one in the second web page's address,
    // so that the site can link the two.
    const std::string key = site.requests("/GoogleRemoteLoginService").at(1).query.at("key");
    EXPECT_TRUE(key.starts_with("FP_X"));
    EXPECT_TRUE(scripted<ScriptedWebViews>().addresses.at(1).ends_with("appGoogleConnectMin.jsp?key=" + key));

    site.serve("/GoogleRemoteLoginService", "7;ana;pw;ana@mail.com");
    settle();
    EXPECT_EQ(firstTwo(server.last("login")), listOf("ana", "pw"));
    EXPECT_TRUE(scripted<ScriptedWebViews>().open.empty());
    EXPECT_FALSE(wasLogged(key));
}

} // namespace
} // namespace kelmora::test
