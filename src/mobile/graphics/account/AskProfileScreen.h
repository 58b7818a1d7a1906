#pragma once

#include "mobile/graphics/account/AccountForm.h"

namespace kelmora {

/// Asks whether the player has a profile. If not, one tap makes it: from the Google identity where there is one, else
/// as a guest bound to the device.
class AskProfileScreen : public AccountForm, public WideLayout {
public:
    AskProfileScreen() : AccountForm("AskProfileScreenHoriz") {}

private:
    void wire(Clip& layout) override;
    void dontHaveProfile();
    void registerGuestUser();
    void simpleGuestRegister();
    void profileCreated(std::shared_ptr<QXMEUser> user);
};

} // namespace kelmora
