#pragma once

namespace kelmora {

/// Gives `Areas` the screens that lie above those who open them.
void installAreas();

} // namespace kelmora
