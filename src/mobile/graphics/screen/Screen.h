#pragma once

#include "mobile/connection/QXMEShared.h"
#include "mobile/graphics/screen/Dialogs.h"
#include "mobile/graphics/screen/Feedback.h"
#include "mobile/graphics/screen/Layout.h"
#include "mobile/graphics/screen/Rotation.h"
#include "mobile/graphics/screen/ScreenBars.h"
#include "mobile/graphics/screen/ScreenStack.h"
#include "mobile/graphics/screen/Translation.h"
#include "platform/display/Clip.h"
#include "platform/time/Scheduler.h"

namespace kelmora {

class LoadingScreen;
class StripAnimator;
class Timeline;
class WatchVideo;

/// The base of every screen: one top-level object of the stage, pushed on another screen. See "How to add a screen" in
/// docs/architecture.md.
///
/// A screen owns its callbacks, and they are all cancelled when it leaves the stack, right after `deInit`. What must
/// run later than that belongs to `appOwner()`; what must survive being pushed again, to `lifetime()`.
///
/// The bases after the first two hold static operations only (`scaleObj`, `showOverlay`, `getActiveScreen`...). A
/// widget that needs just one of them includes that header instead of this one.
class Screen : public Clip,
               public ServerListener,
               public ScreenStack,
               public Layout,
               public Rotation,
               public Translation,
               public Feedback,
               public Dialogs {
public:
    Screen();
    ~Screen() override;

    /// The drawn layout; null until the screen has built one.
    std::shared_ptr<Clip> background;
    std::shared_ptr<ScreenFooter> bottomBar;
    /// The dialog of `showOptionDialog`, which may have been taken off since.
    std::shared_ptr<Choice2Overlay> optionDialogMc;

    static inline bool keyboardActive = false;
    /// The banner that covers the opening of a table; null while it is not showing.
    static inline std::shared_ptr<Clip> loadingBanner;
    /// Null until the services have started.
    static inline std::shared_ptr<WatchVideo> watchVideo;

    // The stack

    /// Null for the root and for a screen that is not in the stack.
    Screen* parentScreen() const { return parentScreen_; }
    /// False for a dialog, which was pushed with `keepParent`.
    bool coversAll() const { return coversAll_; }
    /// Pushes `child` and runs its `init`. This screen is hidden, unless `keepParent` or it is a table.
    void addScreen(const std::shared_ptr<Screen>& child, bool keepParent = false);
    /// Makes a T and pushes it: `getActiveScreen().push<RoomChoiceScreen>(game)`.
    template <class T, class... A>
    T& push(A&&... args) {
        const auto screen = make<T>(std::forward<A>(args)...);
        addScreen(screen);
        return *screen;
    }
    /// Runs the child's `deInit` and lets go of it. Screens that were pushed on it become this screen's.
    void removeScreen(Screen& child);
    /// Closes this screen and has its parent push `screen` instead.
    void switchTo(const std::shared_ptr<Screen>& screen);
    virtual void close(bool showParent = true);
    /// The back key and back buttons: closes the uppermost layer, on the stage or in the layout, else goes back.
    void back();
    /// Closes the keyboard, else runs `onGoback`.
    virtual void goBack();
    /// Leaves even when `goBack` only asked a question.
    void forceGoBack();
    /// How a walk along the stack leaves this screen.
    virtual void leaveStack() { forceGoBack(); }

    // Hooks. An override of the first three calls its base.

    /// When pushed; the screen is the active one and on the stage by then.
    virtual void init();
    /// When uncovered, and after a change of orientation: compare `lastOri` to know whether to rebuild.
    virtual void reinit() {}
    virtual void deInit();
    virtual void languageChanged() { translateTexts(*this); }
    virtual void refreshLoginState() {}
    /// The device's menu key.
    virtual void showMenu() {}
    virtual void openChat();
    virtual void openBugReport();
    virtual void openTutorial() {}
    virtual void onHandleActivate() {}
    virtual void onHandleDeactivate() {}
    virtual std::string getGameName() const { return {}; }
    virtual std::string getRealName() const { return getGameName(); }

    // What kind of screen this is

    virtual ScreenRole role() const { return ScreenRole::Other; }
    /// The rounds of a tournament are under way, so leaving gives it up.
    virtual bool runsTournament() const { return false; }
    virtual bool isTable() const { return false; }
    /// A table that was closed before it could be shown says so here.
    virtual bool isClosed() const { return deleted; }
    /// Whether Back takes the spinner off. A room waits for the answer to its request for a seat.
    virtual bool canAbandonWait() const { return true; }
    /// It is one view with its parent, whose panels stay in front of both.
    virtual bool standsBesideParent() const { return false; }
    /// False on the account forms and the screens about another player.
    virtual bool admitsAdverts() const { return !isTable(); }
    /// How far a chat panel rises for the soft keyboard in portrait.
    virtual double chatLift() const { return 530; }
    /// A table with settings of its own gets a row for them in the settings overlay.
    virtual bool hasGameSettings() const { return false; }
    virtual void openGameSettings() {}

    /// False from a turn of the stage until the screen has been built again.
    bool fitsOrientation() const { return isTable() || !lastOri || lastOri == isLandscape(); }

    // Header and bar

    virtual ScreenHeader* getTopProfileHeader() const;
    ScreenHeader* getTopProfileHeaderHoriz() const;
    /// The one of the present orientation, or null.
    ScreenHeader* currentHeader() const;
    ScreenFooter* getBottomBar() const { return bottomBar.get(); }

    // Dialogs and indicators

    /// One at a time, as a panel of the active screen or, with `useStage`, in front of all screens.
    void showOptionDialog(const std::string& msg, Button left, Button right, bool useStage = false,
                          const std::string& title = {});
    /// Tells whether it was open.
    bool closeOptionDialog();
    /// Pushes a modal loading screen on the active screen.
    void showLoading();
    void removeLoading();
    /// Shows the text on the message strip, after what the timeline holds. Nothing without a strip.
    void showMessage(const std::string& msg, Timeline* timeline = nullptr);
    void hideErrorMessage();
    void showGoToStoreDialog();
    void onMyPlayerRemovedDueError(const std::string& msg, const std::string& userAlias, int table, int pos,
                                   const std::string& gameSeed, const std::string& playerId);

    // Calls and tables

    /// True for `curClassName`.
    bool hasClassAvailableForInvocation(const std::string& className) const override;
    /// What goes before the names given to `propagateMethod`; when empty they are sent as they are.
    virtual std::string getRemoteClassName() const { return {}; }
    /// Sends a call to the local engine if there is one, else to the server. An engine answers a moment later, even
    /// when the screen has closed by then.
    void propagateMethod(const std::string& method, const Args& args = {}, Reply callback = {},
                         Reply errorCallback = {});
    /// Starts a practice game of the selected game.
    void playWithBots();
    /// Builds the table at once and pushes it two seconds later, from behind the banner.
    virtual void showGameUserInterface(const std::string& gameType, const std::string& playerId,
                                       const Value& extraArg = {});
    static void showGameOrientationBanner();
    static std::shared_ptr<Clip> getGameLogoClip(const std::string& gameType);

    // Session, tickets and coins

    /// Offline or with nobody logged in, it ends the app.
    void logout();
    void onLogout();
    static void exit();
    /// `overlay` is left out of the screenshot.
    virtual void sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay = nullptr);
    /// A JPEG of the stage at half its size.
    static Bytes fastScreenshot(DisplayObject* overlay = nullptr);
    virtual void updateCoins();
    void forceUpdateCoins();
    /// The coins-won popup; `callback` runs when the player has tapped it away.
    void onGotCoins(int coins, Callback<> callback = {});
    static void showDailyBonus(int value, int streak, const std::vector<int>& next, bool haveNewBonus = false);
    static void showAncorageBonus(const std::string& gameType, double bonus, const std::string& tableType);

    // Dragging cards and pieces

    void initDragger(DisplayObject& object);
    void deinitDragger(DisplayObject& object);
    virtual void mouseDownHandler(PointerEvent& event);
    virtual void mouseUpHandler(PointerEvent& event);

    /// Translates and gives press feedback to whatever appears on the stage.
    static void somethingAdded(DisplayObject& object);

protected:
    /// The calls that the server may make on any listening screen. An override calls this first.
    void registerCalls(CallTable& calls) override;
    /// Opens a new endpoint, in place of any earlier one, that answers to `className` (or as overridden).
    void listenAs(std::string className = {});
    void setLocalSystem(std::shared_ptr<CallTarget> engine);

    /// Makes `layout` the background, behind the screen's other children and in place of the one before.
    Clip& setBackground(std::shared_ptr<Clip> layout);
    /// Call it once the background is built and wired: adds press feedback and the bottom bar, and scales it.
    virtual void initBackground();
    virtual void createBottomBar();
    void setCenteredOnParent();
    virtual void onGoback() { close(); }
    bool canOpenChat() const;

    /// Like `showChoiceOverlay`, but in the shared slot, replacing what it holds.
    virtual void drawConfirmOverlay(const std::string& alertMsg, Button left, Button right);
    /// The rating prompt, added to this screen when it is due; else null.
    std::shared_ptr<Clip> showRatingOverlay();
    void showErrorMessageVisible(const std::string& msg, double alpha = 0);
    /// One step of the dots that come and go at the end of a waiting text.
    static std::string addLittleDots(const std::string& text);
    /// Blinks the table-credit clip, then calls `openDialog`.
    void onNotHaveCoins(DisplayObject& tableCoin, Callback<> openDialog);

    /// Has the background lifted while the soft keyboard is open for the field.
    void watchKeyboard(TextField& field);
    virtual void onKeyboardActivate();
    virtual void onKeyboardDeactivate();
    void goToNextFieldOnPressEnter();
    /// For a press on a field that shows its entry of `map`: empties it, and focuses or masks it.
    void removeText(PointerEvent& event);
    void removeTextPass(PointerEvent& event);

    /// The server endpoint; null until `listenAs`. Closed, but still able to send, once the screen is removed.
    std::unique_ptr<QXMEShared> shared;
    std::string curClassName;
    std::shared_ptr<CallTarget> localSystem;
    /// Set by the first `close`, and never cleared.
    bool deleted = false;
    /// Whether the layout was landscape when `init` last ran.
    std::optional<bool> lastOri;
    /// The message strip, with a field `msg` and a second frame for longer texts. Only tables have one.
    std::shared_ptr<Clip> errorMsg;
    int charsPerSeconds = 18;
    std::shared_ptr<LoadingScreen> loading;
    /// The legacy problem-report panel, while the screen has one.
    std::shared_ptr<Clip> bugReport;
    /// The initial texts of a form's fields, by the name of each field's parent.
    std::map<std::string, std::string> map;

private:
    friend class ScreenStack;

    void comeForward();
    void release();
    Screen& screenBehind() const;
    TextField* untouchedField(const PointerEvent& event) const;

    Screen* parentScreen_ = nullptr;
    std::vector<std::shared_ptr<Screen>> pushed_;
    bool coversAll_ = false;
    std::unique_ptr<StripAnimator> strip_;
    std::weak_ptr<Clip> confirmation_;
};

} // namespace kelmora
