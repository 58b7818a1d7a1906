#pragma once

#include "mobile/graphics/account/AccountForm.h"

namespace kelmora {

/// Presents a new profile, and logs it in or leads to a change of its nick.
class ProfileOKScreen : public AccountForm, public WideLayout {
public:
    explicit ProfileOKScreen(std::shared_ptr<QXMEUser> user)
        : AccountForm("ProfileOKScreenHoriz"), user_(std::move(user)) {}

private:
    void wire(Clip& layout) override;

    std::shared_ptr<QXMEUser> user_;
};

} // namespace kelmora
