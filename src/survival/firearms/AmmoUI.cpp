/*
 * Keeps three parts of the player's display in step with what is held: rounds and supplies, the
 * way to shoot, and the draw of a bow. They listen to onWieldableEquipped and turn to the new
 * wieldable each time. The ammunition display listens on two levels, to the firearm's slots for an
 * exchanged part and to the present part for changed counts, and leaves the old source before it
 * takes the next. A draw is read anew on each step instead.
 */
#include "survival/firearms/AmmoUI.h"

#include "core/input/InputManager.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "survival/firearms/FirearmAmmoBehaviour.h"
#include "survival/firearms/FirearmReloaderBehaviour.h"
#include "survival/firearms/FirearmTriggerBehaviour.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(AmmoUI)
REGISTER_COMPONENT(FiremodesUI)
REGISTER_COMPONENT(ChargeUI)

// Ammunition

void AmmoUI::OnAttachment() {
    // Anything held that is no Firearm casts to null, which Follow takes as empty hands.
    if (auto* hands = GetModule<player::IWieldablesController>())
        hands->onWieldableEquipped.Add(this, [this](Component* held) { Follow(dynamic_cast<Firearm*>(held)); });
}

// The slots tell only of later exchanges, so the parts already in place are taken by hand. With
// null both Take methods just drop their listeners. The texts stay as they were, and
// OnInterfaceUpdate closes the panel.
void AmmoUI::Follow(Firearm* next) {
    if (m_Firearm) {
        m_Firearm->Reloader.onChanged.RemoveAll(this);
        m_Firearm->Ammo.onChanged.RemoveAll(this);
    }
    m_Firearm = next;
    TakeReloader(next ? next->Reloader.Get() : nullptr);
    TakeAmmo(next ? next->Ammo.Get() : nullptr);
    if (!next) return;
    next->Reloader.onChanged.Add(this, &AmmoUI::TakeReloader);
    next->Ammo.onChanged.Add(this, &AmmoUI::TakeAmmo);
}

void AmmoUI::OnInterfaceUpdate() {
    const auto* input = core::InputManager::Instance();
    const bool isInUse = m_Firearm && !core::OpenScreens::Any() &&
                         (!input || input->CurrentPlayerActionType == core::PlayerActionType::Normal);
    // Switch isn't told which state is wanted, so it may be called only when the panel differs
    // from it.
    if (m_Panel->IsOpen() != isInUse) m_Panel->Switch();
}

void AmmoUI::TakeReloader(FirearmReloaderBehaviour* next) {
    if (m_Reloader) m_Reloader->onAmmoInMagazineChanged.RemoveAll(this);
    m_Reloader = next;
    if (!next) return;
    next->onAmmoInMagazineChanged.Add(this, &AmmoUI::ShowMagazine);
    // The same number twice means no loss, so a newly taken reloader shows its count without a
    // punch.
    ShowMagazine(next->AmmoInMagazine(), next->AmmoInMagazine());
}

void AmmoUI::TakeAmmo(FirearmAmmoBehaviour* next) {
    if (m_Ammo) m_Ammo->onAmmoInStorageChanged.RemoveAll(this);
    m_Ammo = next;
    if (!next) return;
    next->onAmmoInStorageChanged.Add(this, &AmmoUI::ShowStorage);
    ShowStorage(next->GetAmmoCount());
    m_Icon->SetPicture(ItemDatabase::GetItemById(next->AmmoItem()).m_Icon);
}

void AmmoUI::ShowMagazine(int before, int count) {
    m_MagazineText->SetText(std::to_string(count));
    // A punch still under way is ended first, so that quick shots don't punch a label that is
    // already out of scale.
    Tweens::Finish(m_MagazineText->GetTransform());
    // From 6 to 5 punches; a reload from 0 to 6 doesn't.
    if (count < before) Tween::PunchScale(m_MagazineText->GetTransform(), Vec3(0.2f, 0.2f, 0), 0.2f, 5);
}

// Reads m_Ammo, so TakeAmmo must store the part before it calls this.
void AmmoUI::ShowStorage(int count) { m_InventoryText->SetText(m_Ammo->IsEndless() ? "∞" : std::to_string(count)); }

// Ways to shoot

void FiremodesUI::OnAttachment() {
    m_FiremodeNameText->Object().SetActive(false);
    if (auto* hands = GetModule<player::IWieldablesController>())
        hands->onWieldableEquipped.Add(this, [this](Component* held) {
            Follow(held ? held->GetComponent<FirearmIndexBasedAttachmentsHandler>() : nullptr);
        });
}

void FiremodesUI::Follow(FirearmIndexBasedAttachmentsHandler* next) {
    if (m_IndexAttachments) m_IndexAttachments->onModeChanged.RemoveAll(this);
    m_IndexAttachments = next;
    m_FiremodeNameText->Object().SetActive(next != nullptr);
    if (!next) return;
    next->onModeChanged.Add(this, &FiremodesUI::ShowMode);
    ShowMode();
}

void FiremodesUI::ShowMode() { m_FiremodeNameText->SetText(m_IndexAttachments->CurrentModeName()); }

// A bow

void ChargeUI::OnAttachment() {
    if (auto* hands = GetModule<player::IWieldablesController>())
        hands->onWieldableEquipped.Add(this, [this](Component* held) { m_Firearm = dynamic_cast<Firearm*>(held); });
}

void ChargeUI::EachStep() {
    const auto* string = m_Firearm ? dynamic_cast<FirearmChargingTrigger*>(m_Firearm->Trigger.Get()) : nullptr;
    const float charge = string ? string->GetNormalizedCharge() : 0;
    if (charge > 0 && !m_FillColors.empty()) {
        m_ChargeFillImage->SetFill(charge);
        const auto last = static_cast<float>(m_FillColors.size() - 1);
        // With four colours last is 3: a charge of 0.5 gives 1.5, cut to index 1, and only a full
        // charge of 1 reaches index 3.
        m_ChargeFillImage->SetColor(m_FillColors[static_cast<std::size_t>(charge * last)]);
    }
    // Each step closes a part of the gap to the wanted alpha. At zero charge the block above is
    // skipped, so the ring fades out with its last fill and colour.
    m_CanvasGroup->SetAlpha(Lerp(m_CanvasGroup->Alpha(), charge > 0.01f ? 1.0f : 0.0f, 3 * Time::step));
}

}  // namespace survival
