#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Signal.h"

namespace kelmora {

class GameScreen;

/// What every table is built from.
struct TableSetup {
    std::string gameType;
    std::string roomType;
    std::string playerId;
    Value extraArg;       ///< whatever the server sent with the opening call
    bool autoBot = false; ///< the table starts at once and fills itself with bots
};

/// Turns a game type into its table. The tables are entered from above, so this layer knows none of them.
class GameFactory {
public:
    using Maker = std::function<std::shared_ptr<GameScreen>(const TableSetup&)>;

    static void registerTable(std::initializer_list<std::string_view> gameTypes, const Maker& maker);
    static bool hasTable(std::string_view gameType);

    /// Builds the table without showing it; null for a type with no table. The id must be in upper case.
    static std::shared_ptr<GameScreen> createScreen(const std::string& gameType, const std::string& playerId,
                                                    const std::string& roomType, const Value& extraArg = {});

    /// The table built last; null once it has closed.
    static std::shared_ptr<GameScreen> currentGame();
    /// Called by a table as it closes. A newer table stays current.
    static void forgetGame(const GameScreen& table);

    /// Announces each `createScreen` with its game type, so that what must not stay over a table (the web viewer)
    /// can close.
    static inline Signal<const std::string&> aboutToCreate;
};

} // namespace kelmora
