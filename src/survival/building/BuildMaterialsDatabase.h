#pragma once

#include "core/Singletons.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Texts.h"
#include "survival/items/ItemDatabase.h"

namespace survival {

using BuildMaterialReference = int;  // a material's id; BuildMaterialsDatabase::GetBuildingMaterialById

/// What buildings are made of. One unit is one item.
struct BuildingMaterialInfo {
    std::string m_Name;
    int m_Id = 0;
    std::string m_Icon;
    engine::TextEntry m_Title;  // all that counts as it
    engine::TextEntry m_Description;
    ItemReference m_Item = 0;
    engine::SoundClip m_UseAudio;  // when a unit is added to something that is being built
};
BOOST_DESCRIBE_STRUCT(BuildingMaterialInfo, (), (m_Name, m_Id, m_Icon, m_Title, m_Description, m_Item, m_UseAudio))

/// All materials. Published by the main menu, as all single assets are.
class BuildMaterialsDatabase : public core::SingletonScriptableObject<BuildMaterialsDatabase> {
public:
    // Null when there is none.
    static const BuildingMaterialInfo* GetBuildingMaterialById(int id);
    static const BuildingMaterialInfo* GetBuildingMaterialByName(std::string_view name);

private:
    std::vector<BuildingMaterialInfo> m_BuildingMaterials;

    BOOST_DESCRIBE_CLASS(BuildMaterialsDatabase, (core::SingletonScriptableObjectBase), (), (), (m_BuildingMaterials))
};

}  // namespace survival
