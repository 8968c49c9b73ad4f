#include "screens/CrosshairManagerUI.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"
#include "engine/ui/ProgressRing.h"
#include "player/InteractionHandler.h"
#include "player/PlayerPauseHandler.h"

namespace screens {

using core::EventManager;

REGISTER_COMPONENT(CrosshairManagerUI)

void CrosshairManagerUI::OnAttachment() {
    for (auto* hides :
         {&EventManager::computerScreenEnter, &EventManager::tvScreenEnter, &EventManager::CloseCrosshairUIEvent})
        hides->Add(this, &CrosshairManagerUI::HideCrosshair);
    for (auto* shows :
         {&EventManager::computerScreenExit, &EventManager::tvScreenExit, &EventManager::ActiveCrosshairUIEvent})
        shows->Add(this, &CrosshairManagerUI::ActiveCrossHair);
}

void CrosshairManagerUI::WhenDestroyed() {
    for (auto* event :
         {&EventManager::computerScreenEnter, &EventManager::tvScreenEnter, &EventManager::CloseCrosshairUIEvent,
          &EventManager::computerScreenExit, &EventManager::tvScreenExit, &EventManager::ActiveCrosshairUIEvent})
        event->RemoveAll(this);
}

void CrosshairManagerUI::OnInterfaceUpdate() {
    const auto* hands = GetModule<player::InteractionHandler>();
    const auto* pause = GetModule<player::PlayerPauseHandler>();
    const bool enabled = shown && !(pause && pause->PauseActive());
    auto& group = Need<engine::Group>();
    group.SetAlpha(engine::Lerp(group.Alpha(), enabled ? m_CrosshairAlpha : 0.0f,
                                engine::Clamp01(engine::Time::realDelta * m_AlphaLerpSpeed * 2)));
    if (!hands) return;
    const float progress = hands->InteractProgress();
    m_crosshairCircle->SetActive(hands->Hovered() && progress <= 0);
    m_Progress->SetActive(progress > 0);
    m_Progress->Need<engine::ProgressRing>().SetFill(progress);
}

}  // namespace screens
