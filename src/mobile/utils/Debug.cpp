/*
 * Turns a value into text once, logs it and emits the same text to the listeners, which are kept
 * on one process-wide signal created on first use. Stack traces go to the log alone.
 */
#include "mobile/utils/Debug.h"

#include "platform/core/Log.h"
#include "platform/core/Signal.h"

#include <array>
#include <cstdlib>
#include <execinfo.h>

namespace kelmora {
namespace {

Signal<const std::string&>& listeners() {
    // Never destroyed: singletons may print while the process ends.
    static auto* signal = new Signal<const std::string&>;
    return *signal;
}

} // namespace

void Debug::print(const Value& value) {
    const std::string text = value.toString();
    logging::debug(text);
    listeners().emit(text);
}

void Debug::addPrintListener(Callback<const std::string&> listener) {
    listeners().connect(std::move(listener));
}

std::string Debug::stackTrace() {
    std::array<void*, 16> frames{};
    const int count = backtrace(frames.data(), static_cast<int>(frames.size()));
    const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames.data(), count), std::free);
    std::string text;
    // Frame 0 is stackTrace itself and is skipped. When backtrace_symbols returns null, the loop
    // does not run and the text stays empty.
    for (int i = 1; names && i < count; ++i) {
        text.append("\n").append(names.get()[i]);
    }
    return text;
}

void Debug::PrintStackTrace() {
    logging::debug(stackTrace());
}

} // namespace kelmora
