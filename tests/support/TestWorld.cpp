#include "support/TestWorld.h"

#include "engine/object/Layers.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "engine/time/Random.h"

#include <fstream>

using namespace engine;

/// What the graphics driver and the desktop's bus still hold when a program ends fast on a busy machine is not ours.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:swrast_dri.so\nleak:libgallium\nleak:libLLVM\nleak:libGLX_mesa\nleak:libEGL_mesa\nleak:libdbus\n";
}

TestWorld::TestWorld() : gameData(DataFolder()) {
    setenv("LC_ALL", "en_US.UTF-8", 1);  // a first start speaks the desktop's language
    Loop::Reset();
    Random::Seed(1);  // a test that passes once passes always
    ClearLog();
    static int count = 0;
    SetUserFolder(TemporaryFolder() / ("user" + std::to_string(++count)));  // made when something is written
}

TestWorld::~TestWorld() {
    Loop::Reset();
    Background::Finish();
    std::filesystem::remove_all(UserFolder());
    for (const LogLine& line : RecentLog())
        if (line.level == LogLevel::Error) ADD_FAILURE() << "unexpected error: " << line.text;
    ClearLog();
    DataReader::ForgetProblems();
    if (folder.empty()) return;
    Assets::Clear();
    Template::Clear();
    Layers::Clear();
    SetDataFolder(gameData);
    std::filesystem::remove_all(folder);
}

void TestWorld::WriteData(std::initializer_list<std::pair<std::string, std::string>> files) {
    if (folder.empty()) {
        std::string name = (std::filesystem::temp_directory_path() / "scale-street-XXXXXX").string();
        folder = mkdtemp(name.data());
        for (const char* look : {"fonts", "theme.json"})
            std::filesystem::create_symlink(gameData / look, folder / look);
    }
    for (const auto& [file, text] : files) {
        std::filesystem::create_directories((folder / file).parent_path());
        std::ofstream(folder / file) << text;
    }
    SetDataFolder(folder);
    Assets::Clear();
    Template::Clear();
    Layers::Clear();
}

void TestWorld::RunFrames(int count, float seconds) {
    for (int i = 0; i < count; ++i) Loop::RunFrame(seconds);
}

void TestWorld::RunSeconds(float seconds, float frame) {
    RunFrames(static_cast<int>(std::lround(seconds / frame)), frame);
}

bool TestWorld::Complained(std::string_view text) {
    bool found = false;
    const auto lines = RecentLog();
    ClearLog();
    ShowLogOnTerminal(false);
    for (const LogLine& line : lines) {
        if (line.level != LogLevel::Info && line.text.find(text) != std::string::npos) found = true;
        else Log(line.level, line.text);
    }
    ShowLogOnTerminal(true);
    return found;
}
