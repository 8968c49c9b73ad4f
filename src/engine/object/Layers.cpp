#include "engine/object/Layers.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/DataCheck.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <array>
#include <stdexcept>

namespace engine {
namespace {

struct Table {
    std::array<std::string, Layers::count> names;
    std::array<std::uint32_t, Layers::count> hits;
    bool unreadable = false;  // then every name is the first layer: one line in the log is enough
};

Table Load() {
    Table table;
    table.hits.fill(0xFFFFFFFFu);
    table.names[0] = "Default";
    const auto file = DataFolder() / "layers.json";
    if (!std::filesystem::exists(file)) return table;
    DataReader reader("layers.json");
    try {
        const Json content = ReadJson(file);
        const auto names = content.at("names").get<std::vector<std::string>>();
        if (names.size() > Layers::count) reader.Problem("there can be no more than 32 layers");
        std::copy_n(names.begin(), std::min<std::size_t>(names.size(), Layers::count), table.names.begin());
        const auto find = [&](const std::string& name) {
            const auto found = std::find(table.names.begin(), table.names.end(), name);
            if (found == table.names.end()) throw FileError("there is no layer '" + name + "'");
            return static_cast<std::size_t>(found - table.names.begin());
        };
        for (const auto& pair : content.at("ignore").get<std::vector<std::array<std::string, 2>>>()) {
            const std::size_t a = find(pair[0]), b = find(pair[1]);
            table.hits[a] &= ~(1u << b);
            table.hits[b] &= ~(1u << a);
        }
    } catch (const std::exception& e) {
        reader.Problem(e.what());
        table.unreadable = table.names[1].empty();
    }
    return table;
}

std::unique_ptr<Table> loaded;
Table& Get() {
    if (!loaded) loaded = std::make_unique<Table>(Load());
    return *loaded;
}

const bool checked = DataCheck::Register("layers.json", [] { Load(); });

}  // namespace

int Layers::Find(std::string_view name) {
    const auto& names = Get().names;
    const auto found = std::find(names.begin(), names.end(), name);
    if (name.empty() || found == names.end()) return Get().unreadable ? 0 : -1;
    return static_cast<int>(found - names.begin());
}
const std::string& Layers::Name(int layer) { return Get().names.at(static_cast<std::size_t>(layer)); }
bool Layers::Collide(int a, int b) { return (CollisionMask(a) >> b) & 1u; }
std::uint32_t Layers::CollisionMask(int layer) { return Get().hits.at(static_cast<std::size_t>(layer)); }
void Layers::Clear() { loaded.reset(); }

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask = None();
    for (const std::string_view name : names) {
        const int layer = Layers::Find(name);
        if (layer < 0) throw std::invalid_argument("there is no layer '" + std::string(name) + "'");
        mask.bits |= 1u << layer;
    }
    return mask;
}

void ReadData(const Json& value, LayerIndex& out, DataReader& reader) {
    const int layer = value.is_string() ? Layers::Find(value.get_ref<const std::string&>()) : -1;
    if (layer < 0) reader.Problem("expected the name of a layer in layers.json");
    else out.index = layer;
}

void ReadData(const Json& value, LayerMask& out, DataReader& reader) {
    if (value == "All") return void(out = LayerMask::All());
    if (!value.is_array()) return reader.Problem("expected a list of layers, or \"All\"");
    LayerMask mask = LayerMask::None();
    for (const Json& name : value) {
        LayerIndex layer;
        ReadData(name, layer, reader);
        mask.bits |= 1u << layer.index;
    }
    out = mask;
}

}  // namespace engine
