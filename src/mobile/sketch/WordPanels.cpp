/*
 * Offers three words, reports the choice or a pass, spreads letters over the slots and runs the
 * time bar. Both answers close the dialog first, which stops the countdown, so a pass cannot
 * follow a choice. The bar runs from wherever it stands, so reset has to come before startTime for
 * a full run.
 */
#include "mobile/sketch/WordPanels.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::sketch {

namespace {

using namespace QXStringUtils;

constexpr int SECONDS_TO_CHOOSE = 30;
constexpr int TIP_SLOTS = 10;
constexpr Seconds DRAWING_TIME = 120s;
constexpr Seconds HURRY_AFTER = 105s;
constexpr double BAR_START_X = -498;
constexpr Color CALM = 0x00FF33;
constexpr Color HURRY = 0xFF0033;

std::string wordButton(int difficulty) {
    return "word" + std::to_string(difficulty + 1);
}

} // namespace

void WordPanels::setUp() {
    // The handlers keep the index and not the word, so they are attached once and serve each later
    // offer.
    for (int i = 0; i < std::ssize(words_); ++i)
        dialog().child(wordButton(i)).onPress(own([this, i] { choose(i); }));
    dialog().child("pass").onPress(own(&WordPanels::pass));
    reset();
}

void WordPanels::reset() {
    closeDialog();
    showTip("");
    // Stopped before the bar is moved, or a running tween would carry it off again.
    stopTime();
    bar().setX(BAR_START_X);
}

void WordPanels::offerWords(std::array<std::string, 3> words) {
    words_ = std::move(words);
    for (int i = 0; i < std::ssize(words_); ++i)
        dialog().child(wordButton(i)).text("word").setText(toNormalCase(words_[i]));
    dialog().show();
    dialog().raise();
    dialog().setAlpha(0);
    // No word may be chosen before it can be read.
    dialog().setTouchChildren(false);
    table_.animTimeline.append(tween(dialog(), 0.5s).alpha(1)).onStart(own([this] {
        dialog().setTouchChildren(true);
    }));
    wordChooseTimer_.start(dialog().text("automaticPlay"), "thisWindowWillClose", SECONDS_TO_CHOOSE,
                           own(&WordPanels::pass));
}

void WordPanels::closeDialog() {
    wordChooseTimer_.stop();
    dialog().hide();
}

void WordPanels::choose(int difficulty) {
    closeDialog();
    showTip(toUpperCase(words_[difficulty]));
    table_.propagateMethod("chooseWordMobile", {toLowerCase(words_[difficulty]), difficulty});
}

void WordPanels::pass() {
    closeDialog();
    table_.propagateMethod("endTimeOfCurrentPlayer");
}

void WordPanels::showTip(const std::string& text) {
    Clip& tipBoard = table_.obj("tipBoard");
    std::string letters = replaceAll(text, " ", "");
    // What the slots cannot hold is written out instead.
    const bool fits = length(letters) <= TIP_SLOTS;
    tipBoard.text("longTip").setText(fits ? "" : letters);
    const int count = fits ? static_cast<int>(length(letters)) : 0;
    // Centres the letters: "ICE CREAM" has 8 without its space, so first is 1 and slots 1 to 8
    // show. A text that is empty or too long gives count 0, which hides all the slots.
    const int first = (TIP_SLOTS - count) / 2;
    for (int i = 0; i < TIP_SLOTS; ++i) {
        Clip& slot = tipBoard.child("letter_" + std::to_string(i));
        slot.setVisible(i >= first && i < first + count);
        if (!slot.visible())
            continue;
        const std::string letter = left(letters, 1);
        // Erases by bytes, as one letter may take several.
        letters.erase(0, letter.size());
        slot.text("letter").setText(letter);
    }
}

void WordPanels::startTime() {
    stopTime();
    tween(bar(), DRAWING_TIME).x(0).ease(Ease::Linear);
    // Fires 15 seconds before the bar reaches 0.
    timeEnding_.startOnce(HURRY_AFTER, own([this] {
                              SoundMananger::playLoop("TicTacSound");
                              tween(bar(), 0.5s).tint(HURRY).repeat(Tween::FOREVER, true);
                          }));
}

void WordPanels::stopTime() {
    timeEnding_.stop();
    // The hurry tint repeats for ever, so it must end before the calm colour can stay.
    stopTweens(bar());
    bar().setTint(CALM);
}

} // namespace kelmora::sketch
