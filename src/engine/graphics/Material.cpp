#include "engine/graphics/Material.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"

#include <nlohmann/json.hpp>

#include <map>
#include <set>

namespace engine {
namespace {

struct NamedFinish {
    std::string_view name;
    Finish finish;
};
constexpr std::array namedFinishes{
    NamedFinish{"matt", {}},
    NamedFinish{"satin", {0.35f, 0, 0.3f}},
    NamedFinish{"lacquer", {0.8f, 0, 0.9f}},
    NamedFinish{"metal", {0.6f, 1, 0.9f}},
    NamedFinish{"glass", {0.9f, 0, 0.9f, Effect::Glass}},
};

}  // namespace

void ReadData(const Json& value, Finish& out, DataReader& reader) {
    if (value.is_string()) {
        if (!Material::FindFinish(value.get_ref<const std::string&>(), out))
            reader.Problem("expected matt, satin, lacquer, metal, glass or four numbers");
        return;
    }
    std::array<float, 4> shares{};
    ReadData(value, shares, reader);
    if (const auto finish = Finish::From(shares)) out = *finish;
    else reader.Problem("the last of a finish's four numbers is 0, 0.2 (flakes), 0.4 (pearl), 0.7 (glass) or 1 (lit)");
}

REGISTER_ASSET(Material)

Material::Material(const Material& other) {
    color = other.color;
    texture = other.texture;
    clear = other.clear;
    bounce = other.bounce;
    offset = other.offset;
    nightOffset = other.nightOffset;
    glow = other.glow;
    nightGlow = other.nightGlow;
    finish = other.finish;
    image = other.image;
}

Material& Material::Get(std::string_view name) {
    if (Material* found = Assets::Find<Material>(name)) return *found;
    if (Image::IsPainted(name)) {
        static auto& painted = *new std::map<std::string, Material, std::less<>>;
        const auto [made, isNew] = painted.try_emplace(std::string(name));
        if (isNew) made->second.texture = name;
        return made->second;
    }
    static std::set<std::string, std::less<>> missed;
    if (!missed.contains(name)) {
        missed.emplace(name);
        LogError("There is no material '", name, "'");
    }
    return Plain();
}

Material& Material::Plain() {
    static Material& plain = *new Material;
    return plain;
}

bool Material::FindFinish(std::string_view name, Finish& out) {
    for (const NamedFinish& named : namedFinishes) {
        if (named.name != name) continue;
        out = named.finish;
        return true;
    }
    return false;
}

void Material::SetColor(Color value) {
    if (color == value) return;
    color = value;
    Changed();
}

const std::shared_ptr<Image>& Material::GetImage() const {
    if (!image && !texture.empty()) image = Image::Get(texture);
    return image;
}

void Material::SetImage(std::shared_ptr<Image> value) {
    if (image == value) return;
    texture.clear();
    image = std::move(value);
    Changed();
}

void Material::SetTexture(std::string name) {
    if (texture == name) return;
    texture = std::move(name);
    image.reset();
    Changed();
}

void Material::SetTextureOffset(Vec2 value) {
    if (offset == value) return;
    offset = value;
    Changed();
}

void Material::SetGlow(float value) {
    if (glow == value) return;
    glow = value;
    Changed();
}

void Material::SetFinish(std::optional<Finish> value) {
    if (finish == value) return;
    finish = value;
    Changed();
}

bool Material::Set(std::string_view name, float value) {
    if (name == "glow") SetGlow(value);
    else if (name == "opacity") SetOpacity(value);
    else if (name == "offsetX") SetTextureOffset({value, offset.y});
    else if (name == "offsetY") SetTextureOffset({offset.x, value});
    else return false;
    return true;
}

bool Material::Set(std::string_view name, Color value) {
    if (name != "color") return false;
    SetColor(value);
    return true;
}

}  // namespace engine
