#include "computer/viewer/ToyCarSelectable.h"

#include "collection/CarLook.h"
#include "collection/LocalizationExtension.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(ToyCarSelectable)

namespace {
/// Around the pack and the strip with its figures.
void OutlinePack(const Model& pack, Color color, float width) {
    for (Model* part : pack.Object().GetComponentsInChildren<Model>(true)) part->SetOutline(color, width);
}
}  // namespace

void ToyCarSelectable::SetCardPack(core::ProductScriptableObjects& shown) {
    car = &shown;
    const core::ProductData& product = shown.productData;
    const core::CarDataSO& data = *product.carDataSO;
    const bool isOwned = IsOwned();
    pack->Object().SetActive(isOwned);
    ghost->SetActive(!isOwned);
    pricePlate->SetShape(Text("cards/price_plate owned=", int(isOwned)));
    priceText->SetActive(isOwned);
    countText->SetActive(Record().count > 1);
    if (!isOwned) {
        ghostCard->SetShape(Text("cards/ghost id=", data.specialId));
        ghostCar->SetShape(collection::CarLook::Loose(data.specialId));
        return;
    }
    pack->SetShape(collection::CarLook::OnCard(data.specialId));
    figures->Show(product);
    const float price = product.productSaveData()->currentMarketPrice;
    priceText->GetComponentInChildren<Label>(true)->SetText(FormatMoney(price));
    countText->GetComponentInChildren<Label>(true)->SetText(Text("×", Record().count));
}

collection::CollectionSaveDataBase& ToyCarSelectable::Record() const {
    return *collection::CollectionSaveData(*car->productData.carDataSO);
}
bool ToyCarSelectable::IsOwned() const { return Record().count > 0; }

void ToyCarSelectable::MarkLastCopy() {
    if (Record().count != 1) return;
    countText->SetActive(true);
    countText->GetComponentInChildren<Label>(true)->SetText(Phrase::Entry("General5/lastCopy"));
}

void ToyCarSelectable::SetSelectable(bool on) {
    selectable = on;
    if (!on) PointerLeft({});
}

void ToyCarSelectable::PlaySwing() {
    if (Theme::calm || !IsOwned()) return;
    Tweens::Stop(*hook);
    Sequence swing;
    for (const float angle :
         {Random::Float(2, 9), Random::Float(-10, -3), Random::Float(4, 7), -2.5f, 2.0f, -1.0f, 0.0f})
        swing.Append(Tween::TurnLocal(*hook, Vec3(0, 0, angle), 0.2f).SetEase(Ease::InOutSine));
}

void ToyCarSelectable::PointerEntered(const PointerEvent&) {
    if (!Selectable()) return;
    Record().isNew = false;
    Sound::Play("ui/hover");
    OutlinePack(*pack, collection::LocalizationExtension::GetRarityColor2(car->productData.rarityValue), 4);
    Tween::MoveLocal(pack->GetTransform(), Axis::Z, 0.025f, 0.15f).SetEase(Ease::OutBack);
    PlaySwing();
}

void ToyCarSelectable::PointerLeft(const PointerEvent&) {
    OutlinePack(*pack, {}, 0);
    Tween::MoveLocal(pack->GetTransform(), Axis::Z, 0, 0.15f);
}

void ToyCarSelectable::PointerClicked(const PointerEvent& click) {
    if (click.button == 0 && Selectable()) onClick.Raise();
}

}  // namespace computer
