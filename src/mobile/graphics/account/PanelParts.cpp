/*
 * Helpers that read rows of server data and fill panels with progress and pictures. A picture sits
 * in a named holder, which also owns the callback of its download, so replacing the holder
 * replaces both the shown picture and the awaited one.
 */
#include "mobile/graphics/account/PanelParts.h"

#include "mobile/utils/PictureDownload.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Clip.h"

namespace kelmora {
namespace {

constexpr const char* HOLDER_NAME = "shownPicture";

Clip& newHolder(Clip& clip) {
    if (Clip* old = clip.find(HOLDER_NAME)) {
        // A download still under way would otherwise put its picture over the newer one.
        old->cancelCallbacks();
        old->removeFromParent();
    }
    Clip& holder = clip.add<Clip>("PictureHolder");
    holder.setName(HOLDER_NAME);
    holder.setTouchable(false);
    return holder;
}

} // namespace

std::vector<Value::List> completeRows(const Value& reply, std::size_t length) {
    std::vector<Value::List> rows;
    if (reply.isList())
        for (const Value& row : reply.asList())
            if (row.isList() && row.size() >= length)
                rows.push_back(row.asList());
    return rows;
}

std::string cellText(const Value::List& row, std::size_t index) {
    return index < row.size() ? row[index].to<std::string>() : "";
}

void showProgress(Clip& track, double fraction) {
    // NaN, as from 0/0, would pass through the clamp, so it is caught first; 1.4 fills the track.
    track.child("bar").setScaleX(std::isnan(fraction) ? 0 : std::clamp(fraction, 0.0, 1.0));
}

void showPicture(Clip& clip, const Image& picture) {
    const Rect place = clip.child("picture").bounds();
    Clip& holder = newHolder(clip);
    holder.setPosition(place.center());
    // The holder stands at the marker's center, so the area is moved around its origin: a 100 by
    // 60 marker becomes -50, -30 to 50, 30.
    holder.add<Bitmap>(picture).fitInto(place.moved(place.center() * -1));
    if (Clip* standIn = clip.find("standIn"))
        standIn->hide();
}

void showRemotePicture(Clip& clip, const std::string& address) {
    downloadPicture(address,
                    newHolder(clip).own([weak = std::weak_ptr(ref(clip))](const std::optional<Image>& picture) {
                        if (const auto target = weak.lock(); target && picture)
                            showPicture(*target, *picture);
                    }),
                    MAX_PICTURE_SIDE);
}

} // namespace kelmora
