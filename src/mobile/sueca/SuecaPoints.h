#pragma once

#include "mobile/graphics/table/tricks/TrickRules.h"

namespace kelmora::sueca {

/// The ace is worth 11, the seven 10, the king 4, the jack 3 and the queen 2.
int cardPoints(std::string_view id);
int cardPoints(const tricks::Ids& ids);

/// The match points that a hand brings to one team.
struct HandScore {
    int victory = 0;
    int over90 = 0;
    int accumulated = 0;

    static HandScore of(int points, int otherTeamsPoints, int accumulatedPoints);
    long long sum() const { return 0LL + victory + over90 + accumulated; }
};

} // namespace kelmora::sueca
