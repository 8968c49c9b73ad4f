/*
 * Switches a firearm between configurations by an index kept in a property of its item, so the
 * choice stays with the item. Equipping applies that index and starts listening to the property
 * and the swap input; holstering stops both. Swap only writes the next index, and the property's
 * onChanged brings it to AttachConfiguration.
 */
#include "survival/firearms/FirearmIndexBasedAttachmentsHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace survival {

using engine::Phrase;
using engine::Time;

REGISTER_COMPONENT(FirearmIndexBasedAttachmentsHandler)

void FirearmIndexBasedAttachmentsHandler::WhenCreated() {
    auto& firearm = Need<Firearm>();
    firearm.onEquippingStarted.Add(this, &FirearmIndexBasedAttachmentsHandler::TakeUp);
    firearm.onHolsteringStarted.Add(this, &FirearmIndexBasedAttachmentsHandler::LetGo);
}

Phrase FirearmIndexBasedAttachmentsHandler::CurrentModeName() const {
    return m_Configurations.empty() ? Phrase() : Phrase(m_Configurations[m_SelectedIndex].m_AttachmentName);
}

void FirearmIndexBasedAttachmentsHandler::TakeUp() {
    // Equipping twice without a holster between would otherwise leave two sets of listeners.
    LetGo();
    const std::shared_ptr<Item>& item = Need<Firearm>().AttachedItem();
    ItemProperty* index = item ? item->GetProperty(m_AttachmentIndexProperty) : nullptr;
    if (!index) return;
    // Kept so that LetGo finds the very property listened to, whatever the firearm holds by then.
    m_AttachedItem = item;
    // Applied by hand, as onChanged tells only of later changes.
    AttachConfiguration(index->Integer());
    index->onChanged.Add(this, [this](ItemProperty* changed) { AttachConfiguration(changed->Integer()); });
    if (m_SwapInput) m_SwapInput->started.Add(this, &FirearmIndexBasedAttachmentsHandler::Swap);
}

void FirearmIndexBasedAttachmentsHandler::LetGo() {
    if (!m_AttachedItem) return;
    m_AttachedItem->GetProperty(m_AttachmentIndexProperty)->onChanged.RemoveAll(this);
    if (m_SwapInput) m_SwapInput->started.RemoveAll(this);
    m_AttachedItem = nullptr;
}

void FirearmIndexBasedAttachmentsHandler::Swap() {
    const int count = static_cast<int>(m_Configurations.size());
    if (count < 2 || !Time::Reached(m_NextTimeCanSwap)) return;
    m_NextTimeCanSwap = Time::now + m_SwapCooldown;
    // With three configurations it goes 0, 1, 2 and back to 0. m_AttachedItem is set here, because
    // the input is listened to only between TakeUp and LetGo.
    m_AttachedItem->GetProperty(m_AttachmentIndexProperty)->SetInteger((m_SelectedIndex + 1) % count);
    auto& firearm = Need<Firearm>();
    firearm.Play(m_AttachmentSwapSound);
    firearm.Announce("On Switch Attachment");
    // Raised after the index is written, since listeners ask for CurrentModeName at once.
    onModeChanged.Raise();
}

/// An index that there isn't is the last.
void FirearmIndexBasedAttachmentsHandler::AttachConfiguration(int index) {
    const int last = static_cast<int>(m_Configurations.size()) - 1;
    if (last < 0) return;
    // With three configurations both 5 and -1 give 2.
    m_SelectedIndex = index < 0 || index > last ? last : index;
    // Nothing is detached here: a part that takes a slot makes the slot detach the one before it.
    if (const auto& part = m_Configurations[m_SelectedIndex].m_Attachment) part->Attach();
}

}  // namespace survival
