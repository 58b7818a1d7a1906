/*
 * Checks that own accepts a member function without an object only when the owner itself is of
 * that class.
 */
#include "platform/core/Owner.h"

#include <gtest/gtest.h>

namespace kelmora {
namespace {

struct Counter : Owner {
    void count() { ++calls; }

    int calls = 0;
    // Made while the Counter is still under construction, when its Owner base already exists.
    Callback<> madeEarly = own(&Counter::count);
};

struct Stranger : Owner {};

TEST(Owner, TakesOnlyItsOwnMemberFunctionsWithoutAnObject) {
    Counter counter;
    Stranger stranger;
    Owner group;
    EXPECT_THROW(stranger.own(&Counter::count), std::logic_error);
    EXPECT_THROW(group.own(&Counter::count), std::logic_error);

    counter.madeEarly();
    // With the object named, any owner may hold the callback.
    Callback<>(group.own(&counter, &Counter::count))();
    EXPECT_EQ(counter.calls, 2);
}

} // namespace
} // namespace kelmora
