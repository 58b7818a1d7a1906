#pragma once

#include "mobile/truco/TrucoPart.h"
#include "mobile/truco/ZapEffect.h"

namespace kelmora::truco {

/// The pile, the vira, the four hands and the trick. The lists change as each call arrives; the moves follow in that
/// order on the table's timeline.
class TableCards : public TrucoPart {
public:
    explicit TableCards(TrucoGameScreen& game) : TrucoPart(game) {}

    void registerCalls(CallTable& calls);

    const std::vector<CardRef>& of(const Position& seat) { return hands_[seat]; }
    const std::vector<CardRef>& mine() { return of(table_.myPlayerPos); }
    /// Leaves out the pips of that hand that its next card would cut in two.
    void fitIndexes(const Position& seat);

    void beginHand();
    void createDeck();
    void showPile();
    void distribute(const Position& seat, const std::string& id);
    /// The user's own play is shown before the server has seen it, and stays pending until the next turn.
    void playPiece(const std::string& id, const Position& seat, bool faceDown, bool fromServer);
    /// Returns the pending card to the user's hand; false when there is none on the table.
    bool takeBackPendingPlay();
    void forgetPendingPlay() { myLastCardPlayed_.reset(); }
    /// The cards of `best` won the trick, or tied for it.
    void endTurnTied(const std::vector<Position>& best, bool updateLights);
    void changeCardType(const std::string& cardType);
    /// Takes every card off the table at once.
    void clear();

private:
    struct Play {
        Position seat;
        CardRef card;
    };

    void clearDeck();
    void showVira(const std::string& id);
    void onMyCardsDealt();
    void throwCard(const CardRef& card, const Position& seat, bool faceDown);
    void setLights(const std::vector<Position>& best, int trick);
    void endMatch();

    CardRef makeCard(const std::string& id, bool faceDown) const;
    const Clip& markOf(const Position& seat, std::size_t index) const;
    /// To where the hand's layout has that mark once the move starts. Not queued.
    Tween toMark(const CardRef& card, const Position& seat, std::size_t index, Seconds duration);
    bool isManilha(const Card& card) const;
    /// Not queued.
    Tween toPile(const CardRef& card, Seconds delay = 0s);

    std::vector<CardRef> deck_;
    std::map<Position, std::vector<CardRef>> hands_;
    std::vector<Play> discard_;
    CardRef viraCard_;
    std::optional<std::string> myLastCardPlayed_;
    bool playDistSound_ = false;
    ZapEffect zap_{table_};
};

} // namespace kelmora::truco
