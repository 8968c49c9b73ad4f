/*
 * Keeps the parts on a firearm in step with the properties of the item in the hands. Equipping
 * goes through all the properties once and then listens for changes; holstering or destruction
 * ends the listening. Both ways end in the same lookup, from property to carried item to part.
 */
#include "survival/firearms/FirearmItemBasedAttachmentsHandler.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_COMPONENT(FirearmItemBasedAttachmentsHandler)

void FirearmItemBasedAttachmentsHandler::WhenCreated() {
    auto& firearm = Need<Firearm>();
    firearm.onEquippingStarted.Add(this, &FirearmItemBasedAttachmentsHandler::TakeUp);
    firearm.onHolsteringStarted.Add(this, &FirearmItemBasedAttachmentsHandler::LetGo);
}

void FirearmItemBasedAttachmentsHandler::TakeUp() {
    // Ends an earlier subscription first, so that two equips in a row don't leave two listeners
    // that each play the swap sound.
    LetGo();
    m_AttachedItem = Need<Firearm>().AttachedItem();
    if (!m_AttachedItem) return;
    for (const ItemProperty& property : m_AttachedItem->Properties()) Attach(property);
    m_AttachedItem->onPropertyChanged.Add(this, [this](ItemProperty* changed) {
        if (changed->PropertyType() != ItemPropertyType::Attachment) return;
        Attach(*changed);
        auto& firearm = Need<Firearm>();
        firearm.Play(m_AttachmentSwapSound);
        firearm.Announce("On Switch Attachment");
    });
}

void FirearmItemBasedAttachmentsHandler::LetGo() {
    if (m_AttachedItem) m_AttachedItem->onPropertyChanged.RemoveAll(this);
    m_AttachedItem = nullptr;
}

void FirearmItemBasedAttachmentsHandler::Attach(const ItemProperty& place) const {
    for (const AttachmentItemConfigurations& kind : m_Configurations) {
        if (kind.m_AttachmentTypeProperty != place.PropertyId()) continue;
        // The first match ends the whole search. An emptied place finds the entry whose item was
        // left out.
        for (const AttachmentItemConfiguration& one : kind.m_Configurations)
            if (one.m_Item == place.ItemId()) return one.m_Attachment->Attach();
    }
}

}  // namespace survival
