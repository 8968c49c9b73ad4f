#include "world/home/NewsPaper.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "world/day/WorldManager.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(NewsPaper)

void NewsPaper::WhenStarted() {
    Interactable::WhenStarted();
    const Transform& holder = *GetTransform().Parent();
    localPos = holder.LocalPosition();
    localAngel = holder.LocalRotation();
}

void NewsPaper::OnSeated() {
    UpdateNewPaperTexts();
    Need<player::OutlinableFerrow>().DisableOutline();
    Need<BoxCollider>().SetEnabled(false);
    page->SetActive(true);
    canvasExit->SetActive(true);
    MoveHolder(readPlace->LocalPosition(), readPlace->LocalRotation());
}

/// Two weeks of news, then they come again.
void NewsPaper::UpdateNewPaperTexts() {
    const std::size_t issue = static_cast<std::size_t>(WorldManager::Today()) % newsPaperSprites.size();
    const std::string number = std::to_string(issue);
    dayNameText->SetText(WorldManager::GetDayName());
    headerText->SetEntry("NewspaperTable/Header" + number);
    haberText->SetEntry("NewspaperTable/Body" + number);
    newPaperImage->SetPicture("newsprint:" + newsPaperSprites[issue]);
    sozText->SetEntry("NewspaperTable/AnonimText" + std::to_string(Random::Int(0, 8)));
}

void NewsPaper::OnLeft() {
    MoveHolder(localPos, localAngel);
    Need<BoxCollider>().SetEnabled(true);
    if (canvasExit) canvasExit->SetActive(false);
    core::EventManager::comeBackGame.Raise();
}

void NewsPaper::MoveHolder(Vec3 position, Quat rotation) {
    constexpr float seconds = 0.5f;
    Transform& holder = *GetTransform().Parent();
    Sound::PlayAt("goods/page", holder.Position());
    Tweens::Stop(holder.Object());
    Tween::MoveLocal(holder, position, seconds);
    Tween::TurnLocal(holder, rotation, seconds).WhenDone(this, [this] { page->SetActive(IsOpen()); });
}

}  // namespace world
