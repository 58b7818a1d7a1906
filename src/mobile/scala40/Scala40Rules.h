#pragma once

#include "mobile/graphics/table/rummy/RummyHand.h"
#include "platform/display/Geometry.h"

/// What the Scala 40 table works out by itself to shape what it shows and sends. The server keeps every rule.
namespace kelmora::scala40 {

using rummy::Ids;
using rummy::Melds;

inline constexpr std::size_t HAND_SIZE = 13;
/// What a player's first lay-down must be worth.
inline constexpr int OPENING_POINTS = 40;

/// The melds that neighbouring cards of the hand form, no card being in two.
Melds findMelds(const Ids& hand);
int calcMeldPoints(const Ids& meld);
int totalPoints(const Melds& melds);

/// Takes the first card out of the first meld that can spare it, so that there is one left to discard.
void holdBackDiscard(Melds& melds);

/// Whether `ids`, played on a board meld, take the place of its joker.
bool replacesJoker(const Ids& meld, const Ids& ids);

/// How near a total is to putting its player out; the values are the frames of the points panel.
enum class Danger { Low = 1, Medium, High, Out };
Danger dangerOf(int points, int maxPoints);

struct BoardLayout {
    double scale = 1;
    /// The centre of each card of each meld, from the top left corner of the area.
    std::vector<std::vector<Point>> places;
};

/// Sets melds of these sizes in lines, at the largest scale that fits the area or else at the smallest.
BoardLayout layOutBoard(const std::vector<std::size_t>& meldSizes, Size card, Size area);

} // namespace kelmora::scala40
