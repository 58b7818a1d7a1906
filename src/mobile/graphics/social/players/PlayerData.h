/*
 * Turns the server's reply about a player into a typed record, or into nothing if it is no list or
 * has fewer than five values. Values are taken by position, and those after the fifth are ignored.
 */
#pragma once

#include "mobile/graphics/account/PanelParts.h"

namespace kelmora {

/// What the server tells the user about another player.
struct PlayerData {
    static constexpr const char* REQUEST = "MobileLoginHandler.requestPlayerData";

    int level = 0;
    std::string trophies;
    std::string achievements;
    bool isFriend = false;
    bool isBlocked = false;

    static std::optional<PlayerData> from(const Value& reply) {
        constexpr std::size_t FIELDS = 5;
        if (!reply.isList() || reply.size() < FIELDS)
            return std::nullopt;
        const Value::List& data = reply.asList();
        return PlayerData{data[0].toInt(), cellText(data, 1), cellText(data, 2), data[3].toBool(), data[4].toBool()};
    }
};

} // namespace kelmora
