/*
 * Passes each line with its level to one replaceable sink shared by the whole process, or prints
 * it with its tag to standard error while no sink is set.
 */
#include "platform/core/Log.h"

#include <cstdio>
#include <cstdlib>

namespace kelmora::logging {
namespace {

// Never destroyed: singletons may log while the process ends.
Sink& currentSink() {
    static auto* sink = new Sink;
    return *sink;
}

void write(Level level, const char* tag, std::string_view line) {
    // Looked up once, at the first line logged. It filters standard error only; a sink receives
    // debug lines too.
    static const bool verbose = std::getenv("KELMORA_DEBUG") != nullptr;
    if (currentSink())
        currentSink()(level, line);
    else if (level != Level::Debug || verbose)
        std::fprintf(stderr, "%s: %.*s\n", tag, static_cast<int>(line.size()), line.data());
}

} // namespace

void debug(std::string_view line) {
    write(Level::Debug, "debug", line);
}
void warning(std::string_view line) {
    write(Level::Warning, "warning", line);
}
void error(std::string_view line) {
    write(Level::Error, "error", line);
}
void setSink(Sink sink) {
    currentSink() = std::move(sink);
}

} // namespace kelmora::logging
