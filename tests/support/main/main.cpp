/*
 * Runs the tests in one sandbox and fails each test that ends with logged errors it has not taken.
 */
#include "support/platform/Sandbox.h"

#include <gmock/gmock.h>

namespace {

class FailOnLoggedErrors : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& error : kelmora::test::takeErrors())
            ADD_FAILURE() << "Unexpected error in the log: " << error;
        kelmora::test::forgetLog();
    }
};

} // namespace

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    // Google Mock has removed its own flags by now, so Qt does not see them.
    const kelmora::test::Sandbox sandbox(argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new FailOnLoggedErrors);
    return RUN_ALL_TESTS();
}
