/*
 * Rebuilds a model from the text that SaveMesh writes. OnClickOpen reads the file and hands its
 * text to StrToModel, which cuts it into parts; StrToMesh cuts a part into its fields, and Vectors
 * and Numbers turn those into values. Bad input throws std::invalid_argument on the way and is
 * caught for each part, so one broken part doesn't stop the others.
 */
#include "core/developer/OpenMesh.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/storage/UserFiles.h"

#include <charconv>

namespace core {

using engine::LogWarning;
using engine::Vec3;

REGISTER_COMPONENT(OpenMesh)

namespace {

// The pieces are views into the text, which must outlive them. A text without the separator gives
// one piece, itself, and an empty text gives one empty piece, never none.
std::vector<std::string_view> Split(std::string_view text, std::string_view between) {
    std::vector<std::string_view> pieces;
    for (std::size_t end = 0; end != text.npos;) {
        end = text.find(between);
        pieces.push_back(text.substr(0, end));
        if (end != text.npos) text.remove_prefix(end + between.size());
    }
    return pieces;
}

/// Throws std::invalid_argument when there is anything but numbers, or another count of them.
template <class T>
std::vector<T> Numbers(std::string_view text, std::size_t count = 0) {
    std::vector<T> numbers;
    for (const std::string_view piece : Split(text, " ")) {
        // An empty piece, as from two spaces in a row, fails here too.
        const auto [end, fault] = std::from_chars(piece.data(), piece.data() + piece.size(), numbers.emplace_back());
        if (fault != std::errc() || end != piece.data() + piece.size())
            throw std::invalid_argument("no number: " + std::string(piece));
    }
    if (count && numbers.size() != count)
        throw std::invalid_argument(
            engine::Text("component count mismatch. Expected ", count, " components but got ", numbers.size()));
    return numbers;
}

std::vector<Vec3> Vectors(std::string_view text, std::string_view between) {
    std::vector<Vec3> vectors;
    for (const std::string_view piece : Split(text, between)) {
        const std::vector<float> parts = Numbers<float>(piece, 3);
        vectors.emplace_back(parts[0], parts[1], parts[2]);
    }
    return vectors;
}

std::shared_ptr<engine::Mesh> StrToMesh(std::string_view text) {
    const std::vector<std::string_view> fields = Split(text, "m|");
    // Fields 3 and 4, counted from 0, must be there but aren't read.
    if (fields.size() != 6)
        throw std::invalid_argument(engine::Text("Number of elements in string array is: ", fields.size()));
    const std::vector<Vec3> corners = Vectors(fields[0], "v|"), normals = Vectors(fields[1], "n|");
    const std::vector<float> color = Numbers<float>(fields[5], 4);

    auto mesh = std::make_shared<engine::Mesh>();
    // A corner without a normal of its own points up; normals beyond the last corner are dropped.
    for (std::size_t i = 0; i < corners.size(); ++i)
        mesh->vertices.push_back({.position = corners[i],
                                  .normal = i < normals.size() ? normals[i] : engine::up,
                                  .color = {color[0], color[1], color[2], color[3]}});
    // The next field may hold lines instead, which can't be drawn.
    mesh->indices = Numbers<std::uint32_t>(fields[2]);
    // With 24 corners the numbers 0 to 23 pass; a larger one would reach past the vertices.
    for (const std::uint32_t index : mesh->indices)
        if (index >= corners.size()) throw std::invalid_argument(engine::Text("there is no corner ", index));
    if (mesh->indices.size() % 3) throw std::invalid_argument("a triangle lacks a corner");
    mesh->parts = {{.count = static_cast<std::uint32_t>(mesh->indices.size())}};
    return mesh;
}

}  // namespace

engine::SceneObject& OpenMesh::StrToModel(std::string_view text) {
    engine::SceneObject& model = engine::CreateObject("Model");
    for (const std::string_view piece : Split(text, "mo|")) {
        auto& part = engine::CreateObject("Part", &model.GetTransform()).AddComponent<engine::Model>();
        try {
            part.SetMesh(StrToMesh(piece));
        } catch (const std::invalid_argument& e) {
            LogWarning("StrToGameObjectMesh Warning. ", e.what(), ". No mesh found!");
        }
    }
    // Mirrors along x: a corner written at x 2 shows at -2.
    model.GetTransform().SetLocalScale({-1, 1, 1});
    return model;
}

void OpenMesh::OnClickOpen() {
    // SaveMesh::SaveCar writes numbered names below Saves/Car, so its files aren't found here
    // unless copied to this name.
    const auto file = engine::UserFolder() / "model.vorlk";
    engine::LogInfo("Looking for ", file.string());
    // Left before anything is destroyed: without the file, the model shown stays.
    if (!std::filesystem::exists(file)) return;
    if (model)
        for (engine::SceneObject* part : model->ChildObjects()) engine::Destroy(part);
    model = &StrToModel(engine::ReadText(file));
    model->GetTransform().SetParent(&GetTransform(), false);
}

}  // namespace core
