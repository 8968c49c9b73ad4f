#include "shopfloor/hands/MegaBoxProduct.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(MegaBoxProduct)

Routine MegaBoxProduct::SpawnProduct(Ref<core::ProductScriptableObjects> inside) {
    constexpr float rising = 0.25f, flight = 0.35f, apart = 0.07f;
    Transform& box = GetTransform();
    Sound::Play("goods/box_open");
    co_await Tween::MoveLocal(box, Axis::Y, box.LocalPosition().y, rising)
        .SetFrom(box.LocalPosition().y - 0.5f)
        .SetEase(Ease::OutBack);
    for (Transform* place : productBoxParent->Children()) {
        const Vec3 home = place->LocalPosition();
        place->SetLocalPosition({0, 0.3f, 0});
        place->Object().SetActive(true);
        products.emplace_back(shopfloor::ProductsInfoBase::SpawnProduct(*inside, place));
        Sound::Play("card/flight");
        Tween::JumpLocal(*place, home, 0.12f, 1, flight).SetEase(Ease::OutQuad);
        Tween::Scale(*place, place->LocalScale(), flight).SetFrom(0.4f);
        co_await Seconds{apart};
    }
    co_await Seconds{flight + 0.15f};
}

}  // namespace shopfloor
