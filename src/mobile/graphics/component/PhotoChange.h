#pragma once

#include <memory>

namespace kelmora {

class Clip;

/// The change of the user's picture: from the choice between gallery and camera to the editor.
class PhotoChange {
public:
    /// The choice, while it is shown.
    static inline std::shared_ptr<Clip> choice;
    /// The photo editor, which enters itself here while it is open.
    static inline std::shared_ptr<Clip> ps;
    /// Raised by the daily bonus; the photo editor asks for the avatar bonus once and clears it.
    static inline bool giveAvatarBonus = false;

    static void sendPhoto();
    /// Closes the photo editor, if it is open, without saving.
    static void cancelPhoto();
    /// Tells the player so when the app is offline.
    static bool canChangeAvatar();
};

} // namespace kelmora
