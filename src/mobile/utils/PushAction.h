#pragma once

#include <string>
#include <vector>

namespace kelmora {

/// Notes in the settings store what a push asks for; it takes effect at the next completed connection.
class PushAction {
public:
    /// For "enterGame", `data` is the game type and the room type.
    static void enterDirectlyOnScreen(const std::string& action, const std::string& login, const std::string& pass,
                                      const std::vector<std::string>& data);
};

} // namespace kelmora
