#pragma once

#include <string>
#include <vector>

namespace kelmora {

/// What was said in one chat and by whom, kept for an abuse report.
class ChatTranscript {
public:
    static constexpr std::size_t MAX_LINES = 30;

    void add(const std::string& nick, const std::string& message, bool own);

    /// Everybody but the user, in the order of their first line.
    const std::vector<std::string>& writers() const { return writers_; }
    /// The last messages, oldest first, each followed by a blank line.
    std::string reportText() const;

private:
    /// One for each of the last `MAX_LINES` messages.
    std::vector<std::string> lines_;
    std::vector<std::string> writers_;
};

} // namespace kelmora
