#include "survival/items/ItemWheelUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/text/text.h"
#include "engine/time/Smooth.h"
#include "player/PlayerPauseHandler.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(ItemWheelUI)

const Item* ItemWheelUI::ItemAt(int slot) const {
    auto* pockets = GetModule<Inventory>();
    ItemContainer* holster = pockets ? pockets->GetContainerWithName(m_ContainerName) : nullptr;
    const bool isThere = holster && slot >= 0 && slot < static_cast<int>(holster->Slots().size());
    return isThere ? holster->Slots()[slot].GetItem().get() : nullptr;
}

void ItemWheelUI::StartInspection() {
    const auto* selection = GetModule<WieldableInventorySelectionHandler>();
    auto* pause = GetModule<player::PlayerPauseHandler>();
    if (!m_Panel || !selection || !pause) return;
    m_Panel->Open();
    core::OpenScreens::Open(this, {.back = [this] { Hide(); }});
    pause->RegisterLocker(this, {.BlurBackground = true, .BlurForeground = true, .EnableColorTweaks = true});
    for (int i = 0; i < static_cast<int>(m_WheelSlots.size()); ++i) {
        const Item* item = ItemAt(i);
        m_WheelSlots[i].icon->Object().SetActive(item != nullptr);
        if (item) m_WheelSlots[i].icon->SetPicture(item->Icon());
    }
    const float angle = glm::radians(Sector() * static_cast<float>(selection->SelectedIndex()));
    m_CursorPos = Vec2(-std::sin(angle), std::cos(angle)) * m_Range;
    Highlight(selection->SelectedIndex());
}

void ItemWheelUI::Hide() {
    m_Panel->Close();
    if (auto* pause = GetModule<player::PlayerPauseHandler>()) pause->UnregisterLocker(this);
    core::OpenScreens::Close(this);
}

void ItemWheelUI::EndInspection() {
    if (!IsVisible()) return;
    Hide();
    auto* selection = GetModule<WieldableInventorySelectionHandler>();
    if (selection && !selection->IsHeld(m_HighlightedSlot)) selection->SelectAtIndex(m_HighlightedSlot);
}

void ItemWheelUI::UpdateSelection(Vec2 direction) {
    if (!IsVisible() || direction == Vec2(0) || m_WheelSlots.empty()) return;
    m_CursorPos = glm::mix(m_CursorPos, direction * m_Range, Share(m_Sensitivity));
    Highlight(static_cast<int>(std::lround(Angle() / Sector())) % static_cast<int>(m_WheelSlots.size()));
}

float ItemWheelUI::Sector() const { return 360.0f / static_cast<float>(std::max<std::size_t>(m_WheelSlots.size(), 1)); }

float ItemWheelUI::Angle() const { return Repeat(glm::degrees(std::atan2(-m_CursorPos.x, m_CursorPos.y)), 360); }

void ItemWheelUI::Highlight(int slot) {
    m_DirectionArrow->SetLocalEulerAngles({0, 0, Angle()});
    m_HighlightedSlot = slot;
    for (int i = 0; i < static_cast<int>(m_WheelSlots.size()); ++i)
        m_WheelSlots[i].m_SelectionGraphic->SetActive(i == slot);
    const Item* item = ItemAt(slot);
    m_ItemNameText->SetText(item ? item->Info().Title() : Phrase());
    m_DescriptionText->SetText(item ? item->Info().Description() : Phrase());
    const std::string weight = item ? FormatNumber(item->Info().m_Weight, "0.##") : "";
    m_WeightText->SetText(item ? Phrase::Entry("General1/Weight", {{"weight", weight}}) : Phrase());
}

}  // namespace survival
