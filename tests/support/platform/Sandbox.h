#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace kelmora::test {

/// What tests, benchmarks and the monkey run in: Qt with no window, the virtual clock, a seeded random source, an
/// empty data folder, and the log kept for inspection. KELMORA_DEBUG=1 also prints the log.
class Sandbox {
public:
    Sandbox(int& argc, char** argv);
    ~Sandbox();
};

/// Every line logged so far, at any level.
const std::vector<std::string>& loggedLines();

/// Whether a line at any level holds `text`.
bool wasLogged(std::string_view text);

/// Logged errors fail a test unless it takes them: `EXPECT_TRUE(takeError("Error in"))` takes all that hold the text.
bool takeError(std::string_view text);
std::vector<std::string> takeErrors();

/// Empties the log.
void forgetLog();

} // namespace kelmora::test
