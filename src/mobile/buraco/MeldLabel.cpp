/*
 * Keeps a meld's count and canastra bar beside its cards. `showMeldSize` compares the new shape
 * with the last one queued and returns two tweens; the text, the kind and any celebration change
 * in their end callbacks, when the clips have arrived. During a peek `followPeek` moves or hides
 * the clips, and the next `showMeldSize` brings them back.
 */
#include "mobile/buraco/MeldLabel.h"

#include "mobile/buraco/MeldEffects.h"
#include "mobile/buraco/Round.h"

namespace kelmora::buraco {
namespace {

// From the centre of the last card, or for a row's extension of the first.
constexpr Point ROW_LABEL{-14, 18};
constexpr Point COLUMN_LABEL{-51, 18};
constexpr Point ROW_EXTENSION{-34, 38};
constexpr Point COLUMN_EXTENSION{-5, 36};
constexpr double EXTENSION_OVERHANG = 40;
constexpr double THREE_LINE_RISE = 72;
constexpr double EFFECT_RISE = 40;
constexpr Seconds NEW_CANASTRA_DELAY = 0.1s;

} // namespace

MeldLabel::MeldLabel(Round& round, Team team)
    : RoundPart(round), team_(team), label_(makeClip(variant_.isMeldsVertical() ? "MeldLabelVertical" : "MeldLabel")),
      extension_(makeClip("MeldLabelExtension")) {
    for (const auto& clip : {label_, extension_}) {
        // Both stay hidden until a tween of `showMeldSize` ends, so no label shows before it has a
        // place and a text.
        clip->hide();
        clip->setTouchable(false);
        round_.cards.cardLayer->addChild(clip);
    }
}

Point MeldLabel::labelPlace(Point lastCard, bool threeLines) const {
    // On three lines a row's label sits at 18 - 72 = -54 from the card's centre, near its upper
    // edge.
    return lastCard + (variant_.isMeldsVertical() ? COLUMN_LABEL : ROW_LABEL) -
           Point{0, threeLines ? THREE_LINE_RISE : 0};
}

std::vector<Tween> MeldLabel::showMeldSize(MeldShape meld, const MeldPlace& place, bool threeLines, bool refresh) {
    const MeldShape before = std::exchange(shown_, meld);
    const MeldKind kind = kindOf(meld);
    const auto announcement = announcementFor(before, meld, team_ == Team::South);
    const Point first = place.cards.front();
    const Point last = place.cards.back();
    const Point barPlace = variant_.isMeldsVertical() ? last + COLUMN_EXTENSION : first + ROW_EXTENSION;
    if (refresh) {
        fadeInRestored(*label_);
        fadeInRestored(*extension_);
    }

    Tween label = tween(*label_, CARD_TIME).to(labelPlace(last, threeLines)).onEnd(own([this, meld] {
        label_->text("size").setText(meld.size);
        label_->show();
    }));
    Tween bar = tween(*extension_, CARD_TIME).to(barPlace);
    if (kind != MeldKind::Plain && kindOf(before) == MeldKind::Plain)
        bar.delay(NEW_CANASTRA_DELAY);
    // The callbacks capture points by value, since `place` may be gone when they run.
    bar.onEnd(own([=, this] {
        // Seven cards at a distance of 50 give 300 + 40 = 340. In a column the first and last x
        // are equal, which leaves 40.
        extension_->setWidth(last.x - first.x + EXTENSION_OVERHANG);
        if (kind == MeldKind::Plain)
            return showKind(kind, threeLines);
        // A canastra waits another card time, then shows its kind and its announcement together.
        // For a plain meld no announcement is shown.
        after(CARD_TIME, own([=, this] {
                  showKind(kind, threeLines);
                  if (announcement)
                      showCanastraEffect(*round_.cards.effectsLayer, barPlace - Point{0, EFFECT_RISE}, *announcement);
              }));
    }));
    return {label, bar};
}

void MeldLabel::showKind(MeldKind kind, bool threeLines) {
    label_->gotoAndStop(frameOf(kind) + (threeLines ? "2" : ""));
    extension_->gotoAndStop(frameOf(kind));
    extension_->setVisible(kind != MeldKind::Plain && !threeLines);
}

void MeldLabel::followPeek(Point lastCard, bool threeLines, Seconds duration) {
    extension_->hide();
    label_->raise();
    if (variant_.isMeldsVertical())
        label_->hide();
    else
        tween(*label_, duration).to(labelPlace(lastCard, threeLines)).ease(Ease::Linear);
}

void MeldLabel::raise() {
    extension_->raise();
    label_->raise();
}

} // namespace kelmora::buraco
