/*
 * Fills each player's plate with nick and card count at once, then shows the plates after a short
 * delay and hides them again by a second timer. Both timers belong to this object and start
 * together in showNames, so a new call has to cancel the old pair first.
 */
#include "mobile/buraco/NamePlates.h"

#include "mobile/utils/ResourceBundle.h"

namespace kelmora::buraco {
namespace {

/// The avatars are well on their way by then.
constexpr Seconds DELAY = 0.25s;
constexpr Seconds SHOWN = 1.75s;

} // namespace

Clip& NamePlates::plate(const Position& position) const {
    return table_.obj("fundo_nome_" + position);
}

void NamePlates::moveTo(Clip& layer) {
    for (const Position& position : table_.directions)
        layer.addChild(plate(position));
}

void NamePlates::showNames(const std::function<int(Seat)>& cardsOf) {
    for (const auto& [position, nick] : table_.getPlayersByPosition())
        plate(position).text("nameTxt").setText(nick + "\n" + tr("cardsInHandCount", cardsOf(seatNamed(position))));
    showing_.cancel();
    // A hide left from an earlier call would cut the new showing short.
    hiding_.cancel();
    showing_ = after(DELAY, own([this] {
                         for (const auto& [position, nick] : table_.getPlayersByPosition())
                             plate(position).show();
                     }));
    // Counted from the call: shown at 0.25 s, hidden at 2 s.
    hiding_ = after(DELAY + SHOWN, own(&NamePlates::eraseNameTexts));
}

void NamePlates::eraseNameTexts() {
    // A show still waiting would bring the plates back after this.
    showing_.cancel();
    for (const Position& position : table_.directions)
        plate(position).hide();
}

} // namespace kelmora::buraco
