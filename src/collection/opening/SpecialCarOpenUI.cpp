#include "collection/opening/SpecialCarOpenUI.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(SpecialCarOpenUI)

namespace {

constexpr const char* quickKey = "boxAnimationQuick";

bool MayBeQuick() {
    const core::PlayerDatabase* player = core::PlayerDatabase::Instance();
    return player && player->level > 4;
}

}  // namespace

bool SpecialCarOpenUI::IsQuick() { return MayBeQuick() && KeyValues::GetInt(quickKey) == 1; }

void SpecialCarOpenUI::WhenCreated() {
    animationToggle->onChange.Add(this, [](bool on) { KeyValues::SetInt(quickKey, on); });
}

void SpecialCarOpenUI::WhenEnabled() {
    animationToggle->SetQuietly(IsQuick());
    Clear();
}

void SpecialCarOpenUI::EachFrame() {
    if (Input::WentDown(Key::S) && MayBeQuick()) animationToggle->SetOn(!animationToggle->IsOn());
}

void SpecialCarOpenUI::Clear() {
    ShowHint("");
    shareButton->SetActive(false);
    priceObject->SetActive(false);
    allTurnButton->Object().SetActive(false);
    x2AdsButton->Object().SetActive(false);
    rarityCursorImage->Object().SetActive(false);
}

void SpecialCarOpenUI::ShowHint(const std::string& entry) {
    constexpr float patience = 1;  // seconds
    Tweens::Stop(*hintText);
    hint->SetActive(false);
    if (entry.empty()) return;
    hintText->SetEntry("Opening/" + entry);
    Tween::Call(*hintText, patience, [this] { hint->SetActive(true); });
}

void SpecialCarOpenUI::ShowCars(bool on) {
    collectionInfoImage->Object().SetActive(on);
    rarityCursorImage->GetTransform().Parent()->Object().SetActive(on);
    animationToggle->GetTransform().Parent()->Object().SetActive(on && MayBeQuick());
}

// The collection

void SpecialCarOpenUI::CollectionInfoUpdate(const core::ProductData& box) {
    const auto isOwned = [](const auto& car) {
        const CollectionSaveDataBase* record = CollectionSaveData(*car->productData.carDataSO);
        return record && record->count > 0;
    };
    all = int(box.productsOwnedList.size());
    owned = int(std::count_if(box.productsOwnedList.begin(), box.productsOwnedList.end(), isOwned));
    ShowCollectionInfo();
}

void SpecialCarOpenUI::AddToCollectionInfo() {
    ++owned;
    ShowCollectionInfo();
    Tween::PunchScale(collectionInfoImage->GetTransform(), Vec3(0.15f), 0.25f, 4, 0);
}

void SpecialCarOpenUI::ShowCollectionInfo() { collectionInfoText->SetText(Text(owned, "/", all)); }

Vec2 SpecialCarOpenUI::CollectionPlace() const { return collectionInfoImage->ScreenCenter(); }

// Rarity and value

void SpecialCarOpenUI::MoveToPoint(int index) {
    const Element& tag = *targetPositions.at(std::size_t(index));
    Element& cursor = *rarityCursorImage;
    const Vec2 to = tag.ScreenCenter(), size = tag.Size() + Vec2(12, 10);
    Tweens::Stop(cursor.Object());
    if (!cursor.Object().IsActive()) {  // appears where it is wanted
        cursor.Object().SetActive(true);
        cursor.SetSize(size);
        cursor.MoveToScreen(to);
    }
    Tween::Count(cursor, cursor.ScreenCenter(), to, 0.2f, [&cursor](Vec2 pixel) {
        cursor.MoveToScreen(pixel);
    }).SetEase(Ease::InOutQuad);
    Tween::Resize(cursor, size, 0.2f).SetEase(Ease::InOutQuad);
}

void SpecialCarOpenUI::UpdatePrice(float targetValue, float seconds) {
    const auto show = [this](float value) { priceText->SetText(FormatMoney(value)); };
    show(0);
    priceObject->SetActive(true);
    Tween::Scale(priceObject->GetTransform(), 1, 0.25f).SetFrom(0).SetEase(Ease::OutQuart);
    Tween::Count(*priceText, 0.0f, targetValue, seconds, show);
}

}  // namespace collection
