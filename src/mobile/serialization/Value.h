#pragma once

#include "platform/core/Bytes.h"

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <iosfwd>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace kelmora {

class Map;
class SerializationBase;

/// A value is not of the kind asked for, or cannot be written or read.
class ValueError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

namespace detail {
template <class T, template <class...> class Template>
inline constexpr bool isA = false;
template <template <class...> class Template, class... A>
inline constexpr bool isA<Template<A...>, Template> = true;
template <class T>
concept WireRecord = requires {
    typename T::IsWireRecord;
};
} // namespace detail

/// The dynamic value of the wire, the settings store and calls by name. Lists, maps, bytes and records are shared
/// between copies. A whole number that fits 32 bits is always an integer, however it was given.
///
/// `asX` demands the kind and throws `ValueError`; `toX` and `to<T>` convert leniently, as record fields do.
class Value {
public:
    enum class Kind : std::uint8_t { Null, Bool, Int, Real, Text, List, Map, ByteArray, Record };
    using List = std::vector<Value>;

    Value() noexcept {}
    Value(std::nullptr_t) noexcept {}
    Value(std::nullopt_t) noexcept {}
    template <class T>
    requires std::is_arithmetic_v<T> Value(T number)
    noexcept {
        static_assert(!std::is_same_v<T, char>, "say whether the character is a text or a number");
        if constexpr (std::is_same_v<T, bool> || (std::is_integral_v<T> && sizeof(T) <= sizeof(int))) {
            kind_ = std::is_same_v<T, bool> ? Kind::Bool : Kind::Int;
            int_ = static_cast<int>(number);
        } else {
            setNumber(static_cast<double>(number));
        }
    }
    Value(const char* text);
    Value(std::string_view text);
    Value(std::string text);
    Value(List list);
    Value(Map map);
    Value(Bytes bytes);
    template <class T>
    Value(const std::vector<T>& items) : Value(List(items.begin(), items.end())) {}
    template <class T>
    Value(const std::optional<T>& item) : Value(item ? Value(*item) : Value()) {}
    template <detail::WireRecord T>
    Value(const T& record) {
        setRecord(std::make_shared<T>(record));
    }
    template <detail::WireRecord T>
    Value(const std::shared_ptr<T>& record) {
        setRecord(std::const_pointer_cast<std::remove_const_t<T>>(record));
    }
    /// Nested braces would flatten silently: write an inner list as `listOf(1, 2)`.
    template <class... Rest>
    Value(const Value&, const Value&, const Rest&...) = delete;

    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(Value other) noexcept;
    ~Value() {
        if (kind_ >= Kind::Text) {
            release();
        }
    }

    Kind kind() const { return kind_; }
    bool isNull() const { return kind_ == Kind::Null; }
    bool isBool() const { return kind_ == Kind::Bool; }
    bool isInt() const { return kind_ == Kind::Int; }
    bool isNumber() const { return kind_ == Kind::Int || kind_ == Kind::Real; }
    bool isString() const { return kind_ == Kind::Text; }
    bool isList() const { return kind_ == Kind::List; }
    bool isMap() const { return kind_ == Kind::Map; }
    bool isBytes() const { return kind_ == Kind::ByteArray; }
    bool isRecord() const { return kind_ == Kind::Record; }

    bool asBool() const;
    int asInt() const;
    /// An integer or a real.
    double asDouble() const;
    const std::string& asString() const;
    const List& asList() const;
    const Map& asMap() const;
    const Bytes& asBytes() const;
    std::shared_ptr<SerializationBase> asRecord() const;
    /// An element of a list; throws for another kind or past the end.
    const Value& at(std::size_t index) const;
    /// The entry of a map, null when absent; throws for another kind.
    const Value& get(const Value& key) const;
    /// The length of a list, a map or a byte array; throws for another kind.
    std::size_t size() const;

    /// False for null, 0, NaN and the empty text.
    bool toBool() const;
    /// Truncates toward zero and wraps at 32 bits; null and what is no number give 0.
    int toInt() const;
    /// Null gives 0, what is no number NaN.
    double toDouble() const;
    /// The text form: "null", "true", "1.5"; the elements of a list joined by ",".
    std::string toString() const;
    /// Converts to a number, bool, string, Map, Bytes, record, shared_ptr to a record, or a vector or optional of
    /// those. Null becomes the empty value of the type; a compound of another kind throws.
    template <class T>
    T to() const;

    /// "int", "Number", "String", "Boolean", "Array", ... or a record's class name.
    std::string typeName() const;
    /// Shows kinds and nesting: `[1, "a", {k=null}]`.
    std::string debugText() const;

    /// Same kind and same content.
    bool operator==(const Value& other) const;
    friend std::ostream& operator<<(std::ostream& out, const Value& value) { return value.print(out); }

private:
    void setNumber(double number) noexcept;
    void setRecord(std::shared_ptr<SerializationBase> record) noexcept;
    void setShared(Kind kind, std::shared_ptr<void> shared) noexcept;
    void take(Value& other) noexcept;
    void release() noexcept;
    void require(Kind kind) const;
    [[noreturn]] void fail(std::string_view wanted) const;
    std::int64_t toInt64() const;
    Bytes toBytes() const;
    std::ostream& print(std::ostream& out) const;

    Kind kind_ = Kind::Null;
    union {
        int int_ = 0;
        double real_;
        std::string text_;
        std::shared_ptr<void> shared_;
    };
};

/// A list of exactly these elements, also when the only one is itself a list.
template <class... T>
Value::List listOf(T&&... items) {
    Value::List list;
    list.reserve(sizeof...(T));
    (list.emplace_back(std::forward<T>(items)), ...);
    return list;
}

/// The arguments of a call, as a parameter type: `{1, "a"}`, or a ready `Value::List` without braces. Being a type of
/// its own makes `{list}` one argument on every compiler.
struct Args : Value::List {
    Args() = default;
    Args(std::initializer_list<Value> values) : Value::List(values) {}
    Args(Value::List values) : Value::List(std::move(values)) {}
};

/// Values by key. A key stands for its text form, so 7 and "7" name one entry.
class Map {
public:
    using Entries = std::map<std::string, Value, std::less<>>;

    Map() = default;
    Map(std::initializer_list<std::pair<Value, Value>> entries);

    void putValue(const Value& key, Value value);
    /// Null when absent.
    const Value& getValue(const Value& key) const;
    void removeValue(const Value& key);
    /// False also for an entry that holds null.
    bool hasValue(const Value& key) const;
    /// Plain decimal keys come back as integers.
    Value::List getKeys() const;
    Value::List getValues() const;
    std::size_t length() const { return entries_.size(); }
    std::string toString() const;

    Entries::const_iterator begin() const { return entries_.begin(); }
    Entries::const_iterator end() const { return entries_.end(); }
    bool operator==(const Map& other) const;

private:
    Entries entries_;
};

template <class T>
T Value::to() const {
    if constexpr (std::is_same_v<T, Value>) {
        return *this;
    } else if constexpr (std::is_same_v<T, bool>) {
        return toBool();
    } else if constexpr (std::is_integral_v<T>) {
        return static_cast<T>(sizeof(T) > sizeof(int) ? toInt64() : toInt());
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(toDouble());
    } else if (isNull()) {
        return T();
    } else if constexpr (std::is_same_v<T, std::string>) {
        return toString();
    } else if constexpr (std::is_same_v<T, Map>) {
        return asMap();
    } else if constexpr (std::is_same_v<T, Bytes>) {
        return toBytes();
    } else if constexpr (std::is_same_v<T, List> || std::is_same_v<T, Args>) {
        return asList();
    } else if constexpr (detail::isA<T, std::optional>) {
        return to<typename T::value_type>();
    } else if constexpr (detail::isA<T, std::vector>) {
        T items;
        items.reserve(asList().size());
        for (const Value& item : asList()) {
            items.push_back(item.to<typename T::value_type>());
        }
        return items;
    } else if constexpr (detail::isA<T, std::shared_ptr>) {
        T record = std::dynamic_pointer_cast<typename T::element_type>(asRecord());
        if (!record) {
            fail("another record");
        }
        return record;
    } else {
        static_assert(detail::WireRecord<T>, "a Value cannot be converted to this type");
        return *to<std::shared_ptr<T>>();
    }
}

} // namespace kelmora
