#pragma once

#include "platform/display/Clip.h"
#include "platform/time/Duration.h"

namespace kelmora {

class Screen;

/// Back to front. Within a band the latest is in front.
enum class Band {
    /// Belongs to the active screen and lies right on it: hidden while that is covered, and gone with it.
    Panel,
    /// The video button.
    Floating,
    /// Waits for the player whichever screens come and go: questions, popups and the spinner.
    Question,
    /// The banner of an opening table, and a web page.
    Cover,
    Splash,
    /// About the link or the app itself.
    Notice,
};

/// The one owner of the stage's order: the screens as they are stacked, each with its panels, then the other bands.
/// Nothing else adds to the stage; anything may take itself off.
class StageBands {
public:
    /// How something on the stage behaves. `show` returns it with the defaults of its band.
    class Rules {
    public:
        /// By default Back closes a panel or a question (as a `StageLayer`, if it is one), stops at a cover or the
        /// splash, and passes the rest.
        Rules& onBack(Callback<> action);
        Rules& stopsBack();
        /// Lays it out for the other orientation. Without this a turn closes a panel and leaves the rest alone.
        Rules& onTurn(Callback<> action);
        /// It leaves with that screen, as a panel does with its own.
        Rules& leavesWith(Screen& screen);

    private:
        friend class StageBands;

        std::weak_ptr<Clip> clip_;
        Band band_ = Band::Panel;
        std::weak_ptr<Screen> screen_;
        Callback<> onBack_;
        Callback<> onTurn_;
        bool takesBack_ = false;
        bool landscape_ = false;
        bool covered_ = false;
    };

    /// Puts it in front of its band, stretched to the stage.
    static Rules& show(Clip& clip, Band band = Band::Panel);
    /// The same for a clip that places and scales itself.
    static Rules& add(Clip& clip, Band band);
    /// Shows a question that `build` makes again after each turn.
    static void showRebuilt(const std::function<std::shared_ptr<Clip>()>& build);

    /// Puts a screen of the stack at its place.
    static void showScreen(Screen& screen);
    /// Takes it off with all that leaves with it.
    static void removeScreen(Screen& screen);

    /// The back key. False when nothing in front of the active screen takes it.
    static bool back();
    /// After the stage has turned.
    static void followTurn();
    /// For a lost link: leaves only the root, the splash and the notices.
    static void clear();
    /// When something last left the stage. What it covered is new to the player since.
    static Instant uncoveredAt();

private:
    static std::vector<std::shared_ptr<Rules>> shown();
    static void arrange();
};

} // namespace kelmora
