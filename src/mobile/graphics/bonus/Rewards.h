#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"

namespace kelmora {

/// Asks the server for a bonus and shows the coins won on whichever screen is active by then. `then` runs when the
/// player has dismissed them. A refusal shows nothing.
void claimCoins(const std::string& method, const Args& args = {}, Callback<> then = {});

/// Reports an analytics event whose label is the user's nick followed by `deed`.
void trackOffer(const std::string& category, const std::string& action, const std::string& deed, double value = 0);

} // namespace kelmora
