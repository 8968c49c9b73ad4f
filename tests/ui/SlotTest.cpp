#include "support/Screen.h"
#include "support/TestWorld.h"
#include "ui/SlotUI.h"

namespace ui {
namespace {

using SlotTest = TestWorld;

TEST_F(SlotTest, SaysWhatThePointerDoes) {
    WriteData({{"scenes/slots.json", R"({ "objects": [ { "name": "Screen", "Canvas": {}, "Row": {}, "children": [
        { "name": "One", "Element": { "size": [100, 100] }, "SlotUI": {} },
        { "name": "Two", "Element": { "size": [100, 100] }, "SlotUI": {} } ] } ] })"}});
    ASSERT_TRUE(engine::Scenes::Load("slots"));
    RunFrames(2);
    SlotUI& slot = *Find("One").GetComponent<SlotUI>();
    std::string seen;
    slot.onStateChanged.Add([&](SlotUI::State state) { seen += "NHP"[static_cast<int>(state)]; });
    Click("One");
    PointAt("Two");
    EXPECT_EQ(seen, "HPHN");
    seen.clear();
    Drag("One", "Two");  // let go elsewhere
    EXPECT_EQ(seen, "HPN");
}

}  // namespace
}  // namespace ui
