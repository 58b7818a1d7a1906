#pragma once

#include "mobile/graphics/screen/ScreenBars.h"
#include "mobile/serialization/Value.h"

namespace kelmora {

class ComboBox;
class HeaderPage;
class MenuTop;
class NotificationCenter;
class ServerPicker;
struct HeaderMemory;

/// The strip across the top of the lobby screens: who is logged in, the notifications, the menu, and the pages that
/// unfold below it, one frame for each. Its origin is the top left corner of a 640 x 960 or 960 x 640 layout.
class ProfileHeader : public ScreenHeader {
public:
    enum Page { Bar = 1, Profile, ProfileData, Trophies, Achievements, Performance };

    ~ProfileHeader() override;
    void setUp() override;

    bool isHorizontal() const { return horizontal_; }
    double barHeight() const { return horizontal_ ? 64 : 80; }

    void checkifIsLogedin() override;
    void showNewPicture() override;
    void updateCoins() override;
    bool goBack() override;

    void openMenu();
    /// Opens the drop-down inside `container`, or closes it when it is open.
    void openMenuTop(Clip& container);
    void closeMenuTop() override;

    void openProfile() override;
    void openProfileData() override;
    void openTrophy();
    void openAchievements() override;
    void openPerformance() override;
    /// Tells whether a page was open.
    bool closeProfile();
    /// Puts a message over the pages. It stays when they close.
    void addBox(const std::shared_ptr<Clip>& box);

    /// What the pages keep between openings.
    HeaderMemory& memory() { return *memory_; }
    /// Offers the labels in a list that the back key closes; `picked` gets the index.
    void pickFrom(const std::vector<std::string>& labels, Callback<std::size_t> picked);

    /// Fills a `StatsBottom`, which is 608 wide and 240 or 511 high. Null or too short a list hides it.
    static void populatePerformancePanel(const Value& data, Clip& panel, const std::string& heading);
    /// Adds a box 608 x 144 for each row, at y = 250 + 150 n; `max` 0 is all.
    static void populateAchievementPanel(const Value& data, Clip& container, bool showBg = false, unsigned max = 0);

protected:
    ProfileHeader(std::string_view symbol, bool horizontal);

private:
    template <class T>
    void openPage(Page page, std::string name);
    void leavePage();
    void comeForward();
    void stepBack();
    void onBackButton();
    /// A page's message boxes lie on the header, and outlast the page.
    bool closeMessage();
    void applyLook();
    bool closePortraitLayer();
    bool closeLandscapeLayer();
    void dropMenuTop();

    bool horizontal_;
    std::shared_ptr<HeaderPage> page_;
    std::shared_ptr<MenuTop> menuTop_;
    std::weak_ptr<ComboBox> comboBox_;
    /// Its index in the parent before it came forward.
    std::optional<int> place_;
    /// The user's locale when the drop-down was opened.
    std::string currentLand_;
    std::unique_ptr<NotificationCenter> notifications_;
    std::unique_ptr<ServerPicker> serverPicker_;
    std::unique_ptr<HeaderMemory> memory_;
};

/// The portrait header; its bar is 640 x 80.
class TopProfileHeader : public ProfileHeader {
public:
    TopProfileHeader() : ProfileHeader("TopProfileHeader", false) {}
};

/// The landscape header; its bar is 960 x 64.
class TopProfileHeaderHoriz : public ProfileHeader {
public:
    TopProfileHeaderHoriz() : ProfileHeader("TopProfileHeaderHoriz", true) {}
};

} // namespace kelmora
