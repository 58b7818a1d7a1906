#pragma once

#include "mobile/serialization/Value.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The game strip and the room tabs of the social network's lobby, with the numbers of players online.
class LobbyTopBar : public Clip {
public:
    static constexpr std::size_t MOST_GAMES = 10;

    LobbyTopBar() : Clip("LobbyTopBar") {}

    /// The marker slides to `current` from where the bar before had it.
    void showGames(const std::vector<std::string>& games, const std::string& current);
    /// One of "facebook", "rankeada", "galera" and "treino".
    Clip& tab(std::string_view name) const { return child("chooseRoom").child(name); }
    void selectTab(std::string_view name);
    void slideTabsIn();
    /// `counts` has a map for each of the games.
    void showUsersOnline(const Value& counts, const std::vector<std::string>& games, const std::string& current);

    Signal<const std::string&> gameChosen;

private:
    static inline std::optional<double> lastSelectedGameX;
};

} // namespace kelmora
