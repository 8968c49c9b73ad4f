#pragma once

#include "engine/object/object.h"

namespace core {

/// For developers: shows a model that SaveMesh wrote.
class OpenMesh : public engine::Component {
public:
    /// Reads model.vorlk of the player's folder, if it is there, in place of what was shown before, and shows it here.
    void OnClickOpen();
    /// An object with a child for each part, turned left to right. What can't be read stays empty, with a warning.
    static engine::SceneObject& StrToModel(std::string_view text);

private:
    engine::Ref<engine::SceneObject> model;

    BOOST_DESCRIBE_CLASS(OpenMesh, (engine::Component), (OnClickOpen), (), (model))
};

}  // namespace core
