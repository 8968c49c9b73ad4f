#pragma once

#include "core/Singletons.h"
#include "core/catalogue/MusicDataScriptableObject.h"
#include "engine/sound/AudioSource.h"

namespace world {

/// Plays one tune on all speakers of the shop, in step. When it ends there is a little quiet, then it begins anew;
/// another one plays only when somebody asks for it.
class MusicManager : public core::pinnacrest::Singleton<MusicManager> {
public:
    static inline engine::Event<> OnNextMusicStarted;  // the next or previous one was asked for

    const std::vector<core::MusicData>& MusicList() const { return musicDataScriptableObject->musicList; }
    std::size_t CurrentMusic() const { return currentMusic; }  // its place in the list
    bool MusicPlaying() const { return musicPlaying; }
    bool HasSpeakers() const { return !speakers.empty(); }
    float GetCurrentMusicTime() const;  // seconds

    /// Goes on where it was paused when it is the current one, else begins.
    void PlayMusic(std::size_t music);
    void PauseMusic();
    void PlayNextMusic();
    void PlayPreviousMusic();

    float MusicVolume() const { return speakerVolume; }
    void SetMusicVolume(float volume);  // 0..1

    /// It joins at the place in the tune where the others are. Harmless when it is there already.
    void AddSpeaker(engine::AudioSource& speaker);
    void RemoveSpeaker(engine::AudioSource& speaker);

protected:
    void EachFrame() override;

private:
    void Start(engine::AudioSource& speaker);
    void StartAll();
    void StepTo(std::size_t music);

    engine::Ref<core::MusicDataScriptableObject> musicDataScriptableObject;
    float speakerVolume = 0.7f;
    float quietBetween = 6;  // seconds

    std::vector<engine::Ref<engine::AudioSource>> speakers;  // the first one leads
    std::size_t currentMusic = 0;
    bool musicPlaying = false;
    float musicTime = 0;  // seconds into the tune, as the first speaker last had it
    float quiet = 0;      // seconds since the tune ended; 0: it hasn't

    BOOST_DESCRIBE_CLASS(MusicManager, (engine::Component), (PauseMusic, PlayNextMusic, PlayPreviousMusic), (),
                         (musicDataScriptableObject, speakerVolume, quietBetween))
};

}  // namespace world
