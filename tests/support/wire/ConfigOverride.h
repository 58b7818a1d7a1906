#pragma once

#include <string>

namespace kelmora::test {

/// Changes one value of the configuration bundles for the rest of the test, as an operator would with --res.
void overrideConfig(const std::string& key, const std::string& value);

/// Puts a file over the shipped one of that name ("bundles/messages_en_US.properties") and drops the loaded bundles.
void overrideResource(const std::string& name, const std::string& content);

} // namespace kelmora::test
