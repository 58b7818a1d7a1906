/*
 * Fetches the player's trophies for a chosen filter and lays them out two to a row. A request
 * clears the list, shows the loading dialog and asks the server. The pictures that the reply names
 * and the header's shared map lacks are then downloaded, and the grid is drawn when the last of
 * them has answered. Longer lists get a page bar, whose signal redraws the grid from the rows
 * already held, without a new request.
 */
#include "mobile/graphics/account/TrophyPage.h"

#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/lobby/RoomChoiceScreen.h"
#include "mobile/graphics/lobby/SessionsBar.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/Edition.h"
#include "mobile/utils/PictureDownload.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

// Indexed by the drop-down's choice, so the order must match the labels given in open().
constexpr std::array FILTERS{"All", "Ranking", "Tournament"};
constexpr std::size_t PER_PAGE = 100;
constexpr Size CELL{300, 305};
constexpr Size PAGINATOR{640, 64};

} // namespace

void TrophyPage::open() {
    wireDropDown("top.combobox", {"all", "ranking", "tournament"}, own(&TrophyPage::request));
    request(0);
}

// The loading dialog is not part of the page, so closing during a request has to take it off here.
void TrophyPage::onClose() {
    if (waiting_)
        Dialogs::removeSimpleLoading();
}

void TrophyPage::request(std::size_t filter) {
    newList();
    awaited_.clear();
    child("empty").hide();
    if (const auto bar = std::exchange(paginator_, nullptr))
        bar->removeFromParent();
    waiting_ = true;
    Dialogs::showSimpleLoading();
    // The second callback only clears the flag, after which onClose leaves the loading dialog
    // alone.
    askServer("requestMyTrophies", {FILTERS.at(filter)}, own(&TrophyPage::onGotTrophies),
              own([this] { waiting_ = false; }));
}

void TrophyPage::onGotTrophies(const Value& reply) {
    trophies_ = completeRows(reply, 2);
    // The set folds trophies that share an address into one download.
    for (const auto& trophy : trophies_)
        if (const std::string address = cellText(trophy, 0); !header.memory().trophyMap.contains(address))
            awaited_.insert(address);
    if (awaited_.empty())
        return onAllTrophiesLoaded();
    // Loops over a copy, since a callback that ran at once would erase from awaited_ under the
    // iterator.
    for (const std::string& address : std::set(awaited_))
        downloadPicture(address, own([this, address](const std::optional<Image>& picture) {
                            if (picture)
                                header.memory().trophyMap[address] = *picture;
                            // A failed download counts as answered too, so one bad address does
                            // not hold up the grid. An answer for an address no longer awaited,
                            // say after a new request has cleared the set, does nothing.
                            if (awaited_.erase(address) && awaited_.empty())
                                onAllTrophiesLoaded();
                        }),
                        MAX_PICTURE_SIDE);
}

void TrophyPage::onAllTrophiesLoaded() {
    waiting_ = false;
    Dialogs::removeSimpleLoading();
    child("empty").setVisible(trophies_.empty());
    if (trophies_.size() > PER_PAGE && !paginator_) {
        const Rect view = child("view").bounds();
        paginator_ = ref(add<SessionsBar>());
        paginator_->gotoAndStop(2);
        // Rounds up: 250 trophies give (250 + 99) / 100 = 3 pages.
        paginator_->setMaxSessions(static_cast<int>((trophies_.size() + PER_PAGE - 1) / PER_PAGE));
        paginator_->updateSession();
        paginator_->setPosition(view.center().x - PAGINATOR.width / 2, view.bottom() - PAGINATOR.height);
        // The bar is as wide as an upright page; lying, its ground goes on to both edges.
        Clip& ground = paginator_->child("bg");
        ground.setX(-paginator_->x());
        ground.setWidth(2 * view.center().x);
        paginator_->setVisible(!Edition::isSkinsMode() || !Screen::activeAs<RoomChoiceScreen>());
        paginator_->sessionChanged.connect(own([this](int page, int) { changeSession(page); }));
    }
    changeSession(1);
}

void TrophyPage::changeSession(int page) {
    ScrollPane& list = newList(paginator_ ? PAGINATOR.height : 0);
    const auto& pictures = header.memory().trophyMap;
    // Pages count from 1. With 250 trophies, page 3 starts at index 200 and stops at min(300,
    // 250).
    const std::size_t first = static_cast<std::size_t>(page - 1) * PER_PAGE;
    for (std::size_t index = first; index < std::min(first + PER_PAGE, trophies_.size()); ++index) {
        const int place = static_cast<int>(index - first);
        Clip& cell = list.content().add<Clip>("TrophyCell");
        // Place 5 falls in column 1 of row 2, at x 300 and y 610.
        cell.setPosition(place % 2 * CELL.width, place / 2 * CELL.height);
        cell.text("desc").setText(cellText(trophies_[index], 1));
        if (const auto picture = pictures.find(cellText(trophies_[index], 0)); picture != pictures.end())
            showPicture(cell, picture->second);
    }
    list.update();
}

} // namespace kelmora
