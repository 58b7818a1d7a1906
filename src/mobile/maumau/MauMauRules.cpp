/*
 * Pure calculations for the table: card ranks, spacing and poses in a hand, pile visibility and
 * the final order.
 */
#include "mobile/maumau/MauMauRules.h"

#include "mobile/game/SeatLetters.h"
#include "mobile/utils/CardId.h"

#include <algorithm>
#include <cmath>

namespace kelmora::maumau {
namespace {

Pose between(const Pose& from, const Pose& to, double share) {
    // The remainder takes the shorter way round: from 350 to 10 degrees is +20, not -340.
    return {from.position + (to.position - from.position) * share,
            from.rotation + std::remainder(to.rotation - from.rotation, 360) * share};
}

} // namespace

Rank rankOf(const std::string& cardId) {
    constexpr std::pair<int, Rank> RANKS[] = {
        {1, Rank::Ace}, {7, Rank::Seven}, {9, Rank::Nine}, {11, Rank::Jack}, {12, Rank::Queen}};
    for (const auto& [number, rank] : RANKS)
        if (cardRank(cardId) == number)
            return rank;
    return Rank::Other;
}

double getHandSpace(std::size_t handSize) {
    // Beyond ten cards the row stays 770 wide: 15 cards are 55 apart.
    return handSize <= 10 ? 77 : 770 / static_cast<double>(handSize - 1);
}

Pose fanPose(const Pose& first, const Pose& middle, const Pose& last, std::size_t index, std::size_t handSize) {
    const auto place = static_cast<double>(index);
    // 0 is `first`, 1 `middle` and 2 `last`. A single card gets 1, a pair 0.5 and 1.5.
    const double along = handSize < 2 ? 1 : handSize == 2 ? place + 0.5 : 2 * place / static_cast<double>(handSize - 1);
    return along < 1 ? between(first, middle, along) : between(middle, last, along - 1);
}

bool showsInPile(std::size_t index, std::size_t pileSize) {
    // A pile of 25 shows indexes 0, 10 and 16 to 24.
    return index % 10 == 0 || index + 10 > pileSize;
}

std::vector<Standing> getOrderedPlayers(const Map& pointsBySeat) {
    std::vector<Standing> standings;
    // Inserting at the front reverses the seats, and the stable sort keeps that order among
    // equals.
    for (const auto& [seat, points] : pointsBySeat)
        if (seat.size() == 1 && SEAT_LETTERS.find(seat) != SEAT_LETTERS.npos)
            standings.insert(standings.begin(), {seat, points.toInt()});
    std::ranges::stable_sort(standings, {}, &Standing::points);
    return standings;
}

} // namespace kelmora::maumau
