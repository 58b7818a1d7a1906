/*
 * Queues questions about a joker's suit and shows the front one in a single dialog. ask checks and
 * appends, showFirst draws whatever is in front, and a tap goes through answer, which removes the
 * question and emits the chosen suit. The queue alone tells whether the dialog is showing, so each
 * change to it must be followed by an update of the dialog.
 */
#include "mobile/scala40/SuitChoice.h"

#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CardId.h"

#include <array>

namespace kelmora::scala40 {
namespace {

constexpr std::array OPTIONS{"suit1", "suit2"};

} // namespace

SuitChoice::SuitChoice(GameScreen& table, rummy::RummyCards& cards)
    : TablePart(table), cards_(cards), dialog_(table.obj("suitChoiceAnime")) {
    for (std::size_t i = 0; i < OPTIONS.size(); ++i)
        dialog_.child(OPTIONS[i]).onTap(own([this, i](PointerEvent& tap) { answer(i, tap.position); }));
}

void SuitChoice::ask(const rummy::Ids& suits, const rummy::Ids& meld) {
    const auto isSuit = [this](const std::string& suit) { return dialog_.child("suit1.suit").hasLabel(suit); };
    if (suits.size() < OPTIONS.size() || !isSuit(suits[0]) || !isSuit(suits[1]))
        throw std::invalid_argument("No choice of suits: " + Value(suits).toString());
    questions_.push_back({suits, meld});
    // With more than one waiting, the dialog already shows an earlier question and must not be
    // redrawn.
    if (questions_.size() == 1)
        showFirst();
}

void SuitChoice::showFirst() {
    dialog_.setVisible(isShowing());
    if (!isShowing())
        return;
    const Question& question = questions_.front();
    for (std::size_t i = 0; i < OPTIONS.size(); ++i)
        dialog_.child(OPTIONS[i]).child("suit").gotoAndStop(question.suits[i]);

    // Above the joker if the hand shows it, and never beside the board.
    const Rect board = table_.obj("meldsArea").bounds();
    double centre = board.center().x;
    const auto joker = std::ranges::find(question.meld, 0, &cardRank);
    if (const auto card = joker == question.meld.end() ? nullptr : rummy::findCard(cards_.myHand(), *joker))
        centre = card->x();
    // The board must be at least as wide as the dialog, or the clamp's bounds cross. On a board
    // from 100 to 900, a dialog 200 wide centred on 150 moves from 50 to 100.
    dialog_.setX(std::clamp(centre - dialog_.width() / 2, board.x, board.right() - dialog_.width()));
    dialog_.raise();
    SoundMananger::playSound("ParchisPeaoFinalSound");
}

void SuitChoice::answer(std::size_t option, Point touch) {
    // Copied because pop_front destroys the question. The signal comes last, so listeners find the
    // queue and dialog already moved on.
    const std::string suit = questions_.at(0).suits[option];
    questions_.pop_front();
    showFirst();
    chosen.emit(suit, touch);
}

void SuitChoice::dropAll() {
    questions_.clear();
    dialog_.hide();
}

} // namespace kelmora::scala40
