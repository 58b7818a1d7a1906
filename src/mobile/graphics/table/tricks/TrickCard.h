#pragma once

#include "mobile/graphics/component/Card.h"

namespace kelmora::tricks {

/// A card of a trick table. Its face rises inside it, so that selecting never disturbs a move in flight.
class TrickCard : public Clip {
public:
    /// Face down, hidden and touch-blind.
    TrickCard();

    const std::string& id() const { return id_; }
    void setId(const std::string& id);

    Card& face() const { return *face_; }

    bool raised() const { return face_->selected; }
    void setRaised(bool raised);

    /// The move of the whole card to a marker's place, plus `offset`.
    Tween moveTo(const DisplayObject& marker, Seconds duration, Point offset = {});
    void placeAt(const DisplayObject& marker, Point offset = {});

private:
    const std::shared_ptr<Card> face_;
    std::string id_;
};

using CardRef = std::shared_ptr<TrickCard>;
using CardList = std::vector<CardRef>;

/// Null when the list has no such card.
CardRef findCard(const CardList& cards, const std::string& id);
std::vector<std::string> idsOf(const CardList& cards);
/// Puts each card over the one before it, and hides the pips that the next card would cut in two.
void restack(const CardList& cards);

} // namespace kelmora::tricks
