#pragma once

#include "mobile/graphics/component/DragableObject.h"

namespace kelmora {

/// The scrolling tiles of the game choice screen, under the current news item. Each tile is named by its game type.
class GameGrid : public Clip {
public:
    explicit GameGrid(std::vector<std::string> games) : games_(std::move(games)) {}
    void setUp() override;

    void showCounts();
    void showColors();
    void showCategories();
    /// The list scrolls in a taller window for a logged-in player.
    void fitWindow();

    Signal<const std::string&> chosen;

private:
    int drawNews();
    void addTile(const std::string& game, const Rect& place);

    std::vector<std::string> games_;
    std::vector<Clip*> tiles_;
    std::unique_ptr<DragableObject> scroll_;
};

} // namespace kelmora
