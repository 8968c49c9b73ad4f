#include "core/saves/LevelManager.h"

#include "core/GAFerrow.h"
#include "core/GameSettings.h"
#include "core/input/FerrowCursorControl.h"
#include "core/record/GeneralSave.h"
#include "core/saves/LaterPlace.h"
#include "core/saves/PrefabDatabase.h"
#include "core/saves/SaveBackupManager.h"
#include "engine/app/Loop.h"
#include "engine/base/log.h"
#include "engine/data/Scenes.h"
#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/net/Desktop.h"
#include "engine/storage/KeyValues.h"
#include "engine/text/Texts.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <set>

namespace core {

REGISTER_COMPONENT(LevelManager, -10000)  // before all that asks whether a game is being loaded

namespace {

using engine::KeyValues;
using engine::Scenes;

engine::Ref<LevelManager> instance;

void OpenPage(std::string GameSettings::*address) {
    const GameSettings* settings = GameSettings::Instance();
    if (!settings || (settings->*address).empty()) return;
    engine::OpenInBrowser(settings->*address);
    GAFerrow::SendEvent("OpenWhiteList");
}

/// Everything that is saved, as it is at this moment.
SceneData Gather() {
    SceneData scene{Scenes::Active(), {}};
    for (const engine::Ref<SaveableObject>& object : SaveableObject::Registered())
        if (object) scene.Objects.emplace(object->GetGuid().ToText(), object->Save());
    return scene;
}

/// Makes the fresh scene what it was when the game was saved.
SaveableObject::Loaded LoadSaveables(const SceneData& scene) {
    using Loaded = SaveableObject::Loaded;
    Loaded worst = Loaded::All;
    const auto note = [&](Loaded one) { worst = std::max(worst, one); };
    std::vector<LaterPlace*> newPlaces = engine::World::Get().FindAll<LaterPlace>();
    std::erase_if(newPlaces, [&](const LaterPlace* place) {
        return scene.Objects.contains(place->Need<SaveableObject>().GetGuid().ToText());
    });
    const auto isNew = [&](const SaveableObject& object) {
        return std::any_of(newPlaces.begin(), newPlaces.end(),
                           [&](const LaterPlace* place) { return place->Has(object.GetTransform().Position()); });
    };
    const auto load = [&](SaveableObject& object) {
        const auto saved = scene.Objects.find(object.GetGuid().ToText());
        if (saved != scene.Objects.end()) {
            note(object.Load(saved->second));
        } else {
            if (object.IsVital()) note(Loaded::NotPlayable);
            if (!object.staticSaveable && !isNew(object)) engine::World::Get().DestroyNow(&object.Object());
        }
    };
    const auto all = SaveableObject::Registered();
    for (const auto& object : all)
        if (object && object->mainScriptableObjectSave) load(*object);
    for (auto object = all.rbegin(); object != all.rend(); ++object)
        if (*object && !(*object)->mainScriptableObjectSave) load(**object);

    std::set<Guid> present;
    for (const auto& object : SaveableObject::Registered()) present.insert(object->GetGuid());
    for (const auto& [id, saved] : scene.Objects) {
        if (saved.SceneID.IsEmpty() || present.contains(saved.SceneID)) continue;
        const SaveableObject* prefab = PrefabDatabase::GetPrefabWithID(saved.PrefabID);
        if (!prefab) {
            engine::LogWarning(saved.Name, " is left out: this game has no ",
                               saved.PrefabID.empty() ? "such object" : "template '" + saved.PrefabID + "'");
            if (!saved.PrefabID.empty()) note(Loaded::Partly);
        } else if (!prefab->staticSaveable) {
            note(engine::Instantiate(*prefab).Load(saved));
        }
    }
    return worst;
}

}  // namespace

LevelManager* LevelManager::Instance() { return instance; }

void LevelManager::WhenCreated() {
    if (instance) return engine::World::Get().DestroyNow(&Object());
    instance = this;
    m_CurrentSaveId = m_DefaultSaveId;
    engine::World::Get().KeepThroughScenes(Object());
}

void LevelManager::WhenStarted() { StartRoutine(Begin()); }

engine::Routine LevelManager::Begin() {
    co_await engine::NextFrame{};  // the others of the first scene start in this one
    if (!m_IsLoading) onGameLoaded.Raise();
}

// Saving

void LevelManager::AutoSave(int hour) {
    if (hour % 2 == 0) SaveGame();
}

void LevelManager::SaveGame() {
    if (!m_IsSaving && !m_IsLoading) StartRoutine(Save(m_CurrentSaveId, true));
}

void LevelManager::SaveCurrentGame(int saveId) {
    if (!m_IsSaving && !m_IsLoading) StartRoutine(Save(saveId, false));
}

engine::Routine LevelManager::Save(int saveId, bool withBackup) {
    m_IsSaving = true;
    onGameSaveStart.Raise();
    co_await engine::EndOfFrame{};  // with all that this frame still changes
    onGameGather.Raise();
    writing = {SaveLoadManager::SaveToFile({saveId, Gather()}), saveId, withBackup};
    co_await writing.task;
    (ConcludeSaving() ? onGameSaved : onGameSaveFailed).Raise();
}

/// Once the file is done: whether it was written, and what follows from that.
bool LevelManager::ConcludeSaving() {
    const Writing done = std::exchange(writing, {});
    m_IsSaving = false;
    if (done.task->Failed()) {
        engine::LogError("The game is not saved. ", done.task->Failure());
        return false;
    }
    m_CurrentSaveId = done.saveId;
    KeyValues::SetInt("lastSaveId", done.saveId);
    KeyValues::Save();
    if (done.withBackup) engine::Background::Run(SaveBackupManager::BackupSaveFiles);
    return true;
}

void LevelManager::WhenDestroyed() {
    if (!writing.task) return;
    engine::Background::Finish();
    ConcludeSaving();
}

// Loading

void LevelManager::LoadScene(std::string sceneName) {
    if (!std::exchange(m_IsLoading, true)) StartRoutine(StartNewGame(std::move(sceneName)));
}

bool LevelManager::LoadGame(int saveId) {
    if (std::exchange(m_IsLoading, true)) return false;
    StartRoutine(ContinueGame(saveId));
    return m_IsLoading;
}

engine::Routine LevelManager::StartNewGame(std::string sceneName) {
    if (m_IsSaving) co_await engine::While{[this] { return m_IsSaving; }};
    onGameLoadStart.Raise();
    FerrowCursorControl::SetCursorActive(false);  // or a screen that a key opens meanwhile would leave it shown
    co_await EnterNewGame(sceneName);
}

engine::Routine LevelManager::ContinueGame(int saveId) {
    if (m_IsSaving) co_await engine::While{[this] { return m_IsSaving; }};
    const std::optional<GameData> game = SaveLoadManager::LoadFromSaveFile(saveId);
    if (!game || !DoesSceneExist(game->sceneData.Name)) {
        m_IsLoading = false;
        onGameUnreadable.Raise();
        co_return;
    }
    onGameLoadStart.Raise();
    SetRandomText();
    FerrowCursorControl::SetCursorActive(false);
    co_await engine::RealSeconds{0.3f};
    const auto scene = Scenes::LoadAsync(game->sceneData.Name);
    co_await EnterScene(scene);
    const auto loaded = scene->Failed() ? SaveableObject::Loaded::NotPlayable : LoadSaveables(game->sceneData);
    if (loaded != SaveableObject::Loaded::NotPlayable) {
        m_CurrentSaveId = saveId;
        KeyValues::SetInt("lastSaveId", saveId);
        KeyValues::Save();
        if (loaded == SaveableObject::Loaded::Partly) SaveLoadManager::KeepCopy(*game);
        EndLoading();
        if (loaded == SaveableObject::Loaded::Partly) onGamePartlyRead.Raise();
    } else {
        engine::LogError("The game in slot ", saveId, " can't be played: what it needs most is missing or damaged");
        co_await EnterNewGame(m_MainMenuScene);
        onGameUnreadable.Raise();
    }
}

/// Nothing is merged or lit before EndLoading: a saved game takes much away from the fresh scene and adds more.
engine::Routine LevelManager::EnterScene(std::shared_ptr<Scenes::Loading> loading) {
    engine::Renderer::awaitsScene = true;
    while (!loading->IsDone()) {
        LoadingProgress = loading->Progress();
        co_await engine::NextFrame{};
    }
    LoadingProgress = 1;
    for (int frames = 0; frames < 3; ++frames) co_await engine::NextFrame{};  // in which its objects start
}

/// When the scene can't be read, the old one begins anew.
engine::Routine LevelManager::EnterNewGame(std::string sceneName) {
    co_await EnterScene(Scenes::LoadAsync(sceneName));
    m_CurrentSaveId = SaveLoadManager::GetEmptySaveSlot();
    newGameStarted.Raise();
    EndLoading();
}

void LevelManager::EndLoading() {
    LoadingProgress = 0;
    m_IsLoading = false;
    engine::Renderer::awaitsScene = false;
    onGameLoaded.Raise();
}

bool LevelManager::DoesSceneExist(std::string_view name) {
    const std::vector<std::string> all = Scenes::All();
    return std::find(all.begin(), all.end(), name) != all.end();
}

void LevelManager::SetRandomText() {
    const auto tip = [](int number) { return engine::Text("LoadingMenuRandomText", number); };
    int tips = 0;
    while (engine::Texts::Has("General4", tip(tips))) ++tips;
    loadingRandomText = engine::Texts::Get("General4", tip(engine::Random::Int(0, tips)));
}

void LevelManager::QuitToMenu() {
    engine::Time::scale = 1;
    SetRandomText();
    LoadScene(m_MainMenuScene);
}

void LevelManager::Quit() { engine::Loop::End(); }

void LevelManager::SteamWishList() { OpenPage(&GameSettings::steamGameUrl); }
void LevelManager::JoinDiscord() { OpenPage(&GameSettings::discordUrl); }

}  // namespace core
