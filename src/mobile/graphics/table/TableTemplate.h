#pragma once

namespace kelmora {

class GameScreen;

/// Gives the game's clip every child of the template (res/art/table.svg) that it does not draw itself: room, chairs and
/// felt beneath its own drawing, and seats and widgets above it. Only the table's own seats are taken.
void completeFromTemplate(GameScreen& table);

} // namespace kelmora
