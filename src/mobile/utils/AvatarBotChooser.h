#pragma once

#include <string>

namespace kelmora {

/// The nicks and pictures of the nine practice bots. An index runs from 0 to 8.
class AvatarBotChooser {
public:
    static constexpr int BOT_COUNT = 9;

    /// "bot-" and the bot's name in the user's language.
    static std::string getBotNick(int index);
    /// "avBot3" to "avBot11".
    static std::string getBotAvatar(int index);
    /// The packaged picture of a local bot, or of a server bot named "bot_<table>_<seat>".
    static std::string getBotAvatarURL(const std::string& nick);
};

} // namespace kelmora
