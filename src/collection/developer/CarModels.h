#pragma once

#include "core/developer/ModelScreenshot.h"
#include "core/developer/OpenMesh.h"
#include "core/developer/SaveMesh.h"
#include "engine/graphics/Model.h"

namespace collection {

/// For developers: the shape of a car as a text file, and back; and its picture on a transparent ground.
class CarModels : public engine::Component {
public:
    void Save(int car);  // as Saves/Car/model.vorlk105 in the player's folder
    void Open(int car);  // that file, as a car before the player's eyes
    void Photograph(int car);

private:
    void Show(int car);

    engine::Ref<engine::Model> shown;    // for the camera and the file only
    engine::Ref<core::OpenMesh> opened;  // goes before the player's eyes

    BOOST_DESCRIBE_CLASS(CarModels, (engine::Component), (Save, Open, Photograph), (), (shown, opened))
};

}  // namespace collection
