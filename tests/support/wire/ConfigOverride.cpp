/*
 * Writes changed resource files into a "res" folder under the data directory, makes that the
 * override folder and drops the loaded bundles, so that later lookups read the new text.
 */
#include "support/wire/ConfigOverride.h"

#include "mobile/utils/ResourceBundle.h"
#include "platform/core/Resources.h"

#include <filesystem>
#include <fstream>

namespace kelmora::test {

void overrideResource(const std::string& name, const std::string& content) {
    const std::filesystem::path root = resources::dataDirectory() + "/res";
    std::filesystem::create_directories((root / name).parent_path());
    std::ofstream(root / name, std::ios::binary) << content;
    resources::setOverrideDirectory(root);
    ResourceBundle::resetBundles();
}

void overrideConfig(const std::string& key, const std::string& value) {
    for (const std::string& name : resources::list("bundles", ".properties")) {
        if (name.starts_with("bundles/config")) {
            // The whole bundle is written again with the new line last, after any line that
            // already sets the same key.
            overrideResource(name, resources::read(name).value() + "\n" + key + "=" + value);
        }
    }
}

} // namespace kelmora::test
