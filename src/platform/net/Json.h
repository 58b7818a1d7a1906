#pragma once

#include <concepts>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace kelmora {

/// A JSON value. It comes from outside, so reading never throws: what is missing or of another kind reads as null, the
/// empty text, 0 or false.
class Json {
public:
    using Array = std::vector<Json>;
    using Object = std::map<std::string, Json, std::less<>>;

    Json() = default;
    Json(std::same_as<bool> auto flag) : value_(flag) {}
    Json(double number) : value_(number) {}
    Json(std::string text) : value_(std::move(text)) {}
    Json(const char* text) : value_(std::string(text)) {}
    Json(const std::optional<std::string>& text) : Json(text ? Json(*text) : Json()) {}
    Json(Array items) : value_(std::move(items)) {}
    Json(Object members) : value_(std::move(members)) {}

    /// Null when the text is not a JSON object or array.
    static Json parse(std::string_view text);
    /// The compact form.
    std::string dump() const;

    bool isNull() const { return std::holds_alternative<std::monostate>(value_); }
    bool isBool() const { return std::holds_alternative<bool>(value_); }
    bool isNumber() const { return std::holds_alternative<double>(value_); }
    bool isText() const { return std::holds_alternative<std::string>(value_); }
    bool isArray() const { return std::holds_alternative<Array>(value_); }
    bool isObject() const { return std::holds_alternative<Object>(value_); }

    bool isTrue() const;
    /// A number, or a text that spells one.
    double number() const;
    /// `number` without its fraction; 0 when that does not fit.
    int integer() const;
    /// A text, or a number written out.
    std::string text() const;
    const Array& items() const;
    const Object& members() const;
    const Json& operator[](std::string_view key) const;

    bool operator==(const Json& other) const;

private:
    std::variant<std::monostate, bool, double, std::string, Array, Object> value_;
};

} // namespace kelmora
