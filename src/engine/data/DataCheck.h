#pragma once

#include <string>
#include <vector>

namespace engine {

class DataReader;
class SceneObject;

/// Reads everything in data/ the way the game does and tells what is wrong with it. The tests run it on the real data.
///
/// Scenes, templates, assets and texts are known here. Whoever reads files of another kind says in its .cpp how all of
/// them are read, with every fault going to DataReader::Problem:
///
///     const bool checked = DataCheck::Register("texts", &Texts::Check);
class DataCheck {
public:
    /// All faults, each with its file and the place in it. Empties the world.
    static std::vector<std::string> Run();

    /// `entry` is a file or folder of data/, which may have several checks. One that nobody checks is a fault itself.
    static bool Register(std::string entry, void (*check)());

    /// Looks at each object tree of the scenes and templates once it is read.
    static bool RegisterObjects(void (*check)(const SceneObject& root, DataReader& reader));
    static void LookAt(const SceneObject& root, const std::string& file);
};

}  // namespace engine
