/*
 * Fills the score panel of a finished hand and works out the hand's points as the difference
 * between the new totals and those it remembers. Both updateScore and rememberTotals move that
 * base, so totals that reach the table another way must be passed to the latter. Seats are mapped
 * to the panel's places by slotOf.
 */
#include "mobile/domino/DominoGameMatchScreen.h"

#include "mobile/domino/system/DominoGame.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/system/Seat.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::domino {

void DominoGameMatchScreen::setUp() {
    setName("matchScreen");
    setTouchable(false);
    gotoAndStop(dominoMano_ ? "mano" : "teams");
    text("matchPtsText").setText(tr("matchPoints"));
    text("totalText").setText(tr("total"));
    for (const std::string_view seat : SEAT_NAMES)
        child<Avatar>(std::string(seat) + "Player.avatar").gotoAndStop("buraco");
    // With two players only the north and east places are used, the ones that slotOf hands out.
    child("southPlayer").setVisible(!dominoMano_);
    child("westPlayer").setVisible(!dominoMano_);
}

void DominoGameMatchScreen::setGameLogo(const std::shared_ptr<Clip>& logo) {
    addChild(logo).fitInto(child("logo").bounds());
}

void DominoGameMatchScreen::updateScore(int total1, int total2) {
    // Two zero totals stand for a blank score, not a hand: the gains are 0 instead of negative and
    // the result is hidden. From 50 and 35 to 60 and 35 the gains are 10 and 0, which reads as
    // won.
    const bool scored = total1 != 0 || total2 != 0;
    // Wide enough for any two totals that a server may send.
    const std::int64_t points1 = scored ? std::int64_t{total1} - t1Points_ : 0;
    const std::int64_t points2 = scored ? std::int64_t{total2} - t2Points_ : 0;
    rememberTotals(total1, total2);

    text("t1Current").setText(std::to_string(points1));
    text("t2Current").setText(std::to_string(points2));
    text("t1Total").setText(total1);
    text("t2Total").setText(total2);

    const char* result = points1 > points2 ? "youWon" : points1 < points2 ? "youLose" : "youTied";
    text("winText").setText(tr(result) + "\n" + tr("thisTurn"));
    text("winText").setVisible(scored);

    constexpr int GOAL = DominoGame::WINNING_SCORE;
    // Clamped, so that a total past the goal leaves 0 points and a negative one the full goal.
    text("missingPoints").setText(tr("pointsLeft", GOAL - std::clamp(total1, 0, GOAL)));
    text("missingPoints").setVisible(std::max(total1, total2) < GOAL);
}

void DominoGameMatchScreen::rememberTotals(int total1, int total2) {
    t1Points_ = total1;
    t2Points_ = total2;
}

Clip& DominoGameMatchScreen::slotOf(const std::string& position) const {
    if (dominoMano_)
        return child(position == "SOUTH" ? "northPlayer" : "eastPlayer");
    return child(position + "Player");
}

void DominoGameMatchScreen::setPlayer(const std::string& position, const std::string& nick, const Avatar& seatAvatar) {
    Clip& slot = slotOf(position);
    slot.text("playerName").setText(nick);
    slot.child<Avatar>("avatar").showSameAs(seatAvatar);
}

void DominoGameMatchScreen::setPlayVip(const std::string& position, bool isVip) {
    slotOf(position).child("avatar.bottom_right").setVisible(isVip);
}

} // namespace kelmora::domino
