#pragma once

#include "platform/display/Clip.h"

namespace kelmora {

namespace art {

using Constructor = std::shared_ptr<Clip> (*)(std::string_view symbol);

void registerSymbol(std::string_view symbol, Constructor constructor);

/// An object of the symbol's class, or a plain clip, whose set-up hook has not run yet.
std::shared_ptr<Clip> constructSymbol(std::string_view symbol);

} // namespace art

/// Makes layouts and makeClip() build the named symbols as a T. One line in the class's .cpp file:
///
///     const SymbolClass<Avatar> avatarSymbol{"Avatar"};
///
/// A T with no default constructor is given the symbol's name. Its setUp() runs once it has its name and place.
template <class T>
struct SymbolClass {
    SymbolClass(std::initializer_list<std::string_view> symbols) {
        for (const std::string_view symbol : symbols)
            art::registerSymbol(symbol, [](std::string_view name) -> std::shared_ptr<Clip> {
                if constexpr (std::is_default_constructible_v<T>)
                    return std::make_shared<T>();
                else
                    return std::make_shared<T>(name);
            });
    }
};

} // namespace kelmora
