#include "survival/building/BuildMaterialsDatabase.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_ASSET(BuildMaterialsDatabase)

const BuildingMaterialInfo* BuildMaterialsDatabase::GetBuildingMaterialById(int id) {
    if (const BuildMaterialsDatabase* database = Instance())
        for (const BuildingMaterialInfo& material : database->m_BuildingMaterials)
            if (material.m_Id == id) return &material;
    return nullptr;
}

const BuildingMaterialInfo* BuildMaterialsDatabase::GetBuildingMaterialByName(std::string_view name) {
    if (const BuildMaterialsDatabase* database = Instance())
        for (const BuildingMaterialInfo& material : database->m_BuildingMaterials)
            if (material.m_Name == name) return &material;
    return nullptr;
}

}  // namespace survival
