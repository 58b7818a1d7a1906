#include "mobile/graphics/component/ChatTranscript.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {

void ChatTranscript::add(const std::string& nick, const std::string& message, bool own) {
    CollectionUtils::addAll(lines_, QXStringUtils::split(QXStringUtils::trim(nick) + ": " + message, "\n"));
    if (!own && !CollectionUtils::contains(writers_, nick))
        writers_.push_back(nick);
}

std::string ChatTranscript::reportText() const {
    std::string text;
    int counted = 0;
    for (auto line = lines_.rbegin(); line != lines_.rend() && counted < MAX_LINES; ++line) {
        if (line->starts_with("--") || line->ends_with("--"))
            continue;
        text.insert(0, *line + "\n\n");
        // The later lines of a message that holds line breaks have no nick, and do not count.
        counted += QXStringUtils::contains(*line, ":");
    }
    return text;
}

} // namespace kelmora
