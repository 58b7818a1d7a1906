/*
 * Converts tile and piece ids between the server's fixed numbering and a table turned to the
 * user's seat. One number, the quarters of that turn, drives the conversions: players shift by it,
 * and tiles move by as many quarters of the ring or as many corridors.
 */
#include "mobile/parchis/ServerFrame.h"

#include <charconv>

namespace kelmora::parchis {

namespace {

std::optional<int> indexOf(char digit) {
    return digit >= '1' && digit <= '4' ? std::optional(digit - '1') : std::nullopt;
}

// Ring and corridors wrap separately, so a tile stays in its own group. With a ring of 68 in
// quarters of 17, tile 60 turned once gives (59 + 17) % 68 + 1 = 9.
int turned(int tile, int quarters) {
    if (tile <= RING)
        return (tile - 1 + QUARTER * quarters) % RING + 1;
    return (tile - RING - 1 + CORRIDOR * quarters) % (LAST_TILE - RING) + RING + 1;
}

/// A corridor is named after the ring tile that leads into it, and its tiles by the letters "a" to "h".
int convertFinalTileId(int entrance, char letter) {
    const int corridor = entrance > 0 && entrance <= RING && entrance % QUARTER == 0 ? entrance / QUARTER - 1 : 0;
    return RING + 1 + CORRIDOR * corridor + (letter >= 'a' && letter <= 'h' ? letter - 'a' : 0);
}

} // namespace

ServerFrame::ServerFrame(std::string_view myPlayerId) {
    if (myPlayerId.size() == 2 && myPlayerId[0] == 'P')
        rotation_ = indexOf(myPlayerId[1]).value_or(0);
}

const char* ServerFrame::colorOf(int player) const {
    return std::array{"red", "yellow", "green", "blue"}.at((player + rotation_) % PLAYERS);
}

std::optional<int> ServerFrame::translateTileId(std::string_view id) const {
    if (id.starts_with('P'))
        return HOME;
    // An empty id or a number too big for an int leaves this at 0, which the range check below
    // turns down.
    int number = 0;
    const auto digits = std::from_chars(id.data(), id.data() + id.size(), number).ptr - id.data();
    if (digits == 2 && id.size() == 3)
        return turned(convertFinalTileId(number, id.back()), rotation_);
    if (digits != std::ssize(id) || number < 1 || number > LAST_TILE)
        return std::nullopt;
    return turned(number, rotation_);
}

std::optional<PieceId> ServerFrame::translatePieceId(std::string_view id) const {
    if (id.size() != 3 || id[0] != 'P' || !indexOf(id[1]) || !indexOf(id[2]))
        return std::nullopt;
    // With a rotation of 2, "P23" gives player (1 - 2 + 4) % 4 = 3 and piece 2.
    return PieceId{localPlayer(*indexOf(id[1])), *indexOf(id[2])};
}

std::string ServerFrame::translateTileIdForServer(int tile) const {
    // Turning on by the remaining quarters completes the circle; with a rotation of 0 that is a
    // whole turn and changes nothing.
    const int onServer = turned(tile, PLAYERS - rotation_);
    if (onServer <= RING)
        return std::to_string(onServer);
    return std::to_string(lastRingTile(corridorOwner(onServer))) +
           static_cast<char>('a' + (onServer - RING - 1) % CORRIDOR);
}

std::string ServerFrame::translatePieceIdForServer(PieceId piece) const {
    return 'P' + std::to_string((piece.player + rotation_) % PLAYERS + 1) + std::to_string(piece.number + 1);
}

} // namespace kelmora::parchis
