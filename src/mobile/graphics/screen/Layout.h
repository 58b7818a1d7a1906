#pragma once

#include "platform/display/Geometry.h"

#include <optional>

namespace kelmora {

class DisplayObject;
class Stage;

/// Marks a class drawn for 1137 x 640 (640 x 1137 in portrait) rather than 960 x 640. It covers its direct children
/// too.
class WideLayout {
protected:
    ~WideLayout() = default;
};

/// The orientation, the size of the stage and the stretching of drawn layouts to it.
class Layout {
public:
    static constexpr double SHORT_SIDE = 640;
    static constexpr double LONG_SIDE = 960;
    static constexpr double WIDE_SIDE = 1137;

    /// Unset until the stored preference or the tablet test has decided.
    static inline std::optional<bool> isLand;
    /// The size to lay out for in the present orientation.
    static inline double stageWidth = WIDE_SIDE;
    static inline double stageHeight = SHORT_SIDE;
    /// The shorter and the longer side of the stage as last measured.
    static inline double initW = SHORT_SIDE;
    static inline double initH = WIDE_SIDE;
    static inline double absolutH = 0;
    /// The scale of the open table's clip, which the table sets; 1 while there is none.
    static inline double tableScaleX = 1;
    static inline double tableScaleY = 1;

    static Stage& stage();
    static bool isTablet();
    static bool isLandscape();
    static bool isLandscapeAndNotInGame();
    /// The frame of a layout that has portrait on 1 and landscape on 2.
    static int orientationFrame() { return isLandscape() ? 2 : 1; }
    /// The design height of the present orientation.
    static int getBaseH();

    /// Whether the object or its parent is a table or a `WideLayout`.
    static bool isWidescreen(const DisplayObject& object);
    /// Stretches a layout from its design size to the stage, each axis on its own.
    static void scaleObj(DisplayObject& object);
    /// The same for a plain clip that was drawn wide.
    static void scaleWide(DisplayObject& object);

    /// Takes the orientation from the stored preference, if there is one.
    static void loadPreferredOrientation();
    /// Measures the stage, turns it to the present orientation and stores that as the preference.
    static void initScreenSize();
    /// Measures the stage and turns it, leaving the preference alone: tables are landscape whatever the player prefers.
    static void turnTo(bool landscape);
};

} // namespace kelmora
