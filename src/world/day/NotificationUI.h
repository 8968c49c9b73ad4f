#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "ui/PanelUI.h"

namespace world {

/// One row of the notifications: a picture and a line. It goes by itself, once it was in sight for long enough.
class NotificationTemplateUI : public engine::Component {
public:
    engine::Ref<engine::Label> meesageText;
    engine::Ref<engine::UiImage> messageIcon;

    void Begin() { left = m_Seconds; }

protected:
    void EachFrame() override;

private:
    float m_Seconds = 14, left = 0;

    BOOST_DESCRIBE_CLASS(NotificationTemplateUI, (engine::Component), (meesageText, messageIcon), (), (m_Seconds))
};

/// What the player should know, at the side of the play view. It makes room for the shop computer and
/// whenever the top bar does.
class NotificationUI : public engine::Component {
public:
    /// With all rows taken, the oldest one is used again. An empty icon keeps the row's own.
    void AddNewNotification(engine::Phrase text, std::string icon);
    void CloseNotifications();
    void ShowUI() { panelUI->Open(); }
    void CloseUI() { panelUI->Close(); }

protected:
    void WhenCreated() override;

private:
    engine::Ref<ui::PanelUI> panelUI;
    std::vector<engine::Ref<NotificationTemplateUI>> leftTopNotificationTemplates;
    std::size_t activeNotificationTemplateIndex = 0;  // of the row that is used next

    BOOST_DESCRIBE_CLASS(NotificationUI, (engine::Component), (AddNewNotification, CloseNotifications, ShowUI, CloseUI),
                         (), (panelUI, leftTopNotificationTemplates))
};

}  // namespace world
