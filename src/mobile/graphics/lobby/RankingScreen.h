#pragma once

#include "mobile/graphics/component/DragableObject.h"
#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

/// The top hundred of one game for a chosen period, and the player's own line.
class RankingScreen : public Screen {
public:
    explicit RankingScreen(std::string gameType) : gameType_(std::move(gameType)) {}

    void setUp() override;
    void init() override;
    /// Builds it anew: under another screen the player may have logged in or changed the language.
    void reinit() override { build(); }

    void setMyRanking(const std::string& text);
    void setRanking(const std::vector<std::string>& texts);

protected:
    void registerCalls(CallTable& calls) override;

private:
    void build();
    void onLoginComplete();
    void choosePeriod(std::size_t index);

    const std::string gameType_;
    std::size_t period_ = 0;
    Color selectedColor_ = 0;
    Color unselectedColor_ = 0;
    bool firstTime_ = true;
    std::shared_ptr<Clip> list_;
    std::unique_ptr<DragableObject> scroll_;
};

} // namespace kelmora
