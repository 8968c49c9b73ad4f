#include "world/NavigationMap.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Picture.h"
#include "engine/time/Tween.h"
#include "player/Player.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(NavigationMap)
REGISTER_COMPONENT(NavigationMapOpenClose)

namespace {

constexpr float pictureScale = 1.25f;  // pixels of the picture for each unit of the canvas

}  // namespace

// The map

void NavigationMap::OpenUI() {
    const Vec2 size = Element::Of(imageNavigationMap->Object()).Size() * pictureScale;
    imageNavigationMap->SetImage(
        Image::Make(camera->TakePicture(static_cast<int>(size.x), static_cast<int>(size.y)), false));
    PinPlayerPosition();
}

void NavigationMap::PinPlayerPosition() {
    const player::Player* player = player::Player::LocalPlayer();
    userLocationIndicator->Object().SetActive(player);
    if (!player) return;
    const Vec3 place = player->GetTransform().Position();
    const Vec2 share{(mapBottomLeft.x - place.x) / std::abs(mapBottomLeft.x - mapUpperRight.x),
                     (mapBottomLeft.z - place.z) / std::abs(mapBottomLeft.z - mapUpperRight.z)};
    userLocationIndicator->SetPosition(glm::trunc((share - 0.5f) * Element::Of(imageNavigationMap->Object()).Size()));
}

void NavigationMap::PointerPressed(const PointerEvent& e) {
    const bool marked = e.button == 0;
    orangeLocationIndicator->Object().SetActive(marked);
    target->SetActive(marked);
    if (!marked) return;
    const Element& map = Element::Of(imageNavigationMap->Object());
    const Vec2 share = map.FromScreen(e.position) / map.Size();
    orangeLocationIndicator->SetPosition((share - 0.5f) * map.Size());
    Transform& mark = orangeLocationIndicator->GetTransform();
    mark.SetLocalScale(Vec3(0.001f));
    Tween::Scale(mark, 1, 1).SetEase(Ease::OutElastic);
    target->GetTransform().SetPosition({mapBottomLeft.x - share.x * std::abs(mapBottomLeft.x - mapUpperRight.x), 0.5f,
                                        mapBottomLeft.z - share.y * std::abs(mapBottomLeft.z - mapUpperRight.z)});
}

// Its key

void NavigationMapOpenClose::WhenEnabled() {
    m_InteractInput->performed.Add(this, [this](InputAction*) { OpenUI(); });
}
void NavigationMapOpenClose::WhenDisabled() {
    if (m_InteractInput) m_InteractInput->performed.RemoveAll(this);
}

void NavigationMapOpenClose::OpenUI() {
    // A key that is pressed under another screen isn't meant for the map.
    if (!isOpen && core::OpenScreens::Any()) return;
    isOpen = !isOpen;
    panel->Show(isOpen);
    if (!isOpen) {
        core::OpenScreens::Close(this);
        core::EventManager::ActiveAllGameUI();
        return;
    }
    core::EventManager::CloseAllGameUI();
    core::OpenScreens::Open(this, {.cursor = true, .freeze = true, .back = [this] { OpenUI(); }});
    navigationMap->OpenUI();
    if (auto* notes = core::GAFerrow::Instance()) notes->SendEvent("MapOpen");
}

}  // namespace world
