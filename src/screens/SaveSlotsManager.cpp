#include "screens/SaveSlotsManager.h"

#include "core/GAFerrow.h"
#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/text/Letters.h"
#include "engine/text/Texts.h"
#include "ui/GameSaveInfoUI.h"
#include "ui/LateClicks.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"

#include <algorithm>

namespace screens {

using namespace engine;
using core::LevelManager;
using core::SaveLoadManager;

REGISTER_COMPONENT(SaveSlotUI)
REGISTER_COMPONENT(SaveSlotsManager)

namespace {

/// What the player's record tells at a glance.
struct Standing {
    Money money;
    int level = 1;
};
BOOST_DESCRIBE_STRUCT(Standing, (), (money, level))

/// What a part of a saved game has kept; null when it has none of this name.
const SaveList* PartOf(const core::GameData& game, std::string_view component) {
    for (const auto& [id, object] : game.sceneData.Objects)
        for (const auto& part : object.Components)
            if (part.ComponentType == component) return &part.Members;
    return nullptr;
}

bool IsRunningIn(int slot) { return LevelManager::Instance()->CurrentSaveId() == slot; }

/// "Day 3 · Level 2 · $510.40"
Phrase StandingOf(const core::GameData& game) {
    const SaveList *clock = PartOf(game, "WorldManager"), *record = PartOf(game, "ScriptableSaver");
    if (!clock || !record) return {};
    try {
        const auto standing = record->Get<Standing>(0);
        return Phrase::Entry("Saves/standing", {{"day", std::to_string(clock->Get<int>(1))},
                                                {"level", std::to_string(standing.level)},
                                                {"money", FormatMoney(standing.money)}});
    } catch (const SaveError&) {
        return {};
    }
}

}  // namespace

void SaveSlotUI::ShowSave(const std::string& saveName, const std::string& saveTime, Phrase standing) {
    m_SaveName->SetText(saveName);
    m_SaveTime->SetText(saveTime);
    m_Standing->SetText(std::move(standing));
    m_SaveObject->SetActive(true);
    m_NoSaveObject->SetActive(false);
}

void SaveSlotUI::ShowNoSave() {
    m_SaveObject->SetActive(false);
    m_NoSaveObject->SetActive(true);
}

void SaveSlotsManager::WhenCreated() {
    LevelManager::onGameSaved.AddWhileEnabled(this, &SaveSlotsManager::OnGameSaved);
    LevelManager::onGameSaveFailed.AddWhileEnabled(this, [this] { m_Saving = false; });
    for (int i = 0; i < static_cast<int>(m_SaveSlots.size()); ++i) {
        m_SaveSlots[i]->m_Button->onClick.Add(this, [this, i] { OnSlotClicked(i); });
        m_SaveSlots[i]->clearButton->onClick.Add(this, [this, i] { AskToDelete(i); });
    }
}

void SaveSlotsManager::SetMode(int mode) { Open(static_cast<Mode>(std::clamp(mode, 0, 2))); }

void SaveSlotsManager::Open(Mode mode) {
    m_CurrentMode = mode;
    if (mode == Mode::Closed) {
        m_Panel->Close();
        core::OpenScreens::Close(this);
        onToggled.Raise(false);
        return;
    }
    RefreshSaveSlots();
    m_Header->SetEntry(mode == Mode::SaveSlots ? "General/SaveGameMenu" : "General/LoadGameMenu");
    m_Panel->Open();
    core::OpenScreens::Open(this, {.back = [this] { Close(); }});
    onToggled.Raise(true);
}

void SaveSlotsManager::RefreshSaveSlots() {
    const auto name = [](int slot) { return Texts::Get("General1", "SavedGame") + " " + std::to_string(slot + 1); };
    for (int i = 0; i < static_cast<int>(m_SaveSlots.size()); ++i) {
        m_SaveSlots[i]->MarkRunning(m_CurrentMode == Mode::SaveSlots && IsRunningIn(i));
        if (SaveLoadManager::SaveFileExists(i))  // stays like this when it is damaged
            m_SaveSlots[i]->ShowSave(name(i), Texts::Get("Saves", "unreadable"), {});
        else m_SaveSlots[i]->ShowNoSave();
    }
    for (const core::GameData& game : SaveLoadManager::LoadAllSaves()) {
        if (game.SaveId < 0 || game.SaveId >= static_cast<int>(m_SaveSlots.size())) continue;
        m_SaveSlots[static_cast<std::size_t>(game.SaveId)]->ShowSave(
            name(game.SaveId), FormatDate(game.DateTime, "d MMMM yyyy, HH:mm", Texts::Language()), StandingOf(game));
    }
}

void SaveSlotsManager::OnSlotClicked(int slotIndex) {
    if (ui::LateClicks::IsOne()) return;  // "Save over it" would go on with the next game
    LevelManager& director = *LevelManager::Instance();
    if (m_CurrentMode == Mode::LoadSlots && SaveLoadManager::SaveFileExists(slotIndex)) {
        if (director.LoadGame(slotIndex)) core::GAFerrow::SendEvent("LoadGame");
    } else if (m_CurrentMode == Mode::SaveSlots) {
        if (IsRunningIn(slotIndex) || !SaveLoadManager::SaveFileExists(slotIndex)) return Save(slotIndex);
        ui::PoppupManager::OpenPopup(Texts::Get("General1", "DeleteSave", {{"number", std::to_string(slotIndex + 1)}}),
                                     Texts::Get("Saves", "replaceTitle"), Texts::Get("Saves", "replace"),
                                     Texts::Get("General1", "Keep"), true)
            ->OnClickYesButton([this, slotIndex] { Save(slotIndex); });
    }
}

void SaveSlotsManager::Save(int slotIndex) {
    LevelManager& director = *LevelManager::Instance();
    if (director.IsSaving()) return;
    m_Saving = ui::GameSaveInfoUI::tellsFailure = true;
    director.SaveCurrentGame(slotIndex);
}

void SaveSlotsManager::OnGameSaved() {
    if (m_CurrentMode != Mode::Closed) RefreshSaveSlots();  // reads all saves, which takes its time
    if (std::exchange(m_Saving, false)) core::GAFerrow::SendEvent("SaveGame");
}

void SaveSlotsManager::AskToDelete(int saveId) {
    ui::PoppupManager::OpenPopup(Texts::Get("General1", "DeleteSave", {{"number", std::to_string(saveId + 1)}}),
                                 Texts::Get("General1", "DeleteSaveHeader"), Texts::Get("General1", "Delete"),
                                 Texts::Get("General1", "Keep"), true)
        ->OnClickYesButton([this, saveId] {
            if (!SaveLoadManager::DeleteSaveFile(saveId)) return ui::MessageDisplayerUI::Refuse("Saves/notDeleted");
            RefreshSaveSlots();
            OnClearSaveFilesEvent.Raise();
        });
}

}  // namespace screens
