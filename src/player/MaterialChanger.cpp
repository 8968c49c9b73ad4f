#include "player/MaterialChanger.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"

namespace player {

using namespace engine;

REGISTER_ASSET(MaterialChangerInfo)
REGISTER_COMPONENT(MaterialChanger)

Material& MaterialChangerInfo::Changed(Material& material) {
    Copy& copy = copies[&material];
    if (copy.material && copy.version == material.Version()) return *copy.material;
    copy = {std::make_unique<Material>(material), material.Version()};
    const auto set = [&](const auto& changes) {
        for (const auto& [name, value] : changes)
            if (!copy.material->Set(name, value)) LogWarning(Id(), ": a material has no value '", name, "'");
    };
    set(values);
    set(colors);
    return *copy.material;
}

std::vector<Ref<Model>> MaterialChanger::Models() const {
    if (!m_Renderers.empty()) return m_Renderers;
    const std::vector<Model*> all = GetComponentsInChildren<Model>(true);
    return {all.begin(), all.end()};
}

void MaterialChanger::SetMaterialWithEffects() {
    SetDefaultMaterial();
    if (!m_Info) return;
    for (const Ref<Model>& model : Models()) {
        if (!model) continue;
        std::vector<Ref<Material>> materials = model->Materials();
        changed.push_back({model, materials});
        for (Ref<Material>& material : materials) material = &m_Info->Changed(*material);
        model->SetMaterials(materials);
    }
}

void MaterialChanger::SetOverrideMaterial(Material* material) {
    SetDefaultMaterial();
    for (const Ref<Model>& model : Models()) {
        if (!model) continue;
        changed.push_back({model, {}});
        model->CoverWith(material);
    }
}

void MaterialChanger::SetDefaultMaterial() {
    for (const Worn& one : std::exchange(changed, {})) {
        if (!one.model) continue;
        one.model->CoverWith(nullptr);
        one.model->SetMaterials(one.materials);
    }
}

}  // namespace player
