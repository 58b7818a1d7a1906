#include "mobile/sketch/DrawBoard.h"

#include "platform/art/SymbolClass.h"
#include "platform/display/Raster.h"
#include "platform/display/Stage.h"

namespace kelmora::sketch {

namespace {

const SymbolClass<DrawBoard> boardSymbol{"DrawBoard"};

constexpr int REPORT_QUALITY = 80;

} // namespace

void DrawBoard::setUp() {
    Clip::setUp();
    drawing_ = &add<Raster>(WIDTH, HEIGHT, BACKGROUND_COLOR);
    onPress(own(&DrawBoard::onDown));
    // A quick stroke is not the swipe that opens the chat.
    on(Pointer::Swipe, own([this](PointerEvent& swipe) {
           if (enabled_)
               swipe.stopPropagation();
       }));
    Stage::getInstance().on(Pointer::Move, own(&DrawBoard::onMove));
    Stage::getInstance().onRelease(own(&DrawBoard::onUp));
}

void DrawBoard::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (!enabled)
        live_.reset();
}

void DrawBoard::setCurrentBoardDimension(int width, int height) {
    if (width > 0 && height > 0)
        ratio_ = {1.0 * WIDTH / width, 1.0 * HEIGHT / height};
}

void DrawBoard::clearBoard() {
    drawing_->clear(BACKGROUND_COLOR);
}

Bytes DrawBoard::getBoardImage() const {
    return drawing_->image().encodeJpeg(REPORT_QUALITY);
}

void DrawBoard::replay(const std::vector<QXMEPaintEvent>& events) {
    for (const QXMEPaintEvent& event : events) {
        currentTool = paintToolNamed(event.tool);
        color = static_cast<Color>(event.color) & 0xFFFFFF;
        const std::size_t count = event.points.size() / 2;
        if (count == 0)
            continue;
        const auto point = [&](std::size_t i) {
            return Point{std::trunc(event.points[2 * i]) * ratio_.x, std::trunc(event.points[2 * i + 1]) * ratio_.y};
        };
        Stroke stroke(*drawing_, currentTool.value_or(PaintToolType::Pincel), color, point(0),
                      static_cast<int>(Stroke::ERASE_BOX_HEIGHT * ratio_.x));
        for (std::size_t i = 0; i < count; ++i)
            stroke.moveTo(point(i));
        stroke.finishAt(point(0));
    }
}

void DrawBoard::onDown(PointerEvent& press) {
    if (!enabled_ || (live_ && live_->touchId != press.touchId))
        return;
    // What comes back for an undo is now in this board's own pixels.
    setCurrentBoardDimension(WIDTH, HEIGHT);
    const PaintToolType tool = currentTool.value_or(PaintToolType::Pincel);
    const Point start = Stroke::pointFor(tool, globalToLocal(press.position));
    live_.emplace(LiveStroke{tool, Stroke(*drawing_, tool, color, start), QXMEPaintEvent(tool, static_cast<int>(color)),
                             press.touchId});
    live_->record.addPoint(start.x, start.y);
}

void DrawBoard::onMove(PointerEvent& move) {
    if (!live_ || live_->touchId != move.touchId)
        return;
    const Point touch = globalToLocal(move.position);
    if (!Rect{1, 1, WIDTH - 1, HEIGHT - 1}.contains(touch))
        return onUp(move);
    const Point point = Stroke::pointFor(live_->tool, touch);
    live_->painter.moveTo(point);
    live_->record.addPoint(point.x, point.y);
}

void DrawBoard::onUp(PointerEvent& release) {
    if (!live_ || live_->touchId != release.touchId)
        return;
    // The other tools have painted already, and the other players must see that too.
    if (release.cancelled && live_->tool == PaintToolType::Fill)
        return live_.reset();
    live_->painter.finishAt(globalToLocal(release.position));
    const QXMEPaintEvent record = std::move(live_->record);
    live_.reset();
    strokeFinished.emit(record);
}

} // namespace kelmora::sketch
