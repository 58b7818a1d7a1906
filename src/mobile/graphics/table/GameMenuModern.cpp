/*
 * Builds a sliding list of entries for a table and runs what they open. The constructor fills the
 * list inside a drag component and then sizes the scroll thumb from the result. Taps reach
 * openOrCloseMenu or an entry's action, and each change of open_ goes through slide, which also
 * drives the backdrop and touch handling. Settings, search, customisation and the quit question
 * share the one layer_ slot, so opening one dismisses the one before, and goBack looks at that
 * slot first.
 */
#include "mobile/graphics/table/GameMenuModern.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/BugReportScreen.h"
#include "mobile/graphics/component/ConfigScreen.h"
#include "mobile/graphics/component/ConfirmOverlay.h"
#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/social/players/SearchScreen.h"
#include "mobile/graphics/table/CustomGameOverlay.h"
#include "mobile/graphics/table/TablePart.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {

namespace {

// The open position is this minus the width of "bg", so a panel 300 wide would rest at 842.
constexpr double CLOSED_X = 1142;
constexpr Seconds SLIDE = 0.3s;
constexpr Seconds FADE = 0.5s;

} // namespace

GameMenuModern::GameMenuModern(GameScreen& table, bool withChat) : Clip("GameMenuModern"), table_(table) {
    setName("menuModern");
    setX(CLOSED_X);
    hide();
    child("top").onTap(own(&GameMenuModern::openOrCloseMenu));
    child("overlay").onTap(own(&GameMenuModern::openOrCloseMenu));
    list_ = std::make_unique<DragableObject>(
        child("sc"), DragableObject::Options{.panelBounds = {0, 0, 500, 540},
                                             .useMask = true,
                                             .disableCallback = own(&GameMenuModern::placeThumb)});

    // Wraps an action so that the menu starts to slide shut before the action runs. Rules and
    // closeApp are added without it, so the menu stays open behind them.
    const auto closing = [this](auto action) {
        return own([this, action] {
            slide(false);
            action();
        });
    };
    if (withChat)
        addEntry("chat", "gameMenuModernChat", closing([this] { table_.openChat(); }));
    addEntry("search", "gameMenuModernSearchPlayer", closing([this] { openSearch(); }));
    addEntry("config", "txtConfig", closing([this] { openSettings(); }));
    if (table_.traits.playerColorsFelt)
        addEntry("customise", "customTableTitle", closing([this] { openCustomisation(); }));
    addEntry("rules", "gameMenuModernGameRules", own(&SitePages::openRules));
    if (QXMEUser::getInstance())
        addEntry("bug", "gameMenuModernBugReport", closing([this] { table_.guiLayer->add<BugReportScreen>(); }));
    addEntry("closeGame", "gameMenuModernCloseGame", closing([this] { table_.goBack(); }));
    addEntry("closeApp", "gameMenuModernCloseApp", own(&GameMenuModern::askToCloseApp));

    // Must follow the addEntry calls, since they give the list its height. The thumb takes the
    // share of the track that the track has of the list: a track of 500 with 1000 of rows gives
    // 250, while 400 of rows gives 625, which exceeds the track, and the thumb is hidden.
    const double track = child("bg").height();
    const double thumb = track * track / list_->_container->height();
    child("scroll").setHeight(thumb);
    child("scroll").setVisible(thumb <= track);
}

// Defined here because list_ deletes a DragableObject, which the header only declares.
GameMenuModern::~GameMenuModern() = default;

void GameMenuModern::addEntry(const char* icon, const char* labelKey, Callback<> action) {
    Clip& rows = *list_->_container;
    Clip& entry = rows.addChild(makeClip("MenuModernConfigList"));
    entry.setName(icon);
    // The new entry is already counted, hence the minus one: with rows 60 high, the third lands at
    // 120.
    entry.setY(entry.height() * (rows.numChildren() - 1));
    entry.child("icon").gotoAndStop(icon);
    entry.text("txt").setText(tr(labelKey));
    entry.onTap(own([action = std::move(action)] { action(); }));
}

void GameMenuModern::placeThumb() {
    const Rect track = child("bg").bounds();
    Clip& thumb = child("scroll");
    // The container moves up as the list scrolls, so its y is negated: -250 in a list of 1000
    // gives 0.25.
    const double scrolled = -list_->_container->y() / list_->_container->height();
    thumb.setY(std::max(track.y, std::min(track.y + scrolled * thumb.height(), track.bottom() - thumb.height())));
}

void GameMenuModern::openOrCloseMenu() {
    if (!animating_)
        slide(!open_);
    raise();
}

void GameMenuModern::slide(bool open) {
    // Stores the new state and leaves if nothing changes, so callers may ask for a state that
    // already holds.
    if (std::exchange(open_, open) == open)
        return;
    Clip& backdrop = child("overlay");
    // An entry or goBack can close the menu while it is still opening, so the running tweens must
    // not compete with the new ones.
    stopTweens(*this);
    stopTweens(backdrop);
    show();
    backdrop.show();
    // What an entry has just opened must not wait for the menu to fade.
    setTouchable(open);
    // Reads open_ when the fade ends. The fade outlasts the slide, so the menu is not hidden
    // before it has left.
    tween(backdrop, FADE).alpha(open ? 0.6 : 0).onEnd(own([this] { setVisible(open_); }));
    animating_ = true;
    tween(*this, SLIDE).x(CLOSED_X - (open ? child("bg").width() : 0)).onEnd(own([this] { animating_ = false; }));
}

void GameMenuModern::showLayer(std::shared_ptr<Clip> layer) {
    dismiss(layer_);
    layer_ = std::move(layer);
    table_.guiLayer->addChild(layer_);
}

void GameMenuModern::openSettings() {
    const auto settings = make<ConfigScreen>();
    settings->closed.connect(own([this] { dismiss(layer_); }));
    showLayer(settings);
    settings->setX(0);
}

void GameMenuModern::openSearch() {
    showLayer(make<SearchScreen>(true));
}

void GameMenuModern::openCustomisation() {
    showLayer(make<CustomGameOverlay>(table_));
}

void GameMenuModern::askToCloseApp() {
    showLayer(ConfirmOverlay::areYouSure(tr("areYouSureQuit"), own([] { Screen::exit(); })));
    layer_->setName("closeAppDialog");
}

bool GameMenuModern::goBack() {
    // A layer may have left the display by itself while layer_ still holds it, so the parent is
    // checked too.
    if (layer_ && layer_->parent()) {
        dismiss(layer_);
        return true;
    }
    if (BugReportScreen::closeCurrent())
        return true;
    // Read first, because slide overwrites open_.
    const bool wasOpen = open_;
    slide(false);
    return wasOpen;
}

void GameMenuModern::closeLayers() {
    // A form that belongs to another screen is left open.
    if (const auto form = BugReportScreen::currentInstance(); form && form->isInside(table_))
        BugReportScreen::closeCurrent();
}

} // namespace kelmora
