#pragma once

#include "mobile/game/GameFactory.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/table/FeltColor.h"
#include "mobile/graphics/table/TableTraits.h"
#include "mobile/system/LocalTable.h"
#include "platform/anim/Timeline.h"

namespace kelmora {

class Avatar;
class BuracoScoreboard;
class Chat;
class GameFinalScreen;
class GameMenuModern;
class LocalEngine;
class TableSeats;
class TableVotes;
class TurnLights;
struct MatchResult;

/// The base of every game table ("How to add a table" in docs/architecture.md). It is the face that the server, the
/// local engines and the games see; the work is done by the collaborators in this folder.
///
/// A seat is called by its position ("SOUTH", "A"), which arrives relative to the user. A call that names an unknown
/// seat or nick is skipped. Calls arrive from construction on, two seconds before the table is on the stage.
class GameScreen : public Screen, public virtual LocalTable {
public:
    using Position = std::string;

    explicit GameScreen(const TableSetup& setup);
    ~GameScreen() override;

    /// Builds the clip and the shared widgets. A game overrides it, calls this first and then sets up its own.
    void setUp() override;

    const std::string gameType;
    /// In upper case.
    const std::string roomType;
    const std::string playerId;
    const Value extraArgs;
    /// Practice: start and fill with bots without waiting for a tap.
    const bool autoBot;

    /// The seats in the order in which they are walked, and the user's. A game changes these three in its constructor.
    std::vector<Position> directions{"NORTH", "SOUTH", "WEST", "EAST"};
    Position myPlayerPos = "SOUTH";
    TableTraits traits;

    /// The game's drawn clip lies in `gameLayer`; `guiLayer`, above it and in the same units, is for dialogs.
    std::shared_ptr<Clip> gameScreen;
    const std::shared_ptr<Clip> gameLayer;
    const std::shared_ptr<Clip> guiLayer;
    Timeline animTimeline;

    /// Null until `setUpScoreboard`.
    BuracoScoreboard* scoreboard = nullptr;
    /// The last end-of-game screen shown.
    std::shared_ptr<GameFinalScreen> finalScreen;
    std::shared_ptr<GameMenuModern> menuModern;

    /// From the deal, or from paying for bingo cards, until the end-of-game screen closes.
    bool gameBegan = false;
    /// As last named by `setCurrentPlayer`, whose lights may still be waiting on the timeline.
    Position currentPlayerPosition;
    /// From the moment the user's light comes on until another seat's does. A turn change sets it by `giveTurn`.
    bool myTurn = false;
    /// The user has used up the offer of a draw. A game that allows one a turn clears it.
    bool askedForDraw = false;

    /// Fires when the user, or the end of a one-game room, has closed the table.
    Signal<> exiting;

    // Names

    /// "Chess": followed by "ScreenUserInterface" it is the class that the table answers to, and followed by
    /// "Controller" the one that it calls.
    std::string getGameName() const override;
    std::string getRealName() const override;
    std::string getRemoteClassName() const override;
    bool hasClassAvailableForInvocation(const std::string& className) const override;
    const std::string& getGameType() const { return gameType; }
    const std::string& getRoomType() const { return roomType; }
    int getTableNumber() const { return tableNumber_; }
    bool hasGameBegan() const { return gameBegan; }
    bool hasGameMenuModern() const { return menuModern != nullptr; }
    /// From `endGame` until the next deal.
    bool isGameOver() const { return gameOver_; }
    /// For `onGameEnded`: the next game was dealt under the end-of-game screen, and must be left as it is.
    bool hasNextGameBegun() const { return nextGameBegun_; }
    /// A game with its stake is on, also if its deal has yet to be shown.
    bool isGameRunning() const { return isNextGameDue() || (gameBegan && !gameOver_); }
    /// How many games have been dealt at this table.
    int gamesBegun() const { return gamesBegun_ + isNextGameDue(); }
    /// For a table whose `beginDistribution` waits on the timeline, as soon as the server deals.
    void announceDeal() { dealAnnounced_ = true; }
    Timeline& getAnimTimeline() { return animTimeline; }

    // The clip

    /// A child of the game clip by its case-blind name, so `obj("hand_" + position)` works. `getObj` is for a child
    /// that may be absent.
    template <class T = Clip>
    T& obj(std::string_view name) const {
        return gameScreen->child<T>(name);
    }
    template <class T = Clip>
    T* getObj(std::string_view name) const {
        return gameScreen->find<T>(name);
    }
    /// Null at a table without a chat.
    Chat* chat() const;
    std::shared_ptr<Clip> getGameLogo() const;
    virtual void moveToTop(DisplayObject& object) { object.raise(); }

    virtual void setTableNumber(int tableNumber);
    void setRankingMatchValue(int points);
    /// Colours the felt by a ranked-pro level or a colour's name.
    void setTableType(const std::string& tableType);
    /// The user chose another deck style; only the Truco table has one to change.
    virtual void changeCardType(const std::string& /*cardType*/) {}

    // Moves. Each goes to the marker's place, rotation, scale and alpha, and returns the tween for `.onStart(...)`,
    // `.onEnd(...)` or another `.alpha(...)`.

    /// Not queued: it plays at once unless it is put on a timeline.
    static Tween createTween(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay = 0s);
    static Tween createTween(DisplayObject& object, const DisplayObject& to, Seconds duration, Point position,
                             Seconds delay = 0s);
    /// Appended to the timeline.
    Tween goTo(DisplayObject& object, std::string_view marker, Seconds duration, Seconds delay = 0s);
    Tween goToObject(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay = 0s);
    /// Starts beside what is queued.
    Tween goToObjectInsert(DisplayObject& object, const DisplayObject& to, Seconds duration, Seconds delay = 0s);
    /// To `position` instead of the marker's, easing out more sharply; appended unless `insert`.
    Tween goToPosition(DisplayObject& object, const DisplayObject& to, Seconds duration, Point position,
                       Seconds delay = 0s, bool insert = false);

    /// The felt onto "table_big". Not queued.
    Tween zoomTableIn(Seconds duration = 0.8s);
    /// The felt back to its waiting size, with its sound and the waiting music. Not queued.
    Tween zoomTableOut();
    /// Every avatar in use onto the marker named by the prefix and its seat ("avatar_show_"). Not queued.
    std::vector<Tween> moveAvatars(const std::string& markerPrefix, Seconds duration);
    /// For what a refresh rebuilds: transparent now, fading in after `delay`.
    static Tween fadeInRestored(DisplayObject& object, Seconds delay);
    /// For `.onStart(sound("CardPlaySound"))`.
    Callback<> sound(std::string name);

    void appendStep(std::chrono::milliseconds delay, std::function<void()> step) override;

    // Seats

    void enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) override;
    /// The player has left the seat.
    virtual void hideHand(const Position& position);
    virtual void setAvatarImg(const std::string& nick, const Bytes& picture);
    /// Records the flag and shows or hides the avatar's mark.
    virtual void setUserVip(const Position& position, bool isVip);
    /// During a game, shows the avatars at their waiting places for a moment.
    virtual void showPlayers();

    TableSeats& seats() const;
    bool hasSeat(const Position& position) const;
    /// Who sits there now; empty for nobody.
    std::string getNick(const Position& position) const;
    /// Who sits there, or sat there last.
    std::string getNickByPosition(const Position& position) const;
    /// Where the player sits, or sat last; empty for a stranger.
    Position getPosition(const std::string& nick) const;
    const std::map<Position, std::string>& getPlayersByPosition() const;
    bool getUserVip(const Position& position) const;
    bool isBoardFull() const;
    bool isPlayingWithBots() const;
    /// Null for a stranger.
    virtual Avatar* getAvatar(const std::string& nick) const;

    /// The names of the seat's avatar clip, of the markers that it goes to during a game, and of its VIP mark.
    virtual std::string getAvatarName(const Position& position) const { return "avatar_hide_" + position; }
    virtual std::string getBeganAvatarEnter(const Position& position) const { return "avatar_mini_" + position; }
    virtual std::string getBeganAvatarExit(const Position& position) const { return "avatar_hide_" + position + "2"; }
    virtual std::string getVipMark(const Position&) const { return "bottom_right"; }

    /// Slides the chairs in. A game with chairs calls it at set-up; until then they do not move or sound.
    void makeChairsAnimations();

    // Start

    void drawBotsButton() override;
    void hideBotsButton() override;
    /// Places the button that fills with bots or starts the game.
    virtual void addBotsButton(Clip& button);
    virtual void onBeginWithBots();
    void showLevelDialog(std::function<void(BotLevel)> onChosen) override;
    virtual void onSelectBotLevel(BotLevel level);
    virtual void beginConfirmation();
    virtual void beginDistribution();
    virtual void distribute(const Position& /*position*/, const std::string& /*piece*/) {}
    virtual void onSetOwner(const std::string& owner);
    bool isOwner() const { return owner_ == playerId; }
    /// A coin rises from the player's avatar.
    void onPay(const std::string& nick, int bet = 100);
    virtual Seconds onPayDelay() const { return 0.1s; }
    /// Takes away the logo, the waiting text and the buttons of the waiting table.
    void removeGameLogo();

    // Turns

    void setCurrentPlayer(const Position& position) override;
    /// The framework's share of a turn change, for a game that replaces `setCurrentPlayer`: the first as the server
    /// names the seat, the second when the seat may play.
    void announceTurn(const Position& position);
    void giveTurn(const Position& position);
    virtual void showPlayTime(int milliseconds);
    virtual void hidePlayTime();
    /// The steps of a turn change, for a game to extend or replace.
    virtual void currentPlayerStarted(const Position& position, Clip& light);
    virtual void onCurrentPlayerAnimEnd(const Position& position, bool forceShowLight);
    virtual void createOtherPlayersTimer();
    virtual void playLightTime();
    virtual void displayTimer(int milliseconds, Callback<> onRunOut);
    virtual Seconds getDefaultPlaytime() const { return 20s; }

    TurnLights& lights() const;
    bool isMyTurn() const { return myTurn; }
    const Position& getCurrentPlayerPosition() const { return currentPlayerPosition; }
    void toggleCurrentPlayerLights(bool shown);
    void removePlayerLight(const Position& position);
    void hideCurrentPlayerLight();
    /// The notice that the server is playing for the user is up.
    bool isAway() const;
    bool isGameEndedByTime() const { return gameEndedByTime_; }

    // End

    void endGame(const Value& gameInfo) override;
    /// Goes to this game's end-of-game screen, now or when it opens.
    virtual void setFinalScreenRankingData(const Value& ranking, const std::string& myPoints);
    /// Builds the end-of-game screen with logo, avatars and ranking, starts it and puts it over the table.
    GameFinalScreen& showFinalScreen(const MatchResult& result);
    bool isFinalScreenUp() const;
    /// The end-of-game screen has closed.
    virtual void onGameEnded();
    /// An end-of-hand panel has closed.
    virtual void onMatchEnded();
    void incrementPlayedGames();
    void iWon() override;
    void iLost() override {}

    // Offers, votes and bets

    virtual void onAskForDraw();
    virtual void onOfferAnulation();
    virtual void onCancelAnulation() {}
    TableVotes& votes() const;
    /// Opens or closes the ranked-pro panels.
    void onShowRankeadaProOptions(bool forceEnable = false);
    bool showingProInfo() const;

    // Messages and dialogs

    /// Shows a message key's text, or else the text itself, in the message strip.
    void errorMessage(const std::string& text) override;
    /// The same, after what is queued on `timeline`.
    void errorMessage(const std::string& text, Timeline& timeline);
    void userMessage(const std::string& nick, const std::string& text, const Position& position) override;
    virtual void anonymousMessage(const std::string& text);
    virtual void appendMsgOnChat(const std::string& nick, const std::string& text);
    virtual void adjustBaloonTextY(TextField& field);
    void openChat() override;
    void showMenu() override;
    void openBugReport() override;
    void sendTicket(const std::string& text, Reply onOk, Reply onError, DisplayObject* overlay = nullptr) override;

    /// A question, which closes itself before it calls back. It is ignored while another is up. Back answers it as
    /// `left` does.
    void showConfirmDialog(const std::string& question, Button left, Button right);
    void closeDialog();

    /// The busy icon, at a point of the stage (`event.position`), until the answer to a play arrives. An answer that
    /// comes at once shows none.
    void showLoadingIcon(Point stagePoint);
    void hideLoadingIcon();
    /// Also while it is about to show.
    bool isLoadingIconVisible() const;

    // Leaving

    void goBack() override;
    /// False when the window may close at once.
    bool askBeforeClosing();
    void onPlayerKicked(const Position& position, const std::string& messageKey);
    /// Closes the table for good: the game will not be resumed.
    void forceClose();
    /// Closed by `forceClose` or by the screen stack.
    bool isClosed() const override { return closed_ || tornDown_; }
    /// Sends "quit" and silences every callback of the table and of the clips in it. A game overrides it only for
    /// what it has put elsewhere.
    void deInit() override;

    using Screen::addLittleDots;
    void init() override;
    void reinit() override;
    bool isTable() const override { return true; }

protected:
    /// Adds the calls that every table answers; a game calls this and adds its own.
    void registerCalls(CallTable& calls) override;
    void createBottomBar() override {}
    void drawConfirmOverlay(const std::string& alertMsg, Button left, Button right) override;

    /// A new clip of the game's layout, which the template then completes.
    virtual std::shared_ptr<Clip> getGameScreen() = 0;
    virtual void createShared();
    /// Sets up the waiting table and the menu.
    virtual void initStuff();
    void drawModernMenu(bool drawChat = true);

    /// Shows the clip's scoreboard in the game's layout, with its logo, and slides it shut unless told not to.
    BuracoScoreboard& setUpScoreboard(bool closed = true);
    /// Practice on the device: from now on the table's calls go to the engine.
    void setLocalEngine(std::shared_ptr<LocalEngine> engine);
    virtual void notifyServerGameEnded();
    void registerGameStart(const std::string& seed, const std::string& myPlayerId, int seat, int tableNumber,
                           const std::string& room, const std::string& game);

    /// For the tables of the social network's lobby.
    void showFacebookStuff();
    /// Puts the invitation buttons of the waiting table back.
    void showFacebookButton();

private:
    struct Collaborators;

    bool isNextGameDue() const { return dealAnnounced_ && (!gameBegan || gameOver_); }
    void fitToStage();
    void showError(const std::string& text, Timeline* timeline);

    const std::unique_ptr<Collaborators> parts_;
    FeltColor feltColor_;
    Point tableInitScale_{1, 1};
    Value rankingData_;
    std::string myPoints_;
    std::string owner_;
    int tableNumber_ = 0;
    int gamesBegun_ = 0;
    bool dealAnnounced_ = false;
    bool gameOver_ = false;
    bool nextGameBegun_ = false;
    bool gameEndedByTime_ = false;
    bool closed_ = false;
    bool tornDown_ = false;
};

} // namespace kelmora
