#pragma once

namespace kelmora {

/// A part of a screen's layout that can lie open over the rest. See `Screen::back`.
class ScreenLayer {
public:
    /// Closes the innermost thing that it has open; tells whether there was one.
    virtual bool goBack() = 0;

protected:
    ~ScreenLayer() = default;
};

} // namespace kelmora
