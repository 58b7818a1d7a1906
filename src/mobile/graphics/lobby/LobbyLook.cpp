/*
 * Builds the parts that lobby screens share: layouts, headers, the chat panel and game logos.
 * Layouts and headers follow the orientation at the moment of the call, so a turned screen has to
 * build them again. A logo is found by its symbol name and then fitted by placeLogo() into a
 * rectangle; dressRoomHeader() joins both steps for a room's strip.
 */
#include "mobile/graphics/lobby/LobbyLook.h"

#include "mobile/graphics/account/ProfileHeader.h"
#include "mobile/graphics/component/Chat.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/ResourceBundle.h"

namespace kelmora::lobbyLook {
namespace {

// Tries the symbol for the player's locale, then the one for the base locale, and last falls back
// on the logo that Screen supplies. The game type is lowercased first, so symbol names must be in
// lower case between the underscore and the locale.
std::shared_ptr<Clip> makeLogo(const std::string& kind, const std::string& gameType) {
    const std::string stem = kind + "_" + QXStringUtils::toLowerCase(gameType);
    for (const std::string& locale :
         {ResourceBundle::getUserPreferredLocale(), std::string(ResourceBundle::BASE_LOCALE)}) {
        if (hasSymbol(stem + locale))
            return makeClip(stem + locale);
    }
    return Screen::getGameLogoClip(gameType);
}

} // namespace

Rect layoutArea() {
    return Layout::isLandscape() ? Rect{0, 0, Layout::LONG_SIDE, Layout::SHORT_SIDE}
                                 : Rect{0, 0, Layout::SHORT_SIDE, Layout::LONG_SIDE};
}

std::shared_ptr<Clip> makeLayout(std::string_view symbol) {
    auto layout = makeClip(symbol);
    layout->gotoAndStop(Layout::orientationFrame());
    return layout;
}

ProfileHeader& addProfileHeader(Clip& layout, const std::string& portraitName, const std::string& landscapeName) {
    std::shared_ptr<ProfileHeader> header;
    if (Layout::isLandscape())
        header = make<TopProfileHeaderHoriz>();
    else
        header = make<TopProfileHeader>();
    header->setName(Layout::isLandscape() ? landscapeName : portraitName);
    return layout.addChild(header);
}

std::shared_ptr<Chat> addRoomChat(Screen& screen, double top) {
    auto chat = make<Chat>();
    chat->setName("chat");
    chat->setPosition(layoutArea().width, top);
    chat->msgMethod = "userSendMessage";
    chat->parentScreen = &screen;
    screen.background->addChild(chat);
    return chat;
}

std::shared_ptr<Clip> makeTileLogo(const std::string& gameType) {
    return makeLogo("tileLogo", gameType);
}

std::shared_ptr<Clip> makePosterLogo(const std::string& gameType) {
    return makeLogo("posterLogo", gameType);
}

void placeLogo(Clip& parent, const std::shared_ptr<Clip>& logo, const Rect& area) {
    logo->setName("logo");
    logo->setTouchable(false);
    logo->setPosition(area.topLeft());
    parent.addChild(logo);
    const Rect drawn = logo->localBounds();
    // An empty drawing would make the scale divide by zero; it stays unscaled at the area's top
    // left corner.
    if (drawn.empty())
        return;

    const Rect layout = layoutArea();
    // Say the stage stretches widths twice as much as heights: widening is 2. A 50 x 50 logo in a
    // 100 x 50 area gets scale min(4, 1) = 1, so it is set to 0.5 across and 1 down, and the
    // stretch makes it square again.
    const double widening = (Layout::stageWidth / layout.width) / (Layout::stageHeight / layout.height);
    const double scale = std::min(area.width * widening / drawn.width, area.height / drawn.height);
    logo->setScale(scale / widening, scale);
    // Moves by the distance between the centres, since the drawing need not begin at the logo's
    // origin.
    logo->setPosition(logo->position() + area.center() - logo->bounds().center());
}

Rect logoArea(const Clip& plate) {
    constexpr double SIDE = 14, TOP = 4;
    const Rect area = plate.bounds();
    return {area.x + SIDE, area.y + TOP, area.width - 2 * SIDE, area.height - 2 * TOP};
}

void showCategory(Clip& pattern, const std::string& gameType) {
    const auto category = GameChoiceScreen::GAME_CATEGORY.getValue(gameType).to<std::string>();
    // A category without a frame of its own leaves the pattern as it is.
    if (pattern.hasLabel(category))
        pattern.gotoAndStop(category);
}

void dressRoomHeader(Clip& header, const std::string& gameType, const std::string& roomType) {
    Clip& plate = header.child("bg");
    plate.setTint(Selection::gameColor(gameType));
    placeLogo(header, Screen::getGameLogoClip(gameType), logoArea(plate));

    const std::string room = QXStringUtils::toLowerCase(roomType);
    header.text("title").setText(tr(room + "Room"));
    header.text("desc").setText(tr(room + "RoomDesc"));
}

} // namespace kelmora::lobbyLook
