/*
 * Turns the form of a scheduled game into the address of a signed request to the site. The typed
 * date is split once and combined with the start and the end time, each converted by momentOf to
 * milliseconds in the device's local time. Those two texts go into both the signature and the
 * query, so they must stay identical in the two places.
 */
#include "mobile/graphics/social/network/ScheduledGame.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/web/FacebookUtil.h"
#include "mobile/graphics/web/UserRegisterService.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/net/Url.h"

namespace kelmora {
namespace {

using Parts = std::vector<std::string>;

// Part of the signed text as well as of the query.
constexpr const char* PRIVACY = "OPEN";

/// Milliseconds since 1970, or the text by which the site knows an unreadable time.
std::string momentOf(const Parts& date, const std::string& time) {
    Parts clock = QXStringUtils::split(time, ":");
    // Guarantees an element for the minutes even when the text has no colon.
    clock.resize(2);
    bool readable = true;
    const auto read = [&readable](const std::string& text, int lowest, int highest) {
        // A text that is not a number becomes -1, which lies below every lower limit and so marks
        // the moment unreadable. Clamping still gives LocalTime values in range: hour 25 is passed
        // on as 23, but the result is "NaN".
        const int number = QXStringUtils::parseInt(text).value_or(-1);
        readable = readable && number >= lowest && number <= highest;
        return std::clamp(number, lowest, highest);
    };
    const LocalTime moment{.year = read(date[2], 1970, 9999),
                           .month = read(date[1], 1, 12),
                           .day = read(date[0], 1, 31),
                           .hour = read(clock[0], 0, 23),
                           .minute = read(clock[1], 0, 59)};
    const std::int64_t milliseconds = toEpochMs(moment);
    // The 31st of a shorter month does not come back as it went in.
    const LocalTime back = toLocalTime(milliseconds);
    return readable && back.day == moment.day && back.month == moment.month ? std::to_string(milliseconds) : "NaN";
}

} // namespace

// Only a date with fewer than three parts yields nothing. An unreadable time still produces a
// request, with "NaN" in place of the milliseconds.
std::optional<std::string> ScheduledGame::requestUrl() const {
    const Parts day = QXStringUtils::split(date, "/");
    if (day.size() < 3)
        return std::nullopt;
    const std::string nick = QXMEUser::currentAlias();
    const std::string from = momentOf(day, start);
    const std::string until = momentOf(day, end);
    // The link puts the month first: 24/12/2030 at 20:30 becomes "12/24/2030-20:30".
    const std::string link =
        FacebookUtil::feedLink(gameType, roomType, day[1] + "/" + day[0] + "/" + day[2] + "-" + start);
    // The signature is taken over the plain values, before any escaping, in exactly this order and
    // without separators.
    const std::string signature =
        UserRegisterService::hashHmac(UserRegisterService::signingKey(), nick + name + PRIVACY + from + until);
    const Parts query{"nick=" + url::escape(nick),
                      "name=" + url::encode(name),
                      "description=" + url::encode(description + " " + tr("clickHereToPlay") + " " + link),
                      std::string("privacy_type=") + PRIVACY,
                      "location=" + url::encode(configValue("brand")),
                      "start_time=" + from,
                      "end_time=" + until,
                      "guests_id=" + url::escape(QXStringUtils::join(guests, ",")),
                      "signed_request=" + signature,
                      "access_token=" + url::encode(FacebookUtil::getAccessToken()),
                      "game_type=" + url::encode(gameType)};
    return configValue("site_url") + "service/facebook_post_event?" + QXStringUtils::join(query, "&");
}

} // namespace kelmora
