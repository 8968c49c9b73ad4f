#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"
#include "engine/graphics/Material.h"
#include "engine/object/Layers.h"
#include "engine/text/Texts.h"

namespace survival {

using PlaceableReference = int;  // a placeable's id; PlaceableDatabase::GetPlaceableById

/// What the catalogue says of something that is built outdoors; the rest is in Buildable. Not the shop's furniture,
/// which is bought.
class BuildingPlaceable : public engine::Component {
public:
    int m_PlaceableId = 0;
    std::string m_PlaceableName;  // for look-ups
    engine::TextEntry m_PlaceableTitle, m_PlaceableDescription;
    std::string m_PlaceableIcon;

private:
    BOOST_DESCRIBE_CLASS(BuildingPlaceable, (engine::Component),
                         (m_PlaceableId, m_PlaceableName, m_PlaceableTitle, m_PlaceableDescription, m_PlaceableIcon),
                         (), ())
};

/// Everything that can be built, and what building needs to know of the world. Published by the main menu, as all
/// single assets are.
class PlaceableDatabase : public core::SingletonScriptableObject<PlaceableDatabase> {
public:
    /// The category through which building goes step by step: floors, walls, roofs.
    static constexpr std::string_view k_CustomBuildingCategoryName = "Custom Building";

    struct Category {
        std::string Name;
        std::vector<engine::Ref<engine::Template>> Placeables;
        BOOST_DESCRIBE_CLASS(Category, (), (Name, Placeables), (), ())
    };

    engine::Ref<engine::Material> m_PlacementAllowedMaterial,
        m_PlacementDeniedMaterial;              // worn by what is not built yet
    engine::LayerMask m_EntityMask;             // who may be in the way
    engine::Ref<engine::Template> m_Structure;  // what holds the parts of a hut together
    // Single layers, not masks:
    engine::LayerIndex m_BuildableMask;         // of what stands
    engine::LayerIndex m_BuildablePreviewMask;  // of what is not built yet

    // These are the templates' own components, to be copied. Null when there is none.
    static const BuildingPlaceable* GetPlaceableById(int id);
    static const BuildingPlaceable* GetPlaceableByName(std::string_view name);
    static const Category* GetCategory(std::string_view name);
    /// -1 when it isn't in there.
    static int GetIndexInCategory(int placeableId, std::string_view categoryName);

private:
    std::vector<Category> m_PlaceableCategories;

    BOOST_DESCRIBE_CLASS(PlaceableDatabase, (core::SingletonScriptableObjectBase),
                         (m_PlacementAllowedMaterial, m_PlacementDeniedMaterial, m_EntityMask, m_Structure,
                          m_BuildableMask, m_BuildablePreviewMask),
                         (), (m_PlaceableCategories))
};

}  // namespace survival
