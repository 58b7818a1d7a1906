/*
 * Lays out the room choice background. The constructor fixes the orientation, picks where children
 * go and finds the point for the first room; the buttons then stack downward from that point, and
 * the player panel goes below the last one, so rooms must be added before the panel. In the skins
 * layout the column is the background itself, and there is neither a band nor a scrolling list.
 */
#include "mobile/graphics/lobby/RoomChoiceView.h"

#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/LobbyLook.h"
#include "mobile/graphics/lobby/PlayerPanel.h"
#include "mobile/graphics/lobby/RoomButton.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/social/NewsLoader.h"
#include "mobile/utils/Edition.h"
#include "platform/display/Box.h"

namespace kelmora {
namespace {

/// From the top of the layout to the bottom bar.
constexpr double WINDOW_PORTRAIT = 864;
constexpr double WINDOW_LANDSCAPE = 560;
/// The room that the bingo play-now button takes above the rooms in portrait.
constexpr double BINGO_BUTTON_ROOM = 100;

} // namespace

RoomChoiceView::RoomChoiceView(Clip& background, std::string gameType, bool withNews, Callback<> onDrag)
    : background_(background), gameType_(std::move(gameType)), landscape_(Layout::isLandscape()), column_(&background) {
    // The frame label joins game and orientation, such as "bingo_vert".
    if (Edition::isSkinsMode())
        background.gotoAndStop(gameType_ + (landscape_ ? "_horiz" : "_vert"));
    // Read after the frame is chosen, so that the start of the rooms is the one laid out for that
    // frame.
    next_ = background.child("rooms").position();
    if (Edition::isSkinsMode())
        return;

    Clip& list = background.add<Clip>();
    list.setName("list");
    list.add<Box>(lobbyLook::layoutArea());
    scroll_ = std::make_unique<DragableObject>(list, DragableObject::Options{.disableCallback = std::move(onDrag)});
    // Until the player panel is there, everything fits.
    scroll_->panelBounds.height = std::numeric_limits<int>::max();
    scroll_->_container->setName("content");
    column_ = &scroll_->_container->add<Clip>();
    column_->setName("sc");
    addBand();
    if (withNews)
        addNews();
    // In landscape the button goes on the band instead, so the rooms need no gap there.
    if (gameType_ == "bingo" && !landscape_)
        next_.y += BINGO_BUTTON_ROOM;
}

void RoomChoiceView::addBand() {
    // In landscape the band is a fixed column beside the list.
    Clip& holder = landscape_ ? background_ : *column_;
    band_ = &holder.add<Clip>(landscape_ ? "CategoryColumn" : "CategoryBand");
    band_->setName("bg");
    if (gameType_ == "bingo")
        band_->gotoAndStop("BINGO");
    else
        lobbyLook::showCategory(*band_, gameType_);
    updateGameColor();

    // The logo box is given by its centre: for a pifpaf game in portrait, 190 by 196 around (320,
    // 190) puts its top left corner at (225, 92).
    const double width = gameType_.starts_with("pifpaf") ? 190 : 220;
    const Point centre = landscape_ ? Point{154, 304} : Point{320, 190};
    const double height = landscape_ ? 260 : 196;
    lobbyLook::placeLogo(holder, lobbyLook::makePosterLogo(gameType_),
                         {centre.x - width / 2, centre.y - height / 2, width, height});
}

void RoomChoiceView::addNews() {
    const auto news = NewsLoader::get() ? NewsLoader::get()->getCurrentNews() : std::nullopt;
    if (!news)
        return;
    const int top = landscape_ ? 65 : 95;
    const int left = (landscape_ ? 320 : 0) + (news->full ? 0 : 2);
    const int width = static_cast<int>(lobbyLook::layoutArea().width) - left + 1;
    const int end =
        NewsLoader::drawNews(*news, left, top, *scroll_->_container, width, landscape_, news->full ? 0 : 16);
    // Moves the whole column down by the height of the news: with a top of 95 and an end of 295,
    // it starts at 200.
    column_->setY(end - top);
    // The band reaches up behind the header, where the item now lies.
    scroll_->_container->setChildIndex(*column_, 0);
}

void RoomChoiceView::addRoom(const std::shared_ptr<RoomButton>& button) {
    button->setPosition(next_);
    // Index 0 puts every new button beneath the earlier ones and the band. The skins layout
    // inserts it just beneath "jogar" instead, so that it stays above the artwork below that.
    column_->addChildAt(button, Edition::isSkinsMode() ? background_.childIndex(background_.child("jogar")) : 0);
    next_.y += button->pitch();
}

Clip& RoomChoiceView::addBingoPlayNow() {
    Clip& button = (landscape_ ? *band_ : *column_).add<Clip>("BingoPlayNow");
    button.setName("1");
    button.setPosition(landscape_ ? Point{20, 456} : Point{184, 316});
    return button;
}

// Needs the scrolling list, which the skins layout does not have.
void RoomChoiceView::addPlayerPanel(const std::shared_ptr<PlayerPanel>& panel) {
    panel_ = panel;
    panel->setName("panel");
    panel->setPosition(next_ + Point{16, 10});
    column_->addChild(panel);

    // The panel may wait for the first drag, so there must be something to drag before it has loaded.
    const double window = landscape_ ? WINDOW_LANDSCAPE : WINDOW_PORTRAIT;
    // One unit taller than the window, 865 against 864 in portrait, so the content exceeds the
    // bounds set below.
    column_->addChildAt(make<Box>(Rect{0, 0, 1, window + 1}), 0);
    scroll_->panelBounds.height = window;
}

void RoomChoiceView::setScrollEnabled(bool enabled) {
    if (scroll_)
        scroll_->enabled = enabled;
}

void RoomChoiceView::updateGameColor() {
    if (band_)
        band_->child("bg_color").setTint(Selection::gameColor(gameType_));
}

} // namespace kelmora
