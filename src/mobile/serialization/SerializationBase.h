#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// Names the fields of a wire record, for writing and reading alike.
class RecordFields {
public:
    template <class T>
    void add(std::string_view name, T& field) {
        fields_.push_back({name, &field, [](const void* from) { return Value(*static_cast<const T*>(from)); },
                           [](void* into, const Value& value) { *static_cast<T*>(into) = value.to<T>(); }});
    }

private:
    friend class SerializationBase;

    struct Field {
        std::string_view name;
        void* address;
        Value (*read)(const void*);
        void (*write)(void*, const Value&);
    };
    std::vector<Field> fields_;
};

/// Base of the objects whose fields cross the wire as a map under a class name. The reader makes only the records
/// that `makeWireRecord` knows.
class SerializationBase {
public:
    using IsWireRecord = void;

    virtual ~SerializationBase() = default;

    /// "VERSION" and every field.
    virtual Map toMap() const;
    /// Assigns the entries that name a field and skips the others.
    virtual void fromMap(const Map& map);
    /// The name under which the server knows the class.
    virtual std::string getClassName() const = 0;

protected:
    /// `fields.add("nick", nick);` for each field.
    virtual void describe(RecordFields& fields) = 0;
};

} // namespace kelmora
