#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

/// The rules of sets and runs on cards read once from their ids; `MeldsHandler` is their public face.
namespace kelmora::melds {

struct Card {
    /// Where the card stands in the list it was read from.
    std::uint8_t index = 0;
    std::uint8_t value = 0;
    char suit = ' ';
    bool joker = false;
};

using Meld = std::vector<Card>;

/// How many distinct suits a set shows.
struct SuitBounds {
    int min = 3;
    int max = 3;
};

Card readCard(std::string_view id, std::size_t index, bool joker);

bool isSet(Meld cards, SuitBounds suits, bool usingDoubled);
/// May reorder the cards when they are a run.
bool isRun(Meld& cards, char suit);

void sortByValue(std::vector<Card>& cards);
/// Both take the natural cards sorted by value.
std::vector<Meld> candidateSets(const std::vector<Card>& naturals, const std::vector<Card>& jokers, SuitBounds suits);
std::vector<Meld> candidateRuns(const std::vector<Card>& naturals, const std::vector<Card>& jokers);

} // namespace kelmora::melds
