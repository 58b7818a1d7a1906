/*
 * Escapes, unescapes and splits text for web addresses, and tells whether an address leads to the
 * web and to which host. parseQuery cuts the query apart before it calls decode on the pieces, so
 * an escaped "&" or "=" stays part of the data. isWeb and host both rely on origin, whose QUrl is
 * empty without a "://", which makes them answer false and the empty text.
 */
#include "platform/net/Url.h"

#include <QString>
#include <QUrl>

#include <algorithm>
#include <cctype>

namespace kelmora::url {
namespace {

/// Only the part before the path is parsed: QUrl would reject or mend escapes that the site accepts.
QUrl origin(std::string_view address) {
    const auto scheme = address.find("://");
    if (scheme == std::string_view::npos)
        return {};
    const auto text = address.substr(0, address.find_first_of("/?#", scheme + 3));
    return QUrl(QString::fromUtf8(text), QUrl::StrictMode);
}

bool isHexDigit(char c) {
    return std::isxdigit(static_cast<unsigned char>(c)) != 0;
}

} // namespace

std::string encode(std::string_view text) {
    return QByteArray(text.data(), qsizetype(text.size())).toPercentEncoding().toStdString();
}

std::string decode(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // The digit checks also keep std::stoi from throwing: "%41" gives "A", while "%4" and
        // "%zz" are copied as they stand.
        if (text[i] == '%' && i + 2 < text.size() && isHexDigit(text[i + 1]) && isHexDigit(text[i + 2])) {
            out += char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
            i += 2;
        } else {
            out += text[i];
        }
    }
    return out;
}

std::string escape(std::string_view text) {
    constexpr std::string_view KEPT_SIGNS = "@*_+-./";
    std::string out;
    for (const QChar character : QString::fromUtf8(text)) {
        // A UTF-16 unit, so a character above U+FFFF becomes two "%u" escapes; "é" gives "%E9" and
        // "€" gives "%u20AC".
        const unsigned code = character.unicode();
        if (code < 128 && (character.isLetterOrNumber() || KEPT_SIGNS.find(char(code)) != std::string_view::npos))
            out += char(code);
        else
            out += QString::asprintf(code < 256 ? "%%%02X" : "%%u%04X", code).toStdString();
    }
    return out;
}

std::map<std::string, std::string> parseQuery(std::string_view query) {
    std::map<std::string, std::string> pairs;
    while (!query.empty()) {
        std::string pair(query.substr(0, query.find('&')));
        query.remove_prefix(std::min(query.size(), pair.size() + 1));
        if (pair.empty())
            continue;
        // This must come before decoding, or the plus sign from "%2B" would turn into a blank too.
        std::ranges::replace(pair, '+', ' ');
        const auto equals = pair.find('=');
        pairs[decode(pair.substr(0, equals))] = equals == std::string::npos ? "" : decode(pair.substr(equals + 1));
    }
    return pairs;
}

bool isWeb(std::string_view address) {
    const QUrl parsed = origin(address);
    return parsed.isValid() && (parsed.scheme() == u"http" || parsed.scheme() == u"https") && !parsed.host().isEmpty();
}

std::string host(std::string_view address) {
    return origin(address).host().toStdString();
}

} // namespace kelmora::url
