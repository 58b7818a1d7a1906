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

std::string firstSigns(std::string_view text, int count) {
    const QString whole = QString::fromUtf8(text);
    QTextBoundaryFinder finder(QTextBoundaryFinder::Grapheme, whole);
    qsizetype end = 0;
    while (count-- > 0 && end < whole.size()) {
        // Behind some scripts Qt 6.4 also finds a boundary within an emoji's one character.
        do
            end = finder.toNextBoundary();
        while (end < whole.size() && whole[end].isLowSurrogate());
    }
    // Qt has dropped a byte order mark and replaced what is no UTF-8.
    return end == whole.size() ? std::string(text) : whole.first(end).toStdString();
}

} // namespace kelmora::unicode
