#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files shipped with the app, named by their path below res/ ("bundles/config_pt_BR.properties").
namespace kelmora::resources {

/// Files in `directory` take precedence over the shipped ones. Empty removes the override.
void setOverrideDirectory(std::string directory);

/// Where the file is on disk; none when it does not exist or the name leads out of the resources.
std::optional<std::string> locate(std::string_view name);

std::optional<std::string> read(std::string_view name);

/// The names of all files below `folder` that end in `suffix`, sorted.
std::vector<std::string> list(std::string_view folder, std::string_view suffix);

/// The folder for what the app writes, created on demand. Its path is the same however it was typed, since the
/// keychain's entry is found by it.
std::string dataDirectory();

/// The settings' file there.
inline constexpr const char* SETTINGS = "qxmobile.qxreg";

/// Empty is the default folder.
void setDataDirectory(const std::string& directory);

} // namespace kelmora::resources
