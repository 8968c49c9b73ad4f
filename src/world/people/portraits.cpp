// Pictures of people for screens: "person:7" for anybody, "person:7/cashier" in the clothes of a role, and
// "person:7/cashier/sky/sun" with a shirt and an apron in these colours. The same number gives the same person as
// Person::Dress.

#include "engine/animation/Figure.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/MeshPicture.h"
#include "world/people/People.h"

#include <algorithm>
#include <array>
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

    std::array<std::string, 4> parts;  // before the first stroke there is nothing
    for (std::size_t i = 0; const char letter : rest)
        if (letter == '/') i = std::min(i + 1, parts.size() - 1);
        else parts[i] += letter;

    const People& people = People::Get();
    Look look = people.Draw(seed, parts[1]);
    WearUniform(look, parts[2], parts[3]);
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
