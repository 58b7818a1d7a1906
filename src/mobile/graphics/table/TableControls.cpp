/*
 * Lays the menu, the chat and the time bank over the table, and manages its questions and busy
 * icon. draw() has to run once the table's layers exist, since it adds to them and reads the place
 * of the time bank from them. Questions and the busy icon are made on demand and kept in members,
 * which also tell whether one is showing.
 */
#include "mobile/graphics/table/TableControls.h"

#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/component/ConfirmOverlay.h"
#include "mobile/graphics/component/TakeOff.h"
#include "mobile/graphics/table/GameMenuModern.h"
#include "mobile/graphics/table/TimeBank.h"
#include "platform/display/Stage.h"

namespace kelmora {

namespace {

/// Where a swipe opens the chat, on a stage of 960 x 640. It lies at the right edge of every other too.
constexpr Rect SWIPE_AREA{860, 0, 100, 500};
/// Of the blank margin in the menu icon's art.
constexpr double MENU_OVERHANG = 10;
/// For an answer that comes sooner, as an engine's does, the busy icon would only flash.
constexpr Seconds BUSY_ICON_DELAY = 50ms;

} // namespace

// The time bank is made here and not in draw(), so timeBank() is valid from the start.
TableControls::TableControls(GameScreen& table) : TablePart(table), timeBank_(make<TimeBank>()) {}

void TableControls::draw(bool withChatIcon) {
    Clip& layer = *table_.guiLayer;
    if (auto* legacyMenu = table_.getObj("menu"))
        legacyMenu->hide();

    const double left =
        addIcon("MenuIcon", Layout::WIDE_SIDE + MENU_OVERHANG, own([this] { table_.menuModern->openOrCloseMenu(); }));
    if (withChatIcon)
        addIcon("ChatIcon", left, table_.own(&GameScreen::openChat));
    layer.addChild(timeBank_).placeLike(table_.obj("time_bank_place"));

    // Swipes are listened for only when there is a chat, so onSwipe can use it unchecked.
    if (Chat* panel = table_.chat()) {
        panel->parentScreen = &table_;
        layer.addChild(*panel);
        table_.gameScreen->on(Pointer::Swipe, own(&TableControls::onSwipe));
    }
    // Added last, so that the menu lies above the icons and the chat.
    table_.menuModern = make<GameMenuModern>(table_, withChatIcon);
    layer.addChild(table_.menuModern);
}

double TableControls::addIcon(const char* symbol, double right, PointerListener onTap) {
    Clip& icon = table_.guiLayer->addChild(makeClip(symbol));
    icon.setName(symbol);
    // Lines up the right edge of the art, not its origin. For a right edge of 970 and art from 0
    // to 80, the icon stands at 890, which is also returned as the right edge for the next one.
    icon.setPosition(right - icon.localBounds().right(), 15);
    icon.onTap(std::move(onTap));
    return icon.bounds().x;
}

void TableControls::onSwipe(PointerEvent& swipe) {
    const Stage& stage = Layout::stage();
    // Brings the point to the scale of SWIPE_AREA: with a long side of 960, x 1800 on a stage 1920
    // wide becomes 900, which is inside.
    const Point start{swipe.position.x * Layout::LONG_SIDE / stage.stageWidth(),
                      swipe.position.y * Layout::SHORT_SIDE / stage.stageHeight()};
    if (swipe.dragged || !SWIPE_AREA.contains(start))
        return;
    if (swipe.delta.x > 0)
        table_.chat()->closeChat();
    else if (swipe.delta.x < 0 && table_.traits.swipeOpensChat)
        table_.chat()->openChat();
}

void TableControls::ask(const std::string& question, Dialogs::Button left, Dialogs::Button right) {
    // One question at a time: a new one is dropped while another stands.
    if (question_ && question_->parent())
        return;
    // Copied first, as the next statement moves the button away.
    onDeclined_ = left.onTap;
    question_ = make<ConfirmOverlay>(question, std::move(left), std::move(right));
    table_.guiLayer->addChild(question_).setName("drawDialog");
}

bool TableControls::declineQuestion() {
    if (!takeOff(question_))
        return false;
    // The listener gets a blank event here, so it must not depend on what was tapped.
    PointerEvent answer;
    onDeclined_(answer);
    return true;
}

void TableControls::showInSharedSlot(std::shared_ptr<Clip> dialog) {
    Dialogs::co = std::move(dialog);
    table_.guiLayer->addChild(Dialogs::co).setName("confirmation");
}

void TableControls::showBusyIcon(Point stagePoint) {
    if (!busyIcon_) {
        busyIcon_ = makeClip("LoadingAction");
        busyIcon_->setTouchable(false);
        busyIcon_->hide();
        // The icon owns this call, so hiding it within the delay also cancels its appearance.
        after(BUSY_ICON_DELAY, busyIcon_->own([icon = busyIcon_.get()] { icon->show(); }));
    }
    // Above both layers, in the table's own coordinates, which are the stage's.
    table_.addChild(busyIcon_).setPosition(stagePoint);
    Layout::scaleWide(*busyIcon_);
    busyIcon_->gotoAndPlay(1);
}

} // namespace kelmora
