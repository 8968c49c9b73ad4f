#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/object/Component.h"

#include <map>
#include <memory>
#include <string>

namespace engine {

/// Bends the Model beside it towards other shapes: a switch that is pressed in, a wrapper that opens.
///
///     "Model": { "shape": "shop/switch" }, "Morph": { "towards": { "pressed": "shop/switch_pressed" } }
///
/// The shapes must have the same corners in the same order: write them with the same bodies and other numbers.
class Morph : public Component {
public:
    /// 0: not at all, 1: all the way; beyond that it goes on.
    void SetWeight(const std::string& name, float weight);
    float Weight(std::string_view name) const;
    /// Gives the model another shape, and with it what it bends towards under this name.
    void SetShapes(std::string model, const std::string& name, std::string other);

protected:
    void LateFrame() override;

private:
    std::map<std::string, ShapeName> towards;
    std::map<std::string, float> weights;
    std::shared_ptr<const Mesh> plain;  // the model's own
    bool changed = true;                // since the model was last bent

    BOOST_DESCRIBE_CLASS(Morph, (Component), (SetWeight), (), (towards, weights))
};

}  // namespace engine
