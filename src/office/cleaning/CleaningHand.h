#pragma once

#include "engine/graphics/Particles.h"
#include "engine/physics/physics.h"
#include "engine/sound/AudioSource.h"
#include "player/characterModules.h"

namespace office {

/// A cleaning tool of the hand wheel, at the root of its Wieldable: works on what the player looks at for as long as
/// the button is held.
class CleaningHand : public engine::Component, public player::IUseHandler {
public:
    void Use(player::UsePhase phase) override;

protected:
    void EachFrame() override;
    void WhenDisabled() override { Stop(); }

    virtual void Clean(engine::Vec3 place) = 0;  // each frame
    virtual void Stop();

    /// The dirt whose trigger lies there; null when there is none.
    template <class Dirt>
    static Dirt* DirtAt(engine::Vec3 place) {
        for (const engine::Collider* found : engine::Physics::OverlapSphere(place, 0.12f, {}, engine::Triggers::With))
            if (auto* dirt = found->GetComponent<Dirt>()) return dirt;
        return nullptr;
    }

    engine::Ref<engine::Particles> puff;  // where it works
    engine::Ref<engine::AudioSource> me_Sound;

private:
    float maxRayDistance = 3;  // metres
    bool clening = false;

    BOOST_DESCRIBE_CLASS(CleaningHand, (engine::Component), (), (puff, me_Sound), (maxRayDistance))
};

}  // namespace office
