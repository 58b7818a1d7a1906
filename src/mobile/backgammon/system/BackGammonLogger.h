#pragma once

#include "platform/core/Log.h"

#include <string>

/// The debug log that the backgammon engine and table share. Nothing is sent or stored.
namespace kelmora::backgammon::BackGammonLogger {

inline void log(const std::string& text) {
    logging::debug("BackGammon: " + text);
}

} // namespace kelmora::backgammon::BackGammonLogger
