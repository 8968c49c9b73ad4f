#pragma once

#include "core/SaveLoadManager.h"
#include "engine/object/Event.h"
#include "engine/time/Routine.h"

namespace core {

class GeneralSave;

/// Starts, saves and loads games. There is one; it comes with the first scene and survives all later ones.
///
/// Whoever restores or sets itself up for a game listens to onGameLoaded, which comes after every scene load, be it a
/// new game, a loaded one or the menu, and once at the start of the program. Everything of the scene has started by
/// then, and all saved components have their members back.
class LevelManager : public engine::Component {
public:
    static LevelManager* Instance();

    static inline engine::Event<> onGameSaveStart;
    static inline engine::Event<> onGameSaved;      // the file is written; a save that failed doesn't raise it
    static inline engine::Event<> onGameLoadStart;  // also before new games and the menu
    static inline engine::Event<> onGameLoaded;
    static inline engine::Event<> newGameStarted;  // just before onGameLoaded; also for the menu

    static inline bool isAdmin = false;  // opens the developer's tools

    std::string m_MainMenuScene = "menu";
    int m_DefaultSaveId = 0;  // the slot of a game that began without a menu
    engine::Ref<GeneralSave> generalSave;

    bool IsLoading() const { return m_IsLoading; }
    bool IsSaving() const { return m_IsSaving; }
    const GameData& CurrentGame() const { return *m_CurrentGame; }

    // What a loading screen shows.
    float LoadingProgress = 0;      // 0 to 1, and 0 again once the game runs
    std::string loadingRandomText;  // a tip in the player's language

    /// A new game in that scene.
    void LoadScene(std::string sceneName);
    /// False, with a message on the screen, when the slot can't be read; then all stays as it is.
    bool LoadGame(int saveId);
    /// Into the slot of this game, with a backup. Like SaveCurrentGame it does nothing while a game is being saved or
    /// loaded, and after a success it makes that slot the one to continue with.
    void SaveGame();
    void SaveCurrentGame(int saveId);

    bool GameExists(int id) const { return SaveLoadManager::SaveFileExists(id); }
    void RemoveGame(int saveId) { SaveLoadManager::DeleteSaveFile(saveId); }
    void SetRandomText();
    void QuitToMenu();
    void Quit();
    void SteamWishList();
    void JoinDiscord();
    static bool DoesSceneExist(std::string_view name);

    // What is saved, in the order in which it came; see SaveableObject.
    static void RegisterSaveable(SaveableObject& object);
    static void RegisterMainScriptableSaveable(SaveableObject& object);  // at the front
    static void UnregisterSaveable(const SaveableObject& object);

private:
    bool m_IsLoading = false, m_IsSaving = false;
    std::shared_ptr<const GameData> m_CurrentGame;

    BOOST_DESCRIBE_CLASS(LevelManager, (engine::Component),
                         (m_MainMenuScene, m_DefaultSaveId, generalSave, LoadScene, LoadGame, SaveGame, SaveCurrentGame,
                          RemoveGame, SetRandomText, QuitToMenu, Quit, SteamWishList, JoinDiscord),
                         (), ())
};

}  // namespace core
