/*
 * Runs the suitcase of the first tutorial: the player opens the lid, then takes the money, which
 * raises TutorialCompleted. The saved tutorial data decides in which state the case appears after
 * a load: gone, closed and waiting, or open and empty.
 */
#include "office/houses/MoneyBag.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

namespace office {

using namespace engine;
using core::EventManager;
using core::LevelManager;

REGISTER_COMPONENT(MoneyBagMoneys)
REGISTER_COMPONENT(MoneyBag)

void MoneyBagMoneys::WhenCreated() { SetInteractionText(Phrase::Entry("TutorialTable/TakeThePrice")); }

void MoneyBagMoneys::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    SetInteractionEnabled(false);
    if (particle) particle->SetActive(true);
    Sound::PlayAt(sound, GetTransform().Position());
    Object().SetActive(false);
    EventManager::TutorialCompleted.Raise();
    core::GAFerrow::SendEvent("TutorialMoneyBag");
}

void MoneyBag::WhenCreated() {
    LevelManager::onGameLoaded.AddWhileEnabled(this, &MoneyBag::GameLoad);
    EventManager::NewDayStart_PlayerWakeUp.AddWhileEnabled(this, &MoneyBag::CloseBag);
}

// Called after a load and at each new day, so a case whose tutorial ends during the day stays
// until the next morning. Without a record it stays too.
void MoneyBag::CloseBag() {
    const auto* record = core::PlayerDatabase::Instance();
    if (record && record->tutorialData.tutorialCompleted) Object().SetActive(false);
}

void MoneyBag::GameLoad() {
    CloseBag();
    const auto* record = core::PlayerDatabase::Instance();
    if (!record || record->tutorialData.tutorialCompleted) return;
    SetInteractionText(Phrase::Entry("TutorialTable/OpenTheSuitcase"));
    // At index 0 the case hasn't been dealt with yet, so it stays shut and can be opened. Any
    // other index shows it already open, with the money gone.
    if (record->tutorialData.currentTutorialIndex == 0) return;
    OpenLid(0);
    SetInteractionEnabled(false);
    moneyBagMoneys->SetInteractionEnabled(false);
    moneyBagMoneys->Object().SetActive(false);
}

void MoneyBag::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    SetInteractionEnabled(false);
    Need<Collider>().SetEnabled(false);
    if (auto* outline = GetComponent<player::OutlinableFerrow>()) outline->DisableOutline();
    OpenLid(0.6f);
    // The lid turns for 0.6 seconds and the money can be taken after 1, so 0.4 seconds after the
    // lid has come to rest.
    Tween::Call(*this, 1, [this] { moneyBagMoneys->SetInteractionEnabled(true); }).InRealTime();
}

void MoneyBag::OpenLid(float seconds) { Tween::TurnLocal(*lid, Vec3(-105, 0, 0), seconds).InRealTime(); }

}  // namespace office
