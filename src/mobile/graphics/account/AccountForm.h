#pragma once

#include "mobile/graphics/screen/Screen.h"

namespace kelmora {

class QXMEUser;

/// The base of the account screens: one drawn layout with a logo and a back button, portrait on frame 1 and landscape
/// on frame 2, and no bottom bar.
class AccountForm : public Screen {
public:
    void init() override;
    void reinit() override;
    void deInit() override;
    bool admitsAdverts() const override { return false; }

protected:
    /// How far the layout rises while the soft keyboard is open for a field.
    struct Lift {
        double portrait = 250;
        double landscape = 250;
    };

    explicit AccountForm(std::string symbol) : symbol_(std::move(symbol)) {}

    /// Fills in and wires a fresh layout.
    virtual void wire(Clip& layout) = 0;
    virtual int layoutFrame() const { return orientationFrame(); }

    /// The input of the holder of that name. A tap empties it while it still shows `initial`.
    TextField& prepareField(const std::string& holder, const std::string& hint, Lift lift,
                            const std::string& initial = {});
    TextField& field(const std::string& holder) const { return background->text(holder + ".text"); }

    /// Logs a new or returning account in, and leaves this screen once the server has confirmed it.
    void logIn(const QXMEUser& user);
    /// The first line of the message, over whatever is on top.
    std::shared_ptr<ConfirmOverlay2> showError(const std::string& message);
    /// Leads to the registration form in place of this screen, except on iOS.
    void offerRegistration();

    void createBottomBar() override {}
    void onKeyboardActivate() override;

private:
    void build();
    void onLoginOk();

    std::string symbol_;
    std::map<std::string, Lift> lifts_;
    /// While a new layout is wired, the one whose texts it takes over.
    std::shared_ptr<Clip> replaced_;
};

} // namespace kelmora
