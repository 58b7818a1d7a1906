/*
 * Fills the standings panel with up to eight players, queues its fade-in on the table's animation
 * timeline and counts down to its own closing.
 */
#include "mobile/sketch/SketchMatchScreen.h"

#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/QXStringUtils.h"

namespace kelmora::sketch {

namespace {

constexpr std::size_t BOXES = 8;
constexpr int SECONDS_SHOWN = 10;
constexpr Seconds FADE = 1s;

} // namespace

SketchMatchScreen::SketchMatchScreen(const std::string& title, const std::string& word) : Clip("SketchMatchScreen") {
    text("title").setText(title);
    text("resultWord").setText(QXStringUtils::toUpperCase(word));
}

void SketchMatchScreen::open(GameScreen& table, const std::vector<std::string>& nicks, const std::vector<int>& points,
                             Callback<> onClosed) {
    // The index gives the place, so nicks[0] is labelled 1º. Names past the eighth are left out,
    // and a name without an entry in points shows 0.
    for (std::size_t i = 0; i < std::min(nicks.size(), BOXES); ++i) {
        Clip& box = child("avatar_box_" + std::to_string(i));
        box.show();
        box.text("playerName").setText(nicks[i]);
        box.text("pts").setText(i < points.size() ? points[i] : 0);
        box.text("pos").setText(std::to_string(i + 1) + "º");
        if (const Avatar* seated = table.getAvatar(nicks[i]))
            box.child<Avatar>("avatar").showSameAs(*seated);
    }
    setAlpha(0);
    table.animTimeline.append(tween(*this, FADE).alpha(1));
    // The countdown starts at once, so any wait of the fade-in in the timeline comes off the ten
    // seconds. onClosed runs last, after the fade and the removal.
    countdown_.start(text("autoClose"), "thisWindowWillClose", SECONDS_SHOWN, own([this, onClosed] {
                         tween(*this, FADE).alpha(0).onEnd(own([this, onClosed] {
                             removeFromParent();
                             onClosed();
                         }));
                     }));
}

} // namespace kelmora::sketch
