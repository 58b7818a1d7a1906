#pragma once

#include <functional>

namespace kelmora {

/// Reads the command line, opens the window, calls `start` to put the app on the stage, and runs until it exits.
/// Returns the process's exit code.
int runApp(int argc, char** argv, const std::function<void()>& start);

} // namespace kelmora
