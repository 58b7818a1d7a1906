/*
 * Runs entry points so that a std::exception is reported instead of escaping, and delays the
 * destruction of objects handed over meanwhile. Calls may nest: a shared depth counter shows which
 * one is outermost, and that one releases the kept objects.
 */
#include "platform/core/Guard.h"

#include "platform/core/Log.h"

#include <cxxabi.h>
#include <utility>
#include <vector>

namespace kelmora {
namespace {

struct Loop {
    int depth = 0;
    std::vector<std::shared_ptr<const void>> kept;
    std::function<void(const std::exception&)> uncaught;
};

// Never destroyed: singletons remove their children while the process ends.
Loop& loop() {
    static auto* instance = new Loop;
    return *instance;
}

// If the handler itself throws, both its error and the original one are logged.
void report(const std::exception& error) {
    try {
        if (loop().uncaught)
            return loop().uncaught(error);
    } catch (const std::exception& second) {
        logging::error(std::string("The last-resort handler failed: ") + second.what());
    }
    logging::error(std::string("Uncaught Error: ") + error.what());
}

} // namespace

bool guarded(const std::function<void()>& entry) {
    Loop& state = loop();
    ++state.depth;
    bool completed = true;
    try {
        entry();
    } catch (const std::exception& error) {
        completed = false;
        report(error);
    }
    // A destructor may hand over more objects.
    while (state.depth == 1 && !state.kept.empty())
        std::exchange(state.kept, {}).clear();
    // The depth drops only after the clean-up, so that objects handed over by destructors are
    // still kept and then released by the loop above.
    --state.depth;
    return completed;
}

void setUncaughtHandler(std::function<void(const std::exception&)> handler) {
    loop().uncaught = std::move(handler);
}

// Outside any guarded call nothing is stored, and the reference is dropped on return.
void keepUntilIdle(std::shared_ptr<const void> object) {
    if (object && loop().depth > 0)
        loop().kept.push_back(std::move(object));
}

std::string className(const std::type_info& type) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    const std::string name = readable ? readable.get() : type.name();
    // Searching backwards from the first '<' ignores scopes in template arguments:
    // "a::List<b::Item>" gives "List<b::Item>".
    const auto scope = name.rfind(':', name.find('<'));
    return scope == std::string::npos ? name : name.substr(scope + 1);
}

} // namespace kelmora
