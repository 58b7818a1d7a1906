/*
 * Drives the booted app with random input from one seed and throws when it reaches a state that it
 * must not be in. Each step takes at most one action from the player, the device or the server,
 * then paints and returns to the start screen at intervals, and finally checks the log and the
 * screen in front. The heap measurement opens practice tables instead and shares the same way out
 * and the same log check. The order of random draws belongs to a run, so a new draw changes what
 * an old seed does.
 */
#include "monkey/Monkey.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/GameType.h"
#include "mobile/game/Selection.h"
#include "mobile/graphics/lobby/GameChoiceScreen.h"
#include "mobile/graphics/screen/AppState.h"
#include "mobile/graphics/screen/Rotation.h"
#include "mobile/graphics/table/GameScreen.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Log.h"
#include "platform/device/Application.h"
#include "platform/display/PictureCache.h"

#include "mobile/graphics/component/Choice2Overlay.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/screen/LoadingScreen.h"
#include "mobile/graphics/social/players/UserInteractionScreen.h"
#include "support/platform/ScriptedDevice.h"

#include <malloc.h>

namespace kelmora::monkey {
namespace {

constexpr int STEPS_BETWEEN_PAINTS = 20;
constexpr int STEPS_BETWEEN_ESCAPES = 1000;
constexpr int ESCAPE_ATTEMPTS = 400;

/// The remote classes that listeners answer to, besides the tables' own.
constexpr const char* LISTENER_CLASSES[] = {"Tindrel",          "QXMELoginListener", "QXMERoomSystemListener",
                                            "GameChoiceScreen", "RoomChoiceScreen",  "MessageScreen"};

/// Logged errors that say the app itself went wrong.
constexpr const char* FAULTS[] = {"Uncaught", "Error on ", "Missing art", "Broken art"};

bool exited() {
    return Application::get().hasExited();
}

// Finds a class name under which the listener takes remote calls by asking it about each
// candidate: the fixed names, its own type's name and, for a table, those of its game. The first
// one accepted wins; without one, the listener cannot be called.
std::optional<std::string> classOf(const ServerListener& listener) {
    std::vector<std::string> names(std::begin(LISTENER_CLASSES), std::end(LISTENER_CLASSES));
    names.push_back(className(typeid(listener)));
    if (const auto* table = dynamic_cast<const GameScreen*>(&listener))
        for (const std::string& game : {table->getGameName(), std::string("Cacheta"), std::string("Poker")})
            names.push_back(game + "ScreenUserInterface");
    const auto found =
        std::ranges::find_if(names, [&](const auto& name) { return listener.hasClassAvailableForInvocation(name); });
    return found == names.end() ? std::nullopt : std::optional(*found);
}

// Adds the blocks in use from the heap proper and those mapped separately. The picture cache is
// taken off, as pictures kept on purpose would look like growth.
long heapInUse() {
    const auto heap = mallinfo2();
    return static_cast<long>(heap.uordblks + heap.hblkhd - PictureCache::getInstance().bytes());
}

} // namespace

Monkey::Monkey(std::uint64_t seed, Server mode) : random_(seed), mode_(mode) {
    // The app's shared random source gets the seed too, so that its own choices repeat along with
    // the input.
    RandomSource::getInstance().seed(seed);
    // With a server, four starts in five have a user name; without one the name is empty.
    boot({.online = mode != Server::None,
          .user = mode != Server::None && random_.below(5) > 0 ? "ana" : "",
          .portrait = random_.below(2) == 0,
          .locale = std::string(pick(random_, ResourceBundle::availableLangs))});
}

bool Monkey::step() {
    // Tables take a while to get going, so they are left less eagerly.
    const bool atTable = ScreenStack::isTableActive();
    // One roll picks the action by ranges, and a range whose condition fails falls through to the
    // later ones. A roll of 960 opens a table from the lobby but does nothing at a table, where
    // just 995 and above press back. Rolls 700 to 704 can wait for 30 s.
    const int roll = random_.below(1000);
    // A broken server takes half the steps at a table and a fifth elsewhere. One in eight of these
    // is a reply, the others are calls.
    if (mode_ == Server::Broken && random_.below(atTable ? 2 : 5) == 0)
        random_.below(8) == 0 ? sendReply() : sendCall();
    else if (roll < 700)
        touch();
    else if (roll < 930)
        wait(1s * pick(random_, {0.05, 0.1, 0.3, 0.5, 1.0, 2.0, roll < 705 ? 30.0 : 0.2}));
    else if (roll < 935)
        turn();
    else if (roll < 945)
        stage.typeText(pick(random_, {"ana", "a@b.co", "12", " ", "çã;/%", "secret1"}));
    else if (roll < 952)
        pressKey(pick(random_, {Key::Menu, Key::Enter, Key::Tab, Key::Backspace}));
    else if (roll < 956)
        (roll < 954 ? Application::get().deactivated : Application::get().activated).emit();
    else if (roll < 958 && mode_ != Server::None)
        disturbLink();
    else if (roll < 975 && mode_ != Server::None && !atTable)
        openTable();
    else if (!atTable || roll >= 995)
        pressBack();

    if (++steps_ % STEPS_BETWEEN_PAINTS == 0 && !exited())
        canvas_.repaint();
    if (steps_ % STEPS_BETWEEN_ESCAPES == 0)
        escape();
    // Checked even after the app has exited, since the last action may have logged an error. The
    // check of the front needs a running app.
    checkLog();
    if (!exited())
        checkFront();
    return !exited();
}

Point Monkey::anywhere() {
    return {random_.next() * stage.stageWidth(), random_.next() * stage.stageHeight()};
}

// Picks a random control that a finger can reach: the objects that listen for a tap, press or
// release are shuffled, and the first one hit at its own middle is taken. Covered controls fail
// that test, and if all do, there is no result.
std::optional<Point> Monkey::pickControl() {
    std::vector<DisplayObject*> controls = showingObjects(stage);
    std::erase_if(controls, [](const DisplayObject* object) {
        return !object->hasListener(Pointer::Tap) && !object->hasListener(Pointer::Press) &&
               !object->hasListener(Pointer::Release);
    });
    random_.shuffle(controls);
    for (const DisplayObject* control : controls) {
        // No finger reaches the part that sticks out of the screen, where nothing covers it either.
        const Point middle =
            control->stageBounds().intersected({0, 0, stage.stageWidth(), stage.stageHeight()}).center();
        // The hit may be a part inside the control, so being inside it is enough.
        if (PointerRouter::targetAt(middle).isInside(*control))
            return middle;
    }
    return std::nullopt;
}

void Monkey::touch() {
    const auto spot = [this] {
        // Two touches in three aim at a control; the others, and those that find none, go anywhere
        // on the stage.
        const auto control = random_.below(3) > 0 ? pickControl() : std::nullopt;
        return control ? *control : anywhere();
    };
    const Point from = spot();
    // Of 20 touches, 15 are taps, 3 drags, 1 turns the wheel and 1 presses or lifts the second
    // finger.
    const int kind = random_.below(20);
    if (kind < 15) {
        tapAt(from);
    } else if (kind < 18) {
        dragAt(from, spot(), 0.1s * (1 + random_.below(4)));
    } else if (kind < 19) {
        // The wheel moves in steps of 80 from -320 to 320, and 0 is possible.
        stage.pointers().wheel(from, {0, 80.0 * (random_.below(9) - 4)});
    } else {
        // A second finger, which stays down while other things happen.
        stage.pointers().pressed() ? stage.pointers().release(from, 1) : stage.pointers().press(from, 1);
    }
}

// Left out during a game or at a table, because checkFront demands that a table be in landscape.
void Monkey::turn() {
    if (GameFactory::currentGame() || ScreenStack::isTableActive())
        return;
    guarded([] {
        Layout::isLand = !Layout::isLandscape();
        Rotation::changeOri();
    });
}

// Opens a table directly on the active screen. It needs a live link and no current game, and
// otherwise does nothing.
void Monkey::openTable() {
    if (GameFactory::currentGame() || AppState::offlineMode || !server.hasClient())
        return;
    const std::string game(pick(random_, GameType::ALL));
    // Set by hand, as the table is opened without the choices that a player makes on the way.
    Selection::selectedGameType = QXStringUtils::toLowerCase(game);
    Selection::selectedRoomType = pick(random_, {"GALERA", "RANKEADA", "RANKEADAPRO", "TORNEIO"});
    // Without these flags Bingo runs its tutorial.
    const Value extra = game == GameType::BINGO && random_.below(4) > 0 ? Value(listOf(true, false)) : Value();
    guarded([&] { activeScreen().showGameUserInterface(game, "P1", extra); });
}

// One time in three the server refuses connections for the next 0 to 5 s; otherwise the link is
// cut and the client may return at once. After a mere cut, comeUp finds the server listening and
// changes nothing.
void Monkey::disturbLink() {
    if (random_.below(3) == 0)
        server.goDown();
    else
        server.cut();
    wait(1s * random_.below(6));
    server.comeUp();
    if (random_.below(2) == 0)
        wait(16s);
}

// Sends an existing method of a live listener with made-up arguments, so the call gets as far as
// the app's own code. Endpoints without a listener, an accepted class name or any method are
// passed over.
void Monkey::sendCall() {
    const auto& endpoints = QXMESharedController::getInstance().getShareds();
    if (endpoints.empty() || !server.hasClient())
        return;
    // The newest endpoint is the screen on top.
    ServerListener* listener = (random_.below(10) > 0 ? endpoints.back() : pick(random_, endpoints))->listener();
    const auto remoteClass = listener ? classOf(*listener) : std::nullopt;
    if (!remoteClass || listener->signatures().empty())
        return;
    const auto [method, parameters] = pick(random_, listener->signatures());
    const Value::List args = arguments_.forCall(parameters);
    // Logged before sending, so that the call stands in the log ahead of whatever it causes.
    logging::debug("monkey: " + *remoteClass + "." + method + Value(args).debugText());
    server.callWith(*remoteClass + "." + method, args);
}

// Answers one of the last six calls, whether or not it has had a reply. With ten calls received,
// the index lies between 4 and 9.
void Monkey::sendReply() {
    const auto asked = server.names();
    if (asked.empty() || !server.hasClient())
        return;
    const std::string name = asked[asked.size() - 1 - random_.below(std::min<int>(asked.size(), 6))];
    // The version check keeps its scripted answer, as a made-up one could end the connection
    // before anything else is tried.
    if (name.ends_with("checkNetworkVersion"))
        return;
    const Value reply = arguments_.any();
    logging::debug("monkey: answers " + name + " with " + reply.debugText());
    random_.below(5) == 0 ? server.raise(name, reply) : server.answer(name, reply);
}

// Goes one step back: it taps the second option of a confirmation that shows and can be touched,
// and presses the back key otherwise.
void Monkey::backOut() {
    DisplayObject* yes = findShowing("confirmation/option2");
    if (const auto point = yes ? touchPoint(*yes) : std::nullopt)
        tapAt(*point);
    else
        pressBack();
    // While a loading dialog shows, the wait is 46 s instead of 1.2 s, to give it time to end.
    wait(Dialogs::hasSimpleLoading() ? 46s : 1.2s);
}

// Goes back until the game choice screen is in front with no game running, or the app has exited.
// Failing to get there within 400 attempts is an error, so this also tests that the player can
// leave every state it starts from.
void Monkey::escape() {
    const auto home = [] {
        return exited() || (ScreenStack::activeAs<GameChoiceScreen>() && !GameFactory::currentGame());
    };
    for (int attempt = 0; attempt < ESCAPE_ATTEMPTS && !home(); ++attempt) {
        // A tournament table is the server's to close.
        if (auto* table = ScreenStack::activeAs<GameScreen>(); table && table->roomType == "TORNEIO")
            guarded([table] { table->forceClose(); });
        // Some dialogs want an answer rather than the back key.
        if (const auto control = attempt % 3 == 2 ? pickControl() : std::nullopt)
            tapAt(*control);
        // The close or the tap may already have led home, where another step back could leave the
        // app.
        if (!home())
            backOut();
    }
    if (!home())
        throw std::runtime_error("Cannot leave " + stack() + ", covered by " +
                                 PointerRouter::targetAt(anywhere()).path());
}

// Throws if the screen in front does not suit the stage or if an open question cannot be answered.
void Monkey::checkFront() {
    settle();
    const Screen& active = activeScreen();
    const bool landscape = stage.orientation() == Orientation::Landscape;
    // Stage and layout must agree, the screen must fit, and a table needs landscape. A loading
    // banner or the splash suspends the check, since the screen may be changing beneath it.
    if (!Screen::loadingBanner && !AppState::splashOnScreen &&
        (landscape != Layout::isLandscape() || !active.fitsOrientation() || (active.isTable() && !landscape)))
        throw std::runtime_error(stack() + " does not fit the stage's orientation");

    // What lies in front of a question must be something that the player or the clock takes away.
    for (const auto& child : stage.children()) {
        const auto* question = dynamic_cast<const Clip*>(child.get());
        // A child that is no clip gives null, the further casts then give null as well, and the
        // child is skipped for want of a button.
        const char* button = dynamic_cast<const ConfirmOverlay2*>(question)  ? "box.ok"
                             : dynamic_cast<const Choice2Overlay*>(question) ? "confirm"
                                                                             : nullptr;
        if (!button || !question->visible() || touchPoint(question->child(button)))
            continue;
        const DisplayObject* front = &PointerRouter::targetAt(question->child(button).stageBounds().center());
        // Climbs from the object that was hit to the direct child of the stage that holds it, the
        // level at which screens and questions cover each other.
        while (front->parent() && front->parent() != &stage)
            front = front->parent();
        const bool isModal =
            dynamic_cast<const LoadingScreen*>(front) || dynamic_cast<const UserInteractionScreen*>(front);
        // It is an error if an ordinary screen covers the button, if the question blocks its own
        // button, or if nothing but the stage is there. Loading and interaction screens may lie in
        // front, and so may things that are no screens.
        if ((dynamic_cast<const Screen*>(front) && !isModal) || front == question || front == &stage)
            throw std::runtime_error(question->path() + " cannot be touched over " + stack());
    }
}

// Takes the errors out of the log in every mode, so that none is seen twice, but throws on a fault
// just when the server is not the broken kind.
void Monkey::checkLog() {
    // A back button that is tapped while a table opens refuses by throwing.
    test::takeError("Loading banner on Screen!");
    // A broken server's calls and replies are meant to end as logged errors.
    for (const std::string& line : test::takeErrors())
        if (mode_ != Server::Broken &&
            std::ranges::any_of(FAULTS, [&](const char* fault) { return line.find(fault) != line.npos; }))
            throw std::runtime_error(line + " (at " + stack() + ")");
    test::forgetLog();
    // Keeps the recorded calls and sounds from growing through a long run. Until new calls arrive,
    // sendReply has nothing to answer. Opening tables takes no steps, so with the count at 0 this
    // happens after each round.
    if (steps_ % 100 == 0) {
        server.forget();
        test::scripted<test::ScriptedSpeaker>().played.clear();
    }
}

// Returns how much the heap grew over the second half of the rounds, so that what is loaded once
// in the first half does not count. With 10 rounds the baseline is taken before the sixth table.
// With 0 rounds there is no baseline, and the result is the whole heap in use.
long Monkey::cycleTables(int rounds) {
    const auto games = QXStringUtils::split(ResourceBundle::offlineGames, ",");
    long halfway = 0;
    Register::getInstance().setValue("ratedApp", true);
    for (int round = 0; round < rounds; ++round) {
        if (round == rounds / 2)
            halfway = heapInUse();
        // The games take turns, so with more rounds than games they start over from the first.
        openPractice<GameScreen>(games[round % games.size()]);
        // Each table runs for 14 s, and the level dialog is looked for every second because it may
        // appear at any time.
        for (int second = 0; second < 14; ++second) {
            if (DisplayObject* easy = findShowing("levelDialog/easy"); easy && touchPoint(*easy))
                tap(*easy);
            wait(1s);
        }
        canvas_.repaint();
        // The table is left before the next measurement, which should see just what stays behind.
        escape();
        checkLog();
    }
    return heapInUse() - halfway;
}

} // namespace kelmora::monkey
