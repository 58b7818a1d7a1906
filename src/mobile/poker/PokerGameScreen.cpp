/*
 * Sets up the poker table's screen and routes calls, by name, to the collaborators that hold the
 * cards, the pot, the action bar, the betting round and the showdown. setUp runs the base's
 * set-up, creates the collaborators and then dresses the table by its type and game. The
 * registered handlers keep pointers and references into Parts, so poker_ must be filled before
 * registerCalls runs, and Parts has to stay put while the call table is in use. Overrides such as
 * hideHand join the base's work to that of the collaborators, in an order that matters.
 */
#include "mobile/poker/PokerGameScreen.h"

#include "mobile/game/GameType.h"
#include "mobile/poker/BettingRound.h"
#include "mobile/poker/Showdown.h"

namespace kelmora::poker {

namespace {

/// From the middle of the felt to the corner of the start button.
constexpr Point START_BUTTON{-154, -10};

// The felt is a frame name that serves both the table clip and the total_pot clip, so both need a
// frame for it.
struct TableColors {
    const char* felt;
    Color totalPot;
};

/// The higher levels of the ranked-pro lounge have felts of their own.
TableColors colorsOf(const Value& extraArgs) {
    // The type is the third extra value, so a list of one or two leaves it empty and the table
    // falls through to green.
    const bool given = extraArgs.isList() && extraArgs.asList().size() > 2;
    const std::string type = given ? extraArgs.asList()[2].to<std::string>() : "";
    if (type == "ABONADOS_2" || type == "ABONADOS_2SL")
        return {"blue", 0x0093FF};
    if (type == "ABONADOS_3")
        return {"red", 0xC2180C};
    if (type == "ABONADOS_4")
        return {"black", 0xC6C6C6};
    return {"green", 0x009900};
}

} // namespace

// Members are initialised in the order of their declaration, and each takes references to ones
// above it: the bar needs seats, cards and pot, and the round needs the bar too. A new part
// belongs below whatever it refers to.
struct PokerGameScreen::Parts {
    GameScreen& table;
    PokerSeats seats{table};
    DealerMarks marks{table};
    PokerCards cards{table, marks};
    PokerPot pot{table};
    ActionBar bar{table, seats, cards, pot};
    BettingRound round{table, seats, cards, pot, bar};
    Showdown showdown{table, seats, cards, pot, bar};
};

// The collaborators are not made here but in setUp, because they look up clips of the screen.
PokerGameScreen::PokerGameScreen(const TableSetup& setup) : GameScreen(setup) {
    directions = allSeats();
    myPlayerPos = OWN_SEAT;
    traits.playerColorsFelt = false;
    if (gameType == GameType::POKERTEXAS)
        traits.logoWidth = 200;
}

// Defined here because unique_ptr can destroy Parts only where the struct is complete, which the
// header's forward declaration is not.
PokerGameScreen::~PokerGameScreen() = default;

void PokerGameScreen::setUp() {
    GameScreen::setUp();
    // Follows the base's set-up, since PokerPot's constructor already moves the pot clips of a
    // five-card draw table.
    poker_.reset(new Parts{*this});
    initScreen();
}

void PokerGameScreen::initScreen() {
    const TableColors colors = colorsOf(extraArgs);
    obj("table").gotoAndStop(colors.felt);
    obj("total_pot").gotoAndStop(colors.felt);
    obj<TextField>("total_pot.texto").setColor(colors.totalPot);
    obj("table_decoration").gotoAndStop(gameType == GameType::POKERTEXAS ? "texas" : "draw");
    // The same press opens and closes the dialog, by inverting its present visibility.
    obj("risco").onPress(own([this] { obj("risco.dialog").setVisible(!obj("risco.dialog").visible()); }));
}

bool PokerGameScreen::hasClassAvailableForInvocation(const std::string& className) const {
    return className == "PokerScreenUserInterface";
}

void PokerGameScreen::registerCalls(CallTable& calls) {
    GameScreen::registerCalls(calls);
    registerDealCalls(calls);
    registerBettingCalls(calls);

    Showdown& end = poker_->showdown;
    calls.add("beginDistribution2", &end, &Showdown::beginHand);
    // The handler drops the int and regroups the rest, as Showdown takes the winners ahead of the
    // nick and the lastWinner flag.
    calls.add(
        "showdown",
        [&end](const std::string& nick, int, const Map& cards, const Map& types, const CardIds& hand,
               const CardIds& kickers, bool lastWinner, const Positions& winners) {
            end.showdown({cards, types, hand, kickers, winners, nick, lastWinner});
        },
        Value());
    // Passes neither a nick nor a lastWinner flag, unlike the call above.
    calls.add(
        "endMatch",
        [&end](int, const Map& cards, const Map& types, const CardIds& hand, const CardIds& kickers,
               const Positions& winners) {
            end.endMatch({cards, types, hand, kickers, winners});
        },
        Value());
    calls.add("showHandsOrder", &end, &Showdown::showHandsOrder);
    calls.add("updateRisco", this, &PokerGameScreen::updateRisco);
}

void PokerGameScreen::registerDealCalls(CallTable& calls) {
    Parts& parts = *poker_;
    // The bar gets its maximum bet at once with the marks' new places; the classic variant below
    // names a dealer but no blinds.
    calls.add("setDealer", [&parts](const Position& dealer, const Position& small, const Position& big, int maxBet) {
        parts.bar.maxBet = maxBet;
        parts.marks.move(dealer, small, big);
    });
    calls.add("setDealerClassic", [&parts](const Position& dealer, int maxBet) {
        parts.bar.maxBet = maxBet;
        parts.marks.move(dealer);
    });

    // Makes the handler for either game. The inner lambda copies texas, because the parameter is
    // gone by the time a call arrives.
    const auto deal = [&parts](bool texas) {
        return [&parts, texas](const Positions& seats, const CardIds& ownIds, bool refresh) {
            parts.cards.deal(seats, ownIds, texas, refresh);
        };
    };
    calls.add("distributePokerTexas", deal(true), false);
    calls.add("distributePokerClassic", deal(false), false);
    calls.ignore({"distributePoker"});
    calls.add("distributeCommunityCard", &parts.round, &BettingRound::distributeCommunityCard, false);
    calls.add("changeCards",
              [&parts](const Position& seat, const Value&, int count) { parts.round.changeCards(seat, count); });
    calls.add("changeCards2", &parts.cards, &PokerCards::replaceDiscards, Value());
    calls.add("showCardsHand", &parts.cards, &PokerCards::showCardsHand);
    // A card has no wire form to answer with.
    calls.ignore({"getCard"});

    // Redisplays hands without any card ids of the user's own, and takes the game from the table
    // since the call doesn't state it.
    calls.add("refreshHands", [this](const Positions& seats) {
        poker_->cards.deal(seats, {}, gameType == GameType::POKERTEXAS, true);
    });
    calls.add("refreshPlayerBet", &parts.pot, &PokerPot::refreshPlayerBet);
    calls.add("endRefresh", &parts.round, &BettingRound::endRefresh);
}

void PokerGameScreen::registerBettingCalls(CallTable& calls) {
    Parts& parts = *poker_;
    calls.add("updatePlayerCash", &parts.seats, &PokerSeats::updatePlayerCash);
    calls.add("showPokerPlayTime", &parts.seats, &PokerSeats::showPokerPlayTime);
    calls.add("updatePotCash", &parts.pot, &PokerPot::updatePotCash, false);
    calls.add("updateTotalPot", &parts.pot, &PokerPot::updateTotalPot);
    calls.add("updatePot", &parts.pot, &PokerPot::updatePot, false);

    // The order is that of RaiseRange's fields: the call, the step, the cap.
    calls.add("setBetRange", [&parts](int call, int step, int cap) { parts.bar.slider.setRange({call, step, cap}); });
    calls.add("enableBottomBar", &parts.bar, &ActionBar::enableBottomBar);
    calls.add("updateBetButtons", &parts.bar, &ActionBar::updateBetButtons);

    calls.add("playerBet", &parts.round, &BettingRound::playerBet);
    calls.add("playersPingo", &parts.round, &BettingRound::playersPingo);
    calls.add("run", &parts.round, &BettingRound::run);
    calls.add("check", &parts.round, &BettingRound::check);
    calls.add("setPlayerInterfaceChange", &parts.round, &BettingRound::setPlayerInterfaceChange, false);
}

// The base's entry is handed to PokerSeats as a callback instead of being run here. It captures by
// value, so it owns its strings and may outlive the arguments. Whether the player is in the hand
// is settled now, from the cards dealt so far. Seats that the table lacks are ignored.
void PokerGameScreen::enterPlayer(const Position& position, const std::string& nick, const std::string& avatar) {
    if (hasSeat(position))
        poker_->seats.enter(position, nick, !poker_->cards.sitsOut(position),
                            [=, this] { GameScreen::enterPlayer(position, nick, avatar); });
}

void PokerGameScreen::hideHand(const Position& position) {
    if (!hasSeat(position))
        return;
    // Read before the base clears the hand, so that the answer describes the seat as it was.
    const bool wasTaken = !getNick(position).empty();
    GameScreen::hideHand(position);
    poker_->seats.leave(position);
    poker_->cards.removeHand(position);
    // Asked after the seat has been left, so that this player no longer counts. Hiding a seat that
    // was empty already can't declare a win a second time.
    if (wasTaken && poker_->seats.allOthersGone())
        iWon();
}

// Compares strings, which works because seats are single letters: "C" gives bottom_left, while "A"
// and "F" give bottom_right.
std::string PokerGameScreen::getVipMark(const Position& position) const {
    // The corner away from the plate.
    return position >= "B" && position <= "E" ? "bottom_left" : "bottom_right";
}

void PokerGameScreen::drawBotsButton() {
    showLevelDialog([this](BotLevel level) { onSelectBotLevel(level); });
}

// With the table at (400, 200) the button lands at (246, 190).
void PokerGameScreen::addBotsButton(Clip& button) {
    gameScreen->addChild(button).setPosition(obj("table").position() + START_BUTTON);
}

void PokerGameScreen::setCurrentPlayer(const Position& position) {
    poker_->round.setCurrentPlayer(position);
}

// removeNoCash goes first, ahead of the base's own end of the match.
void PokerGameScreen::onMatchEnded() {
    propagateMethod("removeNoCash");
    GameScreen::onMatchEnded();
}

// A single line sits 7 lower than a longer text, which needs the room above.
void PokerGameScreen::adjustBaloonTextY(TextField& field) {
    field.setY(field.numLines() > 1 ? 2.85 : 9.85);
}

void PokerGameScreen::updateRisco(int index) {
    Clip& badge = obj("risco");
    // The index counts from 0 and frames from 1. If escala has five frames, an index of 7 is cut
    // to 4 and gives frame 5, and -1 gives frame 1. The clamp needs escala to have at least one
    // frame.
    const int frame = std::clamp(index, 0, badge.child("escala").totalFrames() - 1) + 1;
    for (const char* part : {"smile", "escala", "dialog", "dialog.smile"})
        badge.child(part).gotoAndStop(frame);
    // Comes after the frame changes, so that it works on the texts of the chosen frame.
    Translation::translateTexts(badge);
    badge.show();
}

} // namespace kelmora::poker
