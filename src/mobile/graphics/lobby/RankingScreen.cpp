/*
 * Shows one ranking at a time by sending requests for a period and filling the layout when the
 * answers come back as the calls `setMyRanking` and `setRanking`. `build` makes the layout and
 * ends in `choosePeriod`, which recolours the labels and sends the requests. The two answers fill
 * separate parts, so their order does not matter. Returning to the screen or logging in builds
 * everything anew, but `period_` survives and the player's choice with it.
 */
#include "mobile/graphics/lobby/RankingScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/LoginScreen.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/RoomList.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"

namespace kelmora {
namespace {

/// Each is also the name of its label.
constexpr const char* PERIODS[] = {"DAY", "WEEK", "MONTH", "YEAR", "ALLWAYS"};
constexpr int RANKING_LENGTH = 100;
constexpr Rect WINDOW{0, 0, 500, 400};
// Row n starts at n * 82, so the window, 400 high, shows a little less than five rows at once.
constexpr double ROW_PITCH = 82;

} // namespace

void RankingScreen::setUp() {
    Screen::setUp();
    listenAs("QXMERoomSystemListener");
    if (QXMEUser::isNotLogged())
        LoginScreen::getInstance()->completed.connect(own(&RankingScreen::onLoginComplete));
}

void RankingScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("setMyRanking", this, &RankingScreen::setMyRanking);
    calls.add("setRanking", this, &RankingScreen::setRanking);
}

void RankingScreen::init() {
    // A repeated call keeps the existing layout; rebuilding is left to `reinit` and
    // `onLoginComplete`.
    if (!background)
        build();
}

void RankingScreen::onLoginComplete() {
    // Under another screen there is nothing to do: uncovering this one builds it anew.
    if (&getActiveScreen() == this)
        build();
}

void RankingScreen::build() {
    Screen::init();
    Clip& layout = setBackground(lobbyLook::makeLayout("RankingScreenHoriz"));
    // The new layout has an empty picture, so the next line of the player has to load the avatar
    // again.
    firstTime_ = true;
    // The two colours are taken from the drawing itself and must be read before `choosePeriod`
    // recolours the labels.
    selectedColor_ = layout.text("day").style().color;
    unselectedColor_ = layout.text("week").style().color;
    layout.child("back").onTap(own([this] { goBack(); }));
    lobbyLook::placeLogo(layout, getGameLogoClip(gameType_), layout.child("logoPlace").bounds());
    for (std::size_t index = 0; index < std::size(PERIODS); ++index)
        layout.text(PERIODS[index]).onTap(own([this, index] { choosePeriod(index); }));
    initBackground();
    // Comes last because it writes to the new labels. After a rebuild it brings back the period
    // chosen before.
    choosePeriod(period_);
}

void RankingScreen::choosePeriod(std::size_t index) {
    period_ = index;
    for (const char* period : PERIODS)
        background->text(period).setColor(period == PERIODS[index] ? selectedColor_ : unselectedColor_);

    // A guest's line is made up here, in the form `RankingLine::parse` reads: position 0, a
    // general name and 0 points. No request is sent for it.
    if (QXMEUser::isNotLogged())
        setMyRanking("0:" + tr("player") + ":0");
    else
        shared->propagateMethod("MobileLoginHandler.requestMyRanking", gameType_, QXMEUser::currentAlias(),
                                PERIODS[index]);
    shared->propagateMethod("MobileLoginHandler.requestRanking", gameType_, 0, RANKING_LENGTH, PERIODS[index]);
}

void RankingScreen::setMyRanking(const std::string& text) {
    // Text that cannot be parsed leaves the former line standing.
    const auto line = RankingLine::parse(text);
    if (!line)
        return;
    background->text("myPos").setText(line->position + "º");
    background->text("myNick").setText(line->nick);
    background->text("myPoints").setText(line->points + " " + tr("points"));
    // The picture is fetched once per build, as a change of period alters only the texts. The
    // exchange stands first, so the flag falls for a guest as well.
    if (std::exchange(firstTime_, false) && !QXMEUser::isNotLogged())
        QXMEUser::getUserAvatar(line->nick, background->child("myAvatar.avatarImage"));
}

void RankingScreen::setRanking(const std::vector<std::string>& texts) {
    // An answer replaces the whole list, so rows of the former period do not remain beneath the
    // new ones.
    if (list_)
        list_->removeFromParent();
    // The clip in the layout serves as a placeholder: the list takes its bounds and its depth.
    const Clip& place = background->child("scrollFriends");
    list_ = make<Clip>();
    list_->add<Box>(WINDOW);
    list_->fitInto(place.bounds());
    list_->setMask(WINDOW);
    background->addChildAt(list_, background->childIndex(place));
    // Works on the clip held in `list_`, so the two have to be replaced together.
    scroll_ = std::make_unique<DragableObject>(*list_, DragableObject::Options{.panelBounds = WINDOW});

    double y = 0;
    for (const RankingLine& line : RankingLine::parseAll(texts)) {
        Clip& row = scroll_->_container->add<lobbyLook::NameClip>("RankingEntry");
        row.setY(y);
        row.text("pos").setText(line.position);
        row.text("playerName").setText(line.nick);
        row.text("points").setText(line.points);
        QXMEUser::getUserAvatar(line.nick, row.child("avatar.avatarImage"));
        y += ROW_PITCH;
    }
}

} // namespace kelmora
