/*
 * Works out who won a match and words what it brought. A result is decided by the winner's nick if
 * there is one and otherwise by points, whose better direction depends on the game type. Games
 * without teams are folded into the same two-sided form, with the points by seat kept beside it.
 * The rest reads slash-separated ranking text and picks the sentence for coins and points won or
 * lost.
 */
#include "mobile/graphics/table/MatchResult.h"

#include "mobile/game/GameType.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

#include <algorithm>
#include <cmath>

namespace kelmora {

namespace {

// Strict, so equal points never beat each other; where fewer points are better, 10 beats 25.
bool beats(int mine, int theirs, std::string_view gameType) {
    return GameType::isLessPointsBetter(gameType) ? mine < theirs : mine > theirs;
}

int numberIn(const std::string& field) {
    return QXStringUtils::parseInt(field).value_or(0);
}

} // namespace

MatchResult MatchResult::singleGameFinal(const std::map<std::string, std::string>& nicks,
                                         const std::map<std::string, int>& points, std::string_view gameType) {
    const auto nick = [&](const char* seat) { return CollectionUtils::valueOr(nicks, seat); };
    if (nicks.size() == 2 && nicks.contains("NORTH"))
        return {{nick("SOUTH")},
                {nick("NORTH")},
                CollectionUtils::valueOr(points, "SOUTH"),
                CollectionUtils::valueOr(points, "NORTH")};

    // Starts empty rather than at 0, which no positive total could beat in a game where fewer
    // points are better. With SOUTH 30, NORTH 10, EAST 45 and WEST 20 in a game where more is
    // better, `best` ends at 45 and SOUTH has lost.
    std::optional<int> best;
    for (const auto& [seat, total] : points)
        if (seat != "SOUTH" && (!best || beats(total, *best, gameType)))
            best = total;
    // The names are grouped only to fill the slots, NORTH being an opponent here too; the empty
    // winner's nick leaves the decision to the points.
    return {{nick("SOUTH"), nick("NORTH")},
            {nick("EAST"), nick("WEST")},
            CollectionUtils::valueOr(points, "SOUTH"),
            best.value_or(0),
            "",
            points};
}

Outcome MatchResult::outcome(std::string_view gameType) const {
    if (!winnerUsername.empty())
        return std::ranges::count(team1names, winnerUsername) ? Outcome::Won : Outcome::Lost;
    if (team1points == team2points)
        return Outcome::Tied;
    return beats(team1points, team2points, gameType) ? Outcome::Won : Outcome::Lost;
}

bool MatchResult::isWinner(std::string_view gameType) const {
    const Outcome result = outcome(gameType);
    return result == Outcome::Won ||
           (result == Outcome::Tied && gameType != GameType::CHESS && gameType != GameType::DAMAS);
}

bool MatchResult::leads(const std::string& seat, std::string_view gameType) const {
    // The `contains` test must come first, as `at` throws for an absent seat. Seats that tie for
    // the best points all lead.
    return playersPoints.contains(seat) && std::ranges::none_of(playersPoints, [&](const auto& other) {
               return beats(other.second, playersPoints.at(seat), gameType);
           });
}

std::string MatchResult::nickInSlot(std::size_t slot) const {
    const auto& team = slot < 2 ? team1names : team2names;
    // The second team is read backwards: slot 2 takes index 1 and slot 3 takes index 0. A lone
    // opponent therefore stands in slot 3, and slot 2 is empty.
    const std::size_t index = slot < 2 ? slot : 3 - slot;
    return index < team.size() ? team[index] : "";
}

std::optional<RankingEntry> RankingEntry::parse(std::string_view line) {
    const auto fields = QXStringUtils::split(line, "/");
    if (fields.size() < 5)
        return std::nullopt;
    return RankingEntry{fields[1], numberIn(fields[2]), numberIn(fields[4])};
}

std::string RankingEntry::positionText() const {
    return signedText(points) + " pts  (" + position + "º)";
}

int ownPointChange(std::string_view summary) {
    const auto fields = QXStringUtils::split(summary, "/");
    return fields.size() > 1 ? numberIn(fields[1]) : 0;
}

std::string signedText(int number) {
    return (number > 0 ? "+" : "") + std::to_string(number);
}

std::string creditsMessage(bool won, int coins, int points) {
    const double coinsLost = std::fabs(coins);
    const double pointsLost = std::fabs(points);
    // The order of the tests matters, because each relies on the earlier ones having failed.
    // Losing with 20 coins and -5 points reports both, as 20 and 5, while winning with the same
    // numbers mentions only the coins.
    if (coins > 0 && won)
        return points > 0 ? tr("youGainCreditsAndPoints", coins, points) : tr("youGainCredits", coins);
    if (coins > 0)
        return points < 0 ? tr("youGainCreditsAndLosePoints", coins, pointsLost) : tr("youGainCredits2", coins);
    if (points > 0)
        return tr(won ? "youGainPoints" : "youGainPoints2", points);
    if (coins < 0 && (!won || points == 0))
        return points < 0 ? tr("youLostCreditsAndPoints", coinsLost, pointsLost) : tr("youLostCredits", coinsLost);
    return tr("youLostPoints", pointsLost);
}

} // namespace kelmora
