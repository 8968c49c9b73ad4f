/*
 * Counts the time played across sessions and reports milestones, each once. The record is read on
 * creation, grows every frame and is written when the component is destroyed; the flags in it keep
 * a milestone from being sent again after a restart.
 */
#include "core/record/GeneralSave.h"

#include "core/GAFerrow.h"
#include "core/saves/SaveLoadManager.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace core {

REGISTER_COMPONENT(GeneralSave)

namespace {

constexpr struct {
    bool GameDataGeneral::*reached;
    float seconds;
    const char* event;
} milestones[] = {{&GameDataGeneral::thirtyMinutesPlayed, 1800, "ThirtyMinutesPlayed"},
                  {&GameDataGeneral::oneHourPlayed, 3600, "OneHourPlayed"},
                  {&GameDataGeneral::twoHourPlayed, 7200, "TwoHourPlayed"},
                  {&GameDataGeneral::threeHourPlayed, 10800, "ThreeHourPlayed"},
                  {&GameDataGeneral::fourHourPlayed, 14400, "FourHourPlayed"},
                  {&GameDataGeneral::sixHourPlayed, 21600, "SixHourPlayed"},
                  {&GameDataGeneral::tenHourPlayed, 36000, "TenHourPlayed"},
                  {&GameDataGeneral::twentyHourPlayed, 72000, "TwentyHourPlayed"}};

std::filesystem::path File() { return SaveLoadManager::GetSavePath() / "GeneralSave.sav"; }

}  // namespace

void GeneralSave::WhenCreated() {
    // Without a file there is nothing to read, so the starting values are written at once.
    if (!std::filesystem::exists(File())) return SaveToFile();
    try {
        engine::ReadSaveFile(File(), gameDataGeneral);
    } catch (const engine::FileError& e) {
        engine::LogWarning("The time played is counted from zero again. ", e.what());
    }
}

void GeneralSave::EachFrame() {
    gameDataGeneral.gameplayTimer += engine::Time::delta;
    GAFerrow* notes = GAFerrow::Instance();
    // Time counts even without a receiver, and the flags stay unset, so milestones passed
    // meanwhile are sent once there is one.
    if (!notes) return;
    for (const auto& milestone : milestones) {
        if (gameDataGeneral.*milestone.reached || gameDataGeneral.gameplayTimer < milestone.seconds) continue;
        gameDataGeneral.*milestone.reached = true;
        notes->SendEvent(milestone.event);
        // With 8000 seconds played and no flag set, the first three milestones go out in three
        // successive frames.
        break;  // the next one in the next frame
    }
}

void GeneralSave::WhenDestroyed() { SaveToFile(); }

void GeneralSave::SaveToFile() const {
    // The job owns copies of the path and the data, so it can still run after this component is
    // gone. It catches the file error itself, since the caller has moved on by then.
    engine::Background::Run([file = File(), data = gameDataGeneral] {
        try {
            engine::WriteSaveFile(file, data);
        } catch (const engine::FileError& e) {
            engine::LogError("The time played is not stored. ", e.what());
        }
    });
}

}  // namespace core
