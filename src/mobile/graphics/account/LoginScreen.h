#pragma once

#include "mobile/graphics/account/AccountForm.h"
#include "mobile/graphics/web/FacebookUtil.h"

namespace kelmora {

class GoogleLogin;
class SocialLogin;

/// The login form, and the endpoint for the server's login results whether it is shown or not. To log in without
/// showing it: `init()`, then one of the ways in, and listen to `completed`.
class LoginScreen : public AccountForm, public WideLayout {
public:
    using Text = std::optional<std::string>;
    struct Credentials {
        std::string nick;
        std::string password;
    };

    /// From the moment a login is sent until it fails or a logout.
    static inline bool loggedIn = false;
    static inline Text& facebookID = FacebookUtil::facebookID;
    static inline Text& accessToken = FacebookUtil::loginToken;
    /// Those of the login that was sent last, which may have to be forced; none if it was the social network's.
    static inline std::optional<Credentials> sentCredentials;

    /// Null only without `create`.
    static std::shared_ptr<LoginScreen> getInstance(bool create = true);
    /// Takes the screen off the stage and forgets it; nothing while it is not on the stage.
    static void clearInstance();

    LoginScreen();
    ~LoginScreen() override;

    /// Opens a new endpoint; the form is built only while the screen is in the stack.
    void init() override;
    /// Needs no `init` before it.
    void reinit() override;
    bool hasClassAvailableForInvocation(const std::string& className) const override;

    /// Remembers the credentials and logs in, connecting first if need be. Without both it reads the form. Like
    /// `doLogin`, it only goes back when somebody is logged in.
    void onLogin(const Text& nick = {}, const Text& pass = {});
    /// Sends the login, or only goes back when somebody is logged in. What is not given is read from the form.
    void doLogin(const Text& nick = {}, const Text& pass = {});
    void facebookConnect();
    void googleConnect();
    /// Closes the login screens and returns to the game or room that the player had left.
    void resumePlay();

    /// Also answers the room's calls, with which the server opens the table of a resumed practice game.
    void listenForTable(bool listening);

    /// Shows the first line of the message and counts a login that is under way as failed.
    void onErrorMessage(const std::string& message);

    /// After every confirmed login.
    Signal<> completed;
    /// A social account was joined to the user who is logged in.
    Signal<> facebookLoaded;

private:
    void wire(Clip& layout) override;
    void registerCalls(CallTable& calls) override;
    void toggleKeepConnected();
    std::string typed(const std::string& holder) const;
    void onLoginConfirmed(const std::shared_ptr<QXMEUser>& user);
    void onUserAlreadyConnected(const std::string& nick);
    void forceLogin();
    void chooseNick(const std::vector<std::shared_ptr<QXMEUser>>& users);
    void setAuthenticationCode(const Text& code);
    void onUserRegistered(const std::shared_ptr<QXMEUser>& user, const std::string& password, const std::string& email);

    std::unique_ptr<SocialLogin> social_;
    std::unique_ptr<GoogleLogin> google_;
    std::weak_ptr<Clip> lastError_;
    /// Unlike `shared`, it stays open when the screen leaves the stack.
    std::unique_ptr<QXMEShared> endpoint_;
};

} // namespace kelmora
