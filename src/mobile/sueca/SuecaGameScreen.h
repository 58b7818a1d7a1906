#pragma once

#include "mobile/graphics/table/tricks/TeamGameScreen.h"
#include "mobile/sueca/SuecaMarks.h"

namespace kelmora::sueca {

class SuecaGameMatchScreen;

/// Sueca: two teams, ten cards each and a trump turned up from the deck. The first turn of a deal waits until the
/// player's hand has been sorted.
class SuecaGameScreen : public tricks::TeamGameScreen {
public:
    explicit SuecaGameScreen(const TableSetup& setup);
    void setUp() override;
    void beginDistribution() override;
    void setCurrentPlayer(const Position& position) override;
    void endGame(const Value& gameInfo) override;

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("SuecaScreen"); }
    void registerCalls(CallTable& calls) override;
    tricks::Refusal refusal(const std::string& id, const tricks::Situation& situation) const override;
    void handSorted(const tricks::Ids& ids) override;
    void showTurn(Seat seat) override;
    void endTurn(Seat winner) override;
    void refreshCaptured(Seat seat, const tricks::Ids& ids) override;
    void endRefresh() override;
    void endMatch(const Map& gameInfo) override;
    void hideScreen() override;

private:
    /// What starts anew with every deal.
    struct Deal {
        std::optional<Seat> firstPos;
        int southHandPoints = 0;
        bool isFirstCurrentPlayerSet = false;
        bool isBandeirada = false;
    };

    void distributeSueca(const Position& position, const tricks::Ids& ids);
    void distributeTrunfo(const Position& position, const std::string& id);
    Callback<> handPointsHint();
    void onLessThanTenPoints(const Position& position);
    void setCurrentPlayerFirstTime();
    int capturedPoints(Seat member) const;
    void playBandeirada();

    SuecaMarks marks_{*this};
    Deal deal_;
    Position firstCurrentPlayer_;
    std::shared_ptr<SuecaGameMatchScreen> matchScreen_;
};

} // namespace kelmora::sueca
