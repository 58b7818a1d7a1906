#pragma once

#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/Translation.h"
#include "platform/display/Clip.h"

namespace kelmora {
class Chat;
class ProfileHeader;
class Screen;
} // namespace kelmora

/// The pieces that several lobby screens put into their layouts.
namespace kelmora::lobbyLook {

/// A clip that shows players' names, which are not to be translated whatever they spell.
class NameClip : public Clip, public Verbatim {
public:
    using Clip::Clip;
};

/// The design size of the present orientation.
Rect layoutArea();
/// A layout on the frame of the present orientation.
std::shared_ptr<Clip> makeLayout(std::string_view symbol);

/// Adds the header of the present orientation, under the name by which the screen finds it.
ProfileHeader& addProfileHeader(Clip& layout, const std::string& portraitName, const std::string& landscapeName);
/// Adds the closed chat panel of a room.
std::shared_ptr<Chat> addRoomChat(Screen& screen, double top = Layout::isLandscape() ? 64 : 169);

/// The game's picture beside its name, 295 x 115.
std::shared_ptr<Clip> makeTileLogo(const std::string& gameType);
/// The game's picture over its name, 250 x 200.
std::shared_ptr<Clip> makePosterLogo(const std::string& gameType);
/// Fits a logo into `area`, narrowed so that it keeps its shape once the layout is stretched to the stage.
void placeLogo(Clip& parent, const std::shared_ptr<Clip>& logo, const Rect& area);

/// The place for a game's logo on the plate in a header: the longest names stay off its edges.
Rect logoArea(const Clip& plate);

/// Shows the pattern of the game's category, if the server has named one that is drawn.
void showCategory(Clip& pattern, const std::string& gameType);
/// Gives the strip above a room's list the game's colour and logo and the room's title.
void dressRoomHeader(Clip& header, const std::string& gameType, const std::string& roomType);

} // namespace kelmora::lobbyLook
