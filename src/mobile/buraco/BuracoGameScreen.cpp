/*
 * Runs a Buraco or Tranca table by passing the calls of the server or of a local engine to the
 * parts of the current Round. A Round holds the cards of one hand and is replaced whole, never
 * emptied, between hands. When a hand ends, endMatch keeps the result in dueSheet_, and
 * callMatchGameScreen turns it into a score sheet, either after a delay or as soon as a call for
 * the next hand arrives. The running totals in gameTotals_ pass from sheet to sheet until endGame
 * clears them.
 */
#include "mobile/buraco/BuracoGameScreen.h"

#include "mobile/buraco/BuracoEndGameScreen.h"
#include "mobile/buraco/GameDurationSelect.h"
#include "mobile/buraco/Round.h"
#include "mobile/buraco/system/BuracoSystem.h"
#include "mobile/game/GameType.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/MatchResult.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {

using namespace buraco;

namespace {

constexpr Seconds AVATAR_SLIDE = 0.5s;
// Counts from the start of the slide in, so with 0.5 s of sliding the avatars stand still for
// about 1.5 s.
constexpr Seconds AVATARS_SHOWN = 2s;
constexpr Seconds SLOW_AVATAR_SLIDE = 1s;
/// Somebody who joins a match is shown to the others for this long.
constexpr Seconds NEWCOMER_SHOWN = 3s;
/// Time to look at the table as the hand ended.
constexpr Seconds SCORE_DELAY = 5s;
// Lets the cleared table be seen for a moment before the sheet takes the scoreboard's place.
constexpr Seconds SCORE_PAUSE = 0.5s;
constexpr Point SCORE_PLACE{87.5, 0};
constexpr double KEL_SCOREBOARD_RISE = 8;
constexpr double KEL_ICON_SCALE = 0.8;
constexpr double KEL_ICON_TOP = 3;
constexpr double KEL_MESSAGE_TOP = 346;

} // namespace

// Later loops over the seats go by `directions`, so a table for two must drop WEST and EAST before
// setUp looks up the balloons.
BuracoGameScreen::BuracoGameScreen(const TableSetup& setup) : GameScreen(setup), variant(Variant::of(setup.gameType)) {
    if (!variant.isFourPlayers)
        directions = {"NORTH", "SOUTH"};
}

// Defined where Round is a complete type, which the unique_ptr needs in order to delete it.
BuracoGameScreen::~BuracoGameScreen() = default;

void BuracoGameScreen::setUp() {
    GameScreen::setUp();
    // At index 0 the layer lies beneath everything else in guiLayer.
    guiLayer->addChildAt(scoreboardLayer_, 0);
    namePlates_.moveTo(*scoreboardLayer_);
    // Above the melds' touch boxes, or a tap on a balloon would play the selected cards.
    for (const Position& position : directions)
        scoreboardLayer_->addChild(obj("msg_" + position));
    // First, since the scoreboard brings the message back to where it finds it.
    if (variant.isMeldsVertical())
        makeRoomForColumns();
    scoreboardLayer_->addChild(setUpScoreboard());
    if (gameType == GameType::KELBURACO)
        scoreboard->moveBy(0, -KEL_SCOREBOARD_RISE);
    // Creates the first Round; until then round() throws.
    clearCards();
    updateScore(0, 0);
    makeChairsAnimations();
    // Comes last, so that the engine starts on a table that already has its Round and its
    // scoreboard.
    checkCreateLocalBot();
}

void BuracoGameScreen::makeRoomForColumns() {
    errorMsg->setY(KEL_MESSAGE_TOP);
    for (const char* name : {"MenuIcon", "ChatIcon"}) {
        Clip& icon = guiLayer->child(name);
        icon.setScale(KEL_ICON_SCALE);
        // Shrinks the icon's distance from the side in the same ratio as the icon: one that stood
        // 100 from WIDE_SIDE now stands 80 from it.
        icon.setPosition(std::lerp(Layout::WIDE_SIDE, icon.x(), KEL_ICON_SCALE), KEL_ICON_TOP);
    }
}

void BuracoGameScreen::deInit() {
    GameScreen::deInit();
    dismiss(gameDurationSelect_);
    scoreboardLayer_->removeFromParent();
    // From here on round() throws, so a play that arrives late raises an error instead of touching
    // cards that are gone.
    round_.reset();
}

std::shared_ptr<Clip> BuracoGameScreen::getGameScreen() {
    return makeClip("BuracoScreen");
}

void BuracoGameScreen::createShared() {
    // Skipped only for plain BURACO with autoBot set. The test differs from the one in
    // checkCreateLocalBot, which asks the variant for a local engine.
    if (!autoBot || gameType != GameType::BURACO)
        GameScreen::createShared();
}

void BuracoGameScreen::checkCreateLocalBot() {
    if (!autoBot || !variant.hasLocalEngine)
        return;
    // Must come before engine(), which finds the engine through localSystem.
    setLocalEngine(std::make_shared<BuracoSystem>(*this, gameType, appEngineContext()));
    engine()->init();
    SoundMananger::playSound("CompleteWithBotsSound");
}

void BuracoGameScreen::registerCalls(CallTable& calls) {
    using Table = BuracoGameScreen;
    using OptionalIds = std::optional<CardIds>;
    GameScreen::registerCalls(calls);
    calls.add("createDeck", this, &Table::createDeck);
    // The value after the handler stands for its last parameter, so a call without the flag is
    // taken as refresh = false.
    calls.add("beginDistribution2", this, &Table::beginDistribution2, false);
    calls.add("distributeBuraco", this, &Table::distributeBuraco, false);
    calls.add("handSorted", this, &Table::handSorted);
    calls.add("setBoughtThisTurn", this, &Table::setBoughtThisTurn);
    calls.add("boughtFromDrawDeck", this, &Table::boughtFromDrawDeck);
    calls.add("boughtDiscardPile", this, &Table::boughtDiscardPile);
    calls.add("discardCard", this, &Table::discardCard);
    calls.add("updateFoot", this, &Table::updateFoot);
    calls.add("moveFootToDeck", this, &Table::moveFootToDeck);
    calls.add("moveFootToHand", this, &Table::moveFootToHand);
    calls.add("updateScore", this, &Table::updateScore);
    calls.add("endMatch", this, &Table::endMatch);
    calls.ignore({"clearHand"});

    // Where the server's form of a call allows more than the engine's, or the engine has none.
    calls.add(
        "adjustCardsOnHand",
        [this](const Position& position, const OptionalIds& hand, bool, const Value&) {
            // Without a hand there is nothing to adjust, and the cards stay as they are.
            if (hand)
                adjustCardsOnHand(position, *hand);
        },
        false, Value());
    calls.add(
        "meldPlayed",
        [this](const Position& position, int index, const OptionalIds& meld, const OptionalIds& hand, bool refresh) {
            round().melds.meldPlayed(seatNamed(position), index, meld, hand, refresh);
        },
        false);
    calls.add(
        "updateTopCard",
        [this](const std::string& topCard, bool refresh) { round().drawPile.updateTopCard(topCard, refresh); }, false);
    calls.add("moveCardFromDeckToDiscard", [this](const std::string& id, const std::string& topCard) {
        round().drawPile.moveCardFromDeckToDiscard(id, topCard);
    });
    calls.add("createCardOnDiscard",
              [this](const std::string& id, int size) { round().discardPile.createCardOnDiscard(id, size); });
    // The size that comes with the call is not used.
    calls.add("refreshDiscardSize", [this](int) { round().discardPile.refreshDiscardSize(); });
    // Keep the order south, north, east, west. All four are plain flags, so a swapped pair would
    // still compile.
    calls.add("refreshFoots", [this](bool south, bool north, bool east, bool west, int footsLeft) {
        round().mortos.refreshFoots({south, north, east, west}, footsLeft);
    });
}

// Ask again after anything that may replace the Round, such as clearCards or callMatchGameScreen;
// a reference kept from before would point to a deleted one.
Round& BuracoGameScreen::round() const {
    if (!round_)
        throw std::logic_error("The Buraco table has closed");
    return *round_;
}

// Null when the table has no local engine, so callers other than checkCreateLocalBot must test it.
BuracoSystem* BuracoGameScreen::engine() const {
    return dynamic_cast<BuracoSystem*>(localSystem.get());
}

void BuracoGameScreen::clearCards() {
    replaceRound();
    toggleCurrentPlayerLights(false);
}

void BuracoGameScreen::replaceRound() {
    // The old Round goes before the new one is built, so that two never share the table. Whatever
    // it knew, boughtThisTurn included, is lost unless the caller saves it.
    round_.reset();
    round_ = std::make_unique<Round>(*this, variant);
    // The signal belongs to the new Round's selection, so it has to be connected again each time.
    round_->selection.otherHandPressed.connect(own(&BuracoGameScreen::clickedOnAvatar));
    namePlates_.eraseNameTexts();
}

Seconds BuracoGameScreen::getCardTime(bool refresh) const {
    // Cards of a restored hand take their places at once instead of travelling.
    return refresh ? 0s : CARD_TIME;
}

void BuracoGameScreen::setTableNumber(int tableNumber) {
    GameScreen::setTableNumber(tableNumber);
    scoreboard->setTableNumber(tableNumber);
}

void BuracoGameScreen::sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay) {
    if (const BuracoSystem* local = engine())
        local->logProblemReport();
    GameScreen::sendTicket(text, std::move(onOk), std::move(onError), overlay);
}

// Seats and turns

void BuracoGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatarId) {
    // A position that has no avatar at this table is ignored.
    Avatar* avatar = seats().avatarAt(position);
    if (!avatar)
        return;
    scoreboard->setTeamPlayer(position, nick);
    avatar->gotoAndStop("buraco");
    avatar->onTap(own(&BuracoGameScreen::clickedOnAvatar));
    GameScreen::enterPlayer(position, nick, avatarId);
    // During a game the avatars rest off the table, so a newcomer's slides away again after being
    // shown.
    if (gameBegan)
        createTween(*avatar, obj("avatar_off_" + position), SLOW_AVATAR_SLIDE, NEWCOMER_SHOWN);
}

void BuracoGameScreen::hideHand(const Position& position) {
    GameScreen::hideHand(position);
    // Takes back the name that enterPlayer wrote on the scoreboard.
    scoreboard->setTeamPlayer(position, "");
}

void BuracoGameScreen::showPlayers() {
    if (!gameBegan)
        return;
    moveAvatars("avatar_show_", AVATAR_SLIDE);
    // Asks again whether the game runs, since it may end within these two seconds, and onGameEnded
    // wants the avatars to stay in view.
    after(AVATARS_SHOWN, own([this] {
              if (gameBegan)
                  moveAvatars("avatar_off_", AVATAR_SLIDE);
          }));
}

void BuracoGameScreen::clickedOnAvatar() {
    // Does nothing before the game has begun, but the names and card counts below are shown even
    // then.
    showPlayers();
    namePlates_.showNames([this](Seat seat) { return static_cast<int>(round().hands.of(seat).size()); });
}

void BuracoGameScreen::setCurrentPlayer(const Position& position) {
    // Cleared before the turn is announced, so that no turn starts with the purchase of the one
    // before.
    round().boughtThisTurn = false;
    GameScreen::setCurrentPlayer(position);
    if (position == myPlayerPos)
        round().blink.remindToBuy();
}

void BuracoGameScreen::currentPlayerStarted(const Position& position, Clip& light) {
    GameScreen::currentPlayerStarted(position, light);
    if (isMyTurn())
        round().discardGestures.onTurn();
}

void BuracoGameScreen::userMessage(const std::string& nick, const std::string& text, const Position& position) {
    // A balloon at the player's own seat would cover the piles.
    if (QXStringUtils::toUpperCase(position) == myPlayerPos)
        appendMsgOnChat(nick, text);
    else
        GameScreen::userMessage(nick, text, position);
}

void BuracoGameScreen::errorMessage(const std::string& text) {
    GameScreen::errorMessage(text);
    round().discardGestures.onRefused();
}

void BuracoGameScreen::updateScore(int total1, int total2) {
    // Both displays show the same totals and have to change together.
    scoreboard->updateScore(total1, total2);
    obj("points").text("nos_pts").setText(total1);
    obj("points").text("eles_pts").setText(total2);
}

// The start of a match and of a hand

void BuracoGameScreen::drawBotsButton() {
    // The offer replaces this question as it does the start button.
    dismiss(gameDurationSelect_);
    GameScreen::drawBotsButton();
}

void BuracoGameScreen::beginConfirmation() {
    // Shows a sheet that is still due before the next question is put.
    callMatchGameScreen();
    if (roomType != "GALERA" && roomType != "TREINO" && roomType != "FACEBOOK")
        return GameScreen::beginConfirmation();
    // A repeated call replaces the open question, so there is never more than one.
    dismiss(gameDurationSelect_);
    gameDurationSelect_ =
        make<GameDurationSelect>(animTimeline, own([this](int mode) { propagateMethod("onMatchesChoice", {mode}); }));
    gameScreen->addChild(gameDurationSelect_);
}

void BuracoGameScreen::createDeck(int deckSize) {
    // Has to come first: showing a due sheet replaces the Round, and a deck made before that would
    // vanish with it.
    callMatchGameScreen();
    round().drawPile.createDeck(deckSize);
}

void BuracoGameScreen::beginDistribution2(bool refresh) {
    callMatchGameScreen();
    GameScreen::beginDistribution();
    // A question left open still sends its answer. One that has just been answered fades out first.
    if (gameDurationSelect_)
        animTimeline.call(own([question = gameDurationSelect_] { question->hide(); }));
    // A hand that is annulled or restored in place has had no score sheet to clear it away.
    if (!round().cards.empty()) {
        // Both values live in the old Round and must be read before it is replaced. A hand
        // restored with 40 cards in the pile after a purchase gets a new Round with createDeck(40)
        // and the purchase set again.
        const int deckSize = round().drawPile.size();
        const bool bought = round().boughtThisTurn;
        // Not clearCards, which would also switch off the light of a turn already named.
        replaceRound();
        createDeck(deckSize);
        // The turn of a restored hand may have been named already.
        if (refresh)
            setBoughtThisTurn(bought);
        else
            toggleCurrentPlayerLights(false);
    }
    // A restored hand keeps the score that is on display.
    if (!refresh)
        updateScore(0, 0);
    round().deal.begin(refresh);
}

void BuracoGameScreen::distributeBuraco(const Position& position, const std::string& cardId, int deckSize,
                                        const CardIds& hand, const std::string& topCard, bool refresh) {
    round().deal.distribute(seatNamed(position), cardId, deckSize, hand, topCard, refresh);
}

// Plays

void BuracoGameScreen::handSorted(const Position& position, const CardIds& hand) {
    round().hands.handSorted(seatNamed(position), hand);
}

void BuracoGameScreen::adjustCardsOnHand(const Position& position, const CardIds& hand) {
    const Seat seat = seatNamed(position);
    // The new hand is stored at once, while its movement waits for its turn on the timeline.
    round().hands.set(seat, hand);
    animTimeline.append(round().hands.adjustCardsOnHand(seat));
}

void BuracoGameScreen::setBoughtThisTurn(bool bought) {
    round().boughtThisTurn = bought;
    if (bought)
        round().blink.resetCountColor();
    else
        round().blink.remindToBuy();
}

void BuracoGameScreen::boughtFromDrawDeck(const Position& position, const std::string& cardId, const CardIds& hand,
                                          const std::string& topCard) {
    round().drawPile.boughtFromDrawDeck(seatNamed(position), cardId, hand, topCard);
}

void BuracoGameScreen::boughtDiscardPile(const Position& position, const CardIds& hand, const CardIds& pile) {
    round().discardPile.boughtDiscardPile(seatNamed(position), hand, pile);
}

void BuracoGameScreen::meldPlayed(const Position& position, int indexMeld, const CardIds& meld, const CardIds& hand,
                                  bool refresh) {
    round().melds.meldPlayed(seatNamed(position), indexMeld, meld, hand, refresh);
}

void BuracoGameScreen::discardCard(const Position& position, const std::string& cardId, const CardIds& hand,
                                   int discardSize) {
    round().discardPile.discardCard(seatNamed(position), cardId, hand, discardSize);
}

void BuracoGameScreen::updateFoot(const Position& position, int chosenFootNumber) {
    // Zero means that no foot has been chosen, so both are shown and the position does not matter.
    if (chosenFootNumber == 0)
        round().mortos.showBoth();
    else
        round().mortos.updateFoot(seatNamed(position), chosenFootNumber);
}

void BuracoGameScreen::moveFootToDeck() {
    round().mortos.moveFootToDeck();
}

void BuracoGameScreen::moveFootToHand(const Position& position, const CardIds& foot) {
    round().mortos.moveFootToHand(seatNamed(position), foot);
}

// The end of a hand and of the match

HandResult BuracoGameScreen::readResult(const Value& gameInfo) const {
    // Both endMatch and endGame read their result here, so the same rule decides about the alias
    // in both. A TREINO room passes none.
    return HandResult::read(gameInfo, roomType == "TREINO" ? std::nullopt : std::optional(QXMEUser::currentAlias()));
}

void BuracoGameScreen::endMatch(const Value& gameInfo) {
    dueSheet_ = readResult(gameInfo);
    // Hands are turned up only when the result has an entry for WEST; showHandsCards then reads
    // those of the other seats at this table.
    if (gameInfo.asMap().hasValue("WEST"))
        animTimeline.call(own([this, gameInfo] { showHandsCards(gameInfo); }));
    // This is the latest moment for the sheet. createDeck, beginDistribution2 or beginConfirmation
    // brings it forward if one comes within the five seconds.
    animTimeline.call(own(&BuracoGameScreen::callMatchGameScreen), SCORE_DELAY);
}

void BuracoGameScreen::showHandsCards(const Value& gameInfo) {
    scoreboard->closeScoreboard();
    for (const Position& position : directions)
        if (position != myPlayerPos)
            round().hands.reveal(seatNamed(position), gameInfo.get(position).to<CardIds>());
}

void BuracoGameScreen::callMatchGameScreen() {
    // Taking the result out makes the sheet appear once, however many callers follow. With nothing
    // due, the method changes nothing.
    const std::optional<HandResult> result = std::exchange(dueSheet_, std::nullopt);
    if (!result)
        return;
    // The next deal counts its lead time from here.
    animTimeline.reset();
    // Leaves an empty Round, so beginDistribution2 finds no cards afterwards and does not replace
    // it again.
    clearCards();
    hideLoadingIcon();

    // Worked out before gameTotals_ takes over the new totals, because the sheet shows the sum
    // from before this hand beside the one after it.
    const std::array earlierTotals{result->totalBefore(0, gameTotals_[0]), result->totalBefore(1, gameTotals_[1])};
    // The sheet of a game that was given up meanwhile leaves nothing to the next.
    if (gameBegan)
        gameTotals_ = result->gameTotals;
    Clip& sheet = scoreboardLayer_->add<BuracoEndGameScreen>(*this, variant, *result, earlierTotals);
    sheet.setPosition(SCORE_PLACE);
    // Stays hidden until the scoreboard goes, so that the two are exchanged in one step.
    sheet.hide();
    animTimeline.call(own([this, due = ref(sheet)] {
                          scoreboard->hide();
                          due->show();
                      }),
                      SCORE_PAUSE);
}

void BuracoGameScreen::onMatchEnded() {
    // Brings back the scoreboard that callMatchGameScreen hid for the sheet.
    scoreboard->show();
    GameScreen::onMatchEnded();
}

void BuracoGameScreen::endGame(const Value& gameInfo) {
    // Set before anything else, so that a sheet still due does not write its totals into the next
    // game.
    gameBegan = false;
    gameTotals_ = {};
    const auto [ours, theirs] = readResult(gameInfo).gameTotals;
    // Read before the base class ends the game, since a seat cleared through hideHand loses its
    // name here.
    const auto names = scoreboard->getTeamNames();
    GameScreen::endGame(gameInfo);
    showFinalScreen({.team1names = names[0], .team2names = names[1], .team1points = ours, .team2points = theirs});
    scoreboard->hide();
}

void BuracoGameScreen::onGameEnded() {
    scoreboard->show();
    // Another game may have begun in the meantime. Going on would clear its cards and bring the
    // avatars back over its table.
    if (gameBegan)
        return;
    // A match that was given up in the middle of a hand still has its cards on the felt.
    clearCards();
    moveAvatars("avatar_show_", SLOW_AVATAR_SLIDE);
    zoomTableOut();
    GameScreen::onGameEnded();
}

} // namespace kelmora
