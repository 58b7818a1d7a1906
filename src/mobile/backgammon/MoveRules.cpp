/*
 * Works out where a piece may go with the unspent dice and which piece to suggest. TurnDice lists
 * the distances, findTargets turns each into a rated target by counting pips to the tray, and
 * hopsTo and suggestTile read that list. The order of the distances ties them together, since
 * labels, compound moves and hops all go by index. Nothing is kept between calls.
 */
#include "mobile/backgammon/MoveRules.h"

#include "mobile/backgammon/system/BackgammonTable.h"

#include <algorithm>
#include <utility>

namespace kelmora::backgammon {

namespace {

using Kind = Target::Kind;
using Tag = Target::Tag;

// Index of the sum in the list of a roll that is not a double, behind the smaller and the larger
// die.
constexpr std::size_t SUM = 2;

/// Whether the user has a piece more than `pips` and at most `limit` from the tray.
bool hasPieceBehind(const BoardCounts& board, int pips, int limit) {
    for (int behind = pips + 1; behind <= limit; ++behind)
        if (board.own.at(board.pips(behind)) > 0)
            return true;
    return false;
}

// Only an exact bear-off ends on a tile, 0 or 25, and earns Bear; an overshoot falls outside the
// tiles and gets None.
Tag tagOf(const BoardCounts& board, int tile) {
    if (!isPoint(tile))
        return isTile(tile) && board.canSouthBearOff() ? Tag::Bear : Tag::None;
    const int own = board.own.at(tile);
    return own > 1 ? Tag::Safe : own == 1 ? Tag::Protect : Tag::None;
}

std::string labelOf(const std::vector<int>& plays, std::size_t n, bool isDouble) {
    if (isDouble && n > 0)
        return std::to_string(plays[0]) + 'x' + std::to_string(n + 1);
    return n == SUM ? std::to_string(plays[0]) + '+' + std::to_string(plays[1]) : std::to_string(plays[n]);
}

} // namespace

std::vector<int> TurnDice::getUnusedDices() const {
    std::vector<int> plays;
    // Two unknown dice would pass for a double of 0, so they are sorted out first.
    if (dice[0].value == 0 || dice[1].value == 0)
        return plays;
    for (const DieState& die : dice) {
        if (!isDouble() && !die.used)
            plays.push_back(die.value);
        // Each unspent half of a double adds the next multiple: 3-3 with one half spent gives 3,
        // 6, 9.
        for (const bool spent : {die.halfUsed, die.used})
            if (isDouble() && !spent)
                plays.push_back(die.value * static_cast<int>(plays.size() + 1));
    }
    if (!isDouble() && plays.size() == dice.size())
        return {std::min(plays[0], plays[1]), std::max(plays[0], plays[1]), plays[0] + plays[1]};
    return plays;
}

bool BoardCounts::canSouthBearOff() const {
    // The limit is the user's own bar, so a piece waiting there rules out bearing off too.
    return !hasPieceBehind(*this, HOME_POINTS, NUM_TILES - 1);
}

std::vector<Target> findTargets(const BoardCounts& board, const TurnDice& dice, int tile) {
    const std::vector<int> plays = dice.getUnusedDices();
    const int onBar = board.own.at(board.ownBar());
    const int pips = board.pips(tile);
    std::vector<Target> targets;
    int blocked = 0;
    bool trayMarked = false;
    for (std::size_t n = 0; n < plays.size(); ++n) {
        const int left = pips - plays[n];
        Target target{.tile = board.pips(left), .label = labelOf(plays, n, dice.isDouble())};
        target.tag = tagOf(board, target.tile);
        const int opposing = isPoint(target.tile) ? board.opposing.at(target.tile) : 0;
        // A double passes through all its earlier stops, so one held by two or more opposing
        // pieces shuts the rest. A sum can go by either die and is shut only when both first stops
        // are.
        blocked += opposing > 1;

        const bool compound = dice.isDouble() ? n > 0 : n == SUM;
        const bool wayShut = opposing > 1 || blocked >= (dice.isDouble() ? 1 : 2);
        // With a second piece on the bar, the one that enters may not travel on.
        const bool barFirst = (onBar > 0 && tile != board.ownBar()) || (onBar > 1 && compound);
        const bool cannotLeave = left <= 0 && !board.canSouthBearOff();
        // Only the hindmost piece may be borne off by a die that is too high.
        const bool overshoots = left < 0 && (compound || hasPieceBehind(board, pips, HOME_POINTS));
        if (wayShut || barFirst || cannotLeave || overshoots)
            target.kind = Kind::Invalid;
        else if (opposing == 1)
            target.kind = Kind::Capture;

        // The first play to reach or pass the tray takes its only mark, even when invalid; later
        // ones are hidden and so not playable.
        if (left <= 0)
            target.shown = !std::exchange(trayMarked, true);
        targets.push_back(std::move(target));
    }
    return targets;
}

// A sum goes by the smaller die when that stop is playable, else by the larger. One of them must
// be, because findTargets rejects a sum with both stops blocked.
std::vector<int> hopsTo(const std::vector<Target>& targets, std::size_t chosen, bool isDouble) {
    std::vector<int> hops;
    if (isDouble)
        for (std::size_t n = 0; n < chosen; ++n)
            hops.push_back(targets.at(n).tile);
    else if (chosen == SUM)
        hops.push_back(targets.at(targets.at(0).isPlayable() ? 0 : 1).tile);
    hops.push_back(targets.at(chosen).tile);
    return hops;
}

std::optional<int> suggestTile(const BoardCounts& board, const TurnDice& dice, std::optional<int> lastMoved) {
    std::optional<int> best;
    std::array<bool, 5> bestMerits{};
    for (int pips = NUM_TILES - 1; pips > 0; --pips) {
        const int tile = board.pips(pips);
        if (board.own.at(tile) == 0)
            continue;
        const std::vector<Target> targets = findTargets(board, dice, tile);
        const auto tagged = [&](Tag tag) { return std::ranges::count(targets, tag, &Target::tag) > 0; };
        // An empty list passes this test as well, so unknown or spent dice suggest nothing.
        if (std::ranges::count(targets, Kind::Invalid, &Target::kind) == std::ssize(targets))
            continue;
        // In falling order of weight. Only the weightiest counts, so of equals the hindmost piece stays.
        std::array merits{tagged(Tag::Bear), std::ranges::count(targets, Kind::Capture, &Target::kind) > 0,
                          tagged(Tag::Protect), tagged(Tag::Safe), tile == lastMoved};
        // Arrays compare from the front, so with the rest cleared a capture that also protects
        // merely ties with a plain capture.
        if (const auto first = std::ranges::find(merits, true); first != merits.end())
            std::fill(first + 1, merits.end(), false);
        if (!best || merits > bestMerits) {
            best = tile;
            bestMerits = merits;
        }
    }
    return best;
}

} // namespace kelmora::backgammon
