#pragma once

#include "mobile/serialization/Serializer.h"

namespace kelmora {

inline constexpr std::uint8_t METHOD_BEGIN = 'm';
inline constexpr std::uint8_t METHOD_END = 'M';
inline constexpr std::uint8_t HEART_BEAT = 'H';
/// Written alone, just before the client closes the socket.
inline constexpr std::uint8_t GOODBYE = 0xFF;
inline constexpr std::size_t MAX_FRAME_BODY = 16 * 1024 * 1024;

/// "Class.method" and its arguments.
struct RemoteCall {
    std::string name;
    Value::List args;
};

/// A whole call frame. Throws `ValueError` when the call cannot be written.
Bytes encodeFrame(std::string_view name, const Value::List& args,
                  Serializer::Dialect dialect = Serializer::Dialect::Wire);

/// Cuts the incoming byte stream into heartbeats and calls, however it was split on the way.
class FrameReader {
public:
    enum class Step {
        NeedMore,
        Heartbeat,
        Call,
        /// A frame has an impossible length, so nothing after it can be trusted.
        Broken,
    };

    void append(std::span<const std::uint8_t> bytes);

    /// Takes the next frame; `call` is filled for `Step::Call`. A frame that cannot be decoded throws `ValueError`
    /// and is dropped, and reading can go on after it.
    Step next(RemoteCall& call);

private:
    Bytes buffer_;
    std::size_t position_ = 0;
};

} // namespace kelmora
