#include "core/saves/SaveableObject.h"
#include "engine/graphics/Image.h"
#include "player/PlayerInRoom.h"
#include "player/motion/StuckTeleportController.h"
#include "world/town/cityExtras.h"

using namespace engine;

namespace world {
namespace {

using CityTest = player::PlayerInRoom;

TEST_F(CityTest, WhatFallsThroughTheGroundComesBackWhenItBelongsToThePlayer) {
    CreateObject("Rescue").AddComponent<player::StuckTeleportController>();
    CreateObject("Street").AddComponent<player::TownSpawnPoint>().GetTransform().SetPosition({40, 0, 0});
    Scenes::Add("town/street_life");
    const auto drop = [&](float x) -> SceneObject& {
        SceneObject& thing = AddBox({x, -8, 0}, Vec3(0.4f));
        thing.AddComponent<Rigidbody>();
        return thing;
    };
    SceneObject& bought = drop(5);
    bought.AddComponent<core::SaveableObject>();
    const Ref<SceneObject> rubbish = &drop(10);
    PutAt({0, -8, 0});
    RunSeconds(2);
    EXPECT_NEAR(bought.GetTransform().Position().x, -15, 1);
    EXPECT_GT(bought.GetTransform().Position().y, -2);
    EXPECT_FALSE(rubbish);
    EXPECT_NEAR(Feet().x, 40, 0.5f);
}

TEST_F(CityTest, PoliceCarsSpeakThePlayersLanguage) {
    Texts::SetLanguage("tr");
    Scenes::Load("town/street_life");
    RunSeconds(0.1f);
    for (const auto& [language, livery] : {std::pair{"tr", "prints:town/police_tr"}, {"en", "prints:town/police_en"}}) {
        Texts::SetLanguage(language);
        const Model& car = *World::Get().FindFirst<PoliceCar>()->GetComponent<Model>();
        EXPECT_TRUE(car.GetMaterial(car.FindSlot("police livery")).GetImage() == Image::Get(livery)) << language;
    }
}

}  // namespace
}  // namespace world
