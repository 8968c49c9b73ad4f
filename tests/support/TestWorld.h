#pragma once

#include "engine/app/Loop.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/data.h"
#include "engine/object/object.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>
#include <utility>

/// A test with an empty world, the clock at zero, an empty user folder, and data files of its own when it writes some.
class TestWorld : public testing::Test {
protected:
    TestWorld();
    ~TestWorld() override;

    /// Writes files such as "scenes/room.json" and points the game at them instead of its own data.
    void WriteData(std::initializer_list<std::pair<std::string, std::string>> files);

    static void RunFrames(int count, float seconds = 0.02f);
    static void RunSeconds(float seconds, float frame = 0.02f);

    /// Whether a warning or error holds this text. It is then expected and forgotten; any other error fails the test.
    bool Complained(std::string_view text);

private:
    std::filesystem::path folder, gameData;
};
