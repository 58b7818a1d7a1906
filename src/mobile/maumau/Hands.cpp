/*
 * Holds the Mau-Mau cards and moves them to and within the hands. cards_ finds a card by its id
 * and hands_ lists the ids of each seat; a deal or purchase records the id at once, while the card
 * travels later on the timeline. Each card on its way to the user adds a lock in myHandLocks_ and
 * its arrival takes one off, so selection waits until they have landed. layOut brings the record
 * into the latest order and returns the moves, a straight row for the user and a fan for other
 * seats.
 */
#include "mobile/maumau/Hands.h"

#include "mobile/maumau/MauMauGameScreen.h"
#include "mobile/maumau/MauMauRules.h"
#include "mobile/sound/SoundMananger.h"
#include "mobile/utils/CollectionUtils.h"

namespace kelmora::maumau {
namespace {

constexpr std::size_t CARDS_DEALT = 5;
constexpr Seconds CARD_TIME = 0.5s;
/// The server's calls of a deal have all come by then, so the seats are served side by side.
constexpr Seconds DEAL_DELAY = 6s;
constexpr Seconds DEAL_INTERVAL = 0.1s;
constexpr Seconds BUY_INTERVAL = 0.25s;
constexpr Seconds PRESS_DELAY = 0.1s;
constexpr double SELECTION_RISE = 20;

Pose poseOf(const DisplayObject& marker) {
    return {marker.position(), marker.rotation()};
}

} // namespace

void Hands::setUp() {
    // Under the discard pile's touch area.
    cardsLayer_ = make<Clip>();
    cardsLayer_->setName("cardsLayer");
    table_.gameScreen->addChildAt(cardsLayer_, table_.gameScreen->childIndex(table_.obj("discard")));
}

CardRef Hands::createCard(const std::string& id, const DisplayObject& place) {
    // A known id returns its card as it stands, without moving it to place or hiding it.
    if (const CardRef known = getCard(id))
        return known;
    const auto card = make<Card>("", true);
    card->setGameType(table_.gameType);
    card->setValue(id);
    card->setName(id);
    card->placeLike(place);
    card->hide();
    card->setTouchChildren(false);
    // The handler keeps the id and looks the card up after the delay, so a card that has left the
    // hand by then is not selected.
    card->onPress(own([this, id] { after(PRESS_DELAY, own([this, id] { onPressed(id); })); }));
    cardsLayer_->addChild(card);
    return cards_[id] = card;
}

CardRef Hands::getCard(const std::string& id) const {
    return CollectionUtils::valueOr(cards_, id);
}

void Hands::clear() {
    for (const auto& [id, card] : std::exchange(cards_, {}))
        card->removeFromParent();
    hands_.clear();
    selected_.reset();
    // Arrivals that run after this find zero, and their tests for more than zero keep the counts
    // from going negative.
    myHandLocks_ = cardsBeingDealt_ = 0;
}

void Hands::deal(const Position& seat, const std::string& id, const CardIds& hand, bool refresh) {
    const Clip& place = anchor(seat);
    const CardRef card = createCard(id, game_.piles.getTopCardBase());
    // Taken before the id is recorded, so it is the new card's index: 0 for the first, 4 for the
    // fifth.
    const std::size_t held = count(seat);
    hands_[seat].push_back(id);
    myHandLocks_ += seat == MY_SEAT;
    ++cardsBeingDealt_;

    Tween move = tween(*card, refresh ? 0s : CARD_TIME).like(place).ease(Ease::CubicOut);
    // On a refresh the card is placed without travel and fades in. Otherwise the seat's third
    // card, with two held, starts after 6.2s.
    if (refresh)
        GameScreen::fadeInRestored(*card, REFRESH_DELAY);
    else
        move.delay(DEAL_DELAY + DEAL_INTERVAL * static_cast<double>(held)).onStart(table_.sound("CardPlaySound"));
    move.onStart(own([card] {
        card->show();
        card->raise();
    }));
    // Inserted with its own delay rather than appended, so one seat's cards don't wait for
    // another's.
    timeline_.insert(move.onEnd(own([=, this] {
        onArrived(*card, seat, hand);
        if (held + 1 == CARDS_DEALT)
            onLastDealt(seat);
        // Counting cards rather than players also ends a deal that somebody has left, or a refresh of short hands.
        if (cardsBeingDealt_ > 0 && --cardsBeingDealt_ == 0) {
            std::vector<Tween> moves;
            // The ids are copied because layOut sorts the seat's record while reading the order it
            // was given.
            for (const auto& [owner, ids] : hands_)
                std::ranges::copy(layOut(owner, CardIds(ids), refresh), std::back_inserter(moves));
            timeline_.append(moves);
        }
    })));
}

void Hands::onLastDealt(const Position& seat) {
    table_.obj("sentido").show();
    // The arrow appears when any seat has its fifth card, but only the user's own hand reports
    // ready and brings in the buttons.
    if (seat != MY_SEAT)
        return;
    table_.propagateMethod("onReadyToPlay");
    game_.buttons.bringIntoPlay();
}

void Hands::boughtFromDrawDeck(const Position& seat, const CardIds& bought, const CardIds& hand,
                               const std::string& topCard) {
    const Clip& place = anchor(seat);
    const bool mine = seat == MY_SEAT;
    table_.hideLoadingIcon();
    // Called before the new cards are made, so the user's present cards move aside and leave the
    // slots of the new ones open.
    std::vector<Tween> moves = mine ? layOut(seat, hand) : std::vector<Tween>();
    Seconds delay = 0s;
    for (const std::string& id : bought) {
        const CardRef card = createCard(id, game_.piles.getTopCardBase());
        hands_[seat].push_back(id);
        game_.turns.onPurchaseAnnounced();
        // exchange hands out the old delay and stores the next: three cards start at 0s, 0.25s and
        // 0.5s.
        Tween move = tween(*card, CARD_TIME).like(place).delay(std::exchange(delay, delay + BUY_INTERVAL));
        if (mine) {
            SoundMananger::stopLoop();
            // Locked now rather than at the start of the move, so the hand is blocked during the
            // delay too.
            ++myHandLocks_;
            move.to(rowSlot(static_cast<std::size_t>(std::ranges::find(hand, id) - hand.begin()), hand.size()));
        }
        move.onStart(table_.sound("CardPlaySound")).onStart(own([=, this] {
            game_.piles.takeTopCard(topCard);
            sortCardLayers(hand);
            card->show();
            card->raise();
            card->setHighlight(mine);
            card->setFliped(!mine);
            game_.hidePunishmentMessage();
            game_.turns.updateBolaPunishment(seat);
        }));
        moves.push_back(move.onEnd(own([=, this] { onArrived(*card, seat, hand); })));
    }
    timeline_.append(moves);
    // A second layout, after the arrivals, puts old and new cards alike in their final places.
    timeline_.append(layOut(seat, hand));
}

void Hands::onArrived(Card& card, const Position& seat, const CardIds& hand) {
    sortCardLayers(hand);
    card.setFliped(seat != MY_SEAT);
    if (seat == MY_SEAT && myHandLocks_ > 0)
        --myHandLocks_;
    game_.turns.onCardArrived();
}

void Hands::release(const Position& seat, const std::string& id) {
    std::erase(hands_[seat], id);
    // The selection is emptied before the card is told, so selected_ never keeps a card that has
    // left the hand.
    if (selected_ && selected_->value() == id)
        std::exchange(selected_, nullptr)->onSelected();
}

Point Hands::rowSlot(std::size_t index, std::size_t handSize) const {
    // Centres the row on the anchor: of four cards the first lies 1.5 spaces to the left and the
    // last 1.5 to the right. Converting to double first keeps the difference from wrapping below
    // zero.
    const double fromMiddle = static_cast<double>(index) - (static_cast<double>(handSize) - 1) / 2;
    return anchor(MY_SEAT).position() + Point{fromMiddle * getHandSpace(handSize), 0};
}

double Hands::rowY(const CardRef& card) const {
    return anchor(MY_SEAT).y() - (card == selected_ ? SELECTION_RISE : 0);
}

std::vector<Tween> Hands::layOut(const Position& seat, const CardIds& hand, bool refresh) {
    // The end of a deal lays out by the record, so that must follow the server's latest order.
    std::ranges::stable_sort(hands_[seat], {}, [&hand](const std::string& id) { return std::ranges::find(hand, id); });
    std::vector<Tween> moves;
    // An id without a card is skipped, but its index still counts, so its slot stays empty.
    for (std::size_t index = 0; index < hand.size(); ++index)
        if (const CardRef card = getCard(hand[index]))
            moves.push_back(moveToSlot(card, seat, index, hand.size(), refresh ? 0s : CARD_TIME));
    moves.push_back(delayedStep(0s, own([this, hand] { sortCardLayers(hand); })));
    return moves;
}

Tween Hands::moveToSlot(const CardRef& card, const Position& seat, std::size_t index, std::size_t handSize,
                        Seconds time) {
    const Clip& middle = anchor(seat);
    if (seat == MY_SEAT) {
        // The selection may change while the move waits on the timeline.
        return tween(*card, time).like(middle).x(rowSlot(index, handSize).x).y(rowY(card)).onEnd(own([this, card] {
            if (isMine(*card))
                card->setY(rowY(card));
        }));
    }
    // The anchor's own name plus "1" and "2" gives the two other markers that shape the fan.
    const Pose pose = fanPose(poseOf(table_.obj(middle.name() + "1")), poseOf(middle),
                              poseOf(table_.obj(middle.name() + "2")), index, handSize);
    return tween(*card, time).to(pose.position).shortRotation(pose.rotation).scale(middle.scaleX());
}

void Hands::sortCardLayers(const CardIds& hand) const {
    for (const std::string& id : hand)
        if (const CardRef card = getCard(id)) {
            // Raising in hand order puts each card over the one before it, and only the last is
            // marked as uncovered.
            card->raise();
            card->fitIndex(Card::SIZE, id != hand.back());
        }
}

bool Hands::isMine(const Card& card) {
    return CollectionUtils::contains(hands_[MY_SEAT], card.value());
}

void Hands::onPressed(const std::string& id) {
    removeCardHighlights();
    const CardRef card = getCard(id);
    if (myHandLocks_ > 0 || !card || !isMine(*card))
        return;
    // Pressing the selected card clears the selection. Pressing another changes both: the old one
    // drops and the new one rises, because rowY already sees the new selection.
    const CardRef before = std::exchange(selected_, card == selected_ ? nullptr : card);
    for (const CardRef& changed : {before, selected_}) {
        if (changed) {
            changed->onSelected();
            changed->setY(rowY(changed));
        }
    }
}

void Hands::removeCardHighlights() {
    // Relies on every id in the user's record having a card, so the card must be created before
    // its id is recorded.
    for (const std::string& id : hands_[MY_SEAT])
        getCard(id)->setHighlight(false);
}

} // namespace kelmora::maumau
