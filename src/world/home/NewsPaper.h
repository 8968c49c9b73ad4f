#pragma once

#include "player/Interactable.h"

namespace engine {
class Label;
}  // namespace engine

namespace world {

/// The day's newspaper. Using it brings it, with the object that it lies on, before the reader's eyes; Escape and the
/// exit control put it back.
class NewsPaper : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;
    void UpdateNewPaperTexts();
    void CloseNewsPaper();
    void ComeBackGame();

protected:
    void WhenStarted() override;

private:
    /// Moves the holder; both are within its parent.
    void MoveHolder(engine::Vec3 position, engine::Quat rotation);

    engine::Ref<engine::Label> dayNameText, headerText, haberText, sozText;  // the last two: story and a reader's words
    engine::Ref<engine::SceneObject> page;     // what can be read; from afar the print on the paper does
    engine::Ref<engine::SceneObject> atmCam;   // the reader's view
    engine::Ref<engine::Transform> readPlace;  // where the holder goes to; it has the same parent
    engine::Ref<engine::SceneObject> canvasExit;

    engine::Vec3 localPos{0};
    engine::Quat localAngel = engine::noTurn;
    bool interacted = false;

    BOOST_DESCRIBE_CLASS(NewsPaper, (player::Interactable), (CloseNewsPaper, ComeBackGame), (),
                         (dayNameText, headerText, haberText, sozText, page, atmCam, readPlace, canvasExit))
};

}  // namespace world
