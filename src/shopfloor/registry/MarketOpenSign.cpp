/*
 * Flips the shop's sign and tells the registry, whose marketOpenStatus follows it. A click, a
 * loaded game and the start of the next day all end in Show, which changes the flag, the visible
 * face, the turning board and the button's label together. Only a click starts the day; Open and
 * Close merely show a state.
 */
#include "shopfloor/registry/MarketOpenSign.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Tween.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/TutorialGuide.h"
#include "world/day/WorldManager.h"

namespace shopfloor {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(MarketOpenSign)

void MarketOpenSign::WhenCreated() {
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &MarketOpenSign::OnGameLoad);
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &MarketOpenSign::Close);
}

// The flag outlives being disabled, so showing it again brings the registry and the faces back in
// line with it.
void MarketOpenSign::WhenEnabled() { Show(open); }

/// The sign keeps nothing itself.
void MarketOpenSign::OnGameLoad() {
    // Every status other than waiting for the day to start shows the sign as open.
    if (const WorldManager* clock = WorldManager::Instance())
        Show(clock->dayStatus != WorldManager::DayStatus::WaitingForDayStart);
}

void MarketOpenSign::OnInteract(player::ICharacter& character) {
    if (openCloseLed && Tweens::AnyOf(*openCloseLed)) return;  // the second half of a double click
    Interactable::OnInteract(character);
    if (auto* sound = GetComponent<AudioSource>()) sound->Play();
    // This has to come before Show, which overwrites open: here it still holds the state before
    // the click.
    if (!open && WorldManager::Instance()) WorldManager::Instance()->StarDay();
    Show(!open);
    if (open) ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::StoreOpened);
}

void MarketOpenSign::Show(bool isOpen) {
    open = isOpen;
    if (auto* registry = LinnetController::Instance())
        registry->marketOpenStatus = open ? MarketOpenStatus::Open : MarketOpenStatus::Close;
    if (openFace) openFace->SetActive(open);
    if (closedFace) closedFace->SetActive(!open);
    if (openCloseLed) {
        const float goal = open ? 0.0f : 180.0f;  // degrees; the board comes round from its edge
        Tweens::Stop(*openCloseLed);
        // The turn starts 90 degrees past its goal: opening runs from 90 to 0, closing from 270 to
        // 180.
        Tween::Count(*openCloseLed, goal + 90, goal, 0.4f, [this](float yaw) {
            openCloseLed->SetLocalEulerAngles({0, yaw, 0});
        }).SetEase(Ease::OutBack);
    }
    buttons[first].text = {"LinnetGeneralTable", open ? "Closed" : "Open"};  // what it does next
    DisableActiveInteractable();
}

}  // namespace shopfloor
