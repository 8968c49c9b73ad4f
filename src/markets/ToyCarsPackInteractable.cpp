#include "markets/ToyCarsPackInteractable.h"

#include "collection/CarFigures.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/ProductSaveData.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "markets/PackSeller.h"
#include "player/ComesBack.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"

namespace markets {

using namespace engine;

REGISTER_COMPONENT(ToyCarsPackInteractable)

namespace {

constexpr float handTime = 0.2f;  // seconds from its place to the hand, and back

void Glide(Transform& pack, Vec3 place, Vec3 euler) {
    Tweens::Stop(pack);
    Tween::MoveLocal(pack, place, handTime).SetEase(Ease::InOutBounce);
    Tween::TurnLocal(pack, euler, handTime);
    Tween::Scale(pack, 1, handTime);
}

}  // namespace

void ToyCarsPackInteractable::Show(core::ProductScriptableObjects& car) {
    auto& card = Need<shopfloor::ToyCarsCardProduct>();
    card.SetupToyCarCard(car);
    card.SpawnCar(car);
    handLight->GetComponentInChildren<collection::CarFigures>(true)->Show(car.productData);
}

Money ToyCarsPackInteractable::MarketPrice() const {
    return Money(std::round(double(Car().productSaveData()->currentMarketPrice) * 100) / 100);
}

bool ToyCarsPackInteractable::IsMissing() const { return collection::CollectionSaveData(*Car().carDataSO)->count <= 0; }

void ToyCarsPackInteractable::OnHoverStart(player::ICharacter& character) {
    SetDescriptionText(
        Phrase::Entry("Markets/offered", {{"car", Car().carDataSO->CarName()}, {"price", FormatMoney(MarketPrice())}}));
    Interactable::OnHoverStart(character);
}

void ToyCarsPackInteractable::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    seller->Take(*this);
}

void ToyCarsPackInteractable::ComeToHand(Vec3 place, Vec3 euler) {
    if (auto* body = GetComponent<Rigidbody>()) Destroy(body);
    SetInteractionEnabled(false);
    handLight->SetActive(true);
    GetTransform().SetParent(player::Player::Module<shopfloor::CarryController>()->carryPoint);
    Glide(GetTransform(), place, euler);
    Sound::Play("goods/toy_take");
}

void ToyCarsPackInteractable::GoTo(Transform& place) {
    handLight->SetActive(false);
    GetTransform().SetParent(&place);
    Glide(GetTransform(), Vec3(0), Vec3(0));
}

void ToyCarsPackInteractable::Throw() {
    constexpr float blow = 5, pause = 1;  // newton seconds; seconds
    const player::Player& thrower = *player::Player::LocalPlayer();
    const Transform& view = *thrower.ViewTransform();
    Transform& pack = GetTransform();
    Tweens::Stop(pack);
    // As large as it is, and as far away as it seemed, but before the wall that one stands at.
    constexpr float room = 0.2f;
    const Vec3 way = view.PointToWorld(pack.LocalPosition()) - view.Position(), ahead = Normalized(way);
    const LayerMask solid =
        LayerMask{Layers::CollisionMask(Object().Layer())}.Without(LayerMask::Of({"Player", "Item"}));
    const auto wall = Physics::Raycast({view.Position(), ahead}, glm::length(way) + room, solid, Triggers::Without);
    pack.SetParent(nullptr);
    pack.SetPosition(view.Position() + ahead * (wall ? std::max(wall->distance - room, 0.0f) : glm::length(way)));
    player::ComesBack::LetGo(Object(), thrower.GetTransform().Position());
    pack.SetLocalScale(Vec3(1));
    handLight->SetActive(false);
    core::GetOrAddComponent<Rigidbody>(Object()).AddForce(glm::normalize(view.Forward() + 0.35f * up) * blow,
                                                          ForceMode::Impulse);
    Sound::PlayAt("goods/box_throw", GetTransform().Position());
    Tween::Call(*this, pause, [this] { SetInteractionEnabled(true); });
}

void ToyCarsPackInteractable::Vanish() {
    SetInteractionEnabled(false);
    Tweens::Stop(GetTransform());
    Tween::Scale(GetTransform(), 0, 0.25f).SetEase(Ease::InBack).WhenDone([this] { Destroy(&Object()); });
}

}  // namespace markets
