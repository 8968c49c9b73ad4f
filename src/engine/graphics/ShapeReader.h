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
        bool always = true;  // not in the near or the far version alone
    };

    /// One copy of a part while it is read.
    struct Part {
        Words& words;
        MeshBuilder mesh;  // in its own space
        Mat4 place;
        const Style& style;
        bool solid;
        int depth;  // of groups around it
    };

    void ReadPart(const Json& part, const Mat4& place, const Style& style, int depth);
    void ReadOnce(const Json& part, const Mat4& place, Style style, int depth);
    void ReadStyle(Words& fields, Style& style);
    void ReadSurface(const Json& value, BuiltSurface& surface, Vec2 size, float round = 0);
    bool ReadText(Words& fields, Vec2 size, BuiltSurface& surface, float round = 0);

    void ReadKind(Part& part);
    void ReadBox(Part& part);
    void ReadWall(Part& part);
    void ReadCylinder(Part& part);
    void ReadTurned(Part& part);
    void ReadOutline(Part& part);
    void ReadBall(Part& part);
    void ReadCable(Part& part);
    void ReadSheet(Part& part);
    void ReadHills(Part& part);
    void ReadBlock(Part& part);
    void ReadShape(Part& part);
    void ReadParts(Part& part);

    void AddSolid(Solid solid, const Part& part);
    void AddBox(Vec3 center, Vec3 size, bool isClosed, const Part& part);
    void AddRings(const std::vector<Vec2>& outline, const Part& part);
    void AddSlices(const std::vector<Vec2>& outline, float depth, const Part& part);

    DataReader& reader;
    Detail detail;
    MeshBuilder builder;
    std::vector<Solid> solids;
    Values values;
};

}  // namespace engine
