#pragma once

#include "mobile/serialization/SerializationBase.h"

#include <limits>

namespace kelmora {

class Clip;
class Image;

/// The logged-in player as the server sends it, and the loader of every player's picture. A text that the server left
/// out is empty.
class QXMEUser : public SerializationBase {
public:
    static constexpr std::string_view CLASS_NAME = "com.vorlune.mobile.game.QXMEUser";
    /// The id of the stand-in user of offline play.
    static constexpr const char* OFFLINE_ID = "-1";

    std::string id;
    std::string alias;
    /// "av01..." is the default drawing; any other names a picture on the site.
    std::optional<std::string> avatar;
    /// In memory only: never log or store it.
    std::string password;
    std::string email;
    std::string name;
    std::string sex;
    double birthDate = 0; ///< milliseconds since 1970; 0 when not given
    bool newUser = false;
    /// Server time in milliseconds; unknown makes the stored picture count as outdated.
    double lastAvatarChange = std::numeric_limits<double>::quiet_NaN();
    int coins = 0; ///< at login
    /// The own picture, once it has been loaded or saved on this device.
    std::shared_ptr<const Image> avatarImg;

    explicit QXMEUser(std::string userId = {}, std::string nick = {}, std::string userPassword = {},
                      std::string userEmail = {}, std::string fullName = {}, std::string userSex = {}, double born = 0,
                      bool isNew = false, int balance = 0)
        : id(std::move(userId)), alias(std::move(nick)), password(std::move(userPassword)), email(std::move(userEmail)),
          name(std::move(fullName)), sex(std::move(userSex)), birthDate(born), newUser(isNew), coins(balance) {}

    void setPassword(std::string text) { password = std::move(text); }
    void setEmail(std::string text) { email = std::move(text); }
    std::string getClassName() const override { return std::string(CLASS_NAME); }

    /// Null when nobody is logged in.
    static std::shared_ptr<QXMEUser> getInstance();
    static void setInstance(std::shared_ptr<QXMEUser> user);
    /// The user's nick; empty when there is no user.
    static std::string currentAlias();
    static bool isLoggedAsGuestUser();
    /// No user, or the offline stand-in.
    static bool isNotLogged();

    /// The own picture's address as the Google sign-in reported it.
    static inline std::string forceMyAvatarURL;
    /// Nick to social-network id of the players met so far; their pictures come from that network.
    static inline Map facebookUsersMap;

    /// Starts showing the nick's picture in `target`, a clip whose frame 1 is the default drawing. The address is
    /// always derived from nick and avatar name: `url` may hold wire text and is never opened.
    static void getUserAvatar(const std::string& nick, Clip& target, const std::string& url = {},
                              const std::optional<std::string>& avatarName = {});
    /// Takes the loaded pictures out of a slot, so that it shows its default drawing.
    static void cleanAvatars(Clip& target);
    /// Keeps the picture as the user's own, in memory and in the settings store.
    static void encodeAndSaveAvatar(const Image& picture);
    static void saveEncodedAvatar(const Image& picture, const Bytes& encoded);

protected:
    void describe(RecordFields& fields) override {
        fields.add("id", id);
        fields.add("alias", alias);
        fields.add("avatar", avatar);
        fields.add("password", password);
        fields.add("email", email);
        fields.add("name", name);
        fields.add("sex", sex);
        fields.add("birthDate", birthDate);
        fields.add("newUser", newUser);
        fields.add("lastAvatarChange", lastAvatarChange);
        fields.add("coins", coins);
    }
};

} // namespace kelmora
