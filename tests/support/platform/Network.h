#pragma once

namespace kelmora::test {

/// Runs Qt's loop until all loopback traffic has been delivered and every HTTP request has ended or is being held by
/// the scripted site. It never sleeps and does not move the virtual clock. Tells whether anything happened.
bool settleNetwork();

} // namespace kelmora::test
