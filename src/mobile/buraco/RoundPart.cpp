/*
 * Gives the parts of a round their shared references and the helpers with which they reset layout
 * pieces and build card flights.
 */
#include "mobile/buraco/RoundPart.h"

#include "mobile/buraco/Round.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora::buraco {

RoundPart::RoundPart(Round& round) : round_(round), table_(round.table), variant_(round.variant) {}

void RoundPart::putAway(std::initializer_list<std::string_view> names) const {
    for (const std::string_view name : names) {
        auto& piece = table_.obj<DisplayObject>(name);
        // Stopped first, since a fade still running would overwrite the alpha set next.
        stopTweens(piece);
        piece.setAlpha(1);
        piece.hide();
    }
}

Tween RoundPart::flight(DisplayObject& object, const DisplayObject& anchor, Point place, Seconds duration) {
    return tween(object, duration).like(anchor).to(place);
}

void RoundPart::playCardSound() {
    SoundMananger::playSound("CardPlaySound");
}

} // namespace kelmora::buraco
