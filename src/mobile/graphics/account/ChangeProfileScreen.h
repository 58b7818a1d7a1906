#pragma once

#include "mobile/graphics/account/AccountForm.h"

namespace kelmora {

/// Lets a new player replace the nick that the server chose. Every edit is checked with the site.
class ChangeProfileScreen : public AccountForm {
public:
    explicit ChangeProfileScreen(std::shared_ptr<QXMEUser> user)
        : AccountForm("ChangeProfileScreenHoriz"), user_(std::move(user)) {}

private:
    void wire(Clip& layout) override;
    void showAddress();
    void showVerdict(bool available, const std::string& text);
    void onTextChanged();
    void nickCheckResponse(bool available);
    void onStartPlay();

    std::shared_ptr<QXMEUser> user_;
    /// Owns the check of the present text, so that answers for older ones are dropped.
    Owner check_;
};

} // namespace kelmora
