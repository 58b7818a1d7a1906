/*
 * Presents the result of a round: the player's own reward or a plain ending, the winners in
 * centred rows, and a countdown. show() fills everything anew for each round and starts the timer,
 * whose ticks only rewrite the remaining seconds. The screen does not close itself when they run
 * out; the owner hides it, or the player closes it earlier.
 */
#include "mobile/bingo/FinalScreen.h"

#include "mobile/bingo/CardShop.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::bingo {
namespace {

constexpr Rect WINDOW{0, 0, 732, 229};
constexpr int PER_ROW = 3;
/// By the number of entries in the row.
constexpr double ENTRY_X[PER_ROW][PER_ROW] = {{284}, {229, 405}, {108, 284, 460}};
constexpr double FIRST_ROW_Y = 12;
constexpr double ROW_HEIGHT = 108;

} // namespace

FinalScreen::FinalScreen(BingoGameScreen& table)
    : BingoPart(table), screen_(table.obj("bingoFinalScreen")),
      list_(screen_.child("bingoFinalDrag"), {.panelBounds = WINDOW, .useMask = true}) {
    list_._container->setTouchable(false);
    screen_.child("bingoFinalClose").onTap(own(&FinalScreen::hide));
}

// A player can win with several cards, so all prizes under the own alias are added up. Children
// that belong to one outcome are touched only after the screen has gone to that frame.
void FinalScreen::show(const std::vector<Winner>& winners) {
    std::int64_t reward = 0;
    for (const Winner& winner : winners)
        if (winner.nick == QXMEUser::currentAlias())
            reward += winner.prize;

    screen_.show();
    screen_.gotoAndStop(reward > 0 ? "won" : "over");
    if (reward > 0) {
        pop(screen_.child("bingoFinalAnim"), 0);
        screen_.text("bingoFinalReward").setText(tr("bingoFinalReward", reward));
    } else {
        screen_.text("fimRodada").setVisible(game_.shop->isIdle());
    }
    screen_.text("bingoFinalPrizes")
        .setText(std::to_string(winners.size()) + " " +
                 tr(winners.size() > 1 ? "bingoFinalPrizes1" : "bingoFinalPrizes2"));
    listWinners(winners);
    // showTimeLeft() counts from the timer's ticks, so the timer starts before the first call,
    // which shows the full time without waiting a second.
    timer_.start(1s, own(&FinalScreen::showTimeLeft), SECONDS_SHOWN);
    showTimeLeft();
}

void FinalScreen::showTimeLeft() {
    screen_.text("bingoFinalTime").setText(tr("bingoFinalTime", SECONDS_SHOWN - timer_.ticks()));
}

// The old entries and the scroll position of the last round go first. Five winners give a row of
// three at x 108, 284 and 460, then a row of two at 229 and 405, with y 12 and 120.
void FinalScreen::listWinners(const std::vector<Winner>& winners) {
    list_._container->removeChildren();
    list_.resetPanelY();
    const int count = static_cast<int>(winners.size());
    for (int i = 0; i < count; ++i) {
        const Winner& winner = winners[i];
        const int row = i / PER_ROW;
        const int inRow = std::min(PER_ROW, count - row * PER_ROW);
        auto& entry = list_._container->add<VerbatimClip>("BingoWinnerEntry");
        entry.setPosition(ENTRY_X[inRow - 1][i % PER_ROW], FIRST_ROW_Y + row * ROW_HEIGHT);
        entry.gotoAndStop(winner.nick == QXMEUser::currentAlias() ? "user" : "other");
        entry.text("bingoFinalName").setText(winner.nick);
        entry.text("bingoFinalWinnerCoins").setText(winner.prize);
        entry.child("vip").setVisible(winner.vip);
        auto& avatar = entry.child<Avatar>("bingoAvatarFinal");
        avatar.loadAvatar(winner.nick);
        avatar.disableClick();
    }
}

} // namespace kelmora::bingo
