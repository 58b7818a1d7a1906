#include "mobile/graphics/screen/ScreenLayer.h"
#include "platform/art/SymbolClass.h"

namespace kelmora {
namespace {

/// The error box of a room's layout, hidden until the room shows it. A tap anywhere puts it away.
class ErrorCover : public Clip, public ScreenLayer {
public:
    explicit ErrorCover(std::string_view symbol) : Clip(symbol) {}
    void setUp() override { onTap(own(&ErrorCover::hide)); }
    bool goBack() override {
        hide();
        return true;
    }
};

const SymbolClass<ErrorCover> errorCover{"RoomErrorOverlay", "LobbyErrorOverlay"};

} // namespace
} // namespace kelmora
