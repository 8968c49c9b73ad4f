#include "computer/viewer/ToyCarsPackInspect.h"

#include "computer/viewer/ToyCarSelectable.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Interface.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(ToyCarsPackInspect)

void ToyCarsPackInspect::ShowCarInspect(ToyCarSelectable& card) {
    PutBack();  // the one before may still be on its way
    toyCarPack = &card;
    currentRotationX = currentRotationY = 0;
    // Beside the words, which change sides with the language.
    Vec3 beside = GetTransform().LocalPosition();
    beside.x = std::abs(beside.x) * (IsRightToLeft(Texts::Language()) ? 1.0f : -1.0f);
    GetTransform().SetLocalPosition(beside);
    const Transform& from = card.pack->GetTransform();
    Transform& place = pack->GetTransform();
    Tweens::Stop(place);
    pack->SetShape(card.pack->Shape());
    pack->SetMaterials(card.pack->Materials());
    place.SetPositionAndRotation(from.Position(), from.Rotation());
    pack->Object().SetActive(true);
    card.pack->Object().SetActive(false);
    Tween::MoveLocal(place, Vec3(0), 0.3f).SetEase(Ease::OutSine);
    Tween::Fade(*shade, 0.75f, 0.3f);
    shade->catchesPointer = true;  // the other cards rest
    Sound::Play("goods/toy_take");
    carInspectUI->OpenUI(*card.car);
    overlay->SetActive(false);
    core::UpdateManager::RemoveUpdate(turning);
    turning = core::UpdateManager::AddUpdate([this] { Turn(); });
}

void ToyCarsPackInspect::HideCarInspect() {
    core::UpdateManager::RemoveUpdate(turning);
    carInspectUI->Close();
    overlay->SetActive(true);
    Tween::Fade(*shade, 0, 0.3f);
    shade->catchesPointer = false;
    returning = std::exchange(toyCarPack, nullptr);
    Transform &place = pack->GetTransform(), &home = returning->pack->GetTransform();
    Tween::Turn(place, home.Rotation(), 0.2f);
    Tween::Move(place, home.Position(), 0.2f).WhenDone(this, &ToyCarsPackInspect::PutBack);
}

void ToyCarsPackInspect::PutBack() {
    pack->Object().SetActive(false);
    const Ref<ToyCarSelectable> card = std::exchange(returning, nullptr);
    if (!card) return;
    card->pack->Object().SetActive(true);
    card->PlaySwing();
}

void ToyCarsPackInspect::Turn() {
    if (!toyCarPack) return;
    constexpr float degreesPerPixel = 0.3f;
    if (Input::WentDown(Key::Mouse0) || !Input::IsDown(Key::Mouse0)) currentRotationX = currentRotationY = 0;
    if (Input::IsDown(Key::Mouse0)) {
        currentRotationX = std::clamp(currentRotationX - Input::PointerMovement().x * degreesPerPixel, -55.0f, 44.0f);
        currentRotationY = std::clamp(currentRotationY + Input::PointerMovement().y * degreesPerPixel, -25.0f, 25.0f);
    }
    Transform& place = pack->GetTransform();
    const Quat wanted = FromEuler({currentRotationY, currentRotationX, 0});
    place.SetLocalRotation(glm::slerp(place.LocalRotation(), wanted, std::min(1.0f, 8 * Time::delta)));
}

}  // namespace computer
