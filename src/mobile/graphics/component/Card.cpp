/*
 * Draws a playing card by picking frames and switching the parts of one clip on and off. setValue
 * takes the id apart and lets drawRankAndSuit fill in texts and frames; showCard then redraws at
 * once or through a turn, and drawSide settles on the back or on drawFace. Selection, glow and
 * marks are flags that the drawing reads, so a change shows at the next redraw. The layout set by
 * fitIndex is kept across redraws.
 */
#include "mobile/graphics/component/Card.h"

#include "mobile/game/GameType.h"
#include "mobile/utils/CardId.h"
#include "mobile/utils/DeviceID.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/art/SymbolClass.h"
#include "platform/core/Log.h"

namespace kelmora {

namespace {

const SymbolClass<Card> cardSymbol{"Card"};

constexpr Seconds HALF_TURN = 0.2s;
constexpr Color BLACK_RANK = 0x000000;
constexpr Color RED_RANK = 0xCC0E00;
constexpr std::string_view SUITS = "opce";

// The corner index as cards.svg draws it, measured from the corner, and with the suit moved beside the rank.
constexpr Point CORNER{-Card::SIZE.width / 2, -Card::SIZE.height / 2};
constexpr Point RANK{2, 0};
constexpr double RANK_NARROWING = 0.78;
constexpr Point SUIT_BELOW{5, 85};
constexpr Point SUIT_BESIDE{62, 15};
constexpr Size UPRIGHT_INDEX{60, 140};
constexpr Size SIDEWAYS_INDEX{118, 78};
/// The figure makes way for a suit beside the rank.
constexpr Point LOWERED_FIGURE{-12, 34};
constexpr double LOWERED_FIGURE_SCALE = 0.68;

enum BodyFrame { FACE = 1, SELECTED, BACK_A, BACK_B, HIGHLIGHT2, HIGHLIGHT3, HIGHLIGHT4 };
// The suit's index in SUITS is added to these. For 'c', index 2, that gives frame 3, 11 or 16.
enum FirstSuitFrame { TRADITIONAL_SUITS = 1, MAU_MAU_SUITS = 9, SPANISH_SUITS = 14 };

/// The jokers' letters count as the first suit.
int suitIndex(char letter) {
    const auto index = SUITS.find(letter);
    return index == SUITS.npos ? 0 : static_cast<int>(index);
}

// Rank 12 takes letter 1 of the courts, "Q" or in French "D". Rank 0 yields "0", which drawFace
// keeps hidden.
std::string rankLabel(int rank, std::string_view gameType) {
    if (rank == 1)
        return "A";
    if (rank < 11 || rank > 13)
        return std::to_string(rank);
    // Poker is played with the English pack everywhere.
    const bool french = ResourceBundle::getUserPreferredLocale() == "_fr_FR" && gameType != GameType::POKER;
    const std::string_view courts = french ? "VDR" : "JQK";
    return std::string(1, courts[rank - 11]);
}

} // namespace

Card::Card(const std::string& id, bool faceDown) : Clip("Card"), fliped_(faceDown) {
    setHandCursor(true);
    if (!id.empty())
        setValue(id);
    // A valid id has already been drawn by setValue. An absent or malformed one leaves the value
    // empty, and the back is drawn here.
    if (value_.empty())
        showCard(false);
}

bool Card::supportsRotation() {
    return !DeviceID::isAndroid();
}

void Card::setValue(const std::string& id) {
    if (!isCardId(id)) {
        logging::error("Not a card id: " + id);
        return;
    }
    // The first value appears without a turn, even on a card made face down.
    const bool first = value_.empty();
    value_ = id;
    rank_ = cardRank(id);
    spanish_ = (gameType_ == GameType::TRUCO || gameType_ == GameType::TRUCOMINEIRO) &&
               Register::getInstance().getValue("cardType") == Value(SPANISH);
    // The letters are crossed: "c12a11" has 'a' at index 3, sets deckColor to 'b' and so shows
    // BACK_B. A shorter id leaves the colour alone.
    if (id.size() == 6)
        deckColor = id[3] == 'a' ? 'b' : 'a';
    drawRankAndSuit();
    showCard(!first);
}

void Card::setFliped(bool faceDown, bool animate) {
    fliped_ = faceDown;
    showCard(animate);
}

void Card::onSelected() {
    selected = !selected;
    showCard();
}

void Card::setHighlight(bool on) {
    if (on == highlight_)
        return;
    highlight_ = on;
    if (!on)
        highlight2_ = highlight3_ = highlight4_ = false;
    showCard(false);
}

void Card::setMark(bool& mark, bool on) {
    mark = on;
    showCard(false);
}

void Card::changeCardType(const std::string& cardType) {
    // This holds until the next setValue, which works the deck out again from the game type and
    // the register.
    spanish_ = cardType == SPANISH;
    if (!value_.empty())
        drawRankAndSuit();
    showCard();
}

void Card::startDrag(std::optional<Rect> limits, bool snapToFinger) {
    initialDragX = x();
    initialDragY = y();
    Clip::startDrag(limits, snapToFinger);
}

bool Card::isMauMau() const {
    return gameType_ == GameType::MAUMAU;
}

// The side counts as drawn as soon as a turn starts, so a further call without a change of side
// does not start another one. While the card is still turning to its edge such a call draws
// nothing, because drawSide will read the latest flags at the edge.
void Card::showCard(bool animate) {
    const bool turns = std::exchange(drawnFliped_, fliped_) != fliped_;
    if (turns && animate && !value_.empty() && onStage() && supportsRotation()) {
        // The turn has no target of its own, so a table that stops the card's flight does not leave it edge-on.
        const auto turn = [this](double degrees) { setRotationY(degrees); };
        // A card may be flipped back in mid-turn. Both halves stop and the new turn sets out from
        // the present angle, say from 45 to 90 degrees and then back to 0.
        halfTurn_.stop();
        turnBack_.stop();
        halfTurn_ = tween(HALF_TURN).ease(Ease::Linear).value(rotationY(), 90, lifetime().own(turn));
        halfTurn_.onEnd(lifetime().own([this, turn] {
            drawSide();
            turnBack_ = tween(HALF_TURN).ease(Ease::Linear).value(90, 0, lifetime().own(turn));
        }));
    } else if (turns || !halfTurn_.active()) {
        drawSide();
    }
}

// Needs a value that is not empty, since it reads the first letter. It sets texts and frames but
// leaves visibility to drawFace. In the Spanish deck "e12" gets suit frame 17 and the figure
// "es_e12".
void Card::drawRankAndSuit() {
    const int suit = suitIndex(value_[0]);
    const std::string label = rankLabel(rank_, gameType_);
    Clip& suitClip = child("suit");
    if (isMauMau()) {
        child("valueTxt3").gotoAndStop(SUITS.substr(suit, 1));
        text("valueTxt3.valueTxt2").setText(label);
        suitClip.gotoAndStop(MAU_MAU_SUITS + suit);
        Clip& sign = suitClip.child("naipe");
        const std::string effect = "n" + std::to_string(rank_);
        sign.hasLabel(effect) ? sign.gotoAndStop(effect) : sign.gotoAndStop(1);
        child("figure").gotoAndStop("maumau_" + std::string(SUITS.substr(suit, 1)));
        return;
    }
    TextField& shown = text(spanish_ ? "espanholValueTxt" : "valueTxt");
    shown.setText(label);
    shown.setColor(value_[0] == 'p' || value_[0] == 'e' ? BLACK_RANK : RED_RANK);
    text(spanish_ ? "valueTxt" : "espanholValueTxt").setText("");
    suitClip.gotoAndStop((spanish_ ? SPANISH_SUITS : TRADITIONAL_SUITS) + suit);

    Clip& figure = child("figure");
    // The first three characters leave out the deck letter, so "c12a11" looks for "c12". Without
    // such a label the figure keeps its frame.
    if (const std::string picture = (spanish_ ? "es_" : "") + value_.substr(0, 3); figure.hasLabel(picture))
        figure.gotoAndStop(picture);
}

void Card::hideSuitValue() {
    for (const char* part : {"suit", "figure", "valueTxt", "espanholValueTxt", "valueTxt2", "valueTxt3"})
        child<DisplayObject>(part).hide();
}

// Both layouts are tried and the one that shrinks less wins; a tie stays upright. A strip of 172
// by 70 gives 70/140 = 0.5 upright but 70/78, about 0.9, sideways, so the suit moves beside the
// rank. The whole card gives 1 for both and thus the normal layout.
void Card::fitIndex(Size strip, bool covered) {
    const auto fit = [strip](Size index) {
        return std::min({1.0, strip.width / index.width, strip.height / index.height});
    };
    const bool sideways = fit(SIDEWAYS_INDEX) > fit(UPRIGHT_INDEX);
    const double scale = fit(sideways ? SIDEWAYS_INDEX : UPRIGHT_INDEX);
    for (const char* rank : {"valueTxt", "espanholValueTxt"}) {
        text(rank).setPosition(CORNER + RANK * scale);
        text(rank).setScale(RANK_NARROWING * scale, scale);
    }
    child("suit").setPosition(CORNER + (sideways ? SUIT_BESIDE : SUIT_BELOW) * scale);
    child("suit").setScale(scale);
    child("figure").setPosition(sideways ? LOWERED_FIGURE : Point{});
    child("figure").setScale(sideways ? LOWERED_FIGURE_SCALE : 1);
    showsPip_ = !covered;
    showsCourt_ = !covered || !sideways;
    // drawSide hides the suit on the back, so its visibility tells whether a face is showing now.
    // The two flags above serve later redraws.
    showFigure(child("suit").visible());
}

void Card::showFigure(bool faceShown) {
    const bool drawn = isMauMau() || (rank_ >= 1 && rank_ <= 13);
    // Ranks 11 to 13 are courts, except in Mau-Mau, where each figure follows the rule for pips.
    const bool court = rank_ > 10 && !isMauMau();
    child("figure").setVisible(faceShown && drawn && (court ? showsCourt_ : showsPip_));
}

void Card::drawSide() {
    // Everything is hidden first, so the back needs no more, and drawFace switches on what the
    // face shows.
    hideSuitValue();
    child("joker").hide();
    if (!fliped_ && !value_.empty())
        return drawFace();
    Clip& body = child("card");
    body.gotoAndStop(deckColor == 'b' ? BACK_B : BACK_A);
    // Selection has its own frame on the face only, so on the back it borrows the glow.
    body.child("highlight").setVisible(selected || highlight_);
}

void Card::drawFace() {
    Clip& body = child("card");
    if (isMauMau()) {
        const std::string suit(SUITS.substr(suitIndex(value_[0]), 1));
        body.gotoAndStop("maumau_" + suit + "2");
        if (auto* glow = body.find("highlight"))
            glow->hide();
        body.child("highlight_" + suit).setVisible(highlight_);
        child("suit").show();
        showFigure(true);
        child("valueTxt3").setVisible(rank_ != 0);
        return;
    }
    body.gotoAndStop(highlight4_   ? HIGHLIGHT4
                     : highlight3_ ? HIGHLIGHT3
                     : highlight2_ ? HIGHLIGHT2
                     : selected    ? SELECTED
                                   : FACE);
    body.child("highlight").setVisible(highlight_);
    // In the Spanish deck a rank of 0 shows its suit in place of the joker. Either way the rank
    // text stays hidden.
    const bool joker = rank_ == 0 && !spanish_;
    child("joker").setVisible(joker);
    child("suit").setVisible(!joker);
    showFigure(true);
    text(spanish_ ? "espanholValueTxt" : "valueTxt").setVisible(rank_ != 0);
}

} // namespace kelmora
