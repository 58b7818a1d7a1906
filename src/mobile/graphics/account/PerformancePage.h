#pragma once

#include "mobile/graphics/account/HeaderPage.h"

namespace kelmora {

/// The player's results in one game over one period.
class PerformancePage : public HeaderPage {
public:
    explicit PerformancePage(ProfileHeader& owner) : HeaderPage(owner, "PerformancePage") {}
    void open() override;

    /// Fills a `StatsBottom`. With `bingo` its left column has only bingos and matches.
    static void populate(const Value& data, Clip& panel, const std::string& heading, bool bingo);

private:
    /// Lets the player pick one of the message keys for `choice`, and asks again.
    void offer(const std::vector<std::string>& keys, std::string& choice);
    void request();
    void onGetPerformance(const Value& data);

    std::string game_;
    std::string period_ = "level";
    Owner request_;
};

} // namespace kelmora
