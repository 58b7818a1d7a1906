/*
 * Manages the bar of power-ups from the moment one is won until the server hears that it is spent.
 * hold() creates a token at the front of held_, arrange() slides the tokens to their slots, and a
 * tap goes to powerUpClicked(). Joker and time then run through use(); choose and change wait in
 * armed_ until spendArmed() takes them. The gift id travels with the token, because the server is
 * told by id what was used. Highlights have a clock of their own, outlasting the token that
 * started them.
 */
#include "mobile/bingo/PowerUps.h"

#include "mobile/bingo/BallCaller.h"
#include "mobile/bingo/BingoSounds.h"
#include "mobile/bingo/CardPlay.h"
#include "mobile/bingo/CardRack.h"
#include "mobile/bingo/Tutorial.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/utils/Register.h"

namespace kelmora::bingo {
namespace {

constexpr int SLOTS = 4;
constexpr Seconds SLIDE = 0.3s;
constexpr Seconds USE_TIME = 1s;
constexpr Seconds HINT_TIME = 12s;
constexpr Seconds HINT_FADE = 1.3s;

struct Names {
    /// On the wire, and of its symbol.
    const char* kind;
    /// The setting that says that the player has used one.
    const char* usedKey;
};

// In the order of PowerUp: namesOf() uses the kind as an index and powerUpNamed() turns the index
// back into a kind.
constexpr Names NAMES[] = {{"BINGO_PU_JOKER", "jokerInfo"},
                           {"BINGO_PU_TIME", "timeInfo"},
                           {"BINGO_PU_CHOOSE", "chooseInfo"},
                           {"BINGO_PU_CHANGE", "changeInfo"}};

const Names& namesOf(PowerUp kind) {
    return NAMES[static_cast<int>(kind)];
}

std::optional<PowerUp> powerUpNamed(const std::string& name) {
    const auto found = std::ranges::find(NAMES, name, &Names::kind);
    return found == std::end(NAMES) ? std::nullopt : std::optional(static_cast<PowerUp>(found - NAMES));
}

void noteUsed(PowerUp kind) {
    Register::getInstance().setValue(namesOf(kind).usedKey, true);
}

} // namespace

class PowerUps::Token : public Clip {
public:
    explicit Token(PowerUp which) : Clip(namesOf(which).kind), kind(which) { setName(symbolName()); }

    const PowerUp kind;
    // Stays 0 until the server answers "saveGift" or a caller sets the id it already has.
    int giftId = 0;
    /// Used, and only waiting for its animation to end.
    bool spent = false;
};

PowerUps::PowerUps(BingoGameScreen& table) : BingoPart(table), info_(table.obj("powerUpInfo")) {
    info_.child("closeInfo").onTap(own([this] {
        info_.hide();
        if (game_.tutorial)
            game_.tutorial->nextBingoTutorial();
    }));
}

// The bar

Clip& PowerUps::slot(int number) const {
    return table_.obj("pu_ref_" + std::to_string(number));
}

// The token starts at slot 0, outside the four places, and moves only when the caller runs
// arrange().
std::shared_ptr<PowerUps::Token> PowerUps::hold(PowerUp kind) {
    const auto token = make<Token>(kind);
    token->onTap(token->own([this, &tapped = *token] { powerUpClicked(tapped); }));
    table_.obj("powerUpBar").addChild(token).setPosition(slot(0).position());
    held_.insert(held_.begin(), token);
    return token;
}

// The newest goes to slot 1. If the server has kept five, the last two share slot 4.
void PowerUps::arrange() {
    int number = 0;
    for (const auto& token : held_)
        tween(*token, SLIDE).x(slot(std::min(++number, SLOTS)).x());
}

void PowerUps::newPowerUp() {
    const auto user = QXMEUser::getInstance();
    table_.propagateMethod("newPowerUp", {user ? user->id : ""}, own([this](const Value& name) {
                               if (const auto kind = game_.tutorial ? PowerUp::Choose : powerUpNamed(name.toString()))
                                   insertNewPowerUp(*kind);
                           }));
}

// The fifth token pushes out the oldest, which leaves held_ before arrange() deals the slots. It
// is disarmed if need be, and marked spent so that a tap while it slides away does nothing. If it
// was spent already, use() has reported it, so it is not reported twice.
void PowerUps::insertNewPowerUp(PowerUp kind) {
    const auto token = hold(kind);
    game_.report("saveGift", {namesOf(kind).kind},
                 token->own([&saved = *token](const Value& id) { saved.giftId = id.toInt(); }));
    if (held_.size() > SLOTS) {
        const auto oldest = held_.back();
        held_.pop_back();
        if (oldest == armed_)
            arm(nullptr);
        if (!std::exchange(oldest->spent, true))
            updateGift(oldest->giftId);
        table_.animTimeline.append(tween(*oldest, SLIDE).y(slot(SLOTS + 1).y()).alpha(0))
            .onEnd(oldest->own(&DisplayObject::removeFromParent));
    }
    arrange();
}

// Pairs names with ids up to the shorter list and skips unknown names. As hold() inserts at the
// front, input that runs oldest first ends up newest first.
void PowerUps::showGiftLoaded(const std::vector<std::string>& names, const std::vector<int>& ids) {
    for (std::size_t i = 0; i < std::min(names.size(), ids.size()); ++i)
        if (const auto kind = powerUpNamed(names[i]))
            hold(*kind)->giftId = ids[i];
    arrange();
}

void PowerUps::giveBack(PowerUp kind, int giftId) {
    hold(kind)->giftId = giftId;
    arrange();
}

void PowerUps::remove(Token& token) {
    token.removeFromParent();
    std::erase(held_, ref(token));
    arrange();
}

// held_ is emptied before the tokens go, and cancelling their callbacks keeps a running use()
// animation from removing its token later.
void PowerUps::reset() {
    arm(nullptr);
    for (const auto& token : std::exchange(held_, {})) {
        token->cancelCallbacks();
        token->removeFromParent();
    }
    disableTimerGift();
}

// Using them

void PowerUps::powerUpClicked(Token& token) {
    if (token.spent)
        return;
    game_.sounds->playSound(Cue::UsePU);
    // explain() precedes use(), which records the kind as used and would so suppress the
    // explanation.
    if (token.kind == PowerUp::Joker || token.kind == PowerUp::Time) {
        explain(token.kind);
        return use(token);
    }
    // arm() hides the info panel, so explain() has to follow it. Tapping any token of the armed
    // kind disarms; tapping another kind switches to it.
    arm(isArmed(token.kind) ? nullptr : ref(token));
    if (armed_)
        explain(token.kind);
    if (game_.tutorial && token.kind == PowerUp::Choose)
        game_.tutorial->onChooseTapped();
}

// Outside the tutorial, a kind the player has used before needs no explanation. explained_ is not
// cleared by reset(), so a kind is explained at most once for each PowerUps object.
void PowerUps::explain(PowerUp kind) {
    const bool known = !game_.tutorial && !Register::getInstance().getValue(namesOf(kind).usedKey).isNull();
    if (known || !explained_.insert(kind).second)
        return;
    info_.gotoAndStop(static_cast<int>(kind) + 1);
    info_.show();
}

bool PowerUps::isArmed(PowerUp kind) const {
    return armed_ && armed_->kind == kind;
}

void PowerUps::arm(std::shared_ptr<Token> token) {
    if (armed_)
        armed_->gotoAndStop("idle");
    armed_ = std::move(token);
    info_.hide();
    if (armed_) {
        armed_->gotoAndStop("active");
        pop(*armed_, 1.25);
    }
}

// Something must be armed. The local pointer keeps the token alive after armed_ and held_ have let
// go of it, as its id is still needed.
int PowerUps::spendArmed() {
    const auto token = armed_;
    arm(nullptr);
    noteUsed(token->kind);
    remove(*token);
    return token->giftId;
}

// A second token of the same kind is refused while the first plays its one-second animation, and
// stays in the bar unspent.
void PowerUps::use(Token& token) {
    if (std::ranges::any_of(held_, [&](const auto& other) { return other->kind == token.kind && other->spent; }))
        return;
    token.spent = true;
    token.gotoAndStop("active");
    tween(token, USE_TIME).scale(1.3).alpha(0).ease(Ease::QuadIn).onEnd(token.own([this, &token] { remove(token); }));
    game_.cards->unlockCells();
    if (token.kind == PowerUp::Joker) {
        game_.sounds->playSound(Cue::UseJokerPU);
        for (CardView* view : game_.cards->inPlay())
            game_.cardPlay->placeRandomJoker(*view);
    } else {
        activeTimerPowerUp();
    }
    updateGift(token.giftId);
    noteUsed(token.kind);
}

// The number is read before the joker replaces it, because the server is told which number it was.
// A number already called brings an error and spends nothing, so the power-up stays armed for
// another cell. The last-ball check comes at the end, since the joker may leave a pattern one cell
// short.
void PowerUps::activeChoosePowerUp(CardView& view, int index) {
    const int number = view.card->valueAt(index);
    if (game_.tutorial && !game_.tutorial->acceptsChoice(view, number))
        return;
    if (game_.tutorial)
        game_.tutorial->onChosen();
    info_.hide();
    if (game_.balls->isCalled(number))
        return table_.errorMessage("bingoInvalidNumber");
    updateGift(spendArmed());
    game_.report("markNumberJoker", {view.card->bingoCardId, number}, own([] {}));
    view.putJoker(index);
    game_.sounds->playSound(Cue::MarcaBolaCerta);
    game_.cardPlay->lastBallCheck(view);
}

// Hints

void PowerUps::activeTimerPowerUp() {
    if (!std::exchange(hinting_, true))
        game_.sounds->playSound(Cue::UseTimePU);
    refreshHints();
    if (game_.tutorial)
        return;
    nextHintStep_.cancel();
    nextHintStep_ = after(HINT_TIME, own([this] {
                              for (CardView* view : game_.cards->views())
                                  view->fadeHints(HINT_FADE);
                              nextHintStep_ = after(HINT_FADE, own(&PowerUps::disableTimerGift));
                          }));
}

void PowerUps::refreshHints() {
    if (hinting_)
        for (CardView* view : game_.cards->inPlay())
            view->showHints(game_.balls->openBalls());
}

void PowerUps::disableTimerGift() {
    nextHintStep_.cancel();
    hinting_ = false;
    // Goes over all views, as a card that has won since the highlights came on is no longer in
    // play but may still show them.
    for (CardView* view : game_.cards->views())
        view->hideHints();
}

} // namespace kelmora::bingo
