#pragma once

#include "mobile/serialization/Value.h"

#include <array>
#include <functional>
#include <span>

namespace kelmora {

/// A call names no operation, or has the wrong number of arguments.
class CallError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The kind of value that each parameter of an operation expects, `Null` standing for any.
using ParameterKinds = std::span<const Value::Kind>;

namespace detail {

template <class T>
constexpr Value::Kind kindOf() {
    using enum Value::Kind;
    if constexpr (isA<T, std::optional>)
        return kindOf<typename T::value_type>();
    else if constexpr (std::is_arithmetic_v<T>)
        return std::is_same_v<T, bool> ? Bool : Int;
    else if constexpr (isA<T, std::vector>)
        return std::is_same_v<T, Bytes> ? ByteArray : List;
    else
        return std::is_same_v<T, std::string> ? Text : std::is_same_v<T, kelmora::Map> ? Value::Kind::Map : Null;
}

template <class R, class... P>
struct CallSignature {
    static constexpr std::size_t arity = sizeof...(P);
    static constexpr std::array<Value::Kind, arity> kinds{kindOf<std::remove_cvref_t<P>>()...};

    template <class F, std::size_t... I>
    static Value apply(F&& operation, [[maybe_unused]] const Value* args, std::index_sequence<I...>) {
        // A result with no wire form (a display object, say) is of no use to a caller by name.
        if constexpr (std::is_convertible_v<R, Value>) {
            return operation(args[I].template to<std::remove_cvref_t<P>>()...);
        } else {
            static_cast<void>(operation(args[I].template to<std::remove_cvref_t<P>>()...));
            return {};
        }
    }
};

template <class R, class C, class... P>
CallSignature<R, P...> signatureOf(R (C::*)(P...));
template <class R, class C, class... P>
CallSignature<R, P...> signatureOf(R (C::*)(P...) const);

} // namespace detail

/// The operations of one object that may be called by name. Arguments are converted with `Value::to` to the
/// parameter types (take `std::optional` where null matters), and the result becomes the reply.
///
///     calls.add("enterPlayer", this, &GameScreen::enterPlayer, 0, false);  // defaults of the last two parameters
///     calls.add("setRound", [this](int round) { round_ = round; });
///
/// A later `add` of a name replaces the earlier one.
class CallTable {
public:
    using Handler = std::function<Value(const Value::List&)>;

    template <class Object, class Method, class... Defaults>
    requires std::is_member_function_pointer_v<Method>
    void add(std::string_view name, Object* object, Method method, const Defaults&... defaults) {
        using Signature = decltype(detail::signatureOf(method));
        bind<Signature>(
            name,
            [object, method](auto&&... args) -> decltype(auto) {
                return (object->*method)(std::forward<decltype(args)>(args)...);
            },
            defaults...);
    }

    template <class Lambda, class... Defaults>
    requires std::is_class_v<Lambda>
    void add(std::string_view name, Lambda lambda, const Defaults&... defaults) {
        bind<decltype(detail::signatureOf(&Lambda::operator()))>(name, std::move(lambda), defaults...);
    }

    /// An operation that takes any number of arguments, unconverted.
    void addVariadic(std::string_view name, Handler handler);
    /// Calls that are accepted with any arguments and do nothing.
    void ignore(std::initializer_list<std::string_view> names);

    bool contains(std::string_view name) const;
    /// Every operation by name; one that takes any arguments lists none.
    std::map<std::string, ParameterKinds> signatures() const;
    /// Throws `CallError` for an unknown name or a wrong count, and whatever the conversion or the operation throws.
    Value invoke(std::string_view name, const Value::List& args) const;

private:
    struct Entry;

    template <class Signature, class F, class... Defaults>
    void bind(std::string_view name, F operation, const Defaults&... defaults) {
        static_assert(sizeof...(Defaults) <= Signature::arity, "more defaults than parameters");
        insert(name, Signature::kinds, listOf(defaults...),
               [operation = std::move(operation)](const Value::List& args) mutable {
                   return Signature::apply(operation, args.data(), std::make_index_sequence<Signature::arity>());
               });
    }
    void insert(std::string_view name, std::optional<ParameterKinds> parameters, Value::List defaults, Handler handler);

    std::map<std::string, std::shared_ptr<const Entry>, std::less<>> entries_;
};

/// An object that is called by name: a server listener, a table or a local engine. Its table is its own member, so
/// the entries may hold a bare `this`.
class CallTarget {
public:
    CallTarget() = default;
    /// A copy builds its own table, since the entries point at their object.
    CallTarget(const CallTarget&) {}
    CallTarget& operator=(const CallTarget&) { return *this; }
    virtual ~CallTarget() = default;

    bool hasCall(std::string_view name) { return table().contains(name); }
    std::map<std::string, ParameterKinds> signatures() { return table().signatures(); }
    /// Runs the operation and returns its result; throws as `CallTable::invoke` does.
    virtual Value invoke(std::string_view name, const Args& args = {}) { return table().invoke(name, args); }

protected:
    /// Runs once, before the first call. An override calls its base first.
    virtual void registerCalls(CallTable&) {}

private:
    const CallTable& table();

    std::unique_ptr<CallTable> table_;
};

/// A call target that answers the server's calls for some remote class names, through a `QXMEShared`.
class ServerListener : public CallTarget {
public:
    virtual bool hasClassAvailableForInvocation(const std::string& className) const = 0;
};

} // namespace kelmora
