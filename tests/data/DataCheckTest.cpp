#include "engine/data/DataCheck.h"
#include "engine/graphics/Scenery.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using DataCheckTest = TestWorld;
using testing::Contains;
using testing::HasSubstr;

TEST_F(DataCheckTest, TheGamesOwnDataHasNoFaults) { EXPECT_THAT(engine::DataCheck::Run(), testing::IsEmpty()); }

TEST_F(DataCheckTest, TheShippedLightFitsTheTitleAndTheNewShop) {
    for (const std::string scene : {"menu", "shop"}) {
        engine::Scenes::Load(scene);
        RunFrames(10, 0.1f);
        engine::Bake bake({}, engine::DataFolder() / "light" / scene);
        engine::Scenery::Describe(bake);
        bake.Start();
        EXPECT_LT(bake.CornersToLight(), 40000)  // takes half a second
            << "The light of '" << scene << "' is out of date, so new games start slowly. Renew it by"
            << " build/play/scale-street --bake and add data/light to the change.";
    }
}

TEST_F(DataCheckTest, GapsInTheCatalogueAreNamed) {
    WriteData({{"cars.json", engine::ReadText(engine::DataFolder() / "cars.json")},
               {"palette.json", engine::ReadText(engine::DataFolder() / "palette.json")},
               {"assets/goods.json", R"({
                   "ProductScriptableObjects": {
                       "box": { "productData": { "specialId": 7, "productType": "CarSupriseBox", "unitPrice": 3 } },
                       "card": { "productData": { "specialId": 8, "productType": "Skill", "marketIcon": "icon:cart" } } },
                   "FurnitureScriptableObject": {
                       "shelf": { "furnitureData": { "specialId": 7, "marketIcon": "shape:no_such_shelf" } } },
                   "BaseCarDataSO": { "cars": {} } })"}});
    engine::ShowLogOnTerminal(false);
    const std::vector<std::string> faults = engine::DataCheck::Run();
    engine::ShowLogOnTerminal(true);
    for (const char* fault :
         {"shelf: has the number 7 of 'box'", "box: nothing comes out of it", "box: has no name",
          "box: no maker sells it", "card: has no skillDataSO", "shelf: there is no picture 'shape:no_such_shelf'",
          "cars: is empty", "the catalogue doesn't know car 303", "nothing for the series Basic"})
        EXPECT_THAT(faults, Contains(HasSubstr(fault)));
    engine::ClearLog();
}

TEST_F(DataCheckTest, SoundsForEveryPlaceDontStandInOne) {
    const auto original = [](const char* file) { return engine::ReadText(engine::DataFolder() / file); };
    WriteData({{"sound/mixer.json", original("sound/mixer.json")},
               {"sound/effects.json", original("sound/effects.json")},
               {"sound/music.json", original("sound/music.json")},
               {"templates/heard.json", R"({ "templates": {
                   "title": { "AudioSource": { "clip": "music/title", "group": "Menu music" } },
                   "click": { "AudioSource": { "clip": "ui/press" } },
                   "tune": { "AudioSource": { "clip": "music/race", "inWorld": false } },
                   "radio": { "AudioSource": { "clip": "music/radio_1", "group": "Speakers" } },
                   "bell": { "AudioSource": { "clip": "shop/bell" } } } })"}});
    engine::ShowLogOnTerminal(false);
    const std::vector<std::string> faults = engine::DataCheck::Run();
    engine::ShowLogOnTerminal(true);
    EXPECT_THAT(faults, testing::UnorderedElementsAre(HasSubstr("'music/title' is heard from one place only"),
                                                      HasSubstr("'ui/press' is heard from one place only"),
                                                      HasSubstr("'music/race' needs a group for music")));
    engine::ClearLog();
}

TEST_F(DataCheckTest, MisspeltSettingsAreNamed) {
    WriteData({{"templates/row.json", R"({ "children": [
                   { "name": "Right", "SettingsComponentSlider": { "setting": "audioMixerVolume/0", "usableWith": "vsync" } },
                   { "name": "Wrong", "SettingsComponentToggle": { "setting": "vsink" } } ] })"}});
    engine::ShowLogOnTerminal(false);
    const std::vector<std::string> faults = engine::DataCheck::Run();
    engine::ShowLogOnTerminal(true);
    EXPECT_THAT(faults, testing::ElementsAre(HasSubstr("Wrong: there is no setting 'vsink'")));
    engine::ClearLog();
}
