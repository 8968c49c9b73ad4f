#include "survival/building/HutRoof.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/time/Time.h"
#include "survival/building/StructureManager.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(HutRoof)

void HutRoof::EachFrame() {
    constexpr float pause = 0.5f;  // seconds
    constexpr float floor = 2.5f;  // metres
    if (!Time::Reached(nextLook)) return;
    nextLook = Time::now + pause;
    const auto isPlaced = [](const Buildable& part) {
        return part.ActivationState() == BuildableActivationState::Placed;
    };
    const auto& roof = Need<Buildable>();
    if (!roof.ParentStructure || !isPlaced(roof)) return;
    std::string shape = "buildables/hut_roof";
    for (const auto& [side, way] :
         {std::pair{"right", right}, {"left", -right}, {"front", forward}, {"back", -forward}}) {
        const Vec3 next = GetTransform().PointToWorld(way * floor);
        const auto parts = roof.ParentStructure->Buildables();
        if (std::ranges::any_of(parts, [&](const auto& part) {
                return part->template GetComponent<HutRoof>() && isPlaced(*part) &&
                       glm::distance(part->GetTransform().Position(), next) < floor / 4;
            }))
            shape += std::string(" ") + side + "=0";
    }
    if (auto& model = Need<Model>(); model.Shape() != shape) model.SetShape(shape);
}

}  // namespace survival
