#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace kelmora {

/// The seats of the final screen's four slots, from left to right.
inline constexpr std::array<const char*, 4> FINAL_SLOT_SEATS{"SOUTH", "NORTH", "WEST", "EAST"};

enum class Outcome { Won, Tied, Lost };

/// How a match ended. Team 1 is the player's side, the player first.
struct MatchResult {
    std::vector<std::string> team1names{};
    std::vector<std::string> team2names{};
    int team1points = 0;
    int team2points = 0;
    /// When given, the side with this nick wins whatever the points.
    std::string winnerUsername{};
    /// The points by seat when up to four play each for themselves; empty for two sides.
    std::map<std::string, int> playersPoints{};

    /// The result of a game without teams, from nicks and points by seat: the player against the best of the others.
    static MatchResult singleGameFinal(const std::map<std::string, std::string>& nicks,
                                       const std::map<std::string, int>& points, std::string_view gameType);

    bool single() const { return !playersPoints.empty(); }
    Outcome outcome(std::string_view gameType) const;
    /// For ranking a tie counts as won, except at Chess and Damas.
    bool isWinner(std::string_view gameType) const;
    /// Whether nobody has better points than that seat.
    bool leads(const std::string& seat, std::string_view gameType) const;
    /// The nick of one of the four slots; empty for an unused one.
    std::string nickInSlot(std::size_t slot) const;
};

/// One player's line of the server's ranking result.
struct RankingEntry {
    std::string position;
    int coins = 0;
    int points = 0;

    /// None for a line with too few fields.
    static std::optional<RankingEntry> parse(std::string_view line);
    /// "+25 pts  (12º)".
    std::string positionText() const;
};

/// The player's point change from the summary that comes with the ranking result.
int ownPointChange(std::string_view summary);

/// "+5", "0" or "-5".
std::string signedText(int number);

/// The sentence that tells the player what the match brought in coins and ranking points.
std::string creditsMessage(bool won, int coins, int points);

} // namespace kelmora
