#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace kelmora {

class Owner;

/// A function together with its owner, on the way to becoming a Callback. Made by Owner::own.
template <class F>
struct Owned {
    Owner* owner;
    F function;
    std::string identity; ///< the same for the same member function of the same object; empty for a lambda
};

namespace detail {

/// What an owner and the holders of one callback share. The owner empties it.
struct Slot {
    Owner* owner = nullptr;
    std::shared_ptr<void> function;
    std::string identity;
};

std::shared_ptr<Slot> makeSlot(Owner& owner, std::shared_ptr<void> function, std::string identity);

[[noreturn]] void throwNotItsMethod(const Owner& owner, const std::type_info& methodsClass);

} // namespace detail

/// Whatever registers timers, tweens' callbacks, listeners or replies. Once the owner has died, or has called
/// cancelCallbacks, none of them fires, and what they captured is released. So capturing `this` inside own() is safe:
///
///     after(2s, own([this] { deal(); }));
///     okButton.onTap(own(&Dialog::confirm));
///
/// Derive from it, or keep one as a member for a group of callbacks that end together.
class Owner {
public:
    Owner() = default;
    Owner(const Owner&) = delete;
    Owner& operator=(const Owner&) = delete;
    virtual ~Owner();

    /// The function takes either the callback's arguments or none.
    template <class F>
    Owned<F> own(F function) {
        return {this, std::move(function), {}};
    }

    /// A member function has an identity: adding it to a signal twice does nothing, and it can be removed.
    /// It must be one of this owner's own; any other throws std::logic_error.
    template <class T, class R, class... Args>
    auto own(R (T::*method)(Args...)) {
        static_assert(std::is_convertible_v<T*, Owner*>, "name the object: own(&object, &T::method)");
        auto* self = dynamic_cast<T*>(this);
        if (!self)
            detail::throwNotItsMethod(*this, typeid(T));
        return own(self, method);
    }

    /// A member function of an object that lives at least as long as this owner.
    template <class Object, class T, class R, class... Args>
    auto own(Object* object, R (T::*method)(Args...)) {
        T* self = object;
        auto call = [self, method](Args... args) { (self->*method)(std::forward<Args>(args)...); };
        std::string identity(reinterpret_cast<const char*>(&method), sizeof method);
        identity.append(reinterpret_cast<const char*>(&self), sizeof self);
        return Owned<decltype(call)>{this, call, std::move(identity)};
    }

    /// Drops every callback registered so far. Later ones work as usual.
    void cancelCallbacks();

    /// Holds a shared object alive while one of its callbacks runs.
    virtual std::shared_ptr<const void> retain() const { return nullptr; }

private:
    friend std::shared_ptr<detail::Slot> detail::makeSlot(Owner&, std::shared_ptr<void>, std::string);

    std::vector<std::weak_ptr<detail::Slot>> slots_;
};

/// The owner of what must run whichever screen closes.
Owner& appOwner();

/// A stored function that is silent once its owner has gone. `Callback<int>` takes an int; `{}` is none.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
    requires std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&> Callback(Owned<F> owned) {
        Function function;
        if constexpr (std::is_invocable_v<F&, Args...>)
            function = std::move(owned.function);
        else
            function = [inner = std::move(owned.function)](Args...) mutable { inner(); };
        slot_ =
            detail::makeSlot(*owned.owner, std::make_shared<Function>(std::move(function)), std::move(owned.identity));
    }

    /// Whether a call would reach anybody.
    explicit operator bool() const { return slot_ && slot_->owner; }

    void operator()(Args... args) const {
        if (!*this)
            return;
        // The function may close its owner or overwrite this very callback.
        const auto owner = slot_->owner->retain();
        const auto function = slot_->function;
        (*static_cast<Function*>(function.get()))(std::forward<Args>(args)...);
    }

    /// Copies of one callback are the same, and so are two made from the same member function and object.
    bool sameAs(const Callback& other) const {
        return *this && other &&
               (slot_ == other.slot_ || (!slot_->identity.empty() && slot_->identity == other.slot_->identity));
    }

    bool ownedBy(const Owner& owner) const { return slot_ && slot_->owner == &owner; }

private:
    using Function = std::function<void(Args...)>;

    std::shared_ptr<detail::Slot> slot_;
};

} // namespace kelmora
