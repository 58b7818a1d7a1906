#pragma once

#include "mobile/sketch/Stroke.h"
#include "platform/display/Clip.h"
#include "platform/display/Raster.h"

#include <deque>

namespace kelmora::sketch {

using Strokes = std::vector<QXMEPaintEvent>;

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

    /// Whether touches draw. Switching it off drops a stroke that is under way, and takes it off the board.
    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);

    /// The size of the board on which received strokes were drawn.
    void setCurrentBoardDimension(int width, int height);
    /// Paints them after all that came before. Many take several frames.
    void paint(const Strokes& strokes);
    /// The same for the player who draws: what comes back of his own is on the board already.
    void paintOthers(const Strokes& strokes);
    /// The same, on an empty board if it begins `afresh`, and leaves the board with the tool and colour of the last
    /// one.
    void replay(const Strokes& strokes, bool afresh = false);
    /// The user asks the server for an undo or redo. What he draws until it comes lies on top of it.
    void awaitReplay() {
        ++awaited_;
        drawnSince_ = 0;
    }
    void clearBoard();

    const Raster& drawing() const { return *drawing_; }
    /// The drawing as a JPEG, for a report.
    Bytes getBoardImage() const;

private:
    struct LiveStroke {
        PaintToolType tool;
        QXMEPaintEvent record;
        int touchId;
        std::optional<Stroke> painter;
        /// The board without the stroke.
        Raster::Pixels beneath;
    };

    /// A stroke that waits to be painted, or is half done.
    struct Waiting {
        Stroke painter;
        std::vector<Point> points;
        std::size_t next = 0;
    };

    void enqueue(const QXMEPaintEvent& stroke, Point ratio);
    void paintWaiting();
    void onFrame();

    void onDown(PointerEvent& press);
    void onMove(PointerEvent& move);
    void onUp(PointerEvent& release);
    void showLive();
    void hideLive();

    Raster* drawing_ = nullptr;
    std::deque<Waiting> waiting_;
    /// Done since the last frame.
    int work_ = 0;
    std::optional<LiveStroke> live_;
    /// The user's last strokes, which the server may send back.
    std::deque<QXMEPaintEvent> sent_;
    /// The undos and redos that the server has yet to answer.
    int awaited_ = 0;
    /// How many of the last strokes the server did not know yet when it was asked for the last of these.
    std::ptrdiff_t drawnSince_ = 0;
    Point ratio_{1, 1};
    bool enabled_ = false;
};

} // namespace kelmora::sketch
