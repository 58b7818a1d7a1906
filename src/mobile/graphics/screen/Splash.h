#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

class Clip;

/// The opening animation. It loops its idle part until the server has answered or failed.
class Splash : public Owner {
public:
    static Splash& getInstance();

    /// Plays it from the start; `onFirstEnd` runs when it has played through once.
    void play(Callback<> onFirstEnd);
    /// Covers the stage with the idle part while a lost connection is waited for; it stays until `endIdle`.
    void showIdle() { drawNewSplash(true); }
    /// Takes an idle splash away. The opening one goes at the end of its loop, as usual.
    void endIdle();
    /// From now on the splash goes at the end of its loop.
    void noteServerResult() { onServerCallCompleted_ = true; }

    /// Takes the opening splash away at once.
    void removeSplashScreen();
    /// Freezes it where it is.
    void stopSplashScreen();
    void rescale();

    /// Null while none is on the stage.
    Clip* clip() const;

private:
    void drawNewSplash(bool idle);
    void watch();
    void onAnimationFrame();
    void onAnimationEnd();
    void playIdlePart();
    void takeOffStage();

    std::shared_ptr<Clip> clip_;
    Callback<> onFirstEnd_;
    bool idleSplash_ = false;
    bool onServerCallCompleted_ = false;
};

} // namespace kelmora
