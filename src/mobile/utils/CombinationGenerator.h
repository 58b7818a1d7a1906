#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace kelmora {

/// Yields the combinations of r indices out of 0 to n - 1 in lexicographic order.
class CombinationGenerator {
public:
    CombinationGenerator(std::size_t n, std::size_t r);

    void reset();
    bool hasMore() const { return numLeft_ > 0; }
    const std::vector<std::size_t>& getNext();
    std::uint64_t getTotal() const { return total_; }
    std::uint64_t getNumLeft() const { return numLeft_; }

    /// The sub-lists of `minSize` to `maxSize` elements that `validator` accepts, shortest first. The validator may
    /// reorder a sub-list. An array that leaves nothing to choose is returned untested.
    template <typename T, typename Validator>
    static std::vector<std::vector<T>> compute(const std::vector<T>& array, std::size_t minSize, std::size_t maxSize,
                                               Validator validator) {
        if (array.size() == 1 || (array.size() == minSize && minSize == maxSize))
            return {array};
        std::vector<std::vector<T>> result;
        std::vector<T> subList;
        for (std::size_t size = minSize; size <= maxSize && size <= array.size(); ++size) {
            for (CombinationGenerator generator(array.size(), size); generator.hasMore();) {
                subList.clear();
                for (const std::size_t index : generator.getNext())
                    subList.push_back(array[index]);
                if (validator(subList))
                    result.push_back(subList);
            }
        }
        return result;
    }

    template <typename T>
    static std::vector<std::vector<T>> compute(const std::vector<T>& array, std::size_t minSize, std::size_t maxSize) {
        return compute(array, minSize, maxSize, [](const std::vector<T>&) { return true; });
    }

private:
    std::size_t n_;
    std::vector<std::size_t> indices_;
    std::uint64_t total_ = 1;
    std::uint64_t numLeft_ = 0;
};

} // namespace kelmora
