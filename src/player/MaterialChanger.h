#pragma once

#include "engine/data/Asset.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Model.h"

#include <map>
#include <string>
#include <vector>

namespace player {

/// What the look of a thing changes to while it is aimed at. Values and colours have the names that engine::Material
/// gives them:
///
///     { "MaterialChangerInfo": { "warm": { "values": { "glow": 0.25 }, "colors": { "color": "#FFE9A8" } } } }
class MaterialChangerInfo : public engine::Asset {
public:
    /// The material with these changes; the same one for all who wear it.
    engine::Material& Changed(engine::Material& material);

private:
    struct Copy {
        std::unique_ptr<engine::Material> material;
        unsigned version = 0;  // of the original
    };

    std::map<std::string, float> values;
    std::map<std::string, engine::Color> colors;
    std::map<const engine::Material*, Copy> copies;

    BOOST_DESCRIBE_CLASS(MaterialChangerInfo, (engine::Asset), (), (), (values, colors))
};

/// Exchanges the materials of models: for changed ones while a thing is aimed at, or all of them for a single one.
class MaterialChanger : public engine::Component {
public:
    void SetMaterialWithEffects();
    void SetOverrideMaterial(engine::Material* material);
    void SetDefaultMaterial();  // as before either of them

private:
    struct Worn {
        engine::Ref<engine::Model> model;
        std::vector<engine::Ref<engine::Material>> materials;  // none: they were only covered
    };
    std::vector<engine::Ref<engine::Model>> Models() const;

    engine::Ref<MaterialChangerInfo> m_Info;              // none: nothing changes
    std::vector<engine::Ref<engine::Model>> m_Renderers;  // none: all on this object and below it
    std::vector<Worn> changed;                            // what it wears by default

    BOOST_DESCRIBE_CLASS(MaterialChanger, (engine::Component),
                         (SetMaterialWithEffects, SetOverrideMaterial, SetDefaultMaterial), (), (m_Info, m_Renderers))
};

}  // namespace player
