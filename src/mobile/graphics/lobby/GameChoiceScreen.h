#pragma once

#include "mobile/game/Selection.h"
#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class GameGrid;

/// The first screen of the lobby: the grid of the edition's games. A single-game edition draws nothing here and goes
/// straight on to the rooms of its game.
class GameChoiceScreen : public Screen {
public:
    static inline std::string& selectedGameType = Selection::selectedGameType;
    static inline std::vector<std::string>& gameTypes = Selection::gameTypes;
    static inline Map& GAME_COLORS = Selection::GAME_COLORS;
    /// Game type to the label of its category's pattern.
    static inline Map GAME_CATEGORY;
    /// Game type to the number of its players; empty until the server has told.
    static inline Map onlineMap;

    /// Moves `game` to the front, or inserts it there. An empty list stays empty.
    static void swapListFirstElement(const std::string& game, std::vector<std::string>& list);

    void setUp() override;
    void init() override;
    void reinit() override;
    void refreshLoginState() override;
    void languageChanged() override;
    void goBack() override;
    /// Back would offer to quit.
    void leaveStack() override { close(); }
    ScreenRole role() const override { return ScreenRole::GameChoice; }

    void selectGame(const std::string& gameType);

    void setUsersOnline(const Map& counts);
    void setGameColors(const Map& colors);
    void setGameCategoryBG(const Map& categories);

protected:
    void registerCalls(CallTable& calls) override;

private:
    void loadGameLooks();
    void drawGames();

    std::shared_ptr<GameGrid> grid_;
};

} // namespace kelmora
