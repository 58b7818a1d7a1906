/*
 * Maps a bot's nick to one of nine packaged pictures. A nick containing "bot_" is reduced to an
 * index by its numbers; another is looked up among the translated local names.
 */
#include "mobile/utils/AvatarBotChooser.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora {
namespace {

constexpr int BOT_COUNT = AvatarBotChooser::BOT_COUNT;
constexpr int FIRST_AVATAR = 3;
constexpr std::array<std::string_view, BOT_COUNT> NAME_KEYS{"clean",     "antennae", "brain", "blocks", "recycle",
                                                            "headphone", "toaster",  "b9",    "vacuum"};

/// A field that is missing or no number counts as 0.
int serverBotIndex(const std::string& nick) {
    std::vector<std::string> fields = QXStringUtils::split(nick, "_");
    // Guarantees that fields 1 and 2 exist, however short the nick.
    fields.resize(3);
    const auto number = [&fields](std::size_t i) { return QXStringUtils::parseInt(fields[i]).value_or(0) % BOT_COUNT; };
    // Each remainder lies between -8 and 8, so adding 18 keeps the sum positive. "bot_7_5" gives
    // 30 % 9 = 3, hence "avBot6".
    return (number(1) + number(2) + 2 * BOT_COUNT) % BOT_COUNT;
}

// Searches downwards and stops at 0, which is therefore also the answer for an unknown nick.
int localBotIndex(const std::string& nick) {
    int index = BOT_COUNT - 1;
    while (index > 0 && AvatarBotChooser::getBotNick(index) != nick) {
        --index;
    }
    return index;
}

} // namespace

std::string AvatarBotChooser::getBotNick(int index) {
    return "bot-" + tr(NAME_KEYS.at(static_cast<std::size_t>(index)));
}

std::string AvatarBotChooser::getBotAvatar(int index) {
    return "avBot" + std::to_string(index + FIRST_AVATAR);
}

std::string AvatarBotChooser::getBotAvatarURL(const std::string& nick) {
    return "res/" + getBotAvatar(QXStringUtils::contains(nick, "bot_") ? serverBotIndex(nick) : localBotIndex(nick)) +
           ".png";
}

} // namespace kelmora
