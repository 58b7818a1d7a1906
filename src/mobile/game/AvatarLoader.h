#pragma once

#include "platform/core/Owner.h"
#include "platform/display/Image.h"

#include <map>
#include <set>
#include <string>

namespace kelmora {

class Bitmap;
class Clip;
class QXMEUser;
struct DownloadedPicture;

/// Brings players' pictures into avatar slots for `QXMEUser`: from memory, the settings store, the package or the site.
class AvatarLoader : private Owner {
public:
    static AvatarLoader& getInstance();

    void show(const std::string& nick, Clip& slot, std::optional<std::string> avatarName);
    /// Back to the drawing of a player without a picture, or of nobody; a picture on its way to the slot no longer
    /// arrives.
    void clear(Clip& slot, const std::string& nick = {});
    /// Reads a picture that is at hand; a large one comes scaled down.
    static std::optional<Image> decode(const Bytes& encoded);
    /// Puts the picture into the slot, in place of the one before.
    static Bitmap& draw(const Image& picture, Clip& slot);
    static void saveOwn(const Image& picture, const Bytes& encoded);

private:
    struct WaitingSlot {
        std::weak_ptr<Clip> slot;
        std::string nick;
        bool wasOnStage;
    };

    void drawOf(const std::string& nick, const Image& picture, Clip& slot);
    static std::optional<Image> ownPicture(const QXMEUser& user);
    void load(const std::string& nick, const std::string& address);
    bool isAwaited(const std::string& nick) const;
    void onLoaded(const std::string& nick, const DownloadedPicture& picture);
    void remember(const std::string& nick, const Image& picture);
    void dropUnshown();
    void stopWaiting(const Clip& slot);

    std::map<std::string, Image> cacheMap_;
    /// Where the nicks' pictures are, or were, to be seen.
    std::vector<std::pair<std::string, std::weak_ptr<Bitmap>>> shown_;
    /// Nicks whose picture failed; they are not tried again in this run.
    std::set<std::string> blackList_;
    std::set<std::string> loading_;
    /// Those of them that somebody has asked for since.
    std::set<std::string> askedAgain_;
    std::vector<WaitingSlot> waiting_;
};

} // namespace kelmora
