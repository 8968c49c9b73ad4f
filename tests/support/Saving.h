#pragma once

#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "support/TestWorld.h"

/// A test that saves its game and goes on with what comes back. Its scene has a director.
template <class Test>
class Saving : public Test {
protected:
    static void SaveAndLoad() {
        core::LevelManager::Instance()->SaveCurrentGame(1);
        Test::RunFrames(1);
        engine::Background::Finish();
        Test::RunSeconds(0.1f);
        ASSERT_TRUE(core::LevelManager::Instance()->LoadGame(1));
        Test::RunSeconds(3, 0.05f);
    }
};

using SavedGame = Saving<TestWorld>;
