#pragma once

#include "mobile/serialization/SerializationBase.h"

namespace kelmora {

enum class PaintToolType { Eraser, Pincel, Brush, Fill };

std::string paintToolName(PaintToolType tool);
/// None for any text but the four exact wire names.
std::optional<PaintToolType> paintToolNamed(std::string_view name);

/// One stroke of a Sketch drawing.
class QXMEPaintEvent : public SerializationBase {
public:
    /// The server sends the record under this name, and expects it under another.
    static constexpr std::string_view RECEIVED_NAME = "com.vorlune.mobile.sketch.QXMEPaintEvent";
    static constexpr std::string_view SENT_NAME = "com.vorlune.mobile.games.sketch.QXMEPaintEvent";

    explicit QXMEPaintEvent(PaintToolType withTool = PaintToolType::Pincel, int inColor = 0)
        : tool(paintToolName(withTool)), color(inColor) {}

    void addPoint(double x, double y) { points.insert(points.end(), {x, y}); }
    std::string getClassName() const override { return std::string(SENT_NAME); }

    std::string tool;
    /// 0xRRGGBB.
    int color;
    /// x0, y0, x1, y1...: where the finger went, or for the eraser the top left corners of its boxes.
    std::vector<double> points;

private:
    void describe(RecordFields& fields) override;
};

} // namespace kelmora
