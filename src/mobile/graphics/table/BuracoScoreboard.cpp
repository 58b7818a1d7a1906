/*
 * Runs a score panel with three positions, closed, half open and open, in a layout chosen by the
 * game. init() must come first, since it sets table_, picks the layout and measures the resting
 * places that later moves start from. Every change of position goes through moveTo(), which starts
 * the slide, resets what depends on the position and pushes the table's message strip out of the
 * way. The score methods write to the layout's fields by name.
 */
#include "mobile/graphics/table/BuracoScoreboard.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameType.h"
#include "mobile/game/TournamentState.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/graphics/web/SitePages.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {

namespace {

const SymbolClass<BuracoScoreboard> scoreboardSymbol{"BuracoScoreboard"};

enum LayoutFrame { TEAMS = 1, TRUCO, PLAYERS };
enum TabFrame { CLOSES = 1, OPENS };
/// A board leaves room beside itself, and the players' cards beside the tab.
enum LessonFrame { BESIDE_BOARD = 1, BESIDE_TAB };

constexpr Seconds SLIDE = 1s;
/// A ranked-pro board stays this much further out, for its chip.
constexpr double CHIP_ROOM = 32;
constexpr double ROW_HEIGHT = 44;
constexpr double ROW_MARGIN = 6;
constexpr double STRIP_GAP = 8;
/// Bounds include shadows, which may overlap without harm.
constexpr double SHADOWS = 20;

std::vector<std::string> team(const std::string& first, const std::string& second) {
    return second.empty() ? std::vector{first} : std::vector{first, second};
}

} // namespace

bool BuracoScoreboard::isGame(std::initializer_list<std::string_view> gameTypes) const {
    return std::ranges::count(gameTypes, table_->gameType) > 0;
}

bool BuracoScoreboard::isTruco() const {
    return isGame({GameType::TRUCO, GameType::TRUCOMINEIRO});
}

bool BuracoScoreboard::isRankedPro() const {
    return table_->roomType == "RANKEADAPRO";
}

void BuracoScoreboard::init(GameScreen& table) {
    table_ = &table;
    const bool perPlayer =
        isGame({GameType::CACHETA, GameType::PIFPAF, GameType::SCALA40, GameType::HEARTS, GameType::TRILHA,
                GameType::DAMAS, GameType::CHESS, GameType::PARCHIS, GameType::BACKGAMMON});
    gotoAndStop(isTruco() ? TRUCO : perPlayer ? PLAYERS : TEAMS);
    addChild(table.getGameLogo()).fitInto(child("logo").bounds());

    child("rules").onPress(own(&SitePages::openRules));
    child("anul").onPress(own([this] { table_->onOfferAnulation(); }));
    child("anul").setVisible(table.roomType == "RANKEADA" || isRankedPro());
    child("closeButton").onPress(own(&BuracoScoreboard::onTab));
    child("pro_ficha").onPress(own(&BuracoScoreboard::onChip));
    child("pro_ficha").setVisible(isRankedPro());
    child("tutorial.closeButton").onPress(own(&BuracoScoreboard::hideProTutorial));
    child("rules").setX(isRankedPro() ? 500 : 525);
    // The shift comes before initX_ is read below. Opening subtracts the same 32, so an open pro
    // board ends where it stood before the shift: from 0 to 32, and back to 0.
    if (isRankedPro())
        moveBy(CHIP_ROOM, 0);
    else
        child("anul").setX(600);

    child("tutorial").gotoAndStop(isGame({GameType::CHESS, GameType::DAMAS}) ? BESIDE_BOARD : BESIDE_TAB);
    hideProTutorial();
    write("truco_points", "0");
    updateScore(0, 0);
    setTableNumber(0);
    packRows();
    // This and the strip's place are read before onTab(), whose move needs them. As the state is
    // still Closed, that call opens the board halfway, or fully where there is no half position;
    // it would do nothing if the tutorial were still visible.
    initX_ = x();
    if (const Clip* strip = table.guiLayer->find("errorMessage"))
        stripHomeY_ = strip->y();
    onTab();
}

// The tab goes round from closed to half open to open; a game without the half position goes
// between the two ends.
void BuracoScoreboard::onTab() {
    if (child("tutorial").visible())
        return;
    if (state_ == State::Open)
        closeScoreboard();
    else if (state_ == State::HalfOpen)
        openScoreBoard();
    else
        openHalfScoreBoard();
}

void BuracoScoreboard::onChip() {
    hideProTutorial();
    if (state_ == State::Open)
        closeScoreboard();
    table_->onShowRankeadaProOptions();
}

// `shownWidth` is how much of the bar remains in view: with initX_ 0, a bar 600 wide and 200
// shown, the board goes to x -400. The tournament panel is hidden and its timer stopped at each
// move; openScoreBoard() brings them back when due.
void BuracoScoreboard::moveTo(State state, double shownWidth) {
    state_ = state;
    targetX_ = initX_ - child("bar").width() + shownWidth;
    tween(*this, SLIDE).x(targetX_);
    child("closeButton").gotoAndStop(state == State::Open || child("tutorial").visible() ? CLOSES : OPENS);
    child("bottom").setVisible(state != State::Closed);
    packRows();
    child("torneio").hide();
    tournamentTimer_.stop();
    if (isTruco())
        for (const auto& [name, word] : {std::pair{"bottom.team1", "bottom.nos"}, {"bottom.team2", "bottom.eles"}}) {
            // Team names are for the open Truco board; in the narrower positions the short words
            // stand in for them.
            text(name).setVisible(state == State::Open);
            text(word).setVisible(state != State::Open);
        }
    keepClearOfStrip();
}

// Tests with targetX_, since x() still lags during the slide. The strip first returns home, so it
// comes back up once a panel is gone. A panel that meets it puts it 8 below: a bottom at 180 gives
// y 188. The tournament panel is then tested against the strip's new place.
void BuracoScoreboard::keepClearOfStrip() {
    Clip* strip = table_->guiLayer->find("errorMessage");
    if (!strip)
        return;
    strip->setY(stripHomeY_);
    for (const char* name : {"bottom", "torneio"})
        if (const Rect panel = child(name).bounds().moved({targetX_, y()});
            child(name).visible() && panel.intersects(strip->bounds().grown(-SHADOWS)))
            strip->setY(panel.bottom() + STRIP_GAP);
}

void BuracoScoreboard::closeScoreboard() {
    moveTo(State::Closed, isRankedPro() ? 70 : 44);
}

// Scala 40 also uses the players' layout, so its own width must be tested before the branch that
// opens that layout fully.
void BuracoScoreboard::openHalfScoreBoard() {
    if (isTruco())
        moveTo(State::HalfOpen, 200);
    else if (isGame({GameType::SCALA40}))
        moveTo(State::HalfOpen, 340);
    else if (currentFrame() == PLAYERS || GameType::isBuracoFamily(table_->gameType))
        openScoreBoard();
    else
        moveTo(State::HalfOpen, 70);
}

void BuracoScoreboard::openScoreBoard() {
    hideProTutorial();
    moveTo(State::Open, child("bar").width() - (isRankedPro() ? CHIP_ROOM : 0));
    // Cards dealt since the last time lie above it.
    raise();
    // Comes after moveTo(), which would hide the panel again.
    if (table_->roomType == "TORNEIO")
        showTournament();
    if (table_->showingProInfo())
        table_->onShowRankeadaProOptions();
}

void BuracoScoreboard::showTournament() {
    Clip& panel = child("torneio");
    using Round = TournamentState;
    panel.show();
    // Needed a second time: the panel was still hidden when moveTo() made this check.
    keepClearOfStrip();
    panel.text("matchValueLabel").setText(tr("matchValue"));
    panel.text("tournamentPosLabel").setText(tr("tournamentPosition"));
    panel.text("round").setText(tr("roundXofY", Round::currentRound, Round::totalRounds));
    panel.text("tournamentPos").setText(Round::myPosition == 0 ? "-" : std::to_string(Round::myPosition) + "º");
    const auto showTime = [&panel] { panel.text("time").setText(Round::remainingRoundTime); };
    showTime();
    tournamentTimer_.start(1s, own(showTime));
}

void BuracoScoreboard::showProTutorial() {
    // Shown before closing, because moveTo() picks the tab's frame by whether the tutorial is
    // visible.
    child("tutorial").show();
    closeScoreboard();
    raise();
}

void BuracoScoreboard::hideProTutorial() {
    child("tutorial").hide();
    if (state_ != State::Open)
        child("closeButton").gotoAndStop(OPENS);
}

void BuracoScoreboard::write(const std::string& field, const std::string& text) {
    if (auto* label = child("bottom").find<TextField>(field))
        label->setText(text);
}

void BuracoScoreboard::setTableNumber(int tableNumber) {
    write("tableNumber", std::to_string(tableNumber));
    for (const char* name : {"bottom.table", "bottom.tableNumber"})
        if (auto* part = find<DisplayObject>(name))
            part->setVisible(tableNumber > 0);
}

void BuracoScoreboard::setRankingMatchValue(int points) {
    text("torneio.matchValue").setText(std::to_string(points) + " pts");
}

std::array<std::vector<std::string>, 2> BuracoScoreboard::getTeamNames() const {
    return {team(southPlayer, northPlayer), team(eastPlayer, westPlayer)};
}

void BuracoScoreboard::updateTeamNames() {
    if (currentFrame() == PLAYERS)
        return QXMESharedController::log("BuracoScoreboard.updateTeamNames: the layout has no teams");
    const auto names = getTeamNames();
    write("team1", QXStringUtils::join(names[0], " | "));
    write("team2", QXStringUtils::join(names[1], " | "));
}

// A table of two has its second player in team 2 wherever that one sits: NORTH goes into
// eastPlayer there. Seats the table lacks are ignored.
void BuracoScoreboard::setTeamPlayer(const std::string& position, const std::string& nick) {
    if (!table_->hasSeat(position))
        return;
    if (position == "SOUTH")
        southPlayer = nick;
    else if (position == "WEST")
        westPlayer = nick;
    else
        (position == "EAST" || table_->directions.size() == 2 ? eastPlayer : northPlayer) = nick;
    updateTeamNames();
}

void BuracoScoreboard::updateScore(int total1, int total2) {
    // Kept apart from the text, so getScores() works in layouts without these fields.
    totals_ = {total1, total2};
    write("team1_points", std::to_string(total1));
    write("team2_points", std::to_string(total2));
}

void BuracoScoreboard::updateTrucoValue(int value) {
    write("truco_points", std::to_string(value));
}

// Team 0 in turn 2 sets the lamp "bottom.team1_turn3". The values of TrickLight are the lamp's
// frame numbers.
void BuracoScoreboard::updateTurnLigth(const std::vector<int>& teams, int turn, TrickLight light) {
    for (const int index : teams)
        if (Clip* lamp = find("bottom.team" + std::to_string(index + 1L) + "_turn" + std::to_string(turn + 1L)))
            lamp->gotoAndStop(static_cast<int>(light));
}

void BuracoScoreboard::resetScoreboard(bool trucoMineiro) {
    for (int turn = 0; turn < 3; ++turn)
        updateTurnLigth({0, 1}, turn, TrickLight::NotPlayed);
    updateTrucoValue(trucoMineiro ? 2 : 1);
}

void BuracoScoreboard::enterPlayerCacheta(const std::string& row, const std::string& nick) {
    write(row + "_player", nick);
    packRows();
    // The rows' ground may have grown or shrunk, and with it the overlap.
    keepClearOfStrip();
}

void BuracoScoreboard::updatePlayerPointsCacheta(const std::string& row, int points) {
    write(row + "_points", std::to_string(points));
}

// With south and east alone, south is at y 6, east at 50, and y ends at 94, so the ground is 100
// high. An empty row is placed but adds no height. With nobody the ground is hidden.
void BuracoScoreboard::packRows() {
    if (currentFrame() != PLAYERS)
        return;
    Clip& rows = child("bottom");
    double y = ROW_MARGIN;
    for (const std::string row : {"south", "north", "east", "west"}) {
        TextField& nick = rows.text(row + "_player");
        TextField& points = rows.text(row + "_points");
        nick.setY(y);
        points.setY(y);
        points.setVisible(!nick.text().empty());
        if (!nick.text().empty())
            y += ROW_HEIGHT;
    }
    Clip& ground = rows.child("bg");
    ground.setVisible(y > ROW_MARGIN);
    ground.resize(child("bar").width() - ground.x(), std::max(y, ROW_HEIGHT) + ROW_MARGIN);
}

} // namespace kelmora
