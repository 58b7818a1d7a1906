#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

namespace kelmora {

class Screen;

/// The screens that lower layers must tell apart.
enum class ScreenRole { Other, GameChoice, RoomChoice, TournamentChoice, TournamentRoom };

/// The chain of screens from the root to the active one, and the walks along it.
class ScreenStack {
public:
    /// The application's root; a bare screen until one is set.
    static Screen& root();
    static void setRoot(std::shared_ptr<Screen> root);

    /// Every screen, from the root to the active one.
    static std::vector<Screen*> all();
    /// The screen on top of the stack.
    static Screen& getActiveScreen();
    /// The same if it is a T, else null.
    template <class T>
    static T* activeAs() {
        return dynamic_cast<T*>(activePointer<T>());
    }
    static bool activeIs(ScreenRole role);
    static bool isTableActive();

    /// Whether a screen of exactly that class is in the stack.
    template <class T>
    static bool checkIfScreenExists() {
        return holds(typeid(T));
    }

    /// Closes screens until a T is on top. A T that is not in the stack can supply itself with a static
    /// `pushIfMissing`. A table on top stops the walk, unless `forceQuitGame`: then the stack starts over from the
    /// first screen.
    template <class T>
    static void goBackToScreen(bool forceQuitGame = true) {
        if constexpr (requires { &T::pushIfMissing; })
            if (!checkIfScreenExists<T>() && T::pushIfMissing())
                return;
        walkBackTo([] { return activeAs<T>() != nullptr; }, forceQuitGame);
    }

    /// Leaves screen after screen down to the root. A loading screen, or one that was closed before, ends the walk.
    static void removeAll();
    /// Makes `first` the only screen on the root, whatever a walk has left there.
    static void startOver(const std::shared_ptr<Screen>& first);

private:
    /// Dependent on T, so that Screen need not be complete here.
    template <class T>
    static std::conditional_t<true, Screen, T>* activePointer() {
        return &getActiveScreen();
    }
    static bool holds(const std::type_info& type);
    static void walkBackTo(bool (*arrived)(), bool forceQuitGame);
};

} // namespace kelmora
