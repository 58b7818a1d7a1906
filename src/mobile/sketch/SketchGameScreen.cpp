/*
 * Runs the sketch table by joining the board, tools, keyboard, word panels, log and player boxes.
 * registerCalls() binds incoming calls to methods here, and propagateMethod() carries the user's
 * actions out. Two flags steer the screen, isMyTurnSketch_ and maximized_, which showControls()
 * and onBoardArrived() turn into what is visible and whether touches draw. A turn goes from
 * setCurrentPlayer() through the choice of a word to beginMatch() and endMatch(). Whoever changes
 * the turn flag must do so before moveBoard(), which leads to both of those methods.
 */
#include "mobile/sketch/SketchGameScreen.h"

#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/sketch/SketchMatchScreen.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::sketch {

namespace {

constexpr Seconds HINT_DELAY = 2s;
constexpr Seconds BOARD_MOVE = 0.4s;
constexpr Seconds GROW_DELAY = 1s;

constexpr double LOG_WHILE_WAITING = 104;
constexpr double LOG_OVER_GUESS = 68;
constexpr double LOG_UNDER_BIG_BOARD = 50;

} // namespace

SketchGameScreen::SketchGameScreen(const TableSetup& setup) : GameScreen(setup) {
    directions = {"A", "C", "B", "D", "E", "G", "F", "H"};
    myPlayerPos = "A";
    traits.crownsUser = false;
    traits.picturesByNick = true;
    traits.listsExtraArgs = true;
    traits.playerColorsFelt = false;
}

void SketchGameScreen::setUp() {
    GameScreen::setUp();
    placeSharedWidgets();
    showFacebookStuff();

    // The table size is the first entry of extraArgs if that is a list with entries, and extraArgs
    // itself otherwise.
    boxes_.setUp((extraArgs.isList() && extraArgs.size() > 0 ? extraArgs.at(0) : extraArgs).toInt());
    tools_.setUp();
    keyboard_.setUp();
    word_.setUp();
    obj("maximize").onPress(own([this] { moveBoard(true); }));
    obj("minimize").onPress(own([this] { moveBoard(false); }));
    obj("report").onPress(own(&SketchGameScreen::askToReport));
    drawArea().strokeFinished.connect(
        own([this](const QXMEPaintEvent& stroke) { propagateMethod("onPaintEventsFromGUI", {stroke}); }));

    showControls();
    // No slide runs yet, so the end of one is called directly to set the board and its two size
    // buttons.
    onBoardArrived();
    sendBoardDimension();
    if (roomType != "TREINO")
        after(HINT_DELAY, own([this] {
                  if (!gameBegan)
                      errorMessage("youCanPratice");
              }));
}

void SketchGameScreen::init() {
    GameScreen::init();
    // A word that came before the screen had a parent has waited in wordToName_ and is named now.
    nameWord();
}

void SketchGameScreen::placeSharedWidgets() {
    // The log under the board stands in for the chat's icon.
    guiLayer->child("ChatIcon").removeFromParent();
    obj("gameLogo").fitInto(obj("logo_place").bounds());
    obj("waitingText").setPosition(obj("waiting_place").position());
}

void SketchGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    calls.add("showChooseWordDialog",
              [this](const std::string& easy, const std::string& medium, const std::string& hard) {
                  word_.offerWords({easy, medium, hard});
                  takeTheBrush();
              });
    calls.add("updateCurrentWord", this, &SketchGameScreen::updateCurrentWord);
    calls.add("beginMatch", this, &SketchGameScreen::beginMatch);
    calls.add("showTip", &word_, &WordPanels::showTip);
    calls.add("updateScore", this, &SketchGameScreen::updateScore);
    calls.add("showAsWinner", this, &SketchGameScreen::showAsWinner);
    calls.add("endMatch", this, &SketchGameScreen::endMatch);
    calls.add("endGameSketch", this, &SketchGameScreen::endGameSketch);
    calls.add("anonymousMessage", this, &SketchGameScreen::systemMessage, false);
    calls.add("playSound", [](const std::string& name) {
        if (name == "almostThere")
            SoundMananger::playSound("SoundAlmostThere");
    });
    calls.ignore({"decreaseTime"});

    calls.add("updatePaintBoard", [this](const Strokes& strokes, const Value&) {
        // Whoever draws keeps the tool and colour that he has chosen.
        if (isMyTurnSketch_)
            drawArea().paintOthers(strokes);
        else
            replay(strokes, false);
    });
    calls.add("redo", [this](const Strokes& strokes) { replay(strokes, false); });
    // An undo brings the strokes that remain, so the board starts empty; a redo only adds to what
    // is there.
    calls.add("undo", [this](const Strokes& remaining) { replay(remaining, true); });
    calls.add("setCurrentBoardDimension", &drawArea(), &DrawBoard::setCurrentBoardDimension);
    calls.add("update", this, &SketchGameScreen::sendBoardDimension);
}

// Seats and talk

std::string SketchGameScreen::getVipMark(const Position& seat) const {
    return PlayerBoxes::isOnTheLeft(seat) ? "bottom_right" : "bottom_left";
}

void SketchGameScreen::enterPlayer(const Position& seat, const std::string& nick, const std::string& avatar) {
    // The box compares the nick with the one that the seat had, so it comes before the base class
    // takes in the new player.
    if (hasSeat(seat))
        boxes_.enter(seat, nick);
    GameScreen::enterPlayer(seat, nick, avatar);
}

void SketchGameScreen::hideHand(const Position& seat) {
    GameScreen::hideHand(seat);
    if (hasSeat(seat))
        boxes_.leave(seat);
    if (!gameBegan)
        showFacebookButton();
}

void SketchGameScreen::userMessage(const std::string& nick, const std::string& text, const Position& seat) {
    // The big board has taken the players' places, and a balloon there would catch the brush.
    if (maximized_)
        appendMsgOnChat(nick, text);
    else
        GameScreen::userMessage(nick, text, seat);
}

void SketchGameScreen::appendMsgOnChat(const std::string& nick, const std::string& text) {
    log_.addPlayerLine(nick, text);
    GameScreen::appendMsgOnChat(nick, text);
}

void SketchGameScreen::systemMessage(const std::string& text, bool special) {
    const std::string line = QXStringUtils::replaceAll(text, "=", "");
    log_.addSystemLine(line, special);
    GameScreen::anonymousMessage(line);
}

void SketchGameScreen::askToReport() {
    // Taken now: the turn may end, and the board be wiped, while the question is up.
    const auto report = [this, picture = drawArea().getBoardImage()] { propagateMethod("denounceClicked", {picture}); };
    showConfirmDialog(tr("wantToReportUserSketch"), {tr("no")}, {tr("yes"), own(report)});
}

// The board

void SketchGameScreen::sendBoardDimension() {
    // Strokes are sent in the board's own pixels, however large it is shown.
    propagateMethod("setMyPaintBoardDimension", {DrawBoard::WIDTH, DrawBoard::HEIGHT});
}

void SketchGameScreen::replay(const Strokes& strokes, bool afresh) {
    drawArea().replay(strokes, afresh);
    // The replay may have changed the board's tool and colour.
    tools_.refresh();
}

void SketchGameScreen::showControls() {
    const bool typing = !isMyTurnSketch_ && !maximized_;
    tools_.setVisible(isMyTurnSketch_);
    keyboard_.setVisible(typing);
    obj("report").setVisible(!isMyTurnSketch_);
    // The balloons lie over the board, and must not take its strokes.
    for (const Position& seat : directions)
        obj("msg_" + seat).setTouchable(!isMyTurnSketch_);
    // Being maximized decides first: 50 under the big board, then 68 above the guess, and 104 for
    // the drawer at a small board, who has no keyboard.
    log_.setHeight(maximized_ ? LOG_UNDER_BIG_BOARD : typing ? LOG_OVER_GUESS : LOG_WHILE_WAITING);
}

void SketchGameScreen::moveBoard(bool big) {
    const std::string place = big ? "_big" : "_small";
    // A growth still planned by beginMatch() would undo a move that the user has just asked for.
    autoMaximize_.cancel();
    // No touch may draw while the board moves, and a stroke under way is dropped. onBoardArrived()
    // switches drawing on again for whoever has the turn.
    drawArea().setEnabled(false);
    stopTweens(drawArea());
    createTween(drawArea(), obj("drawArea" + place), BOARD_MOVE, big ? GROW_DELAY : 0s)
        .onEnd(own(&SketchGameScreen::onBoardArrived));
    obj("maximize").hide();
    obj("minimize").hide();
    // The tools move only when the size really changes: the moveBoard(false) at the start of a
    // turn queues nothing for them if the board is small already.
    if (std::exchange(maximized_, big) != big)
        tools_.moveTo(place);
    // Growing hides the boxes at the start, before the board slides over them; when it shrinks
    // they return only at the end, in onBoardArrived().
    if (big)
        boxes_.setCovered(true);
    tween(obj("chatText"), 0.1s).y(obj(big ? "chatTextBig" : "chatTextSmall").y());
    stopTweens(obj("roundTime"));
    createTween(obj("roundTime"), obj("roundTime" + place), BOARD_MOVE, big ? GROW_DELAY : 0s);
    showControls();
}

void SketchGameScreen::onBoardArrived() {
    drawArea().setEnabled(isMyTurnSketch_);
    if (isMyTurnSketch_)
        drawArea().setCurrentBoardDimension(DrawBoard::WIDTH, DrawBoard::HEIGHT);
    obj("maximize").setVisible(!maximized_);
    obj("minimize").setVisible(maximized_);
    boxes_.setCovered(maximized_);
}

// A turn

void SketchGameScreen::setCurrentPlayer(const Position& seat) {
    if (!hasSeat(seat))
        return;
    currentPlayerPosition = seat;
    boxes_.resetRoles();
    boxes_.setRole(seat, PlayerBoxes::Role::Drawing);
    beginDistribution();
    if (seat == myPlayerPos) {
        vibrate(300ms);
        SoundMananger::playSound("MyTurnSound");
        propagateMethod("onReadyToPlay");
        propagateMethod("setUndoStepSize", {1});
    } else {
        word_.closeDialog();
        errorMessage(tr("playerDrawingTurn", getNick(seat)));
    }
    // False even when the user's own seat is named: the brush comes with the words, in
    // takeTheBrush(). Set before moveBoard(), which reads it through showControls().
    isMyTurnSketch_ = false;
    wordToName_.clear();
    drawArea().clearBoard();
    moveBoard(false);
}

// Does not switch the board on: beginMatch() or the end of a slide does that.
void SketchGameScreen::takeTheBrush() {
    isMyTurnSketch_ = true;
    tools_.reset();
    showControls();
}

void SketchGameScreen::updateCurrentWord(const std::string& word) {
    word_.showTip(QXStringUtils::toUpperCase(word));
    wordToName_ = word;
    nameWord();
    takeTheBrush();
}

// The exchange empties wordToName_, so that a second call does not name the word again.
void SketchGameScreen::nameWord() {
    // Behind the banner the message would land on the room list.
    if (parentScreen() && !wordToName_.empty())
        showOverlay(tr("currentWordIs", std::exchange(wordToName_, "")));
}

void SketchGameScreen::beginMatch() {
    word_.startTime();
    obj("maximize").setVisible(isMyTurnSketch_ && !maximized_);
    if (!isMyTurnSketch_)
        return;
    drawArea().setEnabled(true);
    // Cancelled first, so that a repeated call leaves one timer. From a small board the user can
    // draw for 1 s; then moveBoard(true) blocks touches for its own delay of 1 s and the slide of
    // 0.4 s, so the board is large after about 2.4 s.
    autoMaximize_.cancel();
    if (!maximized_)
        autoMaximize_ = after(GROW_DELAY, own([this] { moveBoard(true); }));
}

void SketchGameScreen::showAsWinner(const Position& seat) {
    boxes_.setRole(seat, PlayerBoxes::Role::Guessed);
    // Whoever draws hears the good sound for another player's right guess too.
    SoundMananger::playSound(seat == myPlayerPos || isMyTurnSketch_ ? "CorrectWord" : "EnemyWord");
}

void SketchGameScreen::updateScore(const Nicks& nicks, const std::vector<int>& points) {
    // The shorter list sets the limit. A seat counts only if getNick() gives the same nick back,
    // so points for somebody who is not at the table are left out.
    for (std::size_t i = 0; i < std::min(nicks.size(), points.size()); ++i)
        if (const Position seat = getPosition(nicks[i]); getNick(seat) == nicks[i])
            boxes_.setPoints(seat, points[i]);
}

// With mayDraw the brush stays with this user until the next turn: endGameSketch() passes true, so
// he can draw once the game is over, while endMatch() passes false.
void SketchGameScreen::clearTable(bool mayDraw) {
    SoundMananger::stopLoop();
    drawArea().clearBoard();
    word_.reset();
    wordToName_.clear();
    boxes_.resetRoles();
    isMyTurnSketch_ = mayDraw;
    moveBoard(false);
}

void SketchGameScreen::endMatch(const Nicks& nicks, const std::vector<int>& points, const std::string& word) {
    auto& panel = gameScreen->add<SketchMatchScreen>(tr(word.empty() ? "playerPassedTurn" : "wordResult"), word);
    panel.open(*this, nicks, points, own(&GameScreen::onMatchEnded));
    clearTable(false);
    SoundMananger::playSound("SoundRingSketch");
}

void SketchGameScreen::endGameSketch(const Nicks& nicks, const std::vector<int>& points) {
    // The first nick is shown as the winner; an empty list leaves the name blank.
    auto& panel = gameScreen->add<SketchMatchScreen>(tr("winner"), nicks.empty() ? "" : nicks.front());
    panel.open(*this, nicks, points, own([this] { propagateMethod("onEndGame"); }));
    clearTable(true);
    for (const Position& seat : directions)
        boxes_.setPoints(seat, 0);
    gameBegan = false;
    showFacebookButton();
}

} // namespace kelmora::sketch
