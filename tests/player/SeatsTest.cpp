#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "player/PlayerInRoom.h"
#include "player/Seat.h"
#include "shopfloor/furniture/FurnitureInteract.h"

using namespace engine;

namespace player {
namespace {

class SeatsTest : public PlayerInRoom {
protected:
    /// All there are in the shop and around it.
    template <class OneOfThem>
    std::vector<OneOfThem*> Seats() {
        std::vector<OneOfThem*> all = World::Get().FindAll<OneOfThem>();
        std::erase_if(all, [](const OneOfThem* seat) { return !seat->InteractionEnabled(); });
        return all;
    }
    static bool IsFree() {
        return !core::OpenScreens::Any() && Time::scale == 1 && !Input::IsPointerShown() &&
               core::OpenScreens::ShownHud() == core::Hud::All &&
               core::InputManager::Instance()->CurrentPlayerActionType == core::PlayerActionType::Normal;
    }
    template <class OneOfThem>
    int LeaveEach() {
        int left = 0;
        for (OneOfThem* seat : Seats<OneOfThem>()) {
            SCOPED_TRACE(seat->Object().Path());
            for (const Key then : {Key::None, Key::E, Key::Mouse0, Key::Tab}) {
                seat->OnInteract(Me());
                EXPECT_TRUE(seat->IsOpen());
                if (then != Key::None) {
                    Tap(then);
                    Tap(then);
                    RunSeconds(0.5f, 0.05f);
                }
                Tap(Key::Escape);
                RunSeconds(1, 0.05f);
                EXPECT_TRUE(IsFree()) << "after key " << int(then);
            }
            EXPECT_TRUE(seat->InteractionEnabled()) << "for the next time";
            ++left;
        }
        return left;
    }
};

TEST_F(SeatsTest, EscapeFreesThePlayerFromEachOfThem) {
    EnterShop();
    core::PlayerDatabase::SetLevel(3);  // for everything there is to sit at
    RunSeconds(1, 0.05f);
    ASSERT_TRUE(IsFree());
    EXPECT_GT(LeaveEach<Seat>(), 5);
    EXPECT_GT(LeaveEach<SeatAt<shopfloor::FurnitureInteract>>(), 0);

    // The scene ends while somebody reads.
    World::Get().FindDeep("Newspaper")->GetComponent<Seat>()->OnInteract(Me());
    RunSeconds(1, 0.05f);
    Scenes::Load("shop");
    RunSeconds(1, 0.05f);
    EXPECT_FALSE(core::OpenScreens::IsOpen(World::Get().FindDeep("Newspaper")->GetComponent<Seat>()));
}

}  // namespace
}  // namespace player
