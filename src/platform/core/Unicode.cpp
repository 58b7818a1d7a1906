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
    const QString whole = QString::fromUtf8(text);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, whole);
    finder.setPosition(QString::fromUtf8(text.substr(0, maxBytes)).size());
    if (!finder.isAtBoundary())
        finder.toPreviousBoundary();
    return whole.first(finder.position()).toStdString();
}

} // namespace kelmora::unicode
