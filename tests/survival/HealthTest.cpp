#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "player/Hitbox.h"
#include "player/PlayerInRoom.h"
#include "player/PlayerUIBehaviour.h"
#include "screens/tutorial/TutorialController.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/body/HealthManager.h"
#include "survival/body/PlayerStaminaUI.h"
#include "survival/body/RadiationEffector.h"
#include "ui/FadeScreenUI.h"

#include <gmock/gmock.h>

using namespace engine;
using player::PlayerPauseHandler;
using testing::HasSubstr;
using testing::Not;

namespace survival {
namespace {

class HealthTest : public player::PlayerInRoom {
protected:
    static player::IHealthManager& health() { return Part<player::IHealthManager>(); }
    static void ShowInterface() {
        Instantiate(*Template::Find("ui/player_interface"))
            .GetComponent<player::PlayerUIBehavioursManager>()
            ->AttachToPlayer(&Me());
        RunFrames(2);
    }
};

TEST_F(HealthTest, HardLandingsHurt) {
    // 20 metres a second squared: 3.6 m make 12 metres a second, and 22.5 m make 30.
    const std::pair<float, float> falls[] = {{3.5f, 100}, {3.65f, 59.7f}, {8, 40.4f}, {23, 0}};
    for (const float frame : {1 / 20.0f, 1 / 240.0f})
        for (const auto& [height, left] : falls) {
            health().RestoreHealth(100);
            RunSeconds(0.1f);
            PutAt({0, height + 0.02f, 0});
            RunSeconds(2, frame);
            EXPECT_NEAR(health().Health(), left, 0.5f) << "from " << height << " m with frames of " << frame << " s";
        }
}

TEST_F(HealthTest, TellsWhatHappensInOrder) {
    std::string heard;
    const auto note = [&](const char* what) { return [&heard, what](auto...) { heard += std::string(what) + " "; }; };
    health().onHealthChanged.Add(note("changed"));
    health().onDeath.Add(note("dead"));
    health().onRespawn.Add(note("back"));
    health().onDamageTaken.Add([&](const player::DamageInfo& hit) {
        heard += Text("hit by ", hit.Damage, " of ", health().PrevHealth(), " ");
    });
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
    Part<player::IHungerManager>().SetHunger(3);
    health().ReceiveDamage({.Damage = 100});
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("4.0"));
    EXPECT_TRUE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_LT(Eye().Position().y, 0.5f) << "the view hasn't fallen";
    Click("Respawn");  // not yet
    Tap(Key::Escape);
    EXPECT_THAT(Screen(), Not(HasSubstr("Paused")));
    EXPECT_FALSE(health().IsAlive());
    RunSeconds(4.2f);
    EXPECT_THAT(Screen(), HasSubstr("Respawn"));
    Click("Respawn");
    RunSeconds(0.3f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Respawn")));
    EXPECT_EQ(health().Health(), 100);
    EXPECT_EQ(Part<player::IHungerManager>().Hunger(), 100);
    EXPECT_FALSE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_FALSE(core::OpenScreens::Any());
    EXPECT_LT(glm::distance(Eye().LocalPosition(), eye), 0.001f);
    const Vec3 before = Feet();
    Hold({Key::W}, 1);
    EXPECT_GT(glm::distance(Feet(), before), 1.5f);
}

TEST_F(SavedGame, AGameSavedWhileDeadAsksToRespawn) {
    const auto health = []() -> player::IHealthManager& {
        return *player::Player::LocalPlayer()->GetModule<player::IHealthManager>();
    };
    const auto hunger = []() -> player::IHungerManager& {
        return *player::Player::LocalPlayer()->GetModule<player::IHungerManager>();
    };
    Scenes::Load("shop");
    screens::TutorialController::Instance()->tutorialListHolder.tutorialStarted = true;  // it has been read
    RunSeconds(3, 0.05f);
    hunger().SetHunger(40);
    health().SetMaxHealth(80);
    health().ReceiveDamage({.Damage = 100});
    SaveAndLoad();
    EXPECT_FALSE(health().IsAlive());
    EXPECT_EQ(hunger().Hunger(), 40);
    RunSeconds(6, 0.05f);
    EXPECT_TRUE(ui::FadeScreenUI::fadeActive);
    EXPECT_TRUE(Input::IsPointerShown());
    Click("Respawn");
    RunSeconds(4, 0.05f);
    EXPECT_EQ(health().Health(), 80);
    EXPECT_FALSE(ui::FadeScreenUI::fadeActive);
    EXPECT_FALSE(PlayerPauseHandler::Instance()->PauseActive());
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(HealthTest, ABlowCountsWhereItHits) {
    WriteData({{"templates/boar.json", R"({ "name": "Boar", "Character": {}, "HealthManager": {}, "children": [
                    { "name": "Head", "Hitbox": { "m_IsCritical": true, "m_DamageMultiplier": 3 } } ] })"},
               {"templates/stone.json", R"({ "name": "Stone", "Character": {}, "Hitbox": {} })"}});
    const SceneObject& boar = Instantiate(*Template::Find("boar"));
    auto& body = *boar.GetComponent<HealthManager>();
    auto& head = *boar.GetComponentInChildren<player::Hitbox>();
    EXPECT_EQ(head.HandleDamage({.Damage = 10, .Source = boar.GetComponent<player::Character>()}),
              player::DamageResult::Ignored);
    EXPECT_EQ(head.HandleDamage({.Damage = 10, .Source = &Me()}), player::DamageResult::Critical);
    EXPECT_EQ(body.Health(), 70);
    head.HandleDamage({.Damage = 30});
    EXPECT_FALSE(body.IsAlive());
    EXPECT_EQ(head.HandleDamage({.Damage = 30}), player::DamageResult::Ignored);
    EXPECT_EQ(Instantiate(*Template::Find("stone")).GetComponent<player::Hitbox>()->HandleDamage({.Damage = 1}),
              player::DamageResult::Ignored);
    EXPECT_TRUE(Complained("belongs to nobody"));
}

TEST_F(HealthTest, TheViewMayFollowABodyThatCollapses) {
    WriteData({{"templates/diver.json", R"({ "name": "Diver", "Character": {}, "children": [
                    { "name": "Head", "position": [1, 0.2, 0] }, { "name": "View", "position": [0, 1.7, 0] } ],
                    "RagdollDeathModule": { "m_Camera": "View", "m_HeadTransform": "Head" },
                    "HealthManager": { "onDeath": [".:RagdollDeathModule.DoDisableEffects"],
                                       "onRespawn": [".:RagdollDeathModule.DoEnableEffects"] } })"}});
    const SceneObject& diver = Instantiate(*Template::Find("diver"));
    Transform &head = *diver.GetTransform().Find("Head"), &view = *diver.GetTransform().Find("View");
    auto& body = *diver.GetComponent<HealthManager>();
    body.ReceiveDamage(100.0f);
    RunSeconds(2);
    EXPECT_LT(glm::distance(view.Position(), head.Position()), 0.01f);
    body.RestoreHealth(100);
    RunSeconds(0.5f);
    EXPECT_EQ(view.LocalPosition(), Vec3(0, 1.7f, 0)) << "back where it was";
}

TEST_F(HealthTest, RadiationComesFromPlacesAndWearsOff) {
    WriteData({{"templates/well.json", R"({ "name": "Well", "SphereCollider": { "trigger": true, "radius": 4 },
                    "RadiationEffector": { "m_RadiationRadius": 4, "m_RadiationStrength": 10 } })"},
               {"templates/diver.json", R"({ "name": "Diver", "Character": {}, "HealthManager": {}, "CapsuleMover": {},
                    "RadiationManager": { "m_InitialValue": 0, "m_DepletionSpeed": 2, "m_DamageThresholdType": "BiggerThan",
                                          "m_DamageValueThreshold": 15, "m_Damage": 10, "m_HealThresoldType": "None" } })"}});
    const SceneObject& diver = Instantiate(*Template::Find("diver"), Vec3(50, 0, 0), noTurn);
    auto& body = *diver.GetComponent<RadiationManager>();
    SceneObject& well = Instantiate(*Template::Find("well"), Vec3(52, 0, 0), noTurn);  // half as strong there
    RunSeconds(4);
    EXPECT_NEAR(body.Radiation(), 4 * (5 - 2), 0.5f);
    EXPECT_EQ(diver.GetComponent<HealthManager>()->Health(), 100);
    RunSeconds(2);  // above 15 for one of them
    EXPECT_NEAR(diver.GetComponent<HealthManager>()->Health(), 90, 2);
    Destroy(&well);
    RunSeconds(2);
    EXPECT_NEAR(body.Radiation(), 6 * (5 - 2) - 4, 0.5f);
}

TEST_F(HealthTest, BodilyNeedsStayWithinTheirBounds) {
    auto& hunger = Part<player::IHungerManager>();
    hunger.SetHunger(100);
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
    ShowInterface();
    const auto& shown = *World::Get().FindFirst<PlayerStaminaUI>()->GetComponent<Group>();
    EXPECT_EQ(shown.Alpha(), 0);
    auto& breath = Part<player::IStaminaController>();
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
    EXPECT_EQ(shown.Alpha(), 1);
    for (const Key key : {Key::W, Key::LeftShift}) Input::Release(key);
    RunSeconds(4);
    EXPECT_EQ(breath.Stamina(), 1);
    EXPECT_EQ(shown.Alpha(), 0);
}

}  // namespace
}  // namespace survival
