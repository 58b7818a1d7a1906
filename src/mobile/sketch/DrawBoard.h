#pragma once

#include "mobile/sketch/Stroke.h"
#include "platform/display/Clip.h"

namespace kelmora::sketch {

/// The canvas. It keeps pixels and no strokes: for undo and redo the server sends the strokes to draw again.
class DrawBoard : public Clip {
public:
    static constexpr int WIDTH = 824;
    static constexpr int HEIGHT = 424;

    DrawBoard() : Clip("DrawBoard") {}
    void setUp() override;

    Color color = 0;
    /// None after a received stroke of an unknown tool; it draws like the pencil.
    std::optional<PaintToolType> currentTool = PaintToolType::Pincel;

    Signal<const QXMEPaintEvent&> strokeFinished;

    /// Whether touches draw. Switching it off drops a stroke that is under way.
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);

    /// The size of the board on which received strokes were drawn.
    void setCurrentBoardDimension(int width, int height);
    /// Leaves the board with the tool and colour of the last record.
    void replay(const std::vector<QXMEPaintEvent>& events);
    void clearBoard();

    const Raster& drawing() const { return *drawing_; }
    /// The drawing as a JPEG, for a report.
    Bytes getBoardImage() const;

private:
    struct LiveStroke {
        PaintToolType tool;
        Stroke painter;
        QXMEPaintEvent record;
        int touchId;
    };

    void onDown(PointerEvent& press);
    void onMove(PointerEvent& move);
    void onUp(PointerEvent& release);

    Raster* drawing_ = nullptr;
    std::optional<LiveStroke> live_;
    Point ratio_{1, 1};
    bool enabled_ = false;
};

} // namespace kelmora::sketch
