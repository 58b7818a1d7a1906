#pragma once

namespace kelmora {

/// For a panel or a question that needs more than being taken off the stage. See `StageBands`.
class StageLayer {
public:
    /// What the back key does while this is in front.
    virtual void dismiss() = 0;

protected:
    ~StageLayer() = default;
};

} // namespace kelmora
