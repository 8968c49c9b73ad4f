#include "world/sound/MusicUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/ui/ui.h"
#include "ui/PanelUI.h"
#include "world/sound/MusicManager.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(MusicTemplate)
REGISTER_COMPONENT(MusicUI)

void MusicUI::WhenStarted() {
    MusicManager* music = MusicManager::Instance();
    if (!music) return LogError("There is no music for ", Object().Path());
    for (std::size_t i = 0; i < music->MusicList().size(); ++i) {
        auto* line = Instantiate(*musicTemplatePrefab, content).GetComponent<MusicTemplate>();
        line->musicNameText->SetText(music->MusicList()[i].musicName());
        line->playButton->onClick.Add(this, [this, i] { Switch(i); });
        musicTemplates.push_back(line);
    }
    volumeSlider->SetQuietly(music->MusicVolume());
    volumeSlider->onChange.Add(this, [](float volume) { MusicManager::Instance()->SetMusicVolume(volume); });
    UpdateUI();
}

void MusicUI::WhenCreated() { MusicManager::OnNextMusicStarted.AddWhileEnabled(this, &MusicUI::UpdateUI); }

void MusicUI::Open() {
    UpdateUI();
    core::OpenScreens::Open(this, {.freeze = true, .back = [this] { Close(); }});
    panel->Open();
    core::UpdateManager::RemoveUpdate(showing);
    showing = core::UpdateManager::AddUpdate([this] { ShowTime(); });
}

void MusicUI::Close() {
    core::OpenScreens::Close(this);
    panel->Close();
    core::UpdateManager::RemoveUpdate(showing);
}

void MusicUI::Switch(std::size_t music) {
    MusicManager& manager = *MusicManager::Instance();
    if (manager.MusicPlaying() && manager.CurrentMusic() == music) manager.PauseMusic();
    else manager.PlayMusic(music);
    UpdateUI();
}

void MusicUI::SwitchCurrent() { Switch(MusicManager::Instance()->CurrentMusic()); }

void MusicUI::PlayNext() { MusicManager::Instance()->PlayNextMusic(); }
void MusicUI::PlayPrevious() { MusicManager::Instance()->PlayPreviousMusic(); }

void MusicUI::ShowTime() {
    const MusicManager& music = *MusicManager::Instance();
    const float length = music.MusicList()[music.CurrentMusic()].musicClip.Length();
    musicTimeSlider->SetFill(music.HasSpeakers() && length > 0 ? music.GetCurrentMusicTime() / length : 0);
}

void MusicUI::UpdateUI() {
    const MusicManager& manager = *MusicManager::Instance();
    const auto icon = [&](bool plays) { return plays ? "pause" : "play"; };
    for (std::size_t i = 0; i < musicTemplates.size(); ++i)
        musicTemplates[i]->playButton->SetIcon(icon(manager.MusicPlaying() && i == manager.CurrentMusic()));
    playButton->SetIcon(icon(manager.MusicPlaying()));
    const core::MusicData& music = manager.MusicList()[manager.CurrentMusic()];
    musicNameText->SetText(music.musicName());
    musicOwnerNameText->SetText(music.musicOwnerName());
    musicIconImage->SetPicture(music.musicIcon);
    nospeakerText->Object().SetActive(!manager.HasSpeakers());
}

}  // namespace world
