/*
 * Keeps a list of `Rules`, one for each clip shown, and orders the stage's children by it. `add`,
 * the screen changes and a turn all end in `arrange`, which places the screens from the root up,
 * each with its panels, and then the other bands. The list holds its clips weakly and they may
 * take themselves off, so it is read through `shown`, which first drops the stale entries. The
 * back key and a turn run the actions stored in the rules.
 */
#include "mobile/graphics/screen/StageBands.h"

#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Stage.h"

#include <ranges>
#include <utility>

namespace kelmora {
namespace {

/// In the order of showing. It may still list what has taken itself off.
std::vector<std::shared_ptr<StageBands::Rules>>& entries() {
    static auto* const list = new std::vector<std::shared_ptr<StageBands::Rules>>;
    return *list;
}

Instant lastUncovered{};

void noteUncovering() {
    lastUncovered = Scheduler::getInstance().now();
}

/// The last of the screens that the panels of `home` lie on.
const Screen* frontOf(const Screen* home, const std::vector<Screen*>& screens) {
    const auto beside = std::ranges::find_if(screens, [home](const Screen* screen) {
        return screen->parentScreen() == home && screen->standsBesideParent();
    });
    return beside == screens.end() ? home : *beside;
}

void dismissLayer(Clip& clip) {
    if (auto* layer = dynamic_cast<StageLayer*>(&clip))
        layer->dismiss();
    else
        clip.removeFromParent();
}

} // namespace

StageBands::Rules& StageBands::Rules::onBack(Callback<> action) {
    takesBack_ = true;
    onBack_ = std::move(action);
    return *this;
}

StageBands::Rules& StageBands::Rules::stopsBack() {
    // An empty action with `takesBack_` set: `back` runs nothing but returns true, so the key goes
    // no further.
    return onBack({});
}

StageBands::Rules& StageBands::Rules::onTurn(Callback<> action) {
    onTurn_ = std::move(action);
    return *this;
}

StageBands::Rules& StageBands::Rules::leavesWith(Screen& screen) {
    screen_ = ref(screen);
    return *this;
}

StageBands::Rules& StageBands::show(Clip& clip, Band band) {
    Rules& rules = add(clip, band);
    Layout::scaleObj(clip);
    return rules;
}

StageBands::Rules& StageBands::add(Clip& clip, Band band) {
    const auto rules = std::make_shared<Rules>();
    rules->clip_ = ref(clip);
    rules->band_ = band;
    rules->landscape_ = Layout::isLandscape();
    if (band == Band::Panel)
        rules->leavesWith(ScreenStack::getActiveScreen());
    if (band == Band::Panel || band == Band::Question)
        rules->onBack(appOwner().own([&clip] { dismissLayer(clip); }));
    else if (band == Band::Cover || band == Band::Splash)
        rules->stopsBack();

    Layout::stage().addChild(clip);
    clip.removedFromStage.connect(appOwner().own(&noteUncovering));
    // A clip that is shown again keeps only its new rules, and moves to the front of its band.
    std::erase_if(entries(), [&clip](const auto& earlier) { return earlier->clip_.lock().get() == &clip; });
    entries().push_back(rules);
    arrange();
    return *rules;
}

void StageBands::showRebuilt(const std::function<std::shared_ptr<Clip>()>& build) {
    const auto clip = build();
    show(*clip, Band::Question).onTurn(appOwner().own([&old = *clip, build] {
        old.removeFromParent();
        showRebuilt(build);
    }));
}

void StageBands::showScreen(Screen& screen) {
    Layout::stage().addChild(screen);
    arrange();
}

void StageBands::removeScreen(Screen& screen) {
    screen.removeFromParent();
    // Needed here because `showScreen`, unlike `add`, connects nothing to the screen's removal.
    noteUncovering();
    for (const auto& rules : shown())
        if (const auto clip = rules->clip_.lock(); clip && rules->screen_.lock().get() == &screen)
            clip->removeFromParent();
    arrange();
}

bool StageBands::back() {
    const auto all = shown();
    const auto children = Layout::stage().children();
    for (const auto& child : children | std::views::reverse) {
        // Children are tried from the front, so what lies behind the active screen never gets the
        // key.
        if (child.get() == &ScreenStack::getActiveScreen())
            break;
        const auto rules = std::ranges::find(all, child, [](const auto& one) { return one->clip_.lock(); });
        if (rules != all.end() && (*rules)->takesBack_ && child->visible()) {
            (*rules)->onBack_();
            return true;
        }
    }
    return false;
}

void StageBands::followTurn() {
    // `shown` returns a copy, so the actions may add and remove entries during the loop, and the
    // rules whose action is running stay alive.
    for (const auto& rules : shown()) {
        const auto clip = rules->clip_.lock();
        // An earlier action may have removed this clip. The exchange also skips one already laid
        // out for this orientation: a popup added in portrait holds false, so a turn to landscape
        // swaps in true and goes on, while a second call finds true and passes it by.
        if (!clip || !clip->parent() ||
            std::exchange(rules->landscape_, Layout::isLandscape()) == Layout::isLandscape())
            continue;
        // What is built anew comes last, so each takes its turn there and the order holds.
        std::erase(entries(), rules);
        entries().push_back(rules);
        if (rules->onTurn_)
            rules->onTurn_();
        else if (rules->band_ == Band::Panel)
            dismissLayer(*clip);
    }
    arrange();
}

void StageBands::clear() {
    auto children = Layout::stage().children();
    for (const auto& rules : shown())
        if (rules->band_ >= Band::Splash)
            std::erase(children, rules->clip_.lock());
    for (const auto& child : children)
        if (child.get() != &ScreenStack::root())
            child->removeFromParent();
}

Instant StageBands::uncoveredAt() {
    return lastUncovered;
}

std::vector<std::shared_ptr<StageBands::Rules>> StageBands::shown() {
    std::erase_if(entries(), [](const auto& rules) {
        const auto clip = rules->clip_.lock();
        return !clip || clip->parent() != &Layout::stage();
    });
    return entries();
}

void StageBands::arrange() {
    Stage& stage = Layout::stage();
    auto layers = shown();
    // The sort must be stable, as the order of showing decides within a band.
    std::ranges::stable_sort(layers, {}, [](const auto& rules) { return rules->band_; });

    int index = 0;
    const auto putNext = [&](DisplayObject& object) {
        // Places are filled from 0 up, so those below `index` are final. With a panel at 0 and its
        // screen at 1, moving the screen to 0 pushes the panel to 1, where it needs no move.
        if (stage.childIndex(object) != index)
            stage.setChildIndex(object, index);
        ++index;
    };
    const auto screens = ScreenStack::all();
    for (auto place = screens.begin(); place != screens.end(); ++place) {
        Screen* screen = *place;
        // Under some screens it is still on the stage, a table always.
        const bool covered = std::any_of(place + 1, screens.end(), [&](const Screen* above) {
            return above->coversAll() || screen->parent() != &stage;
        });
        if (screen->parent() == &stage)
            putNext(*screen);
        for (const auto& rules : layers) {
            if (rules->band_ != Band::Panel || frontOf(rules->screen_.lock().get(), screens) != screen)
                continue;
            Clip& panel = *rules->clip_.lock();
            putNext(panel);
            // A panel that has hidden itself stays so.
            if (covered ? panel.visible() : rules->covered_) {
                // `covered_` records that the panel was hidden here. Covering a visible panel sets
                // it, and uncovering shows only a panel that has it set, then clears it.
                rules->covered_ = covered;
                panel.setVisible(!covered);
            }
        }
    }
    for (const auto& rules : layers)
        if (rules->band_ != Band::Panel)
            putNext(*rules->clip_.lock());
}

} // namespace kelmora
