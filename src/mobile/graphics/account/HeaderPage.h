#pragma once

#include "mobile/graphics/account/ProfileHeader.h"
#include "platform/display/Image.h"
#include <map>

namespace kelmora {

class ScrollPane;

/// What the pages keep for as long as their header lives.
struct HeaderMemory {
    std::optional<std::vector<std::string>> gamesWithAchievements;
    /// The trophies' pictures by address.
    std::map<std::string, Image> trophyMap;
    /// The box that told the result of the last save of the data form.
    std::weak_ptr<Clip> resultBox;
};

/// A page below the bar of a profile header. It is made for each opening, and the replies that it owns end with it.
class HeaderPage : public Clip {
public:
    /// Fills the page, once it is in the header.
    virtual void open() = 0;
    virtual void onClose() {}

protected:
    /// The landscape form is the symbol of the same name with "Horiz" appended.
    HeaderPage(ProfileHeader& owner, const std::string& symbol);

    /// Replaces the scrolling content by an empty one at the marker "view", less `footer` at its lower end.
    ScrollPane& newList(double footer = 0);
    /// Makes the drop-down of that path offer the messages `keys`, and shows the first. `picked` gets the index.
    void wireDropDown(const std::string& path, std::vector<std::string> keys, Callback<std::size_t> picked);

    ProfileHeader& header;

private:
    std::shared_ptr<ScrollPane> list_;
};

/// The ids of the games that this edition offers.
std::vector<std::string> unlockedGames();

} // namespace kelmora
