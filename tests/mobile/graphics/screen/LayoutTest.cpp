/*
 * The four tests here cover separate matters: scaling from a design size, translating texts,
 * dimming a pressed button and choosing a game's logo. The first three build small clips by hand
 * and read their properties back after a call, a tap or a wait. The last one asks for logos under
 * a French locale and checks either the clip it gets or the request that reaches the site.
 */
#include "mobile/game/Selection.h"
#include "mobile/graphics/component/AsyncImage.h"
#include "mobile/graphics/component/ChatDynamicTextBox.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"
#include "support/app/AppTest.h"
#include "support/app/PlainScreens.h"
#include "support/platform/ScriptedSite.h"

namespace kelmora::test {
namespace {

using LayoutTest = AppTest;

TEST_F(LayoutTest, LayoutsStretchFromTheirOwnDesignSize) {
    stage.setScreen({720, 1280}, 320);
    Layout::turnTo(false);
    const auto table = make<PlainTable>();
    Clip& wide = table->add<Clip>();
    Clip& normal = wide.add<Clip>();
    Layout::scaleObj(wide);
    Layout::scaleObj(normal);
    // The width gives 720 / 640 = 1.125 for the outer clip. The heights differ: 1280 / 1137 is
    // about 1.126 for the clip placed directly on the table, 1280 / 960 about 1.333 for the clip
    // nested in it.
    EXPECT_DOUBLE_EQ(wide.scaleX(), 1.125);
    EXPECT_DOUBLE_EQ(wide.scaleY(), 1280 / 1137.0);
    EXPECT_DOUBLE_EQ(normal.scaleY(), 1280 / 960.0);
}

TEST_F(LayoutTest, WhatAppearsIsTranslatedButNotWhatPeopleWrote) {
    launch({.locale = "_en_US"});
    const auto panel = make<Clip>();
    Clip& notice = panel->add<Clip>("AchievementWindow");
    notice.text("achievementName").setText("Vitória");
    auto& input = panel->add<TextField>(Size{100, 30}, TextStyle{}, "Sim");
    input.setEditable(true);
    input.setHint("Enviar");
    auto& bubble = panel->add<ChatDynamicTextBox>("Sim", false, "12:00");
    // The texts are set before the panel joins the stage and read afterwards. "Sim" has to survive
    // both as typed input and as a chat message, while the hint of the same input changes from
    // "Enviar" to "Send".
    stage.addChild(panel);
    EXPECT_TRUE(showsText("Close"));
    EXPECT_EQ(notice.text("achievementName").text(), "Vitória");
    EXPECT_EQ(input.hint(), "Send");
    EXPECT_EQ(input.text(), "Sim");
    EXPECT_EQ(bubble.text("message").text(), "Sim");
}

TEST_F(LayoutTest, OnePressAtATimeDimsItsButtonAndRecovers) {
    Clip& panel = stage.add<Clip>();
    const auto addButton = [&](double x) -> Clip& {
        Clip& button = panel.add<Clip>();
        button.add<Box>(Rect{x, 0, 100, 100});
        button.onTap(own([] {}));
        return button;
    };
    Clip& first = addButton(0);
    Clip& second = addButton(200);
    Feedback::addButtonFeedback(panel);
    tap(first);
    // The second tap comes while the first button is still dimmed, so it must leave the second at
    // full alpha. After 0.35 s of waiting in all, the first is back at 1.
    wait(0.15s);
    tap(second);
    EXPECT_LT(first.alpha(), 0.7);
    EXPECT_EQ(second.alpha(), 1);
    wait(0.2s);
    EXPECT_EQ(first.alpha(), 1);
}

TEST_F(LayoutTest, LogosFallBackOnTheBaseLocaleOrComeFromTheSite) {
    ScriptedSite site;
    ResourceBundle::userPreferredLocale = "_fr_FR";
    Selection::gameTypes = {"buraco", "unborn"};
    // The name is matched in lower case, and a locale without a logo falls back on pt_BR. A listed
    // game with no logo at all gives an empty clip, not a null one.
    EXPECT_EQ(Screen::getGameLogoClip("BURACO")->symbolName(), "logo_buraco_pt_BR");
    EXPECT_EQ(Screen::getGameLogoClip("unborn")->numChildren(), 0);
    const auto remote = Screen::getGameLogoClip("../x?y");
    settle();
    // The name goes into the path as a single segment: the slash becomes %2F and the question mark
    // %3F, so neither can split the path or begin a query.
    EXPECT_EQ(site.requests().at(0).target, "/images/orbisk/game-logo/..%2Fx%3Fy-m_fr_FR.png");
}

} // namespace
} // namespace kelmora::test
