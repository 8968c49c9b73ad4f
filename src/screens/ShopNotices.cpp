#include "screens/ShopNotices.h"

#include "business/RentInvoicesManager.h"
#include "computer/orders/OnlineOrderController.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierPlayer.h"
#include "customers/staff/StockerBrain.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Surface.h"
#include "player/Player.h"
#include "shopfloor/delivery/TruckManager.h"
#include "world/day/WorldManager.h"

namespace screens {

using namespace engine;
using core::PlayerDatabase;
using core::ProductType;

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
    for (const auto& asset : all.baseProductsScriptableObjects->allProductsDataList) {
        const core::ProductData& product = asset->productData;
        const bool isSoldAlone = product.productType == ProductType::Default ||
                                 product.productType == ProductType::Misc ||
                                 product.productType == ProductType::RaceTrackBox;
        const core::ProductSaveData* saved = product.productSaveData();
        const bool isOpen = !saved || saved->isUnlocked;  // else the season pass brings it
        if (isSoldAlone && isOpen && product.unlockLevel == level) things.emplace_back(product.name);
    }
    for (const auto& asset : all.baseFurnituresScriptableObjects->allFurnitureDataList)
        if (const core::FurnitureData& furniture = asset->furnitureData;
            furniture.showInMarket && furniture.unlockLevel == level)
            things.emplace_back(furniture.name);
    return things;
}

/// With dots between them.
Phrase Joined(const std::vector<Phrase>& things) {
    Phrase all;
    for (const Phrase& thing : things) {
        const std::string name = "thing" + std::to_string(all.values.size());
        all.text += (all.values.empty() ? "{" : " \u00B7 {") + name + "}";
        all.values.emplace_back(name, thing);
    }
    return all;
}

// What a morning tells. Each gives nothing when there is nothing to tell.

Phrase BillsDueTonight() {
    const auto* bills = business::RentInvoicesManager::Instance();
    Money late;
    for (const business::PaymentsData& bill : bills->paymentsDataHolder.payments)
        late += bills->GetOverduePrice(bill.paymentType);
    return late > Money(0) ? Phrase::Entry("Notices/billsDue", {{"money", FormatMoney(late)}}) : Phrase();
}

Phrase PricesTooHigh() {
    std::vector<Phrase> things;
    for (const auto& asset : core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList)
        if (const core::ProductData& product = asset->productData;
            product.ShelfStock > 0 && product.productSaveData()->IsExpensivePrice())
            things.emplace_back(product.Name());
    return things.empty() ? Phrase() : Phrase::Entry("Notices/tooDear", {{"things", Joined(things)}});
}

Phrase OrdersWaiting() {
    const int count = computer::OnlineOrderController::Instance()->WaitingCount();
    return count > 0 ? Phrase::Counted("Counts/ordersWait", count) : Phrase();
}

constexpr struct {
    const char* icon;
    Phrase (*tell)();
} morningNews[] = {{"icon:bill", BillsDueTonight}, {"icon:tag", PricesTooHigh}, {"icon:box", OrdersWaiting}};

/// Nobody looks up from a box that is being opened, but from the till.
bool LooksUp() {
    const auto* player = player::Player::LocalPlayer();
    return !core::OpenScreens::Any() ||
           (player && core::OpenScreens::Topmost() == player->GetModule<customers::CashierPlayer>());
}

bool IsFree() { return !core::OpenScreens::Any(); }

}  // namespace

void ShopNotices::WhenCreated() {
    const auto tellOfMorning = [this] {
        const auto* clock = world::WorldManager::Instance();
        if (!clock || clock->dayStatus != world::WorldManager::DayStatus::WaitingForDayStart || clock->totalDays == 0)
            return;
        morning.Stop();
        morning = StartRoutine(TellOfMorning());
    };
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, tellOfMorning);
    tellOfMorning();  // these notices are made once a game is loaded, perhaps in the morning
    PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &ShopNotices::ShowLevel);
    shopfloor::TruckManager::OnCargoItemsSpawned.AddWhileEnabled(this, [this](bool atWarehouse) {
        notices->AddNewNotification(Phrase::Entry(atWarehouse ? "Notices/deliveryAtWarehouse" : "Notices/delivery"),
                                    "icon:truck");
    });
    const auto tellOf = [this](const char* entry, const char* icon) {
        return [this, entry, icon](const core::ProductData& product) {
            notices->AddNewNotification(Phrase::Entry(entry, {{"product", product.Name()}}), icon);
        };
    };
    customers::CustomerShop::SoldOut.AddWhileEnabled(this, tellOf("Notices/soldOut", "icon:cart"));
    customers::StoreWorkerBrain::WaitsForBoard.AddWhileEnabled(this, tellOf("Notices/noBoard", "icon:shelf"));
    customers::StorageWorkerBrain::FindsNoPlace.AddWhileEnabled(this, tellOf("Notices/noPlace", "icon:depot"));
}

/// At the till its screen and the tutorial's card stand at the left, and money is counted in the middle.
void ShopNotices::EachFrame() {
    const bool wasAtTill =
        std::exchange(isAtTill, core::OpenScreens::IsOpen(player::Player::Module<customers::CashierPlayer>()));
    const float edge = card->Position().y, room = card->Size().y + 10;
    const bool isCardLow = card->Object().IsActive() && edge > 0;
    // Over the darts in a blaster, and over the tutorial's card where that stands low.
    if (!isAtTill) messages->SetPosition({32, isCardLow ? edge + room : darts->Object().IsActive() ? 116.0f : 32.0f});
    if (!isAtTill && notices->GetComponentInChildren<world::NotificationTemplateUI>()) {
        // Above the messages, and below the tutorial's card where that stands high. It grows with its hint.
        auto& rows = notices->Need<Element>();
        float height = std::max(196.0f, messages->Position().y + messages->Size().y + 10);
        if (const Canvas* screen = rows.GetCanvas(); screen && card->Object().IsActive() && !isCardLow)
            height = std::min(height, screen->Size().y + edge - room - rows.Size().y);
        rows.SetPosition({32, height});
    }
    if (isAtTill == wasAtTill) return;
    const Anchor corner{{0, 0}, {0, 0}}, top{{0.5f, 1}, {0.5f, 1}};
    messages->SetAnchor(isAtTill ? top : corner);
    messages->SetPosition(isAtTill ? Vec2(0, -96) : Vec2(32, 32));
    // On the right in every language.
    const bool changesSide = Interface::RightToLeft();
    const Vec2 right(!changesSide, 1);
    notices->Need<Element>().SetAnchor(isAtTill ? Anchor{right, right} : corner);
    if (isAtTill) notices->Need<Element>().SetPosition({changesSide ? 32 : -32, -344});
}

void ShopNotices::ShowLevel() {
    const int level = PlayerDatabase::Instance()->level;
    levelText->SetText(Phrase::Entry("Notices/level", {{"level", std::to_string(level)}}));
    cheering.Stop();
    cheering = StartRoutine(Cheer());
    StartRoutine(TellOfNewGoods(level));
}

Routine ShopNotices::TellOfNewGoods(int level) {
    co_await Until(IsFree);
    const std::vector<Phrase> things = NewInTheShop(level);
    if (!things.empty())
        notices->AddNewNotification(Phrase::Entry("Notices/newInShop", {{"things", Joined(things)}}), "icon:star");
}

Routine ShopNotices::TellOfMorning() {
    for (const auto& news : morningNews) {
        constexpr float apart = 5;  // seconds: the first one has gone when there is no room for one more
        co_await RealSeconds{apart};
        co_await Until(IsFree);
        if (Phrase text = news.tell(); !text.IsEmpty()) notices->AddNewNotification(std::move(text), news.icon);
    }
}

Routine ShopNotices::Cheer() {
    co_await Until(LooksUp);
    banner->Open();
    Sound::Play("ui/level_up");
    ThrowConfetti();
    const auto isOver = [end = Time::realNow + 4] { return Time::realNow >= end || !LooksUp(); };
    co_await Until(isOver);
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
