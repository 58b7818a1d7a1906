#pragma once

#include "mobile/graphics/component/Countdown.h"
#include "platform/display/Clip.h"

namespace kelmora {
class GameScreen;
}

namespace kelmora::sketch {

/// The standings after a word or a game. It closes by itself.
class SketchMatchScreen : public Clip {
public:
    SketchMatchScreen(const std::string& title, const std::string& word);

    /// The players come best first.
    void open(GameScreen& table, const std::vector<std::string>& nicks, const std::vector<int>& points,
              Callback<> onClosed);

private:
    Countdown countdown_;
};

} // namespace kelmora::sketch
