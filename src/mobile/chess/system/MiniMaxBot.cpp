#include "mobile/chess/system/MiniMaxBot.h"

#include "mobile/chess/system/Board.h"

#include <algorithm>
#include <cstdlib>

namespace kelmora::chess {
namespace {

constexpr int MAX_PLY = 32;
constexpr int MATE = 10000;
/// Only a mate scores beyond this.
constexpr int DECISIVE = 9000;
/// Puts the move of the previous iteration's best line ahead of every capture.
constexpr int PV_BONUS = 10'000'000;

/// One decision: iterative deepening over a private copy of the board.
class Search {
public:
    Search(const Board& board, const Eval& eval) : board_(board), eval_(eval) {}

    std::optional<Move> run(int maxDepth) {
        for (int depth = 1; depth <= maxDepth; ++depth) {
            follow_pv_ = true;
            if (std::abs(search(-MATE, MATE, depth, 0)) > DECISIVE)
                break;
        }
        return pv_[0][0] == Move{} ? std::nullopt : std::optional(pv_[0][0]);
    }

private:
    int search(int alpha, int beta, int depth, int ply) {
        if (depth == 0)
            return quiesce(alpha, beta, ply);
        pv_length_[ply] = ply;
        if (ply > 0 && board_.reps() > 0)
            return 0;
        if (ply >= MAX_PLY - 1)
            return eval_.eval(board_.position());

        const bool inCheck = board_.in_check(board_.side());
        const int depthLeft = inCheck ? depth : depth - 1;
        bool moved = false;
        alpha = tryMoves(board_.gen(), alpha, beta, ply, [&](int low, int high) {
            moved = true;
            return search(low, high, depthLeft, ply + 1);
        });
        if (!moved)
            return inCheck ? -MATE + ply : 0;
        return alpha < beta && board_.position().fifty >= 100 ? 0 : alpha;
    }

    /// Plays out captures and promotions, so that no position is judged in the middle of an exchange.
    int quiesce(int alpha, int beta, int ply) {
        pv_length_[ply] = ply;
        const int standing = eval_.eval(board_.position());
        if (ply >= MAX_PLY - 1)
            return standing;
        if (standing >= beta)
            return beta;
        return tryMoves(board_.gen_caps(), std::max(alpha, standing), beta, ply,
                        [&](int low, int high) { return quiesce(low, high, ply + 1); });
    }

    /// Scores each legal move by `reply`, most promising first. Gives the raised alpha, or beta on a cut-off.
    template <class Reply>
    int tryMoves(MoveList moves, int alpha, int beta, int ply, Reply reply) {
        if (follow_pv_)
            sort_pv(moves, ply);
        for (GenT* entry = moves.begin(); entry != moves.end(); ++entry) {
            std::iter_swap(entry, std::ranges::max_element(entry, moves.end(), {}, &GenT::score));
            if (!board_.makemove(entry->m))
                continue;
            const int score = -reply(-beta, -alpha);
            board_.takeback();
            if (score >= beta)
                return beta;
            if (score > alpha) {
                alpha = score;
                recordLine(entry->m, ply);
            }
        }
        return alpha;
    }

    void sort_pv(MoveList& moves, int ply) {
        GenT* entry = std::ranges::find(moves, pv_[0][ply], &GenT::m);
        follow_pv_ = entry != moves.end();
        if (follow_pv_)
            entry->score += PV_BONUS;
    }

    void recordLine(Move move, int ply) {
        pv_[ply][ply] = move;
        pv_length_[ply] = pv_length_[ply + 1];
        for (int later = ply + 1; later < pv_length_[ply]; ++later)
            pv_[ply][later] = pv_[ply + 1][later];
    }

    Board board_;
    const Eval& eval_;
    /// Row p holds the best line found from ply p, from index p up to `pv_length_[p]`.
    std::array<std::array<Move, MAX_PLY>, MAX_PLY> pv_{};
    std::array<int, MAX_PLY> pv_length_{};
    bool follow_pv_ = false;
};

} // namespace

MiniMaxBot::MiniMaxBot(BotLevel level, Book book, RandomSource& random)
    : max_depth_(static_cast<int>(level)), eval_(level == BotLevel::Easy, random), book_(std::move(book)),
      random_(random) {}

std::optional<Move> MiniMaxBot::think(const Board& board) const {
    if (max_depth_ > 1)
        if (const auto move = book_.book_move(board, random_))
            return move;
    return Search(board, eval_).run(max_depth_);
}

} // namespace kelmora::chess
