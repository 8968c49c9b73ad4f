#pragma once
// What things look like, written in a few lines of data. docs/shapes.md teaches the language of the files.

#include "engine/data/Type.h"
#include "engine/graphics/mesh.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// How finely a shape is built: Far is for what stands beyond 12 m, Hand for what is held before the eyes.
enum class Detail { Far, Near, Hand };

/// A plain body inside a shape, in the shape's own space. It blocks light for the baker, and walkers and things for the
/// physics, so that nothing has to be described twice.
struct Solid {
    enum class Kind { Box, Cylinder, Ball };  // a cylinder stands along its own y; a ball may be longer than wide

    Kind kind = Kind::Box;
    Vec3 center{0}, size{1};  // whole lengths, not halves
    Quat turn{noTurn};
    Color color;           // what it throws back of the light that falls on it
    float glow = 0;        // lit windows and bulbs: 1 is a bright window
    bool collides = true;  // false: flat prints, trim, leaves
    bool shades = true;    // false: glass, trim, everything under 25 cm
    bool hides = false;    // a box that nobody looks through, from no side and at no distance
};

/// All shapes by name. "shop/counter" is built from data/shapes/shop/counter.json at the first question and kept; a
/// name with a prefix, such as "car:dune_hopper", is built by whoever added that source. Main thread only; what is
/// handed out may be read by any.
///
/// The name of a mesh part is the name of its material in data/assets/materials.json; the corners' colours tint it.
class Shapes {
public:
    /// Never null: an unknown or broken shape is a problem in the log and a plain small box.
    static std::shared_ptr<const Mesh> Get(std::string_view name, Detail detail = Detail::Near);
    /// The bodies inside a shape; of one from a source, the box around it.
    static std::shared_ptr<const std::vector<Solid>> Solids(std::string_view name);
    static bool Exists(std::string_view name);
    /// Whether there is more to see from nearby: files know no Hand version, sources do.
    static bool HasFinest(std::string_view name);

    /// Builds the shape called `name` (without the prefix), or gives nothing when there is none.
    using Source = std::function<std::optional<Mesh>(std::string_view name, Detail detail)>;
    /// Names that begin with `prefix` and a colon come from `build`. Meant for static objects of a .cpp:
    ///
    ///     static const bool added = Shapes::AddSource("car", BuildCar);
    static bool AddSource(std::string prefix, Source build);

    /// Drops what was built; the next question reads the files again.
    static void Clear();
};

/// The name of a shape, for fields of components: the data check finds those that don't exist.
struct ShapeName {
    std::string name;
    operator const std::string&() const { return name; }
};
void ReadData(const Json& value, ShapeName& out, DataReader& reader);

}  // namespace engine
