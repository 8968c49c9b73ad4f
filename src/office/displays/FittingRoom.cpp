#include "office/displays/FittingRoom.h"

#include "business/Night.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "office/displays/letPlayerThrough.h"
#include "player/Player.h"

#include <algorithm>

namespace office {

using namespace engine;
using core::ProductsLocation;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(FittingRoomAsk)
REGISTER_COMPONENT(FittingRoom)

void FittingRoomAsk::WhenCreated() {
    // There is hardly room for a person between the clothes.
    player::Player::PlayerStartMethodCompleted.AddWhileEnabled(this, [this] { LetPlayerThrough(*this, true); });
}

ProductsInfoBase* FittingRoomAsk::CurrentProductsInfo() const { return GetComponentInChildren<ProductsInfoBase>(); }

void FittingRoomAsk::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    if (auto* room = GetComponentInParent<FittingRoom>()) room->UpdateHangerPointsColliders();
}

void FittingRoom::WhenCreated() { business::Night::OnDailyReportClose.AddWhileEnabled(this, &FittingRoom::Open); }

void FittingRoom::WhenStarted() {
    Interactable::WhenStarted();
    for (const auto& garment : garments) AddDressFittingRoom(*garment);
    UpdateHangerPointsColliders();
    SetInteractionText(Phrase::Entry("KeyboardManagement/CloseBox"));
}

void FittingRoom::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    Turn(!isOpen);
}

void FittingRoom::Turn(bool opens) {
    if (isOpen == opens) return;
    isOpen = opens;
    if (openType == OpenType::Door) {
        Tweens::Stop(*door);
        leaf->SetEnabled(false);  // it pushes nobody about
        Tween::TurnLocal(*door, Vec3(0, opens ? -15 : 90, 0), 0.5f).SetEase(Ease::InOutSine).WhenDone(this, [this] {
            leaf->SetEnabled(!isOpen);
        });
    } else {
        Tweens::Stop(*curtainSkinned);
        Tween::Of(
            *curtainSkinned, [](const Morph& curtain) { return curtain.Weight("open"); },
            [](Morph& curtain, float weight) { curtain.SetWeight("open", weight); }, opens ? 1.0f : 0.0f, 0.2f)
            .SetEase(Ease::Linear);
    }
    Sound::PlayAt(openType == OpenType::Door ? "shop/door_open" : "goods/dust", GetTransform().Position());
    UpdateHangerPointsColliders();
    SetInteractionText(Phrase::Entry(opens ? "KeyboardManagement/CloseBox" : "KeyboardManagement/OpenBox"));
}

void FittingRoom::AddDressFittingRoom(core::ProductScriptableObjects& garment) {
    ProductsInfoBase* made = ProductsInfoBase::SpawnProduct(garment);
    if (made && !TryAddProductToHangar(*made)) made->DestroyProduct();
}

bool FittingRoom::TryAddProductToHangar(ProductsInfoBase& garment) {
    const ProductsLocation worn = garment.Data().productsLocation;
    if (worn != ProductsLocation::UpperBody && worn != ProductsLocation::LowerBody &&
        worn != ProductsLocation::FullBody)
        return false;
    const auto hook = std::ranges::find_if(hangarProductsPoints,
                                           [](const Ref<FittingRoomAsk>& one) { return !one->CurrentProductsInfo(); });
    if (hook == hangarProductsPoints.end()) return false;
    Transform& place = garment.GetTransform();
    place.SetParent(&(*hook)->GetTransform());
    place.SetLocalPosition(Vec3(0));
    place.SetLocalEulerAngles({0, 90, 0});
    UpdateHangerPointsColliders();
    return true;
}

void FittingRoom::UpdateHangerPointsColliders() {
    for (const Ref<FittingRoomAsk>& hook : hangarProductsPoints)
        hook->Need<BoxCollider>().SetEnabled(isOpen && hook->CurrentProductsInfo());
}

}  // namespace office
