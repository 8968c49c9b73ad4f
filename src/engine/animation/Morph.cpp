/*
 * Blends the corners of a Model's mesh towards other shapes by weight. Changing weights or shapes
 * raises a flag, and the late part of the frame then builds one bent mesh from the kept plain one,
 * so several changes in a frame cost a single rebuild.
 */
#include "engine/animation/Morph.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

#include <algorithm>

namespace engine {

void Morph::SetWeight(const std::string& name, float weight) {
    if (!towards.contains(name)) return LogWarning(Object().Path(), " can't be bent towards '", name, "'");
    changed |= weights[name] != weight;
    weights[name] = weight;
}

float Morph::Weight(std::string_view name) const {
    const auto found = weights.find(std::string(name));
    return found == weights.end() ? 0 : found->second;
}

void Morph::SetShapes(std::string model, const std::string& name, std::string other) {
    Need<Model>().SetShape(std::move(model));
    towards[name].name = std::move(other);
    // The kept mesh belongs to the former shape; the next bend has to fetch the new one.
    plain.reset();
    changed = true;
}

void Morph::LateFrame() {
    if (!changed) return;
    changed = false;
    const bool bends = std::any_of(weights.begin(), weights.end(), [](const auto& w) { return w.second != 0; });
    // With all weights back at 0 but a plain mesh kept, it goes on, to give the model its unbent
    // form again.
    if (!bends && !plain) return;  // never was bent
    Model* model = GetComponent<Model>();
    if (!model) return LogWarning(Object().Path(), " has no Model to bend");
    if (!plain) plain = model->GetMesh();
    if (!plain) return;

    // Weights add offsets to a fresh copy, so nothing piles up over frames: 0 towards 2 at weight
    // 0.5 gives 1.
    auto bent = std::make_shared<Mesh>(*plain);
    for (auto& [name, weight] : weights) {
        if (weight == 0) continue;
        const std::shared_ptr<const Mesh> other = Shapes::Get(towards[name].name);
        if (other->vertices.size() != plain->vertices.size()) {
            LogError("'", towards[name].name, "' and '", model->Shape(), "' have different corners");
            // Later rebuilds skip this shape, and the error isn't repeated until its weight is set
            // again.
            weight = 0;
            continue;
        }
        for (std::size_t i = 0; i < plain->vertices.size(); ++i) {
            bent->vertices[i].position += (other->vertices[i].position - plain->vertices[i].position) * weight;
            bent->vertices[i].normal += (other->vertices[i].normal - plain->vertices[i].normal) * weight;
        }
    }
    for (Vertex& vertex : bent->vertices) vertex.normal = Normalized(vertex.normal);
    model->SetMesh(std::move(bent));
}

REGISTER_COMPONENT(Morph)

}  // namespace engine
