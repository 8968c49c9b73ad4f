/*
 * Turns a model into text by sorting its triangles by colour. ModelToStr walks the meshes of the
 * object, moves each corner into the model's own space and appends it to the ColoredPart of its
 * colour; then it joins the parts with the separators at which OpenMesh splits. SaveCar writes
 * that text to a file, for the assigned model or the cube from WhenStarted.
 */
#include "core/developer/SaveMesh.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/Model.h"
#include "engine/storage/UserFiles.h"

#include <charconv>

namespace core {

using engine::Color;
using engine::Vec3;

REGISTER_COMPONENT(SaveMesh)

namespace {

/// A part while it grows.
struct ColoredPart {
    Color color;
    std::string corners, normals, triangles;
    int count = 0;
};

/// The same everywhere, and exact.
std::string Number(float value) {
    // The shortest text that reads back as the same float is well under 32 characters, so the
    // result isn't checked for overflow.
    char text[32];
    return {text, std::to_chars(std::begin(text), std::end(text), value).ptr};
}

void Append(std::string& list, const char* between, const std::string& entry) {
    if (!list.empty()) list += between;
    list += entry;
}

std::string Vector(Vec3 v) { return Number(v.x) + " " + Number(v.y) + " " + Number(v.z); }

Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

}  // namespace

void SaveMesh::WhenStarted() {
    if (model) return;
    engine::MeshBuilder builder(engine::Detail::Near);
    builder.Box(Vec3(2), {});
    auto cube = std::make_shared<engine::Mesh>();
    cube->Append(builder.Take(), engine::Compose({0, -1, 0}, engine::noTurn, Vec3(1)));
    model = &engine::CreateObject("Cube");
    auto& shown = model->AddComponent<engine::Model>();
    shown.SetMesh(cube);
    shown.SetColor({0, 0.5334923f, 1, 1});
}

std::string SaveMesh::ModelToStr(const engine::SceneObject& model) {
    std::vector<ColoredPart> parts;
    for (const engine::Model* one : model.GetComponentsInChildren<engine::Model>()) {
        const auto mesh = one->GetMesh();
        if (!mesh) continue;
        // Through the world and back into the model's space, so where the model stands or how it
        // is turned makes no difference to the text.
        const engine::Mat4 place = model.GetTransform().ToLocal() * one->GetTransform().ToWorld();
        for (const engine::MeshPart& slot : mesh->parts) {
            const Color worn = one->GetColor() * one->GetMaterial(one->FindSlot(slot.material)).GetColor();
            for (std::uint32_t i = slot.first; i < slot.first + slot.count; ++i) {
                // In a slot that begins at 6, the indices 6, 7 and 8 give 6, and 9 gives 9. So the
                // three corners of a triangle land in one part even if their vertex colours
                // differ.
                const std::uint32_t first = i - (i - slot.first) % 3;  // whose colour the triangle has
                const Color color = worn * mesh->vertices[mesh->indices[first]].color;
                // Colours must match exactly; triangles of different meshes with the same colour
                // share a part.
                auto part = std::find_if(parts.begin(), parts.end(), [&](const auto& p) { return p.color == color; });
                if (part == parts.end()) part = parts.insert(part, {.color = color});
                const engine::Vertex& corner = mesh->vertices[mesh->indices[i]];
                Append(part->corners, "v|", Vector(engine::TransformPoint(place, corner.position)));
                Append(part->normals, "n|",
                       Vector(engine::Normalized(engine::TransformDirection(place, corner.normal))));
                // Corners aren't shared, so the numbers simply count up: two triangles give 0 1 2
                // 3 4 5, even with a common edge.
                Append(part->triangles, " ", std::to_string(part->count++));
            }
        }
    }
    std::string text;
    for (const ColoredPart& part : parts) {
        const Color& c = part.color;
        Append(text, "mo|",
               part.corners + "m|" + part.normals + "m|" + part.triangles + "m|" + part.triangles + "m|Trianglesm|" +
                   Vector({c.r, c.g, c.b}) + " " + Number(c.a));
    }
    return text;
}

void SaveMesh::SaveCar(int carIndex) {
    if (!model) return;
    const auto file = engine::UserFolder() / "Saves/Car" / ("model.vorlk" + std::to_string(carIndex));
    engine::WriteFile(file, ModelToStr(*model));
    engine::LogInfo("Wrote ", file.string());
}

}  // namespace core
