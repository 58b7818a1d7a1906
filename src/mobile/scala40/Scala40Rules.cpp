/*
 * Scores melds, tests and trims them, and places them on the board, with no state kept between
 * calls. A total runs from totalPoints through calcMeldPoints, which asks jokersRank what a joker
 * fills and pointsOf what that rank is worth. Whether cards form a meld is left to MeldsHandler
 * and the rummy helpers.
 */
#include "mobile/scala40/Scala40Rules.h"

#include "mobile/utils/CardId.h"

namespace kelmora::scala40 {
namespace {

// The helpers know jokers by this list, while the code below goes by a cardRank of 0, so the two
// must agree.
const Ids JOKERS{"x00a00", "x00b00", "y00a00", "y00b00", "z00a00", "z00b00",
                 "x00a20", "x00b20", "y00a20", "y00b20", "z00a20", "z00b20"};

constexpr int ACE = 1;
constexpr int QUEEN = 12;
constexpr int HIGH_ACE = 14;
constexpr int HIGH_ACE_POINTS = 11;
constexpr int COURT_POINTS = 10;
constexpr int FEWEST_SUITS = 3;
constexpr int MOST_SUITS = 4;

constexpr double MELD_CARD_SPACE = 48;
constexpr double MELD_SPACE_BETWEEN = 23;
/// Each line covers this much of the one above.
constexpr double MELD_VERTICAL_MARGIN_DISCOUNT = 40;

int pointsOf(int rank) {
    return rank == HIGH_ACE ? HIGH_ACE_POINTS : std::min(rank, COURT_POINTS);
}

/// The rank that a joker stands for among these sorted ranks: theirs, the first gap or the one above.
int jokersRank(const std::vector<int>& ranks) {
    if (ranks.front() == ranks.back())
        return ranks.front();
    for (std::size_t i = 1; i < ranks.size(); ++i) {
        // An ace followed by a rank above 3 counts as high, so the distance between them is no
        // gap. With 1 and 3 the joker is the 2.
        const bool aceIsHigh = ranks[i - 1] == ACE && ranks[i] > 3;
        if (!aceIsHigh && ranks[i] != ranks[i - 1] + 1)
            return ranks[i - 1] + 1;
    }
    return ranks.back() + 1;
}

} // namespace

Melds findMelds(const Ids& hand) {
    return rummy::separateMelds(hand, MeldsHandler::getMeldsInHandOrder(hand, JOKERS, FEWEST_SUITS, MOST_SUITS, false),
                                JOKERS, rummy::ShortMeld::Yields);
}

int calcMeldPoints(const Ids& meld) {
    std::vector<int> ranks;
    for (const std::string& id : meld)
        if (cardRank(id) != 0)
            ranks.push_back(cardRank(id));
    if (ranks.empty())
        return 0;
    // More than one ace means a set, where a joker is worth as much as an ace: two aces and a
    // joker make 33.
    if (std::ranges::count(ranks, ACE) > 1)
        return HIGH_ACE_POINTS * static_cast<int>(meld.size());
    std::ranges::sort(ranks);
    // One joker at most is counted. 5, joker, 7 gives 6 + 5 + 7 = 18; queen, king, joker puts the
    // joker at 14, so 11 + 10 + 10 = 31.
    int points = ranks.size() < meld.size() ? pointsOf(jokersRank(ranks)) : 0;
    for (const int rank : ranks)
        points += pointsOf(rank == ACE && ranks.back() >= QUEEN ? HIGH_ACE : rank);
    return points;
}

int totalPoints(const Melds& melds) {
    int total = 0;
    for (const Ids& meld : melds)
        total += calcMeldPoints(meld);
    return total;
}

void holdBackDiscard(Melds& melds) {
    for (Ids& meld : melds) {
        if (meld.size() <= rummy::SMALLEST_MELD)
            continue;
        // Only the first card is tried, and if no meld can spare its own, all stay as they were.
        if (Ids rest(meld.begin() + 1, meld.end()); rummy::isMeld(rest, JOKERS)) {
            meld = rest;
            return;
        }
    }
}

bool replacesJoker(const Ids& meld, const Ids& ids) {
    Ids changed;
    char suit = ' ';
    bool hasJoker = false;
    for (const std::string& id : meld) {
        if (cardRank(id) == 0) {
            hasJoker = true;
            // The ids go in where the joker stood: 6 played on 5, joker, 7 is tested as 5, 6, 7.
            changed.insert(changed.end(), ids.begin(), ids.end());
        } else {
            suit = cardSuit(id);
            changed.push_back(id);
        }
    }
    if (!hasJoker || ids.empty())
        return false;
    return MeldsHandler::isValidSeq(changed, JOKERS, suit) ||
           MeldsHandler::isTOK(changed, JOKERS, false, FEWEST_SUITS, MOST_SUITS);
}

Danger dangerOf(int points, int maxPoints) {
    if (points >= maxPoints)
        return Danger::Out;
    // The bands are tested from the top down. With a limit of 101, High starts at 81 and Medium at
    // 61.
    if (points > 0.8 * maxPoints)
        return Danger::High;
    return points > 0.6 * maxPoints ? Danger::Medium : Danger::Low;
}

BoardLayout layOutBoard(const std::vector<std::size_t>& meldSizes, Size card, Size area) {
    BoardLayout board;
    for (const double scale : {1.0, 0.9, 0.8, 0.7, 0.6, 0.5}) {
        board = {scale, {}};
        Point corner;
        for (const std::size_t size : meldSizes) {
            const double width = (card.width + MELD_CARD_SPACE * (static_cast<double>(size) - 1)) * scale;
            // The first meld of a line never wraps, so one wider than the area overhangs instead
            // of leaving an empty line above it.
            if (corner.x > 0 && corner.x + width > area.width)
                corner = {0, corner.y + (card.height - MELD_VERTICAL_MARGIN_DISCOUNT) * scale};
            auto& places = board.places.emplace_back();
            for (std::size_t i = 0; i < size; ++i)
                places.push_back(
                    corner + Point{card.width / 2 + MELD_CARD_SPACE * static_cast<double>(i), card.height / 2} * scale);
            corner.x += width + MELD_SPACE_BETWEEN * scale;
        }
        // Height alone decides whether a scale will do; if even 0.5 is too tall, that layout is
        // returned.
        if (corner.y + card.height * scale <= area.height)
            break;
    }
    return board;
}

} // namespace kelmora::scala40
