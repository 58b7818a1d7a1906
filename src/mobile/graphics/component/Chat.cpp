/*
 * Runs a chat panel that slides in from the side, sends what the user types and shows the lines
 * that arrive. Being added to the stage triggers `init`, which wires the controls and builds the
 * scroll area; bubbles asked for earlier wait in a queue and are replayed then. A typed line
 * leaves through the active screen and adds no bubble by itself; `appendMsg` does that. Two
 * statics remember, across panels, whether the soft keyboard is up and which panel it lifted.
 */
#include "mobile/graphics/component/Chat.h"

#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/ChatDynamicTextBox.h"
#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/component/FlagraScreen.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageBands.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/Stage.h"

#include <utility>

namespace kelmora {
namespace {

const SymbolClass<Chat> chatSymbol{"Chat"};

constexpr Seconds SLIDE_TIME = 0.4s;
constexpr Seconds DIM_TIME = 0.5s;
constexpr Seconds LIFT_DELAY = 0.4s;
constexpr Seconds LIFT_TIME = 0.2s;
constexpr double DIM_ALPHA = 0.6;
constexpr double LANDSCAPE_LIFT = 370;
constexpr double BUBBLE_AREA_WIDTH = 392;
constexpr double MAX_TEXT_WIDTH = 300;
/// Each new line and each frame of its way into view measure all bubbles. From twice as many on, the oldest go.
constexpr int KEPT_BUBBLES = 300;

} // namespace

Chat::Chat() : Clip("Chat") {}

Chat::~Chat() = default;

void Chat::setUp() {
    addedToStage.connect(own(&Chat::init));
}

// Adding the panel to the stage again may bring it here again, and `scroll_` then shows that the
// work is done. `closedAt_` is read after the frame is chosen; later slides and lifts are measured
// from it.
void Chat::init() {
    if (scroll_)
        return;
    const int frame = Layout::isLandscapeAndNotInGame() && !atTable() ? 2 : 1;
    gotoAndStop(frame);
    closedAt_ = position();
    wireControls();

    Clip& area = child("sc");
    area.gotoAndStop(frame);
    const Rect window = area.child("sc").bounds();
    area.setMask(window.grown(10));
    bubbleOffset_ = window.y;
    scroll_ = std::make_unique<DragableObject>(area, DragableObject::Options{.panelBounds = {0, 0, 0, window.height}});
    // `scroll_` must exist by now, or `appendBubble` would queue these lines again.
    for (const auto& append : std::exchange(earlyBubbles_, {}))
        append();
}

void Chat::wireControls() {
    child("bottom.sendButton").setVisible(!DeviceID::isIOS());
    child("bottom.sendButton").setKeepsFocus(true);
    child("bottom.sendButton").onPress(own(&Chat::sendMsg));
    text("bottom.chatInput").submitted.connect(own(&Chat::sendMsg));
    child("top.closeButton").onPress(own([this] { closeChat(); }));
    child("top.flagra").onPress(own([this] { StageBands::show(*make<FlagraScreen>(transcript_)); }));
    child("overlayBG").onTap(own([this] { closeChat(); }));
    // A swipe to the right closes and one to the left opens. Both calls do nothing if the panel is
    // already in that state.
    on(Pointer::Swipe, own([this](PointerEvent& swipe) {
           if (swipe.delta.x > 0)
               closeChat();
           else if (swipe.delta.x < 0)
               openChat();
       }));
    Layout::stage().softKeyboardShown.connect(own(&Chat::onSoftKeyboard));
}

// A panel without a parent screen counts as not at a table.
bool Chat::atTable() const {
    return parentScreen && parentScreen->isTable();
}

void Chat::sendMsg() {
    TextField& input = text("bottom.chatInput");
    const std::string line = QXStringUtils::trim(input.text());
    // The input is emptied even if it held just blanks, but nothing is sent then.
    input.setText("");
    if (line.empty())
        return;
    ScreenStack::getActiveScreen().propagateMethod(msgMethod, {line});
    SoundMananger::playSound("ClickSound");
    Layout::stage().endLine(input);
    resetChat();
}

void Chat::appendMsg(const std::string& user, const std::string& msg) {
    // Recorded at once, even if the bubble still has to wait for `init`. System lines are not
    // recorded.
    transcript_.add(user, msg, user == QXMEUser::currentAlias());
    appendBubble(user, msg, false);
}

void Chat::appendSystemMsg(const std::string& text) {
    appendBubble(tr("system"), text, true);
}

void Chat::appendBubble(const std::string& nick, const std::string& msg, bool system) {
    if (!scroll_)
        return earlyBubbles_.push_back([=, this] { appendBubble(nick, msg, system); });
    // At 600 bubbles the first 300 go together, so the next removal is 300 lines away.
    // `bubbleOffset_` moves back by what `dropRows` returns, so that the new bubble follows the
    // last one kept.
    if (scroll_->_container->numChildren() >= 2 * KEPT_BUBBLES)
        bubbleOffset_ -= scroll_->dropRows(0, KEPT_BUBBLES);
    const std::string time = formatTime(Scheduler::getInstance().wallClock(), "HH:mm", ResourceBundle::BASE_LOCALE);
    auto& bubble = scroll_->_container->add<ChatDynamicTextBox>(msg, nick == QXMEUser::currentAlias(), time,
                                                                BUBBLE_AREA_WIDTH, MAX_TEXT_WIDTH, nick, system);
    // Comes after the bubble has its parent, which it needs for measuring, and before `advance`,
    // which needs the fitted height.
    bubble.fit();
    bubble.setY(bubbleOffset_);
    bubbleOffset_ += bubble.advance();
    // The line that first fills the window scrolls only as far as it sticks out.
    scroll_->scrollToBottom(std::min(bubble.advance(), scroll_->_container->height() - scroll_->panelBounds.height));
}

void Chat::openChat() {
    if (std::exchange(open, true))
        return;
    show();
    popUp();
    // A close that is still fading would otherwise end by hiding the layer and the panel that was
    // just opened.
    stopTweens(child("overlayBG"));
    tween(*this, SLIDE_TIME).x(closedAt_.x - child("bg").width());
    SoundMananger::playSound("ChatSound");
    // The dim layer also keeps touches from the table behind it.
    if (atTable()) {
        child("overlayBG").show();
        tween(child("overlayBG"), DIM_TIME).alpha(DIM_ALPHA);
    }
    text("bottom.chatInput").focus();
}

// `onAnimEnd` runs after the 0.4 s slide, before the 0.5 s fade ends and hides the panel. If the
// panel is not open, `onAnimEnd` is not called.
void Chat::closeChat(Callback<> onAnimEnd) {
    if (!std::exchange(open, false))
        return;
    if (text("bottom.chatInput").hasFocus())
        Layout::stage().setFocus(nullptr);
    tween(*this, SLIDE_TIME).x(closedAt_.x).onEnd(std::move(onAnimEnd));
    // Runs away from a table too, where the layer was not shown, because the end of this fade is
    // what hides the panel.
    tween(child("overlayBG"), DIM_TIME).alpha(0).onEnd(own([this] {
        child("overlayBG").hide();
        hide();
    }));
    SoundMananger::playSound("ChatSound");
    closed.emit();
}

// True tells the caller that there was an open panel to close.
bool Chat::goBack() {
    const bool wasOpen = open;
    closeChat();
    return wasOpen;
}

// The event comes from the stage, so a panel whose input lacks the focus ignores a keyboard that
// appears. The target is counted from `closedAt_.y`, so a repeated event does not lift twice: from
// 0 with a lift of 370 it is -370 both times.
void Chat::onSoftKeyboard(bool shown) {
    if (!shown)
        return resetChat();
    if (!text("bottom.chatInput").hasFocus())
        return;
    KEYBOARD_ACTIVE = true;
    // In bingo the panel stays where it is and is not put into `chatMC`, so `resetChat` has no
    // panel to lower.
    if (QXStringUtils::toUpperCase(GameType::getCurrentGame()) == GameType::BINGO)
        return;
    chatMC = ref(*this);
    const double lift = Layout::isLandscape() ? LANDSCAPE_LIFT : ScreenStack::getActiveScreen().chatLift();
    lift_ = tween(*this, LIFT_TIME).delay(LIFT_DELAY).y(closedAt_.y - lift);
}

// Works on the panel in `chatMC`, whoever calls; the weak pointer ends the call if that panel is
// gone. Both statics are cleared before the focus is dropped, so a keyboard event that follows
// from it finds nothing left to do.
void Chat::resetChat() {
    const auto lifted = chatMC.lock();
    if (!KEYBOARD_ACTIVE || !lifted)
        return;
    KEYBOARD_ACTIVE = false;
    chatMC.reset();
    // The lift may still be waiting out its 0.4 s delay and would raise the panel after it was
    // lowered.
    lifted->lift_.stop();
    tween(*lifted, LIFT_TIME).y(lifted->closedAt_.y);
    Layout::stage().setFocus(nullptr);
}

} // namespace kelmora
