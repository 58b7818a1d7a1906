#pragma once

#include "mobile/parchis/Pawns.h"

namespace kelmora::parchis {

/// Shows a move before it is made: the selected pawn, its road, and its destination or the barrier in its way.
class MoveMarks : public TablePart {
public:
    static constexpr std::array HIGHLIGHTS{"selecao_casa_h", "selecao_casa_v", "selecao_casa_verm_h",
                                           "selecao_casa_verm_v"};

    MoveMarks(GameScreen& table, const Pawns& pawns) : TablePart(table), pawns_(pawns) {}

    void show(PieceId piece, int roll);
    bool isSelectionShown() const { return table_.obj("selection_seta").visible(); }
    void hideSelection();
    void hideRoad();

private:
    void showAt(const std::string& name, Point place, int frame = 1);
    void hide(const std::string& name);
    void highlight(const std::string& kind, int tile);

    const Pawns& pawns_;
};

} // namespace kelmora::parchis
