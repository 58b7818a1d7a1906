#pragma once

#include "mobile/graphics/component/DragableObject.h"

namespace kelmora::tournament {

/// A scrolling list that draws its rows in batches, the next when the player nears the end of what is drawn.
class List : public Owner {
public:
    /// Gives the row of that index, or null for one to skip.
    using RowMaker = std::function<std::shared_ptr<Clip>(std::size_t index)>;

    /// The panel's `hitbox` is the window.
    explicit List(Clip& panel);

    /// Replaces the rows, keeping the scroll position as far as they reach.
    void show(std::size_t count, std::size_t batchSize, RowMaker makeRow);
    void scrollToTop();

private:
    void drawBatch();

    DragableObject scroll_;
    RowMaker makeRow_;
    std::size_t count_ = 0;
    std::size_t batchSize_ = 0;
    std::size_t next_ = 0;
    double posY_ = 0;
};

} // namespace kelmora::tournament
