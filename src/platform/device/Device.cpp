#include "platform/device/Device.h"

#include "platform/core/Log.h"
#include "platform/net/Url.h"
#include "platform/time/Scheduler.h"

namespace kelmora {

void Device::requestAdvertisingId(Callback<const std::string&> done) const {
    if (facts.advertisingId)
        post(appOwner().own([done, id = *facts.advertisingId] { done(id); }));
}

bool Device::openUrl(const std::string& address) {
    if (!url::isWeb(address)) {
        // The address stays out of the log: a link may carry a login.
        logging::warning("Refused to open a link that is not http or https");
        return false;
    }
    openBrowser(address);
    return true;
}

} // namespace kelmora
