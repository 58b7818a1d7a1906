#pragma once

#include <array>
#include <optional>
#include <string_view>

/// The little that the table knows of the rules. Tricks, raise rights and scores are the server's.
namespace kelmora::truco {

enum class Variant { Paulista, Mineiro };

inline constexpr int HIGHEST_CALL = 12;

/// Whether the card is one of the four trumps. `vira` is empty while none has been shown.
bool isManilha(Variant variant, std::string_view card, std::string_view vira);

/// Both teams are one hand from winning, and play it blind.
bool isIronHand(Variant variant, std::array<int, 2> totals);

int elevenHandValue(Variant variant);

/// The frame of the truco button that offers the raise after `level`; none leaves the button as it is.
std::optional<int> raiseFrameAfter(Variant variant, int level);

/// What the raise on that frame of the button is worth.
int raiseOnFrame(Variant variant, int frame);

} // namespace kelmora::truco
