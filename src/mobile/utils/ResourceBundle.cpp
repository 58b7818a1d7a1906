/*
 * Reads texts by key from property files, one for each kind and locale, and translates whole texts
 * between the base locale and the user's language. A translation looks up the text in one messages
 * bundle to get its key, and then that key in the other. Bundles are loaded when first asked for
 * and kept until they are reset. The user's locale is decided once, then remembered, and it
 * selects the messages bundle.
 */
#include "mobile/utils/ResourceBundle.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/utils/QXStringUtils.h"
#include "mobile/utils/Register.h"
#include "mobile/utils/ServerChoice.h"
#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/device/Device.h"
#include "platform/time/Scheduler.h"

namespace kelmora {
namespace {

using namespace QXStringUtils;

constexpr const char* LOCALE_SETTING = "userPreferredLocale";

// Filled by the getters on first use. A reference from a getter dies with its bundle, so it must
// not be held across resetBundles or, for the messages, a change of language.
std::optional<ResourceBundle> config;
std::optional<ResourceBundle> messages;
std::optional<ResourceBundle> baseMessages;
std::optional<ResourceBundle> tutorial;

// The stored choice wins, then the device's languages in their order, and at last currentLocale.
std::string decideLocale() {
    const std::string stored = Register::getInstance().getValue(LOCALE_SETTING).to<std::string>();
    if (ResourceBundle::isAvailable(stored)) {
        return stored;
    }
    const std::vector<std::string>& languages = Device::get().facts.languages;
    for (const std::string& language : languages) {
        for (const std::string_view locale : ResourceBundle::availableLangs) {
            // Compares only the language: "_en_US" yields "en", which also fits a device set to
            // "en-GB". Of several locales with one language, the first in the list is taken.
            if (language.starts_with(locale.substr(1, 2))) {
                return std::string(locale);
            }
        }
    }
    logging::debug("preferred locale not supported: " + join(languages, ","));
    return ResourceBundle::currentLocale;
}

// Values are numbered across all arguments, and a list counts once for each of its elements: "a"
// and the list "b", "c" fill {0}, {1} and {2}.
std::string fillPlaceholders(std::string text, const Value::List& args) {
    std::vector<std::pair<std::size_t, std::size_t>> places; // where in the text, which value
    std::vector<std::string> values;
    const auto placeholder = [](std::size_t n) { return "{" + std::to_string(n) + "}"; };
    for (const Value& arg : args) {
        for (const Value& value : arg.isList() ? arg.asList() : listOf(arg)) {
            // Only the first occurrence of a placeholder is filled. A value without a place still
            // uses up its number.
            if (const auto at = text.find(placeholder(values.size())); at != std::string::npos) {
                places.emplace_back(at, values.size());
            }
            values.push_back(value.to<std::string>());
        }
    }
    // Found first and filled from the back, so that a "{1}" inside a player's text stays as typed.
    std::ranges::sort(places, std::greater());
    for (const auto& [at, n] : places) {
        // The places still to be filled lie further left, so their positions hold whatever the
        // length of this value.
        text.replace(at, placeholder(n).size(), values[n]);
    }
    return text;
}

std::string translate(std::string_view text, bool fromBase) {
    // An empty text passes this test too and comes back as it is, like one made of digits.
    if (!ResourceBundle::needTranslation() || removeNotNumber(text) == text) {
        return std::string(text);
    }
    const std::string compact = removeWhiteSpace(text);
    // Lines without a value are indexed under the empty text, so a blank text must not be looked
    // up: it would match one of them.
    const auto key = compact.empty() ? std::nullopt : ResourceBundle::getMessages(fromBase).getKeyByValue(compact);
    // The second bundle is the opposite of the one that gave the key. A text without a key comes
    // back trimmed but not translated.
    return key ? ResourceBundle::getMessages(!fromBase).getString(*key) : trim(text);
}

} // namespace

// Kind "messages" with locale "_en_US" reads "bundles/messages_en_US.properties". If that fails,
// the bundle stays empty and `loaded_` stays false.
ResourceBundle::ResourceBundle(std::string_view kind, std::string locale) : locale_(std::move(locale)) {
    fileName_ = "bundles/" + std::string(kind) + locale_ + ".properties";
    const auto content = resources::read(fileName_);
    if (!content) {
        logging::warning("Error loading bundle: " + fileName_);
        return;
    }
    for (const std::string& line : split(*content, "\n")) {
        // A value ends at a second "=", so it cannot hold one.
        const std::vector<std::string> fields = split(line, "=");
        const std::string key = trim(fields[0]);
        // A backslash followed by "n" in the file stands for a line break. The trim also removes
        // the carriage return of a CRLF line end.
        const std::string value = fields.size() > 1 ? replaceAll(trim(fields[1]), "\\n", "\n") : "";
        // The last line wins for a repeated key, and likewise the last key for a text that several
        // share.
        values_[key] = value;
        keysByValue_[removeWhiteSpace(value)] = key;
    }
    loaded_ = true;
}

// Goes by currentLocale and not by the language the user chose, so setUserPreferredLocale can
// leave this bundle loaded.
const ResourceBundle& ResourceBundle::getConfig() {
    const bool sharesBase = currentLocale == "_en_US" || currentLocale == "_es_ES";
    return config ? *config : config.emplace("config", sharesBase ? std::string(BASE_LOCALE) : currentLocale);
}

const ResourceBundle& ResourceBundle::getMessages(bool useBaseLocale) {
    // When the user's locale is the base one, both arguments lead to the same bundle and no second
    // copy is loaded.
    if (useBaseLocale || !needTranslation()) {
        return baseMessages ? *baseMessages : baseMessages.emplace("messages", std::string(BASE_LOCALE));
    }
    return messages ? *messages : messages.emplace("messages", getUserPreferredLocale());
}

const ResourceBundle& ResourceBundle::getTutorialMessages() {
    return tutorial ? *tutorial : tutorial.emplace("tutorial", currentLocale);
}

void ResourceBundle::resetBundles() {
    config.reset();
    messages.reset();
    baseMessages.reset();
    tutorial.reset();
}

bool ResourceBundle::isAvailable(std::string_view locale) {
    return std::ranges::find(availableLangs, locale) != availableLangs.end();
}

std::string ResourceBundle::getUserPreferredLocale() {
    if (!userPreferredLocale) {
        userPreferredLocale = decideLocale();
    }
    return *userPreferredLocale;
}

void ResourceBundle::setUserPreferredLocale(std::string_view label) {
    const auto found = std::ranges::find(availableLangsLabel, label);
    if (found == availableLangsLabel.end()) {
        return;
    }
    // The two lists run in parallel: the position of the label is that of its locale.
    userPreferredLocale = availableLangs[static_cast<std::size_t>(found - availableLangsLabel.begin())];
    Register::getInstance().saveValue(LOCALE_SETTING, userPreferredLocale);
    messages.reset();
    QXMESharedController& controller = QXMESharedController::getInstance();
    controller.propagateMethod("MobileLoginHandler.setDeviceLocale", userPreferredLocale);
    controller.cleanCache();
}

bool ResourceBundle::needTranslation() {
    return getUserPreferredLocale() != BASE_LOCALE;
}

std::string ResourceBundle::getI18nMessage(std::string_view text) {
    return translate(text, true);
}

std::string ResourceBundle::getMessageTranslatedToBaseLocale(std::string_view text) {
    return translate(text, false);
}

// A key with an empty value counts as absent, which lets format fall back to the base locale for
// it.
bool ResourceBundle::has(std::string_view key) const {
    const auto found = values_.find(key);
    return found != values_.end() && !found->second.empty();
}

// The index holds texts without any white space, so the caller must remove inner blanks first, as
// translate does; only the ends are trimmed here.
std::optional<std::string> ResourceBundle::getKeyByValue(std::string_view text) const {
    const auto found = keysByValue_.find(trim(text));
    return found == keysByValue_.end() ? std::nullopt : std::optional(found->second);
}

// For a bundle whose file could not be read, the callback is dropped.
void ResourceBundle::whenLoaded(Callback<> callback) const {
    if (loaded_) {
        post(std::move(callback));
    }
}

std::string ResourceBundle::format(std::string_view key, const Value::List& args) const {
    // "site_url" is read as "site_url_local" here. The longer key matches neither name, so the
    // call repeats only once.
    if (!ServerChoice::isONLINE() && (key == "site_url" || key == "site_url_simple")) {
        return format(std::string(key) + "_local", args);
    }
    if (!has(key) && locale_ != BASE_LOCALE) {
        logging::debug("currentLocale " + std::string(BASE_LOCALE) + " > " + locale_);
        // Falls back to the base messages whatever the kind of this bundle. That bundle has the
        // base locale itself, so the condition fails there and the recursion ends.
        return getMessages(true).format(key, args);
    }
    const auto found = values_.find(key);
    if (found == values_.end()) {
        // Away from the live server, a missing key shows as a visible marker instead of an empty
        // text.
        return ServerChoice::isONLINE() ? "" : "NO HAVS";
    }
    return fillPlaceholders(found->second, args);
}

std::string configValue(std::string_view key) {
    return ResourceBundle::getConfig().getString(key);
}

} // namespace kelmora
