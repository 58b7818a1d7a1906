/*
 * Builds tournament records for tests: a general record that carries its fields as a ready map,
 * and a helper that derives the prizes of one level from its index and fee.
 */
#pragma once

#include "mobile/serialization/SerializationBase.h"
#include "mobile/serialization/Value.h"

namespace kelmora::test {

/// A tournament record under the name by which the server sends it.
class TournamentRecord : public SerializationBase {
public:
    TournamentRecord(std::string kind, Map fields) : kind_(std::move(kind)), fields_(std::move(fields)) {}
    Map toMap() const override { return fields_; }
    std::string getClassName() const override {
        return "com.vorlune.mobile.graphics.tournament.QXMETournament" + kind_;
    }

private:
    // Nothing to describe, since toMap hands out the given fields directly.
    void describe(RecordFields&) override {}

    std::string kind_;
    Map fields_;
};

// Index 1 with a fee of 50 gives 300 winPoints and 500 winCoins. The points fall by 100 for each
// index and reach 0 at index 4.
inline Value tournamentLevel(int index, const char* type, const char* title, int fee, bool open = true) {
    return TournamentRecord("Data", {{"index", index},
                                     {"type", type},
                                     {"title", title},
                                     {"winPoints", 400 - 100 * index},
                                     {"finishPoints", 20},
                                     {"winCoins", fee * 10},
                                     {"inscriptionCoins", fee},
                                     {"hasTopRequirement", open}});
}

} // namespace kelmora::test
