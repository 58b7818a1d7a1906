#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// The arguments of a call for debug and log lines: `"a":String, "5":int`.
std::string argumentsText(const Value::List& args);

/// "name(arguments)", or the name alone for a call that carries a password or a token. Of the answer to such a call,
/// or one that is an address of the site, only the name of the call shows.
std::string callText(const std::string& name, const Value::List& args);

} // namespace kelmora
