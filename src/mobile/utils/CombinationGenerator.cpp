/*
 * Steps through the groups of r indices out of n in ascending order, counting down those left. The
 * vector that `getNext` returns by reference is changed in place by the next call.
 */
#include "mobile/utils/CombinationGenerator.h"

#include <numeric>
#include <stdexcept>
#include <string>

namespace kelmora {

CombinationGenerator::CombinationGenerator(std::size_t n, std::size_t r) : n_(n), indices_(r) {
    if (r > n)
        throw std::invalid_argument("group size(" + std::to_string(r) + ") smaller than total elements (" +
                                    std::to_string(n) + ")");
    if (n < 1)
        throw std::invalid_argument("");
    // Each partial product is a binomial coefficient itself, so the division is exact.
    for (std::size_t i = 1; i <= r; ++i)
        total_ = total_ * (n - r + i) / i;
    reset();
}

void CombinationGenerator::reset() {
    std::iota(indices_.begin(), indices_.end(), 0);
    numLeft_ = total_;
}

const std::vector<std::size_t>& CombinationGenerator::getNext() {
    if (!hasMore())
        throw std::out_of_range("No combination left");
    // The first group is the one `reset` laid out, so it is returned unchanged.
    if (numLeft_-- == total_)
        return indices_;
    const std::size_t r = indices_.size();
    std::size_t i = r - 1;
    // Finds the rightmost index still below its maximum; `hasMore` ensures there is one. With n 4
    // and r 2, {0, 3} has 3 at its limit, so 0 becomes 1 and the rest follow on: {1, 2}.
    while (indices_[i] == n_ - r + i)
        --i;
    const std::size_t raised = indices_[i] + 1;
    std::iota(indices_.begin() + static_cast<std::ptrdiff_t>(i), indices_.end(), raised);
    return indices_;
}

} // namespace kelmora
