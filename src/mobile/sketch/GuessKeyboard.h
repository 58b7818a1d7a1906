#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "platform/time/Timer.h"

namespace kelmora::sketch {

/// The on-screen keyboard and the guess that is typed on it, or on the device's keys: up to ten capitals.
class GuessKeyboard : public TablePart {
public:
    explicit GuessKeyboard(GameScreen& table) : TablePart(table) {}

    void setUp();
    void setVisible(bool visible);

private:
    TextField& field() const { return table_.obj<TextField>("chatText.inputText"); }
    Clip& letterKey(char letter) const;
    bool takesDeviceKeys() const;
    void setGuess(std::string guess);

    void onTyped(std::string_view text);
    void onDeviceKey(Key key);
    void typeLetter(char letter);
    void backspace();
    void clear();
    void send();

    Timer backspaceHeld_;
};

} // namespace kelmora::sketch
