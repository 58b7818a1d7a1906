#pragma once

namespace kelmora {

/// A modal layer that lies on the stage, outside any screen. The back key closes it before it reaches the screen.
class StageLayer {
public:
    virtual void dismiss() = 0;

protected:
    ~StageLayer() = default;
};

} // namespace kelmora
