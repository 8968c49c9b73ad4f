#include "player/input/PlayerWieldablesInput.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/InteractionHandler.h"
#include "player/PlayerPauseHandler.h"
#include "player/characterModules.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerWieldablesInput)

void PlayerWieldablesInput::OnInitialized() {
    if (auto* hands = GetModule<IWieldablesController>())
        hands->onWieldableEquipped.Add(this, [this](Component* equipped) { wieldable = equipped; });
}

void PlayerWieldablesInput::EachFrame() {
    if (!m_UseInput || !m_AimInput || !m_ReloadInput || !m_DropInput) return;
    const auto* pause = GetModule<PlayerPauseHandler>();
    const bool handsAreFree = Time::scale > 0 && !core::OpenScreens::Any() && !(pause && pause->StopPauseHandler);
    constexpr float moment = 0.4f;  // seconds: who throws the roller by two quick presses keeps the tool behind it
    if (!handsAreFree || !m_DropInput->IsEnabled()) canDropFrom = Time::now + moment;
    if (auto* dropping = GetModule<IWieldableDropHandler>();
        dropping && handsAreFree && m_DropInput->WasStarted() && Time::Reached(canDropFrom))
        dropping->DropWieldable();
    // A button is for what it was pressed for until it is let go: whoever takes a dart off the ground doesn't shoot
    // another one, and a lamp's switch isn't also beaten.
    auto* aiming = GetModule<InteractionHandler>();
    const Interactable* thing = aiming ? aiming->Hovered() : nullptr;
    if (m_UseInput->WasStarted()) usesThing = thing && thing->buttons[Interactable::first].has;
    if (aiming) aiming->pressIsTaken = false;
    if (!wieldable) return;

    if (auto* use = wieldable->GetComponent<IUseHandler>()) {
        // Who opens a screen lets go of a drawn bow, but doesn't shoot.
        if (handsAreFree && m_UseInput->IsEnabled()) use->useBlockers.Unregister(this);
        else use->useBlockers.Register(this);
        const bool isFree = handsAreFree && !usesThing;
        if (aiming) aiming->pressIsTaken = isFree && m_UseInput->IsPressed();
        if (isFree && m_UseInput->WasStarted()) use->Use(UsePhase::Start);
        else if (isFree && m_UseInput->IsPressed()) use->Use(UsePhase::Hold);
        else if (!handsAreFree || m_UseInput->WasCancelled() || !m_UseInput->IsEnabled()) use->Use(UsePhase::End);
    }
    if (auto* aim = wieldable->GetComponent<IAimHandler>()) {
        const bool wished =
            handsAreFree && (m_AimType == PlayerInputType::Hold ? m_AimInput->IsPressed()
                                                                : aim->IsAiming() != m_AimInput->WasStarted());
        if (wished && !aim->IsAiming()) aim->StartAiming();
        else if (!wished && aim->IsAiming()) aim->EndAiming();
    }
    if (auto* reload = wieldable->GetComponent<IReloadHandler>(); reload && handsAreFree && m_ReloadInput->WasStarted())
        reload->StartReloading();
}

}  // namespace player
