#pragma once

#include "mobile/serialization/ByteStream.h"

namespace kelmora {

/// Writes and reads values as a 16-bit type marker and a payload. Every failure is a `ValueError`.
class Serializer {
public:
    enum class Dialect {
        /// What the server expects of a client: a byte array goes as a list of integers.
        Wire,
        /// Every kind reads back as itself and texts have any length: for the settings file.
        Exact,
    };

    /// Lists, maps and records nested deeper than this are refused, which bounds the stack.
    static constexpr int MAX_DEPTH = 64;

    static Bytes serialize(const Value& value, Dialect dialect = Dialect::Wire);
    static void serialize(const Value& value, ByteWriter& out, Dialect dialect = Dialect::Wire);
    static Value deserialize(ByteReader& in, Dialect dialect = Dialect::Wire);
};

} // namespace kelmora
