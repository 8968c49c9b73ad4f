#include "world/town/NavigationRadar.h"

#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Renderer.h"
#include "engine/text/Texts.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "player/Player.h"
#include "world/town/NavigationMap.h"

namespace world {

using namespace engine;
using core::EventManager;

REGISTER_COMPONENT(NavigationRadar)
REGISTER_COMPONENT(NavigationSystemCanvasController)

namespace {

const Color dusk = Color::Hex(0xA9A6D8);  // over the picture, which was taken by day

}  // namespace

// The radar

void NavigationRadar::EachFrame() {
    // A first picture may still be grey.
    const float light = Renderer::LastFrame().light;
    if (!navigationMap->IsLit() && (light >= 1 || (light > 0 && !navigationMap->Picture())))
        navigationMap->TakePicture();
    const SceneObject* mark = navigationMap->Mark();
    markPanel->SetAlpha(mark ? 1 : 0);
    const player::Player* player = player::Player::LocalPlayer();
    if (!mark || !player) return;
    const float away = glm::distance(mark->GetTransform().Position(), player->GetTransform().Position());
    const std::string metres = Texts::Get("General", "Metres", {{"count", std::to_string(std::lround(away))}});
    const Phrase& name = navigationMap->MarkName();
    distance->SetText(name.IsEmpty() ? metres : name.Now() + " · " + metres);
}

void NavigationRadar::Paint(Brush& brush, Vec2 size) const {
    const player::Player* player = player::Player::LocalPlayer();
    if (!player || !navigationMap->Picture()) return;
    const Vec3 place = player->GetTransform().Position();
    const Vec2 here = navigationMap->ShareOf(place), shown = reach / navigationMap->Size();
    const Daylight* light = Daylight::Current();
    const Rect all{0, 0, size.x, size.y};
    brush.Picture(all, navigationMap->Picture(), Lerp(Color(), dusk, light ? light->Evening() : 0),
                  {here.x - shown.x, 1 - here.y - shown.y, 2 * shown.x, 2 * shown.y}, size.x / 2);
    brush.Box(all, size.x / 2, Color().WithAlpha(0), 5, Theme::GetColor("night 90%"));

    if (const SceneObject* mark = navigationMap->Mark()) {
        Vec2 way = (navigationMap->ShareOf(mark->GetTransform().Position()) - here) / shown;
        way /= std::max(1.0f, glm::length(way) / 0.86f);
        const Vec2 at = size / 2.0f * (1.0f + way);
        brush.Box({at.x - 7, at.y - 7, 14, 14}, 7, Theme::GetColor("tomato"), 2.5f, Theme::GetColor("white"));
    }
    // Where the player looks: an arrow head of two strokes under a dot.
    const Vec3 ahead = player->GetTransform().Forward();
    const Vec2 look(-ahead.x, -ahead.z);  // as on the map, south is up
    const Vec2 side{look.y, -look.x}, middle = size / 2.0f, tip = middle + look * 13.0f;
    for (const float way : {-1.0f, 1.0f})
        brush.Line(tip, middle + side * (6 * way) + look * 5.0f, 4, Theme::GetColor("white"));
    brush.Box({middle.x - 7, middle.y - 7, 14, 14}, 7, Theme::GetColor("sun"), 2.5f, Theme::GetColor("white"));
}

// Together with the rest

void NavigationSystemCanvasController::WhenCreated() {
    if (instance) return Destroy(&Object());
    instance = this;
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &NavigationSystemCanvasController::OnGameLoaded);
    for (auto* closes : {&EventManager::computerScreenEnter, &EventManager::CloseHudUIEvent})
        closes->AddWhileEnabled(this, &NavigationSystemCanvasController::CloseHUD);
    for (auto* opens : {&EventManager::computerScreenExit, &EventManager::ActiveHudUIEvent})
        opens->AddWhileEnabled(this, &NavigationSystemCanvasController::ActiveHUD);
}

void NavigationSystemCanvasController::ActiveHUD() {
    const auto* record = core::PlayerDatabase::Instance();
    if (record && record->lastHudActiveStatus) Show(true);
}

void NavigationSystemCanvasController::OnGameLoaded() {
    const auto* record = core::PlayerDatabase::Instance();
    if (record && !record->lastHudActiveStatus) CloseHUD();
}

void NavigationSystemCanvasController::Show(bool visible) {
    radarCanvasGroup->SetAlpha(visible ? 1 : 0);
    indicatorPanel->SetActive(visible);
}

}  // namespace world
