/*
 * Checks calls made by name: arguments are converted to the parameter types of the registered
 * function, missing ones are filled from defaults, and bad calls throw.
 */
#include "mobile/connection/CallTable.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

struct Table : CallTarget {
    Value::List enter(const std::string& nick, int seat, std::optional<std::string> avatar, bool bot) {
        return {nick, seat, avatar, bot};
    }
    void registerCalls(CallTable& calls) override {
        // The trailing values are the defaults for avatar and bot, so two arguments are the least
        // a caller may give.
        calls.add("enter", this, &Table::enter, "av01", false);
        calls.add("name", [] { return "base"; });
    }
};

struct ChessTable : Table {
    void registerCalls(CallTable& calls) override {
        Table::registerCalls(calls);
        // Registered after the base's entry of the same name, which it replaces.
        calls.add("name", [] { return "chess"; });
    }
};

TEST(CallTable, ConvertsArgumentsAndFillsInDefaults) {
    ChessTable table;
    EXPECT_EQ(table.invoke("enter", {7, "2"}), listOf("7", 2, "av01", false));
    // A null that is passed stays null; the default is only for an absent argument.
    EXPECT_EQ(table.invoke("enter", {"ana", 1, nullptr}), listOf("ana", 1, nullptr, false));
    EXPECT_EQ(table.invoke("enter", {"ana", 1, "x", 1}), listOf("ana", 1, "x", true));
    EXPECT_EQ(table.invoke("name"), "chess");
}

TEST(CallTable, RefusesUnknownNamesAndWrongCounts) {
    Table table;
    EXPECT_THROW(table.invoke("registerCalls"), CallError);
    EXPECT_THROW(table.invoke("enter", {"ana"}), CallError);
    EXPECT_THROW(table.invoke("name", {1}), CallError);
}

} // namespace
} // namespace kelmora
