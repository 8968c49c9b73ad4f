#include "markets/BlackMarketManager.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "engine/ui/Theme.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"
#include "world/town/NavigationMap.h"

namespace markets {

using namespace engine;
using world::Days;
using world::WorldManager;

REGISTER_COMPONENT(BlackMarketManager)

void BlackMarketManager::WhenCreated() {
    WorldManager::BlackMarketOpenAction.AddWhileEnabled(this, &BlackMarketManager::OpenMarket);
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &BlackMarketManager::SetMarket);
}

void BlackMarketManager::EachFrame() {
    const WorldManager* clock = WorldManager::Instance();
    if (marketOpen || !clock || clock->M_Time.Hour != clock->M_Time.dayBlackMarketHour) return;
    if (clock->currentDay() != Days::Sali && clock->currentDay() != Days::Cuma) return;
    marketOpen = true;
    WorldManager::BlackMarketOpenAction.Raise();
}

Routine BlackMarketManager::Visit() {
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Markets", "traderComes"),
                                             Theme::GetColor("meaning.night.gain"), true);
    Sound::Play("shop/announce");
    ShowSigns(true);
    const Ref<world::NavigationMap> map = World::Get().FindFirst<world::NavigationMap>(true);
    if (map) map->Announce(*this, forwardPathPoints.back(), Phrase::Entry("General/MapMothCorner"));
    blackMarketNPC->StartPush();
    co_await Roll(forwardPathPoints);
    blackMarketNPC->StopPush();
    blackMarketNPC->FillMarketPackage();
    constexpr float lastCall = 10;  // seconds, as he says, for what is in the player's hands
    co_await Seconds{countdownTime - lastCall};
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("Markets", "traderLeaves"),
                                             Theme::GetColor("meaning.night.gain"), true);
    co_await Seconds{lastCall};
    if (map) map->EndAnnouncement(*this);
    blackMarketNPC->StartPush();
    co_await Roll(returnPathPoints);
    ShowSigns(false);
}

Tween BlackMarketManager::Roll(const std::vector<Vec3>& points) {
    Transform& cart = blackMarketNPC->GetTransform();
    cart.SetPosition(points.at(0));
    return Tween::Follow(cart, {points.begin() + 1, points.end()}, moveDuration, Tween::Way::Smooth, 0.01f)
        .SetEase(Ease::Linear);
}

void BlackMarketManager::ShowSigns(bool on) {
    for (const auto& sign : signs) sign->SetActive(on);
}

}  // namespace markets
