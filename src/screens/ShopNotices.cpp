#include "screens/ShopNotices.h"

#include "core/EventManager.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierPlayer.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "engine/ui/Group.h"
#include "engine/ui/Surface.h"
#include "player/Player.h"
#include "shopfloor/delivery/TruckManager.h"

namespace screens {

using namespace engine;
using core::PlayerDatabase;

REGISTER_COMPONENT(ShopNotices)

namespace {

/// What can be ordered from this level on, makers first.
std::vector<Phrase> NewInTheShop(int level) {
    const core::ContainerManager& all = *core::ContainerManager::Instance();
    std::vector<Phrase> things, packs;
    for (const auto& brands : {all.baseBrandsScriptableObjects, all.skillBrandsSciprtableObjects})
        for (const auto& asset : brands->allBrandsDataList) {
            const core::BrandsData& brand = asset->brandsData;
            if (brand.unlockLevel == level) things.emplace_back(brand.name);
            if (!brand.brandSaveData()->isUnlocked) continue;
            const auto& products = brand.productsOwnedBrand->productsOwnedBrandList;
            for (std::size_t i = 1; i < 2 * products.size(); ++i) {
                if (brand.childProductsUnlockLevels[i] != level) continue;
                const core::ProductData& product = products[i / 2]->productData;
                packs.emplace_back(std::to_string(product.GetPackCount(i % 2 == 1)) + "x " + product.Name());
            }
        }
    things.insert(things.end(), packs.begin(), packs.end());
    for (const auto& asset : all.baseFurnituresScriptableObjects->allFurnitureDataList)
        if (const core::FurnitureData& furniture = asset->furnitureData;
            furniture.showInMarket && furniture.unlockLevel == level)
            things.emplace_back(furniture.name);
    return things;
}

/// The first few, with dots between them.
Phrase Joined(const std::vector<Phrase>& things) {
    constexpr std::size_t most = 4;
    Phrase all;
    for (std::size_t i = 0; i < std::min(things.size(), most); ++i) {
        const std::string name = "thing" + std::to_string(i);
        all.text += (i > 0 ? " \u00B7 {" : "{") + name + "}";
        all.values.emplace_back(name, things[i]);
    }
    if (things.size() > most) all.text += " \u2026";
    return all;
}

bool IsFree() {
    const auto* player = player::Player::LocalPlayer();
    return !core::OpenScreens::Any() ||
           (player && core::OpenScreens::Topmost() == player->GetModule<customers::CashierPlayer>());
}

}  // namespace

void ShopNotices::WhenCreated() {
    core::EventManager::OnPlayerDatabaseLoad.AddWhileEnabled(this, &ShopNotices::Listen);
    shopfloor::TruckManager::OnCargoItemsSpawned.AddWhileEnabled(
        this, [this] { notices->AddNewNotification(Phrase::Entry("Notices/delivery"), "icon:truck"); });
}

void ShopNotices::WhenEnabled() { Listen(); }

/// A loaded game brings a record of its own.
void ShopNotices::Listen() {
    PlayerDatabase* record = PlayerDatabase::Instance();
    if (!record) return;
    record->OnLevelUp.RemoveAll(this);
    record->OnLevelUp.Add(this, &ShopNotices::ShowLevel);
}

void ShopNotices::ShowLevel() {
    const int level = PlayerDatabase::Instance()->level;
    const std::vector<Phrase> things = NewInTheShop(level);
    if (!things.empty())
        notices->AddNewNotification(Phrase::Entry("Notices/newInShop", {{"things", Joined(things)}}), "icon:star");
    levelText->SetText(Phrase::Entry("Notices/level", {{"level", std::to_string(level)}}));
    StopAllRoutines();
    StartRoutine(Cheer());
}

Routine ShopNotices::Cheer() {
    co_await Until(IsFree);  // nobody looks up from a box that is being opened
    banner->Open();
    Sound::Play("ui/level_up");
    ThrowConfetti();
    co_await RealSeconds{4};
    banner->Close();
}

void ShopNotices::ThrowConfetti() {
    if (Theme::calm) return;
    constexpr int count = 44;
    constexpr float seconds = 2.2f, fall = 620;  // canvas units after one second, squared
    constexpr const char* colors[] = {"sun", "tomato", "sky", "leaf", "grape", "rose"};
    for (int i = 0; i < count; ++i) {
        SceneObject& piece = Instantiate(*confetti, &*sky);
        piece.Need<Surface>().SetColor(Theme::GetColor(colors[i % 6]));
        // Spread like seeds of a sunflower: evenly, and in no order that one sees.
        const float turn = static_cast<float>(i) * 2.4f, force = 180 + 320 * std::sqrt(static_cast<float>(i) / count);
        const Vec2 push(std::cos(turn) * force, std::abs(std::sin(turn)) * force * 0.7f + 60);
        Tween::Count(piece, 0.0f, seconds, seconds,
                     [&piece, push, turn](float time) {
                         piece.Need<Element>().SetPosition(push * time - Vec2(0, fall / 2 * time * time));
                         piece.GetTransform().SetLocalRotation(AngleAxis((turn + time * 5) * 60, {0, 0, 1}));
                         piece.Need<Group>().SetAlpha(Clamp01((seconds - time) * 2));
                     })
            .SetEase(Ease::Linear)
            .InRealTime()
            .WhenDone(&piece, [&piece] { Destroy(&piece); });
    }
}

}  // namespace screens
