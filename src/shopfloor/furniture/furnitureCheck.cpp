// What the data check asks of furniture: the player aims at each board by its box. Where the front of that lies in
// the same plane as the furniture's own, chance decides which of the two is hit.

#include "engine/data/DataCheck.h"
#include "engine/data/DataReader.h"
#include "engine/data/Template.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Shapes.h"
#include "engine/physics/Collider.h"
#include "player/Interactable.h"

namespace shopfloor {
namespace {

using namespace engine;

/// Whether two bodies have their fronts in the same plane, at places where both could be hit.
bool ShareFront(const Bounds& a, const Bounds& b) {
    constexpr float apart = 0.004f;  // metres
    const Vec3 both = glm::min(a.max, b.max) - glm::max(a.min, b.min);
    return std::abs(a.max.z - b.max.z) < apart && both.x > apart && both.y > apart;
}

void CheckBoards(const Template& pattern) {
    const SceneObject& furniture = pattern.Original();
    const Model* look = furniture.GetComponent<Model>();
    if (!look || !furniture.GetComponent<ShapeCollider>()) return;
    const Mat4 toFurniture = furniture.GetTransform().ToLocal();
    const auto solids = Shapes::Solids(look->Shape());
    for (const auto* board : furniture.GetComponentsInChildren<player::Interactable>(true)) {
        const auto* box = board->GetComponent<BoxCollider>();
        if (!box || &board->Object() == &furniture) continue;
        const Bounds room = Bounds{box->Center() - box->Size() / 2.0f, box->Center() + box->Size() / 2.0f}.Transformed(
            toFurniture * board->GetTransform().ToWorld());
        const bool isUnclear = std::any_of(solids->begin(), solids->end(), [&](const Solid& solid) {
            const Bounds whole{-solid.size / 2.0f, solid.size / 2.0f};
            return solid.collides && ShareFront(room, whole.Transformed(glm::translate(Mat4(1), solid.center) *
                                                                        glm::mat4_cast(solid.turn)));
        });
        if (isUnclear)
            DataReader("templates, " + pattern.Id())
                .Problem("'" + board->Object().Name() +
                         "' has its front in the same plane as the furniture: one can't aim at it");
    }
}

const bool registered = DataCheck::Register("templates", [] {
    for (const Template* pattern : Template::All()) CheckBoards(*pattern);
});

}  // namespace
}  // namespace shopfloor
