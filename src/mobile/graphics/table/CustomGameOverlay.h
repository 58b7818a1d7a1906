#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class GameScreen;

/// Lets the player choose the colour of the felt and the deck of the Truco games, for this table and all later ones.
class CustomGameOverlay : public Clip {
public:
    explicit CustomGameOverlay(GameScreen& table);

private:
    void showChoice();
    void confirm();

    GameScreen& table_;
    std::string color_; ///< empty leaves the colour to the server
    std::string deck_;
};

} // namespace kelmora
