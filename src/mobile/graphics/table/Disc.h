#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// A round playing piece, drawn in four colours and three views.
class Disc : public Clip {
public:
    enum class View { Side, Top, Lit };

    explicit Disc(std::string_view symbol) : Clip(symbol) {}

    /// Theme 0 is black and white, 1 brown and beige.
    void setColor(int theme, bool dark);
    void setView(View view);
    View view() const { return view_; }

private:
    std::string color_ = "preta";
    View view_ = View::Side;
};

} // namespace kelmora
