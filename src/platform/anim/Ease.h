#pragma once

namespace kelmora {

enum class Ease {
    Linear,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartOut,
    QuintIn,
    QuintOut, ///< the "strong" ease of scrolling and paging
    SineInOut,
    ExpoOut,
    BackIn,
    BackOut,
    BounceOut,
    ElasticOut,
};

/// How far a movement has come when `progress` (0 to 1) of its time has passed.
double eased(Ease ease, double progress);

} // namespace kelmora
