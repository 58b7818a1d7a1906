/*
 * Checks the game tree search with a toy game in which a position is a word and a play adds a
 * letter. A table of scores decides which words exist and what each is worth, so a test can lay
 * out a whole tree in one line. treeOf() joins such a table with the limits, a clock that stands
 * still and a shared source of random numbers.
 */
#include "playtree/QXPlayTree.h"

#include <gmock/gmock.h>

namespace kelmora {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

/// Each side in turn adds "a" or "b" to a word, whose score is looked up. Only words with a score exist.
struct Word {
    // Not owned. The table must outlive the tree; one written inside a call lasts until the end of
    // that statement.
    const std::map<std::string, int>* scores;
    std::string text;

    // The word's length tells the side: even, as for the empty word at the start, is the
    // computer's turn.
    bool isMyTurn() const { return text.size() % 2 == 0; }
    void expand(std::vector<Word>& sons) const {
        for (const char letter : {'a', 'b'})
            if (scores->contains(text + letter))
                sons.push_back({scores, text + letter});
    }
    // Throws for a word without a score, and the empty word at the root has none.
    int evaluate() const { return scores->at(text); }
    std::string getPlay() const { return text; }
};

// The fixed seed makes the draws repeat from run to run.
RandomSource dice(1);

QXPlayTree<Word> treeOf(const std::map<std::string, int>& scores, int maxDepth, int maxNodes = 100,
                        std::chrono::milliseconds elapsed = 0ms) {
    return {Word{&scores}, maxDepth, maxNodes, dice, [=] { return elapsed; }, [](const std::string&) {}};
}

/// "a" looks better, until the answer "ab" is seen.
const std::map<std::string, int> TRAP{{"a", 5}, {"b", 1}, {"aa", 9}, {"ab", -9}, {"ba", 2}, {"bb", 3}};

TEST(QXPlayTree, SeesAsFarAsItsLimitsAllow) {
    EXPECT_EQ(treeOf(TRAP, 1).findBestComputerMove(), "a");
    // One step deep, 5 beats 1. With the answers, "a" is worth the lower of 9 and -9 and "b" the
    // lower of 2 and 3, so "b" wins by 2 to -9.
    EXPECT_EQ(treeOf(TRAP, 2).findBestComputerMove(), "b");
    EXPECT_EQ(treeOf(TRAP, 9).findBestComputerMove(), "b");
    // The clock already reads more than 3 seconds, so the search stays at the first step.
    EXPECT_EQ(treeOf(TRAP, 2, 100, 3001ms).findBestComputerMove(), "a");

    const auto capped = treeOf(TRAP, 2, 3);
    // The root is not counted. The first step gives 2 nodes, still under 3, and the next pair
    // makes 4. The second step stays unfinished, so the depth is 1.
    EXPECT_EQ(capped.nodeCount(), 4);
    EXPECT_EQ(capped.depth(), 1);
}

TEST(QXPlayTree, BreaksTiesAtRandomButNeverForAWorsePlay) {
    const std::map<std::string, int> equal{{"a", 1}, {"b", 1}};
    // Both plays score 0 at first sight, but the worst answer to "a" is 1 and to "b" 0. The tie is
    // thus broken by the search, not by the dice.
    const std::map<std::string, int> looksEqual{{"a", 0}, {"b", 0}, {"aa", 1}, {"ba", 1}, {"bb", 0}};
    std::set<std::string> chosen;
    for (int i = 0; i < 30; ++i) {
        chosen.insert(treeOf(equal, 2).findBestComputerMove().value());
        EXPECT_EQ(treeOf(looksEqual, 2).findBestComputerMove(), "a");
    }
    EXPECT_THAT(chosen, ElementsAre("a", "b"));
}

TEST(QXPlayTree, DoesNotSearchAForcedPlayAndMayHaveNone) {
    const std::map<std::string, int> forced{{"a", 0}, {"aa", 0}};
    EXPECT_EQ(treeOf(forced, 5).nodeCount(), 1);
    EXPECT_EQ(treeOf(forced, 5).findBestComputerMove(), "a");
    EXPECT_FALSE(treeOf({}, 5).findBestComputerMove());
    // The lowest int counts as no play at all, even though the word exists.
    EXPECT_FALSE(treeOf({{"a", std::numeric_limits<int>::min()}}, 5).findBestComputerMove());
}

} // namespace
} // namespace kelmora
