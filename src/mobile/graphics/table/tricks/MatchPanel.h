#pragma once

#include "platform/display/Clip.h"

namespace kelmora {
class GameScreen;
class Map;
} // namespace kelmora

namespace kelmora::tricks {

/// The end of a hand between two teams, the player's first.
struct TeamScores {
    std::array<int, 2> hand{};
    std::array<int, 2> totals{};

    /// A missing key counts as 0.
    static TeamScores read(const Map& gameInfo);
};

/// The base of the end-of-hand panels: the game's logo and a block for each player. It takes no touches.
class MatchPanel : public Clip {
public:
    MatchPanel(std::string_view symbol, const GameScreen& table);

    /// Takes each seat's nick, picture and VIP mark from the table.
    void showPlayers(const GameScreen& table);

protected:
    /// The verdict, and both teams' points and totals.
    void writeTeamScores(const TeamScores& scores, Clip& totalsRow);

    /// When false, a player's picture is looked up by the nick, even if the server has sent the table another.
    bool sharesSeatPictures = true;
};

} // namespace kelmora::tricks
