/*
 * Pins the wire format byte by byte in both directions. A value is a two-byte type code followed
 * by its content, with numbers in big-endian order. read() fails a test when bytes are left over,
 * and record() builds by hand the bytes of a typed record, which the later tests convert or
 * compare. Bad input has to end in a ValueError that names the reason.
 */
#include "mobile/serialization/Serializer.h"

#include "mobile/game/QXMEUser.h"
#include "support/platform/Sandbox.h"
#include "support/wire/Hex.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

using test::hex;

Value read(const Bytes& bytes) {
    ByteReader in(bytes);
    Value value = Serializer::deserialize(in);
    EXPECT_EQ(in.remaining(), 0U);
    return value;
}

Bytes record(const std::string& className, const Map& fields) {
    Bytes bytes = hex("00 62 00 00 00 09");
    ByteWriter out(bytes);
    out.writeText(className);
    const Bytes map = Serializer::serialize(fields);
    // A record carries its fields as a map without the map's own two-byte type code, hence
    // subspan(2). The last four of the six bytes above are the record's id.
    out.writeBytes(std::span(map).subspan(2));
    return bytes;
}

TEST(Serializer, WritesAndReadsBackEachKind) {
    // 4294967296.0 is too large for a 32-bit integer, and -0.0 would lose its sign as one, so both
    // go out as reals. A map's count takes keys and values singly: one pair gives 2. The key "3"
    // travels as an integer.
    for (const auto& [value, bytes] : std::vector<std::pair<Value, std::string>>{
             {5, "00 45 00 00 00 05"},
             {true, "00 49 01"},
             {nullptr, "00 6E"},
             {"ab", "00 41 00 02 61 62"},
             {0.5, "00 46 3F E0 00 00 00 00 00 00"},
             {4294967296.0, "00 46 41 F0 00 00 00 00 00 00"},
             {-0.0, "00 47 80 00 00 00"},
             {listOf(), "00 4C 00 00 00 00"},
             {Map{{"k", 1}}, "00 6D 00 00 00 02 00 41 00 01 6B 00 45 00 00 00 01"},
             {Map{{"3", nullptr}}, "00 6D 00 00 00 02 00 45 00 00 00 03 00 6E"}}) {
        EXPECT_EQ(Serializer::serialize(value), hex(bytes)) << value;
        EXPECT_EQ(read(hex(bytes)), value);
    }
}

TEST(Serializer, SendsBytesAsAListOfSignedIntegers) {
    EXPECT_EQ(Serializer::serialize(hex("FF 01")), hex("00 4C 00 00 00 02 00 45 FF FF FF FF 00 45 00 00 00 01"));
}

TEST(Serializer, ReadsWhatOnlyTheServerWrites) {
    // An odd map count leaves the last key without a value: in the last row key 1 is first true,
    // then comes again with nothing behind it and ends as null.
    for (const auto& [bytes, value] : std::vector<std::pair<std::string, Value>>{
             {"00 42 FF", -1},
             {"00 44 FF FE", -2},
             {"00 43 00 E7", "ç"},
             {"00 43 20 AC", "€"},
             {"00 47 40 40 00 00", 3},
             {"00 48 3F E0 00 00 00 00 00 00", 0.5},
             {"00 49 07", true},
             {"00 6C 00 00 00 02 00 61 00 00 00 00 00 61 00 00 00 01 09", listOf(Bytes(), Bytes{9})},
             {"00 6D 00 00 00 03 00 42 01 00 49 01 00 42 01", Map{{1, nullptr}}}}) {
        EXPECT_EQ(read(hex(bytes)), value) << bytes;
    }
}

TEST(Serializer, RefusesBadInput) {
    std::string deep;
    // 100,000 lists, one inside the other, must be refused for their depth before reading them can
    // exhaust the stack.
    for (int i = 0; i < 100'000; ++i) {
        deep += "00 4C 00 00 00 01 ";
    }
    for (const auto& [bytes, reason] :
         std::vector<std::pair<Bytes, std::string>>{{hex("00 4A"), "Unknown type to deserialize: J"},
                                                    {hex("00 54 00 00 00 00"), "Unknown type to deserialize: T"},
                                                    {hex("00 69"), "ID not implemented!"},
                                                    {hex("00 45 00 00"), "ends before"},
                                                    {hex("00 41 00 05 61"), "ends before"},
                                                    {hex("00 61 FF FF FF FF"), "count"},
                                                    {hex("00 61 00 00 00 02 01"), "count"},
                                                    {hex("00 4C 7F FF FF FF 00 6E"), "count"},
                                                    {hex(deep + "00 6E"), "nested"},
                                                    {record("no.such.Class", {}), "no.such.Class"}}) {
        EXPECT_THAT([&input = bytes] { read(input); }, testing::ThrowsMessage<ValueError>(testing::HasSubstr(reason)));
    }
}

TEST(Serializer, RefusesATextThatItsLengthFieldCannotHold) {
    // 65535 is the most that a two-byte length can hold.
    EXPECT_EQ(read(Serializer::serialize(std::string(65535, 'x'))).asString().size(), 65535U);
    EXPECT_THROW(Serializer::serialize(std::string(65536, 'x')), ValueError);
}

TEST(Serializer, ConvertsRecordFieldsAndSkipsUnknownOnes) {
    const Map fields{{"VERSION", "1"}, {"id", 42}, {"coins", 9.9}, {"newUser", 1}, {"email", nullptr}, {"shoe", 40}};
    const auto user = read(record("com.vorlune.mobile.game.QXMEUser", fields)).to<QXMEUser>();
    EXPECT_EQ(user.id, "42");
    EXPECT_EQ(user.coins, 9);
    EXPECT_TRUE(user.newUser);
    EXPECT_EQ(user.email, "");
    // A field that the record does not bring keeps its default, here NaN. VERSION is no field of
    // the user either, but it is passed over without a log entry.
    EXPECT_TRUE(std::isnan(user.lastAvatarChange));
    EXPECT_TRUE(test::wasLogged("Property not found: com.vorlune.mobile.game.QXMEUser.shoe"));
    EXPECT_FALSE(test::wasLogged("VERSION"));
}

TEST(Serializer, SendsRecordsUnderTheirOtherNameWithRisingIds) {
    const Value data = read(record("com.vorlune.mobile.graphics.tournament.QXMETournamentTeam", {{"pos", 2}}));
    Bytes expected = record("com.vorlune.mobile.game.QXMETournamentTeam",
                            {{"id", 0}, {"pos", 2}, {"players", listOf()}, {"pv", 0}, {"pj", 0}, {"VERSION", "1"}});
    for (const std::uint8_t id : {0, 1}) {
        // Byte 5 is the low byte of the id, which rises by one with each record written, while the
        // other bytes stay the same. The team was read with pos alone; its other fields go out
        // with their defaults.
        expected[5] = id;
        EXPECT_EQ(Serializer::serialize(data), expected);
    }
}

} // namespace
} // namespace kelmora
