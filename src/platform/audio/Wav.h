#pragma once

#include "platform/time/Duration.h"

#include <cstdint>
#include <optional>
#include <string_view>

namespace kelmora {

/// A view of a WAV file's samples.
struct Wav {
    std::uint32_t rate = 0;
    std::uint16_t channels = 0;
    /// The bytes of one sample.
    std::uint16_t width = 0;
    std::string_view data;

    /// None for anything but plain, whole numbers.
    static std::optional<Wav> parse(std::string_view file);

    std::size_t size() const { return data.size() / width; }
    Seconds length() const { return Seconds(double(size()) / channels / rate); }
    /// In 16 bits, whatever the file has. The channels take turns.
    std::int16_t operator[](std::size_t index) const;
};

} // namespace kelmora
