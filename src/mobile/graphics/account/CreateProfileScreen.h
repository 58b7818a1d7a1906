#pragma once

#include "mobile/graphics/account/AccountForm.h"

namespace kelmora {

/// The registration form: an e-mail and a password, or an outside identity.
class CreateProfileScreen : public AccountForm, public WideLayout {
public:
    CreateProfileScreen() : AccountForm("CreateProfileScreenHoriz") {}

private:
    void wire(Clip& layout) override;
    void createProfile();
    void onOK(std::shared_ptr<QXMEUser> user);
    void onError(const std::string& key);
};

} // namespace kelmora
