#pragma once

namespace kelmora {

/// Puts the desktop behind the device's interfaces: facts, lifecycle, speaker, keychain, clipboard, links, camera,
/// gallery and web views. Call it once, right after the Qt application is made. Nothing heavy starts before first use.
void installDesktopDevice();

} // namespace kelmora
