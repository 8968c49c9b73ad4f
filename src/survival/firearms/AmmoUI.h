#pragma once

#include "engine/ui/ui.h"
#include "player/PlayerUIBehaviour.h"
#include "survival/firearms/FirearmIndexBasedAttachmentsHandler.h"

namespace survival {

class FirearmAmmoBehaviour;
class FirearmChargingTrigger;
class FirearmReloaderBehaviour;

/// What the firearm in the player's hands holds, and what there is for it in the pockets.
class AmmoUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void OnInterfaceUpdate() override;

private:
    void Follow(Firearm* next);
    void TakeReloader(FirearmReloaderBehaviour* next);
    void TakeAmmo(FirearmAmmoBehaviour* next);
    void ShowMagazine(int before, int count);
    void ShowStorage(int count);

    engine::Ref<engine::PanelMotion> m_Panel;
    engine::Ref<engine::Label> m_MagazineText, m_InventoryText;
    engine::Ref<engine::UiImage> m_Icon;

    engine::Ref<Firearm> m_Firearm;
    engine::Ref<FirearmReloaderBehaviour> m_Reloader;
    engine::Ref<FirearmAmmoBehaviour> m_Ammo;

    BOOST_DESCRIBE_CLASS(AmmoUI, (player::PlayerUIBehaviour), (), (),
                         (m_Panel, m_MagazineText, m_InventoryText, m_Icon))
};

/// In which way it shoots, when there are several.
class FiremodesUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    void Follow(FirearmIndexBasedAttachmentsHandler* next);
    void ShowMode();

    engine::Ref<engine::Label> m_FiremodeNameText;

    engine::Ref<FirearmIndexBasedAttachmentsHandler> m_IndexAttachments;

    BOOST_DESCRIBE_CLASS(FiremodesUI, (player::PlayerUIBehaviour), (), (), (m_FiremodeNameText))
};

/// How far the bow in the player's hands is drawn.
class ChargeUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

protected:
    void EachStep() override;

private:
    engine::Ref<engine::Group> m_CanvasGroup;
    engine::Ref<engine::ProgressRing> m_ChargeFillImage;
    std::vector<engine::ThemeColor> m_FillColors;  // evenly spread; the last when it can't be drawn further

    engine::Ref<Firearm> m_Firearm;

    BOOST_DESCRIBE_CLASS(ChargeUI, (player::PlayerUIBehaviour), (), (),
                         (m_CanvasGroup, m_ChargeFillImage, m_FillColors))
};

}  // namespace survival
