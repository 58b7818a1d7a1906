/*
 * Plays the social network's side of a conversation: FacebookUtil is called, a scripted kit
 * records the request or dialog, and the test emits the notice that ends it. Callbacks turn each
 * result into a string in answers, so one list shows what came back, how often and in which order.
 * The logged-in user is 7 with the nick ana&co, whose & would break a link that is not escaped.
 */
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/utils/ServerChoice.h"
#include "support/platform/ScriptedKits.h"
#include "support/platform/StageTest.h"
#include "support/wire/ConfigOverride.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;
using enum SocialKit::Notice::Kind;

struct SocialNetwork : StageTest {
    SocialNetwork() { QXMEUser::setInstance(std::make_shared<QXMEUser>("7", "ana&co")); }

    auto keepResult() {
        // A null result is kept as the text null, so a callback that ran without a result still
        // leaves an entry.
        return own([this](const Json& result) { answers.push_back(result.dump()); });
    }

    auto keepOutcome() {
        return own([this](const SocialOutcome& outcome) {
            // Cancelling is looked at before the error, so a cancelled outcome is noted as such
            // even if it carries an error text.
            answers.push_back(outcome.success ? "done" : outcome.userCancelled ? "cancelled" : outcome.error);
        });
    }

    void respond(const std::string& path, const std::string& json) {
        kit.noticed.emit({RequestResponse, path, json, "", std::vector<SocialProfile>()});
    }

    ScriptedSocialKit& kit = scripted<ScriptedSocialKit>();
    std::vector<std::string> answers;
};

TEST_F(SocialNetwork, offTheLiveServerTheTestAppIdIsUsed) {
    overrideConfig("facebook_app_id", "live");
    overrideConfig("facebook_app_id_test", "test");
    ServerChoice::FORCE_SERVER = ServerChoice::LocalSite;
    // The overrides and the server choice come first, because the kit is expected to hold its app
    // id as soon as the instance exists.
    NativeSocialUtil::getInstance();
    EXPECT_EQ(kit.appId, "test");
}

TEST_F(SocialNetwork, aPostLogsInFirstAndReportsHowItEnded) {
    kit.loginOutcome = LoginCancelled;
    FacebookUtil::postImg("won", {1}, keepOutcome());
    settle();
    EXPECT_TRUE(kit.photos.empty());

    kit.loginOutcome = LoggedIn;
    FacebookUtil::postImg("won", {1}, keepOutcome());
    settle();
    // The photo ends with the response for its path, the feed post below with a dialog notice,
    // whose error text becomes the answer.
    respond("me/photos", "{}");
    FacebookUtil::postImgOnFeed("won", "Kelmora", "", "https://site.example/", keepOutcome());
    kit.noticed.emit({.kind = DialogFailed, .error = "blocked"});
    EXPECT_THAT(answers, ElementsAre("cancelled", "done", "blocked"));
}

TEST_F(SocialNetwork, theOwnProfileIsFetchedOnceForEachLogin) {
    // Two rounds of two questions give four answers but two requests: the second question of a
    // round needs no request, and logout makes the next round ask again.
    for (int login = 0; login < 2; ++login) {
        kit.loggedIn = true;
        for (int asked = 0; asked < 2; ++asked) {
            FacebookUtil::getUserId(own([this](const std::string& id) { answers.push_back(id); }));
            settle();
        }
        FacebookUtil::logout();
    }
    EXPECT_EQ(answers, std::vector<std::string>(4, "1001"));
    EXPECT_EQ(kit.requests.size(), 2u);
}

TEST_F(SocialNetwork, aGameRequestThatFailsOrIsCancelledHasNoResult) {
    for (const auto ending : {DialogCancelled, DialogFailed, RequestFailed, DialogFinished}) {
        FacebookUtil::sendGameRequest(keepResult(), "truco", "GALERA", false);
        // Responses for another path come before and after the real ending. Four answers to four
        // requests show that neither was taken for a result.
        respond("unrelated", R"({"id":"x"})");
        kit.noticed.emit({.kind = ending, .response = R"({"to":["1"]})"});
        respond("unrelated", R"({"id":"y"})");
    }
    EXPECT_THAT(answers, ElementsAre("null", "null", "null", R"({"to":["1"]})"));
}

TEST_F(SocialNetwork, requestsAndLinksLeadToTheInvitingFriendsTableWhileThereIsOne) {
    FacebookUtil::sendGameRequest({}, "", "", false);
    // With no inviting friend set, the user's own 7 is sent as userId, and the table number is -1.
    EXPECT_EQ(kit.gameRequests.back().data, R"({"friendFbId":null,"friendNick":"ana&co","gameType":"",)"
                                            R"("installedApp":false,"roomType":"","tableNumber":-1,"userId":7})");

    FacebookUtil::gameRequestFriendId = 42;
    FacebookUtil::gameRequestFriendFacebookId = "9#9";
    FacebookUtil::sendGameRequest({}, "truco", "FACEBOOK", true, "", "", 7, 3);
    EXPECT_EQ(Json::parse(kit.gameRequests.back().data)["userId"].integer(), 42);
    // The game type is put in lower case, the room type is not. In the values & becomes %26, #
    // becomes %23 and / becomes %2F, so none of them can start a new parameter or a fragment.
    EXPECT_THAT(FacebookUtil::feedLink("TRUCO", "FACEBOOK", "1/2/2026-20:30"),
                testing::EndsWith("?feed=true&userId=42&gameType=truco&roomType=FACEBOOK&friendNick=ana%26co"
                                  "&friendFbId=9%239&date=1%2F2%2F2026-20%3A30"));
}

TEST_F(SocialNetwork, anIdCannotChangeTheGraphPath) {
    kit.loggedIn = true;
    FacebookUtil::getFacebookUser("../me?fields=email", keepResult());
    // The slash, the question mark and the equals sign are escaped, so the whole id stays one
    // segment of the path.
    EXPECT_EQ(kit.requests.at(0).path, "/..%2Fme%3Ffields%3Demail");
    respond("x", "not json");
    // A response that does not parse still answers the caller, with null, so nobody is left
    // waiting.
    EXPECT_THAT(answers, ElementsAre("null"));
}

} // namespace
} // namespace kelmora::test
