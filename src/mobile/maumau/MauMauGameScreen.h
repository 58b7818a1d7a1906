#pragma once

#include "mobile/maumau/Buttons.h"
#include "mobile/maumau/Effects.h"
#include "mobile/maumau/Hands.h"
#include "mobile/maumau/Piles.h"
#include "mobile/maumau/Turns.h"

namespace kelmora::maumau {

class MauMauEndScreen;

/// Mau-Mau for four, six or eight, online only: the server judges everything. The seats are "A" to "H", clockwise from
/// the user's.
class MauMauGameScreen : public GameScreen {
public:
    explicit MauMauGameScreen(const TableSetup& setup);
    void setUp() override;

    Hands hands{*this};
    Piles piles{*this};
    Buttons buttons{*this};
    Turns turns{*this};
    Effects effects{*this};

    std::string getGameName() const override { return "MauMau"; }
    std::string getRealName() const override { return GameScreen::getGameName(); }
    std::string getVipMark(const Position& seat) const override { return seat < "E" ? "bottom_left" : "bottom_right"; }

    void enterPlayer(const Position& seat, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& seat) override;
    void beginDistribution() override;
    void setCurrentPlayer(const Position& seat) override;
    void onGameEnded() override;

    void hidePunishmentMessage();

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("MauMauScreen"); }
    void registerCalls(CallTable& calls) override;

private:
    /// The last match's end screen is due or up; the next match may be dealt under it.
    enum class Result { None, Pending, Overtaken };

    void registerCardCalls(CallTable& calls);
    void slideChairsIn();
    void initScreen();
    void resetPlay();
    void clearCards();
    void onPlayCard(PointerEvent& tap);
    void discardCard(const Position& seat, const std::string& id, const CardIds& hand, int direction, int pileSize);
    void showPunishmentMessage(const Position& seat);
    void endMatchMauMau(const Map& points);

    std::shared_ptr<MauMauEndScreen> endScreen_;
    Result result_ = Result::None;
};

} // namespace kelmora::maumau
