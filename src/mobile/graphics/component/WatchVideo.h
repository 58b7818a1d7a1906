#pragma once

#include "mobile/serialization/Value.h"
#include "platform/display/Clip.h"
#include "platform/time/Duration.h"

namespace kelmora {

/// The floating button that offers a rewarded video. There is one for the run: `Screen::watchVideo`.
class WatchVideo : public Clip {
public:
    WatchVideo() : Clip("WatchVideo") {}
    void setUp() override;

    /// Shows or hides the button, by who is logged in, which screen is on top and whether a video is ready.
    void checkIfCanShow();
    /// Hides it for a minute at least.
    void closeWatch();
    /// Back to its first place, for the present orientation.
    void putOnStage();
    void onPlayVideo();
    /// A video has opened.
    void onAdPlayable();

private:
    void placeAtEdge();
    void askToClose();
    void onReward(double amount, const std::string& type);
    void onAnswered();

    std::optional<Instant> closedAt_;
    std::optional<Instant> pressedAt_;
};

} // namespace kelmora
