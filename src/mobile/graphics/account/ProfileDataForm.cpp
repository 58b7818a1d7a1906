/*
 * Fills a form from the current QXMEUser and, on save, sends what was typed to the server.
 * updateProfileData checks the input and packs it into a Details, send passes that on, and the
 * reply makes applyToUser write it to the user and the Register. The reply handlers belong to
 * userOwner and hold the header weakly, so the user is updated even when the form is gone.
 * showResult then looks the form up by name and refreshes its completion figure if it is still
 * there.
 */
#include "mobile/graphics/account/ProfileDataForm.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/game/QXMEUser.h"
#include "mobile/graphics/account/AccountText.h"
#include "mobile/graphics/account/PanelParts.h"
#include "mobile/graphics/component/ConfirmOverlay2.h"
#include "mobile/graphics/component/QXButton.h"
#include "mobile/graphics/screen/Screen.h"
#include "mobile/graphics/screen/ServerRequest.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ResourceBundle.h"
#include "platform/device/LocaleFormat.h"
#include "platform/display/Stage.h"

namespace kelmora {
namespace {

constexpr double KEYBOARD_LIFT = 428;
/// A lifted field keeps this much room above it for its caption.
constexpr double CAPTION_ROOM = 40;
// showBirthDate pairs these by index with its format patterns, so both lists must keep the same
// order and length.
constexpr std::array DATE_FIELDS{"day", "month", "year"};

/// What was sent. The reply may come after the form has closed.
struct Details {
    std::string name;
    std::string email;
    std::string password;
    std::string sex;
    double birthDate = 0;
};

bool isRealAddress(const std::string& email) {
    return !email.empty() && !isGuestAddress(email);
}
// Zero stands for no date, and typedBirthDate gives NaN when a field holds no number; both fail
// here.
bool isDate(double birthDate) {
    return std::isfinite(birthDate) && birthDate != 0;
}

std::shared_ptr<Clip> showBox(ProfileHeader& header, const std::string& message) {
    const auto box = make<ConfirmOverlay2>();
    box->gotoAndStop(header.isHorizontal() ? 2 : 1);
    box->setMessage(message);
    box->okButton().setLabel(tr("OK"));
    box->onTap(box->own(&ConfirmOverlay2::dismiss));
    header.addBox(box);
    return box;
}

// With emailOk false the name, sex and birth date are still taken over, while the address, the
// password and the stored login stay as they were.
void applyToUser(const Details& details, bool emailOk) {
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    if (user->name.empty() && isRealAddress(details.email))
        claimCoins("onProfileUpdate");
    // Must follow the coins test above, which reads the old name: once a name is set, a later save
    // claims nothing.
    user->name = details.name;
    user->sex = details.sex;
    user->birthDate = details.birthDate;
    if (!emailOk)
        return;
    user->email = details.email;
    // Otherwise the next automatic login would use the guest's old password.
    if (!details.password.empty()) {
        user->password = details.password;
        Register::getInstance().setValue("lastPassword", details.password);
    }
    Register::getInstance().saveValue("lastLogin", user->alias);
}

void showResult(ProfileHeader& header, bool emailOk) {
    if (const auto earlier = header.memory().resultBox.lock(); earlier && !header.isHorizontal())
        earlier->removeFromParent();
    header.memory().resultBox = showBox(header, tr(emailOk ? "updateDataSucess" : "invalidMail"));
    header.checkifIsLogedin();
    if (auto* form = header.find<ProfileDataForm>("profile"))
        form->updateProfileCompletion();
}

void send(const Details& details, const std::weak_ptr<ProfileHeader>& shownIn) {
    Dialogs::showSimpleLoading();
    const auto onProfileDataUpdate = userOwner().own([=](const Value& emailOk) {
        Dialogs::removeSimpleLoading();
        applyToUser(details, emailOk.toBool());
        if (const auto header = shownIn.lock())
            showResult(*header, emailOk.toBool());
    });
    const auto onChangeError = userOwner().own([=](const Value& error) {
        Dialogs::removeSimpleLoading();
        if (const auto header = shownIn.lock())
            showBox(*header, error == Value("name") ? tr("changeNameFail")
                             : error.isNull()       ? tr("error")
                                                    : error.toString());
    });
    QXMESharedController::getInstance().propagateMethodWithErrorCallback(
        "MobileLoginHandler.updateUserData", onProfileDataUpdate, onChangeError,
        {QXStringUtils::toLowerCase(QXMEUser::currentAlias()), details.name, details.password, details.email,
         details.sex.empty() ? Value() : Value(details.sex), details.birthDate});
}

} // namespace

// Counts on a user being set: ProfileHeader::openProfileData opens this form only for a logged-in
// player. The name can be typed only while the user has none, and a stored sex other than M or F
// leaves both buttons on frame 1.
void ProfileDataForm::open() {
    const auto user = QXMEUser::getInstance();
    const bool guest = isGuestAddress(user->email);
    input("alias").setText(user->alias);
    input("email").setText(shownEmail(*user));
    input("userName").setText(user->name);
    input("userName").setEditable(user->name.empty());
    child("bottom.nameBox").setVisible(user->name.empty());
    chooseSex(user->sex == "M" || user->sex == "F" ? user->sex : "");
    showBirthDate(user->birthDate);
    updateProfileCompletion();

    child("bottom.createPass").setVisible(guest);
    if (guest)
        child("bottom.save").setPosition(child("bottom.guestSave").position());
    child("bottom.female").onTap(own([this] { chooseSex("F"); }));
    child("bottom.male").onTap(own([this] { chooseSex("M"); }));
    child("bottom.save").onTap(own(&ProfileDataForm::updateProfileData));
    Layout::stage().softKeyboardShown.connect(own(&ProfileDataForm::liftForKeyboard));
}

void ProfileDataForm::chooseSex(const std::string& sex) {
    sex_ = sex;
    child("bottom.female").gotoAndStop(sex == "F" ? 2 : 1);
    child("bottom.male").gotoAndStop(sex == "M" ? 2 : 1);
}

void ProfileDataForm::showBirthDate(double birthDate) {
    constexpr std::array PATTERNS{"dd", "MM", "yyyy"};
    for (std::size_t index = 0; index < DATE_FIELDS.size(); ++index) {
        TextField& field = input(DATE_FIELDS[index]);
        field.setAllowedCharacters("0-9");
        if (isDate(birthDate))
            field.setText(formatTime(std::llround(birthDate), PATTERNS[index], ResourceBundle::BASE_LOCALE));
    }
}

// NaN when one of the three fields does not parse. Otherwise days are counted from the first of
// the month: 31, 2, 2001 gives 1 February plus 30 days, so 3 March 2001, and month 13 of 2000
// gives January 2001.
double ProfileDataForm::typedBirthDate() const {
    using namespace std::chrono;
    const auto number = [this](const char* name) { return QXStringUtils::parseInt(input(name).text()); };
    const auto typedDay = number("day"), typedMonth = number("month"), typedYear = number("year");
    if (!typedDay || !typedMonth || !typedYear)
        return std::numeric_limits<double>::quiet_NaN();
    // A day or a month beyond its range rolls over.
    const year_month_day date =
        sys_days((year(*typedYear) / January + months(*typedMonth - 1)) / 1) + days(*typedDay - 1);
    // Only the date is replaced below, so the result keeps the present local time of day.
    LocalTime time = toLocalTime(Scheduler::getInstance().wallClock());
    time.year = static_cast<int>(date.year());
    time.month = static_cast<int>(static_cast<unsigned>(date.month()));
    time.day = static_cast<int>(static_cast<unsigned>(date.day()));
    return static_cast<double>(toEpochMs(time));
}

// Moves the fields up until the focused one stands CAPTION_ROOM below the top panel, within 0 and
// KEYBOARD_LIFT. With the panel ending at 200, a field at 500 gives 500 - 200 - 40 = 260, one at
// 700 gives 460 and is held to 428, and one at 220 gives -20 and so no lift. The field is measured
// inside its own clip, so a lift already in place does not change the result.
void ProfileDataForm::liftForKeyboard(bool shown) {
    Clip& fields = child("bottom");
    const TextField* field = Layout::stage().focus();
    if (!shown || !field || !field->isInside(fields))
        return fields.setY(0);
    const double room = field->boundsIn(fields).y - child("top").bounds().bottom() - CAPTION_ROOM;
    fields.setY(-std::clamp(room, 0.0, KEYBOARD_LIFT));
}

// Name, address, sex and birth date count a quarter each, so two of them give 0.5 on the bar and
// 50%. The address is read from the input field, the others from the user.
void ProfileDataForm::updateProfileCompletion() {
    const auto user = QXMEUser::getInstance();
    if (!user)
        return;
    const int items = !user->name.empty() + isRealAddress(input("email").text()) +
                      (!user->sex.empty() && user->sex != "N") + isDate(user->birthDate);
    showProgress(child("top.progress"), items / 4.0);
    text("top.percent").setText(std::to_string(items * 25) + "%");
}

// A guest must give an address and a password, and a name is required of everyone. From a full
// account an empty password may go out, and applyToUser then keeps the old one.
void ProfileDataForm::updateProfileData() {
    const bool guest = QXMEUser::isLoggedAsGuestUser();
    // Not only a guest's: the box stays after the first save, and its text may be corrected.
    const Details details{input("userName").text(), input("email").text(), input("createPass.pass").text(), sex_,
                          typedBirthDate()};
    if (guest && details.email.empty())
        Dialogs::showOverlay(tr("toYourSafenessInputEmail"));
    else if (guest && details.password.empty())
        Dialogs::showOverlay(tr("toYourSafenessInputPassword"));
    else if (details.name.empty())
        showBox(header, tr("changeNameFail"));
    else
        send(details, ref(header));
}

} // namespace kelmora
