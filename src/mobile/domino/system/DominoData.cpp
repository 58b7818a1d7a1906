/*
 * Builds the starting state of a game and guards the reading of a piece's one open number.
 */
#include "mobile/domino/system/DominoData.h"

#include <stdexcept>
#include <string>

namespace kelmora::domino {

int PieceData::getFreeNumber() const {
    if (freeSide == FreeSide::Both)
        throw std::logic_error("This method should not be called when both sides are free.");
    if (freeSide == FreeSide::None)
        throw std::logic_error("This method should not be called when there's no free side.");
    return freeSide == FreeSide::First ? getLeftNumber() : getRightNumber();
}

DominoData::DominoData(int numPlayers) {
    if (numPlayers != 2 && numPlayers != 4)
        throw std::invalid_argument("Num players should be 2 or 4, instead it is: " + std::to_string(numPlayers));
    for (int id = 0; id < numPlayers; ++id)
        slots.push_back({id});
    // Ids rise together with the values, so both rank the pieces alike: 3-5 has value 35 and id 7
    // + 6 + 5 + 2 = 20, and 6-6 ends the set at 27.
    PieceId id = 0;
    for (int first = 0; first <= MAX_NUMBER; ++first)
        for (int second = first; second <= MAX_NUMBER; ++second, ++id)
            pieces.at(id) = {id, 10 * first + second};
}

} // namespace kelmora::domino
