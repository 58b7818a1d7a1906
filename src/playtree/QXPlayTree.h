#pragma once

#include "platform/time/RandomSource.h"
#include "playtree/Stopwatch.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <deque>
#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <vector>

namespace kelmora {

/// A position of a two-sided turn game, as the tree needs it.
template <class Node>
concept QXPlayTreeNode = requires(const Node& node, std::vector<Node>& sons) {
    /// Whether the searching side is to act.
    { node.isMyTurn() } -> std::same_as<bool>;
    /// Appends one son for each possible play.
    node.expand(sons);
    /// The score from the searching side's view; larger is better.
    { node.evaluate() } -> std::same_as<int>;
    /// The play that led here.
    node.getPlay();
};

/// Grows the tree of plays level by level until its depth, its node count or its time runs out, then chooses by
/// minimax over whatever was grown. Of equally good plays it takes one at random. A tree serves one decision.
template <QXPlayTreeNode Node>
class QXPlayTree {
public:
    using Play = decltype(std::declval<Node>().getPlay());
    /// Takes the lines that tell how far the tree grew, and why no further.
    using Log = std::function<void(const std::string& line)>;

    static constexpr std::chrono::milliseconds TIME_LIMIT{3000};

    QXPlayTree(Node root, int maxDepth, int maxNodes, RandomSource& random, const Stopwatch& elapsed, const Log& log) {
        nodes_.push_back({std::move(root)});
        expand(0);
        if (nodeCount() < 2)
            return;
        random.shuffle(sons_);
        for (std::size_t i = 0; i < sons_.size(); ++i)
            nodes_[i + 1].node = sons_[i];
        try {
            log(grow(maxDepth, maxNodes, elapsed, log));
        } catch (const std::exception& error) {
            log(std::string("The play tree stopped growing: ") + error.what());
        }
        log(std::to_string(nodeCount()) + " nodes generated in " + std::to_string(elapsed().count()) +
            " miliseconds (depth " + std::to_string(depth_) + ")");
    }

    /// The nodes below the root.
    int nodeCount() const { return static_cast<int>(nodes_.size()) - 1; }
    /// The levels below the root, a level cut short by the node cap not counted.
    int depth() const { return depth_; }

    /// None when the root has no son, or when every son scores the smallest integer.
    std::optional<Play> findBestComputerMove() const {
        std::optional<Play> play;
        int best = LOWEST;
        for (std::uint32_t i = 0; i < nodes_.front().sonCount; ++i) {
            const Entry& son = nodes_[nodes_.front().firstSon + i];
            // Only a strictly better son matters, so the best so far can serve as the lower bound.
            if (const int value = getMinMax(son, best, HIGHEST); value > best) {
                best = value;
                play = son.node.getPlay();
            }
        }
        return play;
    }

private:
    static constexpr int LOWEST = std::numeric_limits<int>::min();
    static constexpr int HIGHEST = std::numeric_limits<int>::max();

    /// Reading a clock can cost more than expanding a node.
    static constexpr std::size_t EXPANSIONS_PER_TIME_CHECK = 64;

    /// Breadth-first growth keeps each node's sons, and each level, side by side in `nodes_`.
    struct Entry {
        Node node;
        std::uint32_t firstSon = 0;
        std::uint32_t sonCount = 0;
    };

    void expand(std::size_t index) {
        sons_.clear();
        nodes_[index].node.expand(sons_);
        nodes_[index].firstSon = static_cast<std::uint32_t>(nodes_.size());
        for (const Node& son : sons_)
            nodes_.push_back({son});
        nodes_[index].sonCount = static_cast<std::uint32_t>(sons_.size());
    }

    /// Grows on from the root's sons, and says what stopped it.
    std::string grow(int maxDepth, int maxNodes, const Stopwatch& elapsed, const Log& log) {
        if (nodeCount() > maxNodes)
            return "Enough nodes!";
        for (std::size_t next = 1; ++depth_ < maxDepth;) {
            const std::size_t levelEnd = nodes_.size();
            if (next == levelEnd)
                return "No more nodes!";
            if (elapsed() > TIME_LIMIT)
                return "Time's up for expanding to the next level!";
            while (next < levelEnd) {
                expand(next++);
                if (nodeCount() > maxNodes)
                    return "Enough nodes!";
                if (next % EXPANSIONS_PER_TIME_CHECK == 0 && elapsed() > TIME_LIMIT) {
                    log("Time's up for expanding current level!");
                    break;
                }
            }
        }
        return "Max depth reached " + std::to_string(depth_);
    }

    int getMinMax(const Entry& entry, int a, int b) const {
        if (entry.sonCount == 0)
            return entry.node.evaluate();
        const bool myTurn = entry.node.isMyTurn();
        int value = myTurn ? LOWEST : HIGHEST;
        for (std::uint32_t i = 0; i < entry.sonCount; ++i) {
            const int son = getMinMax(nodes_[entry.firstSon + i], a, b);
            if (myTurn) {
                value = std::max(value, son);
                a = std::max(a, value);
            } else {
                value = std::min(value, son);
                b = std::min(b, value);
            }
            if (b <= a)
                break;
        }
        return value;
    }

    std::deque<Entry> nodes_; ///< A deque, since a growing vector would for a moment hold the tree twice.
    std::vector<Node> sons_;  ///< The sons of the last expansion; kept to spare an allocation for each node.
    int depth_ = 0;
};

} // namespace kelmora
