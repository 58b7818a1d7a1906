/*
 * Turns the words of the command line into an Options value, or throws std::invalid_argument with
 * a text for the user. parse goes through the words once and passes each option that needs a
 * value, together with the word after it, to setOption, which converts, checks and stores it. A
 * failed check leaves nothing half set for the caller, since the Options being filled is local to
 * parse.
 */
#include "platform/window/Options.h"

#include <charconv>
#include <filesystem>

namespace kelmora {
namespace {

constexpr int MIN_SIDE = 200;
constexpr int MAX_SIDE = 8192;
constexpr int MAX_DPI = 1000;

/// 0 unless the whole text is a number within the limits.
int numberWithin(std::string_view text, int low, int high) {
    int value = 0;
    const char* end = text.data() + text.size();
    // "12px" stops short of the end. An empty or overflowing number does reach it but leaves
    // `value` at 0, which is below every `low` passed here.
    return std::from_chars(text.data(), end, value).ptr == end && value >= low && value <= high ? value : 0;
}

void require(bool holds, const std::string& option, const std::string& wanted, const std::string& given) {
    if (!holds)
        throw std::invalid_argument(option + " takes " + wanted + ", not \"" + given + "\"");
}

void setOption(Options& options, const std::string& option, const std::string& value) {
    if (option == "--size") {
        const auto cross = value.find('x');
        // Without an "x", `cross + 1` wraps round to 0 and both sides read the whole text: "800"
        // would pass as 800 by 800, so `cross` is checked too.
        options.size.width = numberWithin(value.substr(0, cross), MIN_SIDE, MAX_SIDE);
        options.size.height = numberWithin(value.substr(cross + 1), MIN_SIDE, MAX_SIDE);
        require(cross != value.npos && options.size.width > 0 && options.size.height > 0, option,
                "WIDTHxHEIGHT, each from " + std::to_string(MIN_SIDE) + " to " + std::to_string(MAX_SIDE), value);
    } else if (option == "--dpi") {
        options.dpi = numberWithin(value, 1, MAX_DPI);
        require(options.dpi > 0, option, "a number from 1 to " + std::to_string(MAX_DPI), value);
    } else if (option == "--data-dir") {
        std::error_code error;
        // The error is not looked at: whether the folder was there before or has just been made,
        // the next line decides.
        std::filesystem::create_directories(value, error);
        require(std::filesystem::is_directory(value, error), option, "a folder", value);
        options.dataDirectory = value;
    } else if (option == "--res") {
        std::error_code error;
        require(std::filesystem::is_directory(value, error), option, "an existing folder", value);
        options.resourceDirectory = value;
    } else if (option == "-session") {
        options.session = value;
    } else {
        const auto equals = value.find('=');
        // The value is not repeated: it may be a token.
        if (equals == value.npos || equals == 0)
            throw std::invalid_argument("--param takes NAME=VALUE");
        // Split at the first "=", so "a=b=c" sets a to "b=c". A name given again replaces its
        // earlier value.
        options.parameters[value.substr(0, equals)] = value.substr(equals + 1);
    }
}

} // namespace

// The defaults named here repeat the initialisers in Options, so change both together.
const char* const Options::USAGE = R"(Usage: kelmora [OPTION]... [LINK]

  --size WxH          the screen of the device (default 1137x640)
  --dpi N             its density (default 160); up to five inches long, it is a phone
  --data-dir DIR      where the settings are kept
  --res DIR           files there take precedence over the shipped ones, by their path below res/
  --param NAME=VALUE  a launch parameter, such as userLocale=en_US; may be repeated
  --help              show this text
  --version           show the version
  LINK                a link that opens a game or a table
)";

Options Options::parse(const std::vector<std::string>& arguments) {
    Options options;
    for (auto next = arguments.begin(); next != arguments.end();) {
        const std::string& word = *next++;
        if (word == "--help") {
            // Reading goes on, so a bad word after this one still throws.
            options.help = true;
        } else if (word == "--version") {
            options.version = true;
        } else if (word == "--size" || word == "--dpi" || word == "--data-dir" || word == "--res" ||
                   word == "--param" || word == "-session") {
            if (next == arguments.end())
                throw std::invalid_argument(word + " needs a value");
            // The next word is taken even if it looks like an option: "--dpi --help" fails as a
            // bad density.
            setOption(options, word, *next++);
        } else if (word.starts_with('-')) {
            throw std::invalid_argument("unknown option " + word);
        } else if (!options.link.empty()) {
            throw std::invalid_argument("only one link can be opened");
        } else {
            options.link = word;
        }
    }
    return options;
}

} // namespace kelmora
