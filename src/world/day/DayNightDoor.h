#pragma once

#include "world/home/Door.h"

namespace world {

/// A door that stays shut from the end of the day until the shop opens. It shuts by itself, unless the player is near.
class DayNightDoor : public Door {
public:
    void OnInteract(player::ICharacter& character) override;

protected:
    void WhenCreated() override;

private:
    void OnShopOpens();
    void OnShopIsClosing();

    engine::TextEntry closedDescriptiontext;  // shown while the shop is closed
    bool closedShop = false;

    BOOST_DESCRIBE_CLASS(DayNightDoor, (Door), (), (), (closedDescriptiontext))
};

}  // namespace world
