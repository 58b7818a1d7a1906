/*
 * Keeps a short record of a chat as single-line entries, with the names of the other writers.
 * `add` flattens and appends a message, and `reportText` joins what is still held.
 */
#include "mobile/graphics/component/ChatTranscript.h"

#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora {
namespace {

// Without the cast, bytes of a UTF-8 character would be negative where `char` is signed, and would
// be blanked.
bool isControl(char c) {
    return static_cast<unsigned char>(c) < ' ';
}

} // namespace

void ChatTranscript::add(const std::string& nick, const std::string& message, bool own) {
    std::string line = QXStringUtils::trim(nick) + ": " + message;
    // What follows a line break would read as the words of another player.
    std::ranges::replace_if(line, isControl, ' ');
    // These breaks take several bytes in UTF-8, so the pass over single characters misses them.
    for (const char* lineBreak : {"\u0085", "\u2028", "\u2029"})
        line = QXStringUtils::replaceAll(std::move(line), lineBreak, " ");
    lines_.push_back(std::move(line));
    if (lines_.size() > MAX_LINES)
        lines_.erase(lines_.begin());
    // A name stays even after its lines have been pushed out.
    if (!own && !CollectionUtils::contains(writers_, nick))
        writers_.push_back(nick);
}

std::string ChatTranscript::reportText() const {
    std::string text;
    for (const std::string& line : lines_)
        text += line + "\n\n";
    return text;
}

} // namespace kelmora
