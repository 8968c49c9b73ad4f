#include "core/record/ScriptableSaver.h"
#include "engine/ui/Label.h"
#include "support/TestWorld.h"

using OpenableBoxCountTest = TestWorld;

namespace services {

TEST_F(OpenableBoxCountTest, IsShownWhileThereIsALimit) {
    engine::CreateObject("Saver").AddComponent<core::ScriptableSaver>();
    core::PlayerDatabase& record = *core::PlayerDatabase::Instance();
    engine::Instantiate(*engine::Template::Find("ui/player_interface"));
    engine::SceneObject& boxes = *engine::World::Get().FindDeep("Boxes");
    const auto text = [&] { return boxes.GetComponentInChildren<engine::Label>(true)->GetText(); };
    EXPECT_EQ(text(), "10");
    record.RemoveOpenableBoxCount();
    EXPECT_EQ(text(), "9");
    record.AddOpenableBoxCount(5000);
    EXPECT_FALSE(boxes.IsActive());
    record.openableBoxCount = 0;
    record.OnNextDayStarted();
    EXPECT_TRUE(boxes.IsActive());
    EXPECT_EQ(text(), "10");
}

}  // namespace services
