/*
 * Turns spare cards into ribbon boxes while the player sits at the bench. Sitting down opens the
 * shared screen, whose choice comes back through PackButtonClick. That puts the first spare cards
 * on the rack and starts PackAnimation, which waits for FillBox to fly them into the box and then
 * fills a carton. The shown cards are decoration: the collection shrinks later, box by box,
 * through TakeSpareCards. packStarted spans the whole routine and bars both a second start and
 * leaving.
 */
#include "shopfloor/machines/WorkbenchController.h"

#include "core/input/FerrowCursorControl.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/BoxOpenClose.h"

namespace shopfloor {

using namespace engine;
using core::RarityValue;

REGISTER_COMPONENT(WorkbenchController)

void WorkbenchController::WhenStarted() {
    FurnitureInteract::WhenStarted();
    SetHasButton(true, first);
    SetInteractionText(Phrase::Entry("LinnetGeneralTable/Use"));
}

void WorkbenchController::OnSeated() {
    World::Get().FindFirst<WorkbenchUI>(true)->OpenUI(
        *this, {.cardsEach = SUPRISEBOX_CAR_COUNT, .most = MAX_CRAFT_COUNT, .words = "boxes"});
}

void WorkbenchController::OnLeft() {
    packStarted = false;
    if (auto* choice = World::Get().FindFirst<WorkbenchUI>(true)) choice->CloseUI();
}

void WorkbenchController::PackButtonClick(RarityValue rarity, int packCount, int keep) {
    // The exchange sets the flag and tells whether it was set before, so a second press during the
    // routine does nothing. From here on CanLeave refuses too.
    if (std::exchange(packStarted, true)) return;
    World::Get().FindFirst<WorkbenchUI>(true)->CloseUI();
    core::FerrowCursorControl::SetCursorActive(false);
    // Must come before the routine: FillBox works through the cards that this puts into
    // spawnedToyCarPacks.
    ShowCards(SpareCards(rarity, keep));
    StartRoutine(PackAnimation(rarity, packCount, keep));
}

/// The first of them, as many as fit into the rack.
void WorkbenchController::ShowCards(const collection::Cars& cards) {
    const Vec3 lookedAt = boxPoint->Children().front()->Position();
    for (std::size_t i = 0; i < std::min(cards.size(), toyCarCardSpawnPoints.size()); ++i) {
        SceneObject& card = ShowPack(*cards[i], *toyCarCardSpawnPoints[i]);
        ShowFigures(card, *cards[i]);
        const Vec3 way = lookedAt - card.GetTransform().Position();
        // The height is dropped from the direction, so a card turns about the vertical axis alone
        // and stays upright however high the looked-at point lies.
        card.GetTransform().SetRotation(LookRotation({way.x, 0, way.z}));
        spawnedToyCarPacks.emplace_back(&card);
    }
}

Routine WorkbenchController::PackAnimation(RarityValue rarity, int packCount, int keep) {
    core::ProductScriptableObjects& ribbonBox = RibbonBox(rarity);
    const std::string& look = ribbonBox.productData.productPrefab->Original().Need<Model>().Shape();
    // Body and lid take the shape of this rarity's own product, split into two parts so that the
    // lid can move by itself.
    boxBody->SetShape(look + " part=1");
    boxLid->SetShape(look + " part=2");
    co_await FillBox();

    // An empty carton comes up through the bench, which has opened its lid.
    auto* bench = GetComponent<Model>();
    const std::string shut = bench->Shape();
    bench->SetShape(shut + " lid=0");
    Sound::PlayAt("goods/box_lift", boxPoint->Position());
    // Starts with no boxes inside; the loop below puts in one for each ten cards that were really
    // taken.
    shopfloor::ProductBoxController& carton = MakeCarton(*boxPoint, rarity, 0);
    Transform& place = carton.GetTransform();
    place.SetLocalScale(Vec3(0.7f));
    Tween::MoveLocal(place, boxPoint->Position(), 0.5f)
        .SetFrom(boxPoint->Position() - up * 0.5f)
        .SetEase(Ease::OutBack);
    co_await Seconds{0.3f};
    carton.boxOpenClose->Open(true);
    co_await Seconds{0.7f};

    // The cards of each box leave the collection as it is made, so that a game saved now has either of them.
    supriseBox->Object().SetActive(false);
    for (int i = 0; i < packCount; ++i) {
        // The stock is counted afresh for each box. Three boxes take 30 cards in three steps of
        // ten; if fewer than ten are left at some step, nothing is taken and the carton goes out
        // with what it has.
        if (TakeSpareCards(rarity, keep, SUPRISEBOX_CAR_COUNT).empty()) break;
        auto* box = shopfloor::ProductsInfoBase::SpawnProduct(ribbonBox);
        box->GetTransform().SetPosition(supriseBox->Position());
        box->GetTransform().SetRotation(supriseBox->Rotation());
        carton.placeableInteractInfoBox->MoveProductsToPlaceableArea(*box, true);
        co_await Seconds{0.12f};
    }
    co_await Seconds{0.7f};
    carton.boxOpenClose->Close(true);
    co_await Seconds{0.5f};

    // Cleared before Exit, since CanLeave says no as long as it is set.
    packStarted = false;
    Exit();
    bench->SetShape(shut);
    GiveToPlayer(carton);
}

/// The cards fly in one after the other, the lid hops on, and it rises.
Routine WorkbenchController::FillBox() {
    constexpr float flight = 0.3f, hop = 0.2f;
    supriseBox->SetLocalPosition(Vec3(0));
    supriseBox->SetLocalEulerAngles(Vec3(0));
    Transform& lid = boxLid->GetTransform();
    lid.SetLocalPosition({0.215f, -0.2145f, 0.08f});  // lies beside it
    lid.SetLocalEulerAngles({0, 24, 0});
    supriseBox->Object().SetActive(true);
    co_await Seconds{0.6f};

    shine->SetActive(true);
    for (const auto& card : spawnedToyCarPacks) {
        Transform& place = card->GetTransform();
        place.SetParent(supriseBox.Get());
        Sound::Play("card/flight");
        Tween::JumpLocal(place, {0, 0.1f, 0}, 0.3f, 1, flight);
        Tween::Scale(place, 0, flight).SetEase(Ease::InBack);
        // Cards start 0.1 s apart but fly for 0.3 s, so about three are in the air at once. The
        // wait after the loop lets the last one land before they are destroyed.
        co_await Seconds{0.1f};
    }
    co_await Seconds{flight};
    // The exchange leaves the list empty, ready for the next packing.
    for (const auto& card : std::exchange(spawnedToyCarPacks, {})) Destroy(card.Get());

    Tween::JumpLocal(lid, Vec3(0), 0.15f, 1, hop);
    Tween::TurnLocal(lid, Vec3(0), hop);
    co_await Seconds{hop};
    Sound::Play("goods/box_close");
    shine->SetActive(false);
    Tween::MoveLocal(*supriseBox, Axis::Y, 0.45f, 0.9f).SetEase(Ease::OutBack);
    Tween::TurnFullyLocal(*supriseBox, {0, 180, 0}, 1).SetEase(Ease::OutBack);
    co_await Seconds{0.5f};
}

}  // namespace shopfloor
