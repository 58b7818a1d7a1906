/*
 * Draws the two piles and moves cards between them and the hands. The draw pile is a stack of
 * backs whose visibility follows deckSize_, while graphicDiscard_ lists the discarded cards from
 * bottom to top. Cards reach the discard pile through ontoPile, which lists a card as its move
 * starts and tells the server when it ends. Most work is queued on the shared timeline, so clips
 * are often looked up when a step runs.
 */
#include "mobile/maumau/Piles.h"

#include "mobile/maumau/MauMauGameScreen.h"
#include "mobile/maumau/MauMauRules.h"
#include "mobile/sound/SoundMananger.h"
#include "platform/time/RandomSource.h"

namespace kelmora::maumau {
namespace {

constexpr int BACKS = 10;
constexpr int CARDS_PER_LAYER = 10;
constexpr Point BACK_STEP{1, -2};
/// The widths of the random scatter: on the pile, in units and degrees, and of an enlarged card, in degrees.
constexpr double CHAOS = 10;
constexpr double ENLARGED_CHAOS = 35;
constexpr double ENLARGEMENT = 1.25;
constexpr Seconds PLAIN_MOVE = 0.6s;
constexpr Seconds RISE = 0.5s;
constexpr Seconds SETTLE_DELAY = 0.8s;
constexpr Seconds SETTLE = 0.4s;
constexpr Seconds REVERSAL_DELAY = 0.9s;
constexpr Seconds REVERSAL = 1s;
constexpr Seconds RESHUFFLE_STEP = 1s;

// Spreads evenly around zero: a random 0.75 with a width of 10 gives 2.5.
double scatter(double width) {
    return (RandomSource::getInstance().next() - 0.5) * width;
}

} // namespace

void Piles::setUp() {
    const Clip& deck = table_.obj("deck");
    // The stack lives in the hands' card layer, so Hands::setUp must have run.
    Clip& stack = game_.hands.cardsLayer().add<Clip>();
    stack.setName("drawPile");
    // Releasing the pile just asks the server for a card; boughtFromDrawDeck brings the answer.
    stack.onRelease(own([this] {
        if (!game_.effects.showingSuitButtons())
            table_.propagateMethod("onPlayMobile", {"buy"});
    }));
    for (int layer = 0; layer < BACKS; ++layer) {
        Card& back = stack.add<Card>("", true);
        back.placeLike(deck);
        back.setPosition(deck.position() + BACK_STEP * layer);
        back.hide();
        backs_.push_back(ref(back));
    }
}

void Piles::clear() {
    graphicDiscard_.clear();
    // The size must be 0 before the update, which then hides every back.
    deckSize_ = 0;
    updateTopCard("a");
}

// Each back stands for ten cards: with 25 left, the thresholds 0, 10 and 20 pass and three backs
// show. A letter other than "a" or "b" leaves the backs' faces as they were and updates just their
// visibility.
void Piles::updateTopCard(const std::string& deckLetter, bool refresh) {
    int cardsBelow = 0;
    for (const CardRef& back : backs_) {
        // Any card of that deck has its back.
        if (deckLetter == "a" || deckLetter == "b")
            back->setValue("o01" + deckLetter + "00");
        back->setVisible(deckSize_ > 0 && cardsBelow <= deckSize_);
        cardsBelow += CARDS_PER_LAYER;
    }
    if (refresh)
        GameScreen::fadeInRestored(*backs_.front()->parent(), REFRESH_DELAY);
}

void Piles::takeTopCard(const std::string& deckLetter) {
    setDeckSize(deckSize_ - 1);
    updateTopCard(deckLetter);
}

// Gives the topmost visible back, where a drawn card starts: 25 cards give index 2. Sizes of 100
// or more stay at the last back.
const DisplayObject& Piles::getTopCardBase() const {
    return *backs_.at(static_cast<std::size_t>(std::min(deckSize_ / CARDS_PER_LAYER, BACKS - 1)));
}

void Piles::moveCardFromDeckToDiscard(const std::string& id, const std::string& topCard) {
    // The whole step is queued so that the count and the starting place are those of the pile when
    // its turn comes. The card is created hidden, and ontoPile shows it.
    timeline_.call(own([=, this] {
        takeTopCard(topCard);
        SoundMananger::stopLoop();
        ontoPile(game_.hands.createCard(id, getTopCardBase()), PLAIN_MOVE, {}).onStart(table_.sound("CardPlaySound"));
    }));
}

void Piles::moveCardToDiscard(const Position& seat, const CardRef& card, const CardIds& hand, int pileIndex,
                              int direction) {
    SoundMananger::stopLoop();
    const Rank rank = rankOf(card->value());
    // An ace, seven, nine or queen first rises enlarged, unless it was the player's last card. The
    // jack is left out.
    const bool enlarged = !hand.empty() && rank != Rank::Other && rank != Rank::Jack;
    // The pile grows by one unit for each ten cards: index 25 gives an offset of (2, -2).
    const double height = std::clamp(pileIndex / CARDS_PER_LAYER, 0, BACKS);

    std::vector<Tween> moves{delayedStep(0s, own([this] { game_.effects.hideChosenSuit(); }))};
    if (enlarged) {
        moves.push_back(tween(*card, RISE)
                            .to(discard().position())
                            .scale(discard().scaleX() * ENLARGEMENT)
                            .rotation(scatter(ENLARGED_CHAOS))
                            .ease(Ease::CubicInOut)
                            .onStart(own([this, card, seat] {
                                card->raise();
                                card->fitIndex();
                                card->setFliped(false);
                                game_.turns.dismissBall(seat);
                            })));
    }
    moves.push_back(ontoPile(card, enlarged ? SETTLE : PLAIN_MOVE, {height, -height}, hand)
                        .delay(enlarged ? SETTLE_DELAY : 0s)
                        .onStart(table_.sound("CardPlaySound")));
    if (enlarged && rank == Rank::Queen) {
        moves.push_back(tween(REVERSAL).delay(REVERSAL_DELAY).onStart(own([this, direction] {
            game_.effects.showDirection(direction == -1, false);
        })));
    }
    timeline_.append(moves);
}

// Builds the move without queueing it; the caller appends, runs or finishes it. The random scatter
// is fixed at this point, but the card joins graphicDiscard_ when the move starts, so the list
// follows the order of the moves.
Tween Piles::ontoPile(const CardRef& card, Seconds time, Point offset, const CardIds& hand) {
    return tween(*card, time)
        .to(discard().position() + offset + Point{scatter(CHAOS), scatter(CHAOS)})
        .scale(discard().scaleX())
        .rotation(scatter(CHAOS))
        .ease(Ease::CubicInOut)
        .onStart(own([this, card, hand] {
            graphicDiscard_.push_back(card);
            game_.hands.sortCardLayers(hand);
            card->show();
            // Raising comes after the hand's layers are sorted, so that the played card ends up
            // above them.
            card->raise();
            card->fitIndex();
            card->setFliped(false);
            game_.hidePunishmentMessage();
        }))
        .onEnd(own([this, card] { cardSentToDiscard(*card); }));
}

void Piles::cardSentToDiscard(Card& card) {
    // Visibility depends on the pile's size, so it is worked out again for the whole list: when
    // the pile grows from 12 to 13, index 3 is hidden.
    for (std::size_t index = 0; index < graphicDiscard_.size(); ++index)
        graphicDiscard_[index]->setVisible(showsInPile(index, graphicDiscard_.size()));
    table_.propagateMethod("animationEnd", {card.value()});
}

void Piles::createCardOnDiscard(const std::string& id) {
    const CardRef card = game_.hands.createCard(id, discard());
    card->setFliped(false, false);
    GameScreen::fadeInRestored(*card, REFRESH_DELAY);
    // The layer is taken before ontoPile adds the card: 25 cards below give layer 2 and an offset
    // of (4, -6).
    const auto layer = static_cast<double>(graphicDiscard_.size() / CARDS_PER_LAYER);
    ontoPile(card, 0s, Point{2, -3} * layer).finish();
}

// Empties the list but not the table: the clips stay with Hands. The named card, if it exists,
// becomes the pile's first entry.
void Piles::resetGraphicDiscard(const std::string& id) {
    graphicDiscard_.clear();
    if (const CardRef card = game_.hands.getCard(id))
        graphicDiscard_.push_back(card);
}

// Sets the card aside, up and to the right, until moveLastCardToDiscardPile brings it back.
void Piles::onMoveLastCardToTemp(const std::string& id) {
    if (const CardRef card = game_.hands.getCard(id))
        timeline_.append(tween(*card, RESHUFFLE_STEP).to(discard().position() + Point{50, -100}).rotation(30));
}

void Piles::onFaceDownDiscardPile(const CardIds& ids) {
    const auto turnOver = [this, ids] {
        for (const std::string& id : ids)
            if (const CardRef card = game_.hands.getCard(id))
                card->setFliped(true, card->visible());
    };
    timeline_.call(own(turnOver), 0.1s);
}

void Piles::onDiscardToDeck(const CardIds& ids) {
    std::vector<Tween> moves;
    // The cards stay listed in graphicDiscard_ after they are hidden; moveLastCardToDiscardPile
    // drops them.
    for (const std::string& id : ids)
        if (const CardRef card = game_.hands.getCard(id))
            moves.push_back(tween(*card, RESHUFFLE_STEP).like(table_.obj("deck")).onEnd(own([card] { card->hide(); })));
    timeline_.append(moves);
    // The backs take over from the cards, or there would be nothing to buy from.
    timeline_.call(own([this, ids] {
        setDeckSize(static_cast<int>(ids.size()));
        // The fourth character of an id is its deck letter, as in "o01b00". A shorter id has none,
        // and the length check keeps substr in range.
        updateTopCard(!ids.empty() && ids.front().size() > 3 ? ids.front().substr(3, 1) : "");
    }));
}

void Piles::moveLastCardToDiscardPile(const std::string& id) {
    if (const CardRef card = game_.hands.getCard(id))
        timeline_.append(tween(*card, RESHUFFLE_STEP).like(discard()));
    // The list is reset after the move, even when the card has no clip, so the reshuffled cards
    // leave the pile either way.
    timeline_.call(own([this, id] { resetGraphicDiscard(id); }));
}

} // namespace kelmora::maumau
