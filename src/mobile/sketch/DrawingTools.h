#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "mobile/sketch/DrawBoard.h"

namespace kelmora::sketch {

/// The drawing player's tool buttons, colour swatches, undo and redo.
class DrawingTools : public TablePart {
public:
    explicit DrawingTools(GameScreen& table) : TablePart(table) {}

    void setUp();
    void setVisible(bool visible);
    /// The brush, in black.
    void reset();
    /// Lights the tool and the swatch that the board has now.
    void refresh();
    /// Queues the moves to the markers that end in `suffix`, one after another.
    void moveTo(const std::string& suffix);

private:
    DrawBoard& board() const { return table_.obj<DrawBoard>("drawArea"); }
    Clip& swatch(std::size_t index, const std::string& suffix = {}) const;
};

} // namespace kelmora::sketch
