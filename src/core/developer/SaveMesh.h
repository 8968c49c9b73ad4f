#pragma once

#include "engine/object/object.h"

namespace core {

/// For developers: writes the shape and the colours of a model as text, which OpenMesh reads.
///
/// A model is a list of parts, one for each colour, with "mo|" between them. A part has six fields with "m|" between
/// them: the corners "x y z" with "v|" between them; their normals with "n|"; the corners of each triangle by number,
/// "0 1 2 0 2 3"; the same once more; "Triangles"; the colour, "r g b a".
class SaveMesh : public engine::Component {
public:
    /// Writes Saves/Car/model.vorlkN, with the index for N, into the player's folder.
    void SaveCar(int carIndex);
    static std::string ModelToStr(const engine::SceneObject& model);

protected:
    void WhenStarted() override;

private:
    engine::Ref<engine::SceneObject> model;  // none: a cube to try it with

    BOOST_DESCRIBE_CLASS(SaveMesh, (engine::Component), (SaveCar), (), (model))
};

}  // namespace core
