#include "engine/storage/storage.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace engine {
namespace {

using testing::HasSubstr;
namespace fs = std::filesystem;

using StorageTest = TestWorld;

TEST_F(StorageTest, FilesAreReplacedWholeOrNotAtAll) {
    const fs::path file = UserFolder() / "Saves/Save 2.sav";
    WriteFile(file, std::string(5000, 'a'));
    WriteFile(file, "short");
    EXPECT_EQ(ReadText(file), "short");
    WriteFile(UserFolder() / "secret", "x", FileAccess::OnlyUser);
    struct stat facts {};
    stat((UserFolder() / "secret").c_str(), &facts);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    EXPECT_THROW(WriteFile(file / "below a file", "x"), FileError);
    fs::create_directories(UserFolder() / "folder/inside");
    EXPECT_THROW(WriteFile(UserFolder() / "folder", "x"), FileError);
    EXPECT_FALSE(fs::exists(UserFolder() / "folder.part"));

    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit small{3000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    EXPECT_THROW(WriteFile(file, std::string(5000, 'b')), FileError);
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(ReadText(file), "short");

    std::vector<std::thread> writers;  // of the same file at the same time
    for (const char letter : {'a', 'b', 'c', 'd'})
        writers.emplace_back([&file, letter] {
            for (int i = 0; i < 20; ++i) WriteFile(file, std::string(20000, letter));
        });
    for (std::thread& writer : writers) writer.join();
    const std::string left = ReadText(file);
    EXPECT_EQ(left, std::string(20000, left.front()));
}

TEST_F(StorageTest, AKilledWriterLeavesAWholeFile) {
    const fs::path file = UserFolder() / "Save 0.sav";
    const auto content = [](int round) {
        return std::vector<int>(static_cast<std::size_t>(2000 + round % 7 * 3000), round);
    };
    WriteSaveFile(file, content(0));
    for (int kill = 0; kill < 60; ++kill) {
        int tell[2];
        ASSERT_EQ(pipe(tell), 0);
        const pid_t writer = fork();
        if (writer == 0) {
            for (int round = 1;; ++round) {
                WriteSaveFile(file, content(round));
                if (round == 1 && write(tell[1], "x", 1) != 1) _exit(1);
            }
        }
        char started;
        ASSERT_EQ(read(tell[0], &started, 1), 1);
        usleep(static_cast<useconds_t>(kill * 37 % 2000));  // somewhere within a later round
        ::kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        close(tell[0]);
        close(tell[1]);
        std::vector<int> read;
        ASSERT_NO_THROW(ReadSaveFile(file, read));
        ASSERT_FALSE(read.empty());
        EXPECT_EQ(read, content(read.front()));
    }
}

TEST_F(StorageTest, DamagedSaveFilesAreRefused) {
    const fs::path file = UserFolder() / "Save 1.sav";
    const std::map<std::string, float> saved{{"day", 3.0f}, {"money", 17.5f}};
    WriteSaveFile(file, saved);
    const std::string whole = ReadText(file);
    const auto refused = [&](const std::string& bytes) {
        WriteFile(file, bytes);
        std::map<std::string, float> read{{"kept", 1.0f}};
        try {
            ReadSaveFile(file, read);
            return false;
        } catch (const FileError& e) {
            EXPECT_THAT(e.what(), HasSubstr("Save 1.sav"));
            return read.size() == 1 && read.contains("kept");
        }
    };
    EXPECT_FALSE(refused(whole));
    for (std::size_t i = 0; i < whole.size(); ++i) {
        EXPECT_TRUE(refused(whole.substr(0, i))) << i;
        std::string flipped = whole;
        flipped[i] = static_cast<char>(flipped[i] ^ 4);
        EXPECT_TRUE(refused(flipped)) << i;
    }
    EXPECT_TRUE(refused(whole + "x"));
    std::vector<int> other;
    WriteFile(file, whole);
    EXPECT_THROW(ReadSaveFile(file, other), FileError);  // whole, but something else
    EXPECT_THROW(ReadSaveFile(file.string() + "x", other), FileError);
}

TEST_F(StorageTest, KeyValuesKeepTheirKind) {
    KeyValues::SetInt("lastSaveId", 2);
    KeyValues::SetFloat("volume", 1);
    KeyValues::SetText("PLAYER_LOCALE", "tr");
    KeyValues::SetText("gone", "x");
    KeyValues::Remove("gone");
    KeyValues::Save();
    const fs::path mine = UserFolder();
    SetUserFolder(mine / "other");  // another player's folder, and back: everything is read anew
    EXPECT_FALSE(KeyValues::Has("lastSaveId"));
    KeyValues::SetInt("unsaved", 1);
    SetUserFolder(mine);
    EXPECT_EQ(KeyValues::GetInt("lastSaveId", -1), 2);
    EXPECT_EQ(KeyValues::GetFloat("volume"), 1);
    EXPECT_EQ(KeyValues::GetText("PLAYER_LOCALE"), "tr");
    EXPECT_EQ(KeyValues::GetInt("volume", -1), -1);
    EXPECT_EQ(KeyValues::GetFloat("lastSaveId", 0.5f), 0.5f);
    EXPECT_EQ(KeyValues::GetText("lastSaveId", "none"), "none");
    EXPECT_FALSE(KeyValues::Has("gone"));
    EXPECT_THAT(ReadText(mine / "other/settings.json"), HasSubstr("unsaved"));  // written when it was left

    for (const char* damaged : {"", "{ \"lastSaveId\": ", "[1]", "\xFF\xFE"}) {
        WriteFile(mine / "damaged/settings.json", damaged);
        SetUserFolder(mine / "damaged");
        ShowLogOnTerminal(false);
        EXPECT_EQ(KeyValues::GetInt("lastSaveId", -1), -1);
        EXPECT_TRUE(Complained("settings can't be read"));
        EXPECT_EQ(KeyValues::TakeTrouble(), KeyValues::Trouble::Damaged);
        EXPECT_EQ(KeyValues::TakeTrouble(), KeyValues::Trouble::None) << "said once";
        KeyValues::SetInt("lastSaveId", 5);
        KeyValues::Save();
        EXPECT_EQ(ReadText(mine / "damaged/settings.json.damaged"), damaged);
        SetUserFolder(mine);
        KeyValues::Has("");  // lets go of the damaged one
    }
    WriteFile(mine / "stuck/settings.json", "{");
    fs::create_directories(mine / "stuck/settings.json.damaged/full");
    SetUserFolder(mine / "stuck");
    ShowLogOnTerminal(false);
    KeyValues::Has("");
    EXPECT_TRUE(Complained("can't be kept"));
    SetUserFolder(mine);
    KeyValues::TakeTrouble();

    SetUserFolder(mine / "settings.json");  // no folder
    for (int i = 0; i < 2; ++i) {
        KeyValues::SetInt("lastSaveId", i);
        KeyValues::Save();
        Background::Finish();
        EXPECT_EQ(KeyValues::TakeTrouble(), i == 0 ? KeyValues::Trouble::NotStored : KeyValues::Trouble::None);
    }
    SetUserFolder(mine);
    KeyValues::Has("");
    EXPECT_TRUE(Complained("Settings are not stored"));
}

TEST_F(StorageTest, TheSecondProgramLearnsThatAFolderIsTaken) {
    const fs::path mine = UserFolder();
    for (const char* folder : {"one", "two"}) {  // side by side
        SetUserFolder(mine / folder);
        EXPECT_TRUE(ClaimUserFolder());
    }
    EXPECT_FALSE(ClaimUserFolder());
    SetUserFolder(mine / "killed");
    const pid_t first = fork();
    if (first == 0) {
        ClaimUserFolder();
        kill(getpid(), SIGKILL);
    }
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(ClaimUserFolder()) << "one that crashed locks nobody out";
}

TEST_F(StorageTest, BackgroundWorkRunsInOrderAndTellsFailures) {
    std::string order;  // only the worker touches it
    const auto fails = Background::Run([&] {
        order += 'a';
        throw FileError("the disk is full");
    });
    const auto works = Background::Run([&] { order += 'b'; });
    Background::Finish();
    EXPECT_EQ(order, "ab");
    EXPECT_TRUE(fails->IsDone() && fails->Failed() && works->IsDone() && !works->Failed());
    EXPECT_EQ(fails->Failure(), "the disk is full");
}

TEST_F(StorageTest, UnfinishedWorkIsDoneWhenTheProgramEnds) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a new program, which runs this test from its start
    setenv("FOLDER_OF_THE_FIRST", UserFolder().c_str(), 0);
    EXPECT_EXIT(
        {
            SetUserFolder(std::getenv("FOLDER_OF_THE_FIRST"));
            Background::Run([] { usleep(20000); });
            Background::Run([file = UserFolder() / "last.txt"] { WriteFile(file, "written"); });
            KeyValues::SetInt("kept", 1);
            std::exit(0);
        },
        testing::ExitedWithCode(0), "");
    EXPECT_EQ(ReadText(UserFolder() / "last.txt"), "written");
    EXPECT_EQ(KeyValues::GetInt("kept"), 1);
}

}  // namespace
}  // namespace engine
