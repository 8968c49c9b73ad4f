// The program: opens the window and runs frames until the player has had enough.
//
//     scale-street [--scene NAME] [--size 1280x720] [--user FOLDER] [--language CODE]
//                  [--screenshot FILE.png [--after SECONDS]]
//     scale-street --bake     works out the light that the title and a new game begin with, into data/light
//
// Saves and settings lie in the user folder: the desktop's usual place, unless another is named.

#include "engine/app/Loop.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/GraphicsSettings.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Scenery.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "engine/text/text.h"
#include "engine/time/Time.h"
#include "ui/KordavelRunner.h"

#include <chrono>
#include <cstdio>
#include <optional>

using namespace engine;

namespace {

struct Options {
    std::string scene = "menu";
    std::string screenshot;  // a file; the program ends once it is written
    float after = 1;         // seconds until then
    Int2 size{1280, 720};
    std::string language;  // empty: the player's
};

/// None, and a line in the log, when they can't be understood.
std::optional<Options> ReadOptions(int count, char** words) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string word = words[i];
        const char* value = i + 1 < count ? words[++i] : nullptr;
        char rest = 0;
        if (value && word == "--scene") options.scene = value;
        else if (value && word == "--screenshot") {
            options.screenshot = value;
            ui::KordavelRunner::keepsWindow = true;
        } else if (value && word == "--language" && Texts::SetLanguage(value)) options.language = value;
        else if (value && word == "--user") SetUserFolder(std::filesystem::absolute(value));
        else if (value && word == "--after" && std::sscanf(value, "%f%c", &options.after, &rest) == 1) continue;
        else if (value && word == "--size" &&
                 std::sscanf(value, "%dx%d%c", &options.size.x, &options.size.y, &rest) == 2)
            ui::KordavelRunner::keepsWindow = true;
        else {
            LogError("Can't understand '", word, "'. Options: --scene NAME, --size 1280x720, --user FOLDER, ",
                     "--language CODE, --screenshot FILE.png, --after SECONDS");
            return {};
        }
    }
    return options;
}

/// Only what changed since the last time is worked out anew.
void BakeLight() {
    SetUserFolder(TemporaryFolder());
    for (const std::string scene : {"menu", "shop"}) {
        Scenes::Load(scene);
        for (int i = 0; i < 10; i++) Loop::RunFrame(0.1f);
        Bake bake(DataFolder() / "light" / scene);
        Scenery::Describe(bake);
        bake.Start();
        LogInfo("Light of '", scene, "': ", bake.CornersToLight(), " corners are new");
        bake.Wait();
        bake.Store();
        Background::Finish();
        Loop::Reset();
    }
}

void Run(const Options& options) {
    Window window("Scale Street", options.size);
    GraphicsSettings settings = GraphicsSettings::Current();
    settings.resolution = options.size;
    GraphicsSettings::Apply(settings);
    Sound::Start();
    if (!Scenes::Load(options.scene)) throw FileError("The scene '" + options.scene + "' can't be loaded.");
    if (!options.language.empty()) Texts::SetLanguage(options.language);

    using Clock = std::chrono::steady_clock;
    auto last = Clock::now();
    while (window.HandleEvents() && !Loop::ended) {
        const auto now = Clock::now();
        Loop::RunFrame(std::chrono::duration<float>(now - last).count());
        last = now;
        if (!options.screenshot.empty() && Time::realNow >= options.after) {
            WriteFile(options.screenshot, Renderer::Screenshot().EncodePng());
            break;
        }
        window.Show();
    }
    Loop::Reset();
}

}  // namespace

int main(int count, char** words) {
    const bool bakes = count == 2 && std::string_view(words[1]) == "--bake";
    const std::optional<Options> options = bakes ? Options() : ReadOptions(count, words);
    if (!options) return 2;
    int result = 0;
    try {
        if (bakes) BakeLight();
        else Run(*options);
    } catch (const std::exception& e) {
        LogError(e.what());
        result = 1;
    }
    Sound::Stop();
    return result;
}
