#pragma once

namespace kelmora {

/// Enters every table of this build into the table factory.
void registerTables();

} // namespace kelmora
