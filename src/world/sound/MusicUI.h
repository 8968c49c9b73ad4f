#pragma once

#include "core/UpdateManager.h"
#include "engine/object/Component.h"

namespace engine {
class Button;
class Label;
class Slider;
class Template;
class UiImage;
}  // namespace engine
namespace ui {
class PanelUI;
}

namespace world {

/// A line of the list of tunes.
class MusicTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> playButton;  // also pauses
    engine::Ref<engine::Label> musicNameText;

    BOOST_DESCRIBE_CLASS(MusicTemplate, (engine::Component), (), (), (playButton, musicNameText))
};

/// The screen on which the player chooses what the shop's speakers play, and how loud.
class MusicUI : public engine::Component {
public:
    void Open();
    void Close();

protected:
    void WhenStarted() override;
    void WhenCreated() override;

private:
    void ShowTime();

    /// Plays the tune, or pauses it when it plays.
    void Switch(std::size_t music);
    void SwitchCurrent();
    void PlayNext();
    void PlayPrevious();
    void UpdateUI();

    engine::Ref<ui::PanelUI> panel;
    engine::Ref<engine::Template> musicTemplatePrefab;
    engine::Ref<engine::Transform> content;  // where the lines go
    engine::Ref<engine::Slider> volumeSlider;
    engine::Ref<engine::UiImage> musicTimeSlider, musicIconImage;
    engine::Ref<engine::Label> nospeakerText, musicNameText, musicOwnerNameText;
    engine::Ref<engine::Button> playButton;

    std::vector<engine::Ref<MusicTemplate>> musicTemplates;  // in the order of the tunes
    core::UpdateManager::Token showing = 0;                  // its time, while it is open

    BOOST_DESCRIBE_CLASS(MusicUI, (engine::Component), (Open, Close, SwitchCurrent, PlayNext, PlayPrevious), (),
                         (panel, musicTemplatePrefab, content, volumeSlider, musicTimeSlider, musicIconImage,
                          nospeakerText, musicNameText, musicOwnerNameText, playButton))
};

}  // namespace world
