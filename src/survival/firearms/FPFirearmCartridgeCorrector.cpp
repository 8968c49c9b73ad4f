/*
 * Makes what is seen of a firearm follow its state: cartridges its rounds, moving parts its
 * emptiness, a bow its draw. The correctors look up the firearm above them in LateFrame, compare
 * with what they applied last and touch the model only on a difference. Parts and bow add offsets
 * to the present pose, so a move is undone by adding its opposite.
 */
#include "survival/firearms/FPFirearmCartridgeCorrector.h"

#include "engine/animation/Morph.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/firearms/FirearmReloaderBehaviour.h"
#include "survival/firearms/FirearmTriggerBehaviour.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FPFirearmCartridge)
REGISTER_COMPONENT(FPFirearmCartridgeCorrector)
REGISTER_COMPONENT(FPFirearmPartsCorrector)
REGISTER_COMPONENT(FPBowCorrector)

void FPFirearmCartridge::ChangeState(bool isLoaded) {
    if (m_RendererToDisable) m_RendererToDisable->SetActive(isLoaded);
    if (m_RendererToEnable) m_RendererToEnable->SetActive(!isLoaded);
}

void FPFirearmCartridgeCorrector::WhenCreated() {
    for (FPFirearmCartridge* cartridge : GetComponentsInChildren<FPFirearmCartridge>(true))
        m_FPCartridges.emplace_back(cartridge);
}

void FPFirearmCartridgeCorrector::LateFrame() {
    const auto* firearm = GetComponentInParent<Firearm>();
    if (!firearm || !firearm->Reloader) return;
    // Pushed ahead until a reload begins, then left standing. With a delay of 0.5, a reload begun
    // at 10 shows its new rounds after 10.5.
    if (!firearm->IsReloading()) seenFrom = Time::now + m_ReloadUpdateDelay;
    const int coming = Time::now > seenFrom ? firearm->Reloader->AmmoToLoad() : 0;
    // With 2 rounds in and 4 to load, 6 cartridges are seen before the reload is over.
    const int count = firearm->Rounds() + coming;
    // Stores the new count while comparing. As shown starts at -1, even a first count of 0 is
    // applied.
    if (count == std::exchange(shown, count)) return;
    for (int i = 0; i < static_cast<int>(m_FPCartridges.size()); ++i) m_FPCartridges[i]->ChangeState(i < count);
}

void FPFirearmPartsCorrector::LateFrame() {
    const auto* firearm = GetComponentInParent<Firearm>();
    const bool isEmpty = firearm && firearm->Reloader && firearm->Rounds() <= 0 && !firearm->IsReloading();
    // The same kind of clock: it runs only while the firearm is empty and not reloading, and any
    // other frame starts it afresh.
    if (!isEmpty) m_CanUpdateMovingPartsTime = Time::now + m_MoveDelay;
    const bool moved = isEmpty && Time::Reached(m_CanUpdateMovingPartsTime);
    // Without this the offsets would be added again on each frame.
    if (moved == areMoved) return;
    areMoved = moved;
    const float way = moved ? 1.0f : -1.0f;
    for (const MovingPart& part : m_MovingParts) {
        if (!part.Transform) continue;
        part.Transform->SetLocalPosition(part.Transform->LocalPosition() + part.PositionOffset * way);
        part.Transform->SetLocalEulerAngles(part.Transform->LocalEulerAngles() + part.RotationOffset * way);
    }
}

void FPBowCorrector::LateFrame() {
    const auto* firearm = GetComponentInParent<Firearm>();
    const auto* string = firearm ? dynamic_cast<FirearmChargingTrigger*>(firearm->Trigger.Get()) : nullptr;
    const float charge = string ? string->GetNormalizedCharge() : 0;
    // Drawing is followed at once, letting go takes time: with 0.06 s for the whole way, a frame
    // of 0.012 s brings 1 down to 0.8 at most.
    const float next = std::max(charge, drawn - Time::delta / m_ReleaseTime);
    if (next == drawn) return;
    // Only the change since the last frame: from 0 to 0.4 at a length of 0.25 is 0.1 backwards,
    // and the way home adds up to the same.
    const Vec3 way = forward * (m_DrawLength * (drawn - next));
    drawn = next;
    if (auto* morph = m_Bow ? m_Bow->GetComponent<Morph>() : nullptr) morph->SetWeight("drawn", drawn);
    for (const auto& one : m_Moved)
        if (one) one->SetLocalPosition(one->LocalPosition() + way);
}

}  // namespace survival
