/*
 * Converts between `Json` and Qt's JSON types and reads values leniently. `parse` lets Qt read the
 * text and copies the tree with `fromQt`; `dump` goes back through `toQt`. The readers test the
 * kind before they touch the variant, and fall back to a neutral value.
 */
#include "platform/net/Json.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include <cmath>
#include <limits>

namespace kelmora {
namespace {

Json fromQt(const QJsonValue& value) {
    switch (value.type()) {
    case QJsonValue::Bool: return value.toBool();
    // Every number becomes a double, so whole numbers beyond 2^53 can lose their last digits.
    case QJsonValue::Double: return value.toDouble();
    case QJsonValue::String: return value.toString().toStdString();
    case QJsonValue::Array: {
        Json::Array items;
        for (const QJsonValue item : value.toArray())
            items.push_back(fromQt(item));
        return items;
    }
    case QJsonValue::Object: {
        Json::Object members;
        const QJsonObject object = value.toObject();
        for (auto member = object.begin(); member != object.end(); ++member)
            members.emplace(member.key().toStdString(), fromQt(*member));
        return members;
    }
    default: return {};
    }
}

QJsonValue toQt(const Json& json) {
    if (json.isBool())
        return json.isTrue();
    if (json.isNumber())
        return json.number();
    if (json.isText())
        return QString::fromStdString(json.text());
    if (json.isArray()) {
        QJsonArray items;
        for (const Json& item : json.items())
            items.append(toQt(item));
        return items;
    }
    if (json.isObject()) {
        QJsonObject members;
        for (const auto& [key, member] : json.members())
            members.insert(QString::fromStdString(key), toQt(member));
        return members;
    }
    return {};
}

} // namespace

Json Json::parse(std::string_view text) {
    const auto document = QJsonDocument::fromJson(QByteArray::fromRawData(text.data(), qsizetype(text.size())));
    // Text that Qt cannot parse gives a null document, which becomes a null value.
    if (document.isNull())
        return {};
    return document.isArray() ? fromQt(document.array()) : fromQt(document.object());
}

std::string Json::dump() const {
    // Qt writes only objects and arrays, so any value goes through an array of one.
    const QByteArray wrapped = QJsonDocument(QJsonArray{toQt(*this)}).toJson(QJsonDocument::Compact);
    // The number 5 is written as "[5]"; dropping the first and last character leaves "5".
    return wrapped.sliced(1, wrapped.size() - 2).toStdString();
}

bool Json::isTrue() const {
    return isBool() && std::get<bool>(value_);
}

double Json::number() const {
    if (isNumber())
        return std::get<double>(value_);
    // "12.5" reads as 12.5 and "abc" as 0. Qt also accepts "inf" and "nan", which the finite test
    // turns into 0.
    const double spelt = isText() ? QByteArray::fromStdString(text()).toDouble() : 0;
    return std::isfinite(spelt) ? spelt : 0;
}

int Json::integer() const {
    const double value = number();
    // Tested before the cast, which is undefined for a double out of range. -7.9 gives -7; NaN
    // fails the comparison and gives 0, and so does -2147483648, whose absolute value exceeds the
    // largest int.
    return std::abs(value) <= std::numeric_limits<int>::max() ? int(value) : 0;
}

std::string Json::text() const {
    if (isText())
        return std::get<std::string>(value_);
    return isNumber() ? dump() : "";
}

const Json::Array& Json::items() const {
    // Static, because the caller gets a reference that must outlive the call.
    static const Array none;
    return isArray() ? std::get<Array>(value_) : none;
}

const Json::Object& Json::members() const {
    static const Object none;
    return isObject() ? std::get<Object>(value_) : none;
}

// A missing key and a value that is no object both give the shared null, so look-ups can be
// chained. A found member is a reference into this value and lasts no longer than it.
const Json& Json::operator[](std::string_view key) const {
    static const Json null;
    const auto member = members().find(key);
    return member == members().end() ? null : member->second;
}

// Kinds must match too: the number 1 differs from the text "1".
bool Json::operator==(const Json& other) const = default;

} // namespace kelmora
