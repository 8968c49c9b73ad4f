#include "collection/opening/ToyCarsPack.h"

#include "collection/BrandRarityProfileSO.h"
#include "collection/CarLook.h"
#include "collection/LdHelper.h"
#include "collection/LocalizationExtension.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

namespace collection {

using namespace engine;
using core::ProductData;
using core::ProductScriptableObjects;
using core::RarityValue;

REGISTER_COMPONENT(ToyCarsPack)

namespace {

ProductScriptableObjects& DrawCar(const ProductData& box) {
    const BrandRarityProfileSO* profile = BrandRarityProfileSO::Find(box.supriseBoxType);
    const RarityValue rarity = profile ? profile->GetRandomRarity() : RarityValue::COMMON;
    Cars cars = CarsOfRarity(box.productsOwnedList, rarity);
    return *Random::Pick(cars);
}

}  // namespace

void ToyCarsPack::StartDataInstantiate() {
    ProductScriptableObjects* car = &DrawCar(boxData->productData);
    // Souvenirs would crowd out the cars of their series: half of them are drawn again.
    if (car->productData.isSouvenir && Random::Float() < 0.5f) car = &DrawCar(boxData->productData);
    SetCardPack(*car);
}

void ToyCarsPack::SetCardPack(ProductScriptableObjects& car) {
    SelectedCarData = &car;
    const core::CarDataSO& data = *car.productData.carDataSO;
    const int rarity = int(Rarity());
    const Color color = LocalizationExtension::GetRarityColor(Rarity());
    frame->SetShape(Text("cards/frame i=", rarity));
    crown->SetShape(Text("cards/crown i=", rarity));
    pack->SetShape(CarLook::OnCard(data.specialId));
    figures->Show(car.productData);
    pricesValueText->SetText(FormatMoney(Price()));
    valueInfoObject->borderColor = color;
    halo->SetColor(color.WithAlpha(0.8f));
    tail->color = color;
    tail->endColor = color.WithAlpha(0);
    if (car.productData.particelHave && car.productData.particelPrefab) Light(*car.productData.particelPrefab);
}

void ToyCarsPack::AddToCollection() {
    CollectionSaveDataBase* record = CollectionSaveData(*SelectedCarData->productData.carDataSO);
    if (!record) return;
    newPacks = record->count <= 0;
    record->AddCount(1);
    if (LdHelper* boards = LdHelper::Instance()) boards->lbData.AddScore(LbData::valueThisWeek, Price());
}

float ToyCarsPack::Price() const {
    const core::ProductSaveData* prices = SelectedCarData->productData.productSaveData();
    return prices ? prices->currentMarketPrice : SelectedCarData->productData.unitPrice;
}

bool ToyCarsPack::IsUnder(const Ray& ray) const {
    constexpr Vec2 half{0.088f, 0.13f};
    const Mat4 toLocal = GetTransform().ToLocal();
    const Vec3 from = TransformPoint(toLocal, ray.origin), way = TransformDirection(toLocal, ray.direction);
    const Vec3 at = from - way * (from.z / way.z);
    return std::abs(at.x) <= half.x && std::abs(at.y) <= half.y;
}

void ToyCarsPack::ShowHalo(bool on) { halo->Object().SetActive(on); }

// Moving

void ToyCarsPack::FlyOut(Vec3 from, float seconds) {
    Transform& place = GetTransform();
    place.SetPosition(from);
    place.SetLocalEulerAngles({-40, 0, Random::Float(-20, 20)});
    Object().SetActive(true);
    Tween::MoveLocal(place, Vec3(0), seconds).SetEase(Ease::OutBounce);
    Tween::Scale(place, 1, 0.35f).SetFrom(0.2f).SetEase(Ease::OutBack);
    Tween::TurnLocal(place, Vec3(0), 0.5f).SetEase(Ease::OutBack);
}

void ToyCarsPack::Tremble(float seconds) {
    if (!Theme::calm) Tween::ShakeRotation(GetTransform(), {0, 0, 9}, seconds, {.vibrato = 14, .fadeOut = false});
    if (Effect().shakeparticle)
        Tween::Call(*this, seconds, [effect = Ref(&Light(*Effect().shakeparticle))] {
            if (effect) Destroy(effect);
        });
}

void ToyCarsPack::TurnOver() {
    ShowHalo(false);
    Tween::TurnFullyLocal(*body, {0, 180, 0}, turningTime).SetEase(Ease::InOutBack);
    Tween::Call(*this, turningTime / 2, [this] { ShowFront(); });
    Tween::Call(*this, turningTime, [this] { ShowPrice(); });
}

void ToyCarsPack::ShowFront() {
    if (Effect().turnParticle) shine = &Light(*Effect().turnParticle);
    if (Rarity() == RarityValue::COMMON) return;
    crown->Object().SetActive(true);
    Tween::Scale(crown->GetTransform(), Axis::Y, 1, 0.25f).SetFrom(0).SetEase(Ease::OutBack);
}

void ToyCarsPack::ShowPrice() {
    if (newPacks) {
        newUIInfo->Object().SetActive(true);
        constexpr float larger = 1.6f;  // at first, round its own middle
        const Vec3 off = newUIInfo->LocalBounds().Center() * (1 - larger);
        Tween::Scale(newUIInfo->GetTransform(), 1, 0.18f).SetFrom(larger).SetEase(Ease::OutBack);
        Tween::MoveLocal(newUIInfo->GetTransform(), Vec3(0), 0.18f).SetFrom(off).SetEase(Ease::OutBack);
    }
    isPriceShown = true;
    Transform& tag = *valueInfoObject->GetTransform().Parent();
    tag.Object().SetActive(true);
    const float height = tag.LocalPosition().y;
    Tween::MoveLocal(tag, Axis::Y, height, 0.2f).SetFrom(height + 0.03f).SetEase(Ease::OutBack);
}

void ToyCarsPack::Dim(bool on) {
    const Color color = on ? Color::Hex(0x8A8090) : Color();
    for (const auto& part : {frame, crown, pack, newUIInfo}) Tween::Tint(*part, color, 0.25f);
    valueInfoObject->GetTransform().Parent()->Object().SetActive(isPriceShown && !on);
    if (on && shine) Destroy(shine);
}

void ToyCarsPack::FlyAway(Vec3 to, float delay) {
    if (shine) Destroy(shine);
    Tween::Jump(GetTransform(), to, 0.1f, 1, awayTime).SetEase(Ease::InQuad).SetDelay(delay);
    Tween::Scale(GetTransform(), 0.12f, awayTime).SetEase(Ease::InQuad).SetDelay(delay);
}

SceneObject& ToyCarsPack::Light(const Template& effect) {
    SceneObject& light = Instantiate(effect, &GetTransform());
    light.SetLayer(Object().Layer(), true);
    return light;
}

}  // namespace collection
