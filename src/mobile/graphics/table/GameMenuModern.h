#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

class DragableObject;
class GameScreen;

/// The menu of every table: a list that slides in from the right edge. What it opens goes on the table's `guiLayer`.
class GameMenuModern : public Clip {
public:
    GameMenuModern(GameScreen& table, bool withChat);
    ~GameMenuModern() override;

    bool isOpen() const { return open_; }
    /// Ignored while the menu is sliding.
    void openOrCloseMenu();
    /// Closes the topmost thing that the menu has open, itself last; false when there was none.
    bool goBack();
    /// Closes what the menu has put outside the table.
    void closeLayers();
    void openSearch();

private:
    void addEntry(const char* icon, const char* labelKey, Callback<> action);
    void placeThumb();
    void slide(bool open);
    void showLayer(std::shared_ptr<Clip> layer);
    void openSettings();
    void openCustomisation();
    void askToCloseApp();

    GameScreen& table_;
    std::unique_ptr<DragableObject> list_;
    /// The settings, the search, the customisation or the question before closing the app.
    std::shared_ptr<Clip> layer_;
    bool open_ = false;
    bool animating_ = false;
};

} // namespace kelmora
