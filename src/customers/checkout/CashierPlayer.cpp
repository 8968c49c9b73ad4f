#include "customers/checkout/CashierPlayer.h"

#include "core/input/OpenScreens.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/CashierManager.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/storage/KeyValues.h"
#include "engine/time/Time.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Theme.h"
#include "player/KeyboardUI.h"
#include "player/OutlinableFerrow.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/MobileInputListener.h"
#include "ui/TutorialGuide.h"

#include <algorithm>

namespace customers {

using namespace engine;
using player::KeyboardUI;
using shopfloor::ProductsInfoBase;

REGISTER_COMPONENT(CashierPlayer)

namespace {
constexpr float clickPause = 0.1f;  // seconds
constexpr float reach = 5;          // metres

/// In every language: the drawer leaves no room for them and the tutorial's card on the same side.
void KeepPromptsRight(bool on) {
    if (!KeyboardUI::Instance()) return;
    const bool changesSide = on && Interface::RightToLeft();
    auto& column = KeyboardUI::Instance()->Need<Element>();
    const Vec2 corner(!changesSide, 0);
    column.SetAnchor({corner, corner});
    column.SetPosition({changesSide ? 32 : -32, 32});
}
}  // namespace

// Sitting down and leaving

void CashierPlayer::PlayerEnteredCashier(CashierController& till) {
    cashierBase = &till;
    lastButtonDownTime = Time::now + clickPause;
    core::OpenScreens::Open(this, {.mode = core::PlayerActionType::ManageCashRegister,
                                   .freeze = true,
                                   .hud = core::Hud::TopBar,
                                   .camera = till.cashierCam,
                                   .back = [this] { PlayerExitOnCashier(); }});
    KeyboardUI::Show("cashierBackButton");
    KeepPromptsRight(true);
}

void CashierPlayer::PlayerExitOnCashier() {
    if (!cashierBase) return;
    PointAt(nullptr);
    std::exchange(cashierBase, nullptr)->PlayerExitOnCashier();
    core::OpenScreens::Close(this);
    KeyboardUI::Hide("cashierBackButton");
    KeepPromptsRight(false);
    ShowPrompts();
}

void CashierPlayer::WhenCreated() {
    ui::MobileInputListener::OnButtonPress.AddWhileEnabled(this, [this](ui::MobileInputTypes button) {
        if (button == ui::MobileInputTypes::CashierSpace) PosCheckOut();
        if (button == ui::MobileInputTypes::CashierBack) PlayerExitOnCashier();
    });
}

void CashierPlayer::WhenDisabled() { PlayerExitOnCashier(); }

void CashierPlayer::EachFrame() {
    if (!cashierBase) return;
    const bool covered = core::OpenScreens::Topmost() != this;  // by the tablet, say
    PointAt(covered ? nullptr : Aim());
    if (pointedAt && scanInput->WasStarted() && Time::Reached(lastButtonDownTime)) {
        lastButtonDownTime = Time::now + clickPause;
        Click(*pointedAt);
    }
    if (completeInput->WasStarted() && !covered) PosCheckOut();
    ShowPrompts();
}

// Pointing

/// What a click would do something with: goods to be scanned, the customer's cash or card, a tray, or money on the mat.
Component* CashierPlayer::Aim() const {
    const Camera* eye = Camera::Main();
    if (!eye || Interface::HasPointer()) return nullptr;
    // In a long frame the hand is elsewhere already.
    const Ray ray =
        eye->ScreenRay(Input::WentDown(Key::Mouse0) ? Input::PointerWhenDown(Key::Mouse0) : Input::PointerPosition());
    auto hit = Physics::Raycast(ray, reach, cashierRayMask, Triggers::Without);
    // Small things are hit from beside them, too.
    if (!hit) hit = Physics::SphereCast(ray, 0.04f, reach, cashierRayMask, Triggers::Without);
    if (!hit) return nullptr;
    if (auto* tray = hit->collider->GetComponent<CashierBox>()) return tray;
    if (auto* piece = hit->collider->GetComponent<CashierMoney>()) return piece;
    if (auto* money = hit->collider->GetComponent<CustomerMoney>())
        return money->GetComponentInParent<CustomerShop>() == cashierBase->Served() ? money : nullptr;
    auto* product = hit->collider->GetComponentInParent<ProductsInfoBase>();
    const auto& belt = cashierBase->inCashierProductList;
    return std::ranges::find(belt, Ref(product)) != belt.end() ? product : nullptr;
}

void CashierPlayer::PointAt(Component* thing) {
    if (thing == pointedAt) return;
    if (pointedAt) Highlight(*pointedAt, false);
    pointedAt = thing;
    if (thing) Highlight(*thing, true);
}

void CashierPlayer::Highlight(Component& thing, bool on) const {
    auto* line = thing.GetComponent<player::OutlinableFerrow>();
    if (!line) return;
    const bool isProduct = dynamic_cast<ProductsInfoBase*>(&thing);
    if (isProduct) line->SetColorOutline(on ? Color(1, 1, 1, 1) : Color(0, 1, 0, 1));
    else on ? line->ActiveOutline() : line->DisableOutline();
    if (auto* tray = dynamic_cast<CashierBox*>(&thing))
        tray->infoText->SetColor(Theme::GetColor(on ? "meaning.night.gain" : "cream"));
}

void CashierPlayer::Click(Component& thing) {
    CashierController& till = *cashierBase;
    if (auto* tray = dynamic_cast<CashierBox*>(&thing)) {
        tray->SpawnMoney();
        return ExplainTakingBack();
    }
    if (auto* piece = dynamic_cast<CashierMoney*>(&thing)) return piece->ConnectedCashierBox->TakeMoneyClick();
    if (auto* money = dynamic_cast<CustomerMoney*>(&thing)) {
        CustomerShop& customer = *till.Served();
        customer.OpenClose(false);
        till.cashierManager->Take(money->moneyType, customer.customerCart.GetTotalPrice());
    } else if (auto* product = dynamic_cast<ProductsInfoBase*>(&thing)) {
        Sound::Play("till/scan");
        pointedAt = nullptr;
        till.MoveProductToShoppingBagPoint(*product);
    }
}

/// Once for each player, when it is of use.
void CashierPlayer::ExplainTakingBack() const {
    constexpr const char* told = "toldToTakeMoneyBack";
    const CashierManager& money = *cashierBase->cashierManager;
    if (money.moneyAmount <= money.due || KeyValues::GetInt(told)) return;
    KeyValues::SetInt(told, 1);
    ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Till", "takeBack"), false,
                                               ui::MessageDisplayerColorType::Orange, false);
}

// Completing

void CashierPlayer::PosCheckOut() {
    if (!cashierBase || !cashierBase->IsAllScanned()) return;
    const CashierManager& money = *cashierBase->cashierManager;
    if (!money.taken) return;
    if (money.IsAccepted()) {
        if (money.taken == CustomerMoneyType::CreditCard) Sound::Play("till/accepted");
        cashierBase->TakeMoneyFromCustomer();
        Sound::Play("till/sale");
        ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::ProductBarcodeScanned);
        return;
    }
    const bool cash = money.taken == CustomerMoneyType::Cash;
    const char* why = !cash ? "wrongSum" : money.moneyAmount < money.due ? "tooLittle" : "tooMuch";
    ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Till", why), false, ui::MessageDisplayerColorType::Red,
                                               false);
    Sound::Play("till/refused");
}

/// Says what a click does now, and when the sale can be completed.
void CashierPlayer::ShowPrompts() {
    const auto next = [this] {
        const CustomerShop* customer = cashierBase ? cashierBase->Served() : nullptr;
        if (!customer) return "";
        if (!cashierBase->IsAllScanned()) return "Till/scan";
        const auto& taken = cashierBase->cashierManager->taken;
        if (!taken) return customer->giveCreditCard ? "Till/takeCard" : "Till/takeCash";
        return taken == CustomerMoneyType::Cash ? "Till/giveChange" : "Till/typeSum";
    };
    const std::string prompt = next();
    const bool ready = cashierBase && cashierBase->cashierManager->IsExact();
    if (prompt == shownPrompt && ready == shownReady) return;
    shownPrompt = prompt;
    shownReady = ready;
    KeyboardUI::Show("cashierScanButton", !prompt.empty(), prompt.empty() ? Phrase() : Phrase::Entry(prompt));
    KeyboardUI::Show("cashierSpaceButton", ready);
}

}  // namespace customers
