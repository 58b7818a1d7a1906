#pragma once

#include "platform/core/Service.h"

#include <map>
#include <optional>
#include <string>

namespace kelmora {

/// Protected storage for secrets. This form keeps them for the run only, as the desktop does when it has no keychain.
class Keychain : public Service<Keychain> {
public:
    std::optional<std::string> read(const std::string& key);
    /// None removes the secret.
    void write(const std::string& key, const std::optional<std::string>& secret);

protected:
    virtual std::optional<std::string> load(const std::string& /*key*/) { return std::nullopt; }
    virtual void store(const std::string& /*key*/, const std::optional<std::string>& /*secret*/) {}

private:
    std::map<std::string, std::optional<std::string>> known_;
};

} // namespace kelmora
