/*
 * Exchanges the garment on a dummy's neck with the one on its hook, and reports when the dummy is
 * aimed at. The first garment is made in WhenStarted; each exchange then flips one flag, and that
 * flag is what is saved. After loading, a set flag makes ChangeDress run once more to bring the
 * exchange back. In each exchange the garments are put in their new places first, then flown there
 * from where they were.
 */
#include "office/displays/MannequinBodyInteract.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(MannequinPlaceableAreaController)
REGISTER_COMPONENT(MannequinBodyInteract)

void MannequinPlaceableAreaController::OnHoverStart(player::ICharacter& character) {
    // A second start while the hover is active is dropped, so listeners aren't told twice.
    if (HoverActive()) return;
    Interactable::OnHoverStart(character);
    MannequinHoverStart.Raise();
}

void MannequinPlaceableAreaController::OnHoverEnd(player::ICharacter& character) {
    if (!HoverActive()) return;
    Interactable::OnHoverEnd(character);
    MannequinHoverEnd.Raise();
}

void MannequinBodyInteract::WhenCreated() {
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, [this] {
        // The flag is cleared first because ChangeDress flips it: a saved true becomes false here
        // and true again there. With an empty hook it stays false.
        if (std::exchange(isExchanged, false)) ChangeDress();
    });
}

void MannequinBodyInteract::WhenStarted() {
    if (ProductsInfoBase* made = garment ? ProductsInfoBase::SpawnProduct(*garment) : nullptr) SetConnectedDres(*made);
}

void MannequinBodyInteract::ActiveProductInteract() {
    if (connectedDress) MannequinBodyHoverStart.Raise();
}
void MannequinBodyInteract::DisableProductInteract() {
    if (connectedDress) MannequinBodyHoverEnd.Raise();
}

void MannequinBodyInteract::SetConnectedDres(ProductsInfoBase& dress) {
    connectedDress = &dress;
    Transform& place = dress.GetTransform();
    place.SetParent(neck);
    place.SetLocalPosition(Vec3(0));
    place.SetLocalRotation(noTurn);
    nameText->SetText(dress.Data().name);
}

void MannequinBodyInteract::ChangeDress() {
    ProductsInfoBase* next = hook->CurrentProductsInfo();
    if (!next) return;
    isExchanged = !isExchanged;
    // Held here because SetConnectedDres overwrites connectedDress. It is null when nothing was
    // worn.
    const Ref<ProductsInfoBase> old = connectedDress;
    // A flight left from an earlier exchange would pull against the new one.
    for (ProductsInfoBase* one : {next, old.Get()})
        if (one) Tweens::Stop(one->GetTransform());
    // The line round the one that is aimed at would leave with its garment.
    for (player::Interactable* one :
         {GetComponent<player::Interactable>(), hook->GetComponent<player::Interactable>()}) {
        one->Need<player::OutlinableFerrow>().DisableOutline();
        one->DisableActiveInteractable();
    }
    // Both places must be read before SetConnectedDres moves the garment to the neck.
    const Vec3 from = next->GetTransform().Position();
    const Vec3 here = neck->Position();
    SetConnectedDres(*next);
    Fly(*next, from);
    // The old garment flies only if the fitting room took it.
    if (old && fittingRoom->TryAddProductToHangar(*old)) Fly(*old, here);
    fittingRoom->UpdateHangerPointsColliders();
    Sound::PlayAt("goods/dust", from);
}

void MannequinBodyInteract::Fly(ProductsInfoBase& dress, Vec3 from) const {
    const Transform& room = fittingRoom->GetTransform();
    const Vec3 before = room.Position() + room.Forward() * 1.1f + up * 1.7f;
    Transform& place = dress.GetTransform();
    // The garment already stands at its goal, so this must be read before it is set back to the
    // start.
    const Vec3 to = place.Position();
    place.SetPosition(from);
    Tween::Follow(place, {before, to}, 0.7f, Tween::Way::Smooth);
}

}  // namespace office
