/*
 * Answers from fixed tables which cards are trumps, when both teams stand on the brink, and which
 * raise the truco button offers next.
 */
#include "mobile/truco/TrucoRules.h"

#include "mobile/utils/CardId.h"

#include <algorithm>

namespace kelmora::truco {

namespace {

constexpr std::array RANK_ORDER{4, 5, 6, 7, 12, 11, 13, 1, 2, 3};
constexpr std::array<std::string_view, 4> MINEIRO_MANILHAS{"p04", "c07", "e01", "o07"};
constexpr std::array PAULISTA_RAISES{3, 6, 9, HIGHEST_CALL};
constexpr std::array MINEIRO_RAISES{4, 6, 10, HIGHEST_CALL};

// The last rank wraps round: after 7 comes 12, and after 3 comes 4.
int rankAfter(int rank) {
    for (std::size_t i = 1; i < RANK_ORDER.size(); ++i)
        if (RANK_ORDER[i - 1] == rank)
            return RANK_ORDER[i];
    return RANK_ORDER.front();
}

} // namespace

// Mineiro ignores the vira and compares the first three characters with its fixed four. In
// Paulista a vira of rank 7 makes the 12s manilhas.
bool isManilha(Variant variant, std::string_view card, std::string_view vira) {
    if (variant == Variant::Mineiro)
        return std::ranges::count(MINEIRO_MANILHAS, card.substr(0, 3)) > 0;
    return !vira.empty() && cardRank(card) == rankAfter(cardRank(vira));
}

bool isIronHand(Variant variant, std::array<int, 2> totals) {
    const int brink = variant == Variant::Mineiro ? 10 : 11;
    return totals[0] == brink && totals[1] == brink;
}

int elevenHandValue(Variant variant) {
    return raiseOnFrame(variant, 1);
}

std::optional<int> raiseFrameAfter(Variant variant, int level) {
    // In Paulista level 1 gives none, 3 gives frame 2, and 9 and 12 both give frame 4.
    if (variant == Variant::Paulista)
        return level < 3 ? std::nullopt : std::optional(std::min(level / 3 + 1, 4));
    for (int frame = 1; frame < 4; ++frame)
        if (raiseOnFrame(variant, frame) == level)
            return frame + 1;
    return 1;
}

// Frames count from 1 to 4; `at` throws on any other.
int raiseOnFrame(Variant variant, int frame) {
    return (variant == Variant::Mineiro ? MINEIRO_RAISES : PAULISTA_RAISES).at(frame - 1);
}

} // namespace kelmora::truco
