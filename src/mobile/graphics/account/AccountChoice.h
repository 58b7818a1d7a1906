#pragma once

#include "mobile/graphics/screen/StageLayer.h"
#include "platform/display/Clip.h"

namespace kelmora {

class QXMEUser;

/// The list from which the player picks one of several accounts that match a login.
class AccountChoice : public Clip, public StageLayer {
public:
    /// Gets the nick to log in with, and that account's password.
    using ChoiceCallback = Callback<const std::string&, const std::string&>;

    void offer(const std::vector<std::shared_ptr<QXMEUser>>& users, const ChoiceCallback& chosen);
    void dismiss() override { removeFromParent(); }
};

} // namespace kelmora
