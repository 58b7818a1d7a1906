#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// Shows the coins credited for today's login and the five-day streak, with one further way to earn coins.
class DailyBonusPopUp : public Clip, public WideLayout, public StageLayer {
public:
    /// Tells the services of a bonus: once, however often its popup is built.
    static void announce(int streak, bool haveNewBonus);

    DailyBonusPopUp() : Clip("DailyBonusPopUp") {}
    void setUp() override;

    /// The popup made last, or null once it has closed.
    static std::shared_ptr<DailyBonusPopUp> dailyBonusMC() { return latest_.lock(); }

    /// `streak` counts today; `bonusValues` holds the bonus of each day.
    void init(int bonus, int streak, const std::vector<int>& bonusValues, bool haveNewBonus);
    void close();
    void dismiss() override { close(); }

private:
    void showDays(int streak, const std::vector<int>& bonusValues);
    void onOk();

    static inline std::weak_ptr<DailyBonusPopUp> latest_;
};

} // namespace kelmora
