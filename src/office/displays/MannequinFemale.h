#pragma once

#include "engine/graphics/Model.h"

namespace office {

/// One garment in its colours: values for its shape, such as "main=coral".
struct ClothingSkins {
    std::vector<std::string> Skins;
    BOOST_DESCRIBE_CLASS(ClothingSkins, (), (Skins), (), ())
};

/// A dummy that stands dressed from the beginning. Its template lists what there is, and each copy chooses by number:
///
///     { "template": "old_office/mannequin", "MannequinFemale": { "sBottomType": 1, "sBottomSkin": 2 } }
class MannequinFemale : public engine::Component {
protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Model> mannequinMesh, topMesh, bottomMesh;      // the last two may be missing
    std::vector<std::string> mannequinMeshes, topMeshes, bottomMeshes;  // shapes
    std::vector<ClothingSkins> topSkins, bottomSkins;                   // for each of them
    int sMannequinType = 0;
    int sTopType = -1, sBottomType = -1;  // -1: none
    int sTopSkin = 0, sBottomSkin = 0;

    BOOST_DESCRIBE_CLASS(MannequinFemale, (engine::Component), (), (),
                         (mannequinMesh, topMesh, bottomMesh, mannequinMeshes, topMeshes, bottomMeshes, topSkins,
                          bottomSkins, sMannequinType, sTopType, sBottomType, sTopSkin, sBottomSkin))
};

}  // namespace office
