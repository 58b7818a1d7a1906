#include "mobile/graphics/component/ChatTranscript.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

bool isControl(char c) {
    return static_cast<unsigned char>(c) < ' ';
}

} // namespace

void ChatTranscript::add(const std::string& nick, const std::string& message, bool own) {
    std::string line = QXStringUtils::trim(nick) + ": " + message;
    // What follows a line break would read as the words of another player.
    std::ranges::replace_if(line, isControl, ' ');
    for (const char* lineBreak : {"\u0085", "\u2028", "\u2029"})
        line = QXStringUtils::replaceAll(std::move(line), lineBreak, " ");
    lines_.push_back(std::move(line));
    if (!own && !CollectionUtils::contains(writers_, nick))
        writers_.push_back(nick);
}

std::string ChatTranscript::reportText() const {
    std::string text;
    for (std::size_t i = lines_.size() - std::min(lines_.size(), MAX_LINES); i < lines_.size(); ++i)
        text += lines_[i] + "\n\n";
    return text;
}

} // namespace kelmora
