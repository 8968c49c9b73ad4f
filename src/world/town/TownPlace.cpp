#include "world/town/TownPlace.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "player/Player.h"

namespace world {

REGISTER_COMPONENT(TownPlace)

void TownPlace::WhenCreated() {
    std::erase(known, nullptr);
    known.emplace_back(this);
}

std::vector<const TownPlace*> TownPlace::All() {
    std::vector<const TownPlace*> all;
    for (const auto& place : known)
        if (place) all.push_back(place.Get());
    return all;
}

const TownPlace* TownPlace::Find(std::string_view name) {
    for (const TownPlace* place : All())
        if (place->Name() == name) return place;
    return nullptr;
}

bool TownPlace::IsPlayerNear() const {
    constexpr float near = 6;  // metres
    const player::Player* player = player::Player::LocalPlayer();
    return player && glm::distance(player->GetTransform().Position(), GetTransform().Position()) < near;
}

}  // namespace world
