/*
 * Picks, by an exact match of the name that came with a record, which empty object to create for
 * it.
 */
#include "mobile/serialization/WireRecords.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/TournamentRecords.h"
#include "mobile/serialization/BingoCard.h"
#include "mobile/serialization/QXMEPaintEvent.h"

namespace kelmora {

std::shared_ptr<SerializationBase> makeWireRecord(std::string_view receivedName) {
    if (receivedName == QXMEUser::CLASS_NAME) {
        return std::make_shared<QXMEUser>();
    }
    if (receivedName == QXMEPaintEvent::RECEIVED_NAME || receivedName == QXMEPaintEvent::SENT_NAME) {
        return std::make_shared<QXMEPaintEvent>();
    }
    if (receivedName == BingoCard::CLASS_NAME) {
        return std::make_shared<BingoCard>();
    }
    // Tournament names may come under either package, so the longer prefix is rewritten before the
    // comparisons: "com.vorlune.mobile.graphics.tournament.QXMETournamentTeam" is looked up as
    // "com.vorlune.mobile.tournament.QXMETournamentTeam". The rest of the name stays, and the
    // error below carries the rewritten form.
    constexpr std::string_view oldPackage = "com.vorlune.mobile.graphics.tournament";
    std::string name(receivedName);
    if (name.starts_with(oldPackage)) {
        name.replace(0, oldPackage.size(), "com.vorlune.mobile.tournament");
    }
    if (name == "com.vorlune.mobile.tournament.QXMETournamentData") {
        return std::make_shared<QXMETournamentData>();
    }
    if (name == "com.vorlune.mobile.tournament.QXMETournamentGame") {
        return std::make_shared<QXMETournamentGame>();
    }
    if (name == "com.vorlune.mobile.tournament.QXMETournamentTeam") {
        return std::make_shared<QXMETournamentTeam>();
    }
    throw ValueError("Unknown record class: " + name);
}

} // namespace kelmora
