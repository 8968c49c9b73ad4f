#include "engine/sound/Sound.h"

#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/Voices.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <cstdlib>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace engine {
namespace {

/// Without a sound device, as all tests are.
class SoundTest : public TestWorld {
protected:
    SceneObject& object = CreateObject("Speaker");
    AudioSource& source = object.AddComponent<AudioSource>();

    static float LevelOf(const std::string& sound) {
        for (const auto& voice : Voices::All())
            if (voice->sound == sound) return voice->level;
        return 0;
    }
};

TEST_F(SoundTest, ASourcePlaysPausesSeeksAndEnds) {
    source.clip = "music/title";
    source.inWorld = false;
    source.Play();
    RunSeconds(1);
    EXPECT_NEAR(source.Position(), 1, 1e-3f);
    source.pitch = 2;
    RunSeconds(1);
    EXPECT_NEAR(source.Position(), 3, 1e-3f);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    RunSeconds(1);
    source.Resume();
    EXPECT_NEAR(source.Position(), 3, 1e-3f);
    source.SetPosition(source.clip.Length() - 1);
    source.loop = true;
    RunSeconds(1);
    EXPECT_NEAR(source.Position(), 1, 1e-2f);
    source.SetPosition(source.clip.Length() - 1);
    source.loop = false;
    RunSeconds(1);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_THAT(Sound::Playing(), IsEmpty());
}

TEST_F(SoundTest, ItFallsSilentWithItsObject) {
    source.clip = "place/shop";
    source.loop = source.playOnStart = true;
    source.inWorld = false;
    object.SetActive(false);
    object.SetActive(true);
    source.PlayOnce("ui/press");
    for (int frame = 0; frame < 2; ++frame, RunFrames(1))
        EXPECT_THAT(Sound::Playing(), ElementsAre("place/shop", "ui/press"));
    object.SetActive(false);
    RunFrames(1);
    EXPECT_THAT(Sound::Playing(), IsEmpty());
    object.SetActive(true);
    RunFrames(1);
    EXPECT_THAT(Sound::Playing(), ElementsAre("place/shop"));
    World::Get().DestroyNow(&object);
    RunFrames(1);
    EXPECT_THAT(Sound::Playing(), IsEmpty());
    EXPECT_THAT(Sound::Started(), ElementsAre("place/shop", "ui/press", "place/shop"));
}

TEST_F(SoundTest, DistanceAndDirectionAreThoseOfTheListener) {
    source.clip = "street/truck_idle";
    source.loop = true;
    source.Play();
    RunFrames(1);
    EXPECT_EQ(LevelOf("street/truck_idle"), 0);  // nobody hears
    Transform& ears = CreateObject("Ears").GetTransform();
    ears.Object().AddComponent<AudioListener>();
    ears.SetEulerAngles({0, 90, 0});  // looking along x

    const std::pair<float, float> cases[]{{0, 1}, {1.5f, 1}, {3, 0.5f}, {6, 0.25f}, {24.9f, 0}, {30, 0}};
    float full = 0;
    for (const auto& [distance, share] : cases) {
        object.GetTransform().SetPosition({0, 0, distance});
        RunFrames(1);
        if (distance == 0) full = LevelOf("street/truck_idle");
        EXPECT_NEAR(LevelOf("street/truck_idle") / full, share, 0.005f) << distance;
    }
    EXPECT_NEAR(Voices::All().front()->direction.x, -30, 1e-3f);  // to the left
}

TEST_F(SoundTest, AVariantNeverComesTwiceRunning) {
    int last = -1;
    std::set<int> seen;
    for (int i = 0; i < 60; ++i) {
        Sound::PlayAt("till/coin", {});
        const int variant = Voices::All().back()->variant;
        EXPECT_NE(variant, last);
        seen.insert(last = variant);
    }
    EXPECT_EQ(seen.size(), 4u);
}

TEST_F(SoundTest, TheQuietestOfTooManyAreDropped) {
    source.clip = "place/shop";
    source.loop = true;
    source.inWorld = false;
    source.volume = 0.01f;
    source.Play();
    Sound::Play("ui/level_up", 0.02f);
    for (int i = 0; i < 30; ++i, RunFrames(1, 0.04f)) Sound::Play("race/win", 0.3f + 0.01f * static_cast<float>(i));
    RunFrames(1);
    EXPECT_EQ(Sound::Playing().size(), 24u);
    EXPECT_THAT(Sound::Playing(), Contains("ui/level_up"));
    EXPECT_THAT(Sound::Playing(), testing::Not(Contains("place/shop")));
    RunSeconds(5);
    EXPECT_THAT(Sound::Playing(), ElementsAre("place/shop"));  // a loop comes back
}

TEST_F(SoundTest, TheMixerMovesItsGroups) {
    source.clip = "music/title";
    source.inWorld = false;
    source.group = "Music";
    source.Play();
    RunFrames(1);
    const float usual = LevelOf("music/title");
    const auto decibels = [&] { return 20 * std::log10(LevelOf("music/title") / usual); };

    Mixer::SetVolume("Music", -6);
    RunFrames(1);
    EXPECT_NEAR(decibels(), -6, 0.01f);
    Mixer::SetVolume("Music", 0);
    Mixer::Blend("covered", 1);
    RunSeconds(0.5f);
    EXPECT_NEAR(decibels(), -7, 0.01f);
    Mixer::Blend("normal", 0);
    RunFrames(1);
    EXPECT_NEAR(decibels(), 0, 0.01f);

    Sound::Play("card/epic");  // the music makes room, and returns
    RunSeconds(0.2f);
    EXPECT_NEAR(decibels(), -6, 0.01f);
    RunSeconds(5);
    EXPECT_NEAR(decibels(), 0, 0.01f);

    Mixer::PauseAll(true);
    const float position = source.Position();
    RunSeconds(1);
    EXPECT_EQ(source.Position(), position);
    ShowLogOnTerminal(false);
    Mixer::SetVolume("Trumpets", 0);
    EXPECT_TRUE(Complained("The mixer has no group 'Trumpets'"));
}

TEST_F(SoundTest, ANewCardLowersTheOneBefore) {
    Sound::Play("card/rare");
    Sound::Play("card/rare");  // at the same moment, which would only be louder
    RunFrames(2);
    EXPECT_EQ(Voices::All().size(), 1u);
    Sound::Play("card/rare");
    RunFrames(1);
    EXPECT_NEAR(Voices::All()[0]->level / Voices::All()[1]->level, 0.501f, 0.001f);
}

TEST_F(SoundTest, WrongNamesAreReported) {
    ShowLogOnTerminal(false);
    Sound::Play("ui/bang");
    EXPECT_TRUE(Complained("There is no sound 'ui/bang'"));
    WriteData({{"scenes/a.json", R"({"objects": [{"name": "A", "AudioSource": {"clip": "ui/bang"}}]})"},
               {"sound/effects.json", "{}"},
               {"sound/music.json", "{}"}});
    ShowLogOnTerminal(false);
    Scenes::Load("a");
    EXPECT_TRUE(Complained("A/AudioSource/clip: there is no sound 'ui/bang'"));
}

TEST_F(SoundTest, WithoutRecipesEverythingGoesOnInSilence) {
    WriteData({{"scenes/a.json", "{}"}});
    ShowLogOnTerminal(false);
    Sound::Play("till/scan");
    EXPECT_TRUE(Complained("the game is silent"));
    RunFrames(1);
    EXPECT_THAT(Sound::Playing(), ElementsAre("till/scan"));
}

/// On a device that plays to nobody.
TEST_F(SoundTest, ADeviceTakesTheVoices) {
    setenv("ALSOFT_DRIVERS", "null", 1);
    Sound::Start();
    while (!SoundBank::Find("ui/press", 0)) std::this_thread::yield();
    CreateObject("Ears").AddComponent<AudioListener>();
    source.clip = "ui/press";
    source.loop = true;
    source.lowPass = 600;
    source.Play();
    RunFrames(2);
    EXPECT_GE(Voices::All().front()->speaker, 0);
    source.Pause();
    RunFrames(2);
    source.Resume();
    source.SetPosition(0.05f);
    RunFrames(2);
    source.Stop();
    RunFrames(5);
    EXPECT_THAT(Sound::Playing(), IsEmpty());
    Sound::Stop();
}

}  // namespace
}  // namespace engine
