#pragma once

#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

namespace kelmora {
class Value;
}

namespace kelmora::chess {

/// Tells why the match ended and how long each side thought, for twenty seconds or until the user goes on.
class ChessEndMatch : public Clip {
public:
    struct Player {
        std::string nick;
        int usedSeconds = 0;
    };

    ChessEndMatch(const Value& gameInfo, const Player& south, const Player& north, const Callback<>& onDone);

private:
    Timer endTimer_;
};

} // namespace kelmora::chess
