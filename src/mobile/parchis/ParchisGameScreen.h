#pragma once

#include "mobile/graphics/table/TurnDials.h"
#include "mobile/parchis/Controls.h"

namespace kelmora::parchis {

/// The Parchis table, played online only. The seats "A" (the user) to "D" are the players 0 to 3. A call changes the
/// record at once and queues its drawing; one that names no seat, piece, tile or throw is skipped.
class ParchisGameScreen : public GameScreen {
public:
    explicit ParchisGameScreen(const TableSetup& setup);

    void setUp() override;

    const Pawns& pawns() const { return *pawns_; }
    const Controls& controls() const { return *controls_; }

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& position) override;
    std::string getAvatarName(const Position& position) const override { return "avatar_game_" + position; }
    void addBotsButton(Clip& button) override;
    void errorMessage(const std::string& text) override;

    /// Starts a game.
    void onCreateDice();
    /// Housekeeping only: the turn passes by `showParchisPlayTime`.
    void setCurrentPlayer(const Position& position) override;
    void showParchisPlayTime(int playTime, const Position& seat);
    void mustRoll(const Position& seat);
    void onDiceRoll(int roll);
    /// These pieces, and no others, now stand on the tile.
    void updatePiecesInHouse(const std::vector<std::string>& pieceIds, const std::string& tileId);
    void refreshPieces(const std::vector<std::string>& tileIds, const Position& seat);
    void refreshRolledDice(int roll);
    void endGameParchis(int pointsA, int pointsB, int pointsC, int pointsD);

protected:
    void registerCalls(CallTable& calls) override;
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("ParchisScreen"); }

private:
    /// The table's own operations, which the server may name too. Their ids are in the table's frame.
    void registerInnerCalls(CallTable& calls);
    /// None for a position that is no seat.
    std::optional<int> playerAt(const Position& seat) const;
    void showNick(const Position& seat, const std::string& nick);
    void clearBoard(bool forPlay);
    void vibrateAndSound();
    /// Suggests a piece, unless the turn has gone on since the step was queued.
    void offerMove(const Position& seat);
    /// The steps that take a seat's last throw off the board.
    std::vector<Tween> putDiceAway(const Position& seat);
    /// Returns false, and logs it, for a throw that there is not or that is nobody's.
    bool takeThrow(int roll);
    std::vector<Tween> animateThrow(const Position& seat, int roll);
    /// Takes the last moved piece off the record if it is the seat's, and returns it.
    std::optional<PieceId> consecutiveSixes(const Position& seat);
    /// The steps that end a move `walked` after it began.
    std::vector<Tween> concludeMove(std::optional<PieceId> captured, Seconds walked);
    Tween bonusStep(const Position& seat, int tiles, Seconds delay);

    TurnDials dials_{*this};
    SeatDice dice_{*this};
    std::optional<Pawns> pawns_;
    std::optional<MoveMarks> marks_;
    std::optional<Controls> controls_;
    /// The face of the last die thrown.
    int currentDice_ = 6;
    int rolled6Count_ = 0;
    /// The seat that was last asked to throw, while the turn stays there.
    Position thrower_;
    /// A restored throw that came before the pieces.
    std::optional<int> earlyRoll_;
    /// Brings the final screen. A game that starts before it has, finishes it first.
    Tween ending_;
};

} // namespace kelmora::parchis
