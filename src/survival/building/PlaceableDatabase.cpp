#include "survival/building/PlaceableDatabase.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_COMPONENT(BuildingPlaceable)
REGISTER_ASSET(PlaceableDatabase)

namespace {

const BuildingPlaceable* PlaceableOf(const engine::Template* pattern) {
    return pattern ? pattern->Original().GetComponent<BuildingPlaceable>() : nullptr;
}

template <class Fits>
const BuildingPlaceable* FindIn(const std::vector<PlaceableDatabase::Category>& categories, Fits fits) {
    for (const auto& category : categories)
        for (const auto& pattern : category.Placeables)
            if (const BuildingPlaceable* placeable = PlaceableOf(pattern); placeable && fits(*placeable))
                return placeable;
    return nullptr;
}

}  // namespace

const BuildingPlaceable* PlaceableDatabase::GetPlaceableById(int id) {
    return Instance() ? FindIn(Instance()->m_PlaceableCategories,
                               [&](const BuildingPlaceable& placeable) { return placeable.m_PlaceableId == id; })
                      : nullptr;
}

const BuildingPlaceable* PlaceableDatabase::GetPlaceableByName(std::string_view name) {
    return Instance() ? FindIn(Instance()->m_PlaceableCategories,
                               [&](const BuildingPlaceable& placeable) { return placeable.m_PlaceableName == name; })
                      : nullptr;
}

const PlaceableDatabase::Category* PlaceableDatabase::GetCategory(std::string_view name) {
    if (const PlaceableDatabase* database = Instance())
        for (const Category& category : database->m_PlaceableCategories)
            if (category.Name == name) return &category;
    return nullptr;
}

int PlaceableDatabase::GetIndexInCategory(int placeableId, std::string_view categoryName) {
    if (const Category* category = GetCategory(categoryName))
        for (std::size_t i = 0; i < category->Placeables.size(); ++i)
            if (const BuildingPlaceable* placeable = PlaceableOf(category->Placeables[i]);
                placeable && placeable->m_PlaceableId == placeableId)
                return static_cast<int>(i);
    return -1;
}

}  // namespace survival
