#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"
#include "player/PlayerInRoom.h"
#include "survival/characterModules.h"
#include "ui/KordavelRunner.h"
#include "world/AudioManager.h"
#include "world/AudioPlayer.h"
#include "world/SurfaceManager.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace engine;
using testing::Contains;
using testing::IsEmpty;
using testing::Not;

namespace world {
namespace {

/// The player on a floor of their own choice, with everything that sounds in the shop.
class SoundsTest : public player::PlayerInRoom {
protected:
    SoundsTest() {
        Scenes::Add("shop/sounds");
        RunFrames(2);
    }
    static long Count(const std::string& sound) {
        const std::vector<std::string> all = Sound::Started();
        return std::count(all.begin(), all.end(), sound);
    }
    /// A slab of this shape under the place where the player is put.
    void StandOn(const char* shape) {
        place.x += 100;
        SceneObject& ground = World::Get().CreateInactive("Ground");
        ground.GetTransform().SetPosition(place);
        ground.AddComponent<Model>().SetShape(shape);
        ground.AddComponent<ShapeCollider>();
        ground.SetActive(true);
        PutAt(place);
        RunSeconds(0.2f);
    }

    Vec3 place{200, 0, 0};
};

TEST_F(SoundsTest, EveryStepAndLandingSoundsLikeItsGround) {
    const struct {
        const char *shape, *sound;
    } grounds[] = {{"shop/floor width=40 depth=40", "step/wood"},
                   {"street/ground width=40 depth=40 look=slabs", "step/pavement"},
                   {"street/ground width=40 depth=40 look=lawn", "step/grass"}};
    for (const auto& [shape, sound] : grounds) {
        SCOPED_TRACE(shape);
        const std::string name = sound;
        StandOn(shape);
        Sound::Clear();
        Hold({Key::W}, 2);
        EXPECT_GE(Count(name + "_soft"), 2);
        EXPECT_EQ(Count(name + "_hard"), 0);
        Hold({Key::S, Key::LeftShift}, 1.5f);
        Sound::Clear();
        Hold({Key::W, Key::LeftShift}, 1.5f);
        EXPECT_GE(Count(name + "_hard"), 2);
        EXPECT_EQ(Count(name + "_land"), 0);
        Tap(Key::Space);
        RunSeconds(1);
        EXPECT_EQ(Count(name + "_land"), 1);
    }
}

class Body : public player::CharacterBehaviour, public survival::IHealthManager, public survival::IStaminaController {
public:
    bool IsAlive() const override { return health > 0; }
    float Health() const override { return health; }
    float PrevHealth() const override { return before; }
    float MaxHealth() const override { return 100; }
    void Set(float value) {
        before = std::exchange(health, value);
        onHealthChanged.Raise(health);
    }
    float health = 100, before = 100;
};

TEST_F(SoundsTest, TheBodyIsHeardWhenItSuffers) {
    World::Get().DestroyNow(&Me().Object());
    SceneObject* me = nullptr;
    {
        const World::Building asleep;
        me = &Instantiate(*Template::Find("player/player"));
        me->AddComponent<Body>();
    }
    World::Get().Wake({me});
    RunSeconds(0.1f);
    Body& body = *me->GetComponent<Body>();

    body.Set(97);  // hardly felt
    EXPECT_EQ(Count("body/hurt"), 0);
    body.Set(25);
    body.Set(15);
    EXPECT_EQ(Count("body/hurt"), 2);
    RunSeconds(2);
    EXPECT_EQ(Count("body/heartbeat"), 1);  // one heart
    EXPECT_THAT(Sound::Playing(), Contains("body/heartbeat"));
    body.Set(60);
    RunSeconds(1.2f);
    EXPECT_THAT(Sound::Playing(), Not(Contains("body/heartbeat")));

    body.onStaminaChanged.Raise(0);
    body.onStaminaChanged.Raise(0.005f);
    RunSeconds(4.9f);
    EXPECT_THAT(Sound::Playing(), Contains("body/breath"));
    RunSeconds(0.7f);
    EXPECT_THAT(Sound::Playing(), Not(Contains("body/breath")));

    auto& sounds = *me->GetComponent<AudioPlayer>();
    sounds.PlaySounds({{"home/sleep", 1, 0.03f}, {"home/wake", 1, 0.5f}});
    EXPECT_EQ(Count("home/sleep"), 1);
    RunSeconds(0.4f);
    EXPECT_EQ(Count("home/wake"), 0);
    RunSeconds(0.2f);
    EXPECT_EQ(Count("home/wake"), 1);
}

TEST_F(SoundsTest, ManyAtOnceAreHeardAsOne) {
    constexpr int toyMoved = 10, unknown = 99;
    for (int i = 0; i < 5; ++i) AudioManager::PlayEffect2D(toyMoved);
    AudioManager::PlayEffect2D(unknown);
    EXPECT_EQ(Count("goods/toy_place"), 1);
    RunSeconds(0.06f);
    AudioManager::PlayEffect2D(toyMoved);
    EXPECT_EQ(Count("goods/toy_place"), 2);
}

}  // namespace
}  // namespace world
