#pragma once

#include "support/platform/Sandbox.h"
#include "support/platform/StageDriver.h"

#include <gtest/gtest.h>

namespace kelmora::test {

/// A test with the stage and a finger. It can own callbacks itself.
class StageTest : public testing::Test, public StageDriver, public Owner {
protected:
    ~StageTest() override { stage.removeChildren(); }
};

} // namespace kelmora::test
