#pragma once

#include "mobile/graphics/table/tricks/TrickGameScreen.h"

namespace kelmora::hearts {

/// The three cards that everybody passes on before the first trick: the player's choice, and their way across the
/// table.
class CardPass : public GamePart<tricks::TrickGameScreen> {
public:
    explicit CardPass(tricks::TrickGameScreen& table) : GamePart(table) {}

    /// Once the table has its clip.
    void setUp();
    bool isDialogShown() const { return dialog().visible(); }

    void needToPassCards();
    void moveCardsToChangePile(const tricks::Ids& ids, const Position& position);
    void updateHandAfterPass(const tricks::Ids& south, const tricks::Ids& west, const tricks::Ids& north,
                             const tricks::Ids& east);
    /// Drops a pass that was never finished.
    void reset();

private:
    Clip& dialog() const { return table_.obj("change_dialog"); }
    void choose(tricks::TrickCard& card);
    void updateButton();
    void passCardsClicked();

    tricks::CardList changePileCards_;
};

} // namespace kelmora::hearts
