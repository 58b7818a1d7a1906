// A libFuzzer target for everything that reads the server's bytes. Run it with tools/fuzz.

#include "mobile/connection/CallText.h"
#include "mobile/connection/Frames.h"

#include <cstdlib>

namespace {

using namespace kelmora;

/// What the reader makes of the stream when it arrives in pieces of `pieceSize` bytes.
std::string readFrames(std::span<const std::uint8_t> stream, std::size_t pieceSize) {
    FrameReader reader;
    std::string transcript;
    RemoteCall call;
    for (;;) {
        try {
            switch (reader.next(call)) {
            case FrameReader::Step::Broken: return transcript + "broken";
            case FrameReader::Step::Heartbeat: transcript += "heartbeat;"; break;
            case FrameReader::Step::Call: transcript += callText(call.name, call.args); break;
            case FrameReader::Step::NeedMore:
                if (stream.empty()) {
                    return transcript;
                }
                const auto piece = stream.first(std::min(pieceSize, stream.size()));
                stream = stream.subspan(piece.size());
                reader.append(piece);
                break;
            }
        } catch (const ValueError& error) {
            transcript += error.what();
        }
    }
}

void readValue(std::span<const std::uint8_t> input) {
    ByteReader in(input);
    Value value;
    try {
        value = Serializer::deserialize(in);
    } catch (const ValueError&) {
        return;
    }
    value.toInt();
    const std::string text = value.debugText();
    // A record is written under another name than it is read, and with fields that it did not come with.
    if (text.find("com.vorlune") != std::string::npos) {
        return;
    }
    const Bytes written = Serializer::serialize(value, Serializer::Dialect::Exact);
    ByteReader again(written);
    if (Serializer::deserialize(again, Serializer::Dialect::Exact).debugText() != text) {
        std::abort();
    }
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::span input(data, size);
    if (readFrames(input, size) != readFrames(input, 1 + size % 7)) {
        std::abort();
    }
    readValue(input);
    return 0;
}
