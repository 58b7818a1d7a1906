#pragma once

#include "mobile/graphics/table/GameScreen.h"

namespace kelmora {

/// The base of a table's collaborators, a game's too. One lives as long as its table, which owns its callbacks: they
/// keep the table alive while they run and fall silent when it closes.
class TablePart {
public:
    TablePart(const TablePart&) = delete;
    TablePart& operator=(const TablePart&) = delete;

protected:
    using Position = GameScreen::Position;

    explicit TablePart(GameScreen& table) : table_(table) {}
    ~TablePart() = default;

    template <class F>
    auto own(F function) {
        return table_.own(std::move(function));
    }
    template <class T, class R, class... P>
    auto own(R (T::*method)(P...)) {
        return table_.own(static_cast<T*>(this), method);
    }

    GameScreen& table_;
};

/// A collaborator that needs more of its game than every table has.
template <class Game>
class GamePart : public TablePart {
protected:
    explicit GamePart(Game& game) : TablePart(game), game_(game) {}

    Game& game_;
};

/// Takes a clip that may not exist off the screen and lets go of it.
template <class T>
void dismiss(std::shared_ptr<T>& clip) {
    if (const auto shown = std::exchange(clip, nullptr))
        shown->removeFromParent();
}

} // namespace kelmora
