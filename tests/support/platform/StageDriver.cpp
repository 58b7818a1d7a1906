#include "support/platform/StageDriver.h"

#include "platform/core/Ascii.h"
#include "platform/display/Image.h"
#include "platform/display/Typing.h"
#include "platform/time/Scheduler.h"
#include "support/platform/Network.h"

#include <filesystem>
#include <fstream>

namespace kelmora::test {
namespace {

/// Fine enough to find the strip of a card in a tight fan.
constexpr int PROBES_PER_SIDE = 24;
constexpr int DRAG_STEPS = 6;
constexpr Seconds TAP_TIME = 50ms;
constexpr Seconds DOUBLE_CLICK_PAUSE = 100ms;

void collect(const Clip& clip, std::vector<DisplayObject*>& found) {
    for (const auto& child : clip.children()) {
        if (!child->visible() || child->alpha() <= 0)
            continue;
        found.push_back(child.get());
        if (const auto* inner = dynamic_cast<const Clip*>(child.get()))
            collect(*inner, found);
    }
}

Rect screen() {
    return {0, 0, Stage::getInstance().stageWidth(), Stage::getInstance().stageHeight()};
}

bool isOnScreen(const DisplayObject& object) {
    return object.stageBounds().intersects(screen());
}

DisplayObject* findBelow(const Clip& root, std::string_view query) {
    const auto slash = query.find('/');
    const std::string_view name = query.substr(0, slash);
    std::vector<DisplayObject*> objects;
    collect(root, objects);
    for (auto object = objects.rbegin(); object != objects.rend(); ++object) {
        const auto* clip = dynamic_cast<const Clip*>(*object);
        if ((!equalsIgnoringCase((*object)->name(), name) && !(clip && clip->symbolName() == name)) ||
            !isOnScreen(**object))
            continue;
        if (slash == query.npos)
            return *object;
        if (auto* inner = clip ? findBelow(*clip, query.substr(slash + 1)) : nullptr)
            return inner;
    }
    return nullptr;
}

} // namespace

void StageDriver::wait(Seconds span) {
    Scheduler& clock = Scheduler::getInstance();
    const Instant end = clock.now() + toInstant(span);
    for (;;) {
        settleNetwork();
        const auto next = clock.nextDeadline();
        if (!next || *next > end)
            break;
        clock.advance(*next - clock.now());
    }
    clock.advance(end - clock.now());
}

void StageDriver::waitUntil(const std::function<bool()>& done, Seconds limit, std::string_view what) {
    constexpr Seconds STEP = 50ms;
    settle();
    for (Seconds waited{}; !done(); waited += STEP) {
        if (waited >= limit)
            throw std::runtime_error("Waited in vain for " + std::string(what));
        wait(STEP);
    }
}

std::vector<DisplayObject*> StageDriver::showingObjects(const Clip& root) {
    std::vector<DisplayObject*> objects;
    collect(root, objects);
    std::erase_if(objects, [](const DisplayObject* object) { return !isOnScreen(*object); });
    return objects;
}

DisplayObject* StageDriver::findShowing(std::string_view query) const {
    return findBelow(stage, query);
}

TextField* StageDriver::findText(std::string_view text) const {
    TextField* best = nullptr;
    for (TextField* field : allShowing<TextField>())
        if (field->text() == text || (field->text().find(text) != text.npos && (!best || best->text() != text)))
            best = field;
    return best;
}

std::optional<Point> StageDriver::touchPoint(const DisplayObject& object) const {
    const Rect area = object.stageBounds().intersected(screen());
    if (area.empty())
        return std::nullopt;
    // Labels and drawings pass their touches to the clip that holds them.
    const bool passesOn = !dynamic_cast<const Clip*>(&object) && object.parent();
    const auto reaches = [&](Point point) {
        const DisplayObject& target = PointerRouter::targetAt(point);
        return target.isInside(object) || (passesOn && &target != &stage && object.isInside(target));
    };
    if (reaches(area.center()))
        return area.center();

    std::vector<Point> free;
    Point middle;
    for (int row = 0; row < PROBES_PER_SIDE; ++row) {
        for (int column = 0; column < PROBES_PER_SIDE; ++column) {
            const Point point = area.topLeft() +
                                Point{area.width * (column + 0.5), area.height * (row + 0.5)} * (1.0 / PROBES_PER_SIDE);
            if (reaches(point))
                middle = middle + free.emplace_back(point);
        }
    }
    if (free.empty())
        return std::nullopt;
    middle = middle * (1.0 / static_cast<double>(free.size()));
    return *std::ranges::min_element(free, {}, [&](Point point) { return (point - middle).length(); });
}

Point StageDriver::reach(const DisplayObject& object) const {
    if (!object.showing())
        throw std::runtime_error(object.path() + " is not showing");
    if (!isOnScreen(object))
        throw std::runtime_error(object.path() + " is off the screen");
    if (const auto point = touchPoint(object))
        return *point;
    throw std::runtime_error(object.path() + " cannot be touched: a touch there reaches " +
                             PointerRouter::targetAt(object.stageBounds().intersected(screen()).center()).path());
}

void StageDriver::tapAt(Point position) {
    // A person looks before tapping at the same place again.
    const Instant free = lastTapAt_ + PointerRouter::DOUBLE_CLICK_TIME;
    if ((position - lastTap_).length() <= PointerRouter::DOUBLE_CLICK_SLOP && free > Scheduler::getInstance().now())
        wait(free - Scheduler::getInstance().now());
    clickAt(position);
}

void StageDriver::clickAt(Point position) {
    stage.pointers().press(position);
    wait(TAP_TIME);
    stage.pointers().release(position);
    lastTap_ = position;
    lastTapAt_ = Scheduler::getInstance().now();
    showKeyboard(keyboardOpen_ && stage.focus());
}

void StageDriver::doubleClick(std::string_view query, Point offCentre) {
    const Point position = reach(showing<DisplayObject>(query)) + offCentre;
    tapAt(position);
    wait(DOUBLE_CLICK_PAUSE);
    clickAt(position);
}

void StageDriver::showKeyboard(bool shown) {
    if (std::exchange(keyboardOpen_, shown) != shown)
        stage.softKeyboardShown.emit(shown);
    settle();
}

void StageDriver::tapText(std::string_view text) {
    TextField* field = findText(text);
    if (!field)
        throw std::runtime_error("No text \"" + std::string(text) + "\" is showing");
    tap(*field);
}

void StageDriver::dragAt(Point from, Point to, Seconds duration) {
    stage.pointers().press(from);
    for (int step = 1; step <= DRAG_STEPS; ++step) {
        stage.pointers().move(from + (to - from) * (1.0 * step / DRAG_STEPS));
        wait(duration / DRAG_STEPS);
    }
    stage.pointers().release(to);
    settle();
}

void StageDriver::type(DisplayObject& field, std::string_view text) {
    const auto keepAlive = ref(field);
    tap(field);
    if (!stage.focus())
        throw std::runtime_error(field.path() + " takes no typing");
    showKeyboard(true);
    stage.typeText(text);
    settle();
}

void StageDriver::retype(std::string_view query, std::string_view text) {
    type(query, "");
    stage.pressKey(Key::SelectAll);
    stage.typeText(text);
    settle();
}

void StageDriver::pressKey(Key key) {
    stage.pressKey(key);
    keyReleased().emit(key);
    showKeyboard(keyboardOpen_ && stage.focus());
}

void StageDriver::shot(std::string_view name) {
    const auto directory = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "shots";
    std::filesystem::create_directories(directory);
    const char* locale = std::getenv("KELMORA_LOCALE");
    const Bytes png = stage.screenshot().encodePng();
    std::ofstream(directory / (std::string(name) + (locale ? locale : "") + ".png"), std::ios::binary)
        .write(reinterpret_cast<const char*>(png.data()), std::ssize(png));
}

} // namespace kelmora::test
