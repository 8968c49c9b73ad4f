#pragma once

#include "survival/firearms/Firearm.h"

namespace survival {

/// Puts on a firearm what its item carries: a telescope, a drum. For each place there is a property of the item, and
/// for whatever fits there the part that it is on the firearm. It sits beside the Firearm.
class FirearmItemBasedAttachmentsHandler : public engine::Component {
protected:
    void WhenCreated() override;
    void WhenDestroyed() override { LetGo(); }

private:
    struct AttachmentItemConfiguration {
        ItemReference m_Item = ItemDatabase::NullItem.m_Id;  // left out: nothing is there
        engine::Ref<FirearmAttachmentBehaviour> m_Attachment;
        BOOST_DESCRIBE_CLASS(AttachmentItemConfiguration, (), (m_Item, m_Attachment), (), ())
    };
    struct AttachmentItemConfigurations {
        ItemPropertyReference m_AttachmentTypeProperty = 0;
        std::vector<AttachmentItemConfiguration> m_Configurations;
        BOOST_DESCRIBE_CLASS(AttachmentItemConfigurations, (), (m_AttachmentTypeProperty, m_Configurations), (), ())
    };
    void TakeUp();
    void LetGo();
    void Attach(const ItemProperty& place) const;

    std::vector<AttachmentItemConfigurations> m_Configurations;
    std::vector<world::StandardSound> m_AttachmentSwapSound;

    std::shared_ptr<Item> m_AttachedItem;  // while it is in the hands

    BOOST_DESCRIBE_CLASS(FirearmItemBasedAttachmentsHandler, (engine::Component), (), (),
                         (m_Configurations, m_AttachmentSwapSound))
};

}  // namespace survival
