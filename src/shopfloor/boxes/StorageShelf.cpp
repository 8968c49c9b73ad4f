#include "shopfloor/boxes/StorageShelf.h"

#include "core/saves/LevelManager.h"
#include "core/saves/SaveableObject.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/placing/BuildableController.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(StorageShelf)

void StorageShelf::WhenCreated() {
    placeable = &Need<Placeable>();
    boxPoints.clear();
    for (StorageShelfPoint* point : GetComponentsInChildren<StorageShelfPoint>(true)) {
        point->storageShelf = this;
        boxPoints.emplace_back(point);
    }
    // The boxes fill first.
    core::LevelManager::onGameLoaded.AddWhileEnabled(this,
                                                     [this] { Tween::Call(*this, 0.1f, [this] { FindBoxes(); }); });
    // A place is only there to be aimed at while the player has something to put on it.
    const auto offer = [this](bool holds) {
        for (const auto& point : boxPoints) point->Offer(holds);
    };
    CarryController::OnCarry.AddWhileEnabled(this, [offer](Carryable*) { offer(true); });
    CarryController::OnCaryEnd.AddWhileEnabled(this, [offer] { offer(false); });
    BuildableController::OnPlaced.AddWhileEnabled(this, [this] {
        for (const auto& point : boxPoints) point->FindPutDown();
    });
    placeable->OnPlaced.AddWhileEnabled(this, &StorageShelf::Placed);
    placeable->OnPlaceMoveStart.AddWhileEnabled(this, &StorageShelf::MoveStarts);
}

void StorageShelf::WhenStarted() {
    if (!placeable->buildingMoveActive) Placed();
}

void StorageShelf::WhenDisabled() {
    if (auto* shop = LinnetController::Instance()) shop->Leave(shop->storageShelfsList, *this);
}

void StorageShelf::Placed() {
    if (auto* shop = LinnetController::Instance()) shop->Enter(shop->storageShelfsList, *this);
    for (const auto& point : boxPoints)
        if (ProductBoxController* box = point->AssignedProductBox) {
            box->GetTransform().SetParent(nullptr);
            box->boxCollider->SetEnabled(true);
        }
}

bool StorageShelf::IsInUse() const {
    return std::any_of(boxPoints.begin(), boxPoints.end(), [](const auto& point) { return point->AssignedProductBox; });
}

/// Its boxes move along.
void StorageShelf::MoveStarts() {
    if (auto* shop = LinnetController::Instance()) shop->Leave(shop->storageShelfsList, *this);
    for (const auto& point : boxPoints)
        if (ProductBoxController* box = point->AssignedProductBox) {
            Tweens::Stop(box->GetTransform());  // it may still be flying there
            box->GetTransform().SetPositionAndRotation(point->GetTransform().Position(),
                                                       point->GetTransform().Rotation());
            box->GetTransform().SetParent(&GetTransform());
            point->UpdateSign();
            box->boxCollider->SetEnabled(false);
        }
}

// Saved games. A box is put back on its place, for it may have been saved on the way there or with a rack that was
// moved.

StorageShelf::SaveList StorageShelf::SaveMembers() {
    std::vector<int> tags;
    std::vector<core::Guid> boxes;
    for (const auto& point : boxPoints) {
        const ProductBoxController* box = point->AssignedProductBox;
        tags.push_back(point->AssignedSignTag);
        boxes.push_back(box ? box->Need<core::SaveableObject>().GetGuid() : core::Guid());
    }
    return {tags, boxes};
}

void StorageShelf::LoadMembers(const SaveList& members) {
    std::vector<int> tags;
    members.Read(tags, savedBoxes);
    for (std::size_t i = 0; i < std::min(tags.size(), boxPoints.size()); ++i) boxPoints[i]->AssignedSignTag = tags[i];
}

void StorageShelf::FindBoxes() {
    const auto* shop = LinnetController::Instance();
    for (std::size_t i = 0; shop && i < std::min(savedBoxes.size(), boxPoints.size()); ++i)
        for (const auto& box : shop->productBoxesList)
            if (box && !savedBoxes[i].IsEmpty() && box->Need<core::SaveableObject>().GetGuid() == savedBoxes[i]) {
                const Transform& place = boxPoints[i]->GetTransform();
                box->GetTransform().SetPositionAndRotation(place.Position(), place.Rotation());
            }
    savedBoxes.clear();
    for (const auto& point : boxPoints) point->UpdateSign();
}

}  // namespace shopfloor
