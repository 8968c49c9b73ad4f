// Plays the real program: a window on a virtual display, keys and mouse as the desktop sends them, and a look at what
// is on the screen afterwards.
#include "engine/graphics/Picture.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <set>

namespace {

namespace fs = std::filesystem;

class ProgramTest : public testing::Test {
protected:
    void SetUp() override {
        std::string name = (fs::temp_directory_path() / "scale-street-XXXXXX").string();
        folder = mkdtemp(name.data());
    }
    void TearDown() override { fs::remove_all(folder); }

    /// Starts a scene, sends xdotool's commands to its window, and gives the picture after `seconds`, or after more of
    /// them on a machine that is too busy to show anything by then.
    engine::Picture Play(const std::string& scene, int seconds, const std::string& commands) {
        engine::Picture picture;
        for (const int times : {1, 3, 9}) {
            picture = Play(scene, seconds, commands, times);
            if (ColoursIn(picture) > emptyPicture) break;
        }
        return picture;
    }

    engine::Picture Play(const std::string& scene, int seconds, const std::string& commands, int times) {
        const char* program = std::getenv("SCALE_STREET");
        EXPECT_TRUE(program) << "SCALE_STREET names no program";
        const fs::path picture = folder / (scene + std::to_string(seconds) + ".png"), script = folder / "play.sh";
        std::FILE* file = std::fopen(script.c_str(), "w");
        std::fprintf(file,
                     "'%s' --scene %s --user '%s/user' --screenshot '%s' --after %d &\n"
                     "window=$(timeout %d xdotool search --sync --onlyvisible --name 'Scale Street' | head -n 1)\n"
                     "xdotool windowfocus $window %s\nwait $!\n",
                     program ? program : "", scene.c_str(), folder.c_str(), picture.c_str(), seconds * times,
                     60 * times, commands.c_str());
        std::fclose(file);
        const std::string log = "'" + (folder / "log").string() + "'";
        // The graphics driver and the desktop's libraries keep some memory until the end.
        const std::string command = "MESA_DEBUG=1 ASAN_OPTIONS=detect_leaks=0 LIBGL_ALWAYS_SOFTWARE=1 timeout " +
                                    std::to_string(240 * times) + " xvfb-run -a -s '-screen 0 1280x720x24' bash '" +
                                    script.string() + "' 2>" + log;
        EXPECT_EQ(std::system(command.c_str()), 0) << command;
        // The driver used here passes over such calls; one of a graphics card may crash on them.
        EXPECT_NE(std::system(("grep 'Mesa: .*error: GL_' " + log).c_str()), 0) << "a wrong call of OpenGL";
        return engine::Picture::Load(picture);
    }

    static constexpr std::size_t emptyPicture = 100;  // colours at most
    static std::size_t ColoursIn(const engine::Picture& picture) {
        std::set<unsigned> colours;
        for (int y = 0; y < picture.height; y += 8)
            for (int x = 0; x < picture.width; x += 8) {
                const std::uint8_t* c = picture.At(x, y);
                colours.insert((c[0] >> 4 << 8) | (c[1] >> 4 << 4) | c[2] >> 4);
            }
        return colours.size();
    }

    fs::path folder;
};

TEST_F(ProgramTest, OneWalksThroughTheShopWithKeysAndMouse) {
    const engine::Picture standing = Play("shop", 2, "sleep 0");
    // Held until the end: on a slow machine the scene takes longer to load than any pause would last.
    const engine::Picture walked = Play("shop", 4, "keydown w mousemove_relative 200 0");
    EXPECT_GT(ColoursIn(standing), emptyPicture) << "an empty picture";
    EXPECT_GT(ColoursIn(walked), emptyPicture);
    std::size_t changed = 0;
    for (int y = 0; y < standing.height; y += 8)
        for (int x = 0; x < standing.width; x += 8) changed += std::abs(standing.At(x, y)[0] - walked.At(x, y)[0]) > 8;
    EXPECT_GT(changed, 2000u) << "the player hasn't moved";
}

}  // namespace
