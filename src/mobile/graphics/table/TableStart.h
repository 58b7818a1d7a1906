#pragma once

#include "mobile/graphics/table/TablePart.h"
#include "platform/time/Timer.h"

namespace kelmora {

/// The waiting table: the game's logo, the waiting text, and the one button that fills the seats with bots or starts
/// the game.
class TableStart : public TablePart {
public:
    explicit TableStart(GameScreen& table);

    void showWaiting();
    void removeWaiting();
    /// Moves the message strip off the waiting table's buttons, until `removeWaiting`.
    void keepStripClear();

    Clip& button() const { return *button_; }
    void offerBots();
    /// The bots have been asked for.
    void retireButton();

    /// Shows the start button, and confirms by itself if the user does not.
    void askConfirmation();
    /// Shows the start button with its coin slot; `onTap` has to call `begin`.
    void askPayment(Callback<> onTap);
    void begin();

    /// Makes the button the owner's, with a bar that fills while the table waits.
    void prepareOwnersButton();
    void showToOwner(bool isOwner);

    void stopTimers();

private:
    void dress(std::string_view labelKey);
    void fadeInStartButton(Callback<> onShown);
    void setAction(Callback<> action);
    void endQuestion();

    const std::shared_ptr<Clip> button_;
    std::shared_ptr<Clip> logo_;
    std::shared_ptr<Clip> waitingText_;
    std::optional<Point> stripHome_;
    Timer dotsTimer_;
    Timer confirmationTimer_;
    Tween startFade_;
    /// A tap does something, or the owner's bar counts the wait.
    bool hasUse_ = false;
};

} // namespace kelmora
