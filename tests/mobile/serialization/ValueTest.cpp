/*
 * Pins how a Value sorts, converts and compares what it is given. Two kinds of access run through
 * the tests: asInt(), asString() and at() demand a fitting value and throw ValueError otherwise,
 * while toInt(), toBool() and toString() make something of each value tried here. The remaining
 * tests cover lists as arguments, assignment from an own element, and the keys of a Map.
 */
#include "mobile/serialization/Value.h"

#include "mobile/game/QXMEUser.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

TEST(Value, WholeNumbersOf32BitsAreIntegers) {
    EXPECT_EQ(Value(5.0).asInt(), 5);
    EXPECT_EQ(Value(std::size_t{7}).asInt(), 7);
    EXPECT_EQ(Value(0xFFFFFFFFU).asInt(), -1);
    for (const Value& real : listOf(0.5, -0.0, 2147483648.0, std::int64_t{1'767'268'800'000}, NAN)) {
        EXPECT_EQ(real.kind(), Value::Kind::Real) << real;
    }
}

TEST(Value, ConvertsLeniently) {
    struct Case {
        Value value;
        int integer;
        bool truth;
        const char* text;
    };
    // 4294967301 is 2^32 + 5 and wraps to 5. A text is true when it is not empty, even if it is no
    // number, and a null inside a list prints as nothing.
    for (const Case& c : std::vector<Case>{{nullptr, 0, false, "null"},
                                           {true, 1, true, "true"},
                                           {-2.9, -2, true, "-2.9"},
                                           {4294967301.0, 5, true, "4294967301"},
                                           {NAN, 0, false, "NaN"},
                                           {" 12 ", 12, true, " 12 "},
                                           {"0xFF", 255, true, "0xFF"},
                                           {"12px", 0, true, "12px"},
                                           {"", 0, false, ""},
                                           {listOf(1, nullptr, listOf("a", 2)), 0, true, "1,,a,2"}}) {
        EXPECT_EQ(c.value.toInt(), c.integer) << c.value;
        EXPECT_EQ(c.value.toBool(), c.truth) << c.value;
        EXPECT_EQ(c.value.toString(), c.text);
    }
    EXPECT_EQ(Value().to<std::string>(), "");
    EXPECT_EQ(Value().to<std::optional<std::string>>(), std::nullopt);
    EXPECT_EQ(Value(1.7e12).to<std::int64_t>(), 1'700'000'000'000);
    EXPECT_THAT(Value(listOf("1", 2.5)).to<std::vector<int>>(), testing::ElementsAre(1, 2));
}

TEST(Value, AnotherKindThrows) {
    EXPECT_THROW(Value("5").asInt(), ValueError);
    EXPECT_THROW(Value().asString(), ValueError);
    EXPECT_THROW(Value(listOf(1)).at(1), ValueError);
    EXPECT_THROW(Value(3).to<std::vector<int>>(), ValueError);
    EXPECT_THROW(Value(Map()).to<QXMEUser>(), ValueError);
}

TEST(Value, AListInBracesIsOneArgument) {
    const Value::List list{1, 2};
    // count(list) hands over the list as the arguments themselves, count({list}) a list of
    // arguments whose one entry is list.
    const auto count = [](const Args& args) { return args.size(); };
    EXPECT_EQ(count({list}), 1U);
    EXPECT_EQ(count(list), 2U);
    EXPECT_EQ(Value(listOf(list)).debugText(), "[[1, 2]]");
}

TEST(Value, CanBeAssignedItsOwnElement) {
    Value value = listOf(listOf("a long text that lives on the heap"));
    // The source is part of what the assignment replaces, so it must be taken out before the old
    // content is destroyed.
    value = value.at(0);
    value = value.at(0);
    EXPECT_EQ(value, "a long text that lives on the heap");
}

TEST(Map, KeysAreTextsAndPlainDecimalOnesAreListedAsIntegers) {
    Map map{{7, "a"}, {"07", "b"}, {"2147483648", "c"}, {"-1", "d"}, {"k", nullptr}};
    EXPECT_EQ(map.getValue("7"), "a");
    // 7 and "7" are the same key. "07" has a leading zero and 2147483648 exceeds an int, so they
    // are listed as texts, and so is "-1".
    EXPECT_THAT(map.getKeys(), testing::UnorderedElementsAre(7, "07", "2147483648", "-1", "k"));
    // The key k exists, but its null does not count as a value; it does count in length(), 5 - 1 =
    // 4.
    EXPECT_FALSE(map.hasValue("k"));
    map.removeValue("7");
    EXPECT_EQ(map.length(), 4U);
    EXPECT_EQ((Map{{"a", 1}, {"b", nullptr}}).toString(), "{a=1, b=null}");
}

} // namespace
} // namespace kelmora
