#pragma once

#include "mobile/trilha/system/TrilhaBoard.h"
#include "mobile/trilha/system/TrilhaGameMode.h"

#include <vector>

namespace kelmora::trilha {

/// A play in board indexes. For a placement or a removal both are the point itself.
struct TrilhaPlay {
    int origPos = 0;
    int destPos = 0;

    bool operator==(const TrilhaPlay&) const = default;
};

enum class Refusal { InvalidPlay, NoPieceSelected, CantRemovePiece, EmptyPlace };

/// One game of nine men's morris.
///
/// House rule: once both sides have been down to three pieces, the tenth move from then on wins.
class TrilhaGame {
public:
    static constexpr int ALL_PLACEMENTS = 2 * PIECES_PER_SIDE;

    explicit TrilhaGame(Side first) : TrilhaGame({}, first, 0) {}
    /// A game in which `numberOfPlays` pieces have been placed.
    TrilhaGame(const TrilhaBoard& board, Side toPlay, int numberOfPlays);

    const TrilhaBoard& board() const { return board_; }
    Side currentPlayer() const { return currentPlayer_; }
    TrilhaGameMode mode() const;
    /// The placements made by both sides.
    int numberOfPlays() const { return numberOfPlays_; }
    std::optional<Side> winner() const { return winner_; }
    /// The pieces the side has taken, once all have been placed.
    int score(Side side) const { return PIECES_PER_SIDE - board_.count(opponent(side)); }

    /// Why the side to play may not make this play, if it may not. Only a move reads `origPos`.
    std::optional<Refusal> refusal(TrilhaPlay play) const;
    /// In board order, except that the pieces to move come in the order in which they arrived.
    std::vector<TrilhaPlay> legalPlays() const;
    /// Makes a legal play. After a mill the same side goes on, to remove a piece.
    void play(TrilhaPlay play);

private:
    std::vector<int>& piecesOf(Side side) { return playerPieces_[static_cast<int>(side)]; }
    void put(int point, Side side);
    void lift(int point, Side side);
    void checkDrawCounter();
    bool checkEndMatch() const;

    TrilhaBoard board_;
    std::array<std::vector<int>, 2> playerPieces_;
    Side currentPlayer_;
    int numberOfPlays_;
    bool removing_ = false;
    /// The moves made since both sides were down to three pieces.
    std::optional<int> drawMatchCounter_;
    std::optional<Side> winner_;
};

} // namespace kelmora::trilha
