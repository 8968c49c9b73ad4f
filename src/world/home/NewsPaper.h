#pragma once

#include "player/Seat.h"

namespace engine {
class Label;
class UiImage;
}  // namespace engine

namespace world {

/// The day's newspaper. Using it brings it, with the object that it lies on, before the reader's eyes; Escape and the
/// exit control put it back.
class NewsPaper : public player::Seat {
public:
    void UpdateNewPaperTexts();

protected:
    void WhenStarted() override;
    void OnSeated() override;
    void OnLeft() override;
    core::ScreenWishes Wishes() const override { return {.freeze = true, .hud = core::Hud::None}; }

private:
    /// Moves the holder; both are within its parent.
    void MoveHolder(engine::Vec3 position, engine::Quat rotation);

    engine::Ref<engine::Label> dayNameText, headerText, haberText, sozText;  // the last two: story and a reader's words
    engine::Ref<engine::UiImage> newPaperImage;
    std::vector<std::string> newsPaperSprites;  // one for each issue, by the names of any pictures
    engine::Ref<engine::SceneObject> page;      // what can be read; from afar the print on the paper does
    engine::Ref<engine::Transform> readPlace;   // where the holder goes to; it has the same parent
    engine::Ref<engine::SceneObject> canvasExit;

    engine::Vec3 localPos{0};
    engine::Quat localAngel = engine::noTurn;

    BOOST_DESCRIBE_CLASS(NewsPaper, (player::Seat), (), (),
                         (dayNameText, headerText, haberText, sozText, newPaperImage, newsPaperSprites, page, readPlace,
                          canvasExit))
};

}  // namespace world
