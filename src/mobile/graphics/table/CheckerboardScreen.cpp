/*
 * Runs a board game's table from the first seating to the return to the waiting table. setUp notes
 * where the panel, the pieces layer and the board rest, and the later animations are measured from
 * those notes, so it has to come before openBoard. openBoard queues its steps on animTimeline, and
 * onGameEnded takes the way back. Captured pieces are counted per side in captured_, which
 * moveToTray turns into places and openBoard clears.
 */
#include "mobile/graphics/table/CheckerboardScreen.h"

#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/graphics/table/TableSeats.h"

namespace kelmora {

namespace {

constexpr Seconds SEATING = 1s;
constexpr Seconds ZOOM = 0.8s;
constexpr Seconds BOARD_GROWTH = 1s;
constexpr Seconds SLIDE = 0.8s;
constexpr Seconds CAPTURE_TIME = 0.5s;
constexpr Seconds MARK_FADE = 0.6s;
constexpr double MARK_ALPHA = 0.8;
constexpr double OFF_STAGE_X = 1800;

constexpr int TRAY_COLUMNS = 5;
constexpr int TRAY_ROWS = 3;
constexpr double CAPTURED_SCALE = 0.56;

} // namespace

CheckerboardScreen::CheckerboardScreen(const TableSetup& setup, std::string actionPanel)
    : GameScreen(setup), actionPanel_(std::move(actionPanel)) {
    // Set in the constructor because setUp already walks directions through showNames.
    directions = {"NORTH", "SOUTH"};
    traits.playerColorsFelt = false;
}

void CheckerboardScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    makeChairsAnimations();
    showNames(false);
    gameActionsPanelInitPos_ = actionPanel().x();
    boardInitScale_ = obj("board").scaleX();
    piecesLayerX_ = piecesLayer().x();
    actionPanel().child("close").onPress(own([this] { slideActionPanel(!gameActionsOpen_); }));
    actionPanel().child("draw").onPress(own([this] { onAskForDraw(); }));
}

void CheckerboardScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    if (!hasSeat(position))
        return;
    nameText(position).setText(nick);
    GameScreen::enterPlayer(position, nick, avatar);
    // The scoreboard's places are not the table's seats: the user at SOUTH goes to its NORTH, the
    // opponent to its EAST.
    scoreboard->enterPlayerCacheta(position == "SOUTH" ? "NORTH" : "EAST", nick);
}

void CheckerboardScreen::hideHand(const Position& position) {
    if (!hasSeat(position))
        return;
    nameText(position).setText("");
    GameScreen::hideHand(position);
}

std::string CheckerboardScreen::getVipMark(const Position& position) const {
    return position == "NORTH" ? "bottom_left" : "bottom_right";
}

void CheckerboardScreen::showNames(bool shown) {
    for (const Position& position : directions)
        nameText(position).setVisible(shown);
}

void CheckerboardScreen::openBoard() {
    resetTrays();
    std::vector<Tween> seating = seats().moveAvatars("avatar_", SEATING, "_in");
    seating.push_back(delayedStep(SEATING, own([this] { onSeated(); })));
    animTimeline.append(seating);

    Clip& board = obj("board");
    Clip& ground = obj("gameBg");
    // Alpha goes to 0 before the clip is shown, so the ground fades in from nothing instead of
    // flashing at full strength.
    const auto cover = [&ground] {
        ground.setAlpha(0);
        ground.show();
    };
    const auto reveal = [this, &board] {
        obj("table").hide();
        board.show();
    };
    animTimeline.append({zoomTableIn(ZOOM).onStart(sound("ZoomInSound")).onEnd(own(reveal)),
                         delayedStep(0s, own(cover)), tween(ground, ZOOM).alpha(1).ease(Ease::QuadIn),
                         tween(board, BOARD_GROWTH).like(obj("boardBig"))});

    actionPanel().show();
    slideActionPanel(false);

    piecesLayer().show();
    // Not queued, unlike the slide below: the layer waits off stage while the steps before it
    // play.
    piecesLayer().setX(OFF_STAGE_X);
    animTimeline.append(tween(piecesLayer(), SLIDE).x(piecesLayerX_));
}

void CheckerboardScreen::currentPlayerStarted(const Position& position, Clip& light) {
    GameScreen::currentPlayerStarted(position, light);
    // The first turn may come before the board, and with it the panel.
    if (gameActionsOpen_ && actionPanel().visible())
        scoreboard->hideProTutorial();
}

void CheckerboardScreen::slideActionPanel(bool open) {
    gameActionsOpen_ = open;
    // The chip's lesson would lie over the actions.
    if (open)
        scoreboard->hideProTutorial();
    Clip& handle = actionPanel().child("close");
    handle.gotoAndStop(open ? 1 : 2);
    // A closed panel moves left by the handle's own x, which brings the handle to where the open
    // panel's origin was. With a rest at 100 and, unscaled, a handle at 300, the panel goes to
    // -200 and the handle stands at 100.
    animTimeline.append(tween(actionPanel(), SLIDE).x(gameActionsPanelInitPos_ - (open ? 0 : handle.x())));
}

// Places fill row by row: the eighth piece has index 7, so row 1 and column 2, and its centre
// falls at 2.5 / 5 of the width and 1.5 / 3 of the height. The row stops at the last one, so a
// sixteenth piece would get row 2 and column 5, just past the right edge, rather than a fourth
// row.
Tween CheckerboardScreen::moveToTray(Clip& piece, bool mine) {
    const int index = captured_.at(mine)++;
    const int row = std::min(index / TRAY_COLUMNS, TRAY_ROWS - 1);
    const int column = index - row * TRAY_COLUMNS;
    // The layer may still be sliding in, so the tray is measured from where the layer comes to rest.
    const Rect tray =
        obj(mine ? "captured_south" : "captured_north").bounds().moved({-piecesLayerX_, -piecesLayer().y()});
    return tween(piece, CAPTURE_TIME)
        .to(tray.x + (column + 0.5) * tray.width / TRAY_COLUMNS, tray.y + (row + 0.5) * tray.height / TRAY_ROWS)
        .scale(CAPTURED_SCALE);
}

void CheckerboardScreen::lightMark(Clip& mark) {
    Clip& path = mark.child("path");
    path.show();
    path.setAlpha(0);
    tween(path, MARK_FADE).alpha(MARK_ALPHA);
}

GameFinalScreen& CheckerboardScreen::showResult(const Value& winner) {
    // A winner who has left may be unknown here, when the table was restored since. The user never is.
    const std::string nick = winner.to<std::string>();
    const bool userWon = getPosition(nick) == "SOUTH";
    // An empty nick gives neither side the point, so the result stands at 0 to 0.
    return showFinalScreen({.team1names = {nameText("SOUTH").text()},
                            .team2names = {nameText("NORTH").text()},
                            .team1points = userWon,
                            .team2points = !nick.empty() && !userWon});
}

void CheckerboardScreen::onGameEnded() {
    // When the next game has begun the table keeps its board: the way back is skipped and the base
    // class alone takes over.
    if (hasNextGameBegun())
        return GameScreen::onGameEnded();
    moveAvatars("avatar_show_", SEATING);
    showNames(false);
    toggleCurrentPlayerLights(false);
    actionPanel().hide();
    obj("gameBg").hide();
    zoomTableOut();
    Clip& board = obj("board");
    tween(board, BOARD_GROWTH).scale(boardInitScale_).onEnd(own([&board] { board.hide(); }));
    GameScreen::onGameEnded();
}

} // namespace kelmora
