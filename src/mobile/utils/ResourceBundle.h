#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Owner.h"

#include <array>

namespace kelmora {

/// The texts of one `key=value` file, and the choice of the user's locale. A bundle is read when it is first asked
/// for. Do not keep a reference to one: a change of locale replaces it.
class ResourceBundle {
public:
    /// The fallback of every look-up, and the language of drawn labels and of the server's texts.
    static constexpr std::string_view BASE_LOCALE = "_pt_BR";
    static constexpr std::array<std::string_view, 5> availableLangs{"_pt_BR", "_it_IT", "_es_ES", "_fr_FR", "_en_US"};
    static constexpr std::array<std::string_view, 5> availableLangsLabel{"português", "italiano", "español", "français",
                                                                         "english"};

    /// The build's locale, which chooses the configuration and the tutorial. Call `resetBundles` after changing it.
    static inline std::string currentLocale{BASE_LOCALE};
    /// None until decided. Call `resetBundles` after setting it directly.
    static inline std::optional<std::string> userPreferredLocale;
    /// Comma-separated lower-case game ids, which the shell fills from the configuration.
    static inline std::string unlockedGames = "truco";
    static inline std::string offlineGames;

    static const ResourceBundle& getConfig();
    static const ResourceBundle& getMessages(bool useBaseLocale = false);
    static const ResourceBundle& getTutorialMessages();
    static void resetBundles();

    template <class... A>
    static std::string get(std::string_view key, const A&... args) {
        return getMessages().getString(key, args...);
    }

    static bool isAvailable(std::string_view locale);
    /// The stored choice, else the first device language that is available, else the build's locale.
    static std::string getUserPreferredLocale();
    /// Takes one of `availableLangsLabel`; stores the choice and tells the server.
    static void setUserPreferredLocale(std::string_view label);
    static bool needTranslation();
    /// A text of the base locale in the user's; a text that is no message comes back trimmed.
    static std::string getI18nMessage(std::string_view text);
    static std::string getMessageTranslatedToBaseLocale(std::string_view text);

    /// `kind` is "config", "messages" or "tutorial".
    ResourceBundle(std::string_view kind, std::string locale);

    /// The text with "{0}", "{1}"... filled; a list argument counts as its elements. A missing key gives the empty
    /// text, or "NO HAVS" off the live server.
    template <class... A>
    std::string getString(std::string_view key, const A&... args) const {
        return format(key, listOf(args...));
    }
    /// Whether this bundle itself has a text for the key.
    bool has(std::string_view key) const;
    /// The key whose value, without its white space, is the text.
    std::optional<std::string> getKeyByValue(std::string_view text) const;

    bool isLoaded() const { return loaded_; }
    /// Its path below the resources.
    const std::string& fileName() const { return fileName_; }
    /// The completion event: it comes from the loop, and never for a file that could not be read.
    void whenLoaded(Callback<> callback) const;

private:
    std::string format(std::string_view key, const Value::List& args) const;

    std::string locale_;
    std::string fileName_;
    std::map<std::string, std::string, std::less<>> values_;
    std::map<std::string, std::string, std::less<>> keysByValue_;
    bool loaded_ = false;
};

/// A message in the user's language: `tr("youWonCoins", 50)`.
template <class... A>
std::string tr(std::string_view key, const A&... args) {
    return ResourceBundle::get(key, args...);
}

/// A value of the configuration bundle.
std::string configValue(std::string_view key);

} // namespace kelmora
