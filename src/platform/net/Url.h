#pragma once

#include <map>
#include <string>
#include <string_view>

namespace kelmora::url {

/// Percent-encodes the UTF-8 bytes of everything but letters, digits and "-._~".
std::string encode(std::string_view text);
/// Undoes `encode`; a broken escape stays as it is.
std::string decode(std::string_view text);

/// The ECMAScript escape rule that the site expects: letters, digits and "@*_+-./" stay, other characters become
/// "%XX", or "%uXXXX" above 255.
std::string escape(std::string_view text);

/// The decoded pairs of "a=1&b=2". "+" is a blank and a later pair replaces an earlier one.
std::map<std::string, std::string> parseQuery(std::string_view query);

/// Whether this is an http or https address with a host.
bool isWeb(std::string_view address);
/// The host in lower case, or the empty text.
std::string host(std::string_view address);

} // namespace kelmora::url
