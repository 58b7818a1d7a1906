#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <typeinfo>

namespace kelmora {

/// Runs one entry from the event loop: an error is reported to the last-resort handler and the app goes on.
/// Returns whether `entry` ran to its end.
bool guarded(const std::function<void()>& entry);

/// Replaces the last-resort handler, which by default writes the error to the log. Empty restores that.
void setUncaughtHandler(std::function<void(const std::exception&)> handler);

/// Keeps `object` alive until the outermost guarded entry has returned, so that code further up the stack
/// can go on using a reference to something that was just removed.
void keepUntilIdle(std::shared_ptr<const void> object);

/// The name of a class without its namespaces: `className(typeid(*screen))`.
std::string className(const std::type_info& type);

} // namespace kelmora
