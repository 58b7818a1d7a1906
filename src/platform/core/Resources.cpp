/*
 * Finds resource files by searching an ordered list of roots: the override directory, when set,
 * then the shipped ones. locate takes the first match and read goes through it, while list merges
 * all roots. The file also keeps the folder for written data, which is settled at first use and
 * then reused until it is set again.
 */
#include "platform/core/Resources.h"

#include <QStandardPaths>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

namespace kelmora::resources {
namespace {

namespace fs = std::filesystem;

std::string overrideDirectory;
std::string chosenDataDirectory;

/// Beside the program in the build tree, where what the build makes lies apart; under the prefix once installed.
std::vector<fs::path> shippedDirectories() {
    std::error_code error;
    const fs::path bin = fs::read_symlink("/proc/self/exe", error).parent_path();
    if (fs::is_directory(bin / "res", error))
        return {bin / "res", bin / "generated"};
    return {bin / KELMORA_INSTALLED_RES};
}

std::vector<fs::path> roots() {
    // The shipped roots are worked out once, but the override is put in front at each call, so
    // changing it takes effect at the next lookup.
    static const std::vector<fs::path> shipped = shippedDirectories();
    std::vector<fs::path> all = shipped;
    if (!overrideDirectory.empty())
        all.insert(all.begin(), overrideDirectory);
    return all;
}

std::string defaultDataDirectory() {
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation).toStdString() + "/kelmora";
}

} // namespace

void setOverrideDirectory(std::string directory) {
    overrideDirectory = std::move(directory);
}

std::optional<std::string> locate(std::string_view name) {
    // Normalized before the test, so that inner dots cannot hide a way out: "a/../b" becomes "b"
    // and passes, while "a/../../b" becomes "../b" and is refused.
    const fs::path relative = fs::path(name).lexically_normal();
    if (relative.empty() || relative.is_absolute() || *relative.begin() == "..")
        return std::nullopt;
    std::error_code error;
    for (const fs::path& root : roots())
        if (fs::is_regular_file(root / relative, error))
            return (root / relative).string();
    return std::nullopt;
}

std::optional<std::string> read(std::string_view name) {
    const auto path = locate(name);
    if (!path)
        return std::nullopt;
    std::ifstream file(*path, std::ios::binary);
    if (!file)
        return std::nullopt;
    std::ostringstream content;
    // An empty file sets the stream's fail bit here, yet str() still gives an empty string, which
    // callers can tell from none.
    content << file.rdbuf();
    return std::move(content).str();
}

std::vector<std::string> list(std::string_view folder, std::string_view suffix) {
    // The set sorts the names and keeps one of each when an override and a shipped file share it.
    // A root without the folder adds nothing.
    std::set<std::string> names;
    std::error_code error;
    for (const fs::path& root : roots())
        for (const auto& entry : fs::recursive_directory_iterator(root / folder, error))
            if (entry.is_regular_file(error) && entry.path().native().ends_with(suffix))
                names.insert(entry.path().lexically_relative(root).string());
    return {names.begin(), names.end()};
}

std::string dataDirectory() {
    if (chosenDataDirectory.empty())
        chosenDataDirectory = defaultDataDirectory();
    std::error_code error;
    // Tried at each call, so a folder deleted meanwhile comes back. A failure is not reported
    // here: the path is returned all the same.
    fs::create_directories(chosenDataDirectory, error);
    return chosenDataDirectory;
}

void setDataDirectory(const std::string& directory) {
    std::error_code error;
    // Another spelling of the existing default folder, such as a link to it, counts as the default
    // and is stored as empty.
    const bool usual = directory.empty() || fs::equivalent(directory, defaultDataDirectory(), error);
    chosenDataDirectory = usual ? "" : fs::weakly_canonical(fs::absolute(directory)).string();
}

} // namespace kelmora::resources
