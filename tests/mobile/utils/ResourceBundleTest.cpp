/*
 * Checks how texts are read from bundle files, filled in and chosen by locale, and what a change
 * of locale sets off. The fixture lays small Portuguese and English message files over the real
 * ones, with Portuguese as the base that the other falls back to. The preferred locale is static
 * state, which tests set directly or have worked out anew. The last two tests load bundles without
 * these message overrides.
 */
#include "mobile/utils/ResourceBundle.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/device/Device.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Sandbox.h"
#include "support/wire/ConfigOverride.h"
#include "support/wire/ScriptedServer.h"

#include <gmock/gmock.h>

namespace kelmora::test {
namespace {

struct Bundles : testing::Test {
    Bundles() {
        // The file itself holds a backslash and an n, which reading turns into a line break.
        // Blanks and the carriage return at the end of a line are dropped, a second equals sign
        // ends the value, and the later of two equal keys wins.
        overrideResource("bundles/messages_pt_BR.properties",
                         "title=Olá\\nMundo  \r\na = b = c\nfill={0} {1} {2} {0} {3}\nonlyBase={0} moedas\n"
                         "play=Velho\nplay=Jogar agora\n");
        overrideResource("bundles/messages_en_US.properties", "play=Play now\nonlyBase=\n");
    }
};

TEST_F(Bundles, ParsesLinesAndFillsPlaceholders) {
    EXPECT_EQ(tr("title"), "Olá\nMundo");
    EXPECT_EQ(tr("a"), "b");
    EXPECT_EQ(tr("play"), "Jogar agora");
    // A list is spread over the placeholders, so 5 becomes {2}. Only the first {0} is replaced,
    // and {3} stays because it has no argument.
    EXPECT_EQ(tr("fill", listOf("x", "y"), 5), "x y 5 {0} {3}");
    // Text that was filled in is not searched for placeholders again.
    EXPECT_EQ(tr("fill", "{1}", "y"), "{1} y {2} {0} {3}");
}

TEST_F(Bundles, FallsBackToTheBaseLocaleAndShowsGapsOnlyOffTheLiveServer) {
    ResourceBundle::userPreferredLocale = "_en_US";
    overrideConfig("site_url_local", "https://test.invalid/");
    // The English entry exists but has no text, and that counts as missing.
    EXPECT_EQ(tr("onlyBase", 5), "5 moedas");
    EXPECT_EQ(tr("nowhere"), "");
    ServerChoice::FORCE_SERVER = ServerChoice::LocalSite;
    EXPECT_EQ(tr("nowhere"), "NO HAVS");
    EXPECT_EQ(configValue("site_url"), "https://test.invalid/");
    // The configured address begins with https, but the local site is reached by http.
    EXPECT_EQ(ServerChoice::getSiteUrl(), "http://test.invalid/");
}

TEST_F(Bundles, TranslatesByReverseLookUp) {
    // In the base locale there is nothing to translate, and even the outer blanks stay.
    EXPECT_EQ(ResourceBundle::getI18nMessage(" Jogar agora "), " Jogar agora ");
    ResourceBundle::userPreferredLocale = "_en_US";
    // The text is looked up among the base messages to find its key, with the line break taken as
    // a blank, and the key then gives the English text.
    EXPECT_EQ(ResourceBundle::getI18nMessage(" Jogar\nagora "), "Play now");
    // A text that is no known message comes back trimmed.
    EXPECT_EQ(ResourceBundle::getI18nMessage(" ana "), "ana");
    EXPECT_EQ(ResourceBundle::getI18nMessage(" "), "");
    EXPECT_EQ(ResourceBundle::getMessageTranslatedToBaseLocale("Play now"), "Jogar agora");
}

TEST_F(Bundles, TheLocaleIsTheStoredOneElseTheDevicesElseTheBuilds) {
    const auto decide = [](std::vector<std::string> languages) {
        // Forgets the earlier decision, which would otherwise be returned again.
        ResourceBundle::userPreferredLocale.reset();
        Device::get().facts.languages = std::move(languages);
        return ResourceBundle::getUserPreferredLocale();
    };
    ResourceBundle::currentLocale = "_es_ES";
    // German is not available. French is matched by its language although the country differs, and
    // it stands before English.
    EXPECT_EQ(decide({"de-DE", "fr-CA", "en-GB"}), "_fr_FR");
    EXPECT_EQ(decide({"de-DE"}), "_es_ES");
    Register::getInstance().setValue("userPreferredLocale", "_it_IT");
    EXPECT_EQ(decide({"en-GB"}), "_it_IT");
}

TEST_F(Bundles, ChangingTheLocaleStoresItTellsTheServerAndCleansTheCache) {
    ScriptedServer server;
    server.connectClient();
    QXMESharedController& link = QXMESharedController::getInstance();
    // Puts an answer in the cache that the change of locale has to remove.
    link.updateResultCache("X.rooms", {}, "salas");
    // An unknown language changes nothing, so numbers keep their Portuguese dots. The fraction is
    // cut off: rounding would give 1.234.568.
    ResourceBundle::setUserPreferredLocale("klingon");
    EXPECT_EQ(QXStringUtils::formatInt(1234567.9), "1.234.567");

    ResourceBundle::setUserPreferredLocale("english");
    EXPECT_EQ(tr("play"), "Play now");
    EXPECT_EQ(QXStringUtils::formatInt(1234567), "1,234,567");
    EXPECT_EQ(Register().getValue("userPreferredLocale"), "_en_US");
    // A single call, so the unknown language was not sent.
    EXPECT_THAT(server.calls("MobileLoginHandler.setDeviceLocale"), testing::ElementsAre(listOf("_en_US")));
    link.get("X.rooms", appOwner().own([] {}));
    // With the cached answer gone, the request has to reach the server.
    EXPECT_EQ(server.count("X.rooms"), 1);
}

TEST(ShippedBundles, EveryBuildLocaleLoadsAndNamesLoopbackOnly) {
    for (const std::string_view locale : ResourceBundle::availableLangs) {
        ResourceBundle::userPreferredLocale = ResourceBundle::currentLocale = locale;
        // Makes the bundles load again for the locale just set.
        ResourceBundle::resetBundles();
        EXPECT_TRUE(ResourceBundle::getMessages().isLoaded()) << locale;
        EXPECT_TRUE(ResourceBundle::getTutorialMessages().isLoaded()) << locale;
        EXPECT_EQ(configValue("server_url_android"), "127.0.0.1") << locale;
        EXPECT_THAT(configValue("site_url"), testing::StartsWith("http://127.0.0.1"));
    }
}

TEST(ShippedBundles, OnlyAReadableBundleCompletes) {
    std::string completed;
    ResourceBundle("missing", "_pt_BR").whenLoaded(appOwner().own([&] { completed += "missing"; }));
    ResourceBundle::getConfig().whenLoaded(appOwner().own([&] { completed += "config"; }));
    // Even a bundle that can be read completes later, never inside the call.
    EXPECT_EQ(completed, "");
    Scheduler::getInstance().advance(1ms);
    EXPECT_EQ(completed, "config");
    EXPECT_TRUE(wasLogged("Error loading bundle: "));
}

} // namespace
} // namespace kelmora::test
