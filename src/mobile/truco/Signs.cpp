/*
 * Sends the user's signs and shows those that arrive. setUp measures the panel and wires its
 * entries, then hides everything until signsMappingAcquired fills in the faces. A sign from a seat
 * changes its face for a moment and a timer sets it back.
 */
#include "mobile/truco/Signs.h"

#include <array>

namespace kelmora::truco {

namespace {

constexpr std::array TRUCO_SIGNS{"MANILHA_PAUS", "MANILHA_COPAS", "MANILHA_ESPADA", "MANILHA_OURO"};
constexpr Seconds SLIDE = 0.8s;
/// Short on purpose: only a player who is watching catches it.
constexpr Seconds BLINK = 120ms;

void makeSign(Clip& face, int sign) {
    // Signs count from 0 and frames from 1. With 5 frames, sign 7 becomes frame 5 and sign -1
    // frame 1.
    face.gotoAndStop(std::clamp(sign, 0, face.totalFrames() - 1) + 1);
}

} // namespace

void Signs::setUp() {
    Clip& close = panel().child("close");
    close.onPress(own([this] { slidePanel(!smilePanelOpen_); }));
    openX_ = panel().x();
    // Closed, the panel is shifted by the offset of its button: opened at 100 with the button at
    // 80, it closes to 20, which puts the button at 100, still in reach.
    closedX_ = openX_ - close.x();
    slidePanel(false);

    for (std::size_t i = 0; i < TRUCO_SIGNS.size(); ++i) {
        entry(i).child("suit").gotoAndStop(static_cast<int>(i) + 1);
        entry(i).onTap(own([this, i] {
            showPress(entry(i));
            table_.propagateMethod("onSignClicked", {TRUCO_SIGNS[i]});
        }));
    }
    hidePanel();
}

void Signs::slidePanel(bool open) {
    smilePanelOpen_ = open;
    panel().child("close").gotoAndStop(open ? 1 : 2);
    tween(panel(), SLIDE).x(open ? openX_ : closedX_);
}

void Signs::hidePanel() {
    panel().hide();
    for (std::size_t i = 0; i < TRUCO_SIGNS.size(); ++i)
        entry(i).hide();
}

void Signs::showFaces(bool shown) {
    for (const Position& seat : table_.directions)
        table_.obj("smile_" + seat).setVisible(shown);
}

void Signs::signsMappingAcquired(const std::vector<int>& signs) {
    // Surplus signs are ignored and entries without one stay hidden. An empty list leaves the
    // whole panel hidden.
    for (std::size_t i = 0; i < std::min(signs.size(), TRUCO_SIGNS.size()); ++i) {
        makeSign(entry(i).child("smile"), signs[i]);
        entry(i).show();
        panel().show();
    }
}

void Signs::playerSign(const Position& seat, int sign) {
    if (!table_.hasSeat(seat))
        return;
    Clip& face = table_.obj("smile_" + seat);
    makeSign(face, sign);
    // One timer for each seat, so a blink at one does not cut short a blink at another.
    blinks_[seat].startOnce(BLINK, own([&face] { makeSign(face, 0); }));
}

} // namespace kelmora::truco
