#include "office/cleaning/RycleManager.h"

#include "business/Night.h"
#include "core/GAFerrow.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "player/KeyboardUI.h"
#include "player/Player.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"
#include "ui/MessageDisplayerUI.h"

namespace office {

using namespace engine;
using player::Player;

REGISTER_COMPONENT(TrashHand)
REGISTER_COMPONENT(RycleManager)

void TrashHand::Use(player::UsePhase phase) {
    if (phase == player::UsePhase::Start && !useBlockers.Any()) RycleManager::Instance()->Drop();
}

static survival::WieldablesController& Hands() { return *Player::Module<survival::WieldablesController>(); }

void TrashHand::EachFrame() { player::KeyboardUI::Show("cleaningDrop", !useBlockers.Any()); }
void TrashHand::WhenDisabled() { player::KeyboardUI::Hide("cleaningDrop"); }

void RycleManager::WhenStarted() {
    ring->onChosen.Add(this, &RycleManager::ThorowTrash);
    business::Night::OnDailyReportOpen.Add(this, &RycleManager::LeaveForTonight);
}

// In the hand

void RycleManager::Take(Trash& trash) {
    if (!made) {
        made = Hands().SpawnWieldable(*hand);
        Hands().onWieldableEquipped.Add(this, &RycleManager::Follow);
    }
    if (usableTrash) LetFall();
    usableTrash = &trash;
    Player::LocalPlayer()->IsHaveRycle = true;
    trash.Hold(nullptr);
    if (Hands().ActiveWieldable() == made && !Hands().IsEquipping()) Follow(made);
    else StartRoutine(TakeUp());
}

Routine RycleManager::TakeUp() {
    const Ref<Trash> mine = usableTrash;
    while (Hands().IsEquipping()) co_await NextFrame{};
    if (mine && usableTrash == mine) Hands().TryEquipWieldable(made, 1.5f);
}

void RycleManager::Follow(const Component* held) {
    if (!usableTrash) return;
    if (held == made) {
        usableTrash->Hold(made->Need<TrashHand>().palm);
        heldSince = Time::now;
    } else if (heldSince >= 0) {
        LetFall();  // the player has taken something else out of the pockets
    }
}

Trash& RycleManager::LetGo() {
    Player::LocalPlayer()->IsHaveRycle = false;
    heldSince = -1;
    return *std::exchange(usableTrash, nullptr);
}

void RycleManager::LetFall() {
    constexpr float reach = 0.5f, gap = 0.1f;  // metres
    const Transform& eye = *Player::LocalPlayer()->ViewTransform();
    const auto wall = Physics::Raycast({eye.Position(), eye.Forward()}, reach + gap, {}, Triggers::Without);
    const float way = wall ? std::max(wall->distance - gap, 0.0f) : reach;
    LetGo().Fall(eye.Position() + eye.Forward() * way - up * gap, eye.Forward() * (wall ? 0.0f : 1.5f));
}

void RycleManager::FreeHands() {
    if (auto* pockets = Hands().GetModule<survival::WieldableInventorySelectionHandler>()) pockets->Refresh();
}

void RycleManager::Drop() {
    constexpr float doubleClick = 0.4f;  // seconds
    if (!usableTrash || !Time::Reached(heldSince + doubleClick)) return;
    LetFall();
    FreeHands();
}

/// There is as much as ever in the morning.
void RycleManager::LeaveForTonight() {
    if (!usableTrash) return;
    Destroy(&LetGo().Object());
    FreeHands();
}

// In the bin

void RycleManager::ThorowTrash(int indexRycleBox) {
    if (!usableTrash) return;
    const bool isRight = static_cast<int>(usableTrash->Type()) == indexRycleBox;
    core::GAFerrow::SendEvent(isRight ? "TrashOfficeTrue" : "TrashOfficeFalse");
    heldSince = Time::now;
    if (!isRight) {
        OpenBin(indexRycleBox);
        return ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("OfficeCleaning", "wrongBin"), true,
                                                          ui::MessageDisplayerColorType::Orange, false);
    }
    ThrowAway(LetGo());
    FreeHands();
}

void RycleManager::ThrowAway(Trash& trash) {
    const Vec3 mouth = OpenBin(static_cast<int>(trash.Type()));
    trash.FlyInto(mouth);
    Sound::PlayAt("goods/trash", mouth);
}

Vec3 RycleManager::OpenBin(int number) {
    RycleInteract& bin = *bins.at(static_cast<std::size_t>(number));
    bin.ShakeCap();
    Sound::PlayAt("goods/box_open", bin.Mouth());
    return bin.Mouth();
}

}  // namespace office
