/*
 * Shows one meld: its cards, arrows, size label and the box that takes its touches. `setCards`
 * comes first and fixes the ids and their `Card` objects; `moveTo` then stores the placing and
 * returns the moves for the caller to queue. `showPoints` and `peek` read that stored placing, so
 * they need both calls before them. Steps that run later carry copies of what they need, since the
 * members may have changed by then.
 */
#include "mobile/buraco/Meld.h"

#include "mobile/buraco/CardFacts.h"
#include "mobile/buraco/MeldColumns.h"
#include "mobile/buraco/MeldEffects.h"
#include "mobile/buraco/MeldRows.h"
#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

constexpr Seconds PEEK_TIME = 0.2s;
constexpr Point ROW_POINTS{20, -25};
constexpr Point COLUMN_POINTS{55, -25};

/// `growth` counts against a rank of size 96 and a suit of 50 by 60.
void growIndex(Card& card, double growth) {
    TextField& rank = card.text("valueTxt");
    // The growth multiplies the scale already there: 24 makes the rank 1.25 times as large and the
    // suit 1.48 times as wide and 1.4 times as high, and shifts the suit by 14.4.
    rank.setScale(rank.scaleX() * (1 + growth / 96), rank.scaleY() * (1 + growth / 96));
    Clip& suit = card.child("suit");
    suit.setScale(suit.scaleX() * (1 + growth / 50), suit.scaleY() * (1 + growth / 60));
    // Clear of the wider rank.
    suit.moveBy(growth * 0.6, 0);
}

} // namespace

Meld::Meld(Round& round, Team team, int index) : RoundPart(round), team_(team), label_(round, team) {
    // The box is made transparent, not hidden, as it has to receive the touches.
    touchBox_->setAlpha(0);
    round_.cards.effectsLayer->addChild(touchBox_);
    round_.meldGestures.listenTo(*touchBox_, team, index);
}

MeldShape Meld::shape() const {
    return {static_cast<int>(ids_.size()), getJokerIndexOnMeld(ids_, variant_.isMeldsVertical())};
}

const Clip& Meld::anchor() const {
    return round_.melds.anchor(team_);
}

void Meld::setCards(const CardIds& ids, bool refresh) {
    ids_ = ids;
    cards_.clear();
    played_.clear();
    for (const std::string& id : ids) {
        // Asked before `createCard`, after which the id would have a card in any case.
        const bool known = round_.cards.getCard(id) != nullptr;
        Card& card = round_.cards.createCard(id, obj("deck"));
        if (known) {
            // The size before the card is added is the index it is about to get.
            played_.push_back(cards_.size());
        } else {
            card.setFliped(false, false);
            card.hide();
        }
        if (refresh) {
            card.show();
            fadeInRestored(card);
        }
        // From now on it is touched through the box.
        card.setTouchable(false);
        cards_.push_back(&card);
    }
}

std::vector<Tween> Meld::moveTo(const Placing& placing, bool refresh) {
    // Stored first, because `moveCardToMeld` and `moveArrow` read it.
    placing_ = placing;
    const Rect area = variant_.isMeldsVertical() ? columnTouchArea(placing.place) : rowTouchArea(placing.place);
    touchBox_->setPosition(area.topLeft());
    touchBox_->resize(area.width, area.height);

    std::vector<Tween> moves = label_.showMeldSize(shape(), placing.place, placing.threeLines, refresh);
    for (std::size_t index = 0; index < cards_.size(); ++index)
        moves.push_back(moveCardToMeld(index));
    for (std::size_t slot = 0; slot < arrows_.size(); ++slot)
        if (const auto move = moveArrow(slot, refresh))
            moves.push_back(*move);
    // Last in the list, with its own copy of the cards, so that a later `setCards` does not change
    // what is restacked.
    moves.push_back(delayedStep(0s, own([this, cards = cards_] { restack(cards); })));
    return moves;
}

Tween Meld::moveCardToMeld(std::size_t index) {
    Card& card = *cards_[index];
    const double scale = anchor().scaleX();
    const Size strip{placing_.strip.width / scale, placing_.strip.height / scale};
    // The last card counts as uncovered, except in a meld of three lines, where every card is
    // fitted as covered.
    const bool covered = placing_.threeLines || index + 1 < cards_.size();
    return flight(card, anchor(), placing_.place.cards[index])
        .onStart(own([this, &card, strip, covered, growth = placing_.indexGrowth] {
            round_.cards.cardLayer->addChild(card);
            clearNewMarks(card);
            card.fitIndex(strip, covered);
            // Growing multiplies the scale it finds, so it follows the fitting of the index.
            growIndex(card, growth);
            if (card.fliped())
                card.setFliped(false);
        }))
        .onEnd(own([&card, blank = bool(placing_.place.covered[index])] {
            blank ? card.hideSuitValue() : card.showCard(false);
        }));
}

std::optional<Tween> Meld::moveArrow(std::size_t slot, bool refresh) {
    std::shared_ptr<Clip>& arrow = arrows_[slot];
    const std::optional<Point> place = placing_.place.arrows[slot];
    // An arrow without a place is hidden if it exists; one that was never made needs no move.
    if (!place)
        return arrow ? std::optional(delayedStep(0s, own([arrow] { arrow->hide(); }))) : std::nullopt;
    if (!arrow) {
        arrow = makeClip(variant_.isMeldsVertical() ? "MeldArrowVertical" : "MeldArrow");
        // Created on first need and kept from then on. It stays hidden until its first move ends,
        // unless a refresh fades it in.
        arrow->hide();
        round_.cards.cardLayer->addChild(arrow);
        if (refresh)
            fadeInRestored(*arrow);
    }
    return tween(*arrow, CARD_TIME).to(*place).onEnd(own([arrow] { arrow->show(); }));
}

void Meld::restack(const std::vector<Card*>& cards) {
    // Each raise goes over the ones before, which leaves the cards in meld order, the arrows above
    // them and the label on top.
    for (Card* card : cards)
        card->raise();
    for (const auto& arrow : arrows_)
        if (arrow)
            arrow->raise();
    label_.raise();
}

std::vector<Tween> Meld::showPoints() {
    std::vector<Tween> popups;
    // Only cards that already had a `Card` when `setCards` ran get a popup; those it had to create
    // get none.
    for (const std::size_t index : played_) {
        const Point place = placing_.place.cards[index] + (variant_.isMeldsVertical() ? COLUMN_POINTS : ROW_POINTS);
        std::vector<Tween> popup =
            showCardPoints(*round_.cards.effectsLayer, place, shownPointsOf(ids_[index], variant_));
        // Tied to the meld's first card, the sound starts at most once per call, however many
        // popups there are.
        if (index == 0)
            popup.front().onStart(table_.sound(team_ == Team::South ? "ManilhaSound" : "OppPointsSound"));
        popups.insert(popups.end(), popup.begin(), popup.end());
    }
    return popups;
}

bool Meld::peek() {
    // Without compacted cards there is nothing to spread, and false tells the caller that nothing
    // was moved.
    if (!placing_.place.compacted)
        return false;
    const auto places = variant_.isMeldsVertical() ? peekedColumn(placing_.place) : peekedRow(placing_.place);
    for (std::size_t index = 0; index < cards_.size(); ++index) {
        Card& card = *cards_[index];
        card.raise();
        card.showCard(false);
        // Not appended to the timeline, so the peek does not wait behind queued moves. `placing_`
        // keeps the compacted places.
        tween(card, PEEK_TIME).to(places[index]).ease(Ease::Linear);
    }
    // The arrows' places belong to the compacted layout. They show again after a `moveTo` that
    // gives them a place.
    for (const auto& arrow : arrows_)
        if (arrow)
            arrow->hide();
    label_.followPeek(places.back(), placing_.threeLines, PEEK_TIME);
    playCardSound();
    return true;
}

} // namespace kelmora::buraco
