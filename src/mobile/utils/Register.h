#pragma once

#include "mobile/serialization/Value.h"
#include "platform/core/Resources.h"
#include "platform/time/Scheduler.h"

namespace kelmora {

/// The settings store: typed values under text keys, in one file of the app's data folder. "lastPassword" alone is
/// kept in the keychain instead. Changes reach the disk with `save`, or when the app ends normally.
///
///     if (Register::getInstance().getValue("soundDisabled").toBool()) ...
class Register : private Owner {
public:
    static Register& getInstance();

    /// Loads the file. One that is damaged is set aside, and the store starts empty. One that cannot be read may be
    /// whole: the store then starts empty, too, and saves nothing.
    explicit Register(const std::string& fileName = resources::SETTINGS);
    Register(const Register&) = delete;
    Register& operator=(const Register&) = delete;

    /// Null when absent.
    Value getValue(const std::string& key) const;
    /// The keys that begin with `start`.
    std::vector<std::string> keys(std::string_view start) const;
    void setValue(const std::string& key, Value value);
    /// `setValue`, then `save`.
    void saveValue(const std::string& key, Value value);
    /// `setValue`, and one `save` for all that comes so within a second: for what others may send in any number. A
    /// crash loses that second.
    void saveValueSoon(const std::string& key, Value value);

    /// Replaces the file atomically. A failure is logged, and the next save tries again.
    void save();
    void close() { save(); }

private:
    std::string path_;
    Map entries_;
    DelayedCall gatheredSave_;
    bool changed_ = false;
    bool replaceable_ = true;
};

} // namespace kelmora
