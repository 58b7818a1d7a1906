#include "mobile/graphics/account/AccountChoice.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/utils/QXStringUtils.h"
#include "platform/display/ScrollPane.h"

namespace kelmora {
namespace {

constexpr double LIST_WIDTH = 495;
constexpr double ROW_HEIGHT = 135;
constexpr double CORNER_RADIUS = 12;
constexpr double BACKDROP_ALPHA = 0.8;
constexpr Color SUFFIX_COLOR = 0xAAAAAA;
constexpr std::size_t SUFFIX_LENGTH = 3;

/// The server puts an account's origin in the place of its name.
bool isPortalAccount(const QXMEUser& user) {
    return user.name == "ANTIGO" || user.name == "NORMAL" || user.name == "CONVIDADO" || user.name == "KELMORA";
}

void fillRow(Clip& row, const QXMEUser& user) {
    const std::size_t length = QXStringUtils::length(user.alias);
    const bool suffixed = QXStringUtils::contains(user.alias, ".") && length > SUFFIX_LENGTH;
    const std::string stem = QXStringUtils::left(user.alias, suffixed ? length - SUFFIX_LENGTH : length);
    row.text("nick").setRuns(
        {{stem, {}, {}, {}}, {user.alias.substr(stem.size()), SUFFIX_COLOR, TextStyle::REGULAR, {}, true}});
    row.text("email").setText(shownEmail(user));
    row.child("brand").gotoAndStop(isPortalAccount(user) ? "KELMORA" : "OTHER");
    row.child("avatar").gotoAndStop("parchis");
    QXMEUser::getUserAvatar(user.alias, row.child("avatar.avatarImage"), {}, user.avatar);
}

} // namespace

void AccountChoice::offer(const std::vector<std::shared_ptr<QXMEUser>>& users, const ChoiceCallback& chosen) {
    const bool landscape = Layout::isLandscape();
    Clip& backdrop = add<Clip>("LightBox");
    backdrop.gotoAndStop(Layout::orientationFrame());
    backdrop.setAlpha(BACKDROP_ALPHA);

    Clip& header = add<Clip>("ChooseNick");
    header.setPosition(landscape ? Point{232.5, 59.85} : Point{80.45, 100.85});
    header.onTap(own(&AccountChoice::removeFromParent));

    const double height = std::min(ROW_HEIGHT * static_cast<double>(users.size()) + 10, landscape ? 435.0 : 720.0);
    const Rect area{header.x(), header.bounds().bottom(), LIST_WIDTH, height};
    // Its upper corners are hidden by the header.
    const Rect ground{area.x, area.y - CORNER_RADIUS, area.width, area.height + CORNER_RADIUS};
    addChildAt(make<Box>(ground, 0xFFFFFF, 1.0, CORNER_RADIUS), childIndex(header));
    auto& list = add<ScrollPane>(area.size());
    list.setPosition(area.topLeft());
    for (const auto& user : users) {
        if (!user)
            continue;
        const double y = ROW_HEIGHT * list.content().numChildren();
        Clip& row = list.content().add<Clip>("ChooseNickUser");
        row.setY(y);
        fillRow(row, *user);
        row.onTap(own([this, user, chosen] {
            removeFromParent();
            chosen(user->alias + (isPortalAccount(*user) ? ".br" : ""), user->password);
        }));
    }
    list.update();
}

} // namespace kelmora
