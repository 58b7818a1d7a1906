#include "mobile/utils/InternetChecker.h"

#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/net/Http.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

/// The page answers "<failing>;<message>".
void onStatus(const HttpResponse& response) {
    const std::vector<std::string> fields = QXStringUtils::split(QXStringUtils::trim(response.body), ";");
    // A network that wants a login first, as in a hotel, answers with a web page of its own.
    if (!response.ok() || QXStringUtils::contains(fields[0], "<")) {
        InternetChecker::internetOk = false;
        return;
    }
    InternetChecker::internetOk = fields[0] != "true";
    if (!InternetChecker::internetOk) {
        InternetChecker::internetMsg = tr("noInternet");
    } else if (fields.size() > 1) {
        InternetChecker::internetMsg = fields[1];
    } else {
        InternetChecker::internetMsg.reset();
    }
}

} // namespace

std::string InternetChecker::check() {
    const std::string defeatCaches = std::to_string(Scheduler::getInstance().wallClock());
    http::get(ServerChoice::getSiteUrl() + "grid_status.jsp?" + defeatCaches, appOwner().own(&onStatus));
    return internetMsg.value_or("OK") == "OK" ? tr("noInternet") : *internetMsg;
}

} // namespace kelmora
