#pragma once

#include "engine/input/InputAction.h"
#include "engine/ui/Phrase.h"
#include "survival/firearms/Firearm.h"

namespace survival {

/// One button goes round through several parts of the same kind, such as ways to shoot. The item remembers which. It
/// sits beside the Firearm.
class FirearmIndexBasedAttachmentsHandler : public engine::Component {
public:
    engine::Event<> onModeChanged;

    engine::Phrase CurrentModeName() const;  // empty when there is nothing to choose from

protected:
    void WhenCreated() override;
    void WhenDestroyed() override { LetGo(); }

private:
    struct AttachmentIndexConfiguration {
        engine::TextEntry m_AttachmentName;
        engine::Ref<FirearmAttachmentBehaviour> m_Attachment;
        BOOST_DESCRIBE_CLASS(AttachmentIndexConfiguration, (), (m_AttachmentName, m_Attachment), (), ())
    };
    void TakeUp();
    void LetGo();
    void Swap();
    void AttachConfiguration(int index);

    ItemPropertyReference m_AttachmentIndexProperty = 0;  // an Integer
    std::vector<AttachmentIndexConfiguration> m_Configurations;
    engine::Ref<engine::InputAction> m_SwapInput;
    float m_SwapCooldown = 0.2f;  // seconds
    std::vector<world::StandardSound> m_AttachmentSwapSound;

    int m_SelectedIndex = 0;
    std::shared_ptr<Item> m_AttachedItem;  // while it is in the hands
    double m_NextTimeCanSwap = 0;

    BOOST_DESCRIBE_CLASS(FirearmIndexBasedAttachmentsHandler, (engine::Component), (), (),
                         (m_AttachmentIndexProperty, m_Configurations, m_SwapInput, m_SwapCooldown,
                          m_AttachmentSwapSound))
};

}  // namespace survival
