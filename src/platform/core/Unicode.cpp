#include "platform/core/Unicode.h"

#include <QString>
#include <QTextBoundaryFinder>

namespace kelmora::unicode {

std::string toLower(std::string_view text) {
    return QString::fromUtf8(text).toLower().toStdString();
}

std::string toUpper(std::string_view text) {
    return QString::fromUtf8(text).toUpper().toStdString();
}

std::string truncate(std::string_view text, std::size_t maxBytes) {
    // Qt drops a byte order mark, replaces what is no UTF-8, and finds no boundary in an empty text.
    if (text.size() <= maxBytes)
        return std::string(text);
    const QString whole = QString::fromUtf8(text);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, whole);
    finder.setPosition(QString::fromUtf8(text.substr(0, maxBytes)).size());
    if (!finder.isAtBoundary())
        finder.toPreviousBoundary();
    return whole.first(finder.position()).toStdString();
}

} // namespace kelmora::unicode
