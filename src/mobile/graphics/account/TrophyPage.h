#pragma once

#include "mobile/graphics/account/HeaderPage.h"
#include <set>

namespace kelmora {

class SessionsBar;

/// The player's trophies in a grid, filtered by kind and paged by the hundred.
class TrophyPage : public HeaderPage {
public:
    explicit TrophyPage(ProfileHeader& owner) : HeaderPage(owner, "TrophyPage") {}
    void open() override;
    void onClose() override;

private:
    void request(std::size_t filter);
    void onGotTrophies(const Value& reply);
    void onAllTrophiesLoaded();
    void changeSession(int page);

    /// Each is a picture's address and a description.
    std::vector<Value::List> trophies_;
    /// The pictures that the grid waits for.
    std::set<std::string> awaited_;
    std::shared_ptr<SessionsBar> paginator_;
    bool waiting_ = false;
};

} // namespace kelmora
