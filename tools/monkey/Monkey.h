#pragma once

#include "monkey/Arguments.h"
#include "support/app/AppTest.h"
#include "support/platform/Canvas.h"

namespace kelmora::monkey {

/// What the app is up against.
enum class Server {
    None,
    Sound,  ///< answers properly and opens tables, but the link is cut now and then
    Broken, ///< also sends any call with any arguments, and replies at random
};

/// Uses the real app at random. What it finds wrong it throws; crashes and leaks are the sanitizers' to report.
class Monkey : public test::AppTest {
public:
    Monkey(std::uint64_t seed, Server mode);

    /// Returns false once it has made the app exit.
    bool step();

    /// Backs out of whatever is open, down to the game grid.
    void escape();

    /// Opens and leaves practice tables; returns by how many bytes the heap grew over the second half.
    long cycleTables(int rounds);

private:
    void TestBody() override {}

    void touch();
    /// Where a finger reaches a random control.
    std::optional<Point> pickControl();
    Point anywhere();
    void turn();
    void openTable();
    void disturbLink();
    void sendCall();
    void sendReply();
    void backOut();
    void checkFront();
    void checkLog();

    RandomSource random_;
    Arguments arguments_{random_};
    Server mode_;
    test::Canvas canvas_{0.25};
    int steps_ = 0;
};

} // namespace kelmora::monkey
