#pragma once

#include "platform/core/Owner.h"

namespace kelmora {

class Tindrel;

/// The road from launch to the first connection attempt: stage, splash, locale, bundles and services.
class StartUp : public Owner {
public:
    /// `connect` runs last, and not at all when start-up has to stop.
    explicit StartUp(Callback<> connect);
    ~StartUp() override;

    void begin();

private:
    void remeasure();
    void onSplashPlayed();
    void startServices();

    Callback<> connect_;
    std::unique_ptr<Tindrel> tindrel_;
};

} // namespace kelmora
