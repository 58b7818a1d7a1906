#pragma once

#include "platform/display/Clip.h"

namespace kelmora {
class ScrollPane;
}

/// The pieces that several social screens put into their layouts.
namespace kelmora::socialLook {

/// Shows a nick or a person's name, which stays untranslated whatever it spells. The layout must be on its frame.
void showName(TextField& field, const std::string& name);
/// Adds a list named "list" over the layout's marker `view`.
ScrollPane& addList(Clip& layout);
/// Offers the labels in a list on the stage; `picked` gets the index.
void pickFrom(const std::vector<std::string>& labels, Callback<std::size_t> picked);
/// The messages of those keys.
std::vector<std::string> labelsOf(const std::vector<std::string>& keys);

} // namespace kelmora::socialLook
