#pragma once

#include "engine/data/Asset.h"
#include "engine/object/World.h"

namespace engine {

/// An object tree that is copied into the scene as often as needed. Each file in data/templates holds one:
///
///     // data/templates/people/wanderer.json
///     { "template": "people/person", "name": "Wanderer", "Wanderer": {} }
///
/// or, under "templates", many small ones by name. The id is "people/wanderer". A file may give a "number"; else the
/// number follows from the id.
class Template final : public Asset {
public:
    static Template* Find(std::string_view id);  // null when there is none
    static Template* Find(int number);
    static const std::vector<Template*>& All();

    int Number() const { return number; }
    /// The pattern itself, to read its components. It never runs.
    SceneObject& Original() const;
    /// An image of the shape that its root shows, "shape:shop/bin"; empty when it shows none. Makes nothing.
    std::string Picture() const;

    static void Clear();

private:
    friend class TemplateStore;
    int number = 0;
    std::string file, entry;
    mutable Ref<SceneObject> original;

    BOOST_DESCRIBE_CLASS(Template, (Asset), (), (), ())
};

inline SceneObject& Instantiate(const Template& pattern, Transform* parent = nullptr) {
    return World::Get().Copy(pattern.Original(), parent);
}
inline SceneObject& Instantiate(const Template& pattern, Vec3 position, Quat rotation, Transform* parent = nullptr) {
    return World::Get().Copy(pattern.Original(), position, rotation, parent);
}

}  // namespace engine
