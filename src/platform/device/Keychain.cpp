#include "platform/device/Keychain.h"

namespace kelmora {

std::optional<std::string> Keychain::read(const std::string& key) {
    if (!known_.contains(key))
        known_.emplace(key, load(key));
    return known_.at(key);
}

void Keychain::write(const std::string& key, const std::optional<std::string>& secret) {
    const auto known = known_.find(key);
    if (known != known_.end() && known->second == secret)
        return;
    known_[key] = secret;
    store(key, secret);
}

} // namespace kelmora
