#pragma once

#include "platform/core/Owner.h"

#include <chrono>
#include <cstddef>
#include <string>

namespace kelmora {

struct HttpRequest {
    enum class Method { Get, Post };

    /// Goes out as it stands, also "%uXXXX"; only blanks, controls and non-ASCII bytes are percent-encoded.
    std::string url;
    Method method = Method::Get;
    std::chrono::milliseconds timeout = std::chrono::seconds(30);
};

struct HttpResponse {
    /// Whatever the site answered (the account service uses 901 to 912), or 0 when no whole answer came.
    int status = 0;
    std::string body;
    /// Why the status is 0.
    std::string error;

    bool ok() const { return status >= 200 && status < 300; }
};

/// Requests to http and https addresses; redirects are followed to those schemes only, and from https only to https.
/// Packed answers are neither asked for nor unpacked.
namespace http {

/// Larger answers fail: nothing the app fetches comes near it.
inline constexpr std::size_t MAX_BODY_BYTES = 16 << 20;

/// `done` runs exactly once, from the loop, unless its owner is gone by then.
void send(const HttpRequest& request, Callback<const HttpResponse&> done);
void get(const std::string& url, Callback<const HttpResponse&> done);

/// Requests that have not ended yet.
int pendingCount();

} // namespace http
} // namespace kelmora
