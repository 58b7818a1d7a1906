#pragma once

#include "mobile/serialization/Value.h"

namespace kelmora {

/// A set of values, each taken by its text form.
class Set {
public:
    /// False when the item was already there.
    bool add(const Value& item) {
        const bool added = !contains(item);
        items_.putValue(item, true);
        return added;
    }

    /// False when the item was not there.
    bool remove(const Value& item) {
        const bool removed = contains(item);
        items_.removeValue(item);
        return removed;
    }

    bool contains(const Value& item) const { return items_.hasValue(item); }
    Value::List toArray() const { return items_.getKeys(); }
    std::size_t size() const { return items_.length(); }

private:
    Map items_;
};

} // namespace kelmora
