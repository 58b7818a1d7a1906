/*
 * Connects the domino table's calls to the board, the pass button, the user's input and the score
 * panel. Most changes are queued on the shared timeline, so a call returns before its effect is
 * seen, and state needed later is captured by value. While a hand is being closed, handEnding_
 * makes the calls of the next one wait in heldCalls_, to be replayed in order once the scores are
 * up. The turn number turn_ keeps late steps from reopening the input, and unconfirmedPlay_ pairs
 * a play shown early with its echo.
 */
#include "mobile/domino/DominoGameScreen.h"

#include "mobile/domino/DominoGameMatchScreen.h"
#include "mobile/domino/DominoInput.h"
#include "mobile/domino/PassButton.h"
#include "mobile/domino/system/DominoSystem.h"
#include "mobile/game/GameType.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::domino {
namespace {

constexpr int MESSAGE_CHARS_PER_SECOND = 22;
constexpr Tile DOUBLE_SIX{6, 6};
constexpr Point PANEL_PLACE{470, 310};

constexpr Seconds STEP = 0.1s;
constexpr Seconds SHORT_STEP = 0.01s;
constexpr Seconds UNDO_STEP = 0.05s;
constexpr Seconds AVATAR_MOVE = 1s;
/// A refresh is followed by the players' entrances, which must end before the avatars move on.
constexpr Seconds REFRESH_AVATAR_WAIT = 2s;
/// Time to read the line and the revealed hands, and then the hands alone.
constexpr Seconds LINE_LINGERS = 2.5s;
constexpr Seconds HANDS_LINGER = 1s;
constexpr Seconds PANEL_FADE_IN = 0.5s;
constexpr Seconds PANEL_STAYS = 3s;
constexpr Seconds PANEL_FADE_OUT = 1s;
constexpr Seconds FINAL_SCREEN_STEP = 0.3s;
constexpr Seconds RANKING_DELAY = 6s;

void clearAway(const DominoPieces& pieces) {
    for (const auto& piece : pieces)
        piece->removeFromParent();
}

/// The server sends the notice of a pass as an error, with the nick filled in.
bool isPassNotice(const std::string& text) {
    // Compares only what follows the placeholder: a notice such as "{0} passes" is matched by "
    // passes", whatever the nick. Without a brace, npos + 1 wraps to 0 and the whole text is
    // compared.
    const std::string notice = tr("playerPassedTurn2");
    return QXStringUtils::contains(text, notice.substr(notice.find('}') + 1));
}

} // namespace

// Travels by value through the queued steps that close a hand, so that nothing announced meanwhile
// can change it.
struct DominoGameScreen::HandEnd {
    int total1 = 0;
    int total2 = 0;
    bool showPanel = false;
    /// Sent once the scores are shown, unless empty.
    std::string request{};
};

DominoGameScreen::DominoGameScreen(const TableSetup& setup) : GameScreen(setup) {
    // Must be narrowed before setUp, which builds the board's rows and walks the seats from this
    // list.
    if (isDominoMano())
        directions = {"NORTH", "SOUTH"};
    charsPerSeconds = MESSAGE_CHARS_PER_SECOND;
}

DominoGameScreen::~DominoGameScreen() = default;

std::shared_ptr<Clip> DominoGameScreen::getGameScreen() {
    return makeClip(isDominoMano() ? "DominoManoGameScreen" : "DominoGameScreen");
}

void DominoGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard(false);
    passButton_ = std::make_unique<PassButton>(*this, own(&DominoGameScreen::onPassClick));
    board_ = std::make_unique<DominoBoard>(*this);
    board_->dealt.connect(own([this] { propagateMethod("onReadyToPlay"); }));
    // Each purchase may take the last tile, after which the button offers a pass instead.
    board_->bought.connect(own([this] { passButton_->setBuying(board_->hasBoneyardTiles()); }));
    board_->layer->onTap(own(&DominoGameScreen::onPieceTap));
    input_ = std::make_unique<DominoInput>(*this, *board_);
    matchScreen_ = make<DominoGameMatchScreen>(isDominoMano());
    matchScreen_->setGameLogo(getGameLogo());

    for (const Position& position : directions)
        seats().avatarAt(position)->gotoAndStop("buraco");
    makeChairsAnimations();
    toggleCurrentPlayerLights(false);

    // Comes last, because the engine may call back into the board, the button and the panel as
    // soon as it begins.
    if (autoBot && GameType::hasOffline(gameType)) {
        const auto system = std::make_shared<DominoSystem>(*this, appEngineContext(), isDominoMano() ? 2 : 4);
        setLocalEngine(system);
        system->onBeginConfirmation();
    }
}

void DominoGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    calls.add("playPiece", this, &DominoGameScreen::playPiece, true);
    calls.add("onPass", this, &DominoGameScreen::onPass);
    calls.add("changePassButtonVisibility", this, &DominoGameScreen::changePassButtonVisibility, true);
    calls.add("setOnPassPropagating", this, &DominoGameScreen::setOnPassPropagating);
    calls.add("externalMessage", this, &DominoGameScreen::externalMessage);
    calls.add("showMessageWithoutSound", this, &DominoGameScreen::showMessageWithoutSound);
    calls.add("updateScore", this, &DominoGameScreen::updateScore, true, "onEndMatch");
    calls.add("endMatch", this, &DominoGameScreen::endMatch);
    calls.add("refreshScoreboard", this, &DominoGameScreen::refreshScoreboard);
    calls.add("refreshFull", this, &DominoGameScreen::refreshFull, DOUBLE_SIX.id());
    calls.ignore({"yourTurn", "onBuy", "handSorted", "boardNotFull"});
}

bool DominoGameScreen::isDominoMano() const {
    return QXStringUtils::toUpperCase(gameType) == GameType::DOMINOMANO;
}

// Null when the game is not run by a local domino engine; requests are then phrased differently in
// onPieceTap.
const DominoSystem* DominoGameScreen::engine() const {
    return dynamic_cast<const DominoSystem*>(localSystem.get());
}

std::string DominoGameScreen::getVipMark(const Position& position) const {
    return position == "EAST" ? "bottom_left" : "bottom_right";
}

void DominoGameScreen::languageChanged() {
    GameScreen::languageChanged();
    passButton_->changeTextPassButton();
}

// A step queued from inside another joins the timeline only when the outer one runs, and so lands
// behind everything appended in between. Nested calls below rely on this.
void DominoGameScreen::queueStep(std::function<void()> step) {
    animTimeline.call(own(std::move(step)), STEP);
}

// True means that the call has been stored and the caller must return at once. The stored call has
// to repeat the caller with the same arguments, captured by value.
bool DominoGameScreen::heldBack(std::function<void()> call) {
    if (handEnding_)
        heldCalls_.push_back(std::move(call));
    return handEnding_;
}

void DominoGameScreen::setTableNumber(int tableNumber) {
    GameScreen::setTableNumber(tableNumber);
    scoreboard->setTableNumber(tableNumber);
}

void DominoGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    if (!hasSeat(position))
        return;
    scoreboard->setTeamPlayer(position, nick);
    GameScreen::enterPlayer(position, nick, avatar);
    showOnPanel(position);
    // Outside a running hand the avatar stays where the base class has put it, and after a refresh
    // the avatars are moved together instead.
    if (gameBegan && !isRefresh_)
        createTween(*seats().avatarAt(position), obj(getBeganAvatarEnter(position)), AVATAR_MOVE);
}

void DominoGameScreen::setAvatarImg(const std::string& nick, const Bytes& picture) {
    GameScreen::setAvatarImg(nick, picture);
    showOnPanel(getPosition(nick));
}

void DominoGameScreen::showOnPanel(const Position& position) {
    if (const Avatar* avatar = seats().avatarAt(position))
        matchScreen_->setPlayer(position, getNickByPosition(position), *avatar);
}

void DominoGameScreen::beginDistribution() {
    announceDeal();
    if (heldBack([this] { beginDistribution(); }))
        return;
    theGameHasBegan_ = true;
    // Queued, so that the old hand's remaining moves play out before its tiles are removed.
    queueStep([this] { setUpDeal(); });
    removeGameLogo();
    hideBotsButton();
}

void DominoGameScreen::setUpDeal() {
    board_->createPiecesOnTable();
    // A play left unconfirmed in the old hand must not be matched with an echo in the new one.
    unconfirmedPlay_.reset();
    toggleCurrentPlayerLights(false);
    animTimeline.append(tween(STEP));
    hideErrorMessage();
    animTimeline.append(moveAvatars("avatar_mini_", AVATAR_MOVE));
    // The zoom runs on the first deal of a game only; closeGame sets the flag again for the next.
    if (std::exchange(firstDist_, false))
        animTimeline.append(zoomTableIn()).onStart(sound("ZoomInSound"));
    board_->fadeInPool();

    GameScreen::beginDistribution();
    input_->setEnabled(false);
    passButton_->hide();
    passButton_->setBuying(isDominoMano());
}

void DominoGameScreen::distribute(const Position& position, const std::string& pieceId) {
    if (heldBack([=, this] { distribute(position, pieceId); }))
        return;
    // Queued behind the step that lays the pool, since a tile dealt earlier would come from the
    // old one.
    queueStep([this, position, pieceId] { board_->distribute(position, pieceId); });
}

void DominoGameScreen::setCurrentPlayer(const Position& position) {
    if (heldBack([=, this] { setCurrentPlayer(position); }))
        return;
    if (!hasSeat(position))
        return;
    onPassPropagating_ = false;
    // Announcing the same seat again keeps the turn number, and with it any input that is already
    // open.
    if (std::exchange(currentPlayerPosition, position) != position)
        closeHand();
    queueStep([this, position, turn = turn_] {
        // A later turn may have been announced meanwhile, and the next play belongs to that one.
        const Position announced = currentPlayerPosition;
        // The base class is given this step's seat to show, and the seat announced last is then
        // put back.
        GameScreen::setCurrentPlayer(position);
        currentPlayerPosition = announced;
        queueStep([this, position, turn] {
            queueStep([this, position, turn] {
                // Decided when the step runs. If the turn was 5 when queued and a play has since
                // made it 6, the numbers differ and the input stays closed, even if the seat is
                // the user's.
                setInputEnabled(turn == turn_ && position == myPlayerPos && !handEnding_ && !isGameOver());
            });
        });
    });
}

void DominoGameScreen::closeHand() {
    // The number only grows, so a step that remembers an older turn can never match it again.
    ++turn_;
    input_->setEnabled(false);
}

void DominoGameScreen::setInputEnabled(bool enabled) {
    passButton_->fade(enabled);
    input_->setEnabled(enabled);
}

void DominoGameScreen::changePassButtonVisibility(bool visible, bool force) {
    passButton_->fade(visible, force);
}

/// With two players the double six may lie in the boneyard: the highest double opens, or else the highest tile.
Tile DominoGameScreen::openingTile() const {
    const DominoPieces& hand = board_->myHand().pieces();
    if (!isDominoMano() || hand.empty())
        return DOUBLE_SIX;
    // Pairs compare their first part first, so a double beats any other tile: of 6-5 and 2-2 the
    // latter opens. Tiles are compared with each other only when both or neither are doubles.
    const auto rank = [](const auto& piece) { return std::pair(piece->tile().isDouble(), piece->tile()); };
    return std::ranges::max(hand, {}, rank)->tile();
}

bool DominoGameScreen::checkValidPlay(Tile tile, int side) const {
    if (!isUsersTurn())
        return false;
    // The opening tile is prescribed in the first hand of a game only. endMatch counts the hands,
    // and showResult sets the count back to 0.
    if (board_->line().isEmpty())
        return matchCount_ > 0 || tile == openingTile();
    return tile.holds(board_->line().getLastPieceFreeNumber(side));
}

void DominoGameScreen::playPiece(const std::string& pieceId, int side, bool echo) {
    if (heldBack([=, this] { playPiece(pieceId, side, echo); }))
        return;
    hideCurrentPlayerLight();
    SoundMananger::stopLoop();
    closeHand();
    // Without echo this is the user's own move, shown before it is confirmed and remembered for
    // comparison. An echo on the user's turn is checked against it, and one on another seat's turn
    // is simply shown.
    if (!echo) {
        unconfirmedPlay_ = Tile::parse(pieceId);
        unconfirmedSide_ = side;
        playPieceImpl(pieceId, side, true);
    } else if (isUsersTurn()) {
        echoOwnPlay(pieceId, side);
    } else {
        queuePlay(pieceId, side);
    }
}

/// Every seat's play takes the same steps, so that none overtakes another.
void DominoGameScreen::queuePlay(const std::string& pieceId, int side) {
    const auto show = [this, pieceId, side] { playPieceImpl(pieceId, side); };
    if (isDominoMano())
        // Behind the moves of a tile that was bought just before.
        queueStep([this, show] { queueStep(show); });
    else
        queueStep(show);
}

void DominoGameScreen::echoOwnPlay(const std::string& pieceId, int side) {
    // One echo uses up the remembered play. If nothing was remembered, the tile is played from the
    // hand like another seat's.
    const auto shown = std::exchange(unconfirmedPlay_, std::nullopt);
    const auto echoed = Tile::parse(pieceId);
    // An opening tile has no end.
    const bool sameEnd = side == unconfirmedSide_ || board_->line().getPieces().size() == 1;
    // The line cannot tell: it may still hold a tile that is about to be taken back.
    if (echoed && echoed == shown && sameEnd)
        return;
    // If 3-4 was shown on the left and comes back for the right, it is no longer in the hand,
    // hence the test for the same tile. Another tile must still be in the hand, or there is
    // nothing to put in the shown one's place. The undo is appended first, so it precedes the new
    // play.
    if (shown && echoed && (echoed == shown || board_->myHand().find(*echoed)))
        animTimeline.call(own([this, shown] { board_->takeBack(*shown); }), UNDO_STEP);
    queuePlay(pieceId, side);
}

void DominoGameScreen::playPieceImpl(const std::string& pieceId, int side, bool saveAnim) {
    input_->setHelpInvisible();
    // Closes the pass button as well, which closeHand leaves alone.
    setInputEnabled(false);
    board_->play(pieceId, side, saveAnim);
}

void DominoGameScreen::onPieceTap(PointerEvent& tap) {
    const auto* piece = dynamic_cast<DominoPiece*>(tap.target);
    const DominoRow* row = piece ? board_->rowOf(*piece) : nullptr;
    // Tiles of the pool and the line are in no row, and a tap on the user's own tile is not a
    // request of this kind.
    if (!row || row == &board_->myHand())
        return;
    if (row->kind() != DominoRow::Kind::Boneyard)
        showPlayers();
    else if (!engine())
        requestPassOrBuy("onBuyOrPass", {piece->getID()});
    else if (passButton_->isOffered())
        onPassClick();
}

void DominoGameScreen::onPassClick() {
    input_->setHelpInvisible();
    if (!isUsersTurn())
        return;
    // Each tile is tried at both ends, because a single fitting one is enough to refuse the pass
    // or purchase.
    const bool canPlay = std::ranges::any_of(board_->myHand().pieces(), [this](const auto& piece) {
        return checkValidPlay(piece->tile(), LEFT_SIDE) || checkValidPlay(piece->tile(), RIGHT_SIDE);
    });
    if (canPlay)
        showMessage(tr(board_->hasBoneyardTiles() ? "youCannotBuy" : "youCannotPass"));
    else
        requestPassOrBuy("onPass", {});
}

void DominoGameScreen::requestPassOrBuy(const std::string& method, const Args& args) {
    // Lets one request out at a time, so that a double tap does not buy twice. The lock is
    // released a step after the answer, or by the next turn.
    if (std::exchange(onPassPropagating_, true))
        return;
    passButton_->fade(false);
    const auto answered = [this](const Value& stillOffered) {
        passButton_->fade(stillOffered.to<bool>());
        queueStep([this] { onPassPropagating_ = false; });
    };
    // An error is handled like an answer that still offers the button, so a failed request can be
    // repeated.
    propagateMethod(method, args, own(answered), plainError(*this, own([answered] { answered(true); })));
}

void DominoGameScreen::onPass() {
    if (heldBack([this] { onPass(); }))
        return;
    if (Clip* notice = getObj("pass_turn_anim_" + currentPlayerPosition))
        notice->gotoAndPlay(1);
    SoundMananger::playSound("PassSound");
    hideCurrentPlayerLight();
}

void DominoGameScreen::errorMessage(const std::string& text) {
    input_->cancelDrag();
    if (isUsersTurn())
        passButton_->fade(true, false);
    if (isPassNotice(text))
        showMessage(text, isDominoMano() ? nullptr : &animTimeline);
    else if (isDominoMano())
        GameScreen::errorMessage(text);
    else
        GameScreen::errorMessage(text, animTimeline);
}

void DominoGameScreen::externalMessage(const std::string& text) {
    errorMessage(text);
    if (isUsersTurn())
        passButton_->fade(true);
}

void DominoGameScreen::updateScore(int total1, int total2, bool showScoreboard, const std::string& methodToPropagate) {
    if (heldBack([=, this] { updateScore(total1, total2, showScoreboard, methodToPropagate); }))
        return;
    // From here until updateScoreTimeline the next hand's calls are held back. Set after the check
    // above, or this call would store itself.
    handEnding_ = true;
    passButton_->hide();
    input_->setEnabled(false);
    const HandEnd end{total1, total2, showScoreboard, methodToPropagate};
    // The last play may itself be two steps deep, in queuePlay. With the same depth and a later
    // start this runs behind it, so the tile has left its hand before the rows are revealed.
    queueStep([this, end] { queueStep([this, end] { revealHands(end); }); });
}

void DominoGameScreen::revealHands(const HandEnd& end) {
    std::vector<Tween> moves = board_->revealHands();
    for (const Position& position : directions) {
        Tween& leave = moves.emplace_back(tween(*seats().avatarAt(position), AVATAR_MOVE));
        if (position == myPlayerPos)
            leave.alpha(0);
        else
            leave.to(obj(getBeganAvatarExit(position)).position());
    }
    // The lights would be left round empty seats.
    toggleCurrentPlayerLights(false);
    animTimeline.append(moves);
    // Holds its own copy of the line's tiles, so it removes exactly those, whatever the board
    // holds by then.
    animTimeline.call(own([line = board_->piecesOnLine()] { clearAway(line); }), LINE_LINGERS);
    animTimeline.call(own([this, end] { updateScoreTimeline(end); }), HANDS_LINGER);
}

void DominoGameScreen::updateScoreTimeline(const HandEnd& end) {
    showTotals(end.total1, end.total2);
    toggleCurrentPlayerLights(false);
    // The request goes out a step after the totals are set, and an empty name sends nothing.
    queueStep([this, request = end.request] {
        if (!request.empty())
            propagateMethod(request);
    });
    // Queued ahead of the replayed calls, so that the next deal starts behind the panel's fades.
    if (end.showPanel)
        showPanel();
    // Lowered before the replay, or each call would be stored again. If a replayed call ends
    // another hand, the flag rises anew and the remaining calls go into the fresh list, still in
    // order.
    handEnding_ = false;
    for (const auto& call : std::exchange(heldCalls_, {}))
        call();
}

void DominoGameScreen::showTotals(int total1, int total2) {
    scoreboard->updateScore(total1, total2);
    matchScreen_->updateScore(total1, total2);
}

void DominoGameScreen::showPanel() {
    matchScreen_->setPosition(PANEL_PLACE);
    matchScreen_->setAlpha(0);
    // The panel joins the screen when its fade starts, not when it is queued.
    animTimeline.append(tween(*matchScreen_, PANEL_FADE_IN).alpha(1)).onStart(own([this] {
        gameScreen->addChild(matchScreen_);
    }));
    animTimeline.append(tween(*matchScreen_, PANEL_FADE_OUT).alpha(0).delay(PANEL_STAYS))
        .onEnd(own([this, revealed = board_->piecesInHands()] {
            matchScreen_->removeFromParent();
            clearAway(revealed);
        }));
}

void DominoGameScreen::endMatch() {
    // Unless it closes a later hand, this call is part of the end that is under way.
    if (!heldCalls_.empty() && heldBack([this] { endMatch(); }))
        return;
    const auto close = [this] {
        input_->setHelpInvisible();
        for (const Position& position : directions)
            matchScreen_->setPlayVip(position, getUserVip(position));
        // From the second hand on any tile may open, as checkValidPlay reads this count.
        ++matchCount_;
        board_->clearBoneyard();
    };
    animTimeline.call(own(close), SHORT_STEP);
}

void DominoGameScreen::refreshScoreboard(int total1, int total2) {
    if (heldBack([=, this] { refreshScoreboard(total1, total2); }))
        return;
    const auto show = [=, this] {
        scoreboard->updateScore(total1, total2);
        // The base for the next hand's gain: with 40 remembered, a later total of 55 shows 15
        // points.
        matchScreen_->rememberTotals(total1, total2);
    };
    // The next game's blank totals wait until the result has read this one's.
    resultDue_&& total1 == 0 && total2 == 0 ? queueStep(show) : show();
}

void DominoGameScreen::endGame(const Value& gameInfo) {
    // Raised before the result can be held back, so that blank totals arriving in the meantime
    // know to wait.
    resultDue_ = true;
    // Read now: a seat may change hands while the last hand is still being shown.
    closeGame(scoreboard->getTeamNames(), gameInfo);
}

void DominoGameScreen::closeGame(const Teams& teams, const Value& gameInfo) {
    // The teams are passed as an argument so that a replay still uses the names read in endGame.
    if (heldBack([=, this] { closeGame(teams, gameInfo); }))
        return;
    theGameHasBegan_ = false;
    input_->setHelpInvisible();
    passButton_->hide();
    const auto clear = [this] {
        board_->createPiecesOnTable();
        firstDist_ = true;
    };
    animTimeline.call(own(clear), SHORT_STEP);
    animTimeline.call(own([=, this] { showResult(teams, gameInfo); }), FINAL_SCREEN_STEP);
}

void DominoGameScreen::showResult(const Teams& teams, const Value& gameInfo) {
    // Once lowered, refreshScoreboard shows blank totals without queueing them.
    resultDue_ = false;
    matchCount_ = 0;
    const auto [total1, total2] = scoreboard->getScores();
    showFinalScreen({teams[0], teams[1], total1, total2});
    passButton_->fade(false);
    GameScreen::endGame(gameInfo);
}

void DominoGameScreen::setFinalScreenRankingData(const Value& ranking, const std::string& myPoints) {
    after(RANKING_DELAY, own([=, this] {
              // Tested after the delay: if the user has already left the final screen and no
              // result is pending, the ranking is dropped.
              if (isFinalScreenUp() || resultDue_)
                  GameScreen::setFinalScreenRankingData(ranking, myPoints);
          }));
}

void DominoGameScreen::onGameEnded() {
    // Set by beginDistribution and cleared by closeGame. While it is set a hand belongs on the
    // table, so only the totals are blanked and the avatars and zoom stay.
    if (theGameHasBegan_)
        return showTotals(0, 0);
    updateScore(0, 0, false, "");
    seats().avatarAt(myPlayerPos)->show();
    std::vector<Tween> moves = moveAvatars("avatar_show_", AVATAR_MOVE);
    moves.push_back(zoomTableOut());
    animTimeline.append(moves);
    GameScreen::onGameEnded();
}

void DominoGameScreen::refreshFull(const Ids& piecesOnTable, const Ids& handSouth, const Ids& handNorth,
                                   const Ids& handEast, const Ids& handWest, const std::string& initPieceId) {
    if (heldBack([=, this] { refreshFull(piecesOnTable, handSouth, handNorth, handEast, handWest, initPieceId); }))
        return;
    isRefresh_ = true;
    GameScreen::beginDistribution();
    hideErrorMessage();
    // With two players the WEST list holds the boneyard's tiles, since the board keeps that row
    // under the same name.
    const std::map<Position, Ids> hands{
        {"SOUTH", handSouth}, {"NORTH", handNorth}, {"EAST", handEast}, {"WEST", handWest}};
    queueStep([this, piecesOnTable, initPieceId, hands] {
        input_->setHelpInvisible();
        unconfirmedPlay_.reset();
        if (std::exchange(firstDist_, false)) {
            // No zooming time: the tiles are restored to a table that is already at playing size.
            animTimeline.append(zoomTableIn(0s)).onStart(sound("ZoomInSound"));
            toggleCurrentPlayerLights(false);
        }
        animTimeline.append(board_->rebuild(piecesOnTable, initPieceId, hands));
        passButton_->setBuying(board_->hasBoneyardTiles());
    });
    // Waits by the clock and only then joins the timeline, so the avatars do not hold up the
    // tiles' fade.
    after(REFRESH_AVATAR_WAIT, own([this] { animTimeline.append(moveAvatars("avatar_mini_", AVATAR_MOVE)); }));
}

} // namespace kelmora::domino
