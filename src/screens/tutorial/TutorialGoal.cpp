#include "screens/tutorial/TutorialGoal.h"

#include "collection/PlayerCollectionsManager.h"
#include "computer/orders/OnlineOrderController.h"
#include "computer/shop/ItemShopCartUI.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/CashierManager.h"
#include "customers/checkout/CashierPlayer.h"
#include "customers/checkout/PosMachine.h"
#include "customers/visit/CustomerShop.h"
#include "engine/graphics/Camera.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Time.h"
#include "engine/ui/Interface.h"
#include "player/Player.h"
#include "race/table/RaceTableInteract.h"
#include "shopfloor/areas/PlaceableInteractExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/areas/SignControllerShelf.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/delivery/TruckManager.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "ui/TutorialHighlighter.h"

namespace screens {

using namespace engine;

namespace {

constexpr float wayHeight = 1.2f;  // metres above the feet, of what is looked for on the way

/// The one that is nearest to `here` among those that `fits` accepts.
template <class T, class Fits>
const Component* Nearest(const std::vector<Ref<T>>& all, Vec3 here, Fits fits) {
    const Component* best = nullptr;
    float nearest = 1e9f;
    for (const Ref<T>& one : all) {
        if (!one || !one->IsActiveAndEnabled() || !fits(*one)) continue;
        const float distance = glm::distance(one->GetTransform().Position(), here);
        if (distance < nearest) nearest = distance, best = one.Get();
    }
    return best;
}

/// What the truck brought, even if it was pushed away; before it comes, the place where it will unload.
const Component* Delivery(const shopfloor::LinnetController& shop) {
    const auto* bay = shopfloor::TruckItemSpawner::Instance();
    const auto* trucks = shopfloor::TruckManager::Instance();
    if (!bay || !trucks || !trucks->truckOrdersHolder.ordersList.empty()) return bay;
    return Nearest(shop.productBoxesList, bay->GetTransform().Position(),
                   [](const shopfloor::ProductBoxController&) { return true; });
}

/// The inside of the box in the arms; null when they hold none.
shopfloor::PlaceableInteractInfoBox* HeldBox() {
    const auto* arms = player::Player::Module<shopfloor::CarryController>();
    return arms && arms->currentCarryable && arms->CurrentCarryObjectType() == core::PlayerActionType::ProductBox
               ? arms->currentCarryable->GetComponentInChildren<shopfloor::PlaceableInteractInfoBox>(true)
               : nullptr;
}

/// What to click next for the customer who is being served.
const Component* NextAtTill(const customers::CashierController& till) {
    const customers::CustomerShop* customer = till.Served();
    if (!customer) return nullptr;
    if (!till.inCashierProductList.empty()) return till.inCashierProductList.front().Get();
    const customers::CashierManager& sale = *till.cashierManager;
    if (!sale.taken) return customer->GetComponentInChildren<customers::CustomerMoney>();
    return sale.IsExact() ? nullptr : sale.NextForSum();
}

const Component* FindTarget(TutorialTarget target) {
    const auto* shop = shopfloor::LinnetController::Instance();
    if (!shop) return nullptr;
    const Vec3 here = player::Player::LocalPlayer()->GetTransform().Position();
    const auto board = [&](auto fits) { return Nearest(shop->placeableInteractList, here, fits); };
    using Area = shopfloor::PlaceableInteractInfoBase;
    const auto isShelf = [](const Area& a) { return dynamic_cast<const shopfloor::PlaceableInteractInfoShelf*>(&a); };
    const auto holds = [&](const Area& a, core::ProductType type) {
        return isShelf(a) && a.placedProductsCount > 0 && a.productsInfoList.front() &&
               a.productsInfoList.front()->Data().productType == type;
    };
    const auto holdsBoxes = [&](const Area& a) { return holds(a, core::ProductType::CarSupriseBox); };
    switch (target) {
        case TutorialTarget::DeliveredBox:
            return Delivery(*shop);
        case TutorialTarget::EmptyBoard: {
            const auto* box = HeldBox();
            if (!box)
                return Nearest(shop->productBoxesList, here,
                               [](const shopfloor::ProductBoxController&) { return true; });
            const shopfloor::ProductsInfoBase* next = box->ProductToMove();
            return board([&](Area& a) {
                TextEntry reason;
                return isShelf(a) && a.placedProductsCount == 0 && (!next || a.Accepts(*next, reason));
            });
        }
        case TutorialTarget::FullBoard:
            return board(holdsBoxes);
        case TutorialTarget::PriceTag: {
            const auto* priced = board([&](const Area& a) { return holdsBoxes(a) && a.signController; });
            return priced ? static_cast<const Area*>(priced)->signController.Get() : nullptr;
        }
        case TutorialTarget::OpenSign:
            return World::Get().FindFirst<shopfloor::MarketOpenSign>();
        case TutorialTarget::Till:
            for (const Ref<customers::CashierController>& till : shop->cashierList)
                if (till && till->HasPlayer) return NextAtTill(*till);
            return Nearest(shop->cashierList, here, [](const customers::CashierController&) { return true; });
        case TutorialTarget::EmptyStand: {
            const auto* cars = collection::PlayerCollectionsManager::Instance();
            if (!cars || cars->GetAllCarCount() == 0) return nullptr;  // nothing to put there
            const auto* stand = board([](const Area& a) {
                return a.placedProductsCount == 0 && dynamic_cast<const shopfloor::PlaceableInteractInfoExhibit*>(&a);
            });
            return stand ? stand->GetComponentInChildren<shopfloor::PlaceableInteractExhibit>() : nullptr;
        }
        case TutorialTarget::SkillCards:
            return board([&](const Area& a) { return holds(a, core::ProductType::SkillSupriseBox); });
        case TutorialTarget::RaceTable:
            return World::Get().FindFirst<race::RaceTableInteract>();
        case TutorialTarget::None:
            break;
    }
    return nullptr;
}

/// In metres, from where its object is to where the arrow points.
float HeightOf(const Component& thing) {
    if (dynamic_cast<const customers::CashierController*>(&thing)) return 1.3f;
    return dynamic_cast<const shopfloor::ProductBoxController*>(&thing) ? 0.45f : 0.15f;
}

/// Beside the control, on the side that it wishes or on the first one that has room.
TutorialGoal Beside(const ui::TutorialHighlighter& control) {
    constexpr float room = 100;  // pixels at a height of 720
    const Element& element = *control.GetComponent<Element>();
    const Vec2 screen(Camera::Main()->GetView().size), size = element.Size();
    const Vec2 a = element.ToScreen(Vec2(0)), b = element.ToScreen(size), low = glm::min(a, b), high = glm::max(a, b);
    const Vec2 middle = (low + high) * 0.5f;
    // As ArrowRotation counts them: each beside its opposite.
    TutorialGoal sides[] = {{{low.x, middle.y}, {1, 0}},
                            {{high.x, middle.y}, {-1, 0}},
                            {{middle.x, high.y}, {0, -1}},
                            {{middle.x, low.y}, {0, 1}}};
    if (control.dimsRest)
        for (TutorialGoal& side : sides) side.litLow = low, side.litHigh = high;
    int wished = static_cast<int>(control.arrowRotation);
    if (wished < 2 && element.IsMirrored()) wished ^= 1;  // what stands beside it changed sides as well
    for (const int side : {wished, wished ^ 1, wished ^ 2, wished ^ 3}) {
        const Vec2 arrow = sides[side].point - sides[side].way * (room * screen.y / 720);
        if (arrow.x > 0 && arrow.y > 0 && arrow.x < screen.x && arrow.y < screen.y) return sides[side];
    }
    return sides[wished];
}

/// Where the arrow hangs on the way. Before a door that is shut the way ends right here: then on the door. What is
/// further off is marked on the ground, where it can't be taken for a mark on the wall behind.
Vec3 MarkOnWay(Vec3 place, Vec3 eye) {
    constexpr float least = 1.2f, ground = 0.2f;  // metres
    const Vec3 way = (place - eye) * Vec3(1, 0, 1);
    const float distance = glm::length(way);
    if (distance > 0.01f && distance < least) return place + way * (least / distance - 1);
    return place - up * std::clamp((distance - 2) * 0.4f, 0.0f, wayHeight - ground);
}

}  // namespace

bool TutorialPathfinder::HasTarget(const TutorialData& step) {
    return step.target == TutorialTarget::None || (player::Player::LocalPlayer() && FindTarget(step.target));
}

std::optional<TutorialGoal> TutorialPathfinder::Find(const TutorialData& step) {
    const auto* player = player::Player::LocalPlayer();
    const Camera* eye = Camera::Main();
    if (!player || !eye) return std::nullopt;
    const auto* orders = computer::OnlineOrderController::Instance();
    for (auto control = step.guide.rbegin(); control != step.guide.rend(); ++control) {
        // Who has taken an order could only cancel it there, and who has cancelled all finds nothing.
        const bool hasOrders = orders && !orders->ActiveOrder() && orders->WaitingCount() > 0;
        if (*control == ui::HightLighterType::OpenOrders && !hasOrders) continue;
        const ui::TutorialHighlighter* shown = ui::TutorialHighlighter::Find(*control);
        if (!shown) continue;
        // A cart that costs too much has to be emptied first.
        const auto* cart = shown->GetComponentInParent<computer::ItemShopCartUI>();
        if (*control == ui::HightLighterType::OrderProducts && cart && !cart->CanPay()) return std::nullopt;
        // Who has opened the day's boxes would be refused; skill cards have no such limit.
        if (*control == ui::HightLighterType::OpenSupriseBox && step.target != TutorialTarget::SkillCards &&
            core::PlayerDatabase::Instance()->GetOpenableBoxCount() == 0)
            return std::nullopt;
        return Beside(*shown);
    }
    const bool atTill = core::OpenScreens::Topmost() == player->GetModule<customers::CashierPlayer>();
    if (core::OpenScreens::Any() && !(atTill && step.target == TutorialTarget::Till)) return std::nullopt;
    const Component* thing = FindTarget(step.target);
    if (!thing) return std::nullopt;
    const Vec3 place = thing->GetTransform().Position() + up * (atTill ? 0.06f : HeightOf(*thing));
    const Vec3 goal = atTill ? place : Towards(place);

    const Vec3 seen = eye->WorldToScreen(goal);
    const Vec2 screen(eye->GetView().size);
    const float pixel = screen.y / 720;
    if (dynamic_cast<const customers::PosMachine*>(thing))  // beside its keys
        return TutorialGoal{Vec2(seen) - Vec2(140 * pixel, 0), {1, 0}};
    // Below the top bar and within the edges; what lies behind is at the side to turn to.
    const Vec2 low = Vec2(90, 90) * pixel, high = screen - Vec2(90, 150) * pixel;
    if (seen.z < 0) {
        const bool isRight = eye->GetTransform().PointToLocal(goal).x > 0;
        return TutorialGoal{{isRight ? screen.x - 20 * pixel : 20 * pixel, screen.y / 2}, {isRight ? 1 : -1, 0}};
    }
    Vec2 inside = glm::clamp(Vec2(seen), low, high);
    const float fromSide = Interface::RightToLeft() ? inside.x : screen.x - inside.x;
    if (fromSide < 200 * pixel) inside.y = std::min(inside.y, screen.y - 270 * pixel);  // below the little map
    const bool offScreen = glm::distance(inside, Vec2(seen)) > 1;
    if (inside.x != seen.x) inside.y = std::max(inside.y, 340 * pixel);  // above the key prompts
    return TutorialGoal{inside, offScreen ? glm::normalize(Vec2(seen) - inside) : Vec2(0, -1)};
}

Vec3 TutorialPathfinder::Towards(Vec3 goal) {
    constexpr float pause = 0.2f;                  // seconds
    constexpr float stride = 0.3f, nearby = 1.5f;  // metres
    if (Time::realNow < nextLook && glm::distance(goal, sought) < 0.1f) return reached;
    nextLook = Time::realNow + pause;
    sought = reached = goal;

    const LayerMask walls = LayerMask::Of({"Wall", "Glass", "Town", "Building"});
    const Vec3 eye = Camera::Main()->GetTransform().Position();
    const Vec3 feet = player::Player::LocalPlayer()->GetTransform().Position();
    const auto isSeen = [&](Vec3 place) {
        const Vec3 way = place - eye;
        const float distance = glm::length(way);
        if (distance < 0.1f) return true;
        const auto hits = Physics::RaycastAll({eye, way / distance}, distance - 0.1f, walls, Triggers::Without);
        return std::ranges::all_of(hits, [](const RayHit& hit) {
            const auto* thing = hit.collider->GetComponent<player::Interactable>();
            return thing && thing->givesWay;
        });
    };
    if (isSeen(goal)) return reached;
    const auto end = Navigation::NearestPoint({goal.x, feet.y, goal.z}, nearby);
    NavPath path;
    if (!end || !Navigation::FindPath(feet, *end, path)) return reached;
    for (std::size_t i = 1; i < path.corners.size(); ++i) {
        const Vec3 from = path.corners[i - 1], way = path.corners[i] - from;
        const float length = glm::length(way);
        for (float done = stride; done < length + stride; done += stride) {
            const Vec3 place = from + way * std::min(done / length, 1.0f) + up * wayHeight;
            const bool isFirst = reached == goal;
            if (isSeen(place) || isFirst) reached = place;
            else return reached = MarkOnWay(reached, eye);
        }
    }
    return reached = MarkOnWay(reached, eye);
}

}  // namespace screens
