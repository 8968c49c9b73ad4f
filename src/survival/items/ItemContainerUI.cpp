/*
 * Binds on-screen slot views to an item container and shows a container's weight as text and a
 * bar. Both components hook into the start of an inspection: the slot view then looks its
 * container up by name and hands it to AttachToContainer, which may also be called directly. The
 * weight display looks up its own container and from then on redraws whenever that container
 * reports a change.
 */
#include "survival/items/ItemContainerUI.h"

#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "survival/items/Inventory.h"
#include "survival/items/InventoryInspectManager.h"

namespace survival {

REGISTER_COMPONENT(ItemContainerUI)
REGISTER_COMPONENT(ContainerWeightUI)

void ItemContainerUI::OnAttachment() {
    auto* inspector = GetModule<InventoryInspectManager>();
    // Not once and for all: a loaded game brings containers of its own.
    if (inspector && m_IsPlayerContainer) inspector->onInspectStarted.Add(this, &ItemContainerUI::AttachToPlayer);
}

void ItemContainerUI::AttachToPlayer() {
    if (auto* pockets = GetModule<Inventory>()) AttachToContainer(pockets->GetContainerWithName(m_ContainerName));
}

// A null container or the one already shown changes nothing, so a name that isn't found leaves the
// former links in place. DetachFromContainer clears the reference, which lets the same container
// be attached again afterwards.
void ItemContainerUI::AttachToContainer(ItemContainer* container) {
    if (!container || container == m_ItemContainer.Get()) return;
    m_ItemContainer = container;
    std::deque<ItemSlot>& slots = container->Slots();
    // Child slots are gathered afresh on each attachment. Generated ones are made again only when
    // their number differs, so going from one container of 8 slots to another of 8 just relinks
    // them.
    if (m_SlotLinkMethod == SlotLinkMethod::LinkChildSlots) {
        m_SlotInterfaces.clear();
        for (ItemSlotUI* slot : GetComponentsInChildren<ItemSlotUI>(true)) m_SlotInterfaces.emplace_back(slot);
    } else if (m_SlotInterfaces.size() != slots.size()) GenerateSlots(static_cast<int>(slots.size()));
    // Views beyond the container's size are linked to null: with 6 views and 4 slots, the last two
    // get nothing. Slots beyond the number of views aren't shown.
    for (std::size_t i = 0; i < m_SlotInterfaces.size(); ++i)
        m_SlotInterfaces[i]->LinkToSlot(i < slots.size() ? &slots[i] : nullptr);
}

void ItemContainerUI::DetachFromContainer() {
    for (const auto& slot : m_SlotInterfaces) slot->UnlinkFromSlot();
    m_ItemContainer = nullptr;
}

void ContainerWeightUI::OnAttachment() {
    if (auto* inspector = GetModule<InventoryInspectManager>())
        inspector->onInspectStarted.Add(this, &ContainerWeightUI::Follow);
}

void ContainerWeightUI::Follow() {
    auto* pockets = GetModule<Inventory>();
    // Must come before the reference is replaced, or the former container would go on calling
    // Refresh. If it is the same container again, this keeps it to one subscription.
    if (m_Container) m_Container->onContainerChanged.RemoveAll(this);
    m_Container = pockets ? pockets->GetContainerWithName(m_ContainerName) : nullptr;
    if (!m_Container) return;
    m_Container->onContainerChanged.Add(this, &ContainerWeightUI::Refresh);
    Refresh();
}

// Needs m_Container to be set, which Follow checks before it subscribes or calls this.
void ContainerWeightUI::Refresh() {
    const float weight = m_Container->GetContainerWeight();
    const auto limit = static_cast<float>(m_Container->MaxWeight());
    // Two decimals give the pattern "0.00"; zero or fewer give "0".
    const std::string pattern = m_Decimals > 0 ? "0." + std::string(static_cast<std::size_t>(m_Decimals), '0') : "0";
    m_WeightText->SetText(engine::Phrase::Entry("Camp/weight", {{"weight", engine::FormatNumber(weight, pattern)},
                                                                {"limit", engine::FormatNumber(limit, "0")}}));
    // 15 of 60 fills a quarter of the bar, and anything over the limit stays at full. A limit of 0
    // would divide by zero, so the bar is then empty.
    m_WeightBar.SetFillAmount(limit > 0 ? std::min(weight / limit, 1.0f) : 0);
}

}  // namespace survival
