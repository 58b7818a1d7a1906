/*
 * Writes and fills records by the fields that describe() lists. Each call builds a fresh table of
 * names, addresses and converters, so the addresses always belong to the object at hand.
 */
#include "mobile/serialization/SerializationBase.h"

#include "platform/core/Log.h"

#include <algorithm>

namespace kelmora {

Map SerializationBase::toMap() const {
    RecordFields described;
    // describe() only takes the fields' addresses, and here they are only read.
    const_cast<SerializationBase*>(this)->describe(described);
    Map map{{"VERSION", "1"}};
    for (const auto& field : described.fields_) {
        map.putValue(field.name, field.read(field.address));
    }
    return map;
}

void SerializationBase::fromMap(const Map& map) {
    RecordFields described;
    describe(described);
    // Fields without an entry keep their value, and a conversion that throws leaves the fields
    // already assigned changed.
    for (const auto& [key, value] : map) {
        const auto field = std::ranges::find(described.fields_, key, &RecordFields::Field::name);
        if (field != described.fields_.end()) {
            field->write(field->address, value);
        } else {
            logging::debug("Property not found: " + getClassName() + "." + key);
        }
    }
}

} // namespace kelmora
