/*
 * Shows the lounge's chat as a scrolling column of rows and decides whether the chat or the
 * history of balls lies on top. Player lines, wins and the results of a round each become a clip
 * that addRow() places under the last one, so the container's height is the position for the next
 * row. The panel stays in place below the history, and switching only shows or hides the history.
 * The table's switches pass through switchTo(), the player's taps through changeChat(), and
 * keptByPlayer_ settles which of them prevails.
 */
#include "mobile/bingo/ChatPanel.h"

#include "mobile/bingo/BingoSounds.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"
#include "platform/display/Stage.h"
#include "platform/display/Typing.h"

namespace kelmora::bingo {
namespace {

constexpr Rect WINDOW{0, 0, 222, 347};
constexpr double ROW_X = 5;
constexpr double ROW_GAP = 10;
constexpr int KEPT_ROWS = 200;
/// Each new row measures the others, so a flood of them must end within a round, too.
constexpr int MOST_ROWS = 600;
/// The height of a line's balloon beyond its text.
constexpr double NAME_ROOM = 28;
constexpr double WINNER_STEP = 50;
constexpr int MEDALS = 3;

} // namespace

ChatPanel::ChatPanel(BingoGameScreen& table)
    : BingoPart(table), panel_(table.obj("bingoChat")), history_(table.obj("historicBalls")),
      input_(panel_.text("chatInput")), list_(panel_.child("chatContainer"), {.panelBounds = WINDOW, .useMask = true}) {
    list_._container->setTouchable(false);
    list_._container->add<Box>(Rect{0, 0, 1, 1}); // makes the list's height count from its top
    panel_.child("clickChatSendHit").onTap(own(&ChatPanel::chatTextSend));
    panel_.child("openChatClick").onTap(own([this] { input_.focus(); }));
    input_.submitted.connect(own(&ChatPanel::chatTextSend));
    // The topmost object at the send button's centre tells whether something outside the game
    // screen covers the panel.
    unclaimedKey().connect(own([this](Key key) {
        const DisplayObject& top = PointerRouter::targetAt(panel_.child("clickChatSendHit").stageBounds().center());
        if (key == Key::Enter && top.isInside(*table_.gameScreen)) // and so not through a dialog
            chatTextSend();
    }));
    table.obj("historicChatClick").onTap(own(&ChatPanel::changeChat));
    // Leads to putOnTop(), which plays a sound, so game_.sounds must exist before the panel is
    // built.
    changeToChat();
}

void ChatPanel::send(const std::string& line) {
    game_.report("sendChatText", {line, QXMEUser::currentAlias() + ": "});
}

void ChatPanel::chatTextSend() {
    if (game_.tutorial || input_.text().empty())
        return;
    send(input_.text());
    input_.setText("");
    input_.focus();
}

// The row must have its text by now, since its height sizes the balloon and the scroll. Say the
// rows are 330 high and a row of 40 comes: it goes to y 340, the total becomes 380, and the list
// scrolls by 33, not by 50. Later rows scroll by their full height and gap.
void ChatPanel::addRow(const std::shared_ptr<Clip>& row) {
    Clip& rows = *list_._container;
    if (rows.numChildren() > MOST_ROWS)
        dropOldRows();
    row->setPosition(ROW_X, rows.height() + ROW_GAP);
    rows.addChild(row);
    if (const auto* line = row->find<TextField>("chatText")) {
        Clip& balloon = row->child("chatBG");
        balloon.resize(balloon.width(), line->height() + NAME_ROOM);
    }
    // The row that first overflows the window scrolls only by what does not fit.
    list_.scrollToBottom(std::min(row->height() + ROW_GAP, rows.height() - WINDOW.height));
}

void ChatPanel::addLine(const std::string& name, const std::string& line) {
    const auto row = make<VerbatimClip>("bingo_chat_text");
    row->text("chatName").setText(name);
    TextField& text = row->text("chatText");
    // Set before the text, so that the field grows with the line and addRow() measures its real
    // height.
    text.setAutoSize(true);
    text.setText(line);
    addRow(row);
}

void ChatPanel::setBingoToChat(const std::string& nick, int prize) {
    const auto row = make<VerbatimClip>("bingo_chat_bingo");
    row->text("chatName").setText(nick);
    row->text("bingoPrizeChat").setText(prize);
    addRow(row);
    pop(row->child("bingoChatBingoAnim"), 0);
}

// The title takes the first step, so three winners stand at 50, 100 and 150 on a background of
// 210. Places after the third show no medal.
void ChatPanel::setPositionText(const std::vector<Winner>& winners) {
    if (winners.empty())
        return;
    const auto block = make<VerbatimClip>("bingo_chat_results");
    block->text("title").setText(tr("bingoWinnners"));
    int place = 0;
    for (const Winner& winner : winners) {
        Clip& row = block->add<Clip>("bingo_position_winner");
        row.setY(++place * WINNER_STEP);
        row.child("positionMedal").gotoAndStop(place);
        row.child("positionMedal").setVisible(place <= MEDALS);
        row.text("psotionTextName").setText(winner.nick);
        row.text("positionPrize").setText(winner.prize);
    }
    Clip& background = block->child("bg");
    background.resize(background.width(), (place + 1) * WINNER_STEP + ROW_GAP);
    addRow(block);
}

// At 601 children, the box and 600 rows, the 400 oldest rows go and 200 stay.
void ChatPanel::dropOldRows() {
    constexpr int first = 1; // after the box that marks the top
    if (const int old = list_._container->numChildren() - first - KEPT_ROWS; old > 0)
        list_.dropRows(first, old);
}

// A skipped switch leaves isChat_ alone too, so it still tells what the table last put on top.
void ChatPanel::switchTo(bool chat) {
    if (keptByPlayer_)
        return;
    isChat_ = chat;
    putOnTop(chat);
}

// With the history up during a round, the first tap brings the chat and sets keptByPlayer_; the
// next one brings the history back and clears it. While the table itself has the chat up, a tap
// shows the history but keeps nothing, so the table's next switch still counts.
void ChatPanel::changeChat() {
    keptByPlayer_ = !isChat_ && !keptByPlayer_;
    putOnTop(history_.visible());
}

void ChatPanel::putOnTop(bool chat) {
    game_.sounds->playSound(Cue::TrocaChatHist);
    history_.setVisible(!chat);
}

} // namespace kelmora::bingo
