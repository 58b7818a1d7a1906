/*
 * Shows one conversation: a contact panel, bubbles in a scrolling list, and an input line. Every
 * message becomes a bubble through addBubble, which keeps it in bubbles_ and moves offsetY_ on;
 * while scrolling, showNearby leaves in the list only those around the visible part and the last
 * one. A text goes to the server through send, and only the answer stores it and, through onSent,
 * shows it. Presence and received messages come by static methods that look through the open
 * conversations.
 */
#include "mobile/graphics/social/friends/MessageScreen.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/ChatDynamicTextBox.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/screen/OpenScreens.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/social/SocialLook.h"
#include "mobile/graphics/social/Tindrel.h"
#include "mobile/graphics/social/friends/FriendListScreen.h"
#include "mobile/graphics/social/players/PlayerData.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/ScrollPane.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr double BUBBLE_MARGIN = 16;
constexpr double PORTRAIT_BUBBLE_WIDTH = 398;
constexpr double LANDSCAPE_BUBBLE_WIDTH = 350;
constexpr double KEYBOARD_LIFT = 400;
/// The end of the year 9999.
constexpr double LAST_MOMENT = 253402300799000;

double clockTime() {
    return static_cast<double>(Scheduler::getInstance().wallClock());
}

} // namespace

// The peer has been moved from by then, so the history is built from nick, which has to be
// declared before history_.
MessageScreen::MessageScreen(std::string peer) : nick(std::move(peer)), history_(nick), offsetY_(BUBBLE_MARGIN) {}

std::string MessageScreen::formatTime(double milliseconds) {
    // Written as a negation so that not-a-number is refused too; the limit also keeps the rounding
    // below within range.
    if (!(std::abs(milliseconds) <= LAST_MOMENT))
        return {};
    const std::int64_t moment = std::llround(milliseconds);
    const LocalTime then = toLocalTime(moment);
    const LocalTime now = toLocalTime(Scheduler::getInstance().wallClock());
    // The calendar day decides, not the age: at 00:01 a message from 23:59 already shows its date.
    const bool today = then.year == now.year && then.month == now.month && then.day == now.day;
    return kelmora::formatTime(moment, today ? "HH:mm" : "d MMM", ResourceBundle::currentLocale);
}

void MessageScreen::init() {
    Screen::init();
    // A conversation that is shown again keeps its layout, and its bubbles are not made twice.
    if (background)
        return;
    listenAs("MessageScreen");
    Clip& layout = setBackground(lobbyLook::makeLayout("MessageScreenHoriz"));
    list_ = ref(socialLook::addList(layout));
    list_->scrolled.connect(own(&MessageScreen::showNearby));
    wireContact();
    wireInput();
    initBackground();
    checkNotificationOnOpenMsg();
    lobbyLook::addProfileHeader(layout, "profile", "profile2");

    shared->propagateMethodCallback(PlayerData::REQUEST, own(&MessageScreen::onPlayerData), nick);
    // Each bubble is taken out again once it has been measured and placed, so a long history does
    // not fill the list; showNearby puts back those that are needed.
    for (const PrivateMessage& message : history_.messages())
        addBubble(message.text, message.mine, formatTime(message.time)).removeFromParent();
    scrollToEnd();
}

void MessageScreen::reinit() {
    if (lastOri == isLandscape())
        return init();
    // Whatever opened the conversation was built for the other orientation too.
    close(false);
    if (activeAs<FriendListScreen>() || activeAs<UserInteractionScreen>())
        getActiveScreen().close(false);
    // In landscape the conversation opens again beside the new list; in portrait the user gets the
    // list alone.
    auto& friends = getActiveScreen().push<FriendListScreen>();
    if (isLandscape())
        friends.selectFriend(nick);
}

void MessageScreen::goBack() {
    auto* friends = dynamic_cast<FriendListScreen*>(parentScreen());
    // List and conversation are on show together here, so both are left at once.
    if (isLandscape() && friends)
        friends->goBack();
    else
        Screen::goBack();
}

void MessageScreen::registerCalls(CallTable& calls) {
    Screen::registerCalls(calls);
    calls.add("onPrivateMessage",
              [](const std::string& user, const std::string& msg, double time) { onPrivateMessage(user, msg, time); });
    calls.add("onUserOnline", [](const std::string& user) { onPresence(user, true); });
    calls.add("onUserOffline", [](const std::string& user) { onPresence(user, false); });
    calls.add("onConfirmFriendAdd", [](const std::string& user) { Tindrel::onConfirmFriendAdd(user); });
    calls.ignore({"onTypingMessage", "onChangeMyStatus"});
}

// The contact panel

void MessageScreen::wireContact() {
    Clip& contact = background->child("contact");
    contact.setVisible(!nick.empty());
    socialLook::showName(contact.text("nick"), nick);
    wireAction("addUser", "addFriend", "friendAdded");
    wireAction("blockUser", "blockUser", "userBlocked");
    contact.child("interaction.trash").onTap(own(&MessageScreen::askToClear));
    if (isLandscape())
        return;
    QXMEUser::getUserAvatar(nick, contact.child("avatar.image"));
    contact.child("avatar").onTap(own(&MessageScreen::openPlayerCard));
}

void MessageScreen::wireAction(const char* button, const char* method, const char* done) {
    Clip& panel = background->child("contact.interaction");
    Clip& control = panel.child(button);
    // In portrait a confirmed action hides the whole panel; in landscape only its button goes.
    const Reply confirm = own([this, &panel, &control, done] {
        showOverlay(tr(done, nick));
        (isLandscape() ? control : panel).hide();
    });
    control.onTap(own([this, method, confirm] { askServerOnce(method, {nick}, confirm); }));
}

void MessageScreen::onPlayerData(const Value& reply) {
    const auto player = PlayerData::from(reply);
    if (!player)
        return;
    Clip& panel = background->child("contact.interaction");
    panel.show();
    panel.child("addUser").setVisible(!player->isFriend);
    // In portrait the buttons fit the relation: a stranger can be added or blocked, while a
    // friend's messages can be cleared.
    if (!isLandscape()) {
        panel.child("blockUser").setVisible(!player->isFriend);
        panel.child("trash").setVisible(player->isFriend);
    }
}

void MessageScreen::onPresence(const std::string& user, bool online) {
    for (const MessageScreen* conversation : openScreens<MessageScreen>())
        if (Clip* status = conversation->background->find("contact.status"); status && conversation->nick == user)
            status->gotoAndStop(online ? "online" : "offline");
}

void MessageScreen::openPlayerCard() {
    // When the player's card lies underneath, closing is enough to bring it back; otherwise a new
    // card takes the conversation's place.
    if (dynamic_cast<UserInteractionScreen*>(parentScreen()))
        close();
    else
        switchTo(make<UserInteractionScreen>(nick));
}

// The messages

void MessageScreen::checkNotificationOnOpenMsg() {
    Tindrel::removeNotifications(nick);
    if (ScreenHeader* header = currentHeader())
        header->checkifIsLogedin();
}

void MessageScreen::sendMsg(const std::string& msg, bool mine, const std::string& time) {
    addBubble(msg, mine, time);
    scrollToEnd();
}

Clip& MessageScreen::addBubble(const std::string& msg, bool mine, const std::string& time) {
    auto& bubble = list_->content().add<ChatDynamicTextBox>(msg, mine, time, list_->width() - 2 * BUBBLE_MARGIN,
                                                            *lastOri ? LANDSCAPE_BUBBLE_WIDTH : PORTRAIT_BUBBLE_WIDTH);
    bubble.fit();
    bubble.moveBy(BUBBLE_MARGIN, offsetY_);
    offsetY_ += bubble.advance();
    bubbles_.push_back({ref(bubble), bubble.bounds().bottom()});
    return bubble;
}

void MessageScreen::showNearby() {
    const double height = list_->height();
    const double top = list_->scrollPosition();
    if (bubbles_.empty() || (top >= shownFrom_ && top + height <= shownTo_))
        return;
    // One height is filled above and below the view: with a height of 600 and a position of 1200
    // the range is 600 to 2400, and nothing is exchanged until the position leaves 600 to 1800.
    shownFrom_ = top - height;
    shownTo_ = top + 2 * height;
    Clip& content = list_->content();
    content.removeChildren();
    // The bubbles run downwards, so a binary search finds the first that reaches into the range.
    const auto first =
        std::ranges::partition_point(bubbles_, [this](const Bubble& one) { return one.bottom < shownFrom_; });
    for (auto one = first; one != bubbles_.end() && one->box->y() < shownTo_; ++one)
        content.addChild(one->box);
    // It gives the list its length.
    content.addChild(bubbles_.back().box);
}

void MessageScreen::scrollToEnd() {
    // The last bubble may have been taken out, and without it the list would be too short to
    // scroll to its end.
    if (!bubbles_.empty())
        list_->content().addChild(bubbles_.back().box);
    list_->scrollTo(offsetY_ + BUBBLE_MARGIN - list_->height());
}

void MessageScreen::onPrivateMessage(const std::string& user, const std::string& msg, double time) {
    for (MessageScreen* conversation : openScreens<MessageScreen>()) {
        if (conversation->nick != user)
            continue;
        conversation->sendMsg(msg, false, formatTime(time));
        // `Tindrel` stores the messages of a conversation that is covered.
        if (conversation == &getActiveScreen())
            conversation->history_.append({msg, false, clockTime()});
    }
}

void MessageScreen::askToClear() {
    const auto clear = [this] {
        history_.clear();
        bubbles_.clear();
        list_->content().removeChildren();
        list_->scrollTo(0);
        offsetY_ = BUBBLE_MARGIN;
        // Lets the row in FriendListScreen drop its last message.
        historyChanged.emit();
    };
    showOptionDialog(tr("doYouWantToClearMessages", nick), {tr("no")}, {tr("yes"), own(clear)}, true);
}

// The input line

void MessageScreen::wireInput() {
    Clip& input = background->child("input");
    TextField& field = input.text("textToSend");
    input.setVisible(!nick.empty());
    input.child("textArea").onTap(own([&field] { field.focus(); }));
    input.child("send").setKeepsFocus(true);
    input.child("send").onTap(own(&MessageScreen::send));
    watchKeyboard(field);
    field.submitted.connect(own(&MessageScreen::send));
}

void MessageScreen::send() {
    TextField& field = background->text("input.textToSend");
    stage().endLine(field);
    onKeyboardDeactivate();
    // It stays until the server has answered, and the next message is typed over it.
    field.selectAll();
    const std::string text = QXStringUtils::trim(field.text());
    // Emptiness is tested first, so an empty text does not replace unanswered_. The same text is
    // not sent again while its answer is pending, so a double tap sends it once; a different text
    // takes its place and goes out.
    if (text.empty() || std::exchange(unanswered_, text) == text)
        return;
    forgetUnanswered_.cancel();
    // Serves both a failed request and the end of the wait. The copy of the text lets onUnanswered
    // tell whether it still matters.
    const Callback<> giveUp = own([this, text] { onUnanswered(text); });
    forgetUnanswered_ = after(LONGEST_WAIT, giveUp);
    // What the server has taken is stored even if the conversation has closed by then.
    const Callback<const std::string&, double> show = own(&MessageScreen::onSent);
    // Belongs to the app and copies history_, because the screen may be gone when the answer
    // comes; the callback that shows the bubble belongs to the screen.
    const auto store = [history = history_, text, show] {
        const double time = clockTime();
        history.append({text, true, time});
        show(text, time);
    };
    askServer("sendTindrelMessage", {nick, text, clockTime()}, appOwner().own(store), giveUp);
}

void MessageScreen::onUnanswered(const std::string& text) {
    // A newer message may be waiting by now, which the failure of an older one must not release.
    if (unanswered_ != text)
        return;
    unanswered_.clear();
    // The next key must not replace a text that is to be sent again.
    if (TextField& field = background->text("input.textToSend"); QXStringUtils::trim(field.text()) == text)
        field.selectRange(field.selectionActiveIndex(), field.selectionActiveIndex());
}

void MessageScreen::onSent(const std::string& text, double time) {
    // If hi is answered while bye is waiting, hi gets its bubble, but bye stays marked as
    // unanswered and keeps its place in the field.
    if (unanswered_ == text)
        unanswered_.clear();
    sendMsg(text, true, formatTime(time));
    // The user may be typing the next message already.
    if (TextField& field = background->text("input.textToSend"); QXStringUtils::trim(field.text()) == text)
        field.setText("");
    historyChanged.emit();
}

void MessageScreen::onKeyboardActivate() {
    if (isLandscape())
        return;
    keyboardActive = true;
    liftInput(KEYBOARD_LIFT);
}

void MessageScreen::onKeyboardDeactivate() {
    Screen::onKeyboardDeactivate();
    liftInput(0);
}

// The list shrinks by as much as the input rises: a view 700 high that ends at 800 leaves, with a
// lift of 400, a list of 300 and the input at 400. A lift of zero restores both.
void MessageScreen::liftInput(double lift) {
    const Rect view = background->child("view").bounds();
    background->child("input").setY(view.bottom() - lift);
    list_->setViewport({view.width, view.height - lift});
    // The end position depends on the list's height, so it is set anew.
    scrollToEnd();
}

} // namespace kelmora
