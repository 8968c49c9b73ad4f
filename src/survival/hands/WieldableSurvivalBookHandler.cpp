#include "survival/hands/WieldableSurvivalBookHandler.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "player/PlayerPauseHandler.h"
#include "survival/building/BuildingGround.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "survival/hands/WieldablePromptsUI.h"

namespace survival {

using namespace engine;
using core::OpenScreens;
using player::KeyboardUI;

REGISTER_COMPONENT(WieldableSurvivalBookHandler)
REGISTER_COMPONENT(LyingSurvivalBook)

void WieldableSurvivalBookHandler::OnInitialized() {
    auto* hands = GetModule<WieldablesController>();
    if (!hands || !m_SurvivalBookPrefab) return;
    m_SurvivalBookWieldable = hands->SpawnWieldable(*m_SurvivalBookPrefab);
    hands->onWieldableEquipped.Add(this, &WieldableSurvivalBookHandler::Follow);
}

void WieldableSurvivalBookHandler::EachFrame() {
    const bool canOpen = CanOpen() && BuildingGround::IsNear(GetTransform().Position());
    if (KeyboardUI::IsPressed("closeHutBook") || (canOpen && KeyboardUI::WentDown("openHutBook"))) ToggleInspection();
    KeyboardUI::Show("openHutBook", canOpen && !WieldablePromptsUI::Explains());
    KeyboardUI::Show("closeHutBook", m_InspectionActive);
}

bool WieldableSurvivalBookHandler::CanOpen() const {
    const auto* input = core::InputManager::Instance();
    return m_SurvivalBookWieldable && !m_InspectionActive && !OpenScreens::Any() &&
           (!input || (input->CurrentPlayerActionType == core::PlayerActionType::Normal && !input->GamePaused));
}

void WieldableSurvivalBookHandler::ToggleInspection() {
    if (!Time::Reached(m_NextTimeCanToggle)) return;
    m_NextTimeCanToggle = Time::now + m_ToggleCooldown;
    if (m_InspectionActive) Close();
    else if (CanOpen()) Open();
}

void WieldableSurvivalBookHandler::Open() {
    auto* pause = GetModule<player::PlayerPauseHandler>();
    if (!pause || pause->StopPauseHandler ||
        !GetModule<WieldablesController>()->TryEquipWieldable(m_SurvivalBookWieldable, 1.6f))
        return;
    m_InspectionActive = true;
    OpenScreens::Open(this, {.mode = {}, .cursor = {}, .hud = core::Hud::None, .back = [this] { Close(); }});
    pause->RegisterLocker(this, {.UnlockCursor = true});
}

void WieldableSurvivalBookHandler::Close() {
    if (!End()) return;
    if (auto* selection = GetModule<WieldableInventorySelectionHandler>()) selection->Refresh();
}

/// The hands are left to whoever has them now.
bool WieldableSurvivalBookHandler::End() {
    if (!std::exchange(m_InspectionActive, false)) return false;
    if (auto* pause = GetModule<player::PlayerPauseHandler>()) pause->UnregisterLocker(this);
    OpenScreens::Close(this);
    return true;
}

void WieldableSurvivalBookHandler::Follow(const Component* held) {
    if (held != m_SurvivalBookWieldable) End();
}

void LyingSurvivalBook::EachFrame() {
    const auto* book = player::Player::Module<WieldableSurvivalBookHandler>();
    Need<Model>().SetEnabled(!book || !book->InspectionActive());
}

void LyingSurvivalBook::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    if (auto* book = character.GetModule<WieldableSurvivalBookHandler>(); book && InteractionEnabled())
        book->ToggleInspection();
}

}  // namespace survival
