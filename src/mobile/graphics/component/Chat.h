#pragma once

#include "mobile/graphics/component/ChatTranscript.h"
#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"

namespace kelmora {

class DragableObject;
class Screen;

/// The slide-in chat panel of tables and rooms. A layout places the symbol `Chat` just past its right edge; the panel
/// is 424 wide and 640 high, or 460 high in a landscape lobby. The user's own lines show when the server returns them.
class Chat : public Clip, public ScreenLayer {
public:
    Chat();
    ~Chat() override;
    void setUp() override;

    /// The call with which a typed line goes out through the active screen.
    std::string msgMethod = "onUserMessage";
    /// The screen that holds the panel. A table is dimmed while the panel is open.
    Screen* parentScreen = nullptr;
    bool open = false;
    /// As the panel starts to close.
    Signal<> closed;

    void appendMsg(const std::string& user, const std::string& msg);
    void appendSystemMsg(const std::string& text);
    void openChat();
    void closeChat(Callback<> onAnimEnd = {});
    bool goBack() override;
    void popUp() { raise(); }
    void updateInitPosX(double x) { closedAt_.x = x; }

    /// Lowers the panel that was lifted for the soft keyboard.
    static void resetChat();

    const ChatTranscript& transcript() const { return transcript_; }

private:
    void init();
    void wireControls();
    void sendMsg();
    void appendBubble(const std::string& nick, const std::string& msg, bool system);
    void onSoftKeyboard(bool shown);
    bool atTable() const;

    static inline bool KEYBOARD_ACTIVE = false;
    static inline std::weak_ptr<Chat> chatMC;

    ChatTranscript transcript_;
    std::unique_ptr<DragableObject> scroll_;
    /// Lines that came before the panel was first shown, when its layout was not yet known.
    std::vector<std::function<void()>> earlyBubbles_;
    Point closedAt_;
    Tween lift_;
    double bubbleOffset_ = 0;
};

} // namespace kelmora
