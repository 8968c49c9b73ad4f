#pragma once

#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "player/PlayerUIBehaviour.h"

namespace player {

/// Base of screens that show a number of equal slots, of which one can be chosen. Slot is a component that its template
/// carries, with the operations Select and Deselect.
template <class Slot>
class ContainerUI : public PlayerUIBehaviour {
public:
    using Slots = std::vector<engine::Ref<Slot>>;

    const Slots& SlotInterfaces() const { return m_SlotInterfaces; }

    bool GenerateSlots() { return GenerateSlots(m_DefaultSlotCount); }
    /// In place of those that are there. False without a template.
    virtual bool GenerateSlots(int count) {
        if (!m_SlotTemplate) {
            engine::LogError("No slot template is provided, can't generate any slots.");
            return false;
        }
        if (!m_SlotsParent) engine::LogWarning("The slots parent is not assigned. Will parent them under this object.");
        engine::Transform& parent = m_SlotsParent ? *m_SlotsParent : GetTransform();
        for (engine::SceneObject* child : parent.Object().ChildObjects())
            if (child->GetComponent<Slot>()) engine::World::Get().DestroyNow(child);
        m_SlotInterfaces.clear();
        for (int i = 0; i < count; ++i)
            m_SlotInterfaces.push_back(engine::Instantiate(*m_SlotTemplate, &parent).template GetComponent<Slot>());
        return true;
    }

    void Select(Slot* slot) {
        if (slot == m_Selected) return;
        DeselectAll();
        m_Selected = slot;
        if (slot) slot->Select();
    }
    void Select(int index) { Select(m_SlotInterfaces.at(static_cast<std::size_t>(index)).Get()); }
    void DeselectAll() {
        if (m_Selected) m_Selected->Deselect();
        m_Selected = nullptr;
    }

protected:
    engine::Ref<engine::Template> m_SlotTemplate;
    engine::Ref<engine::Transform> m_SlotsParent;
    int m_DefaultSlotCount = 1;
    Slots m_SlotInterfaces;
    engine::Ref<Slot> m_Selected;

    BOOST_DESCRIBE_CLASS(ContainerUI, (PlayerUIBehaviour), (), (m_SlotTemplate, m_SlotsParent, m_DefaultSlotCount), ())
};

}  // namespace player
