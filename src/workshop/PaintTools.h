#pragma once

#include "engine/data/Template.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/ui.h"
#include "workshop/CustomizationManager.h"

namespace workshop {

/// A colour to dip into.
class PaintTin : public engine::Component {
public:
    void Fill(const std::string& colorName);
    void ShowChosen(bool on) { chosen->SetActive(on); }
    engine::Color GetColor() const { return color; }

    engine::Ref<engine::Button> button;

private:
    engine::Color color;
    engine::Ref<engine::UiImage> picture;
    engine::Ref<engine::SceneObject> chosen;

    BOOST_DESCRIBE_CLASS(PaintTin, (engine::Component), (button), (), (picture, chosen))
};

/// What the pointer does to the thing that is painted: it holds a brush, a sticker or a line of text, as the open page
/// of the painting screen says. Beside the thing it turns it.
class PaintTools : public engine::Component, public engine::PointerTarget {
public:
    enum Page { Brush, Stickers, Letters };

    void SetSticker(std::shared_ptr<const engine::Picture> picture);  // upright again
    void SetOwnFont(bool on);
    void Undo();

    void PointerPressed(const engine::PointerEvent& e) override;
    void PointerReleased(const engine::PointerEvent& e) override;
    bool TakesDrag() const override { return true; }

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;

private:
    struct Sliders {
        engine::Ref<engine::Slider> size, turn;
        BOOST_DESCRIBE_CLASS(Sliders, (), (size, turn), (), ())
    };
    void ShowPage(int number);
    void Dip(engine::Color newColor);
    void WriteLetters();
    void FollowPointer();
    void ShowStamp();
    Paintable* Painted() const { return CustomizationManager::Instance()->paintable; }
    engine::Ray PointerRay() const;  // as the painter takes it
    engine::Vec3 ViewersRight() const;
    /// What the pointer would put down, and how wide it is there.
    std::shared_ptr<const engine::Picture> Stamp() const;
    float StampWidth() const;
    float StampTurn() const;
    float BrushSize() const;

    Page page = Brush;
    enum { Nothing, Stroking, Turning } hand = Nothing;
    engine::Color color;
    bool inOwnFont = false;
    std::shared_ptr<const engine::Picture> sticker, letters;
    /// What one sees already of the stamp that a click would put down.
    struct Shown {
        std::shared_ptr<const engine::Picture> picture;
        engine::Ray ray;
        float width = 0, turn = 0;
    } shown;

    std::vector<std::string> colors;  // of the tins
    engine::Ref<engine::Template> tin;
    std::vector<engine::Ref<engine::Transform>> tinPlaces;
    std::vector<engine::Ref<PaintTin>> tins;
    engine::Ref<engine::ToggleGroup> tabs;
    std::vector<engine::Ref<engine::SceneObject>> pages;
    engine::Ref<engine::ColorPicker> picker;
    engine::Ref<engine::Slider> brushSize, softness, strength;
    Sliders stickerSliders, letterSliders;
    engine::Ref<engine::TextField> words;
    engine::Ref<engine::Button> undoButton;
    engine::Ref<engine::Surface> ring;  // round what the brush would paint
    engine::Ref<engine::AudioSource> spray;

    BOOST_DESCRIBE_CLASS(PaintTools, (engine::Component), (Undo), (),
                         (colors, tin, tinPlaces, tabs, pages, picker, brushSize, softness, strength, stickerSliders,
                          letterSliders, words, undoButton, ring, spray))
};

}  // namespace workshop
