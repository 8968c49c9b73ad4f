#include "core/saves/SaveableObject.h"
#include "survival/PlayerWithBackpack.h"
#include "survival/camp/CampfireUI.h"
#include "survival/camp/RepairStation.h"
#include "survival/camp/StandingTorch.h"
#include "survival/items/InventoryInspectManager.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::AllOf;
using testing::HasSubstr;

namespace survival {
namespace {

/// Before something of the camp.
class FireTest : public PlayerWithBackpack {
protected:
    static void Give(std::string_view name, int count = 1) {
        Part<Inventory>().AddItem(Make(name, count), ItemContainerFlags::Storage);
    }
    static int Has(std::string_view name) {
        return Part<Inventory>().GetItemCount(Id(name), ItemContainerFlags::Everything);
    }
    Campfire& BuildFire(Vec3 place = {0, 0, 1.4f}) {
        return Instantiate(*Template::Find("buildables/campfire"), place, noTurn).Need<Campfire>();
    }
    void Use(player::Interactable& thing) {
        RunSeconds(0.5f);
        LookFrom(Feet(), thing.Name());
        Tap(Key::E);
        RunSeconds(0.5f);
        ASSERT_TRUE(Part<InventoryInspectManager>().IsInspecting());
    }
};

TEST_F(FireTest, OneLogCooksFourSausagesInFortySecondsAlsoOverALoad) {
    Campfire& fire = BuildFire();
    fire.Contents()->AddItem(Make("Raw Sausage", 4));
    RunSeconds(5);
    fire.StartFire(90);
    RunSeconds(20, 0.1f);
    EXPECT_THAT(fire.DescriptionText(), HasSubstr("Duration: 1m\nHeat: +7C"));

    Campfire& loaded = BuildFire({5, 0, 5});
    ASSERT_EQ(loaded.Need<core::SaveableObject>().Load(fire.Need<core::SaveableObject>().Save()),
              core::SaveableObject::Loaded::All);
    RunSeconds(19, 0.1f);
    EXPECT_EQ(loaded.Contents()->GetItemCount(Id("Raw Sausage")), 4);
    RunSeconds(1.5f, 0.1f);
    for (Campfire* one : {&fire, &loaded}) {
        EXPECT_EQ(one->Contents()->GetItemCount(Id("Grilled Sausage")), 4);
        EXPECT_NEAR(one->FireDurationRealtime(), 90 - 40.5f, 0.3f);
    }
    EXPECT_GT(Part<player::ITemperatureManager>().Temperature(), 0);

    RunSeconds(50, 0.1f);
    EXPECT_FALSE(fire.FireActive());
    EXPECT_EQ(fire.DescriptionText(), "");
    fire.StartFire(300);
    fire.AddFuel(300);
    EXPECT_EQ(fire.FireDurationRealtime(), 500) << "no fire holds more";
    EXPECT_EQ(fire.Heat(), "50");
}

TEST_F(FireTest, ThePlayerLightsFeedsAndPutsOutAFire) {
    Campfire& fire = BuildFire();
    Use(fire);
    Click("Light it");
    RunSeconds(4);
    EXPECT_FALSE(fire.FireActive()) << "of nothing";

    Give("Log", 2);
    Click("Light it");
    RunSeconds(1);
    Tap(Key::Escape);
    RunSeconds(4);
    EXPECT_FALSE(fire.FireActive());
    EXPECT_EQ(Has("Log"), 2);
    EXPECT_TRUE(Part<InventoryInspectManager>().IsInspecting());

    Click("Light it");
    RunSeconds(3.2f);
    EXPECT_TRUE(fire.FireActive());
    EXPECT_EQ(Has("Log"), 1);
    Give("Plank", 3);
    Click("Add fuel");
    EXPECT_EQ(Has("Log"), 0);
    EXPECT_NEAR(fire.FireDurationRealtime(), 180, 1);
    Click("Add fuel");
    EXPECT_EQ(Has("Plank"), 2) << "the next kind of fuel follows";

    Click("Put out");
    Tap(Key::I);  // closes the backpack
    RunSeconds(4);
    EXPECT_TRUE(fire.FireActive());
    Use(fire);
    Click("Put out");
    RunSeconds(3.2f);
    EXPECT_FALSE(fire.FireActive());
}

TEST_F(FireTest, ARepairTakesItsShareOrNothing) {
    constexpr const char* button = "Screen/Inventory/Columns/Left/Repair/Repair/Button";
    SceneObject& bench = World::Get().CreateInactive("Bench");
    bench.GetTransform().SetPosition(Feet() + Vec3(0, 1.6f, 1));
    bench.AddComponent<BoxCollider>();
    auto& station = bench.AddComponent<RepairStation>();
    station.interactType = player::InteractionType::Default;
    bench.SetActive(true);
    const auto blaster = Make("bigBlaster");  // five tubes and one piece of twine
    blaster->GetProperty("Durability")->SetFloat(60);
    station.Contents()->AddItem(blaster);
    const auto durability = [&] { return blaster->GetProperty("Durability")->Float(); };

    Give("Steel Tube", 6);
    EXPECT_FALSE(station.RepairItem(Me()));
    EXPECT_EQ(durability(), 60);
    EXPECT_EQ(Has("Steel Tube"), 6) << "without twine nothing is taken";

    Use(station);
    EXPECT_FALSE(Find(button).Need<Button>().IsInteractable());
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Steel Tube x2"), HasSubstr("Twine x1")));
    Give("Twine", 2);
    Click(button);
    RunSeconds(1.2f);
    EXPECT_EQ(durability(), 100);
    EXPECT_EQ(Has("Steel Tube"), 4);
    EXPECT_EQ(Has("Twine"), 1);
    EXPECT_THAT(Screen(), HasSubstr("As good as new."));

    RepairStation loaded;
    loaded.LoadMembers(station.SaveMembers());
    EXPECT_EQ(loaded.ItemToRepair()->Id(), blaster->Id());
}

TEST_F(FireTest, ATorchIsSwitchedOnceInHalfASecond) {
    auto& torch = Instantiate(*Template::Find("buildables/torch"), {2, 0, 2}, noTurn).Need<StandingTorch>();
    EXPECT_EQ(torch.InteractionText(), "Ignite Torch");
    torch.OnInteract(Me());
    RunSeconds(0.3f);
    torch.OnInteract(Me());
    EXPECT_EQ(torch.InteractionText(), "Extinguish Torch");
    auto& loaded = Instantiate(*Template::Find("buildables/torch"), {4, 0, 2}, noTurn).Need<StandingTorch>();
    loaded.LoadMembers(torch.SaveMembers());
    EXPECT_TRUE(loaded.GetTransform().Find("Fire")->Object().IsActive());
    RunSeconds(0.3f);
    torch.OnInteract(Me());
    RunSeconds(5);
    EXPECT_FALSE(torch.GetTransform().Find("Fire")->Object().IsActive());
}

}  // namespace
}  // namespace survival
