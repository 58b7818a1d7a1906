/*
 * Shows another player's figures for a chosen game and period. init() builds the layout and sets
 * both choices, then request() asks the server and onPerformance() fills the panel. Each selector
 * writes into the member it was given and goes through request() again. The panel is put into the
 * scrolled list once per init() and later found there by its name.
 */
#include "mobile/graphics/social/players/PerformanceScreen.h"

#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/PerformancePage.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {

PerformanceScreen::PerformanceScreen(std::string nick) : nick_(std::move(nick)) {}

void PerformanceScreen::init() {
    Screen::init();
    Clip& layout = setBackground(lobbyLook::makeLayout("PerformanceScreen"));
    socialLook::showName(layout.text("userName"), nick_);
    QXMEUser::getUserAvatar(nick_, layout.child("avatar.image"));

    Clip& panel = socialLook::addList(layout).content().add<Clip>("StatsBottom");
    panel.setName("bottom");
    panel.child("performancePlus").hide();
    panel.hide();

    const std::string current = QXStringUtils::toLowerCase(GameType::getCurrentGame());
    // Without a current game the first unlocked one is taken, so unlockedGames() must not be empty
    // then.
    game_ = current.empty() ? unlockedGames().front() : current;
    period_ = "level";
    wireSelector("gameType", unlockedGames(), game_);
    wireSelector("rankingType", {"daily", "weekly", "monthly", "yearly", "level"}, period_);
    initBackground();
    lobbyLook::addProfileHeader(layout, "profile", "profile2");
    request();
}

void PerformanceScreen::wireSelector(const char* name, std::vector<std::string> keys, std::string& choice) {
    // The callback keeps a reference to the choice, which must therefore be a member of the screen
    // and not a local. The index counts in the order of the keys, from which the labels are made
    // in the same order.
    const Callback<std::size_t> choose = own([this, keys, &choice](std::size_t index) {
        choice = keys.at(index);
        request();
    });
    background->child(name).onTap(own([keys, choose] { socialLook::pickFrom(socialLook::labelsOf(keys), choose); }));
}

void PerformanceScreen::request() {
    background->text("gameType.text").setText(tr(game_));
    background->text("rankingType.text").setText(tr(period_));
    // The figures of an earlier choice must not appear under the new heading.
    request_.cancelCallbacks();
    askServer("getPlayerPerformance", {nick_, game_, period_}, request_.own(this, &PerformanceScreen::onPerformance),
              request_.own([this] { background->child<ScrollPane>("list").content().child("bottom").hide(); }));
}

void PerformanceScreen::onPerformance(const Value& data) {
    auto& list = background->child<ScrollPane>("list");
    Clip& panel = list.content().child("bottom");
    PerformancePage::populate(data, panel, tr(game_), false);
    list.scrollTo(0);
    // The notice is the opposite of the panel's visibility as populate() leaves it, so this has to
    // come after that call.
    background->child("empty").setVisible(!panel.visible());
}

} // namespace kelmora
