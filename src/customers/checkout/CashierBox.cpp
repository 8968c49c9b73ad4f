#include "customers/checkout/CashierBox.h"

#include "customers/checkout/CashierManager.h"
#include "customers/checkout/CustomerMoney.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

namespace customers {

using namespace engine;

REGISTER_COMPONENT(CustomerMoney)
REGISTER_COMPONENT(CashierMoney)
REGISTER_COMPONENT(CashierBox)

namespace {
constexpr float jumpTime = 0.35f, jumpHeight = 0.12f;
}

void CashierBox::WhenCreated() {
    _manager = GetComponentInParent<CashierManager>(true);
    moveTransform = _manager->changeMat->Find(Name());
}

void CashierBox::SpawnMoney() {
    SceneObject& piece = Instantiate(*money, moveTransform);
    piece.GetTransform().SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation());
    piece.Need<CashierMoney>().ConnectedCashierBox = this;
    managerList.emplace_back(&piece);
    // Not quite straight, as a hand lays them.
    const Vec3 top(Random::Float(-0.002f, 0.002f), 0.005f * static_cast<float>(managerList.size() - 1), 0);
    Tween::JumpLocal(piece.GetTransform(), top, jumpHeight, 1, jumpTime);
    Tween::TurnLocal(piece.GetTransform(), Vec3(0, Random::Float(-4, 4), 0), jumpTime);
    Sound::Play(isPaper ? "till/note" : "till/coin");
    _manager->UpdateDeskMoney(moneyAmount);
}

void CashierBox::TakeMoneyClick() {
    if (managerList.empty()) return;
    SceneObject& piece = *managerList.back();
    managerList.pop_back();
    Tweens::Stop(piece);
    piece.Need<Collider>().SetEnabled(false);
    Tween::Jump(piece.GetTransform(), GetTransform().Position(), jumpHeight, 1, jumpTime).WhenDone(&piece, [&piece] {
        Destroy(&piece);
    });
    Sound::Play(isPaper ? "till/note" : "till/coin_back");
    _manager->UpdateDeskMoney(-moneyAmount);
}

void CashierBox::Clear() {
    for (const Ref<SceneObject>& piece : std::exchange(managerList, {})) Destroy(piece);
}

}  // namespace customers
