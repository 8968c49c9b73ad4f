#include "customers/checkout/CashierManager.h"

#include "core/input/OpenScreens.h"
#include "customers/checkout/PosMachine.h"
#include "customers/checkout/tillSums.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CashierManager)

namespace {

Tween Slide(Transform& drawer, float to) {
    return Tween::MoveLocal(drawer, Axis::X, to, 0.75f).SetEase(Ease::OutCubic);
}

}  // namespace

void CashierManager::Take(CustomerMoneyType type, double total) {
    taken = type;
    if (type == CustomerMoneyType::CreditCard) {
        Sound::Play("casino/card");
        due = till::RoundToCents(total);
        posManager->MovePosPosition(due);
        return;
    }
    const int offered = till::Offer(total, Random::Int(0, 4));
    due = till::ChangeDue(offered, total);
    CashierOpen(offered, total);
}

bool CashierManager::IsAccepted() const {
    return taken == CustomerMoneyType::Cash ? till::IsAccepted(moneyAmount, due) : IsExact();
}

const Component* CashierManager::NextForSum() const {
    if (taken == CustomerMoneyType::CreditCard) return posManager.Get();
    const float missing = due - moneyAmount + 0.001f;
    const CashierBox* next = nullptr;
    for (const Ref<CashierBox>& tray : cashiers)
        if (tray->MoneyAmount() <= missing && (!next || tray->MoneyAmount() > next->MoneyAmount())) next = tray.Get();
    if (next) return next;
    return changeMat.Get();
}

void CashierManager::UpdateDeskMoney(float change) {
    moneyAmount = till::Add(moneyAmount, change);
    ScreenColor();
}

void CashierManager::ScreenColor() {
    moneyText->SetText(FormatMoney(moneyAmount));
    right->SetActive(IsExact());
}

void CashierManager::CompletedCustomer() {
    for (const Ref<CashierBox>& tray : cashiers) tray->Clear();
    if (taken == CustomerMoneyType::Cash) CashierClose();
    if (taken == CustomerMoneyType::CreditCard) posManager->ComeBackMovePosPosition();
    taken.reset();
    moneyAmount = due = 0;
}

// The drawer

void CashierManager::CashierOpen(int offered, double total) {
    takeMoneyText->SetText(FormatMoney(offered));
    totalMoneyText->SetText(FormatMoney(total));
    changeMoneyText->SetText(FormatMoney(due));
    ScreenColor();
    core::OpenScreens::ShowHud(core::Hud::None);  // the sums take the place of the top bar
    // In the upper right corner in every language: the till's screen stands on the left.
    const bool changesSide = Interface::RightToLeft();
    const Vec2 corner(!changesSide, 1);
    auto& sums = cashierUI->Need<Element>();
    sums.SetAnchor({corner, corner});
    sums.SetPosition({changesSide ? 32 : -32, -24});
    cashierUI->Open();
    moneysCam->SetActive(true);
    for (const Ref<CashierBox>& tray : cashiers) tray->Object().SetActive(true);
    Tweens::Stop(*cashierShelf);
    Slide(*cashierShelf, 0.2f);
    Sound::Play("till/drawer_open");
}

void CashierManager::CashierClose() {
    cashierUI->Close();
    core::OpenScreens::ShowHud(core::Hud::TopBar);
    moneysCam->SetActive(false);
    Tweens::Stop(*cashierShelf);
    Slide(*cashierShelf, 0).WhenDone(this, [this] {
        for (const Ref<CashierBox>& tray : cashiers) tray->Object().SetActive(false);
    });
    Sound::Play("till/drawer_close");
}

}  // namespace customers
