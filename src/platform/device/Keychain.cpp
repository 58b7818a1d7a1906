#include "platform/device/Keychain.h"

namespace kelmora {

Keychain::Secret Keychain::read(const std::string& key) {
    if (!known_.contains(key) && !missed_.contains(key))
        load(key);
    if (known_.contains(key))
        return known_.at(key);
    missed_.insert(key);
    return std::nullopt;
}

void Keychain::write(const std::string& key, const Secret& secret) {
    // A removal always goes through, since an earlier one may have failed.
    if (secret && known_[key] == secret)
        return;
    known_[key] = secret;
    store(key, secret);
}

void Keychain::learn(const std::string& key, const Secret& secret) {
    if (known_.try_emplace(key, secret).second && secret && missed_.contains(key))
        answeredLate.emit();
}

} // namespace kelmora
