#include "customers/visit/BillboardController.h"

#include "core/record/PlayerDatabase.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

namespace customers {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(BillboardController)

void BillboardController::WhenCreated() {
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &BillboardController::OnNextDayStarted);
}

void BillboardController::WhenStarted() {
    Interactable::WhenStarted();
    const std::string price = FormatDollars(adPrice);
    priceText->SetText(price);
    durationText->SetText(Phrase::Counted("Billboard/days", adsTime_Day));
    SetInteractionText({"{rent}: " + price, {{"rent", Phrase::Entry("General2/ADS")}}});
}

void BillboardController::OnInteract(player::ICharacter& character) {
    if (needLevelForInteract && !IsLevelRequired()) return;
    Interactable::OnInteract(character);
    if (hasAds) return;
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(adPrice), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    adsEndDay = WorldManager::Instance()->totalDays + adsTime_Day;
    Sound::PlayAt("craft/turn", GetTransform().Position());
    SetAds(true);
}

void BillboardController::OnNextDayStarted() {
    if (!hasAds || WorldManager::Instance()->totalDays < adsEndDay) return;
    adsEndDay = 0;
    SetAds(false);
}

void BillboardController::LoadMembers(const SaveList& members) {
    members.Read(hasAds, adsEndDay);
    if (hasAds) SetAds(true);
}

void BillboardController::SetAds(bool on) {
    hasAds = on;
    SetInteractionEnabled(!hasAds);
    const auto* shop = shopfloor::LinnetController::Instance();
    if (shop && shop->customerShopSpawner) shop->customerShopSpawner->AdsCount += hasAds ? 1 : -1;

    // The banner runs on to its other half, and the words change with it.
    Material& banner = Need<Model>().OwnMaterial("billboard");
    Tweens::Stop(banner);
    Tween::Scroll(banner, {0, hasAds ? 0.5f : 0.0f}, 1).SetEase(Ease::OutBack);
    Group &gone = hasAds ? *offer : *campaign, &shown = hasAds ? *campaign : *offer;
    for (Group* words : {&gone, &shown}) {
        Tweens::Stop(*words);
        words->Object().SetActive(true);
    }
    Tween::Fade(gone, 0, 0.2f).WhenDone([&gone] { gone.Object().SetActive(false); });
    Tween::Fade(shown, 1, 0.2f).SetFrom(0).SetDelay(0.8f);
}

}  // namespace customers
