#pragma once

#include "mobile/graphics/screen/Translation.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// One chat bubble. The user's own are right-aligned in `parentW` and have no nick line.
class ChatDynamicTextBox : public Clip, public Verbatim {
public:
    ChatDynamicTextBox(const std::string& message, bool mine, const std::string& timestamp, double parentW = 640,
                       double maxBubbleW = 398, const std::string& nick = {}, bool systemMessage = false);

    /// Draws the bubble round its texts. Call it once the box has its parent, whose stretch decides what they measure.
    void fit();

    /// How far below this one the next bubble goes.
    double advance() const;

private:
    bool own_;
    double parentW_;
};

} // namespace kelmora
