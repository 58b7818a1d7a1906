#pragma once

#include "mobile/graphics/account/AccountForm.h"

namespace kelmora {

/// Asks the site to mail the player a way back into the account.
class RememberPasswordScreen : public AccountForm, public WideLayout {
public:
    RememberPasswordScreen() : AccountForm("LostPasswordScreen") {}

private:
    void wire(Clip& layout) override;
    void send();
};

/// What the site answered. Going back from a refusal leads to the form again.
class RememberPasswordOk : public AccountForm, public WideLayout {
public:
    explicit RememberPasswordOk(bool accepted) : AccountForm("RememberPasswordOkHoriz"), accepted_(accepted) {}

private:
    void wire(Clip& layout) override;
    int layoutFrame() const override { return (accepted_ ? 1 : 2) + (isLandscape() ? 2 : 0); }
    void onGoback() override;

    bool accepted_;
};

} // namespace kelmora
