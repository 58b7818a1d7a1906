#include "mobile/poker/CardPoker.h"

#include "mobile/game/GameType.h"

namespace kelmora::poker {

void CardPoker::setUp() {
    Card::setUp();
    setGameType(std::string(GameType::POKER));
    Clip& mark = addChild(makeClip("PokerCardVeil"));
    mark.setName("hidden");
    mark.hide();
    hide();
    setTouchable(false);
}

void CardPoker::reveal(const std::string& id) {
    setValue(id);
    // A malformed id leaves the card on its back rather than showing the stand-in ace.
    setFliped(value() != id, false);
}

void CardPoker::setMarked(bool marked) {
    selected = marked;
    setHighlight(marked);
}

} // namespace kelmora::poker
