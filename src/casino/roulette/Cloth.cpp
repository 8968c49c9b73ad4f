/*
 * Makes the places of the cloth from two lists and keeps track of the one pointed at and the
 * winning number. A change of either goes through RenewLights, which works out the light of each
 * place afresh. The sum over a pile is instead placed anew each frame. Clicks come from the places
 * and leave through onClicked.
 */
#include "casino/roulette/Cloth.h"

#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(Cloth)

void Cloth::WhenCreated() {
    for (const auto* some : {&places, &zeros}) AddPlaces(*some);
}

void Cloth::AddPlaces(const std::vector<Place>& some) {
    for (const Place& place : some) {
        // Inactive until its fields are filled, so that the place doesn't go to work without its
        // numbers and cloth.
        SceneObject& object = World::Get().CreateInactive("Place", &GetTransform());
        object.GetTransform().SetLocalPosition({place.at.x, 0, place.at.y});
        const bool onLine = std::min(place.size.x, place.size.y) < 0.05f;  // those lie above the others
        auto& area = object.AddComponent<BoxCollider>();
        area.SetTrigger(true);
        area.SetSize({place.size.x, onLine ? 0.01f : 0.005f, place.size.y});
        auto& space = object.AddComponent<BetSpace>();
        space.betType = place.type;
        space.winningNumbers = place.numbers;
        space.size = place.size;
        space.cloth = this;
        spaces.emplace_back(&space);
        object.SetActive(true);
    }
}

void Cloth::PointAt(BetSpace* space) {
    pointed = space;
    RenewLights();
}

void Cloth::ShowWinner(int number) {
    winner = number;
    RenewLights();
}

void Cloth::RenewLights() {
    for (const auto& space : spaces) {
        const bool isNumber = space->betType == BetType::Straight;
        // Read for places of other types too, so each needs at least one number.
        const int number = space->winningNumbers.front();
        // Pointing at a split of 8 and 11 lights the split and the single places 8 and 11. Of the
        // places that cover the winner, just its single one is lit.
        space->Light(space == pointed || (isNumber && (number == winner || (pointed && pointed->Covers(number)))));
    }
}

/// The sum stands over the pile, also while the camera moves.
void Cloth::LateFrame() {
    const Camera* camera = Camera::Main();
    const bool shown = camera && pointed && pointed->GetValue() > 0;
    toolTip->Object().SetActive(shown);
    if (!shown) return;
    toolTipText->SetText(FormatDollars(pointed->GetValue()));
    const Canvas* canvas = toolTip->GetCanvas();
    constexpr float above = 20;
    // The gap is 20 units of the canvas, turned into pixels: at 1.5 pixels a unit it is 30.
    toolTip->MoveToScreen(Vec2(camera->WorldToScreen(pointed->Top())) +
                          Vec2(0, canvas ? above * canvas->PixelsPerUnit() : above));
}

// LateFrame can't hide the sum once the cloth is off, so it is done here. The winner's light
// stays.
void Cloth::WhenDisabled() {
    PointAt(nullptr);
    if (toolTip) toolTip->Object().SetActive(false);
}

}  // namespace casino
