#pragma once

#include "mobile/system/BotLevel.h"
#include "platform/display/Clip.h"

namespace kelmora {

class GameScreen;

/// Asks how strong the bots of a practice game are to be, and now and then invites a frequent winner to the
/// ranked-pro rooms. `GameScreen::showLevelDialog` shows it; the levels' state is in PracticeProgress.h.
class BotDificultyDialog : public Clip {
public:
    BotDificultyDialog(GameScreen& table, Callback<BotLevel> onChosen);

    /// Shows the levels as open or locked as they are by now.
    void showLevels();

private:
    void choose(BotLevel level);
    void showRakeadaOverlay(int wins);
    void answerInvitation(Clip& invitation, int wins, bool accepted);

    GameScreen& table_;
    Callback<BotLevel> onChosen_;
};

} // namespace kelmora
