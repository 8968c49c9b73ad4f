#include "world/sound/MusicManager.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace world {

using namespace engine;

REGISTER_COMPONENT(MusicManager)

float MusicManager::GetCurrentMusicTime() const {
    return musicPlaying && HasSpeakers() ? speakers.front()->Position() : musicTime;
}

void MusicManager::Start(AudioSource& speaker) {
    speaker.clip = MusicList()[currentMusic].musicClip;
    speaker.volume = speakerVolume;
    speaker.Play();
    speaker.SetPosition(musicTime);
}

void MusicManager::StartAll() {
    quiet = 0;
    for (const Ref<AudioSource>& speaker : speakers) Start(*speaker);
}

void MusicManager::PlayMusic(std::size_t music) {
    if (music >= MusicList().size()) return;
    if (music != currentMusic) musicTime = 0;
    else if (musicPlaying) return;
    currentMusic = music;
    musicPlaying = true;
    StartAll();
}

void MusicManager::PauseMusic() {
    musicTime = GetCurrentMusicTime();
    musicPlaying = false;
    for (const Ref<AudioSource>& speaker : speakers) speaker->Stop();
}

void MusicManager::StepTo(std::size_t music) {
    PlayMusic(music);
    OnNextMusicStarted.Raise();
}

void MusicManager::PlayNextMusic() { StepTo(currentMusic + 1 < MusicList().size() ? currentMusic + 1 : 0); }
void MusicManager::PlayPreviousMusic() { StepTo((currentMusic > 0 ? currentMusic : MusicList().size()) - 1); }

void MusicManager::SetMusicVolume(float volume) {
    speakerVolume = volume;
    for (const Ref<AudioSource>& speaker : speakers) speaker->volume = volume;
}

void MusicManager::AddSpeaker(AudioSource& speaker) {
    if (std::find(speakers.begin(), speakers.end(), &speaker) != speakers.end()) return;
    if (musicPlaying) musicTime = GetCurrentMusicTime();
    speakers.push_back(&speaker);
    if (musicPlaying && quiet == 0) StartAll();  // one that joined alone would echo the others
}

void MusicManager::RemoveSpeaker(AudioSource& speaker) {
    if (musicPlaying) musicTime = GetCurrentMusicTime();
    std::erase(speakers, &speaker);
    speaker.Stop();
}

void MusicManager::EachFrame() {
    if (!musicPlaying || !HasSpeakers()) return;
    if (quiet == 0 && speakers.front()->IsPlaying()) {
        musicTime = speakers.front()->Position();
        return;
    }
    musicTime = 0;
    quiet += Time::delta;
    if (quiet >= quietBetween) StartAll();
}

}  // namespace world
