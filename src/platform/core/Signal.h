#pragma once

#include "platform/core/Guard.h"
#include "platform/core/Owner.h"

#include <algorithm>

namespace kelmora {

/// An event with any number of listeners, called in the order in which they were added.
template <class... Args>
class Signal {
public:
    using Listener = Callback<Args...>;

    /// Adding the same listener twice does nothing.
    void connect(Listener listener) {
        removeIf([](const Listener& known) { return !known; });
        if (!listeners_)
            listeners_ = std::make_shared<List>();
        if (listener && !holds(*listeners_, listener))
            listeners_->push_back(std::move(listener));
    }

    void disconnect(const Listener& listener) {
        removeIf([&](const Listener& known) { return known.sameAs(listener); });
    }

    /// Removes every listener of one owner.
    void disconnect(const Owner& owner) {
        removeIf([&](const Listener& known) { return known.ownedBy(owner); });
    }

    void clear() {
        removeIf([](const Listener&) { return true; });
    }

    bool empty() const {
        return !listeners_ || std::none_of(listeners_->begin(), listeners_->end(),
                                           [](const Listener& known) { return static_cast<bool>(known); });
    }

    /// Listeners added meanwhile wait for the next time and removed ones are skipped. A listener may destroy the
    /// signal, and one that fails does not keep the others from running.
    void emit(Args... args) const {
        const auto current = listeners_;
        if (!current)
            return;
        for (const Listener& listener : List(*current))
            if (holds(*current, listener))
                guarded([&] { listener(args...); });
    }

private:
    using List = std::vector<Listener>;

    static bool holds(const List& list, const Listener& listener) {
        return std::any_of(list.begin(), list.end(), [&](const Listener& known) { return known.sameAs(listener); });
    }

    template <class Predicate>
    void removeIf(Predicate predicate) {
        if (listeners_)
            std::erase_if(*listeners_, predicate);
    }

    std::shared_ptr<List> listeners_;
};

} // namespace kelmora
