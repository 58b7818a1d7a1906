#pragma once

#include "platform/display/Geometry.h"

#include <map>
#include <string>
#include <vector>

namespace kelmora {

/// The command line, which stands in for what a phone would supply.
struct Options {
    static const char* const USAGE;

    Size size{1137, 640};
    double dpi = 160;
    std::string dataDirectory;
    std::string resourceDirectory;
    std::map<std::string, std::string> parameters;
    std::string link;
    /// Where a desktop starts again what was open at the logout: the id by which it waits for the app.
    std::string session;
    bool help = false;
    bool version = false;

    /// Throws std::invalid_argument, with one line for the user.
    static Options parse(const std::vector<std::string>& arguments);
};

} // namespace kelmora
