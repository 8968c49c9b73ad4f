#pragma once

#include "engine/object/object.h"

#include <map>

namespace casino {

/// A pile of chips on the cloth, of as few as make the sum.
class ChipStack : public engine::Component {
public:
    static constexpr float width = 0.084f, thickness = 0.0143f;  // of a chip, in metres

    static ChipStack& On(engine::Transform& place);
    static std::string ShapeOf(int chip, int count = 1);

    void SetValue(int dollars);
    /// Grows to what was won, and is swept off the table.
    void Win(int dollars, engine::Vec3 sweptTo);
    engine::Vec3 Top() const;

private:
    /// `largest`: of the chips it is made of, in dollars.
    void Build(int dollars, int largest);

    std::map<int, engine::Ref<engine::SceneObject>> chips;  // by what one of them is worth
    float height = 0;

    BOOST_DESCRIBE_CLASS(ChipStack, (engine::Component), (), (), ())
};

}  // namespace casino
