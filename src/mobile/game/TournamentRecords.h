#pragma once

#include "mobile/serialization/SerializationBase.h"

namespace kelmora {

/// One tournament level of a game.
class QXMETournamentData : public SerializationBase {
public:
    /// "advanced", "intermediary", "beginner", "freeLevel" or "proLevel".
    std::string type;
    /// A message key.
    std::string title;
    /// The level's name in every call.
    int index = 0;
    int winPoints = 0;
    int finishPoints = 0;
    int winCoins = 0;
    int inscriptionCoins = 0;
    /// True when the player meets the requirement, and so may enter.
    bool hasTopRequirement = false;

    /// 0 for an unknown type.
    int getTrophyFrameNumber() const;
    /// How high in the ranking a player must stand.
    std::optional<std::string> getTopRankRequirement() const;
    std::string getClassName() const override { return "com.vorlune.mobile.game.QXMETournamentData"; }

protected:
    void describe(RecordFields& fields) override;
};

/// One game of a round. The maps are by team id.
class QXMETournamentGame : public SerializationBase {
public:
    int id = 0;
    /// Each team's nicks; null is a bye.
    Map teams;
    Map points;
    /// Wins in the tournament so far.
    Map teamsPVs;

    /// 0 while no team has scored.
    int getWinnerTeamId() const;
    std::string getClassName() const override { return "com.vorlune.mobile.game.QXMETournamentGame"; }

protected:
    void describe(RecordFields& fields) override;
};

/// One line of the classification.
class QXMETournamentTeam : public SerializationBase {
public:
    int id = 0;
    int pos = 0;
    std::vector<std::string> players;
    int pv = 0; ///< wins
    int pj = 0; ///< points

    std::string getClassName() const override { return "com.vorlune.mobile.game.QXMETournamentTeam"; }

protected:
    void describe(RecordFields& fields) override;
};

} // namespace kelmora
