#pragma once

#include "selfplay/HeadlessTable.h"

#include <gtest/gtest.h>

namespace kelmora::test {

/// One engine at its headless table. Each action gives what the engine has told the table since the last one.
template <class Table, BotLevel LEVEL>
class EngineTest : public testing::Test {
protected:
    std::vector<std::string> wait(Seconds span) {
        Scheduler::getInstance().advance(span);
        return table.takeCalls();
    }

    std::vector<std::string> send(std::string_view name, const Args& args = {}) {
        engine.invoke(name, args);
        return table.takeCalls();
    }

    Table table{selfplay::GameSetup{LEVEL}};
    decltype(table.engine()) engine = table.engine();
};

} // namespace kelmora::test
