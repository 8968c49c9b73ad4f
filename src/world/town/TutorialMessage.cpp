#include "world/town/TutorialMessage.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/object.h"
#include "engine/time/Smooth.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(TutorialMessage)

void TutorialMessage::WhenStarted() {
    for (Label* label : GetComponentsInChildren<Label>(true)) texts.push_back({label, label->GetColor()});
    for (const Words& words : texts) words.label->SetColor(Color(0, 0, 0, 0));
}

void TutorialMessage::LateFrame() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Transform &eye = camera->GetTransform(), &sign = GetTransform();
    const bool visible =
        glm::dot(eye.Forward(), sign.Forward()) > 0 && glm::distance(eye.Position(), sign.Position()) < m_MaxDistance;
    for (const Words& words : texts)
        words.label->SetColor(
            Lerp(words.label->GetColor(), visible ? words.color : Color(0, 0, 0, 0), Share(m_TransitionSpeed)));
}

}  // namespace world
