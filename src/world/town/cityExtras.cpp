#include "world/town/cityExtras.h"

#include "core/EventManager.h"
#include "core/saves/SaveableObject.h"
#include "engine/data/describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Model.h"
#include "engine/physics/physics.h"
#include "engine/text/Texts.h"
#include "player/ComesBack.h"
#include "player/Player.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(StreetIdentifier)
REGISTER_COMPONENT(LookAtHelper)
REGISTER_COMPONENT(PoliceCar)
REGISTER_COMPONENT(BoxColliderUnderCity)

void StreetIdentifier::WhenStarted() {
    const std::string key = "Street" + std::to_string(id);
    auto* model = GetComponent<Model>();
    if (model && Texts::Has("StreetNameTable", key))
        model->SetShape(model->Shape() + " text='@StreetNameTable/" + key + "'");  // follows the language
}

void LookAtHelper::EachFrame() {
    const player::Player* player = player::Player::LocalPlayer();
    if (!player) return;
    const Vec3 way = player->GetTransform().Position() - GetTransform().Position();
    if (way.x != 0 || way.z != 0) GetTransform().SetEulerAngles({xAngle, glm::degrees(std::atan2(way.x, way.z)), 0});
    if (room > 0) GetTransform().SetLocalScale(Vec3(std::clamp(glm::length(way) / room - 1, 0.001f, 1.0f)));
}

void PoliceCar::WhenStarted() {
    Texts::languageChanged.Add(this, &PoliceCar::ShowLivery);
    ShowLivery();
}

void PoliceCar::ShowLivery() {
    const std::string& livery = textures.at(Texts::Language() == "tr" ? 0 : 1);
    for (const Ref<Model>& model : renderers) model->OwnMaterial("police livery").SetTexture(livery);
}

void BoxColliderUnderCity::WhenTriggerEntered(Collider& other) {
    if (other.GetComponentInParent<player::Player>()) return core::EventManager::StuckTeleportEvent.Raise();
    auto* body = other.GetComponentInParent<Rigidbody>();
    SceneObject& thing = body ? body->Object() : other.Object();
    if (auto* back = thing.GetComponent<player::ComesBack>(); back && back->Return()) return;
    if (!body || !thing.GetComponentInParent<core::SaveableObject>()) return World::Get().Destroy(&thing);
    body->SetVelocity(Vec3(0));
    thing.GetTransform().SetPosition(cargoBay->Position());
}

}  // namespace world
