#pragma once

#include "engine/object/object.h"
#include "player/Interactable.h"

namespace office {

/// A recycling bin. It means something only to those who have rubbish in the hand: they choose on the RycleRing into
/// which of the bins it belongs.
class RycleInteract : public player::Interactable {
public:
    /// Where rubbish goes in, in the world.
    engine::Vec3 Mouth() const { return GetTransform().PointToWorld({0, 0.6f, 0}); }
    void ShakeCap();

    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;

private:
    engine::Ref<engine::Transform> cap;  // hangs at its back edge

    BOOST_DESCRIBE_CLASS(RycleInteract, (player::Interactable), (), (), (cap))
};

}  // namespace office
