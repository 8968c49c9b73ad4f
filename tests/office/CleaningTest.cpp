#include "business/Night.h"
#include "office/cleaning/HouseDirty.h"
#include "office/cleaning/OfficeCleaner.h"
#include "office/cleaning/RycleManager.h"
#include "office/desk/MotelWorkersUI.h"
#include "office/displays/MannequinBodyInteract.h"
#include "office/handwheel/HandTools.h"
#include "player/ComesBack.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "world/day/WorldManager.h"

using namespace engine;

namespace office {
namespace {

/// The player in the middle of the old office.
class CleaningTest : public Saving<player::PlayerInRoom> {
protected:
    CleaningTest() { EnterShop(); }

    template <class T>
    static T* Find() {
        return World::Get().FindFirst<T>();
    }
    static std::size_t Rubbish() { return World::Get().FindAll<Trash>().size(); }
    static int Dirt() { return Find<HouseDirty>()->CalculateDirty(); }

    /// From two steps away, in the room.
    void LookAt(const SceneObject& thing) {
        const Vec3 goal = thing.GetTransform().Position() + up * 0.05f, place(goal.x - 0.9f, 0.32f, goal.z);
        const Quat look = LookRotation(goal - place - (Eye().Position() - Feet()));
        Part<player::CharacterControllerMotor>().TeleportNew(place, ToEuler(look), true);
        RunSeconds(0.5f);
    }
    void TakeTrash(Trash& trash) {
        LookAt(trash.Object());
        Tap(Key::Mouse0);
        RunSeconds(1);
    }
    /// Opens the ring at a bin and clicks the piece with this number.
    void Choose(int piece) {
        LookFrom({-41.8f, 0.32f, 4.4f}, "Paper bin");
        Tap(Key::Mouse0);
        Tap(Key::Mouse0);  // a double click chooses nothing
        RunSeconds(0.5f);
        const auto& ring = Element::Of(Find<RycleRing>()->Object());
        const float angle = glm::radians(45.0f + 90.0f * static_cast<float>(piece));
        Input::MovePointerTo(ring.ToScreen(ring.Size() / 2.0f + Vec2(std::cos(angle), std::sin(angle)) * 120.0f));
        Input::MovePointerBy({1, 1});
        RunFrames(2);
        Tap(Key::Mouse0);
        RunSeconds(1);
    }
};

TEST_F(CleaningTest, RubbishGoesIntoItsOwnBinOnly) {
    ASSERT_EQ(Rubbish(), 4u);
    const int before = Dirt();
    const Ref<Trash> trash = Find<Trash>();
    TakeTrash(*trash);
    EXPECT_TRUE(Me().IsHaveRycle);

    const int right = static_cast<int>(trash->Type());
    Choose((right + 1) % 4);
    ASSERT_TRUE(trash);
    EXPECT_TRUE(Me().IsHaveRycle);
    Choose(right);
    EXPECT_FALSE(trash);
    EXPECT_FALSE(Me().IsHaveRycle);
    EXPECT_FALSE(Find<RycleRing>());
    const int rest = Dirt();
    EXPECT_LT(rest, before);
    SaveAndLoad();
    EXPECT_EQ(Dirt(), rest);
    EXPECT_EQ(Rubbish(), 3u);

    world::WorldManager::Instance()->StartNextDay();
    RunSeconds(0.2f);
    EXPECT_EQ(Rubbish(), 4u);
}

TEST_F(CleaningTest, WhatIsInTheHandCanBeExchangedAndDropped) {
    const auto all = World::Get().FindAll<Trash>();
    TakeTrash(*all[0]);
    TakeTrash(*all[1]);
    EXPECT_EQ(RycleManager::Instance()->UsableTrash(), all[1]);
    EXPECT_TRUE(all[0]->InteractionEnabled());
    PutAt({-42.3f, 0.32f, 5}, 0);
    Tap(Key::Mouse0);
    RunSeconds(1);
    EXPECT_FALSE(Me().IsHaveRycle);
    for (const Trash* piece : {all[0], all[1]})
        EXPECT_NEAR(piece->GetTransform().Position().y, 0.3f, 0.08f);  // on the floor

    TakeTrash(*all[0]);
    player::ComesBack::LetGo(all[0]->Object(), Feet() - up * 4.0f);  // once, and then carried upstairs
    RunSeconds(3);
    EXPECT_LT(glm::distance(all[0]->GetTransform().Position(), Eye().Position()), 1) << "it stays in the hand";
    HandWheelUI_Input::Instance()->PickUp(HandTool::Sponge);  // out of the cupboard
    RunSeconds(1.5f);
    EXPECT_TRUE(HandTools::Instance()->IsHeld(HandTool::Sponge));
    EXPECT_FALSE(Me().IsHaveRycle);

    TakeTrash(*all[0]);
    business::Night::OnDailyReportOpen.Raise();
    RunSeconds(1);
    EXPECT_FALSE(Me().IsHaveRycle) << "one would wake up with it";
    world::WorldManager::Instance()->StartNextDay();
    RunSeconds(0.2f);
    EXPECT_EQ(Rubbish(), 4u);
}

TEST_F(CleaningTest, SprayEndsTheNest) {
    const Ref<BugHouseDirty> nest = Find<BugHouseDirty>();
    LookAt(nest->Object());
    HandWheelUI_Input::OnSprayOpenUIButtonSelected.Raise();
    RunSeconds(1);
    Hold({Key::Mouse0}, 3.5f);
    EXPECT_EQ(nest->BugsLeft(), 7);
    RunSeconds(2);
    EXPECT_EQ(nest->BugsLeft(), 7);
    Hold({Key::Mouse0}, 7.1f);
    RunSeconds(1.2f);
    EXPECT_FALSE(nest);
}

TEST_F(CleaningTest, StainsFadeUnderTheSponge) {
    const Ref<StainCollide> stain = Find<StainCollide>();
    LookAt(stain->Object());
    Hold({Key::Mouse0}, 2);
    EXPECT_FALSE(stain->IsClean());  // with bare hands
    HandWheelUI_Input::OnSpongeOpenUIButtonSelected.Raise();
    RunSeconds(1);
    Hold({Key::Mouse0}, 0.5f);
    const float pale = stain->Need<Model>().GetColor().a;
    EXPECT_LT(pale, 0.9f);
    RunSeconds(1);
    EXPECT_EQ(stain->Need<Model>().GetColor().a, pale);
    Hold({Key::Mouse0}, 1.2f);
    EXPECT_TRUE(stain->IsClean());
    const std::size_t all = World::Get().FindAll<StainCollide>().size();
    SaveAndLoad();
    EXPECT_EQ(World::Get().FindAll<StainCollide>().size(), all - 1) << "saved before it was quite gone";
}

TEST_F(CleaningTest, DummiesKeepTheirClothes) {
    const auto worn = [] {
        return World::Get()
            .FindDeep("Mannequin in the corner")
            ->Need<MannequinBodyInteract>()
            .ConnectedDres()
            ->Data()
            .name;
    };
    const TextEntry before = worn();
    World::Get().FindDeep("Mannequin in the corner")->Need<MannequinBodyInteract>().ChangeDress();
    const TextEntry after = worn();
    EXPECT_NE(after, before);
    SaveAndLoad();
    EXPECT_EQ(worn(), after);
}

TEST_F(CleaningTest, WhoeverIsHiredForItCleansEverything) {
    EXPECT_GT(Dirt(), 0);
    MotelWorkersUI::OnWorkerHire.Raise(WorkerType::StoreWorker);
    const Ref<BugHouseDirty> nest = Find<BugHouseDirty>();
    const int all = nest->BugsLeft();
    for (int i = 0; i < 90 && nest->BugsLeft() == all; ++i) RunSeconds(1);
    MotelWorkersUI::OnWorkerDismiss.Raise(WorkerType::StoreWorker);
    const int left = nest->BugsLeft();
    RunSeconds(3);
    EXPECT_EQ(nest->BugsLeft(), left) << "nobody sprays them";
    MotelWorkersUI::OnWorkerHire.Raise(WorkerType::StoreWorker);
    RunSeconds(90);
    EXPECT_EQ(Dirt(), 0);
    EXPECT_EQ(Rubbish(), 0u);
    RunSeconds(10);
    const Transform& cleaner = Find<OfficeCleaner>()->GetTransform();
    EXPECT_LT(AngleBetween(cleaner.Forward(), AngleAxis(200, up) * forward), 3) << "she looks into the room";
}

}  // namespace
}  // namespace office
