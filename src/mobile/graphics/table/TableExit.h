#pragma once

#include "mobile/graphics/table/TablePart.h"

namespace kelmora {

class ConfirmOverlay;
class TableControls;

/// The ways out of a table, and giving back what it has taken from the rest of the app.
class TableExit : public TablePart {
public:
    TableExit(GameScreen& table, TableControls& controls);

    /// Closes the topmost thing that is open, or else asks whether to leave.
    void goBack();
    /// For the window's close button: asks what Back asks. False when no game is running, or it was asked already.
    bool askBeforeClosing();
    void onPlayerKicked(const Position& position, const std::string& messageKey);

    /// Closes the table, and a player's card that lies over it.
    void close();
    /// Makes way for the next table. The server is told nothing, since it would take a "quit" for the new game's.
    void retire();
    bool isRetired() const { return retired_; }

    /// The engine is detached and dropped by `release`.
    void keepEngine(std::shared_ptr<LocalEngine> engine);
    /// A practice game without a login may pass the time until the link is back, and with it the game on record.
    bool leavesRecord() const { return leavesRecord_; }
    void release();

private:
    void askToLeave(Instant earliestYes = {});
    void askToClose(Instant earliestYes = {});
    std::shared_ptr<ConfirmOverlay> exitQuestion(std::function<void()> onYes, std::function<void()> askAgain,
                                                 Instant earliestYes);
    void leave();
    void releaseEngine();

    TableControls& controls_;
    std::shared_ptr<LocalEngine> engine_;
    std::int64_t startTime_;
    std::weak_ptr<Clip> closeQuestion_;
    bool toldOfTournament_ = false;
    bool retired_ = false;
    bool leavesRecord_ = false;
};

} // namespace kelmora
