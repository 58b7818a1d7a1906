/*
 * Turns a game type's name into rule flags by testing it against lists, so a name on none of them
 * gets four players and every other flag false; BURACOMANO gives two players and a local engine.
 */
#include "mobile/buraco/Variant.h"

#include "mobile/game/GameType.h"

namespace kelmora::buraco {

Variant Variant::of(std::string_view gameType) {
    const auto is = [gameType](auto... types) { return ((gameType == types) || ...); };
    using G = GameType;
    return {
        .isFourPlayers = !is(G::BURACOMANO, G::BURACOJUSTIFICADOMANO, G::KELBURACOMANO),
        .hasClosedDiscard = is(G::TRANCA, G::BURACOFECHADOSEMTRINCA, G::BURACOJUSTIFICADOMANO),
        .hasTrinca = is(G::TRANCA, G::BURACOFECHADO, G::BURACOFECHADOSUJO, G::KELBURACO, G::KELBURACOMANO),
        .isTranca = is(G::TRANCA),
        .isKelBuraco = is(G::KELBURACO, G::KELBURACOMANO),
        .hasLocalEngine = is(G::BURACO, G::BURACOMANO),
    };
}

} // namespace kelmora::buraco
