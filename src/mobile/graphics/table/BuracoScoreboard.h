#pragma once

#include "platform/display/Clip.h"
#include "platform/time/Timer.h"

#include <array>

namespace kelmora {

class GameScreen;

/// The score panel that most tables share. It slides out of the left edge, and has a layout for two teams, one for
/// Truco and one with a row for each player. `GameScreen::setUpScoreboard` starts it. Writing to a field that the
/// layout lacks does nothing.
class BuracoScoreboard : public Clip {
public:
    enum class State { Closed, HalfOpen, Open };
    enum class TrickLight { NotPlayed = 1, Won, Lost, Tied };

    BuracoScoreboard() : Clip("BuracoScoreboard") {}

    /// Takes the layout, logo and buttons of the table's game and room, and opens.
    void init(GameScreen& table);

    State state() const { return state_; }
    void closeScoreboard();
    /// Just far enough to show the scores; fully at the games that have no such position.
    void openHalfScoreBoard();
    void openScoreBoard();

    /// Shown when above 0.
    void setTableNumber(int tableNumber);
    void setRankingMatchValue(int points);

    // Two teams. Team 1 is south with north, team 2 east with west.

    /// Empty for nobody; `updateTeamNames` writes them out.
    std::string southPlayer, northPlayer, eastPlayer, westPlayer;
    void updateTeamNames();
    /// Sets one of the four and writes them out. At a table of two, north is team 2.
    void setTeamPlayer(const std::string& position, const std::string& nick);
    std::array<std::vector<std::string>, 2> getTeamNames() const;
    void updateScore(int total1, int total2);
    std::array<int, 2> getScores() const { return totals_; }

    // Truco

    void updateTrucoValue(int value);
    /// Teams and turns count from 0.
    void updateTurnLigth(const std::vector<int>& teams, int turn, TrickLight light);
    void resetScoreboard(bool trucoMineiro = false);

    // A row for each player, named like a seat. Rows without a nick take no room.

    void enterPlayerCacheta(const std::string& row, const std::string& nick);
    void exitPlayerCacheta(const std::string& row) { enterPlayerCacheta(row, ""); }
    void updatePlayerPointsCacheta(const std::string& row, int points);

    /// Explains the ranked-pro chip; the tab does not react meanwhile.
    void showProTutorial();
    void hideProTutorial();

private:
    bool isGame(std::initializer_list<std::string_view> gameTypes) const;
    bool isTruco() const;
    bool isRankedPro() const;
    void write(const std::string& field, const std::string& text);
    void packRows();
    void moveTo(State state, double shownWidth);
    /// Sets the message strip below the panels that would share its place.
    void keepClearOfStrip();
    void showTournament();
    void onTab();
    void onChip();

    GameScreen* table_ = nullptr;
    State state_ = State::Closed;
    double initX_ = 0;
    /// Where the slide in progress ends.
    double targetX_ = 0;
    double stripHomeY_ = 0;
    std::array<int, 2> totals_{};
    Timer tournamentTimer_;
};

} // namespace kelmora
