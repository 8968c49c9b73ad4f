#include "core/GAFerrow.h"
#include "core/record/GeneralSave.h"
#include "core/saves/LevelManager.h"
#include "core/saves/SaveBackupManager.h"
#include "core/saves/SaveableItemSpawner.h"
#include "engine/data/describe.h"
#include "engine/storage/storage.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>
#include <sched.h>
#include <sys/mount.h>
#include <sys/wait.h>

#include <csignal>
#include <fstream>
#include <random>
#include <set>

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace core {

/// Something in a shop that remembers a number.
class Drawer : public engine::Component, public ISaveableComponent {
public:
    int count = 0;
    bool broken = false, vital = false;

    SaveList SaveMembers() override { return broken ? SaveList("not a number") : SaveList(count); }
    void LoadMembers(const SaveList& members) override { members.Read(count); }
    bool IsVital() const override { return vital; }

    BOOST_DESCRIBE_CLASS(Drawer, (engine::Component), (count, broken, vital), (), ())
};
REGISTER_COMPONENT(Drawer)

/// Saved by an earlier version of the game, which had it.
class Forgotten : public Drawer {};

namespace {

using engine::SceneObject;
using engine::Vec3;
using engine::World;

class SavesTest : public TestWorld {
protected:
    SavesTest() {
        WriteData({{"texts/en/General4.json", R"({})"},
                   {"scenes/menu.json", R"({"objects": [{"name": "Director", "LevelManager": {}, "GAFerrow": {}}]})"},
                   {"scenes/shop.json", R"({"objects": [
                       {"name": "Director", "LevelManager": {}},
                       {"name": "Record", "SaveableObject": {"mainScriptableObjectSave": true}, "Drawer": {"vital": true}},
                       {"name": "Shelf", "SaveableObject": {}, "Drawer": {"count": 1}, "position": [1, 0, 0]},
                       {"name": "Shelf", "SaveableObject": {}, "Drawer": {"count": 2}, "position": [2, 0, 0]},
                       {"name": "Wall", "SaveableObject": {"staticSaveable": true}},
                       {"name": "Gift", "SaveableObject": {}, "SaveableItemSpawner": {"prefab": "box"}}]})"},
                   {"templates/box.json", R"({"name": "Box", "SaveableObject": {"m_SaveInWorldPosition": true},
                       "Drawer": {}, "children": [{"name": "Lid", "Drawer": {}}, {"name": "Lid", "Drawer": {}}]})"}});
        for (int tip = 0; tip < 10; ++tip)
            tips += engine::Text(tip ? ", " : "{", "\"LoadingMenuRandomText", tip, "\": \"\"");
        WriteData({{"texts/en/General4.json", tips + "}"}});
        const auto note = [this](engine::Event<>& event, const char* name) {
            event.Add(&ear, [this, name] { events.push_back(name); });
        };
        note(LevelManager::onGameSaveStart, "saving");
        note(LevelManager::onGameSaved, "saved");
        note(LevelManager::onGameSaveFailed, "not saved");
        note(LevelManager::onGameUnreadable, "unreadable");
        note(LevelManager::onGamePartlyRead, "partly read");
        note(LevelManager::onGameLoadStart, "loading");
        note(LevelManager::newGameStarted, "new");
        note(LevelManager::onGameLoaded, "loaded");
        engine::Scenes::Load("menu");
        RunFrames(3);
    }

    static LevelManager& Director() { return *LevelManager::Instance(); }
    static void NewGame() {
        Director().LoadScene("shop");
        RunSeconds(1);
    }
    static void Save(int slot) {
        Director().SaveCurrentGame(slot);
        FinishSaving();
    }
    static void FinishSaving() {
        RunFrames(1);
        engine::Background::Finish();
        RunFrames(2);
    }
    static bool Load(int slot) {
        const bool begun = Director().LoadGame(slot);
        RunSeconds(2);
        return begun;
    }
    /// Name, place and number of all that is saved.
    static std::vector<std::string> Things() {
        std::vector<std::string> all;
        for (const auto* thing : World::Get().FindAll<SaveableObject>()) {
            const Vec3 at = thing->GetTransform().Position();
            const auto* drawer = thing->GetComponent<Drawer>();
            all.push_back(
                engine::Text(thing->Name(), " ", at.x, " ", at.y, " ", at.z, " ", drawer ? drawer->count : 0));
        }
        std::sort(all.begin(), all.end());
        return all;
    }
    static std::filesystem::path Saves() { return SaveLoadManager::GetSavePath(); }

    std::string tips;
    engine::SceneObject& ear = World::Get().CreateTemplate("Ear");
    std::vector<std::string> events;
};

TEST_F(SavesTest, AGameComesBackAsItWas) {
    NewGame();
    EXPECT_THAT(events, ElementsAre("loaded", "loading", "new", "loaded"));
    EXPECT_EQ(Director().CurrentSaveId(), 0);
    const auto fresh = Things();
    EXPECT_THAT(fresh, ElementsAre("Box 0 0 0 0", "Gift 0 0 0 0", "Record 0 0 0 0", "Shelf 1 0 0 1", "Shelf 2 0 0 2",
                                   "Wall 0 0 0 0"));

    // Moved, destroyed, dropped below something else, made in play, and the copy of something in the scene.
    auto shelves = World::Get().FindAll<Drawer>();
    shelves[1]->GetTransform().SetPosition({5, 0, 5});
    shelves[1]->count = 50;
    engine::Destroy(&shelves[2]->Object());
    World::Get().Find("Record")->GetComponent<Drawer>()->count = 1000;
    World::Get().Find("Box")->GetTransform().SetPosition({0, 1, 0});
    SceneObject& cart = engine::CreateObject("Cart");
    cart.GetTransform().SetPositionAndRotation({10, 0, 0}, engine::FromEuler({0, 90, 0}));
    SceneObject& dropped = engine::Instantiate(*engine::Template::Find("box"), &cart.GetTransform());
    dropped.GetTransform().SetLocalPosition({0, 0, 2});
    for (int lid : {0, 1}) dropped.GetComponentsInChildren<Drawer>()[std::size_t(lid) + 1]->count = 7 + lid;
    RunFrames(1);
    engine::Instantiate(dropped).GetTransform().SetPosition({-1, 0, 0});
    const auto played = Things();
    ASSERT_EQ(played.size(), 7u);
    Save(2);
    EXPECT_EQ(SaveLoadManager::LastSaveID(), 2);

    for (int round = 0; round < 2; ++round) {  // what was loaded can be saved and loaded again
        Director().QuitToMenu();
        RunSeconds(1);
        EXPECT_EQ(Things().size(), 0u);
        ASSERT_TRUE(Load(2));
        EXPECT_EQ(Things(), played);
        EXPECT_EQ(Director().CurrentSaveId(), 2);
        for (SaveableObject* thing : World::Get().FindAll<SaveableObject>()) {
            if (thing->Name() != "Box" || thing->GetTransform().Position().x != 12) continue;
            EXPECT_NEAR(thing->GetTransform().EulerAngles().y, 90, 0.01);
            std::vector<int> counts;
            for (const Drawer* drawer : thing->GetComponentsInChildren<Drawer>()) counts.push_back(drawer->count);
            EXPECT_THAT(counts, ElementsAre(0, 7, 8));
        }
        Save(2);
    }
    EXPECT_EQ(std::count(events.begin(), events.end(), "partly read"), 0);
}

TEST_F(SavesTest, AFaultyPartCostsItselfAlone) {
    NewGame();
    SceneObject& shelf = *World::Get().Find("Shelf");
    shelf.GetComponent<Drawer>()->broken = true;
    shelf.AddComponent<Drawer>().count = 8;
    shelf.AddComponent<Forgotten>();
    engine::ShowLogOnTerminal(false);
    Save(0);
    EXPECT_TRUE(Complained("core::Forgotten on Shelf can't be saved"));

    // As a save of another version, or one that somebody changed, may be.
    GameData game = *SaveLoadManager::LoadFromSaveFile(0);
    for (auto& [id, saved] : game.sceneData.Objects) {
        if (saved.Name == "Box") saved.PrefabID = "crate";
        if (saved.Name != "Shelf") continue;
        for (const char* type : {"core::Forgotten", "engine::Transform", "core::LevelManager"})
            saved.Components.push_back({"", type, {}});
        saved.Components.push_back({"../Wall", "core::Drawer", {3}});
    }
    engine::WriteSaveFile(Saves() / "Save 0.sav", game);
    engine::ShowLogOnTerminal(false);
    Load(0);
    EXPECT_TRUE(Complained("Drawer on Shelf can't be loaded"));
    EXPECT_TRUE(Complained("Box is left out: this game has no template 'crate'"));
    std::vector<int> counts;
    for (const Drawer* drawer : World::Get().FindAll<Drawer>()) counts.push_back(drawer->count);
    EXPECT_THAT(counts, ElementsAre(0, 1, 8, 2));
    EXPECT_FALSE(World::Get().Find("Wall")->GetComponent<Drawer>());
    EXPECT_EQ(events.back(), "partly read");
    int kept = 0;  // what the next save writes over
    for (const auto& file : std::filesystem::directory_iterator(Saves()))
        kept += file.path().filename().string().starts_with("Save 0 of ") &&
                engine::ReadBytes(file.path()) == engine::ReadBytes(Saves() / "Save 0.sav");
    EXPECT_EQ(kept, 1);
    engine::ClearLog();
}

TEST_F(SavesTest, WithoutItsRecordAGameIsNotLoaded) {
    NewGame();
    World::Get().Find("Record")->GetComponent<Drawer>()->broken = true;
    Save(0);
    World::Get().DestroyNow(World::Get().Find("Record"));
    Save(1);
    for (int slot : {0, 1}) {
        events.clear();
        engine::ShowLogOnTerminal(false);
        Load(slot);
        EXPECT_TRUE(Complained("can't be played"));
        Complained("Drawer on Record");
        EXPECT_EQ(engine::Scenes::Active(), "menu");
        EXPECT_THAT(events, ElementsAre("loading", "new", "loaded", "unreadable"));
        EXPECT_FALSE(Director().IsLoading());
    }
}

TEST_F(SavesTest, ADamagedSlotLeavesEverythingAsItIs) {
    NewGame();
    Save(1);
    std::filesystem::resize_file(Saves() / "Save 1.sav", 100);
    events.clear();
    engine::ShowLogOnTerminal(false);
    EXPECT_FALSE(Load(1));
    EXPECT_TRUE(Complained("Save 1.sav is damaged"));
    EXPECT_FALSE(Load(7));
    EXPECT_THAT(events, ElementsAre("unreadable", "unreadable"));
    EXPECT_FALSE(Director().IsLoading());
    engine::WriteSaveFile(Saves() / "Save 3.sav", GameDataGeneral());  // whole, but of another kind
    engine::ShowLogOnTerminal(false);
    EXPECT_THAT(SaveLoadManager::LoadAllSaves(), ElementsAre());
    EXPECT_TRUE(Complained("Save 1.sav is damaged"));
    EXPECT_TRUE(Complained("Save 3.sav holds no game"));
}

TEST_F(SavesTest, OnlyAWrittenFileCountsAsSaved) {
    NewGame();
    events.clear();
    std::filesystem::create_directories(engine::UserFolder());
    std::ofstream(Saves()) << "a file where the folder should be";
    engine::ShowLogOnTerminal(false);
    Director().SaveGame();
    FinishSaving();
    EXPECT_TRUE(Complained("The game is not saved."));
    EXPECT_THAT(events, ElementsAre("saving", "not saved"));
    EXPECT_EQ(SaveLoadManager::LastSaveID(), -1);

    std::filesystem::remove(Saves());
    Director().SaveGame();
    FinishSaving();
    EXPECT_EQ(events.back(), "saved");
    EXPECT_EQ(SaveLoadManager::LastSaveID(), 0);
}

TEST_F(SavesTest, SavesAndLoadsWaitForEachOther) {
    NewGame();
    events.clear();
    Director().AutoSave(15);
    EXPECT_THAT(events, ElementsAre());
    Director().AutoSave(16);
    Director().SaveCurrentGame(1);  // dropped
    Director().QuitToMenu();
    Director().LoadScene("shop");  // dropped: clicked twice
    Director().AutoSave(18);       // dropped: this game is on its way out
    FinishSaving();
    EXPECT_EQ(engine::Scenes::Active(), "shop");
    RunSeconds(1);
    EXPECT_EQ(engine::Scenes::Active(), "menu");
    EXPECT_THAT(events, ElementsAre("saving", "saved", "loading", "new", "loaded"));
    EXPECT_FALSE(SaveLoadManager::SaveFileExists(1));

    // A program that ends right after a save still finishes it.
    NewGame();
    EXPECT_EQ(Director().CurrentSaveId(), 1);
    Director().SaveGame();
    RunFrames(1);
    World::Get().Clear();
    engine::Background::Finish();
    EXPECT_TRUE(SaveLoadManager::SaveFileExists(1));
    EXPECT_EQ(SaveLoadManager::LastSaveID(), 1);
    EXPECT_TRUE(std::filesystem::exists(engine::UserFolder() / "save_backup_2/Save 1.sav"));
}

/// Saves a shop without end in processes that are killed at random moments. Each save holds one number everywhere.
/// Whether the file was whole each time, and the last game could be played.
bool SurvivesKills(int kills) {
    std::mt19937 chance(1);
    for (int i = 0; i < 200; ++i) engine::Instantiate(*engine::Template::Find("box"));
    int last = 0, interrupted = 0;
    const std::filesystem::path unfinished = SaveLoadManager::GetSavePath() / "Save 0.sav.part";
    for (int kill = 0; kill < kills; ++kill) {
        std::filesystem::remove(unfinished);
        const pid_t saver = fork();
        for (int number = last + 1; saver == 0; ++number) {
            for (Drawer* drawer : World::Get().FindAll<Drawer>()) drawer->count = number;
            LevelManager::Instance()->SaveCurrentGame(0);
            while (LevelManager::Instance()->IsSaving()) engine::Loop::RunFrame(0.001f);
        }
        while (!SaveLoadManager::SaveFileExists(0)) usleep(1000);
        if (kill % 2 == 0) usleep(chance() % 20000);
        else
            while (!std::filesystem::exists(unfinished)) {}  // in the middle of writing, however slow the machine is
        ::kill(saver, SIGKILL);
        waitpid(saver, nullptr, 0);
        interrupted += std::filesystem::exists(unfinished);

        const std::optional<GameData> game = SaveLoadManager::LoadFromSaveFile(0);
        if (!game) return false;
        std::set<int> numbers;
        for (const auto& [id, thing] : game->sceneData.Objects)
            for (const auto& part : thing.Components)
                if (part.ComponentType == "Drawer") numbers.insert(part.Members.Get<int>(0));
        if (numbers.size() != 1 || *numbers.begin() < last || game->sceneData.Objects.size() != 206) return false;
        last = *numbers.begin();
    }
    LevelManager::Instance()->LoadGame(0);
    for (int i = 0; i < 20; ++i) engine::Loop::RunFrame(0.1f);
    return interrupted > 0 && World::Get().Find("Record")->GetComponent<Drawer>()->count == last;
}

TEST_F(SavesTest, WhoeverIsKilledWhileSavingKeepsAWholeGame) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a new program, which has no threads yet and so can fork
    EXPECT_EXIT(
        {
            NewGame();
            std::_Exit(SurvivesKills(40) ? 0 : 1);
        },
        testing::ExitedWithCode(0), "");
}

/// Puts an empty disk of 1 MB in place of the player's folder, for this process alone. False where that isn't allowed.
bool HaveSmallDisk() {
    const std::string user = engine::Text("0 ", getuid(), " 1"), group = engine::Text("0 ", getgid(), " 1");
    if (unshare(CLONE_NEWUSER | CLONE_NEWNS) != 0) return false;
    std::ofstream("/proc/self/setgroups") << "deny";
    std::ofstream("/proc/self/uid_map") << user;
    std::ofstream("/proc/self/gid_map") << group;
    std::filesystem::create_directories(engine::UserFolder());
    return mount("none", engine::UserFolder().c_str(), "tmpfs", 0, "size=1m") == 0;
}

TEST_F(SavesTest, OnAFullDiskTheOldestBackupsMakeRoom) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    constexpr int notAllowed = 77;
    const auto fill = [](const char* file, std::size_t size) {
        std::filesystem::create_directories((engine::UserFolder() / file).parent_path());
        std::ofstream(engine::UserFolder() / file) << std::string(size, 'x');
    };
    const auto exists = [](const char* file) { return std::filesystem::exists(engine::UserFolder() / file); };
    const auto play = [&] {
        if (!HaveSmallDisk()) return notAllowed;
        NewGame();
        for (const char* backup : {"save_backup_9/a", "save_backup_10/a", "save_backup_11/a"}) fill(backup, 100'000);
        fill("other", 2'000'000);  // takes all that is left
        events.clear();
        engine::ShowLogOnTerminal(false);
        Save(0);
        if (events.back() != "saved" || exists("save_backup_9") || !exists("save_backup_10")) return 1;
        fill("other2", 2'000'000);
        std::filesystem::remove_all(engine::UserFolder() / "save_backup_10");
        std::filesystem::remove_all(engine::UserFolder() / "save_backup_11");
        fill("other3", 2'000'000);
        Save(1);
        return events.back() == "not saved" && !exists("Saves/Save 1.sav") && exists("Saves/Save 0.sav") ? 0 : 2;
    };
    EXPECT_EXIT(
        std::_Exit(play()),
        [](int status) { return WIFEXITED(status) && (WEXITSTATUS(status) == 0 || WEXITSTATUS(status) == notAllowed); },
        "");
}

TEST_F(SavesTest, SlotsAndBackupsAreCounted) {
    const auto touch = [](const std::string& file) {
        std::filesystem::create_directories((engine::UserFolder() / file).parent_path());
        std::ofstream(engine::UserFolder() / file) << file;
    };
    EXPECT_EQ(SaveLoadManager::GetEmptySaveSlot(), 0);
    touch("Saves/Save 4.sav");
    EXPECT_FALSE(SaveLoadManager::HasAnySaveInFullVersion());
    touch("Saves/Save 0.sav");
    EXPECT_EQ(SaveLoadManager::GetEmptySaveSlot(), 1);
    touch("Saves/Save 1.sav");
    touch("Saves/Save 2.sav");
    EXPECT_EQ(SaveLoadManager::GetEmptySaveSlot(), 0);

    for (const char* folder :
         {"save_backup_8", "save_backup_9", "save_backup_10", "save_backup_x", "save_backup_99999999999"})
        touch(std::string(folder) + "/old");
    for (int i = 0; i < 3; ++i) SaveBackupManager::BackupSaveFiles();
    std::vector<std::string> folders;
    for (const auto& entry : std::filesystem::directory_iterator(engine::UserFolder()))
        if (entry.path().filename().string().starts_with("save_backup")) folders.push_back(entry.path().filename());
    EXPECT_THAT(folders, UnorderedElementsAre("save_backup_10", "save_backup_11", "save_backup_12", "save_backup_13",
                                              "save_backup_x", "save_backup_99999999999"));
    EXPECT_EQ(engine::ReadText(engine::UserFolder() / "save_backup_13/Save 2.sav"), "Saves/Save 2.sav");

    SaveLoadManager::CreateLogFile("../../a/b");
    EXPECT_TRUE(std::filesystem::exists(Saves() / ".._.._a_b.messagefile"));
}

TEST_F(SavesTest, SavesOfOtherEditionsAreCopied) {
    const std::filesystem::path demo = engine::UserFolder().string() + " Demo/Saves";
    std::filesystem::create_directories(demo);
    EXPECT_FALSE(SaveLoadManager::HasAnySaveInDemo());
    std::ofstream(demo / "Save 3.sav") << "three";
    std::ofstream(demo / "GeneralSave.sav") << "general";
    EXPECT_TRUE(SaveLoadManager::HasAnySaveInDemo());
    std::filesystem::create_directories(Saves() / "GeneralSave.sav");  // it can't be replaced
    engine::ShowLogOnTerminal(false);
    EXPECT_FALSE(SaveLoadManager::MoveDemoSaveFilesToFullVersion());
    EXPECT_TRUE(Complained("A saved game of another edition isn't copied: "));
    EXPECT_EQ(engine::ReadText(Saves() / "Save 3.sav"), "three");
    std::filesystem::remove(Saves() / "GeneralSave.sav");
    EXPECT_TRUE(SaveLoadManager::MoveDemoSaveFilesToFullVersion());
    std::filesystem::remove_all(demo.parent_path());
    engine::ShowLogOnTerminal(false);
    EXPECT_FALSE(SaveLoadManager::MoveDemoSaveFilesToFullVersion());
    EXPECT_TRUE(Complained("A saved game of another edition isn't copied: "));
}

TEST_F(SavesTest, TimePlayedIsCountedOverAllRunsAndScenes) {
    const auto notes = [] {
        engine::Background::Finish();
        const std::string all = engine::ReadText(engine::UserFolder() / "analytics.txt");
        return std::count(all.begin(), all.end(), '\n');
    };
    RunSeconds(3);
    const auto before = notes();
    Director().Object().AddComponent<GeneralSave>().gameDataGeneral.gameplayTimer = 3599;
    RunFrames(3, 0.1f);
    NewGame();
    EXPECT_EQ(notes(), before + 2);  // half an hour, one hour
    World::Get().Clear();
    engine::Background::Finish();

    engine::Scenes::Load("menu");
    const GameDataGeneral& general = Director().Object().AddComponent<GeneralSave>().gameDataGeneral;
    EXPECT_NEAR(general.gameplayTimer, 3600.3, 0.1);
    engine::Time::scale = 0;
    RunSeconds(1);
    EXPECT_NEAR(general.gameplayTimer, 3600.3, 0.1);
    EXPECT_EQ(notes(), before + 2);
}

}  // namespace
}  // namespace core
