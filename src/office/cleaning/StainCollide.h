#pragma once

#include "engine/graphics/Particles.h"
#include "engine/object/Component.h"

namespace office {

/// A stain on the floor. It pales while it is scrubbed, and what is left of it goes by itself.
class StainCollide : public engine::Component {
public:
    bool IsClean() const { return cleaned; }
    void Scrub();  // for one frame
    void ClearStain();

private:
    engine::Ref<engine::Particles> sparkle;  // when it is gone
    float fadeSpeed = 0.5f;                  // share that a second of scrubbing takes
    bool cleaned = false;

    BOOST_DESCRIBE_CLASS(StainCollide, (engine::Component), (ClearStain), (), (sparkle, fadeSpeed))
};

}  // namespace office
