#pragma once

#include "engine/data/DataReader.h"

#include <string>
#include <vector>

namespace engine {

/// Turns object trees of data files into scene objects, in two steps, so that references may point anywhere: first all
/// objects and components are made, then their fields are filled in. The caller holds a World::Building and wakes them.
class ObjectLoader {
public:
    SceneObject* Make(const Json& content, const std::string& file, Transform* parent, bool asTemplate = false);
    void Fill();

private:
    struct Unread {
        Referable* component;
        const Type* type;
        const Json* fields;
        SceneObject* object;
        std::string file, place;
    };

    SceneObject* MakeObject(const Json& content, DataReader& reader, Transform* parent, bool asTemplate);
    void Apply(const Json& content, SceneObject& object, DataReader& reader, bool overCopy);

    std::string file, place;
    std::vector<Unread> unread;
};

}  // namespace engine
