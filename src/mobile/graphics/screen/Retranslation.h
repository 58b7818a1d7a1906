#pragma once

namespace kelmora {

class DisplayObject;

/// Translates every text that is a message of the base locale, also what the code has written. That is for a change of
/// language alone, since such a text may be a player's name; `Translation::translateTexts` leaves it as it is.
void retranslateTexts(DisplayObject& container);

} // namespace kelmora
