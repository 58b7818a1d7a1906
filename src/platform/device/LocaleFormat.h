#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace kelmora {

/// A moment on the device's calendar and clock. Months and days count from 1; Monday is weekday 1.
struct LocalTime {
    int year = 0;
    int month = 0;
    int day = 0;
    int weekday = 0;
    int hour = 0;
    int minute = 0;
    int second = 0;
};

LocalTime toLocalTime(std::int64_t epochMs);
/// The weekday is not read.
std::int64_t toEpochMs(const LocalTime& time);
/// UTC minus local time at that moment: 180 in Brasília.
int minutesBehindUtc(std::int64_t epochMs);

// A locale is named "pt_BR", with or without a leading underscore.

/// With the locale's digit grouping.
std::string formatInteger(std::int64_t number, std::string_view locale);
/// By a pattern such as "dd MMM yyyy HH:mm", in the device's time zone.
std::string formatTime(std::int64_t epochMs, std::string_view pattern, std::string_view locale);

} // namespace kelmora
