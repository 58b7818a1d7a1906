/*
 * Writes a value tree as bytes and reads it back, each value being a 16-bit marker followed by its
 * payload. ValueWriter and ValueReader mirror each other and recurse through lists, maps and
 * records, passing the depth along so that both stop at the same limit. The exact flag selects the
 * dialect: it gives byte arrays and long texts forms of their own, while the wire form turns bytes
 * into integers. A record travels as an id, a class name and its field map, from which the reader
 * rebuilds the object.
 */
#include "mobile/serialization/Serializer.h"

#include "mobile/serialization/SerializationBase.h"
#include "mobile/serialization/WireRecords.h"

#include <algorithm>
#include <cmath>

namespace kelmora {
namespace {

// These codes are the format itself: changing one makes data already written unreadable. The
// reader accepts more of them than the writer produces, such as the byte and short forms.
enum Marker : std::uint16_t {
    NULL_MARKER = 'n',
    MAP_MARKER = 'm',
    LIST_MARKER = 'l',
    ARRAY_MARKER = 'L',
    BYTE_ARRAY_MARKER = 'a',
    BASE_OBJECT_MARKER = 'b',
    USE_ID_MARKER = 'i',
    PRIMITIVE_STRING_MARKER = 'A',
    PRIMITIVE_BYTE_MARKER = 'B',
    PRIMITIVE_CHARACTER_MARKER = 'C',
    PRIMITIVE_SHORT_MARKER = 'D',
    PRIMITIVE_INT_MARKER = 'E',
    PRIMITIVE_LONG_MARKER = 'F', // despite its name, the payload is a 64-bit real
    PRIMITIVE_FLOAT_MARKER = 'G',
    PRIMITIVE_DOUBLE_MARKER = 'H',
    PRIMITIVE_BOOLEAN_MARKER = 'I',
    LONG_TEXT_MARKER = 'T', // never on the wire
};

// Shared by all calls, so ids run on from one serialized value to the next.
std::uint32_t nextId = 0;

void checkDepth(int depth) {
    // The outermost value has depth 0, so depth 64 still passes and 65 throws.
    if (depth > Serializer::MAX_DEPTH) {
        throw ValueError("Values are nested too deeply.");
    }
}

/// One UTF-16 code unit as UTF-8; half of a surrogate pair becomes the replacement character.
std::string unitText(std::uint16_t unit) {
    // Takes six bits of the unit and adds the UTF-8 lead or continuation bits. For 0xE9 the two
    // parts are 0xC0 | 3 and 0x80 | 0x29, giving C3 A9.
    const auto part = [unit](int lead, int shift) { return static_cast<char>(lead | (unit >> shift & 0x3F)); };
    if (unit < 0x80) {
        return std::string(1, static_cast<char>(unit));
    }
    if (unit < 0x800) {
        return {part(0xC0, 6), part(0x80, 0)};
    }
    if (unit >= 0xD800 && unit <= 0xDFFF) {
        return "\uFFFD";
    }
    // The top part needs no narrower mask, since a 16-bit unit shifted by 12 leaves only four
    // bits.
    return {part(0xE0, 12), part(0x80, 6), part(0x80, 0)};
}

struct ValueWriter {
    ByteWriter& out;
    bool exact;

    void value(const Value& item, int depth) {
        checkDepth(depth);
        switch (item.kind()) {
        case Value::Kind::Null: out.write(NULL_MARKER); break;
        case Value::Kind::Bool:
            out.write(PRIMITIVE_BOOLEAN_MARKER);
            out.write<std::uint8_t>(item.asBool());
            break;
        case Value::Kind::Int: integer(item.asInt()); break;
        case Value::Kind::Real: real(item.asDouble()); break;
        case Value::Kind::Text: text(item.asString()); break;
        case Value::Kind::List:
            out.write(ARRAY_MARKER);
            out.writeCount(item.size());
            for (const Value& element : item.asList()) {
                value(element, depth + 1);
            }
            break;
        case Value::Kind::Map:
            out.write(MAP_MARKER);
            mapBody(item.asMap(), depth);
            break;
        case Value::Kind::ByteArray: bytes(item.asBytes()); break;
        case Value::Kind::Record:
            out.write(BASE_OBJECT_MARKER);
            // The order id, class name, fields is the one ValueReader::record expects.
            out.write(nextId++);
            out.writeText(item.asRecord()->getClassName());
            mapBody(item.asRecord()->toMap(), depth);
            break;
        }
    }

    void integer(std::int32_t number) {
        out.write(PRIMITIVE_INT_MARKER);
        out.write(number);
    }

    void real(double number) {
        // Negative zero is the only whole number of integer range that a Value holds as a real.
        if (number == 0) {
            out.write(PRIMITIVE_FLOAT_MARKER);
            // The cast to float keeps the sign of zero, so four bytes are enough and the reader
            // gets negative zero back.
            out.write(std::bit_cast<std::uint32_t>(static_cast<float>(number)));
        } else {
            out.write(PRIMITIVE_LONG_MARKER);
            out.write(std::bit_cast<std::uint64_t>(number));
        }
    }

    void text(const std::string& content) {
        // The ordinary text form has a 16-bit count. Only the exact dialect goes beyond it, with a
        // 32-bit count; on the wire writeText throws instead.
        if (exact && content.size() > ByteWriter::MAX_TEXT_BYTES) {
            out.write(LONG_TEXT_MARKER);
            out.writeCount(content.size());
            out.writeBytes(content);
        } else {
            out.write(PRIMITIVE_STRING_MARKER);
            out.writeText(content);
        }
    }

    void bytes(const Bytes& content) {
        out.write(exact ? BYTE_ARRAY_MARKER : ARRAY_MARKER);
        out.writeCount(content.size());
        if (exact) {
            out.writeBytes(content);
            return;
        }
        for (const std::uint8_t byte : content) {
            // Bytes go out signed, so 200 is written as -56; Value::toBytes casts it back to 200.
            // Each byte takes six bytes here, two for the marker and four for the integer.
            integer(static_cast<std::int8_t>(byte));
        }
    }

    void mapBody(const Map& map, int depth) {
        // The count covers keys and values separately, so a map of three entries announces 6.
        out.writeCount(2 * map.length());
        // Keys such as "7" come back from getKeys as integers and are written as such; getValue
        // turns them into text again for the lookup.
        for (const Value& key : map.getKeys()) {
            value(key, depth + 1);
            value(map.getValue(key), depth + 1);
        }
    }
};

struct ValueReader {
    ByteReader& in;
    bool exact;

    Value value(int depth) {
        // Checked before the marker is read, so deeply nested input is refused before the
        // recursion goes further.
        checkDepth(depth);
        const auto marker = in.read<std::uint16_t>();
        switch (marker) {
        case NULL_MARKER: return {};
        case PRIMITIVE_BOOLEAN_MARKER: return in.read<std::uint8_t>() != 0;
        case PRIMITIVE_BYTE_MARKER: return in.read<std::int8_t>();
        case PRIMITIVE_SHORT_MARKER: return in.read<std::int16_t>();
        case PRIMITIVE_INT_MARKER: return in.read<std::int32_t>();
        // The bits are reinterpreted, not converted. The Value made from them may still become an
        // integer: 3.0 arrives as the integer 3.
        case PRIMITIVE_FLOAT_MARKER: return std::bit_cast<float>(in.read<std::uint32_t>());
        case PRIMITIVE_LONG_MARKER:
        case PRIMITIVE_DOUBLE_MARKER: return std::bit_cast<double>(in.read<std::uint64_t>());
        case PRIMITIVE_STRING_MARKER: return in.readText();
        case PRIMITIVE_CHARACTER_MARKER: return unitText(in.read<std::uint16_t>());
        case LIST_MARKER:
        case ARRAY_MARKER: return listBody(depth);
        case MAP_MARKER: return mapBody(depth);
        case BYTE_ARRAY_MARKER: {
            const auto bytes = in.readBytes(count(1));
            // Copied, because readBytes only gives a view into the input.
            return Bytes(bytes.begin(), bytes.end());
        }
        case BASE_OBJECT_MARKER: return record(depth);
        case USE_ID_MARKER: throw ValueError("ID not implemented!");
        default:
            // Outside the exact dialect this marker is refused like an unknown one.
            if (exact && marker == LONG_TEXT_MARKER) {
                return in.readText(count(1));
            }
            throw ValueError("Unknown type to deserialize: " + unitText(marker));
        }
    }

    /// A count of items that take at least `itemSize` bytes each.
    std::size_t count(std::size_t itemSize) {
        const auto claimed = in.read<std::int32_t>();
        // Dividing what remains avoids an overflowing multiplication. With 10 bytes left and items
        // of 2 bytes, a count of 5 passes and 6 throws.
        if (claimed < 0 || static_cast<std::size_t>(claimed) > in.remaining() / itemSize) {
            throw ValueError("A count of " + std::to_string(claimed) + " does not fit the data.");
        }
        return static_cast<std::size_t>(claimed);
    }

    Value::List listBody(int depth) {
        // Nested lists can each claim the same remaining bytes, so a count alone never reserves much.
        constexpr std::size_t mostReserved = 256;
        // An element takes at least its marker, so the marker's size is the smallest possible
        // item.
        const std::size_t length = count(sizeof(Marker));
        Value::List list;
        list.reserve(std::min(length, mostReserved));
        while (list.size() < length) {
            list.push_back(value(depth + 1));
        }
        return list;
    }

    Map mapBody(int depth) {
        const std::size_t length = count(sizeof(Marker));
        Map map;
        for (std::size_t i = 0; i < length; i += 2) {
            // Key and value are read in separate statements because both advance the same input
            // and the order of evaluating arguments is not fixed.
            const Value key = value(depth + 1);
            // An odd count leaves the last key without a value, and it gets null: with a length of
            // 3, the second key is stored as null. A repeated key keeps its last value.
            map.putValue(key, i + 1 < length ? value(depth + 1) : Value());
        }
        return map;
    }

    Value record(int depth) {
        in.read<std::int32_t>(); // the record's id, which nothing refers to
        const std::shared_ptr<SerializationBase> made = makeWireRecord(in.readText());
        Map fields = mapBody(depth);
        // The base toMap adds this entry to the fields; left in, the base fromMap would look for a
        // field of that name.
        fields.removeValue("VERSION");
        made->fromMap(fields);
        return made;
    }
};

} // namespace

Bytes Serializer::serialize(const Value& value, Dialect dialect) {
    Bytes bytes;
    ByteWriter out(bytes);
    serialize(value, out, dialect);
    return bytes;
}

void Serializer::serialize(const Value& value, ByteWriter& out, Dialect dialect) {
    ValueWriter{out, dialect == Dialect::Exact}.value(value, 0);
}

Value Serializer::deserialize(ByteReader& in, Dialect dialect) {
    // Reads a single value and leaves the reader just behind it, so values written one after
    // another can be read by repeated calls.
    return ValueReader{in, dialect == Dialect::Exact}.value(0);
}

} // namespace kelmora
