#pragma once

#include "engine/object/SceneObject.h"

namespace screens {

/// What videos are worth today, beside the pause menu: experience on even days, dollars on odd ones, boxes always. Gone
/// where there are no videos.
class AdOfferUIManager : public engine::Component {
public:
    void UpdateUI();

protected:
    void WhenCreated() override;
    void WhenEnabled() override { UpdateUI(); }

private:
    engine::Ref<engine::SceneObject> xpAdsButton, dolarAdsButton;

    BOOST_DESCRIBE_CLASS(AdOfferUIManager, (engine::Component), (UpdateUI), (), (xpAdsButton, dolarAdsButton))
};

}  // namespace screens
