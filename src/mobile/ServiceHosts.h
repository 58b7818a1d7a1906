#pragma once

namespace kelmora {

/// Gives the native services, which lie below the screens, their view of what is on the screen.
void installServiceHosts();

} // namespace kelmora
