#pragma once

#include "engine/data/DataReader.h"
#include "engine/graphics/Formula.h"
#include "engine/graphics/MeshBuilder.h"

#include <string>
#include <vector>

namespace engine {

class Words;

/// Turns the words of a shape file into a mesh and solid bodies. docs/shapes.md lists the words.
class ShapeReader {
public:
    ShapeReader(DataReader& reader, Detail detail) : reader(reader), detail(detail), builder(detail) {}

    /// `changes` replace the values that the file itself names under "values".
    void Read(const Json& file, const Values& changes);

    Mesh TakeMesh() { return builder.Take(); }
    std::vector<Solid> TakeSolids() { return std::move(solids); }

private:
    /// What parts take over from the group around them.
    struct Style {
        BuiltSurface surface;
        float round = 0;
        float grid = 0;
        bool trim = false;
    };

    void ReadPart(const Json& part, const Mat4& place, const Style& style, int depth);
    void ReadOnce(const Json& part, const Mat4& place, Style style, int depth);
    void ReadStyle(Words& fields, Style& style);
    void ReadSurface(const Json& value, BuiltSurface& surface, Vec2 size);
    bool ReadText(Words& fields, Vec2 size, BuiltSurface& surface);
    void ReadInner(Words& fields, const Mat4& place, const Style& style, int depth);
    void ReadHills(Words& fields, MeshBuilder& part, const Mat4& place);
    void AddSolid(Solid solid, const Mat4& place, const Style& style);
    void AddRings(const std::vector<Vec2>& outline, const Mat4& place, const Style& style);
    void AddSlices(const std::vector<Vec2>& outline, float depth, const Mat4& place, const Style& style);

    DataReader& reader;
    Detail detail;
    MeshBuilder builder;
    std::vector<Solid> solids;
    Values values;
};

}  // namespace engine
