#include "mobile/utils/PictureDownload.h"

#include "platform/net/Http.h"
#include "platform/net/Url.h"

namespace kelmora {

void downloadPicture(const std::string& address, Callback<const std::optional<Image>&> done) {
    if (!url::isWeb(address))
        return done(std::nullopt);
    http::get(address, appOwner().own([done](const HttpResponse& response) {
        if (done)
            done(response.ok() ? Image::decode(Bytes(response.body.begin(), response.body.end())) : std::nullopt);
    }));
}

} // namespace kelmora
