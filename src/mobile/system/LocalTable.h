#pragma once

#include "mobile/system/BotLevel.h"

#include <chrono>
#include <functional>
#include <string>

namespace kelmora {

class Value;

/// What every local engine needs of its table. Apart from the first two, the operations have the names and
/// arguments with which the server invokes them, so one table method serves online and practice play.
///
/// Each game extends this with its own operations. Inherit it virtually: the table base implements this part and
/// the game's table the rest.
class LocalTable {
public:
    virtual ~LocalTable() = default;

    /// Shows the level dialog. A choice calls back once; closing the dialog leaves the table instead.
    virtual void showLevelDialog(std::function<void(BotLevel)> onChosen) = 0;
    /// Appends a step to the table's timeline: it runs `delay` after everything queued so far.
    virtual void appendStep(std::chrono::milliseconds delay, std::function<void()> step) = 0;

    virtual void enterPlayer(const std::string& position, const std::string& nick, const std::string& avatar) = 0;
    virtual void setCurrentPlayer(const std::string& position) = 0;
    virtual void drawBotsButton() = 0;
    virtual void hideBotsButton() = 0;
    /// `text` is a message key, or else shown as it stands.
    virtual void errorMessage(const std::string& text) = 0;
    virtual void userMessage(const std::string& nick, const std::string& text, const std::string& position) = 0;
    virtual void endGame(const Value& gameInfo) = 0;
    virtual void iWon() = 0;
    virtual void iLost() = 0;
};

} // namespace kelmora
