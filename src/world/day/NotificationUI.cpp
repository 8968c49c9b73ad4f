#include "world/day/NotificationUI.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/PanelMotion.h"
#include "world/day/WorldManager.h"

namespace world {

using core::EventManager;

REGISTER_COMPONENT(NotificationTemplateUI)
REGISTER_COMPONENT(NotificationUI)

void NotificationTemplateUI::EachFrame() {
    const float before = left;
    left -= engine::Time::realDelta;
    if (before <= 0 || left > 0) return;
    if (auto* motion = GetComponent<engine::PanelMotion>()) motion->Close();
    else Object().SetActive(false);
}

void NotificationUI::WhenCreated() {
    WorldManager::ShopIsClosing.AddWhileEnabled(this, &NotificationUI::CloseNotifications);
    EventManager::NewMailArrived.AddWhileEnabled(this, [] { engine::Sound::Play("ui/mail"); });
    for (auto* opens : {&EventManager::computerScreenEnter, &EventManager::CloseTopInfoUI})
        opens->AddWhileEnabled(this, &NotificationUI::CloseUI);
    for (auto* closes : {&EventManager::computerScreenExit, &EventManager::ActiveTopInfoUI})
        closes->AddWhileEnabled(this, &NotificationUI::ShowUI);
}

void NotificationUI::AddNewNotification(engine::Phrase text, std::string icon) {
    if (leftTopNotificationTemplates.empty()) return;
    NotificationTemplateUI& row = *leftTopNotificationTemplates[activeNotificationTemplateIndex];
    activeNotificationTemplateIndex = (activeNotificationTemplateIndex + 1) % leftTopNotificationTemplates.size();
    row.meesageText->SetText(std::move(text));
    if (!icon.empty()) row.messageIcon->SetPicture(std::move(icon));
    row.GetTransform().SetAsLastSibling();  // the newest one stands last
    row.Object().SetActive(false);          // it begins anew
    row.Object().SetActive(true);
    row.Begin();
}

void NotificationUI::CloseNotifications() {
    for (const auto& row : leftTopNotificationTemplates) row->Object().SetActive(false);
    activeNotificationTemplateIndex = 0;
}

}  // namespace world
