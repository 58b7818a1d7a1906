/*
 * Keeps one raster that two kinds of stroke share. Received strokes are scaled, queued by
 * enqueue() and painted by paintWaiting() within a budget of work per frame; the user's own stroke
 * is painted at once, over a copy of the pixels beneath it. Whatever else changes the raster first
 * lifts the live stroke off with hideLive() and puts it back with showLive(). On release the
 * stroke goes through the same queue and into sent_, where paintOthers() and replay() find it when
 * the server answers.
 */
#include "mobile/sketch/DrawBoard.h"

#include "platform/art/SymbolClass.h"
#include "platform/display/Stage.h"
#include "platform/time/Scheduler.h"

#include <utility>

namespace kelmora::sketch {

namespace {

const SymbolClass<DrawBoard> boardSymbol{"DrawBoard"};

constexpr int REPORT_QUALITY = 80;
/// In squares of the pencil: some ten milliseconds.
constexpr int WORK_PER_FRAME = 300'000;
/// One that comes back later than this is painted again.
constexpr std::size_t SENT_KEPT = 50;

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
    // Heard on the stage rather than on the board, so that a finger that slides off the board
    // still reaches onUp() and ends its stroke.
    Stage::getInstance().on(Pointer::Move, own(&DrawBoard::onMove));
    Stage::getInstance().onRelease(own(&DrawBoard::onUp));
}

void DrawBoard::setEnabled(bool enabled) {
    enabled_ = enabled;
    if (enabled)
        return;
    // The pixels beneath are part of live_, so they must go back before it is dropped.
    hideLive();
    live_.reset();
}

void DrawBoard::setCurrentBoardDimension(int width, int height) {
    if (width > 0 && height > 0)
        ratio_ = {1.0 * WIDTH / width, 1.0 * HEIGHT / height};
}

void DrawBoard::clearBoard() {
    waiting_.clear();
    sent_.clear();
    awaited_ = 0;
    drawnSince_ = 0;
    // The live stroke comes off before the wipe, and showLive() then copies the blank board as
    // what lies beneath it. Otherwise the next hideLive() would bring the old drawing back.
    hideLive();
    drawing_->clear(BACKGROUND_COLOR);
    showLive();
}

Bytes DrawBoard::getBoardImage() const {
    return drawing_->image().encodeJpeg(REPORT_QUALITY);
}

// Received strokes

void DrawBoard::paint(const Strokes& strokes) {
    for (const QXMEPaintEvent& stroke : strokes)
        enqueue(stroke, ratio_);
    paintWaiting();
}

void DrawBoard::paintOthers(const Strokes& strokes) {
    // Each match is used up, so a stroke drawn twice needs two echoes.
    bool known = true;
    for (const QXMEPaintEvent& stroke : strokes) {
        const auto own = std::ranges::find_if(sent_, [&](const QXMEPaintEvent& sent) {
            return sent.points == stroke.points && sent.tool == stroke.tool && sent.color == stroke.color;
        });
        if (own == sent_.end())
            known = false;
        else
            sent_.erase(own);
    }
    // Among others, as after a lost link, his own take their place in the order again.
    if (!known)
        paint(strokes);
}

void DrawBoard::replay(const Strokes& strokes, bool afresh) {
    // Read before clearBoard(), which sets awaited_ to 0 and empties sent_. With awaited_ at 2,
    // drawnSince_ at 3 and ten strokes sent, the last three are kept to be painted on top, and one
    // answer is still awaited.
    const int stillAwaited = std::max(awaited_ - 1, 0);
    // An undo or redo of another player has no part in what this one has drawn.
    const std::ptrdiff_t unknown = awaited_ > 0 ? std::min(drawnSince_, std::ssize(sent_)) : 0;
    const std::deque<QXMEPaintEvent> later(sent_.end() - unknown, sent_.end());
    if (afresh) {
        clearBoard();
        sent_ = later;
        drawnSince_ = unknown;
    }
    awaited_ = stillAwaited;
    paint(strokes);
    for (const QXMEPaintEvent& stroke : later)
        enqueue(stroke, {1, 1});
    paintWaiting();
    if (strokes.empty())
        return;
    currentTool = paintToolNamed(strokes.back().tool);
    color = static_cast<Color>(strokes.back().color) & 0xFFFFFF;
}

// Points lie flat as x, y, x, y; a lone last number is left out. From a board of 412 by 212 the
// ratio is 2 both ways, so (10.7, 5.2) is cut to (10, 5) and lands on (20, 10).
void DrawBoard::enqueue(const QXMEPaintEvent& stroke, Point ratio) {
    const PaintToolType tool = paintToolNamed(stroke.tool).value_or(PaintToolType::Pincel);
    Waiting waiting{Stroke(*drawing_, tool, static_cast<Color>(stroke.color) & 0xFFFFFF,
                           static_cast<int>(Stroke::ERASE_BOX_HEIGHT * ratio.x))};
    for (std::size_t i = 1; i < stroke.points.size(); i += 2)
        waiting.points.push_back({std::trunc(stroke.points[i - 1]) * ratio.x, std::trunc(stroke.points[i]) * ratio.y});
    waiting_.push_back(std::move(waiting));
}

void DrawBoard::paintWaiting() {
    if (waiting_.empty() || work_ >= WORK_PER_FRAME)
        return;
    // The first work of a frame asks for the next one, where onFrame() sets work_ back to 0 and
    // goes on with what is left.
    if (work_ == 0)
        Scheduler::getInstance().addFrameListener(own(&DrawBoard::onFrame));
    hideLive();
    // The budget is checked between steps, so the last step may run over it.
    while (!waiting_.empty() && work_ < WORK_PER_FRAME) {
        Waiting& stroke = waiting_.front();
        if (stroke.next < stroke.points.size()) {
            work_ += stroke.painter.moveTo(stroke.points[stroke.next++]);
        } else {
            work_ += stroke.painter.finish();
            waiting_.pop_front();
        }
    }
    showLive();
}

void DrawBoard::onFrame() {
    Scheduler::getInstance().removeFrameListener(own(&DrawBoard::onFrame));
    work_ = 0;
    paintWaiting();
}

// The user's own stroke

void DrawBoard::showLive() {
    if (!live_)
        return;
    live_->beneath = drawing_->pixels();
    live_->painter.emplace(*drawing_, live_->tool, static_cast<Color>(live_->record.color));
    const std::vector<double>& points = live_->record.points;
    for (std::size_t i = 0; i < points.size(); i += 2)
        live_->painter->moveTo({points[i], points[i + 1]});
}

// The copy is moved out, so after each call showLive() must take a new one, or live_ be replaced
// or reset, before the next.
void DrawBoard::hideLive() {
    if (live_)
        drawing_->setPixels(std::move(live_->beneath));
}

void DrawBoard::onDown(PointerEvent& press) {
    if (!enabled_ || (live_ && live_->touchId != press.touchId))
        return;
    hideLive();
    // What comes back for an undo is now in this board's own pixels.
    setCurrentBoardDimension(WIDTH, HEIGHT);
    const PaintToolType tool = currentTool.value_or(PaintToolType::Pincel);
    const Point start = Stroke::pointFor(tool, globalToLocal(press.position));
    live_.emplace(LiveStroke{tool, QXMEPaintEvent(tool, static_cast<int>(color)), press.touchId});
    live_->record.addPoint(start.x, start.y);
    showLive();
}

void DrawBoard::onMove(PointerEvent& move) {
    if (!live_ || live_->touchId != move.touchId)
        return;
    const Point touch = globalToLocal(move.position);
    if (!Rect{1, 1, WIDTH - 1, HEIGHT - 1}.contains(touch))
        return onUp(move);
    const Point point = Stroke::pointFor(live_->tool, touch);
    live_->painter->moveTo(point);
    live_->record.addPoint(point.x, point.y);
}

void DrawBoard::onUp(PointerEvent& release) {
    if (!live_ || live_->touchId != release.touchId)
        return;
    hideLive();
    const QXMEPaintEvent record = std::move(live_->record);
    const bool fills = live_->tool == PaintToolType::Fill;
    // live_ must be empty before paintWaiting(), whose showLive() would otherwise draw the stroke
    // again.
    live_.reset();
    // The other tools have been seen to paint already.
    if (release.cancelled && fills)
        return;
    // Painted once more, as the others will see it.
    enqueue(record, {1, 1});
    paintWaiting();
    sent_.push_back(record);
    ++drawnSince_;
    if (sent_.size() > SENT_KEPT)
        sent_.pop_front();
    strokeFinished.emit(record);
}

} // namespace kelmora::sketch
