/*
 * Checks how command line words become Options, and that senseless ones throw
 * std::invalid_argument.
 */
#include "platform/window/Options.h"

#include <gtest/gtest.h>

namespace kelmora {
namespace {

TEST(Options, ReadsWhatAPhoneWouldSupply) {
    // Only the first = splits a parameter, so url=a=b gives url the value a=b.
    const auto options =
        Options::parse({"--size", "640x1137", "--dpi", "320", "--param", "url=a=b", "kelmora://truco"});
    EXPECT_EQ(options.size, (Size{640, 1137}));
    EXPECT_EQ(options.dpi, 320);
    EXPECT_EQ(options.parameters.at("url"), "a=b");
    EXPECT_EQ(options.link, "kelmora://truco");
}

TEST(Options, AcceptsTheWordsWithWhichADesktopBringsItBack) {
    // The session's id must be taken together with its option, or it would count as a second link.
    const auto options = Options::parse({"-session", "2ad1a0b7e-6f61-4c_1798", "kelmora://truco"});
    EXPECT_EQ(options.link, "kelmora://truco");
}

TEST(Options, RefusesWhatMakesNoSense) {
    // Two plain words fail as well, since there is room for one link only.
    const std::vector<std::vector<std::string>> lines = {
        {"--size"},   {"--size", "640"}, {"--size", "640x0"},        {"--size", "640x480x3"}, {"--dpi", "many"},
        {"--colour"}, {"a", "b"},        {"--res", "no/such/place"}, {"--param", "=x"}};
    for (const auto& line : lines)
        EXPECT_THROW(Options::parse(line), std::invalid_argument) << line.back();
}

} // namespace
} // namespace kelmora
