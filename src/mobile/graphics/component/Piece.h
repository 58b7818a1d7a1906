#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

/// The base of a board table's movable pieces: an identity and two marks. Showing them is up to the derived piece.
class Piece : public Clip {
public:
    using Clip::Clip;

    const std::string& getID() const { return id_; }
    void setID(std::string id) { id_ = std::move(id); }

    bool isHighlight() const { return highlight_; }
    void setHighlight(bool highlight) { highlight_ = highlight; }

    bool selected = false;

private:
    std::string id_;
    bool highlight_ = false;
};

} // namespace kelmora
