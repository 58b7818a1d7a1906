/*
 * Keeps each seat's coins and shows them in panels that slide in over a dark veil, together with a
 * slider for the user's raise. The calls registered here fill stakes_, minBet_ and maxBet_ whether
 * or not the panel is open, and open() draws from them. From the slider a bet runs through
 * BetRange and choose() into chosen_; propose() first asks canRaiseBet and sends
 * endFriendlyPropose only after a yes. One raise per turn is kept by alreadyBet_, which
 * onUsersTurn() clears.
 */
#include "mobile/graphics/table/BetPanel.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/component/Avatar.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/graphics/table/BuracoScoreboard.h"
#include "mobile/graphics/table/TableSeats.h"
#include "mobile/graphics/table/TableVotes.h"
#include "mobile/utils/CollectionUtils.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/display/Box.h"
#include "platform/display/Stage.h"

namespace kelmora {

namespace {

constexpr Seconds SLIDE = 0.5s;
constexpr Point KNOB_START{94, 28};
constexpr double SLIDER_IN = 530;
constexpr double SLIDER_OUT = 877;
/// How often the chip is explained to a player who does not use it.
constexpr int TUTORIAL_TIMES = 3;

struct InfoPath {
    Point out;
    Point in;
};

// South rests at y 307 instead of 417 once the game has begun, which leaves room for the slider at
// y 530; before that there is no slider. A seat may go by its compass name or by a letter, and an
// unknown one gets no panel.
std::optional<InfoPath> infoPath(const std::string& position, bool gameBegan) {
    if (position == "SOUTH" || position == "A")
        return InfoPath{{445, 654}, {445, gameBegan ? 307.0 : 417.0}};
    if (position == "NORTH" || position == "C")
        return InfoPath{{445, -226}, {445, 16}};
    if (position == "EAST" || position == "D")
        return InfoPath{{1137, 206}, {887, 206}};
    if (position == "WEST" || position == "B")
        return InfoPath{{-283, 206}, {16, 206}};
    return std::nullopt;
}

std::string tutorialKey() {
    return "showTutorialCount" + QXMEUser::currentAlias();
}

} // namespace

void BetPanel::registerCalls(CallTable& calls) {
    calls.add("updateBetConfig", this, &BetPanel::updateBetConfig);
    calls.add("showInitialBetDialog", this, &BetPanel::acceptInitialBet);
    calls.add("setPlayerCash", this, &BetPanel::setPlayerCash, 0);
    calls.add("onBet", this, &BetPanel::onBet);
}

void BetPanel::updateBetConfig(int minBet, int maxBet) {
    minBet_ = minBet;
    maxBet_ = maxBet;
}

void BetPanel::acceptInitialBet(int minBet, int maxBet) {
    updateBetConfig(minBet, maxBet);
    table_.propagateMethod("onAcceptPingo");
    if (table_.votes().hasSeenRaise())
        for (const auto& [nick, position] : table_.seats().players())
            table_.onPay(nick);
}

void BetPanel::setPlayerCash(const Position& position, int inGame, int outGame, int bet) {
    if (!table_.hasSeat(position))
        return;
    stakes_[position] = {inGame, outGame, bet};
    refresh(position);
}

// Adds to the bet but replaces the coins in play with the total given: a bet of 10 with `added` 5
// becomes 15. The sum is made in double, where two ints can't overflow. A seat without a stake
// gets none here, yet its payment is still passed on.
void BetPanel::onBet(const Position& position, int added, int inGame) {
    if (const auto stake = stakes_.find(position); stake != stakes_.end()) {
        stake->second.bet = Value(static_cast<double>(stake->second.bet) + added).toInt();
        stake->second.inGame = inGame;
        refresh(position);
    }
    table_.onPay(table_.getNick(position), added);
}

void BetPanel::showPayment(const std::string& nick, int bet) {
    after(table_.onPayDelay(), own([this, nick, bet] {
              // Looked up after the delay, since the player may have gone by then.
              const Avatar* avatar = table_.getAvatar(nick);
              if (!avatar)
                  return;
              Clip& coin = table_.guiLayer->addChild(makeClip("TableCoin"));
              coin.setName("tableCoin");
              coin.setTouchable(false);
              coin.text("value").setText(QXStringUtils::formatInt(bet));
              const double x = avatar->x() - avatar->width() / 2 + 10;
              // North's coin starts level with the avatar, the others two coin heights above it.
              // The clamp below keeps the whole coin within the stage's width.
              const double lift = table_.getPosition(nick) == "NORTH" ? 0 : 2 * coin.height();
              coin.setPosition(std::clamp(x, 0.0, Layout::WIDE_SIDE - coin.width()), avatar->y() - lift);
              tween(coin, 2.2s).y(coin.y() - 100).alpha(0).onEnd(coin.own([&coin] { coin.removeFromParent(); }));
          }));
}

void BetPanel::enable() {
    // Opening again puts the amount back to minBet_, so a slider that already works is left alone
    // with what the user has chosen on it.
    if (open_ && !(slider_ && slider_->currentLabel() == "enabled"))
        open(true);
}

void BetPanel::onUsersTurn() {
    alreadyBet_ = false;
    enable();
}

// While the stored count is 0, 1 or 2, the user's turn shows the tutorial and raises the count;
// from 3 on the chip just plays its animation. propose() stores 3 at once, so a user who has
// raised isn't taught again.
void BetPanel::animateChip() {
    if (table_.roomType != "RANKEADAPRO" || !table_.scoreboard)
        return;
    Register& store = Register::getInstance();
    const int timesShown = store.getValue(tutorialKey()).toInt();
    if (!table_.myTurn) {
        table_.scoreboard->child("pro_ficha").gotoAndStop(1);
    } else if (timesShown < TUTORIAL_TIMES) {
        table_.scoreboard->showProTutorial();
        store.saveValue(tutorialKey(), timesShown + 1);
    } else {
        table_.scoreboard->child("pro_ficha").gotoAndPlay(2);
    }
}

void BetPanel::toggle(bool forceEnable) {
    open_ ? close() : open(forceEnable);
}

// Also runs on an open panel, to switch the slider from waiting to enabled. Infos and slider are
// made once and reused; the infos start again from outside.
void BetPanel::open(bool forceEnable) {
    open_ = true;
    if (!veil_) {
        veil_ = make<Box>(Rect{0, 0, Layout::WIDE_SIDE, Layout::SHORT_SIDE}, 0, 1);
        veil_->setName("blackOverlay");
        veil_->setAlpha(0);
        veil_->onPress(own(&BetPanel::close));
    }
    tween(table_.guiLayer->addChildAt(veil_, 0), SLIDE).alpha(0.7);

    for (const Position& position : table_.directions) {
        const auto path = infoPath(position, table_.gameBegan);
        if (!path)
            continue;
        // Only seats with a path get an entry, and close() relies on this when it dereferences
        // infoPath().
        auto& info = infos_[position];
        if (!info) {
            info = makeClip("RankeadaProPlayerInfo");
            info->setName("proInfo_" + position);
            info->onPress(own(&BetPanel::close));
        }
        table_.guiLayer->addChild(info).setPosition(path->out);
        refresh(position);
        tween(*info, SLIDE).to(path->in);
    }

    if (!slider_ && table_.gameBegan)
        makeSlider();
    if (!slider_)
        return;
    const bool enabled = forceEnable || table_.isMyTurn();
    slider_->gotoAndStop(enabled ? "enabled" : "waiting");
    slider_->child("controls").setTouchable(enabled);
    slider_->child("controls").setAlpha(enabled ? 1 : 0.4);
    if (enabled)
        slider_->child("betButton").onPress(own(&BetPanel::propose));
    else
        slider_->text("waitYourTurn").setText(tr("waitYourTurnToBet"));
    choose(minBet_, 0);
    tween(table_.guiLayer->addChild(slider_), SLIDE).y(SLIDER_IN);
}

void BetPanel::close() {
    if (!std::exchange(open_, false))
        return;
    for (const auto& [position, info] : infos_)
        tween(*info, SLIDE).to(infoPath(position, table_.gameBegan)->out);
    if (slider_)
        tween(*slider_, SLIDE).y(SLIDER_OUT);
    dismiss(veil_);
}

// Without an info the stake just waits in stakes_, since open() refreshes each info it shows. The
// info stays hidden while the seat has no nick or no stake.
void BetPanel::refresh(const Position& position) {
    const auto info = CollectionUtils::valueOr(infos_, position);
    if (!info)
        return;
    const std::string nick = table_.getNick(position);
    info->setVisible(!nick.empty() && stakes_.contains(position));
    const Stake stake = CollectionUtils::valueOr(stakes_, position);
    info->text("nome").setText(nick);
    for (const auto& [field, coins] :
         {std::pair{"aposta", stake.bet}, {"mesa", stake.inGame}, {"saldo", stake.outGame}})
        info->text(field).setText("V$ " + std::to_string(coins));
}

void BetPanel::makeSlider() {
    slider_ = makeClip("RankeadaProBetSlider");
    slider_->setName("betSlider");
    slider_->setY(SLIDER_OUT);
    slider_->child("controls.plusButton").onPress(own([this] { step(range().stepUp(chosen_)); }));
    slider_->child("controls.minusButton").onPress(own([this] { step(range().stepDown(chosen_)); }));
    slider_->child("controls.moeda").onPress(own(&BetPanel::grabKnob));
}

BetRange BetPanel::range() const {
    return {minBet_, maxBet_, CollectionUtils::valueOr(stakes_, table_.myPlayerPos).inGame};
}

// Takes the bet and the knob's offset as they are, so callers must pass a matching pair, and
// slider_ must exist. An offset of 299 fills the bar, as 299 / 299 is 1.
void BetPanel::choose(int bet, int knobOffset) {
    chosen_ = bet;
    slider_->text("betValue").setText(bet);
    slider_->child("controls.moeda").setX(KNOB_START.x + knobOffset);
    slider_->child("controls.bar").setScaleX(static_cast<double>(knobOffset) / BetRange::TRAVEL);
}

void BetPanel::grabKnob() {
    Clip& knob = slider_->child("controls.moeda");
    // A rectangle without height keeps the knob on its line, from x 94 to 393. Callbacks of an
    // earlier drag go before new ones are added, or a move would be handled twice.
    knob.startDrag(Rect{KNOB_START.x, KNOB_START.y, BetRange::TRAVEL, 0});
    drag_.cancelCallbacks();
    Layout::stage().on(Pointer::Move, drag_.own([this, &knob] {
        const int offset = static_cast<int>(knob.x() - KNOB_START.x);
        choose(range().betAt(offset), offset);
    }));
    Layout::stage().on(Pointer::Release, drag_.own([this] { drag_.cancelCallbacks(); }), Phase::Capture);
}

void BetPanel::propose(PointerEvent& press) {
    if (!table_.isMyTurn())
        return;
    close();
    // Set before the server answers, so a second press meanwhile gets the error. Only a failed
    // request clears it early; a refusal uses up the turn's raise.
    if (std::exchange(alreadyBet_, true))
        return table_.errorMessage("youAlreadyBet");
    table_.showLoadingIcon(press.position);
    // The amount that the server allowed is the one proposed, and never 0, which would propose an annulment.
    table_.propagateMethod("canRaiseBet", {chosen_}, own([this, bet = chosen_](const Value& allowed) {
                               table_.hideLoadingIcon();
                               if (allowed.toBool() && bet > 0)
                                   table_.propagateMethod("endFriendlyPropose", {bet});
                           }),
                           plainError(table_, own([this] {
                                          table_.hideLoadingIcon();
                                          alreadyBet_ = false;
                                      })));
    Register::getInstance().saveValue(tutorialKey(), TUTORIAL_TIMES);
}

} // namespace kelmora
