/*
 * Puts a player's picture into a slot, from the cache or the player's own saved copy if possible,
 * and otherwise by a load that ends later. show() resets the slot, and if nothing is at hand it
 * queues the slot and starts one load per nick. onLoaded() then draws into the slots still waiting
 * for that nick and remembers the picture. Slots and bitmaps are held weakly, so a screen may
 * close while a load is running.
 */
#include "mobile/game/AvatarLoader.h"

#include "mobile/game/AvatarAddress.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/PictureDownload.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Clip.h"
#include "platform/display/PictureReader.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

/// With more, those that nobody shows are dropped.
constexpr std::size_t MAX_CACHED = 121;
/// Allows for the device's clock being behind the server's.
constexpr std::chrono::milliseconds CLOCK_ALLOWANCE = 2min;
constexpr std::string_view PACKAGED = "res/";
constexpr int DRAWING_FRAME = 1;
constexpr int PICTURE_FRAME = 2;

/// Sharp on a player's card in Full HD. The photos that the app itself sends are smaller.
constexpr int MAX_SIDE = 384;

/// Its first frame means nobody; the others are the faces of players without a picture.
constexpr std::string_view DRAWING = "AvatarDefault";

std::string bytesKey(const std::string& nick) {
    return nick + "_user_avatar_bytes";
}

std::string dateKey(const std::string& nick) {
    // Built on the other key: "ana" has its picture under "ana_user_avatar_bytes" and its time
    // under "ana_user_avatar_bytes_date".
    return bytesKey(nick) + "_date";
}

/// The same on every device and in every run.
int faceOf(const std::string& nick, int faces) {
    // The golden ratio's share of the range: names that differ only at the end, as guests' do, come out far apart.
    constexpr std::uint32_t STEP = 2654435769U;
    std::uint32_t hash = 0;
    for (const char c : nick) {
        // The unsigned product is meant to wrap at 32 bits.
        hash = (hash + static_cast<std::uint8_t>(c)) * STEP;
    }
    // Scales the hash from the 32-bit range down to 0 to faces - 1 by its high bits, which the
    // multiplication mixes best. The nick "a" hashes to 4077199129; times 6 faces and shifted by
    // 32 bits that is 5, so showFace() picks frame 7 of a seven-frame drawing.
    return static_cast<int>(std::uint64_t{hash} * faces >> 32);
}

void showFace(const Clip& slot, const std::string& nick) {
    for (const auto& child : slot.children()) {
        if (auto* drawing = dynamic_cast<Clip*>(child.get()); drawing && drawing->symbolName() == DRAWING) {
            drawing->gotoAndStop(nick.empty() ? 1 : 2 + faceOf(nick, drawing->totalFrames() - 1));
        }
    }
}

void removePictures(Clip& slot) {
    // Walks a copy of the list, because removeChild() changes the slot's own list during the loop.
    for (const auto& child : std::vector(slot.children())) {
        if (dynamic_cast<Bitmap*>(child.get())) {
            slot.removeChild(*child);
        }
    }
    slot.gotoAndStop(DRAWING_FRAME);
}

} // namespace

AvatarLoader& AvatarLoader::getInstance() {
    // Never destroyed: its pictures must not outlive the graphics system in a static destructor.
    static auto* instance = new AvatarLoader;
    return *instance;
}

void AvatarLoader::show(const std::string& nick, Clip& slot, std::optional<std::string> avatarName) {
    // Comes first so that each early return below leaves the slot with the default face and
    // without an older request that could still draw into it.
    clear(slot, nick);
    const auto user = QXMEUser::getInstance();
    const bool offline = user && user->id == QXMEUser::OFFLINE_ID && (user->name.empty() || user->name == nick);
    // An offline player has no picture to fetch, but bots at an offline table still get theirs.
    if (offline && !QXStringUtils::contains(nick, "bot-")) {
        return;
    }
    if (const auto cached = cacheMap_.find(nick); cached != cacheMap_.end() && slot.width() > 0 && slot.height() > 0) {
        drawOf(nick, cached->second, slot);
        return;
    }
    if (user && user->alias == nick) {
        if (const auto picture = ownPicture(*user)) {
            draw(*picture, slot);
            return;
        }
        // The player's own saved picture is missing or out of date, so the avatar named in the
        // profile replaces the caller's.
        avatarName = user->avatar;
    }
    const auto address = avatarAddress(nick, avatarName);
    if (!address || blackList_.contains(nick)) {
        return;
    }
    // Whether the slot is on stage now is noted for onLoaded(), which passes over a slot that has
    // left the stage since but still serves one that was not on it yet.
    waiting_.push_back({ref(slot), nick, slot.onStage()});
    // insert() tells whether the nick is new here. If a load is already running, the slot just
    // waits for it, and the mark in askedAgain_ lets that load start afresh should it be given up.
    if (loading_.insert(nick).second) {
        load(nick, *address);
    } else {
        askedAgain_.insert(nick);
    }
}

void AvatarLoader::drawOf(const std::string& nick, const Image& picture, Clip& slot) {
    // Drops the entries of bitmaps that are gone, so the list does not grow with every picture
    // drawn.
    std::erase_if(shown_, [](const auto& one) { return one.second.expired(); });
    shown_.emplace_back(nick, ref(draw(picture, slot)));
}

Bitmap& AvatarLoader::draw(const Image& picture, Clip& slot) {
    Rect area = slot.localBounds();
    removePictures(slot);
    if (slot.numChildren() > 0) {
        // Measured again without the old picture, so that what remains in the slot sets the size.
        // If nothing remains, the bounds taken before the removal are kept, since an empty slot
        // has none.
        area = slot.localBounds();
    }
    slot.gotoAndStop(PICTURE_FRAME);
    Bitmap& bitmap = slot.add<Bitmap>(picture);
    if (area.width > 0 && area.height > 0) {
        bitmap.setPosition(area.x, area.y);
        // Each axis is scaled on its own, so the picture fills the area exactly: 192 pixels over a
        // width of 96 give a factor of 0.5.
        bitmap.setScale(area.width / picture.width(), area.height / picture.height());
    }
    return bitmap;
}

void AvatarLoader::clear(Clip& slot, const std::string& nick) {
    stopWaiting(slot);
    // The only child of a one-frame slot is what gives it its size.
    if (slot.numChildren() != 1 || slot.totalFrames() > 1) {
        removePictures(slot);
    }
    showFace(slot, nick);
}

std::optional<Image> AvatarLoader::decode(const Bytes& encoded) {
    return readPicture(encoded, Image::MAX_PIXELS, MAX_SIDE);
}

void AvatarLoader::saveOwn(const Image& picture, const Bytes& encoded) {
    const auto user = QXMEUser::getInstance();
    if (!user) {
        return;
    }
    user->avatarImg = std::make_shared<Image>(picture);
    // The player's own picture is kept in avatarImg. A copy cached under the alias would be found
    // first by show() and hide the new one.
    getInstance().cacheMap_.erase(user->alias);
    Register& settings = Register::getInstance();
    settings.setValue(bytesKey(user->alias), encoded);
    // ownPicture() accepts the copy while the last avatar change is earlier than this time. If the
    // device saves at 1,000,000 ms it stores 1,120,000, so the same change stamped 1,060,000 by a
    // server clock one minute ahead does not make the copy look old.
    settings.saveValue(dateKey(user->alias), Scheduler::getInstance().wallClock() + CLOCK_ALLOWANCE.count());
}

// Takes the picture in memory, or else the stored bytes if they are newer than the last change.
// With no result, show() goes on to load from an address.
std::optional<Image> AvatarLoader::ownPicture(const QXMEUser& user) {
    if (user.avatarImg) {
        return *user.avatarImg;
    }
    const Register& settings = Register::getInstance();
    const Value stored = settings.getValue(bytesKey(user.alias));
    const bool upToDate = user.lastAvatarChange < settings.getValue(dateKey(user.alias)).toDouble();
    return upToDate && stored.isBytes() ? decode(stored.asBytes()) : std::nullopt;
}

void AvatarLoader::load(const std::string& nick, const std::string& address) {
    if (address.starts_with(PACKAGED)) {
        // Posted and not called directly, so that onLoaded() comes after show() has returned, as
        // it does for a download.
        post(own([this, nick, address] { onLoaded(nick, {Image::fromResource(address.substr(PACKAGED.size()))}); }));
        return;
    }
    const auto onDownloaded = [this, nick, address](const DownloadedPicture& picture) {
        // An opponent's picture gets its full time also when a list had asked for it before.
        if (askedAgain_.erase(nick) && picture.givenUp) {
            load(nick, address);
        } else {
            onLoaded(nick, picture);
        }
    };
    downloadPhoto(address, own(onDownloaded), MAX_SIDE, [this, nick] { return isAwaited(nick); });
}

bool AvatarLoader::isAwaited(const std::string& nick) const {
    return std::ranges::any_of(waiting_,
                               [&](const WaitingSlot& one) { return one.nick == nick && !one.slot.expired(); });
}

void AvatarLoader::onLoaded(const std::string& nick, const DownloadedPicture& picture) {
    loading_.erase(nick);
    // Moves the entries for this nick to the end and takes them out before anything is drawn. They
    // go on failure too, so no slot waits for a load that has ended.
    const auto arrived = std::ranges::partition(waiting_, [&](const WaitingSlot& one) { return one.nick != nick; });
    const std::vector<WaitingSlot> served(arrived.begin(), arrived.end());
    waiting_.erase(arrived.begin(), arrived.end());
    if (!picture) {
        // Only a real failure bars the nick for the rest of the run; a load given up may be tried
        // again by the next show().
        if (!picture.givenUp) {
            blackList_.insert(nick);
        }
        return;
    }
    for (const WaitingSlot& one : served) {
        if (const auto slot = one.slot.lock(); slot && (slot->onStage() || !one.wasOnStage)) {
            drawOf(nick, *picture, *slot);
        }
    }
    remember(nick, *picture);
}

void AvatarLoader::remember(const std::string& nick, const Image& picture) {
    if (nick == QXMEUser::currentAlias()) {
        QXMEUser::encodeAndSaveAvatar(picture);
    } else if (nick.find_first_of("_-") == std::string::npos) {
        // Removes everything unshown at once, not just one entry. If all cached pictures are on
        // show, nothing goes and the map grows past the limit.
        if (cacheMap_.size() >= MAX_CACHED) {
            dropUnshown();
        }
        cacheMap_[nick] = picture;
    }
}

void AvatarLoader::dropUnshown() {
    std::set<std::string> shown;
    for (const auto& [nick, bitmap] : shown_) {
        if (!bitmap.expired()) {
            shown.insert(nick);
        }
    }
    std::erase_if(cacheMap_, [&shown](const auto& cached) { return !shown.contains(cached.first); });
}

void AvatarLoader::stopWaiting(const Clip& slot) {
    // An expired slot locks to null and never equals this address, so its entry stays until
    // onLoaded() takes it out.
    std::erase_if(waiting_, [&slot](const WaitingSlot& one) { return one.slot.lock().get() == &slot; });
}

} // namespace kelmora
