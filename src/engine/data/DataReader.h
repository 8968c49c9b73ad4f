#pragma once

#include "engine/data/Type.h"
#include "engine/object/SceneObject.h"

namespace engine {

class Asset;

/// Goes along while a data file is turned into objects: knows the place in the file, finds what references mean, and
/// takes note of faults. A fault never stops the game: the value keeps its default and the log gets one line.
class DataReader {
public:
    explicit DataReader(std::string file) : file(std::move(file)) {}

    /// Names the file and the place in it.
    void Problem(const std::string& text);

    /// Moves the place that Problem names one level down for as long as it lives.
    class Inside {
    public:
        Inside(DataReader& reader, std::string_view step);
        ~Inside() { reader.place.resize(length); }
        Inside(const Inside&) = delete;

    private:
        DataReader& reader;
        std::size_t length;
    };

    /// "Lid", "../Base", "/Shop/Counter", "template:shop/bin"; with ":Type" behind it a component of that type.
    /// A name that is no path from here is looked for upwards: among the children of each parent.
    SceneObject* FindObject(std::string_view path);
    Referable* FindReference(std::string_view text, bool (*fits)(const Referable&));
    Asset* FindAsset(std::string_view id, bool (*fits)(const Referable&));
    void ReadBindings(const Json& value, EventBase& event);

    SceneObject* object = nullptr;  // the one whose component is being read

    /// Every fault since the start, for the data check.
    static const std::vector<std::string>& Problems();
    static void ForgetProblems();

private:
    std::string file, place;
};

}  // namespace engine
