#include "core/saves/LevelManager.h"
#include "engine/input/Input.h"
#include "engine/text/Texts.h"
#include "engine/time/Random.h"
#include "screens/FerrowLogo.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"

#include <array>
#include <cstdlib>

namespace screens {
namespace {

using engine::Input;
using engine::Key;
using engine::Random;

/// Somebody's cat on the keyboard: keys and clicks without sense or order, through menu, shop, saves and settings.
/// Nothing may go wrong, whatever comes together. SCALE_STREET_CATS=50 tries that many.
class RandomInputTest : public TestWorld, protected PretendedDesktop {
protected:
    static void Act() {
        constexpr std::array likely{Key::Escape, Key::Tab, Key::Enter, Key::Up,     Key::Down,     Key::Left,
                                    Key::Right,  Key::E,   Key::M,     Key::Mouse0, Key::LeftShift};
        const int kind = Random::Int(0, 10);
        const engine::Vec2 place(Random::Float(0, 1280), Random::Float(0, 720));
        if (kind < 5) {
            Input::MovePointerTo(place);
            Input::Press(Key::Mouse0);
            if (Random::Int(0, 4) == 0) Input::MovePointerTo(place + engine::Vec2(Random::Float(-200, 200), 0));
            Input::Release(Key::Mouse0);
        }
        if (kind >= 4) {
            const Key key = kind < 9 ? Random::Pick(likely) : static_cast<Key>(Random::Int(32, 128));
            Input::Press(key);
            if (Random::Int(0, 3)) Input::Release(key);
            Input::Type("x");
        }
        if (kind == 9) Input::TurnWheel({0, Random::Float(-3, 3)});
    }
};

TEST_F(RandomInputTest, BreaksNothing) {
    Pretend("xdg-open");  // no cat opens real windows
    const char* asked = std::getenv("SCALE_STREET_CATS");
    for (int cat = 0; cat < (asked ? std::atoi(asked) : 2); ++cat) {
        SCOPED_TRACE(cat);
        engine::Loop::Reset();
        Random::Seed(static_cast<std::uint32_t>(cat + 1));
        screens::FerrowLogo::gameOpenedFirstTime = true;
        ASSERT_TRUE(engine::Scenes::Load(cat % 2 ? "menu" : "shop"));
        RunSeconds(0.5f);
        for (int i = 0; i < 1500; ++i) {
            Act();
            RunFrames(Random::Int(1, 5), 0.05f);
            engine::Loop::ended = false;
        }
    }
    Complained("There is no program to open");  // where its reports lie, on a desktop without one
    engine::Texts::SetLanguage("en");
}

}  // namespace
}  // namespace screens
