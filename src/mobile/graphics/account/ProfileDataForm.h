#pragma once

#include "mobile/graphics/account/HeaderPage.h"

namespace kelmora {

/// The player's own details, with a figure of how complete they are. A guest becomes a full account here.
class ProfileDataForm : public HeaderPage {
public:
    explicit ProfileDataForm(ProfileHeader& owner) : HeaderPage(owner, "ProfileDataForm") {}
    void open() override;

    void updateProfileCompletion();

private:
    TextField& input(const std::string& name) const { return text("bottom." + name); }
    void chooseSex(const std::string& sex);
    void showBirthDate(double birthDate);
    double typedBirthDate() const;
    void liftForKeyboard(bool shown);
    void updateProfileData();

    /// "M", "F" or empty.
    std::string sex_;
};

} // namespace kelmora
