#pragma once

#include "core/saves/SaveLoadManager.h"
#include "engine/data/Scenes.h"
#include "engine/time/Routine.h"

namespace core {

class GeneralSave;

/// Starts, saves and loads games. There is one; it comes with the first scene and survives all later ones.
///
/// Whoever restores or sets itself up for a game listens to onGameLoaded. It comes after every scene load, be it a new
/// game, a loaded one or the menu, and once at the start of the program. All saved components have their members back
/// by then. What stood in the scene has also started; what was made again from its template starts right after.
class LevelManager : public engine::Component {
public:
    static LevelManager* Instance();

    static inline engine::Event<> onGameSaveStart;
    static inline engine::Event<> onGameGather;  // at the end of that frame, right before all is read
    static inline engine::Event<> onGameSaved;   // the whole game is on the disk
    /// In place of onGameSaved: it failed for good, though backups were given up for it on a full disk.
    static inline engine::Event<> onGameSaveFailed;
    static inline engine::Event<> onGameUnreadable;  // a game that was to be loaded can't be played
    /// It can be played, but something is missing or as in a new game. The file was kept beside its slot.
    static inline engine::Event<> onGamePartlyRead;
    static inline engine::Event<> onGameLoadStart;  // also before new games and the menu
    static inline engine::Event<> onGameLoaded;
    static inline engine::Event<> newGameStarted;  // just before onGameLoaded; also for the menu

    static inline bool isAdmin = false;  // opens the developer's tools

    std::string m_MainMenuScene = "menu";
    int m_DefaultSaveId = 9;  // the slot of a game that began without the menu
    engine::Ref<GeneralSave> generalSave;

    bool IsLoading() const { return m_IsLoading; }
    bool IsSaving() const { return m_IsSaving; }
    int CurrentSaveId() const { return m_CurrentSaveId; }  // the slot of this game

    // What a loading screen shows.
    float LoadingProgress = 0;      // 0 to 1, and 0 again once the game runs
    std::string loadingRandomText;  // a tip in the player's language

    /// A new game in that scene. Nothing happens while another one is being loaded.
    void LoadScene(std::string sceneName);
    /// False, with a message on the screen, when the slot can't be read; then all stays as it is.
    bool LoadGame(int saveId);
    /// Into this game's own slot, with a backup. Both do nothing while a game is being saved or loaded. Once the file
    /// is written, its slot is the one to continue with.
    void SaveGame();
    void SaveCurrentGame(int saveId);
    /// The clock says it each hour; every other one saves.
    void AutoSave(int hour);

    void SetRandomText();
    void QuitToMenu();
    void Quit();
    void SteamWishList();
    void JoinDiscord();
    static bool DoesSceneExist(std::string_view name);

protected:
    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;

private:
    engine::Routine Begin();
    engine::Routine Save(int saveId, bool withBackup);
    bool ConcludeSaving();
    engine::Routine StartNewGame(std::string sceneName);
    engine::Routine ContinueGame(int saveId);
    engine::Routine EnterScene(std::shared_ptr<engine::Scenes::Loading> loading);
    engine::Routine EnterNewGame(std::string sceneName);
    void EndLoading();

    bool m_IsLoading = false, m_IsSaving = false;
    int m_CurrentSaveId = 0;
    struct Writing {
        std::shared_ptr<engine::Background::Task> task;
        int saveId = 0;
        bool withBackup = false;
    } writing;

    BOOST_DESCRIBE_CLASS(LevelManager, (engine::Component),
                         (m_MainMenuScene, m_DefaultSaveId, generalSave, LoadScene, LoadGame, SaveGame, SaveCurrentGame,
                          SetRandomText, QuitToMenu, Quit, SteamWishList, JoinDiscord),
                         (), ())
};

}  // namespace core
