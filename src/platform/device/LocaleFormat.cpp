#include "platform/device/LocaleFormat.h"

#include <QDateTime>
#include <QLocale>

namespace kelmora {
namespace {

QLocale localeNamed(std::string_view name) {
    return QLocale(QString::fromUtf8(name.substr(name.starts_with('_') ? 1 : 0)));
}

} // namespace

LocalTime toLocalTime(std::int64_t epochMs) {
    const QDateTime moment = QDateTime::fromMSecsSinceEpoch(epochMs);
    const QDate date = moment.date();
    const QTime time = moment.time();
    return {date.year(), date.month(), date.day(), date.dayOfWeek(), time.hour(), time.minute(), time.second()};
}

std::int64_t toEpochMs(const LocalTime& time) {
    return QDateTime({time.year, time.month, time.day}, {time.hour, time.minute, time.second}).toMSecsSinceEpoch();
}

int minutesBehindUtc(std::int64_t epochMs) {
    return -QDateTime::fromMSecsSinceEpoch(epochMs).offsetFromUtc() / 60;
}

std::string formatInteger(std::int64_t number, std::string_view locale) {
    // Qt 6.4 drops the first separator of any number where a language only leaves four digits ungrouped, so it is asked
    // just whether to group. All our languages group by three.
    const QLocale rules = localeNamed(locale);
    QString text = QString::number(number);
    if (rules.toString(qlonglong(number)).contains(rules.groupSeparator()))
        for (qsizetype at = text.size() - 3; at > (number < 0 ? 1 : 0); at -= 3)
            text.insert(at, rules.groupSeparator());
    return text.toStdString();
}

std::string formatTime(std::int64_t epochMs, std::string_view pattern, std::string_view locale) {
    return localeNamed(locale)
        .toString(QDateTime::fromMSecsSinceEpoch(epochMs), QString::fromUtf8(pattern))
        .toStdString();
}

} // namespace kelmora
