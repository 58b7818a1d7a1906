/*
 * Wraps Qt's message authentication, codecs and system random generator for callers that keep
 * binary data in standard strings.
 */
#include "platform/net/Crypto.h"

#include <QMessageAuthenticationCode>
#include <QRandomGenerator>

namespace kelmora::crypto {
namespace {

// Copies nothing: the array points into the caller's bytes, so it may only be used while they
// live.
QByteArray wrap(std::string_view bytes) {
    return QByteArray::fromRawData(bytes.data(), qsizetype(bytes.size()));
}

} // namespace

std::string hmacSha256(std::string_view key, std::string_view message) {
    // Qt takes the message before the key, the reverse of this function's own order.
    return QMessageAuthenticationCode::hash(wrap(message), wrap(key), QCryptographicHash::Sha256).toStdString();
}

std::string toBase64(std::string_view bytes) {
    return wrap(bytes).toBase64().toStdString();
}

std::string toHex(std::string_view bytes) {
    return wrap(bytes).toHex().toUpper().toStdString();
}

std::string randomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    for (char& byte : bytes)
        byte = char(QRandomGenerator::system()->bounded(256));
    return bytes;
}

} // namespace kelmora::crypto
