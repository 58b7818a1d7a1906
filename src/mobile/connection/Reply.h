#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"
#include "platform/time/Duration.h"

namespace kelmora {

/// Receives the result of a remote call, or the data of its exception: `own([this](const Value& coins) { ... })`.
using Reply = Callback<const Value&>;

inline constexpr Seconds DEFAULT_CACHE_TIME = 60s;

} // namespace kelmora
