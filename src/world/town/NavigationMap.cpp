#include "world/town/NavigationMap.h"

#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/InputAction.h"
#include "engine/time/Tween.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "player/Player.h"
#include "ui/PanelUI.h"
#include "ui/TutorialGuide.h"
#include "world/town/TownPlace.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(NavigationMap)
REGISTER_COMPONENT(NavigationMapOpenClose)

namespace {

constexpr float sharpness = 7.25f;  // pixels of the picture for each metre

}  // namespace

// The map

void NavigationMap::OpenUI() {
    if (!isLit) TakePicture();
    imageNavigationMap->SetImage(picture);
    if (names->ChildCount() == 0) NamePlaces();
    // What was announced before the map was ever seen didn't know its size.
    if (Mark())
        orangeLocationIndicator->SetPosition((ShareOf(target->GetTransform().Position()) - 0.5f) *
                                             Element::Of(imageNavigationMap->Object()).Size());
    PinPlayerPosition();
}

void NavigationMap::NamePlaces() {
    const Vec2 size = Element::Of(imageNavigationMap->Object()).Size();
    for (const TownPlace* place : TownPlace::All()) {
        SceneObject& sign = Instantiate(*nameTemplate, &*names);
        sign.GetComponentInChildren<Label>(true)->SetText(
            place->hours.IsEmpty() ? place->label
                                   : Phrase{"{place}\n{hours}", {{"place", place->label}, {"hours", place->hours}}});
        sign.Need<Element>().SetPosition((ShareOf(place->GetTransform().Position()) - 0.5f) * size);
    }
}

void NavigationMap::TakePicture() {
    isLit = Renderer::LastFrame().light >= 1;
    const Vec2 size = Size() * sharpness;
    Daylight* light = Daylight::Current();
    const float evening = light ? light->Evening() : 0;
    if (light) light->SetEvening(0);  // a map can be read at night, too
    picture = Image::Make(camera->TakePicture(static_cast<int>(size.x), static_cast<int>(size.y)), false);
    if (light) light->SetEvening(evening);
}

Vec2 NavigationMap::Size() const {
    return {std::abs(mapBottomLeft.x - mapUpperRight.x), std::abs(mapBottomLeft.z - mapUpperRight.z)};
}

Vec2 NavigationMap::ShareOf(Vec3 place) const {
    return Vec2(mapBottomLeft.x - place.x, mapBottomLeft.z - place.z) / Size();
}

void NavigationMap::PinPlayerPosition() {
    const player::Player* player = player::Player::LocalPlayer();
    userLocationIndicator->Object().SetActive(player);
    if (!player) return;
    const Vec2 share = ShareOf(player->GetTransform().Position());
    userLocationIndicator->SetPosition(glm::trunc((share - 0.5f) * Element::Of(imageNavigationMap->Object()).Size()));
}

void NavigationMap::PointerPressed(const PointerEvent& e) {
    const bool wasOwn = Mark() && markName.IsEmpty();
    markName = {};
    if (e.button == 0) {
        const Element& map = Element::Of(imageNavigationMap->Object());
        return MarkPlace(map.FromScreen(e.position) / map.Size());
    }
    orangeLocationIndicator->Object().SetActive(false);
    target->SetActive(false);
    if (wasOwn) ShowAnnounced();
}

void NavigationMap::Announce(const Component& by, Vec3 place, Phrase name) {
    announced.push_back({place, std::move(name), &by});
    ShowAnnounced();
}

void NavigationMap::EndAnnouncement(const Component& by) {
    if (std::erase_if(announced, [&](const Announced& one) { return one.by == &by; }) > 0) ShowAnnounced();
}

void NavigationMap::Suggest(const TownPlace* place) {
    if (!place && !suggested) return;
    suggested.reset();
    if (place) suggested = {place->GetTransform().Position(), place->label};
    if (announced.empty()) ShowAnnounced();
}

void NavigationMap::ShowAnnounced() {
    if (Mark() && markName.IsEmpty()) return;
    const Announced* shown = !announced.empty() ? &announced.back() : suggested ? &*suggested : nullptr;
    markName = shown ? shown->name : Phrase();
    if (shown) return MarkPlace(ShareOf(shown->place));
    orangeLocationIndicator->Object().SetActive(false);
    target->SetActive(false);
}

void NavigationMap::MarkPlace(Vec2 share) {
    orangeLocationIndicator->Object().SetActive(true);
    target->SetActive(true);
    const Element& map = Element::Of(imageNavigationMap->Object());
    orangeLocationIndicator->SetPosition((share - 0.5f) * map.Size());
    Transform& mark = orangeLocationIndicator->GetTransform();
    mark.SetLocalScale(Vec3(0.001f));
    Tween::Scale(mark, 1, 1).SetEase(Ease::OutElastic);
    target->GetTransform().SetPosition(
        {mapBottomLeft.x - share.x * Size().x, 0.5f, mapBottomLeft.z - share.y * Size().y});
}

// Its key

void NavigationMapOpenClose::WhenCreated() {
    m_InteractInput->performed.AddWhileEnabled(this, [this](InputAction*) { OpenUI(); });
}

void NavigationMapOpenClose::OpenUI() {
    // A key that is pressed under another screen, or before the game has begun, isn't meant for the map.
    const auto* director = core::LevelManager::Instance();
    if (!isOpen && (core::OpenScreens::Any() || (director && director->IsLoading()))) return;
    isOpen = !isOpen;
    panel->Show(isOpen);
    if (!isOpen) return core::OpenScreens::Close(this);
    core::OpenScreens::Open(this, {.mode = {}, .freeze = true, .hud = core::Hud::None, .back = [this] { OpenUI(); }});
    navigationMap->OpenUI();
    core::GAFerrow::SendEvent("MapOpen");
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::TownMapOpened);
}

}  // namespace world
