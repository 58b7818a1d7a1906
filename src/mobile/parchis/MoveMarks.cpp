/*
 * Places and plays the clips that preview a move. show() clears the last road, puts the selection
 * on the pawn and asks the board for the new road; hideSelection() and hideRoad() undo the two
 * halves separately.
 */
#include "mobile/parchis/MoveMarks.h"

namespace kelmora::parchis {

namespace {

constexpr std::array SELECTION{"selection_seta", "selection_bola"};
constexpr int PATH_MARKS = CAPTURE_BONUS;
/// Each path mark runs this many frames behind the one before, so that a wave runs along the road.
constexpr int WAVE_LAG = 5;
constexpr int WAVE_FRAMES = 50;

std::string pathMark(int index, bool red) {
    return (red ? "aerobola_verm" : "aerobola") + std::to_string(index + 1);
}

} // namespace

void MoveMarks::showAt(const std::string& name, Point place, int frame) {
    Clip& mark = table_.obj(name);
    mark.setPosition(place);
    mark.show();
    mark.gotoAndPlay(frame);
}

void MoveMarks::hide(const std::string& name) {
    table_.obj(name).stop();
    table_.obj(name).hide();
}

void MoveMarks::highlight(const std::string& kind, int tile) {
    showAt(kind + (isTileHorizontal(tile) ? "_h" : "_v"), pawns_.geometry().onTile(tile));
}

void MoveMarks::show(PieceId piece, int roll) {
    hideRoad();
    for (const char* name : SELECTION)
        showAt(name, pawns_.pawn(piece).position());

    const int destination = pawns_.board.getMoveDestinyTile(piece, roll);
    const Road road = pawns_.board.getPieceMovementPath(piece, destination);
    // A barrier wins over the destination: its tile turns red and the marks end before it. A move
    // that is not allowed for another reason leaves just the selection.
    if (road.barrierOnTile)
        highlight("selecao_casa_verm", *road.barrierOnTile);
    else if (pawns_.board.mayMove(piece, roll))
        highlight("selecao_casa", destination);
    else
        return;
    // Without a barrier the empty optional equals no tile, so the road is marked to its end or to
    // the last mark. The start frames run 50, 45 and so on down to 5 for the tenth mark, then 50
    // again, and never reach 0.
    for (int i = 0; i < std::min<int>(std::ssize(road.tiles), PATH_MARKS) && road.tiles[i] != road.barrierOnTile; ++i)
        showAt(pathMark(i, road.barrierOnTile.has_value()), pawns_.geometry().onTile(road.tiles[i]),
               WAVE_FRAMES - WAVE_LAG * i % WAVE_FRAMES);
}

void MoveMarks::hideSelection() {
    for (const char* name : SELECTION)
        hide(name);
}

void MoveMarks::hideRoad() {
    for (const char* name : HIGHLIGHTS)
        hide(name);
    for (int i = 0; i < PATH_MARKS; ++i)
        for (const bool red : {false, true})
            hide(pathMark(i, red));
}

} // namespace kelmora::parchis
