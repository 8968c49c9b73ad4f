#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "survival/HealthManager.h"
#include "survival/characterModules.h"
#include "ui/PlayerUIBehaviour.h"

#include <gmock/gmock.h>

using namespace engine;
using player::PlayerPauseHandler;
using testing::HasSubstr;
using testing::Not;

namespace survival {
namespace {

class HealthTest : public player::PlayerInRoom {
protected:
    static IHealthManager& health() { return Part<IHealthManager>(); }
    static void ShowInterface() {
        Instantiate(*Template::Find("ui/player_interface"))
            .GetComponent<ui::PlayerUIBehavioursManager>()
            ->AttachToPlayer(&Me());
        RunFrames(2);
    }
};

TEST_F(HealthTest, HardLandingsHurt) {
    // 20 metres a second squared: 3.6 m make 12 metres a second, and 22.5 m make 30.
    const std::pair<float, float> falls[] = {{3.5f, 100}, {3.65f, 59.7f}, {8, 40.4f}, {23, 0}};
    for (const auto& [height, left] : falls) {
        health().RestoreHealth(100);
        PutAt({0, height + 0.02f, 0});
        RunSeconds(2);
        EXPECT_NEAR(health().Health(), left, 0.5f) << "from " << height << " m";
    }
}

TEST_F(HealthTest, TellsWhatHappensInOrder) {
    std::string heard;
    const auto note = [&](const char* what) { return [&heard, what](auto...) { heard += std::string(what) + " "; }; };
    health().onHealthChanged.Add(note("changed"));
    health().onDeath.Add(note("dead"));
    health().onRespawn.Add(note("back"));
    health().onDamageTaken.Add(
        [&](const DamageInfo& hit) { heard += Text("hit by ", hit.Damage, " of ", health().PrevHealth(), " "); });
    const auto heardOf = [&](auto act) {
        heard.clear();
        act();
        return heard;
    };
    EXPECT_EQ(heardOf([&] { health().RestoreHealth(10); }), "");
    EXPECT_EQ(heardOf([&] { health().ReceiveDamage({.Damage = -30}); }), "changed hit by 30 of 100 ");
    EXPECT_EQ(heardOf([&] { health().ReceiveDamage(-5.0f); }), "");
    EXPECT_EQ(heardOf([&] { health().ReceiveDamage({.Damage = 200}); }), "changed dead hit by 200 of 70 ");
    EXPECT_EQ(heardOf([&] { health().ReceiveDamage({.Damage = 5}); }), "");
    EXPECT_EQ(heardOf([&] { health().RestoreHealth(1); }), "changed back ");
    Part<HealthManager>().isImmortal = true;
    EXPECT_EQ(heardOf([&] { health().ReceiveDamage({.Damage = 50}); }), "hit by 50 of 0 ");
    Part<HealthManager>().isImmortal = false;
    EXPECT_EQ(heardOf([&] { health().SetMaxHealth(-1); }), "changed dead ");
}

TEST_F(HealthTest, OneComesBackFromDeath) {
    ShowInterface();
    const Vec3 eye = Eye().LocalPosition();
    Part<IHungerManager>().SetHunger(3);
    health().ReceiveDamage({.Damage = 100});
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("4.0"));
    EXPECT_TRUE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_LT(Eye().Position().y, 0.5f) << "the view hasn't fallen";
    Click("Respawn");  // not yet
    EXPECT_FALSE(health().IsAlive());
    RunSeconds(4.2f);
    EXPECT_THAT(Screen(), HasSubstr("Respawn"));
    Click("Respawn");
    RunFrames(3);
    EXPECT_THAT(Screen(), Not(HasSubstr("Respawn")));
    EXPECT_EQ(health().Health(), 100);
    EXPECT_EQ(Part<IHungerManager>().Hunger(), 100);
    EXPECT_FALSE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_LT(glm::distance(Eye().LocalPosition(), eye), 0.001f);
    const Vec3 before = Feet();
    Hold({Key::W}, 1);
    EXPECT_GT(glm::distance(Feet(), before), 1.5f);
}

TEST_F(HealthTest, AGameSavedWhileDeadAsksToRespawn) {
    Part<IHungerManager>().SetHunger(40);
    health().SetMaxHealth(80);
    health().ReceiveDamage({.Damage = 100});
    std::vector<core::ISaveableComponent*> parts = Me().GetComponentsInChildren<core::ISaveableComponent>();
    std::vector<SaveList> saved;
    for (core::ISaveableComponent* part : parts) saved.push_back(part->SaveMembers());

    World::Get().DestroyNow(&Me().Object());
    Instantiate(*Template::Find("player/player"));
    parts = Me().GetComponentsInChildren<core::ISaveableComponent>();
    for (std::size_t i = 0; i < parts.size(); ++i) parts[i]->LoadMembers(saved[i]);
    ShowInterface();
    EXPECT_EQ(Part<IHungerManager>().Hunger(), 40);
    EXPECT_TRUE(Part<PlayerPauseHandler>().PauseActive());
    RunSeconds(5.2f);
    Click("Respawn");
    RunFrames(2);
    EXPECT_EQ(health().Health(), 80);
    EXPECT_FALSE(Part<PlayerPauseHandler>().PauseActive());
}

TEST_F(HealthTest, BodilyNeedsStayWithinTheirBounds) {
    auto& hunger = Part<IHungerManager>();
    std::vector<float> values, maxima;
    hunger.onHungerChanged.Add([&](float value) { values.push_back(value); });
    hunger.onMaxHungerChanged.Add([&](float value) { maxima.push_back(value); });
    for (const float value : {100.0f, 130.0f, 20.0f, 20.0f, -4.0f}) hunger.SetHunger(value);
    EXPECT_EQ(values, (std::vector<float>{20, 0}));
    hunger.SetHunger(60);
    hunger.SetMaxHunger(50);
    hunger.SetMaxHunger(-1);
    EXPECT_EQ(maxima, (std::vector<float>{50, 0}));
    EXPECT_EQ(values, (std::vector<float>{20, 0, 60, 50, 0}));
    EXPECT_TRUE(hunger.HasMaxHunger());
}

TEST_F(HealthTest, JumpAfterJumpInFullRunMakesBreathless) {
    auto& breath = Part<IStaminaController>();
    float least = 1;
    breath.onStaminaChanged.Add([&](float value) { least = std::min(least, value); });
    PutAt({0, 0, -80});
    for (const Key key : {Key::W, Key::LeftShift}) Input::Press(key);
    for (int i = 0; i < 6; ++i) {
        EXPECT_GT(least, 0.1f) << "after " << i;
        RunSeconds(0.9f);
        Tap(Key::Space);
    }
    EXPECT_LT(least, 0.01f);
    for (const Key key : {Key::W, Key::LeftShift}) Input::Release(key);
    RunSeconds(2);
    EXPECT_EQ(breath.Stamina(), 1);
}

}  // namespace
}  // namespace survival
