#include "platform/core/Unicode.h"

#include <QString>

namespace kelmora::unicode {

std::string toLower(std::string_view text) {
    return QString::fromUtf8(text).toLower().toStdString();
}

std::string toUpper(std::string_view text) {
    return QString::fromUtf8(text).toUpper().toStdString();
}

} // namespace kelmora::unicode
