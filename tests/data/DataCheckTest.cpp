#include "engine/data/DataCheck.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using DataCheckTest = TestWorld;

TEST_F(DataCheckTest, TheGamesOwnDataHasNoFaults) { EXPECT_THAT(engine::DataCheck::Run(), testing::IsEmpty()); }
