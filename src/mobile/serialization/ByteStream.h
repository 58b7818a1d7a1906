/*
 * Turns integers, texts and raw bytes into big-endian data and back. The reader keeps a view of
 * the bytes not yet read; its typed reads go through readBytes, which checks the length and moves
 * the view on, so calls must follow the order in which the data was written. The writer appends to
 * a buffer that its caller owns and that must outlive it.
 */
#pragma once

#include "mobile/serialization/Value.h"

#include <bit>
#include <span>

namespace kelmora {

/// Big-endian reads from a buffer that somebody else keeps. Reading past the end throws `ValueError`.
class ByteReader {
public:
    explicit ByteReader(std::span<const std::uint8_t> bytes) : rest_(bytes) {}

    std::size_t remaining() const { return rest_.size(); }

    std::span<const std::uint8_t> readBytes(std::size_t count) {
        // Checked before the view moves, so a failed read consumes nothing.
        if (count > rest_.size()) {
            throw ValueError("The data ends before the value does.");
        }
        const auto taken = rest_.first(count);
        rest_ = rest_.subspan(count);
        return taken;
    }

    template <class Integer>
    Integer read() {
        std::uint64_t bits = 0;
        for (const std::uint8_t byte : readBytes(sizeof(Integer)).template first<sizeof(Integer)>()) {
            bits = bits << 8 | byte;
        }
        // The cast restores the sign: bytes FF FE read as a 16-bit signed integer gather to 0xFFFE
        // and become -2.
        return static_cast<Integer>(bits);
    }

    // The result points into the buffer without a copy, so it must not outlive those bytes.
    std::string_view readText(std::size_t length) {
        return {reinterpret_cast<const char*>(readBytes(length).data()), length};
    }
    /// A 16-bit byte count, then UTF-8.
    std::string_view readText() { return readText(read<std::uint16_t>()); }

private:
    std::span<const std::uint8_t> rest_;
};

/// Big-endian writes to the end of a buffer.
class ByteWriter {
public:
    static constexpr std::size_t MAX_TEXT_BYTES = 65535;

    explicit ByteWriter(Bytes& bytes) : bytes_(bytes) {}

    template <class Integer>
    void write(Integer number) {
        // Highest byte first: 0x0102 in 16 bits takes the shifts 8 and 0 and appends 01, then 02.
        for (int shift = 8 * (static_cast<int>(sizeof(Integer)) - 1); shift >= 0; shift -= 8) {
            bytes_.push_back(static_cast<std::uint8_t>(static_cast<std::uint64_t>(number) >> shift));
        }
    }

    void writeCount(std::size_t count) { write(static_cast<std::int32_t>(count)); }

    template <class Range>
    void writeBytes(const Range& bytes) {
        bytes_.insert(bytes_.end(), bytes.begin(), bytes.end());
    }

    /// A 16-bit byte count, then UTF-8.
    void writeText(std::string_view text) {
        // Without this limit the 16-bit count would wrap, and 65536 bytes would be announced as 0.
        if (text.size() > MAX_TEXT_BYTES) {
            throw ValueError("A text of " + std::to_string(text.size()) + " bytes is too long to serialize.");
        }
        write(static_cast<std::uint16_t>(text.size()));
        writeBytes(text);
    }

private:
    Bytes& bytes_;
};

} // namespace kelmora
