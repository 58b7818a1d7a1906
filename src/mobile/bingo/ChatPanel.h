#pragma once

#include "mobile/bingo/BingoPart.h"
#include "mobile/graphics/component/DragableObject.h"

namespace kelmora::bingo {

struct Winner {
    std::string nick;
    int prize = 0;
    bool vip = false;
};

/// The lounge's chat, which shares its place with the board of called balls.
class ChatPanel : public BingoPart {
public:
    explicit ChatPanel(BingoGameScreen& table);

    void send(const std::string& line);
    void addLine(const std::string& name, const std::string& line);
    void setBingoToChat(const std::string& nick, int prize);
    void setPositionText(const std::vector<Winner>& winners);
    /// A lounge stays open for days.
    void dropOldRows();

    /// The table's own switches. They are skipped while the player keeps the chat up during a round.
    void changeToChat() { switchTo(true); }
    void changeToHistoric() { switchTo(false); }

private:
    void chatTextSend();
    void addRow(const std::shared_ptr<Clip>& row);
    void switchTo(bool chat);
    void changeChat();
    void putOnTop(bool chat);

    Clip& panel_;
    Clip& history_;
    TextField& input_;
    DragableObject list_;
    /// What the table put on top last.
    bool isChat_ = true;
    bool keptByPlayer_ = false;
};

} // namespace kelmora::bingo
