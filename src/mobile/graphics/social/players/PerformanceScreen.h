#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

/// Another player's results in one game over one period.
class PerformanceScreen : public Screen {
public:
    explicit PerformanceScreen(std::string nick);

    void init() override;
    void reinit() override { init(); }
    bool admitsAdverts() const override { return false; }

private:
    /// Has the selector offer the message keys for `choice`, and ask again.
    void wireSelector(const char* name, std::vector<std::string> keys, std::string& choice);
    void request();
    void onPerformance(const Value& data);

    const std::string nick_;
    std::string game_;
    std::string period_;
    Owner request_;
};

} // namespace kelmora
