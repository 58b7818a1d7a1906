/*
 * Keeps the settings in memory as one map and mirrors them in a single file. Construction loads
 * the file; reads and changes then work on the map, and a save writes the whole map anew, provided
 * that something changed and the file may be replaced. The password bypasses both map and file and
 * goes straight to the keychain.
 */
#include "mobile/utils/Register.h"

#include "mobile/connection/QXMESharedController.h"
#include "mobile/serialization/Serializer.h"
#include "platform/core/Log.h"
#include "platform/core/Resources.h"
#include "platform/device/Application.h"
#include "platform/device/Files.h"
#include "platform/device/Keychain.h"

namespace kelmora {
namespace {

constexpr const char* PASSWORD_KEY = "lastPassword";
constexpr Seconds GATHERING_TIME = 1s;

// The file is this signature, a checksum of the rest, and the entries as one serialized map.
constexpr std::string_view SIGNATURE = "QXREG1";

/// FNV-1a.
std::uint32_t checksum(std::span<const std::uint8_t> bytes) {
    std::uint32_t hash = 2166136261U;
    for (const std::uint8_t byte : bytes) {
        hash = (hash ^ byte) * 16777619U;
    }
    return hash;
}

Bytes encode(const Map& entries) {
    // The dialect and the order of the parts must stay the same as in decode, or stored files no
    // longer load.
    const Bytes body = Serializer::serialize(entries, Serializer::Dialect::Exact);
    Bytes file;
    ByteWriter out(file);
    out.writeBytes(SIGNATURE);
    out.write(checksum(body));
    out.writeBytes(body);
    return file;
}

Map decode(const Bytes& file) {
    ByteReader in(file);
    if (in.readText(SIGNATURE.size()) != SIGNATURE) {
        throw ValueError("It is not a settings file.");
    }
    const auto expected = in.read<std::uint32_t>();
    // With signature and checksum read, what remains is exactly the body. It is checked before the
    // deserializer sees it.
    if (checksum(std::span(file).last(in.remaining())) != expected) {
        throw ValueError("Its checksum is wrong.");
    }
    return Serializer::deserialize(in, Serializer::Dialect::Exact).asMap();
}

/// The name, with the first number that makes it new if it is taken.
std::string unusedName(const std::string& name) {
    std::string unused = name;
    std::error_code ignored;
    // If "x.damaged" is taken, "x.damaged2" is tried next, then "x.damaged3". A failing check
    // counts as a free name, which ends the loop.
    for (int number = 2; std::filesystem::exists(unused, ignored); ++number) {
        unused = name + std::to_string(number);
    }
    return unused;
}

} // namespace

Register& Register::getInstance() {
    // Never destroyed: when statics die it is too late to write, so the app's exit does the last save.
    static Register* const instance = [] {
        auto* store = new Register;
        // Only this shared store is connected to the app's exit; whoever constructs another has to
        // save it.
        Application::get().exiting.connect(appOwner().own(store, &Register::close));
        return store;
    }();
    return *instance;
}

Register::Register(const std::string& fileName) : path_(resources::dataDirectory() + "/" + fileName) {
    std::error_code ignored;
    // Only a file known to be absent counts as a first start. After any other status the read is
    // tried, and if it fails, saving is blocked so that a file that may be whole is not
    // overwritten.
    if (std::filesystem::status(path_, ignored).type() == std::filesystem::file_type::not_found) {
        return;
    }
    const auto file = files::read(path_);
    if (!file) {
        replaceable_ = false;
        logging::warning("The settings file " + path_ + " cannot be read. It is left alone, and nothing is saved.");
        return;
    }
    try {
        entries_ = decode(*file);
    } catch (const ValueError& error) {
        const std::string aside = unusedName(path_ + ".damaged");
        // `replaceable_` stays true here, so the next save of a change writes a new file under the
        // usual name.
        std::filesystem::rename(path_, aside, ignored);
        logging::warning("The settings file is damaged and was set aside as " + aside + ". " + error.what());
    }
}

Value Register::getValue(const std::string& key) const {
    return key == PASSWORD_KEY ? Value(Keychain::get().read(key)) : entries_.getValue(key);
}

std::vector<std::string> Register::keys(std::string_view start) const {
    std::vector<std::string> found;
    for (const auto& [key, value] : entries_) {
        if (key.starts_with(start)) {
            found.push_back(key);
        }
    }
    return found;
}

void Register::setValue(const std::string& key, Value value) {
    if (key == PASSWORD_KEY) {
        // Written at once, so the password needs no save and leaves `changed_` alone.
        Keychain::get().write(key, value.to<std::optional<std::string>>());
        return;
    }
    // Must come before putValue, which overwrites the old value. Setting an equal value does not
    // cause a write, and an earlier unsaved change stays noted.
    changed_ = changed_ || entries_.getValue(key) != value;
    entries_.putValue(key, std::move(value));
}

void Register::saveValue(const std::string& key, Value value) {
    setValue(key, std::move(value));
    save();
}

void Register::saveValueSoon(const std::string& key, Value value) {
    setValue(key, std::move(value));
    // A pending save writes this value too, because it encodes the map as it is by then. It is not
    // put off either, so a steady stream of changes cannot delay it without end.
    if (!gatheredSave_.pending()) {
        gatheredSave_ = after(GATHERING_TIME, own([this] { save(); }));
    }
}

void Register::save() {
    if (!changed_ || !replaceable_) {
        return;
    }
    try {
        files::writeAtomically(path_, encode(entries_));
        // An exception from the write skips this line; the flag then stays set, and that is what
        // makes the next save try again.
        changed_ = false;
    } catch (const std::exception& error) {
        QXMESharedController::log("Error writing to disk " + std::string(error.what()), QXMESharedController::ERROR);
    }
}

} // namespace kelmora
