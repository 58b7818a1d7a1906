#pragma once

#include "mobile/graphics/component/ChatTranscript.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class DragableObject;

/// The abuse report of a chat: blocks the ticked writers, and may report them with the end of the transcript.
class FlagraScreen : public Clip, public StageLayer {
public:
    explicit FlagraScreen(ChatTranscript transcript);
    ~FlagraScreen() override;
    void setUp() override;
    void dismiss() override { removeFromParent(); }

private:
    void choose(bool report);
    void listUsers(const std::vector<std::string>& nicks, bool asResult);
    void send();

    ChatTranscript transcript_;
    std::unique_ptr<DragableObject> users_;
    bool landscape_;
    bool report_ = false;
};

} // namespace kelmora
