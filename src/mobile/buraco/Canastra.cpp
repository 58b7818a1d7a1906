/*
 * Sorts a meld by its size and by whether it has a wild, and works out what to announce when that
 * changes. The shapes before and after a play are each given a kind, and the pair of kinds picks
 * the points, stars and sound. Nothing is kept between calls.
 */
#include "mobile/buraco/Canastra.h"

#include "mobile/buraco/system/BuracoUtils.h"

namespace kelmora::buraco {
namespace {

constexpr int CANASTRA = CANASTRA_SIZE;
constexpr int THOUSAND = MAX_MELD_SIZE;
constexpr int FIVE_HUNDRED = THOUSAND - 1;

} // namespace

MeldKind kindOf(MeldShape meld) {
    if (meld.size < CANASTRA)
        return MeldKind::Plain;
    if (meld.wild)
        return MeldKind::Dirty;
    return meld.size >= THOUSAND ? MeldKind::Thousand : MeldKind::Clean;
}

std::string frameOf(MeldKind kind) {
    constexpr std::array FRAMES{"normal", "limpa", "suja", "mil"};
    // The names stand in the order of the `MeldKind` enumerators, so the two must change together.
    return FRAMES.at(static_cast<std::size_t>(kind));
}

std::optional<Announcement> announcementFor(MeldShape before, MeldShape now, bool ours) {
    const MeldKind was = kindOf(before);
    const MeldKind is = kindOf(now);
    if (is == MeldKind::Dirty && was == MeldKind::Plain)
        return Announcement{.points = 100, .sound = ours ? "DirtyCanasta" : "CanastaOpp"};
    if (is == MeldKind::Dirty && was == MeldKind::Clean)
        return Announcement{.points = -100, .sound = ours ? "DirtyCanasta" : ""};
    if (is == MeldKind::Dirty || is == MeldKind::Plain)
        return std::nullopt;

    if (now.size >= FIVE_HUNDRED) {
        // Only growth up to THOUSAND is announced: reaching FIVE_HUNDRED gives 500, the next card
        // 1000, and cards beyond that nothing.
        if (before.size >= std::min(now.size, THOUSAND))
            return std::nullopt;
        return Announcement{.points = is == MeldKind::Thousand ? 1000 : 500, .stars = true};
    }
    if (was == MeldKind::Plain)
        return Announcement{.points = 200, .stars = true, .sound = ours ? "PromoveSound" : "CanastaOpp", .brief = true};
    if (was == MeldKind::Dirty)
        return Announcement{.points = 100, .stars = true, .sound = ours ? "PromoveSound" : ""};
    return std::nullopt;
}

} // namespace kelmora::buraco
