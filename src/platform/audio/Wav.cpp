/*
 * Finds the sample data in a WAV file by walking its chunks, and reads single samples as 16 bits.
 * The result only points into the file's bytes, which must outlive it.
 */
#include "platform/audio/Wav.h"

#include <QtEndian>

namespace kelmora {

std::optional<Wav> Wav::parse(std::string_view file) {
    constexpr std::size_t CHUNK_HEADER = 8, MAX_FRAME = 8;
    constexpr int PLAIN = 1;
    if (file.size() < 12 || !file.starts_with("RIFF") || file.substr(8, 4) != "WAVE")
        return std::nullopt;
    const auto half = [&](std::size_t at) { return qFromLittleEndian<quint16>(file.data() + at); };
    const auto word = [&](std::size_t at) { return qFromLittleEndian<quint32>(file.data() + at); };
    Wav wav;
    for (std::size_t at = 12; at + CHUNK_HEADER <= file.size();) {
        const std::string_view name = file.substr(at, 4);
        // substr shortens a chunk whose stated length runs past the end of the file.
        const std::string_view content = file.substr(at + CHUNK_HEADER, word(at + 4));
        at += CHUNK_HEADER;
        if (name == "fmt " && content.size() >= 16 && half(at) == PLAIN)
            wav = {.rate = word(at + 4), .channels = half(at + 2), .width = quint16(half(at + 14) / 8)};
        const std::size_t frame = wav.channels * wav.width;
        if (name == "data" && wav.rate > 0 && frame >= 1 && frame <= MAX_FRAME) {
            // Drops an incomplete last frame: in 16-bit stereo a frame has 4 bytes, so 10 bytes
            // become 8.
            wav.data = content.substr(0, content.size() - content.size() % frame);
            return wav;
        }
        // Chunks are padded to even lengths, so 5 bytes of content take up 6.
        at += content.size() + content.size() % 2;
    }
    return std::nullopt;
}

std::int16_t Wav::operator[](std::size_t index) const {
    const char* sample = data.data() + index * width;
    // Single bytes are unsigned around 128: 0 gives -32768 and 128 gives 0. Wider samples keep
    // their top two bytes, which come last.
    return width == 1 ? (quint8(*sample) - 128) * 256 : qFromLittleEndian<qint16>(sample + width - 2);
}

} // namespace kelmora
