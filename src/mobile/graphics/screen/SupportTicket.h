#pragma once

#include "mobile/connection/Reply.h"

namespace kelmora {

class DisplayObject;

/// A message to the portal's support, which goes out with a picture of the screen.
struct SupportTicket {
    /// A text that did not get through; the next form opens with it.
    static inline std::string draft;

    std::string text;
    Value game;
    Value room;
    std::string device;

    /// `overlay` is left out of the picture. A server exception goes to `onError`.
    void send(Reply onOk, Reply onError, DisplayObject* overlay) const;

    /// A JPEG of the stage at half its size.
    static Bytes screenshot(DisplayObject* overlay);
};

} // namespace kelmora
