#include "mobile/serialization/WireRecords.h"

#include "mobile/game/QXMEUser.h"
#include "mobile/game/TournamentRecords.h"
#include "mobile/serialization/QXMEPaintEvent.h"

#include <array>

namespace kelmora {
namespace {

/// A record of a game that has no screens in this client. It keeps whatever fields it came with, so that the call
/// that carries it is still delivered.
class UntypedRecord : public SerializationBase {
public:
    explicit UntypedRecord(std::string_view sentName) : sentName_(sentName) {}

    Map toMap() const override {
        Map map = fields_;
        map.putValue("VERSION", "1");
        return map;
    }
    void fromMap(const Map& map) override { fields_ = map; }
    std::string getClassName() const override { return std::string(sentName_); }

private:
    void describe(RecordFields&) override {}

    std::string_view sentName_;
    Map fields_;
};

struct RecordNames {
    std::string_view received;
    std::string_view sent;
};

// The server may send a record under one name and expect it back under another.
constexpr std::array<RecordNames, 1> UNTYPED_RECORDS{{
    {"com.vorlune.mobile.bingo.system.BingoCard", "com.vorlune.mobile.bingo.system.BingoCard"},
}};

} // namespace

std::shared_ptr<SerializationBase> makeWireRecord(std::string_view receivedName) {
    if (receivedName == QXMEUser::CLASS_NAME) {
        return std::make_shared<QXMEUser>();
    }
    if (receivedName == QXMEPaintEvent::RECEIVED_NAME || receivedName == QXMEPaintEvent::SENT_NAME) {
        return std::make_shared<QXMEPaintEvent>();
    }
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
    for (const RecordNames& names : UNTYPED_RECORDS) {
        if (names.received == name) {
            return std::make_shared<UntypedRecord>(names.sent);
        }
    }
    throw ValueError("Unknown record class: " + name);
}

} // namespace kelmora
