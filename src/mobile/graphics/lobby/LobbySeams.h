#pragma once

#include "mobile/serialization/Value.h"

#include <memory>
#include <optional>
#include <string>

namespace kelmora {
class Screen;
} // namespace kelmora

/// Every way from the lobby into the tournament and social screens. This version has none of them, so each way ends in
/// a notice. A bingo lounge needs no seam: the server opens its table through the table factory.
namespace kelmora::seams {

/// The screens beyond the seams for which the bars and menus show other buttons.
enum class ScreenKind { Other, TournamentChoice, TournamentWaiting, TournamentRound, TournamentFinal };

/// A base of those screens.
class KindOfScreen {
public:
    virtual ScreenKind kind() const = 0;

protected:
    ~KindOfScreen() = default;
};

ScreenKind kindOf(const Screen& screen);

void openTournamentChoice();
/// The selected game's tournaments as the server listed them; null until they have been asked for.
inline Value tournamentData;
/// Back into the tournament of that index, or to the choice of one.
void resumeTournament(std::optional<int> index);
/// The social network's table of the player with that id.
void enterFriendTable(int userId);

} // namespace kelmora::seams
