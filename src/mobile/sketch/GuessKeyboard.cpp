/*
 * Builds a guess of capitals A to Z from two sources, the keys on the screen and the device's own,
 * which both end in typeLetter(), backspace() and send(). The text field itself holds the guess,
 * and changes to it go through setGuess(), which moves the caret along. Device keys count only
 * while takesDeviceKeys() finds that the keyboard could be touched. send() hands the guess to the
 * table and empties the field.
 */
#include "mobile/sketch/GuessKeyboard.h"

#include "mobile/graphics/component/Chat.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/display/Stage.h"
#include "platform/display/Typing.h"

namespace kelmora::sketch {

namespace {

constexpr std::size_t MAX_GUESS = 10;
constexpr Seconds HOLD_TO_CLEAR = 1s;
constexpr auto KEY_VIBRATION = 20ms;
constexpr auto CLEAR_VIBRATION = 200ms;

// The second tween waits out the first: down to 0.5 in 0.1 s, then back to 1 by 0.2 s.
void showPress(DisplayObject& key) {
    tween(key, 0.1s).alpha(0.5);
    tween(key, 0.1s).alpha(1).delay(0.1s);
}

} // namespace

// X, Y and Z have an "l" before their name: 'W' is "keyboard.letters.W", but 'X' is
// "keyboard.letters.lX".
Clip& GuessKeyboard::letterKey(char letter) const {
    return table_.obj(std::string("keyboard.letters.") + (letter >= 'X' ? "l" : "") + letter);
}

void GuessKeyboard::setUp() {
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
        letterKey(letter).text("letter").setText(std::string(1, letter));
        letterKey(letter).onPress(own([this, letter] { typeLetter(letter); }));
    }
    table_.obj("keyboard.enter").onPress(own(&GuessKeyboard::send));

    Clip& erase = table_.obj("keyboard.backspace");
    erase.onPress(own(&GuessKeyboard::backspace));
    // Both are needed, or a finger lifted beside the key would leave the timer running and clear
    // the guess.
    for (const Pointer lifted : {Pointer::Release, Pointer::ReleaseOutside})
        erase.on(lifted, own([this] { backspaceHeld_.stop(); }));

    unclaimedTyping().connect(own(&GuessKeyboard::onTyped));
    unclaimedKey().connect(own(&GuessKeyboard::onDeviceKey));
    keyReleased().connect(own([this](Key key) {
        if (key == Key::Backspace)
            backspaceHeld_.stop();
    }));
    setGuess("");
}

void GuessKeyboard::setVisible(bool visible) {
    for (const char* name : {"keyboard", "chatText.inputText", "chatText.inputBg", "chatText.carret"})
        table_.obj<DisplayObject>(name).setVisible(visible);
}

bool GuessKeyboard::takesDeviceKeys() const {
    if (!field().showing() || Stage::getInstance().focus())
        return false;
    // They press the keys on the screen, so not through a dialog or the chat; but one that closes is no longer there.
    const DisplayObject& top = PointerRouter::targetAt(table_.obj("keyboard.enter").stageBounds().center());
    const Chat* chat = table_.chat();
    return top.isInside(table_.obj("keyboard")) || (chat && !chat->open && top.isInside(*chat));
}

void GuessKeyboard::onTyped(std::string_view text) {
    if (!takesDeviceKeys())
        return;
    // Accents come off and other signs are dropped, so "é-2" types a single E.
    const std::string plain = QXStringUtils::removeAccents(QXStringUtils::toLowerCase(text));
    for (const char letter : QXStringUtils::toUpperCase(plain))
        if (letter >= 'A' && letter <= 'Z')
            typeLetter(letter);
}

void GuessKeyboard::onDeviceKey(Key key) {
    if (key == Key::Backspace && takesDeviceKeys())
        backspace();
    else if (key == Key::Enter && takesDeviceKeys())
        send();
}

void GuessKeyboard::setGuess(std::string guess) {
    field().setText(std::move(guess));
    // The width is that of the text just set, so this line must come second.
    table_.obj("chatText.carret").setX(field().x() + 2 + field().textWidth());
}

void GuessKeyboard::typeLetter(char letter) {
    if (field().text().size() >= MAX_GUESS)
        return;
    setGuess(field().text() + letter);
    showPress(letterKey(letter));
    Screen::vibrate(KEY_VIBRATION);
}

void GuessKeyboard::backspace() {
    // A device's key repeats while it is held.
    if (!backspaceHeld_.running())
        backspaceHeld_.startOnce(HOLD_TO_CLEAR, own(&GuessKeyboard::clear));
    showPress(table_.obj("keyboard.backspace"));
    const std::string guess = field().text();
    // An empty guess must not reach the substr() below, where size() - 1 would wrap round. The
    // last letter goes by clear() as well, with its longer vibration.
    if (guess.size() <= 1)
        return clear();
    setGuess(guess.substr(0, guess.size() - 1));
    Screen::vibrate(KEY_VIBRATION);
}

void GuessKeyboard::clear() {
    setGuess("");
    Screen::vibrate(CLEAR_VIBRATION);
}

void GuessKeyboard::send() {
    if (field().text().empty())
        return;
    table_.propagateMethod("onUserMessage", {field().text()});
    setGuess("");
    SoundMananger::playSound("ClickSound");
    showPress(table_.obj("keyboard.enter"));
    Screen::vibrate(KEY_VIBRATION);
}

} // namespace kelmora::sketch
