#include "engine/graphics/Model.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Scenery.h"
#include "engine/object/Transform.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

void ReadData(const Json&, std::shared_ptr<const Mesh>&, DataReader& reader) {
    reader.Problem("a mesh comes from code; data names a shape");
}

REGISTER_COMPONENT(Model)

namespace {

/// The names of the parts, each once.
std::vector<const std::string*> Slots(const Mesh& mesh) {
    std::vector<const std::string*> names;
    for (const MeshPart& part : mesh.parts)
        if (std::none_of(names.begin(), names.end(), [&](const std::string* n) { return *n == part.material; }))
            names.push_back(&part.material);
    return names;
}

}  // namespace

void Model::SetShape(std::string name) {
    shape.name = std::move(name);
    made.reset();
    Changed();
}

void Model::SetMesh(std::shared_ptr<const Mesh> newMesh) {
    made = std::move(newMesh);
    Changed();
}

std::shared_ptr<const Mesh> Model::GetMesh(Detail detail) const {
    if (made || shape.name.empty()) return made;
    return Shapes::Get(shape.name, detail);
}

Bounds Model::LocalBounds() const {
    const auto mesh = GetMesh();
    return mesh ? mesh->GetBounds() : Bounds();
}

Bounds Model::WorldBounds() const { return LocalBounds().Transformed(GetTransform().ToWorld()); }

int Model::SlotCount() const {
    const auto mesh = GetMesh();
    return mesh ? static_cast<int>(Slots(*mesh).size()) : 0;
}

int Model::FindSlot(std::string_view word) const {
    const int count = SlotCount();
    for (int i = 0; i < count; i++)
        if (SlotName(i) == word) return i;
    for (int i = 0; i < count; i++)
        if (SlotName(i).find(word) != std::string::npos) return i;
    return -1;
}

std::string Model::SlotName(int slot) const {
    const auto mesh = GetMesh();
    if (slot < 0 || slot >= SlotCount()) throw std::out_of_range(Text("there is no material slot ", slot));
    return *Slots(*mesh)[static_cast<std::size_t>(slot)];
}

Material& Model::Wear(const std::string& slot) const {
    if (Material* all = cover) return *all;
    const auto found = materials.find(slot);
    if (found != materials.end() && found->second) {
        Material& worn = *found->second;
        // A copied model wears what the original had for itself: from now on each has its own.
        if (worn.owner && worn.owner != this) return const_cast<Model*>(this)->MakeOwn(slot, worn);
        return worn;
    }
    return slot.empty() ? Material::Plain() : Material::Get(slot);
}

Material& Model::MakeOwn(const std::string& slot, const Material& like) {
    auto copy = std::make_unique<Material>(like);
    copy->owner = this;
    materials[slot] = copy.get();
    own.push_back(std::move(copy));
    return *own.back();
}

Material& Model::GetMaterial(int slot) const { return Wear(SlotName(slot)); }

void Model::SetMaterial(int slot, Material* material) {
    materials[SlotName(slot)] = material;
    Changed();
}

Material& Model::OwnMaterial(int slot) {
    const std::string name = SlotName(slot);
    Material& worn = Wear(name);
    if (worn.owner == this) return worn;
    Changed();
    return MakeOwn(name, worn);
}

void Model::CoverWith(Material* material) {
    cover = material;
    Changed();
}

std::vector<Ref<Material>> Model::Materials() const {
    std::vector<Ref<Material>> all;
    for (int i = 0; i < SlotCount(); i++) all.push_back(&GetMaterial(i));
    return all;
}

void Model::SetMaterials(const std::vector<Ref<Material>>& all) {
    for (int i = 0; i < std::min(SlotCount(), static_cast<int>(all.size())); i++)
        materials[SlotName(i)] = all[static_cast<std::size_t>(i)];
    Changed();
}

void Model::SetColor(Color value) {
    if (color == value) return;
    color = value;
    Changed();
}

void Model::SetOutline(Color lineColor, float width) {
    outlineColor = lineColor;
    outlineWidth = width;
    if (entry >= 0 && width > 0) Scenery::Get().Outlined(entry);
}

void Model::Changed() {
    if (entry >= 0) Scenery::Get().Changed(entry);
}

void Model::WhenEnabled() { entry = Scenery::Get().Add(*this); }

void Model::WhenDisabled() {
    Scenery::Get().Remove(entry);
    entry = -1;
}

}  // namespace engine
