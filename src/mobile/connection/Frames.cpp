/*
 * Turns calls into length-prefixed frames and cuts a received byte stream back into calls and
 * heartbeats. A frame is the begin mark, the body length, and a body of name, argument count,
 * arguments and end mark. Received bytes go in through `append`, and `next` yields one step at a
 * time, so it is called repeatedly until it needs more.
 */
#include "mobile/connection/Frames.h"

namespace kelmora {
namespace {

// The begin mark and the four-byte length.
constexpr std::size_t HEADER_SIZE = 5;
constexpr std::size_t MAX_ARGUMENTS = 127;

// Fills `call` as it reads, so after a throw its contents are only partly those of the frame.
void decodeBody(ByteReader body, RemoteCall& call) {
    call.name = body.readText();
    const std::size_t count = body.read<std::uint8_t>();
    if (count > MAX_ARGUMENTS) {
        throw ValueError("Invalid argument count.");
    }
    call.args.clear();
    call.args.reserve(count);
    while (call.args.size() < count) {
        call.args.push_back(Serializer::deserialize(body));
    }
    if (body.read<std::uint8_t>() != METHOD_END) {
        throw ValueError("Invalid method ending.");
    }
}

} // namespace

Bytes encodeFrame(std::string_view name, const Value::List& args, Serializer::Dialect dialect) {
    // Checked before the count is narrowed to one byte, where 256 arguments would be written as 0.
    if (args.size() > MAX_ARGUMENTS) {
        throw ValueError("Too many arguments for " + std::string(name));
    }
    Bytes body;
    ByteWriter bodyOut(body);
    bodyOut.writeText(name);
    bodyOut.write(static_cast<std::uint8_t>(args.size()));
    for (const Value& arg : args) {
        Serializer::serialize(arg, bodyOut, dialect);
    }
    bodyOut.write(METHOD_END);
    if (body.size() > MAX_FRAME_BODY) {
        throw ValueError("The call " + std::string(name) + " is too large for a frame.");
    }

    Bytes frame;
    ByteWriter out(frame);
    out.write(METHOD_BEGIN);
    out.writeCount(body.size());
    out.writeBytes(body);
    return frame;
}

void FrameReader::append(std::span<const std::uint8_t> bytes) {
    // Dropping the consumed part only once it is the larger half keeps the moving of bytes linear.
    if (position_ >= buffer_.size() - position_) {
        buffer_.erase(buffer_.begin(), buffer_.begin() + static_cast<std::ptrdiff_t>(position_));
        position_ = 0;
    }
    buffer_.insert(buffer_.end(), bytes.begin(), bytes.end());
}

FrameReader::Step FrameReader::next(RemoteCall& call) {
    // Bytes that are neither a begin mark nor a heartbeat are skipped between frames.
    while (position_ < buffer_.size() && buffer_[position_] != METHOD_BEGIN) {
        if (buffer_[position_++] == HEART_BEAT) {
            return Step::Heartbeat;
        }
    }
    if (buffer_.size() - position_ < HEADER_SIZE) {
        return Step::NeedMore;
    }
    ByteReader in{std::span(buffer_).subspan(position_ + 1)};
    // Read as unsigned, a negative length is simply too large.
    const std::size_t length = in.read<std::uint32_t>();
    if (length > MAX_FRAME_BODY) {
        return Step::Broken;
    }
    if (in.remaining() < length) {
        // The position still points at the begin mark, so the next try reads the same header
        // again.
        return Step::NeedMore;
    }
    // Moves past the frame before decoding, so that a throw leaves the reader at the next one. A
    // body of 20 bytes advances it by 25.
    position_ += HEADER_SIZE + length;
    decodeBody(ByteReader(in.readBytes(length)), call);
    return Step::Call;
}

} // namespace kelmora
