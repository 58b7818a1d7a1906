#pragma once

#include "mobile/serialization/Value.h"
#include "platform/time/RandomSource.h"

#include <algorithm>

/// Operations on vectors of any element type.
namespace kelmora::CollectionUtils {

/// The first element equal to `item`. Among dynamic values a number equals its decimal text.
template <class List, class Item>
auto findFirst(List& list, const Item& item) {
    return std::find_if(list.begin(), list.end(), [&item](const auto& element) {
        if constexpr (std::is_same_v<typename List::value_type, Value>) {
            const Value wanted(item);
            const bool mixed = (element.isNumber() && wanted.isString()) || (element.isString() && wanted.isNumber());
            return mixed ? element.toString() == wanted.toString() : element == wanted;
        } else {
            return element == item;
        }
    });
}

template <class List, class Item>
bool contains(const List& list, const Item& item) {
    return findFirst(list, item) != list.end();
}

/// The entry of a map, or the empty value of its type.
template <class Entries>
typename Entries::mapped_type valueOr(const Entries& entries, const typename Entries::key_type& key) {
    const auto found = entries.find(key);
    return found == entries.end() ? typename Entries::mapped_type() : found->second;
}

/// The position of the first equal element, or -1.
template <class List, class Item>
int indexOf(const List& list, const Item& item) {
    const auto found = findFirst(list, item);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

/// Removes the first equal element only; false when there is none.
template <class T, class Item>
bool remove(std::vector<T>& list, const Item& item) {
    const auto found = findFirst(list, item);
    if (found == list.end()) {
        return false;
    }
    list.erase(found);
    return true;
}

/// `remove` for each of the items.
template <class T>
void removeAll(std::vector<T>& list, std::vector<T> items) {
    for (const T& item : items) {
        remove(list, item);
    }
}

/// Replaces the first equal element by the empty value of its type.
template <class T, class Item>
void setNull(std::vector<T>& list, const Item& item) {
    if (const auto found = findFirst(list, item); found != list.end()) {
        *found = T();
    }
}

template <class T>
std::vector<T>& addAll(std::vector<T>& list, std::vector<T> items) {
    list.insert(list.end(), std::make_move_iterator(items.begin()), std::make_move_iterator(items.end()));
    return list;
}

/// An index past the end appends.
template <class T>
std::vector<T>& insertAt(std::vector<T>& list, std::size_t index, std::type_identity_t<T> value) {
    list.insert(list.begin() + static_cast<std::ptrdiff_t>(std::min(index, list.size())), std::move(value));
    return list;
}

/// Draws the elements in random order into a new list; the given one ends empty.
template <class T>
[[nodiscard]] std::vector<T> shuffle(std::vector<T>& list, RandomSource& random = RandomSource::getInstance()) {
    std::vector<T> shuffled;
    while (!list.empty()) {
        const auto drawn = list.begin() + random.below(static_cast<int>(list.size()));
        shuffled.push_back(std::move(*drawn));
        list.erase(drawn);
    }
    return shuffled;
}

/// The elements that also occur in `keep`, in their order.
template <class T>
[[nodiscard]] std::vector<T> retainAll(std::vector<T> list, const std::vector<T>& keep) {
    std::erase_if(list, [&keep](const T& element) { return std::ranges::find(keep, element) == keep.end(); });
    return list;
}

} // namespace kelmora::CollectionUtils
