#include "engine/graphics/Light.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Particles.h"
#include "engine/sound/Sound.h"
#include "player/PlayerInRoom.h"
#include "player/characterModules.h"
#include "shopfloor/furniture/Speaker.h"
#include "support/Screen.h"
#include "ui/KordavelRunner.h"
#include "world/day/WorldManager.h"
#include "world/sound/AudioManager.h"
#include "world/sound/AudioPlayer.h"
#include "world/sound/MusicManager.h"
#include "world/sound/SurfaceManager.h"
#include "world/town/PedestrianManager.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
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
    static float Volume(const char* bed) {
        for (const AudioSource* source : World::Get().FindAll<AudioSource>())
            if (source->clip == SoundClip(bed)) return source->volume;
        return -1;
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

TEST_F(SoundsTest, TheBodyIsHeardWhenItSuffers) {
    auto& health = *Me().GetModule<player::IHealthManager>();
    health.ReceiveDamage(3);  // hardly felt
    EXPECT_EQ(Count("body/hurt"), 0);
    health.ReceiveDamage(72);
    health.ReceiveDamage(10);
    EXPECT_EQ(Count("body/hurt"), 2);
    RunSeconds(2);
    EXPECT_EQ(Count("body/heartbeat"), 1);  // one heart
    EXPECT_THAT(Sound::Playing(), Contains("body/heartbeat"));
    health.RestoreHealth(45);
    RunSeconds(1.2f);
    EXPECT_THAT(Sound::Playing(), Not(Contains("body/heartbeat")));

    auto& breath = *Me().GetModule<player::IStaminaController>();
    breath.SetStamina(0);
    breath.SetStamina(0.005f);
    RunSeconds(4.9f);
    EXPECT_THAT(Sound::Playing(), Contains("body/breath"));
    RunSeconds(0.7f);
    EXPECT_THAT(Sound::Playing(), Not(Contains("body/breath")));

    auto& sounds = *Me().GetModule<AudioPlayer>();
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

TEST_F(SoundsTest, SpeakersPlayTheSameAtTheSameMoment) {
    MusicManager& music = *MusicManager::Instance();
    const auto speakers = World::Get().FindAll<shopfloor::Speaker>();
    ASSERT_GE(speakers.size(), 2u);
    shopfloor::Speaker &first = *speakers[0], &second = *speakers[1];
    const auto place = [](const shopfloor::Speaker& speaker) { return speaker.Source().Position(); };
    EXPECT_FALSE(first.Source().IsPlaying());

    second.StartMove(true);
    music.PlayMusic(0);
    RunSeconds(5);
    EXPECT_NEAR(place(first), 5, 0.05f);
    EXPECT_FALSE(second.Source().IsPlaying());
    second.PlaceOperation();
    RunSeconds(1);
    EXPECT_NEAR(place(first), 6, 0.05f);
    EXPECT_FLOAT_EQ(place(second), place(first));

    music.PauseMusic();
    RunSeconds(1);
    EXPECT_FALSE(first.Source().IsPlaying());
    music.PlayMusic(0);  // goes on
    EXPECT_NEAR(place(second), 6, 0.05f);
    first.Object().SetActive(false);  // sold: the other leads
    RunSeconds(1);
    EXPECT_NEAR(music.GetCurrentMusicTime(), 7, 0.05f);

    music.PlayPreviousMusic();  // round to the last one, from its beginning
    EXPECT_EQ(music.CurrentMusic(), music.MusicList().size() - 1);
    EXPECT_EQ(place(second), 0);
    const SoundClip tune = music.MusicList().back().musicClip;
    EXPECT_EQ(second.Source().clip.name, tune.name);
    RunSeconds(tune.Length() + 3, 0.1f);
    EXPECT_FALSE(second.Source().IsPlaying());  // a little quiet, then the same again
    RunSeconds(4, 0.1f);
    EXPECT_TRUE(second.Source().IsPlaying());
    EXPECT_EQ(second.Source().clip.name, tune.name);
}

TEST_F(SoundsTest, EveryPlaceHasItsSound) {
    SceneObject& house = World::Get().CreateInactive("House");
    house.GetTransform().SetPosition({50, 0, 0});
    house.AddComponent<Room>();
    house.SetActive(true);
    RunSeconds(1);
    EXPECT_EQ(Volume("place/street_day"), 1);
    EXPECT_EQ(Volume("place/street_night"), 0);
    EXPECT_EQ(Volume("place/shop"), 0);
    PutAt({50, 0, 0});
    RunSeconds(1);
    EXPECT_EQ(Volume("place/street_day"), 0.25f);
    EXPECT_EQ(Volume("place/shop"), 1);
    RunSeconds(125, 0.1f);
    for (const char* sound : {"place/bird", "place/car_pass", "shop/message"}) EXPECT_GE(Count(sound), 1) << sound;
    EXPECT_LE(Count("place/car_pass"), 6);
}

TEST_F(SoundsTest, PeopleAreHeardInTheStreetWhileTheShopIsOpen) {
    auto& clock = CreateObject("Clock").AddComponent<WorldManager>();
    const auto murmur = [] {
        RunFrames(1);
        return Volume("place/people");
    };
    PedestrianManager::OnActivePedestrianCountChanged.Raise(3);
    RunSeconds(5);
    EXPECT_EQ(murmur(), 0);
    clock.StarDay();
    PedestrianManager::OnActivePedestrianCountChanged.Raise(4);
    RunSeconds(7);
    EXPECT_GT(murmur(), 0.2f);
    WorldManager::OnDayEnd.Raise();  // while it still swells
    RunSeconds(6);
    EXPECT_EQ(murmur(), 0);
    PedestrianManager::OnActivePedestrianCountChanged.Raise(5);
    RunSeconds(16);
    EXPECT_FLOAT_EQ(murmur(), 0.45f);
}

TEST_F(SoundsTest, TheShopSoundsLikeOne) {
    EnterShop();
    PutAt({0, 0, 5});
    Hold({Key::W}, 1);
    EXPECT_GE(Count("step/wood_soft"), 1);
    PutAt({0, 0, -2}, 90);
    Hold({Key::W}, 1);
    EXPECT_GE(Count("step/pavement_soft"), 1);
    Tap(Key::Space);
    RunSeconds(0.8f);
    const auto clouds = [] {
        const auto all = World::Get().FindAll<Particles>();
        return std::count_if(all.begin(), all.end(), [](const Particles* one) { return one->Name() == "Dust"; });
    };
    EXPECT_EQ(clouds(), 1);
    RunSeconds(3);
    EXPECT_EQ(clouds(), 0);

    Transform& carton = World::Get().FindDeep("Unsold box")->GetTransform();
    EXPECT_EQ(Count("goods/box_hit"), 0);
    carton.SetPosition(carton.Position() + up);
    RunSeconds(1);
    EXPECT_EQ(Count("goods/box_hit"), 1);

    LookFrom({-3, 0, 5}, "Radio");
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Sunny Side Shelf"));
    EXPECT_THAT(Screen(), Not(HasSubstr("no speaker")));
    Click("Music screen/Panel/Buttons/Play");
    RunFrames(2);
    EXPECT_THAT(Sound::Playing(), Contains("music/radio_1"));
    Click("Music screen/Panel/Buttons/Next");
    RunFrames(2);
    EXPECT_THAT(Sound::Playing(), AllOf(Contains("music/radio_2"), Not(Contains("music/radio_1"))));
    EXPECT_THAT(Screen(), HasSubstr("Sunday Polish"));
    Tap(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Sunday Polish")));

    const auto playingInTheEvening = [] {
        RunSeconds(0.1f);
        return Sound::Playing();
    };
    WorldManager::Instance()->EndTheDay();
    EXPECT_THAT(playingInTheEvening(), Not(Contains("music/evening")));
    MusicManager::Instance()->PauseMusic();
    EXPECT_THAT(playingInTheEvening(), Contains("music/evening"));
    MusicManager::Instance()->PlayMusic(0);
    EXPECT_THAT(playingInTheEvening(), Not(Contains("music/evening")));
    MusicManager::Instance()->PauseMusic();
    WorldManager::Instance()->StartNextDay();
    EXPECT_THAT(playingInTheEvening(), Not(Contains("music/evening")));
}

}  // namespace
}  // namespace world
