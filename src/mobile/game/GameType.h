#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace kelmora {

/// The ids of the portal's games and what lobby and tables need to know of each. Unless noted, the rules take an id
/// in any letter case, and answer 4 chairs and false for a text that is no id.
class GameType {
public:
    static constexpr const char* TRUCO = "TRUCO";
    static constexpr const char* BURACO = "BURACO";
    static constexpr const char* TRANCA = "TRANCA";
    static constexpr const char* BURACOFECHADOSEMTRINCA = "BURACOFECHADOSEMTRINCA";
    static constexpr const char* KELBURACO = "KELBURACO";
    static constexpr const char* BURACOJUSTIFICADOMANO = "BURACOJUSTIFICADOMANO";
    static constexpr const char* BURACOMANO = "BURACOMANO";
    static constexpr const char* DOMINO = "DOMINO";
    static constexpr const char* DOMINOMANO = "DOMINOMANO";
    static constexpr const char* SKETCH = "SKETCH";
    static constexpr const char* TRUCOMINEIRO = "TRUCOMINEIRO";
    static constexpr const char* CHESS = "CHESS";
    static constexpr const char* DAMAS = "DAMAS";
    static constexpr const char* MAUMAU = "MAUMAU";
    static constexpr const char* SUECA = "SUECA";
    static constexpr const char* POKERTEXAS = "POKERTEXAS";
    static constexpr const char* CACHETA = "CACHETA";
    static constexpr const char* POKER = "POKER";
    static constexpr const char* SPADES = "SPADES";
    static constexpr const char* HEARTS = "HEARTS";
    static constexpr const char* TRILHA = "TRILHA";
    static constexpr const char* PARCHIS = "PARCHIS";
    static constexpr const char* BINGO = "BINGO";
    static constexpr const char* PIFPAF = "PIFPAF";
    static constexpr const char* KELBURACOMANO = "KELBURACOMANO";
    static constexpr const char* BURACOFECHADO = "BURACOFECHADO";
    static constexpr const char* BURACOFECHADOSUJO = "BURACOFECHADOSUJO";
    static constexpr const char* SCALA40 = "SCALA40";
    static constexpr const char* BACKGAMMON = "BACKGAMMON";

    /// Every id, in the order in which they are searched.
    static const std::span<const std::string_view> ALL;

    /// The id whose display name (in any case) or whose exact id is `gameName`.
    static std::optional<std::string> getGameType(std::string_view gameName);
    /// The display name in the user's language.
    static std::string getGameName(std::string_view gameType);

    /// The game chosen last in the lobby, as it was given; empty before the first choice.
    static std::string getCurrentGame();
    static void setCurrentGame(std::string game);

    /// Of its emblem, as 0xRRGGBB; felt green for a text that is no id.
    static unsigned getColor(std::string_view gameType);
    static int getDefaultNumOfChairs(std::string_view gameType);
    static bool hasMultiSizeTable(std::string_view gameType);
    static bool isFreeForAll(std::string_view gameType);
    static bool isLessPointsBetter(std::string_view gameType);
    static bool hasAchievements(std::string_view gameType);
    /// Takes the upper-case id only.
    static bool isBuracoFamily(std::string_view gameType);
    /// The configuration lists the game as playable against bots on the device.
    static bool hasOffline(std::string_view gameType);
};

} // namespace kelmora
