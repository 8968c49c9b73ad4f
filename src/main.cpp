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
#include "engine/graphics/Image.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Scenery.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "engine/text/text.h"
#include "engine/time/Time.h"
#include "engine/ui/ui.h"
#include "ui/KordavelRunner.h"
#include "ui/LanguageLoad.h"

#include <SDL2/SDL_video.h>

#include <chrono>
#include <cstdio>
#include <optional>

using namespace engine;

namespace {

constexpr const char* runsAlready = "runs_already";  // a scene

struct Options {
    std::string scene = "menu";
    std::string screenshot;  // a file; the program ends once it is written
    float after = 1;         // seconds until then
    Int2 size{1280, 720};
    std::string language;  // empty: the player's
};

constexpr const char* help =
    "scale-street [--size 1280x720] [--language CODE] [--user FOLDER] [--scene NAME]\n"
    "             [--screenshot FILE.png [--after SECONDS]]\n";

/// None, and a line in the log that names what is wrong, when they can't be understood.
std::optional<Options> ReadOptions(int count, char** words) {
    Options options;
    const auto refuse = [](const auto&... why) {
        LogError(why...);
        return std::nullopt;
    };
    for (int i = 1; i < count; i += 2) {
        const std::string word = words[i], value = i + 1 < count ? words[i + 1] : "";
        char rest = 0;
        if (value.empty() && std::string_view(help).find(word + " ") != std::string_view::npos)
            return refuse(word, " needs a value behind it.");
        if (word == "--scene") {
            options.scene = value;
        } else if (word == "--screenshot") {
            options.screenshot = value;
            ui::KordavelRunner::keepsWindow = true;
        } else if (word == "--language") {
            if (!Texts::SetLanguage(value)) return refuse("There is no language '", value, "'.");
            options.language = value;
        } else if (word == "--user") {
            SetUserFolder(std::filesystem::absolute(value));
        } else if (word == "--after") {
            if (std::sscanf(value.c_str(), "%f%c", &options.after, &rest) != 1)
                return refuse("'", value, "' is no number of seconds.");
        } else if (word == "--size") {
            options.size = ui::KordavelRunner::ReadResolution(value);
            if (options.size.x == 0) return refuse("'", value, "' is no size such as 1280x720.");
            ui::KordavelRunner::keepsWindow = true;
        } else return refuse("There is no option '", word, "'. All there are:\n", help);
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

/// In a window, as the player may have no terminal. It stays until they close it.
void SayThatItRuns() {
    ui::LanguageLoad::SetLocale();
    SceneObject& screen = *World::Get().Find("Screen");
    screen.GetTransform().FindDeep("Where")->Need<Label>().SetText(
        Phrase::Entry("Saves/runsAlready", {{"folder", UserFolder().string()}}));
    screen.GetTransform().FindDeep("Close")->Need<Button>().onClick.Add(&screen, &Loop::End);
    Input::TakeEscape(&screen, &Loop::End);
}

/// For the desktop's bars and its list of windows.
void ShowSign(const Window& window) {
    constexpr int side = 128;
    Picture sign = Image::Get("prints:menu/badge")->picture.Resized(side, side);
    SDL_Surface* icon =
        SDL_CreateRGBSurfaceWithFormatFrom(sign.pixels.data(), side, side, 32, side * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(window.Handle(), icon);
    SDL_FreeSurface(icon);
}

void Run(const Options& options) {
    Window window("Scale Street", options.size);
    GraphicsSettings settings = GraphicsSettings::Current();
    settings.resolution = options.size;
    GraphicsSettings::Apply(settings);
    Sound::Start();
    if (!Scenes::Load(options.scene)) throw FileError("The scene '" + options.scene + "' can't be loaded.");
    ShowSign(window);
    if (options.scene == runsAlready) SayThatItRuns();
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
    if (count > 1 && std::string_view(words[1]) == "--help") return std::fputs(help, stdout) < 0;
    const bool bakes = count == 2 && std::string_view(words[1]) == "--bake";
    std::optional<Options> options = bakes ? Options() : ReadOptions(count, words);
    if (!options) return 2;
    int result = 0;
    if (!bakes && !ClaimUserFolder()) {
        LogError("Scale Street runs already, with its saves in ", UserFolder().string(), ".");
        result = 1;
        if (!options->screenshot.empty()) return result;
        options->scene = runsAlready;
    }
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
