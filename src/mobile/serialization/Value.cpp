/*
 * Implements a dynamic value as a kind tag over a union, and a map keyed by text. Numbers and
 * texts lie in the union itself, while lists, maps, bytes and records sit behind a shared pointer
 * whose real type only the tag records. The constructors, take, release and setShared keep tag and
 * active member in step, and the accessors rely on that. Conversions without a rule of their own
 * go through the text form, which also serves as the key form of Map.
 */
#include "mobile/serialization/Value.h"

#include "mobile/serialization/NumberText.h"
#include "mobile/serialization/SerializationBase.h"

#include <algorithm>
#include <array>
#include <climits>
#include <cmath>
#include <ostream>

namespace kelmora {
namespace {

std::string_view kindName(Value::Kind kind) {
    // Indexed by the kind's numeric value, so the names must stay in the order of Kind.
    constexpr std::array<std::string_view, 9> names{"null",  "Boolean", "int",       "Number", "String",
                                                    "Array", "Map",     "ByteArray", "record"};
    return names[static_cast<std::size_t>(kind)];
}

template <class Range, class Describe>
std::string joined(const Range& items, const char* between, Describe describe) {
    std::string text;
    const char* separator = "";
    for (const auto& item : items) {
        // The first round adds the empty separator and swaps in the real one, so nothing precedes
        // the first item or follows the last.
        text += std::exchange(separator, between);
        text += describe(item);
    }
    return text;
}

std::string debugEntries(const Map& map) {
    return "{" + joined(map, ", ", [](const auto& entry) { return entry.first + "=" + entry.second.debugText(); }) +
           "}";
}

Value listedKey(const std::string& key) {
    // Only a text that an integer would print identically may become one, or the key would no
    // longer find its entry: "7" and "0" turn into integers, "007" and "-5" stay texts. Ten digits
    // are enough for INT_MAX and cannot overflow stoll; 2147483648 stays a text.
    const bool plain = !key.empty() && key.size() <= 10 && (key[0] != '0' || key.size() == 1) &&
                       std::ranges::all_of(key, [](char c) { return c >= '0' && c <= '9'; });
    if (plain && std::stoll(key) <= INT_MAX) {
        return std::stoi(key);
    }
    return key;
}

} // namespace

// A null pointer gives the null value, not an empty text.
Value::Value(const char* text) : Value(text ? Value(std::string_view(text)) : Value()) {}

Value::Value(std::string_view text) : kind_(Kind::Text), text_(text) {}

Value::Value(std::string text) : kind_(Kind::Text), text_(std::move(text)) {}

Value::Value(List list) {
    setShared(Kind::List, std::make_shared<List>(std::move(list)));
}

Value::Value(Map map) {
    setShared(Kind::Map, std::make_shared<Map>(std::move(map)));
}

Value::Value(Bytes bytes) {
    setShared(Kind::ByteArray, std::make_shared<Bytes>(std::move(bytes)));
}

Value::Value(const Value& other) : kind_(other.kind_) {
    // Relies on the order of Kind: null, bool and int come before Real and share int_, and the
    // kinds after Text hold shared_.
    if (kind_ < Kind::Real) {
        int_ = other.int_;
    } else if (kind_ == Kind::Real) {
        real_ = other.real_;
    } else if (kind_ == Kind::Text) {
        // A text or pointer in the union has to be constructed in place, since assigning would
        // treat raw storage as a living object.
        std::construct_at(&text_, other.text_);
    } else {
        std::construct_at(&shared_, other.shared_);
    }
}

Value::Value(Value&& other) noexcept {
    take(other);
}

// The argument is a copy of its own, made before the old content goes. That keeps assigning a
// value to itself, or one of its own list elements to it, correct.
Value& Value::operator=(Value other) noexcept {
    release();
    take(other);
    return *this;
}

// The target must hold no living text or pointer, so callers come here from a new value or after
// release().
void Value::take(Value& other) noexcept {
    kind_ = other.kind_;
    if (kind_ < Kind::Real) {
        int_ = other.int_;
    } else if (kind_ == Kind::Real) {
        real_ = other.real_;
    } else if (kind_ == Kind::Text) {
        std::construct_at(&text_, std::move(other.text_));
    } else {
        std::construct_at(&shared_, std::move(other.shared_));
        // Sets the source to null, so that no list or map kind is left with an empty pointer. A
        // moved text keeps its kind and is destroyed later as usual.
        other.release();
    }
}

void Value::release() noexcept {
    if (kind_ == Kind::Text) {
        std::destroy_at(&text_);
    } else if (kind_ > Kind::Text) {
        std::destroy_at(&shared_);
    }
    // Null has to come with int_ at 0, because toInt, toBool and the comparison read int_ for null
    // as well.
    kind_ = Kind::Null;
    int_ = 0;
}

void Value::setNumber(double number) noexcept {
    // An integer cannot hold the sign of zero, so negative zero stays a real.
    const bool negativeZero = number == 0 && std::signbit(number);
    // 3.0 becomes the integer 3, while 3.5 and 3e9 stay reals. NaN fails the comparisons and stays
    // a real too.
    if (number >= INT_MIN && number <= INT_MAX && number == std::trunc(number) && !negativeZero) {
        kind_ = Kind::Int;
        int_ = static_cast<int>(number);
    } else {
        kind_ = Kind::Real;
        real_ = number;
    }
}

void Value::setRecord(std::shared_ptr<SerializationBase> record) noexcept {
    // An empty pointer leaves the value null, as it was constructed.
    if (record) {
        setShared(Kind::Record, std::move(record));
    }
}

// The value must still be null here, and the kind must name the type the pointer had before it
// became void, since the accessors cast back by kind alone. For a record that type is the base
// class, not the derived one.
void Value::setShared(Kind kind, std::shared_ptr<void> shared) noexcept {
    std::construct_at(&shared_, std::move(shared));
    kind_ = kind;
}

void Value::require(Kind kind) const {
    if (kind_ != kind) {
        fail(kindName(kind));
    }
}

void Value::fail(std::string_view wanted) const {
    throw ValueError("Expected " + std::string(wanted) + " but found " + typeName());
}

bool Value::asBool() const {
    require(Kind::Bool);
    return int_ != 0;
}

int Value::asInt() const {
    require(Kind::Int);
    return int_;
}

double Value::asDouble() const {
    if (isInt()) {
        return int_;
    }
    require(Kind::Real);
    return real_;
}

const std::string& Value::asString() const {
    require(Kind::Text);
    return text_;
}

const Value::List& Value::asList() const {
    require(Kind::List);
    return *static_cast<const List*>(shared_.get());
}

const Map& Value::asMap() const {
    require(Kind::Map);
    return *static_cast<const Map*>(shared_.get());
}

const Bytes& Value::asBytes() const {
    require(Kind::ByteArray);
    return *static_cast<const Bytes*>(shared_.get());
}

std::shared_ptr<SerializationBase> Value::asRecord() const {
    require(Kind::Record);
    return std::static_pointer_cast<SerializationBase>(shared_);
}

const Value& Value::at(std::size_t index) const {
    const List& list = asList();
    if (index >= list.size()) {
        throw ValueError("No element " + std::to_string(index) + " in a list of " + std::to_string(list.size()));
    }
    return list[index];
}

const Value& Value::get(const Value& key) const {
    return asMap().getValue(key);
}

std::size_t Value::size() const {
    // A kind other than these three ends in asList, which throws.
    return isMap() ? asMap().length() : isBytes() ? asBytes().size() : asList().size();
}

bool Value::toBool() const {
    if (kind_ == Kind::Real) {
        return real_ != 0 && !std::isnan(real_);
    }
    if (kind_ == Kind::Text) {
        return !text_.empty();
    }
    // Compounds are true even when empty; null, bool and int depend on int_.
    return kind_ > Kind::Text || int_ != 0;
}

int Value::toInt() const {
    if (kind_ < Kind::Real) {
        return int_;
    }
    constexpr double wrapAt = 4294967296.0;
    const double number = toDouble();
    // The remainder keeps its sign and fits 64 bits, and the narrowing then wraps it: 4294967295
    // gives -1, and 4294967301.7 leaves 5.7 and gives 5. Infinity and NaN give 0.
    return std::isfinite(number) ? static_cast<int>(static_cast<std::int64_t>(std::fmod(number, wrapAt))) : 0;
}

std::int64_t Value::toInt64() const {
    // Just below 2^63, because casting a larger double to a 64-bit integer is undefined.
    constexpr double limit = 9.2e18;
    const double number = toDouble();
    return std::isfinite(number) ? static_cast<std::int64_t>(std::clamp(number, -limit, limit)) : 0;
}

double Value::toDouble() const {
    if (kind_ < Kind::Real) {
        return int_;
    }
    // Other kinds are parsed from their text: a list holding only 5 gives 5, an empty list gives 0
    // and a map gives NaN.
    return kind_ == Kind::Real ? real_ : parseNumber(toString());
}

Bytes Value::toBytes() const {
    if (isBytes()) {
        return asBytes();
    }
    // Bytes are written as a list of integers, so they may come back as one.
    Bytes bytes;
    bytes.reserve(asList().size());
    for (const Value& item : asList()) {
        // The cast undoes the signed form, turning -56 into 200. An element that is no integer
        // throws.
        bytes.push_back(static_cast<std::uint8_t>(item.asInt()));
    }
    return bytes;
}

std::string Value::toString() const {
    switch (kind_) {
    case Kind::Null: return "null";
    case Kind::Bool: return int_ ? "true" : "false";
    case Kind::Int: return std::to_string(int_);
    case Kind::Real: return numberText(real_);
    case Kind::Text: return text_;
    case Kind::List:
        // Null elements leave a gap: 1, null, 2 becomes "1,,2".
        return joined(asList(), ",", [](const Value& item) { return item.isNull() ? "" : item.toString(); });
    case Kind::Map: return asMap().toString();
    // The bytes are taken as characters unchanged.
    case Kind::ByteArray: return {asBytes().begin(), asBytes().end()};
    case Kind::Record: break;
    }
    return "[object " + typeName() + "]";
}

std::string Value::typeName() const {
    return isRecord() ? asRecord()->getClassName() : std::string(kindName(kind_));
}

std::string Value::debugText() const {
    switch (kind_) {
    case Kind::Text: return '"' + text_ + '"';
    case Kind::List: return "[" + joined(asList(), ", ", [](const Value& item) { return item.debugText(); }) + "]";
    case Kind::Map: return debugEntries(asMap());
    case Kind::ByteArray: return "<" + std::to_string(size()) + " bytes>";
    case Kind::Record: return typeName() + debugEntries(asRecord()->toMap());
    default: return toString();
    }
}

std::ostream& Value::print(std::ostream& out) const {
    return out << debugText();
}

bool Value::operator==(const Value& other) const {
    // No conversion takes place, so true differs from 1 and "1" from 1.
    if (kind_ != other.kind_) {
        return false;
    }
    switch (kind_) {
    case Kind::Real: return real_ == other.real_;
    case Kind::Text: return text_ == other.text_;
    case Kind::List: return asList() == other.asList();
    case Kind::Map: return asMap() == other.asMap();
    case Kind::ByteArray: return asBytes() == other.asBytes();
    // Records are compared by class name and fields, so two separate objects can be equal.
    case Kind::Record: return typeName() == other.typeName() && asRecord()->toMap() == other.asRecord()->toMap();
    // Null, bool and int remain, and all of them use int_.
    default: return int_ == other.int_;
    }
}

Map::Map(std::initializer_list<std::pair<Value, Value>> entries) {
    for (const auto& [key, value] : entries) {
        putValue(key, value);
    }
}

void Map::putValue(const Value& key, Value value) {
    // A later value replaces an earlier one under the same text, so putting 7 and then "7" leaves
    // a single entry.
    entries_.insert_or_assign(key.toString(), std::move(value));
}

const Value& Map::getValue(const Value& key) const {
    // Static, so the reference returned for a missing key stays valid after the call.
    static const Value absent;
    const auto entry = entries_.find(key.toString());
    return entry == entries_.end() ? absent : entry->second;
}

void Map::removeValue(const Value& key) {
    entries_.erase(key.toString());
}

bool Map::hasValue(const Value& key) const {
    return !getValue(key).isNull();
}

Value::List Map::getKeys() const {
    Value::List keys;
    // Entries are sorted as text, so 10 comes before 9. getValues walks in the same order, which
    // lets the two lists be paired by index.
    for (const auto& entry : entries_) {
        keys.push_back(listedKey(entry.first));
    }
    return keys;
}

Value::List Map::getValues() const {
    Value::List values;
    for (const auto& entry : entries_) {
        values.push_back(entry.second);
    }
    return values;
}

std::string Map::toString() const {
    return "{" + joined(entries_, ", ", [](const auto& entry) { return entry.first + "=" + entry.second.toString(); }) +
           "}";
}

bool Map::operator==(const Map& other) const {
    return entries_ == other.entries_;
}

} // namespace kelmora
