/*
 * Puts together the screen of a bingo lounge. setUp creates the parts, most of which are given
 * this table and reach each other through its public members, and registerCalls passes the
 * server's calls on to them. In the other direction, report forwards calls to the server unless a
 * tutorial is present. Sound is suspended and resumed along with the screen.
 */
#include "mobile/bingo/BingoGameScreen.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardPlay.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/CardShop.h"
#include "mobile/bingo/ChatPanel.h"
#include "mobile/bingo/GiftBar.h"
#include "mobile/bingo/PowerUps.h"
#include "mobile/bingo/RoundFlow.h"
#include "mobile/bingo/Tutorial.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/sound/SoundMananger.h"

namespace kelmora::bingo {
namespace {

constexpr Seconds FIRST_COIN_CHECK = 5.5s;
constexpr Seconds DEMO_START = 3.12s;
constexpr Seconds DEMO_SLIDE = 1s;

// Each slide sets the timer for the next. Frames count from 1, so with four of them frame 3 leads
// to 3 % 4 + 1 = 4, and frame 4 back to 1.
void showNextSlide(Clip& demo) {
    after(DEMO_SLIDE, demo.own([&demo] {
        demo.gotoAndStop(demo.currentFrame() % demo.totalFrames() + 1);
        showNextSlide(demo);
    }));
}

} // namespace

BingoGameScreen::BingoGameScreen(const TableSetup& setup) : GameScreen(setup) {
    directions.clear();
    traits.playerColorsFelt = false;
}

// Defined here because the header only declares the parts' classes, and a unique_ptr needs the
// complete type to delete its object.
BingoGameScreen::~BingoGameScreen() = default;

void BingoGameScreen::setUp() {
    // A player sits in one lounge at a time.
    if (auto* earlier = activeAs<BingoGameScreen>())
        earlier->close();
    GameScreen::setUp();
    SoundMananger::stopLoop();

    sounds = std::make_unique<BingoSounds>();
    chatPanel = std::make_unique<ChatPanel>(*this);
    balls = std::make_unique<BallCaller>(*this);
    cards = std::make_unique<CardRack>(*this);
    cardPlay = std::make_unique<CardPlay>(*this);
    giftBar = std::make_unique<GiftBar>(*this);
    powerUps = std::make_unique<PowerUps>(*this);
    shop = std::make_unique<CardShop>(*this);
    round = std::make_unique<RoundFlow>(*this);
    setUpDemo();

    // The tutorial comes last, when the parts it can reach through the table exist. In normal play
    // the shop checks the player's cash after a delay instead.
    if (openingFlag(0))
        after(FIRST_COIN_CHECK, own(shop.get(), &CardShop::checkCash));
    else
        tutorial = std::make_unique<Tutorial>(*this, openingFlag(1));
}

// Absent or too few arguments count as false, so a screen opened without them starts the tutorial.
bool BingoGameScreen::openingFlag(std::size_t index) const {
    return extraArgs.isList() && index < extraArgs.size() && extraArgs.at(index).toBool();
}

void BingoGameScreen::initStuff() {
    drawModernMenu(false);
    errorMsg = ref(obj("errorMessage"));
    errorMsg->setTouchable(false);
    guiLayer->addChild(errorMsg);
}

void BingoGameScreen::setUpDemo() {
    Clip& overlay = guiLayer->addChild(obj("bingoDemoOverlay"));
    overlay.onTap(own(&overlay, &DisplayObject::hide));
    obj("bingoDemoClickHit").onTap(own(&overlay, &DisplayObject::show));
    after(DEMO_START, own([this] { showNextSlide(obj("bingoDemo")); }));
}

void BingoGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    // Needs the parts from setUp: round is dereferenced here, and the address of balls is taken
    // for later calls.
    round->registerCalls(calls);
    calls.add("numberCalled", balls.get(), &BallCaller::numberCalled);
    calls.add("chat", [this](const std::vector<std::string>& line) { chatPanel->addLine(line.at(0), line.at(1)); });
    calls.add("bingoServerOffline", [this] { close(); });
}

// During the tutorial the reply is dropped along with the call, so a caller must not depend on
// being answered.
void BingoGameScreen::report(const std::string& method, const Args& args, Reply reply) {
    if (!tutorial)
        propagateMethod(method, args, std::move(reply));
}

void BingoGameScreen::registerRound(int bingoGameId) {
    if (const auto user = QXMEUser::getInstance())
        registerGameStart(std::to_string(bingoGameId), user->id, 0, 0, roomType, gameType);
}

void BingoGameScreen::openGameSettings() {
    auto& dialog = guiLayer->add<ConfigBingoGameScreen>();
    // goBack finds the dialog by this name.
    dialog.setName("voiceSettings");
    dialog.saved.connect(own(sounds.get(), &BingoSounds::saveVocSound));
}

// Closes one thing at a time: the settings dialog first, then the demo, and only with neither open
// does the base class handle the step back.
void BingoGameScreen::goBack() {
    if (auto* dialog = guiLayer->find("voiceSettings"))
        dialog->removeFromParent();
    else if (Clip& demo = obj("bingoDemoOverlay"); demo.visible())
        demo.hide();
    else
        GameScreen::goBack();
}

void BingoGameScreen::onHandleActivate() {
    // Time left means that the round has not begun, which is when the lobby music belongs. The
    // tutorial gets no answer and so no music from here.
    report("getTimeLeftToStart", {}, own([this](const Value& milliseconds) {
               if (milliseconds.toInt() > 0)
                   sounds->playLobbyMusic();
           }));
    sounds->resume();
    GameScreen::onHandleActivate();
}

void BingoGameScreen::onHandleDeactivate() {
    sounds->suspend();
    GameScreen::onHandleDeactivate();
}

void BingoGameScreen::notifyServerGameEnded() {
    if (!tutorial)
        GameScreen::notifyServerGameEnded();
}

void BingoGameScreen::deInit() {
    sounds->suspend();
    GameScreen::deInit();
}

} // namespace kelmora::bingo
