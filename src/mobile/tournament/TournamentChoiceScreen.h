#pragma once

#include "mobile/game/TournamentState.h"
#include "mobile/graphics/screen/Screen.h"
#include "platform/time/Timer.h"

namespace kelmora {

class SubscriptionDialog;

/// The tournament lobby of the selected game: a card for each level and a tab for each of the next start times. At the
/// first time a card enters its level; at a later one it subscribes the player.
class TournamentChoiceScreen : public Screen, public TournamentState {
public:
    /// Null when there is no such level.
    static const QXMETournamentData* getTournamentData(int tournamentIndex);
    /// The message key of the chosen level's title.
    static std::string getTournamentTitle();
    static int getTournamentTrophy();
    /// The players in the room of that level.
    static int getPlayersOnline(int tournamentIndex);
    /// Gives a header's logo spot the selected game's colour, pattern and logo.
    static void setGameLogo(Clip& spot);
    /// Back into the waiting room of an interrupted tournament or, when its level is not known, to the choice.
    static void resume(std::optional<int> tournamentIndex);

    void init() override;
    void reinit() override;
    void languageChanged() override;
    void deInit() override;
    void goBack() override;
    ScreenRole role() const override { return ScreenRole::TournamentChoice; }

    /// Enters the level of that index, as soon as the levels are known. `earliestOk` is for the question with its fee,
    /// which comes up by itself unless the player has just tapped the level.
    void tournamentSelected(const std::string& selectedTournament, Instant earliestOk = onceNoticed());

protected:
    void initBackground() override;

private:
    void requestLists();
    void watchStart();
    void renewStart();
    void onTimes(const Value& times);
    void onLevels(const Value& levels);
    void showTabs();
    void showCards();
    void showLevel(Clip& card, const QXMETournamentData& level);
    int playersOf(int tournamentIndex) const;
    void subscribe(int tournamentIndex);
    bool closeFeeDialog();

    std::vector<std::string> times_;
    std::size_t selectedTab_ = 0;
    /// `tournamentData` may be another game's until this is set.
    bool levelsArrived_ = false;
    bool awaitsLevels_ = false;
    std::optional<std::string> pendingChoice_;
    /// By tab, then by level index.
    std::map<std::pair<std::size_t, int>, int> subscribers_;
    std::shared_ptr<SubscriptionDialog> feeDialog_;
    Timer startWatch_;
};

} // namespace kelmora
