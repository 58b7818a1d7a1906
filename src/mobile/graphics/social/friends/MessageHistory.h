#pragma once

#include <string>
#include <vector>

namespace kelmora {

struct PrivateMessage {
    std::string text;
    bool mine = false;
    /// Milliseconds since 1970.
    double time = 0;
};

/// The conversation of the present user with one peer, as the settings store keeps it. It is saved within a second.
class MessageHistory {
public:
    explicit MessageHistory(const std::string& peer);

    /// Earlier versions stored messages of any length, with which each save of the settings may take seconds.
    static void shortenStored();

    /// Oldest first.
    std::vector<PrivateMessage> messages() const;
    void append(const PrivateMessage& message) const;
    void clear() const;

private:
    std::string key_;
};

} // namespace kelmora
