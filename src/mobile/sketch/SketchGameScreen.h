#pragma once

#include "mobile/sketch/DrawingTools.h"
#include "mobile/sketch/GuessKeyboard.h"
#include "mobile/sketch/GuessLog.h"
#include "mobile/sketch/PlayerBoxes.h"
#include "mobile/sketch/WordPanels.h"

namespace kelmora::sketch {

/// The table of Sketch: one of up to eight players draws a word while the others guess. The server judges and times.
class SketchGameScreen : public GameScreen {
public:
    explicit SketchGameScreen(const TableSetup& setup);
    void setUp() override;
    void init() override;

    DrawBoard& drawArea() const { return obj<DrawBoard>("drawArea"); }

    std::string getAvatarName(const Position& seat) const override { return "avatar_box_" + seat + ".avatar"; }
    std::string getVipMark(const Position& seat) const override;
    void addBotsButton(Clip& button) override { gameScreen->addChild(button).setPosition(419, 370); }
    void showMenu() override {}

    void enterPlayer(const Position& seat, const std::string& nick, const std::string& avatar) override;
    void hideHand(const Position& seat) override;
    void setCurrentPlayer(const Position& seat) override;
    void userMessage(const std::string& nick, const std::string& text, const Position& seat) override;
    void appendMsgOnChat(const std::string& nick, const std::string& text) override;
    void anonymousMessage(const std::string& text) override { systemMessage(text, false); }

protected:
    std::shared_ptr<Clip> getGameScreen() override { return makeClip("SketchScreen"); }
    void registerCalls(CallTable& calls) override;

private:
    using Nicks = std::vector<std::string>;

    /// Their usual places would cover the board and the tools.
    void placeSharedWidgets();
    void sendBoardDimension();
    void replay(const Strokes& strokes, bool afresh);
    void systemMessage(const std::string& text, bool special);
    void askToReport();

    void takeTheBrush();
    void updateCurrentWord(const std::string& word);
    void nameWord();
    void beginMatch();
    void showAsWinner(const Position& seat);
    void updateScore(const Nicks& nicks, const std::vector<int>& points);
    void endMatch(const Nicks& nicks, const std::vector<int>& points, const std::string& word);
    void endGameSketch(const Nicks& nicks, const std::vector<int>& points);
    void clearTable(bool mayDraw);

    /// The tools for the one who draws, the keyboard for the others.
    void showControls();
    void moveBoard(bool big);
    void onBoardArrived();

    DrawingTools tools_{*this};
    GuessKeyboard keyboard_{*this};
    GuessLog log_{*this};
    PlayerBoxes boxes_{*this};
    WordPanels word_{*this};
    DelayedCall autoMaximize_;
    /// The player has yet to read it.
    std::string wordToName_;
    /// Everybody may draw while the table waits.
    bool isMyTurnSketch_ = true;
    bool maximized_ = false;
};

} // namespace kelmora::sketch
