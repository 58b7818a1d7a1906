/*
 * Feeds the news loader with scripted items and checks which ones reach the lobby, how they are
 * dismissed and where their links lead. Items go from the scripted site through NewsLoader into
 * the lobby, so publish has to run before boot. Dismissed items and the last feed are kept in
 * Register, which lets a test plant a stored feed or look for what was saved.
 */
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/social/NewsLoader.h"
#include "mobile/utils/Register.h"
#include "platform/core/Resources.h"
#include "platform/net/Json.h"
#include "support/app/AppTest.h"
#include "support/platform/ScriptedDevice.h"
#include "support/platform/ScriptedSite.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

using testing::ElementsAre;

Json item(int id, Json::Object fields = {}) {
    // insert keeps a key that is already there, so the fields passed in win over these defaults:
    // item(1, {{"visible", false}}) stays invisible.
    fields.insert(
        {{"id", id},
         {"order", id},
         {"visible", true},
         {"locale", "pt_BR"},
         {"promotionType", ""},
         {"imageURL", "https://cdn.example/news.png"},
         {"title", "Novidade " + std::to_string(id)},
         {"content", "O campeonato de verão começa neste sábado, com prêmios em moedas para os dez melhores."}});
    return fields;
}

struct News : AppTest {
    void publish(Json::Array items) {
        site.serve("/news.xml", Json(std::move(items)).dump());
        site.serve("/news.png", resources::read("avBot5.png").value());
        // The lobby shows the feed that it has when it is built.
        NewsLoader::init();
        settle();
    }

    void rebuildLobby() {
        // Turning to the other orientation makes the lobby build its screen anew and take the next
        // item.
        Layout::isLand = !Layout::isLandscape();
        Rotation::changeOri();
        wait(0.5s);
    }

    ScriptedSite site;
};

TEST_F(News, itemsComeInOrderAndOnlyThoseMeantForThisUserNow) {
    const auto now = static_cast<double>(Scheduler::getInstance().wallClock());
    // Items 1 to 5 each fail on one point: visibility, locale, a start 1e6 ms (about 17 minutes)
    // ahead, an end as far past and given as text, and the edition. The junk entry must not spoil
    // the rest.
    publish({item(1, {{"visible", false}}), item(2, {{"locale", "en_US"}}), item(3, {{"startDate", now + 1e6}}),
             item(4, {{"endDate", Json(now - 1e6).text()}}), item(5, {{"orbiskVersion", "truco"}}), "junk",
             item(10, {{"order", "10"}, {"orbiskVersion", "TRUCO,KELMORA"}}), item(11, {{"promotionType", Json()}}),
             item(6, {{"orbiskVersion", "ALL"}, {"startDate", 0}, {"endDate", now + 1e6}})});
    std::vector<std::string> shown;
    for (int i = 0; i < 4; ++i) {
        shown.push_back(NewsLoader::get()->getCurrentNews().value().id);
        NewsLoader::get()->removeCurrentNews();
    }
    // Order is numeric even where it came as text, since "10" would sort before "6". Removing the
    // last item leaves it current, hence 11 twice.
    EXPECT_THAT(shown, ElementsAre("6", "10", "11", "11"));
    EXPECT_EQ(site.requests().at(0).target, "/news.xml?format=json&type=mobile");
}

TEST_F(News, aBrokenFeedLeavesTheStoredOneInUse) {
    Register::getInstance().setValue("news", Json(Json::Array{item(1)}).dump());
    site.serve("/news.xml", R"({"error":)");
    NewsLoader::init();
    settle();
    EXPECT_EQ(NewsLoader::get()->getCurrentNews().value().id, "1");
}

TEST_F(News, anEndlessFeedIsIgnoredAsItArrivesAndAsItWasStored) {
    const std::string endless = Json(Json::Array{item(1, {{"content", std::string(300'000, 'x')}})}).dump();
    Register::getInstance().setValue("news", endless);
    site.serve("/news.xml", endless);
    NewsLoader::init();
    // Before settle the answer of the site is not in yet, so this checks the stored copy; the same
    // check after settle covers the download.
    EXPECT_FALSE(NewsLoader::get()->getCurrentNews());
    settle();
    EXPECT_FALSE(NewsLoader::get()->getCurrentNews());
    EXPECT_TRUE(Register::getInstance().getValue("news").isNull());
}

TEST_F(News, anItemShowsInTheLobbyAndStaysDismissed) {
    publish({item(1, {{"url", "https://site.example/cup"}}), item(2),
             item(3, {{"full", true}, {"backgroundColor", "#2470A8"}, {"url", "https://site.example/cup"}})});
    boot({.user = "ana"});
    for (const char* picture : {"news-banner", "news-banner-portrait", "news-panel"}) {
        shot(picture);
        tap("news/closeBtn");
        wait(0.5s);
        EXPECT_EQ(findShowing("news"), nullptr);
        rebuildLobby();
    }
    EXPECT_EQ(findShowing("news"), nullptr);
    // A new Register is read here, which shows that the dismissal was saved and is not just held
    // by the shared instance.
    EXPECT_GT(Register().getValue("newsIdremoved1").toDouble(), 0);
    EXPECT_EQ(server.count("getLogedLink"), 0);
}

TEST_F(News, aBannerFitsBesideThePlayerPanelOfASingleGameEdition) {
    publish({item(1, {{"url", "https://site.example/cup"}})});
    Register::getInstance().setValue("guided_tutorial", true);
    boot({.user = "ana", .edition = "buraco"});
    showAllRooms();
    wait(1s);
    shot("news-rooms");
    tap("news/closeBtn");
}

TEST_F(News, linksOpenWebPagesOrAGameAndNothingElse) {
    publish({item(1, {{"url", "https://site.example/a"}}), item(2, {{"url", "https://site.example/b"}}),
             item(3, {{"url", "orbisk/games/nosuchgame"}}), item(4, {{"url", "orbisk/games/chess"}})});
    // The server turns the first link into one for the logged-in user and answers the second with
    // a file address, which must not be opened. Game links do not need it: the unknown game does
    // nothing, and chess leads to its rooms.
    server.replyWith("getLogedLink", [](const Value::List& args) {
        return args.at(0) == "https://site.example/a" ? "https://site.example/a?s=1" : "file:///etc/passwd";
    });
    boot({.user = "ana"});
    for (int i = 0; i < 3; ++i) {
        tap(Layout::isLandscape() ? "news/btn" : "news/banner");
        settle();
        tap("news/closeBtn");
        rebuildLobby();
    }
    tap("news/banner");
    wait(1s);
    EXPECT_THAT(scripted<ScriptedDevice>().openedLinks, ElementsAre("https://site.example/a?s=1"));
    EXPECT_EQ(activeScreen<RoomChoiceScreen>().gameType, "chess");
}

} // namespace
} // namespace kelmora::test
