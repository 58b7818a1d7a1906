/*
 * Plays the table's signs and runs the suit chooser. Announcements share one path: announce makes
 * a clip on a layer of its own and queues its flight, its drift and its removal. The chooser opens
 * from the timeline, and showingSuitButtons_ tells whether it accepts a tap. Either the user's tap
 * or a suit reported to showChosenSuit closes it through endAnimationJ.
 */
#include "mobile/maumau/Effects.h"

namespace kelmora::maumau {
namespace {

constexpr Seconds STEP = 1s;
constexpr Seconds CARD_PAUSE = 0.5s;
constexpr Seconds CALL_PAUSE = 2.5s;
constexpr Seconds POP = 0.4s;
constexpr Seconds MARK_DELAY = 0.1s;
constexpr std::pair<const char*, const char*> SUIT_BUTTONS[] = {
    {"buttonCopas", "c"}, {"buttonPaus", "p"}, {"buttonOuros", "o"}, {"buttonEspadas", "e"}};

// Runs as soon as it is called, outside the timeline, so queued effects call it from their
// onStart.
void popUp(Clip& clip) {
    clip.show();
    clip.setScale(0.2);
    tween(clip, POP).scale(1).ease(Ease::BackOut);
}

} // namespace

void Effects::setUp() {
    layer_ = ref(table_.gameScreen->add<Clip>());
    // Signs passing over the table must not take touches meant for the cards and buttons below.
    layer_->setTouchable(false);
    for (const auto& [name, letter] : SUIT_BUTTONS) {
        Clip& button = chooser().child(name);
        Feedback::addFeedback(button);
        button.onTap(own([this, suit = letter] {
            // A tap during the opening or closing tween is ignored, so one opening can't send two
            // suits.
            if (!showingSuitButtons_ || isTweening(chooser()))
                return;
            table_.propagateMethod("suitChosenMobile", {table_.playerId, suit});
            endAnimationJ();
        }));
    }
}

void Effects::reset() {
    layer_->removeChildren();
    showingSuitButtons_ = false;
    for (const char* name : {"animacaoJ_A", "chosenSuit", "sentido"})
        table_.obj(name).hide();
    table_.obj("sentido").gotoAndStop("horario");
}

void Effects::announce(std::string_view symbol, const std::string& sound, Point from, Point to, Seconds stay) {
    const auto clip = makeClip(symbol);
    layer_->addChild(clip).setPosition(from);
    clip->hide();
    timeline_.append(
        tween(*clip, STEP).to(centre()).onStart(table_.sound(sound)).onStart(own([clip] { popUp(*clip); })));
    // The fade ends together with the drift: a stay of 2.5s starts it at 2.1s, and one of 0.5s at
    // 0.1s. A stay must therefore be no shorter than POP.
    timeline_.append({tween(*clip, stay).to(to).ease(Ease::QuintOut),
                      tween(*clip, POP).alpha(0).delay(stay - POP).onEnd(own([clip] { clip->removeFromParent(); }))});
}

void Effects::showAnimation7(int combo) {
    announce("Animacao7", combo == 1 ? "Sound7" : combo == 2 ? "Sound7b" : "Sound7c", centre(), centre(), CARD_PAUSE);
}

void Effects::showJack() {
    announce("AnimacaoJ", "SoundJ", centre(), centre(), CARD_PAUSE);
}

// With the centre at x 400 and the accused at x 100, a right accusation ends at x 160, four fifths
// of the way.
void Effects::showAcusate(const Position& accused, const Position& accuser, bool wrong) {
    // Short of the seat, which lies too near the edge for the sign.
    const Point target = wrong ? centre() : centre() + (placeOf(accused) - centre()) * 0.8;
    announce("AnimacaoAcusar", "SoundAcusate", placeOf(accuser), target, CALL_PAUSE);
}

void Effects::showMaumau(const Position& seat) {
    announce("AnimacaoMauMau", "SoundMaumau", placeOf(seat), centre(), CALL_PAUSE);
}

void Effects::showDirection(bool clockwise, bool refresh) {
    Clip& arrow = table_.obj("sentido");
    arrow.gotoAndStop(clockwise ? "horario" : "antihorario");
    popUp(arrow);
    if (refresh)
        GameScreen::fadeInRestored(arrow, REFRESH_DELAY);
}

void Effects::chooseSuit() {
    // The tween is kept so that showChosenSuit can stop it before the chooser opens.
    opening_ = timeline_.append(tween(STEP).onStart(table_.sound("SoundJ1")).onStart(own([this] {
        showingSuitButtons_ = true;
        popUp(chooser());
    })));
}

void Effects::endAnimationJ() {
    // Cleared before the closing tween is queued, so further taps are refused at once.
    showingSuitButtons_ = false;
    timeline_.append(tween(chooser(), POP).scale(0).ease(Ease::BackIn))
        .onStart(table_.sound("SoundJ2"))
        .onEnd(own([this] { chooser().hide(); }));
    // Fills the 0.4s closing up to a full second before the timeline goes on.
    timeline_.append(tween(STEP - POP));
}

void Effects::showChosenSuit(const std::string& suit) {
    if (showingSuitButtons_)
        endAnimationJ();
    Clip& mark = table_.obj("chosenSuit");
    if (suit == " ") {
        // Hiding takes the same short delay as showing, so the two happen in the order they were
        // asked for.
        timeline_.call(own(&Effects::hideChosenSuit), MARK_DELAY);
    } else if (mark.child("naipe").hasLabel(suit)) {
        // The server has chosen for the user, so a chooser that is yet to open would never be closed.
        opening_.stop();
        const auto show = [&mark, suit] {
            mark.child("naipe").gotoAndStop(suit);
            popUp(mark);
        };
        timeline_.call(own(show), MARK_DELAY);
    }
}

void Effects::hideChosenSuit() {
    table_.obj("chosenSuit").hide();
}

} // namespace kelmora::maumau
