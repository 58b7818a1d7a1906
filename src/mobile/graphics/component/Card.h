#pragma once

#include "platform/anim/Tween.h"
#include "platform/display/Clip.h"

namespace kelmora {

/// The view of one playing card, 172 by 240 around its centre. It knows no rules. Without an id it shows its back.
///
///     auto& card = gameScreen->add<Card>("c12a11");
class Card : public Clip {
public:
    /// The deck styles, as stored under "cardType".
    static constexpr const char* TRADITIONAL = "tradicional";
    static constexpr const char* SPANISH = "espanhol";

    static constexpr Size SIZE{172, 240};

    explicit Card(const std::string& id = {}, bool faceDown = false);

    /// Whether cards turn over with an animation on this device.
    static bool supportsRotation();

    /// Mau-Mau has its own faces and the Truco games may use the Spanish deck. Call it before `setValue`.
    void setGameType(std::string gameType) { gameType_ = std::move(gameType); }

    /// Draws a card id: suit letter, two-digit value ("00" is the joker), and in an id of six characters the deck
    /// letter, which picks the back. A malformed id is logged and skipped.
    void setValue(const std::string& id);
    const std::string& value() const { return value_; }

    /// Face down. A change turns the card over.
    bool fliped() const { return fliped_; }
    void setFliped(bool faceDown, bool animate = true);

    /// Toggles `selected` and redraws.
    void onSelected();

    /// The glow, on face and back. Switching it off clears the three marks below as well.
    bool highlight() const { return highlight_; }
    void setHighlight(bool on);

    /// Coloured faces; the highest wins, and all of them win over the selection.
    bool highlight2() const { return highlight2_; }
    bool highlight3() const { return highlight3_; }
    bool highlight4() const { return highlight4_; }
    void setHighlight2(bool on) { setMark(highlight2_, on); }
    void setHighlight3(bool on) { setMark(highlight3_, on); }
    void setHighlight4(bool on) { setMark(highlight4_, on); }

    /// Redraws, turning the card over if `fliped` has changed since the last time.
    void showCard(bool animate = true);
    /// Blanks the face until the next redraw, for the covered cards of a tight meld.
    void hideSuitValue();
    /// Keeps the corner index within `strip`, the top left part that its neighbours leave free, in the card's own
    /// units: it shrinks, or in a low strip sets the suit beside the rank. A `covered` card shows no pip, which would
    /// be cut in two, and a court only beside its neighbour. The whole card restores everything.
    void fitIndex(Size strip = SIZE, bool covered = false);
    void changeCardType(const std::string& cardType);

    /// Remembers where the drag began.
    void startDrag(std::optional<Rect> limits = {}, bool snapToFinger = false);
    DisplayObject& getHitBox() const { return child<DisplayObject>("hitbox"); }

    /// Setting these does not redraw.
    bool selected = false;
    char deckColor = 'a';
    bool dragLocked = false;
    double initialDragX = -1;
    double initialDragY = -1;

private:
    void setMark(bool& mark, bool on);
    bool isMauMau() const;
    void drawRankAndSuit();
    void drawSide();
    void drawFace();
    void showFigure(bool faceShown);

    std::string value_;
    std::string gameType_;
    int rank_ = 0;
    bool spanish_ = false;
    bool fliped_ = false;
    bool drawnFliped_ = false;
    bool highlight_ = false;
    bool highlight2_ = false;
    bool highlight3_ = false;
    bool highlight4_ = false;
    bool showsPip_ = true;
    bool showsCourt_ = true;
    Tween halfTurn_; ///< active until the card is edge-on
    Tween turnBack_;
};

} // namespace kelmora
