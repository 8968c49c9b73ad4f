#pragma once

#include "player/characterModules.h"

namespace survival {

class BuildablePreview;

/// Gives what is planned the material that the character has: one from the arms, or one of each kind from the pockets.
/// What is sold ready-made costs money instead.
class InventoryMaterialsHandler : public player::CharacterBehaviour, public player::IInventoryMaterialsHandler {
public:
    void AddMaterial(engine::Component* structure) override;

private:
    bool AddFromArms() const;
    bool AddFromPockets(BuildablePreview& structure) const;

    BOOST_DESCRIBE_CLASS(InventoryMaterialsHandler, (player::CharacterBehaviour), (), (), ())
};

}  // namespace survival
