#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// Offers coins for betting at one level of a game's ranked-pro room. Accepting claims them and enters that level.
class AncorageBonus : public Clip, public WideLayout, public StageLayer {
public:
    /// Tells the analytics of an offer: once, however often its popup is built.
    static void announce();

    AncorageBonus() : Clip("AncorageBonus") {}
    void setUp() override;

    void init(const std::string& gameType, double bonus, const std::string& tableType);
    void dismiss() override { removeFromParent(); }

private:
    void accept();

    std::string gameType_;
    double bonus_ = 0;
    std::string tableType_;
};

} // namespace kelmora
