/*
 * Turns the server's calls for a trick game into changes of the card lists, made as a call
 * arrives, and into steps on `animTimeline`, which show them later in the order queued. A hand
 * goes from the deal through its first sorted order to turns and tricks, and ends behind a match
 * panel. `turn_` and `sorted_` change on arrival, and queued steps or later calls check them to
 * tell what is out of date. A reconnection restores the cards between `beginRefresh` and
 * `endRefresh` instead of dealing them.
 */
#include "mobile/graphics/table/tricks/TrickGameScreen.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/tricks/MatchPanel.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::tricks {
namespace {

constexpr Seconds AVATAR_SLIDE = 1s;
constexpr Seconds TURN_PAUSE = 0.1s;
constexpr Seconds PANEL_FADE = 1s;

} // namespace

void TrickGameScreen::setUp() {
    GameScreen::setUp();
    setUpScoreboard();
    cards.setUp();
    southHand.setUp();
    toggleCurrentPlayerLights(false);
    makeChairsAnimations();
}

void TrickGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    calls.add("createDeck", [this](int size) {
        clearLists();
        cards.createDeck(size);
    });
    calls.add("sortHand", this, &TrickGameScreen::sortHand);
    calls.add("handSorted", [this](const Position& position, const Ids& ids) {
        if (position == myPlayerPos)
            handSorted(ids);
    });
    calls.add("playPiece",
              [this](const Position& position, const std::string& id) { playPiece(seatNamed(position), id); });
    calls.add("endTurn", [this](const Position& position) { endTurn(seatNamed(position)); });
    calls.add("endMatch", this, &TrickGameScreen::endMatch);

    calls.add("beginRefresh", [this] {
        clearLists();
        beginDistribution();
    });
    calls.add("refreshHand",
              [this](const Position& position, const Ids& ids) { cards.restoreHand(seatNamed(position), ids); });
    calls.add("refreshMeld", [this](const Position& position, const std::string& id) {
        cards.restorePlayed(seatNamed(position), id);
    });
    calls.add("refreshCaptured",
              [this](const Position& position, const Ids& ids) { refreshCaptured(seatNamed(position), ids); });
    calls.add("endRefresh", [this] {
        // Marks the restored hand as sorted already, so a later `handSorted` only moves cards and
        // does not send `onReadyToPlay`.
        sorted_ = true;
        endRefresh();
        // Once the cards can be seen; the turn may have been named before them.
        animTimeline.call(own([this] { southHand.setEnabled(true); }));
    });
}

// Seats

void TrickGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatarId) {
    // A position without an avatar is skipped whole: neither the scoreboard nor the base class
    // hears of the player.
    Avatar* avatar = seats().avatarAt(position);
    if (!avatar)
        return;
    writeOnScoreboard(position, nick);
    avatar->gotoAndStop("buraco");
    GameScreen::enterPlayer(position, nick, avatarId);
}

std::string TrickGameScreen::getVipMark(const Position& position) const {
    return position == "NORTH" || position == "EAST" ? "top_right" : "bottom_right";
}

void TrickGameScreen::showAvatars() {
    for (const auto& [position, nick] : getPlayersByPosition())
        seats().avatarAt(position)->show();
}

// The deal

void TrickGameScreen::beginDistribution() {
    sorted_ = false;
    // Locks south's hand at once, not when the timeline gets there. Cards become selectable again
    // in `endDistribution` or `endRefresh`.
    southHand.isCardsSelectable = false;
    southHand.setEnabled(false);
    southHand.lowerAll();
    // A hand that is called off has no panel to end its turn.
    if (!cards.hand(Seat::South).empty())
        animTimeline.call(own(&TrickGameScreen::endPlay));
    animTimeline.append(zoomTableIn());
    Moves moves = moveAvatars("avatar_game_", AVATAR_SLIDE);
    // Moves nothing itself: it starts along with the slide, so that the avatars show when the
    // sliding begins and not when the call arrives.
    moves.push_back(tween(AVATAR_SLIDE).onStart(own(&TrickGameScreen::showAvatars)));
    animTimeline.append(moves);
    GameScreen::beginDistribution();
}

void TrickGameScreen::clearLists() {
    southHand.letGo();
    cards.clearLists();
    labels.forget();
}

void TrickGameScreen::dealAll(const std::vector<std::pair<Seat, Ids>>& hands, bool showSouth) {
    Moves moves;
    for (const auto& [seat, ids] : hands)
        CollectionUtils::addAll(moves, cards.deal(seat, ids, showSouth));
    animTimeline.append(moves);
    animTimeline.call(own([this, showSouth] {
        southHand.setEnabled(showSouth);
        propagateMethod("onScreenReady");
    }));
}

// Builds the full order before changing anything, so an id that is not in the hand, or comes
// twice, drops the call and leaves `sorted_` as it was. Cards that the server left out follow the
// named ones: ids B, A for a hand A, B, C give B, A, C.
void TrickGameScreen::handSorted(const Ids& ids) {
    CardList order;
    CardList rest = cards.hand(Seat::South);
    for (const std::string& id : ids) {
        const CardRef card = findCard(rest, id);
        if (!card)
            return;
        std::erase(rest, card);
        order.push_back(card);
    }
    CollectionUtils::addAll(order, rest);

    // `exchange` gives the old value, so only the first order of a deal replaces the list and ends
    // the distribution; later ones only lay the cards out again.
    const bool first = !std::exchange(sorted_, true);
    if (first)
        cards.setHand(Seat::South, order);
    Moves moves = cards.layOut(Seat::South, order);
    if (first)
        moves.push_back(delayedStep(0s, own(&TrickGameScreen::endDistribution)));
    animTimeline.append(moves);
}

void TrickGameScreen::endDistribution() {
    southHand.isCardsSelectable = true;
    propagateMethod("onReadyToPlay");
}

// Tricks

void TrickGameScreen::setCurrentPlayer(const Position& position) {
    if (!hasSeat(position))
        return;
    // The number is taken now and compared when the step runs. If this turn is number 5 and
    // south's card or another turn arrives first, `turn_` is 6 by then: the light still shows, but
    // the turn is given to an empty position.
    animTimeline.call(own([this, position, turn = ++turn_] {
                          showTurn(seatNamed(position));
                          giveTurn(turn == turn_ ? position : Position());
                          currentPlayerPosition = position;
                          southHand.setEnabled(true);
                      }),
                      TURN_PAUSE);
}

void TrickGameScreen::playPiece(Seat seat, const std::string& id) {
    hideLoadingIcon();
    const CardRef card = cards.inHands(id);
    if (!card)
        return;
    if (seat == Seat::South) {
        ++turn_;
        // The server may have played for a player who is still holding a card.
        southHand.letGo();
        southHand.lowerAll();
        southHand.setEnabled(false);
    }
    onCardPlayed(id);
    cards.play(seat, card);
}

void TrickGameScreen::endTurn(Seat winner) {
    animTimeline.call(own([this, winner] { labels.countTrick(winner); }));
    cards.capture(winner, sound(isOurSide(winner) ? "TurnWonSound" : "TurnLostSound"));
}

void TrickGameScreen::refreshFirstSuit(const Position& leader) {
    if (!hasSeat(leader))
        return;
    // Needs the leader's card restored first; without it the suit keeps its value.
    if (const CardRef& led = cards.played(seatNamed(leader)))
        cards.setFirstSuit(cardSuit(led->id()));
}

void TrickGameScreen::refreshBid(const Position& position, int tricks, int bid) {
    labels.set(seatNamed(position), tricks, bid);
    cards.fadeIn(labels.label(seatNamed(position)));
}

// The end of a hand and of the game

void TrickGameScreen::showMatchPanel(MatchPanel& panel, PanelStyle style, Callback<> onShown, Callback<> onClosed) {
    gameScreen->addChildAt(ref(panel), gameScreen->childIndex(*scoreboard));
    panel.setPosition(WIDE_SIDE / 2, style.y);
    panel.setAlpha(0);
    panel.showPlayers(*this);

    southHand.letGo();
    // The lists empty now, but the labels, lights and avatars stay until `hideScreen` runs as the
    // panel starts to appear.
    cards.clearLists();
    const Tween opening = tween(panel, PANEL_FADE).alpha(1).onStart(own(&TrickGameScreen::hideScreen)).onStart(onShown);
    // Both tweens are appended together, so the delay counts from the start of the fade-in: by
    // default the panel closes from second 5 to second 6. Without a fade-out the alpha just holds
    // at 1 for that last second.
    const Tween closing =
        tween(panel, PANEL_FADE).alpha(style.fadesOut ? 0 : 1).delay(style.shown).onEnd(own([this, &panel, onClosed] {
            panel.removeFromParent();
            // The final screen may have come and gone meanwhile.
            if (!gameBegan)
                showAvatars();
            onClosed();
            onMatchEnded();
        }));
    animTimeline.append({opening, closing});
}

void TrickGameScreen::endPlay() {
    myTurn = false;
    southHand.isCardsSelectable = false;
    southHand.setEnabled(false);
}

void TrickGameScreen::hideScreen() {
    // Hides every seat's avatar, so a caller that wants the players seen must call `showAvatars`
    // afterwards.
    for (const Position& position : directions)
        seats().avatarAt(position)->hide();
    clocks.stop();
    clocks.hideAll();
    labels.hideAll();
    endPlay();
    hideLoadingIcon();
}

void TrickGameScreen::onGameEnded() {
    // The next game already uses the table, so nothing of it may be cleared or hidden here.
    if (hasNextGameBegun())
        return GameScreen::onGameEnded();
    // A game that was given up in the middle of a hand still has its cards on the felt.
    clearLists();
    hideScreen();
    showAvatars();
    moveAvatars("avatar_show_", AVATAR_SLIDE);
    zoomTableOut();
    GameScreen::onGameEnded();
}

} // namespace kelmora::tricks
