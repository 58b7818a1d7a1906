#pragma once

#include "platform/core/Service.h"
#include "platform/core/Signal.h"

#include <map>
#include <optional>
#include <set>
#include <string>

namespace kelmora {

/// Protected storage for secrets. This form keeps them for the run only, as the desktop does when it has no keychain.
class Keychain : public Service<Keychain> {
public:
    using Secret = std::optional<std::string>;

    /// None also while the storage has yet to answer, as it may behind a prompt to unlock it.
    Secret read(const std::string& key);
    /// None removes the secret.
    void write(const std::string& key, const Secret& secret);

    /// A secret has come that an earlier `read` had to go without.
    Signal<> answeredLate;

protected:
    /// Asked once for each key. The answer goes to `learn`: at once, later from the loop, or never.
    virtual void load(const std::string& /*key*/) {}
    virtual void store(const std::string& /*key*/, const Secret& /*secret*/) {}

    /// Ignored when the app has written the key meanwhile.
    void learn(const std::string& key, const Secret& secret);

private:
    std::map<std::string, Secret> known_;
    std::set<std::string> missed_;
};

} // namespace kelmora
