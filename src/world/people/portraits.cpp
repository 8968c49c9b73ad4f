// Pictures of people for screens: "person:7" for anybody, "person:7/cashier" in the clothes of a role. The same number
// gives the same person as Person::Dress.

#include "engine/animation/Figure.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/MeshPicture.h"
#include "world/people/People.h"

#include <charconv>
#include <stdexcept>

namespace world {
namespace {

engine::Picture PaintPortrait(std::string_view name) {
    std::uint32_t seed = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), seed);
    const std::string_view rest(end, static_cast<std::size_t>(name.data() + name.size() - end));
    if (error != std::errc() || (!rest.empty() && rest.front() != '/'))
        throw std::runtime_error("'" + std::string(name) + "' is no number of a person");

    const People& people = People::Get();
    const Look look = people.Draw(seed, std::string(rest.substr(rest.empty() ? 0 : 1)));
    engine::Mesh mesh;
    for (const auto& [category, part] : people.Build(look).parts)
        if (part) mesh.Append(part->meshes[0]);
    const float top = mesh.GetBounds().max.y;  // hair and hats included
    return DrawMesh(mesh, {192, 192}, {{0.3f, 0.04f, 1}, {0, top - 0.31f, 0}, 0.66f});
}

[[maybe_unused]] const bool added = [] {
    engine::Image::AddSource("person:", PaintPortrait);
    return true;
}();

}  // namespace
}  // namespace world
