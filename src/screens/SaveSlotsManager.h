#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/PanelUI.h"

namespace screens {

/// One slot: a saved game with its date, or an empty place.
class SaveSlotUI : public engine::Component {
public:
    /// `standing` says how far the player has come; empty when the file doesn't tell.
    void ShowSave(const std::string& saveName, const std::string& saveTime, engine::Phrase standing);
    void ShowNoSave();
    void MarkRunning(bool on) { m_Running->SetActive(on); }  // as the one into which the running game saves itself

    engine::Ref<engine::Button> m_Button, clearButton;

private:
    engine::Ref<engine::Label> m_SaveName, m_SaveTime, m_Standing;
    engine::Ref<engine::SceneObject> m_SaveObject, m_NoSaveObject, m_Running;

    BOOST_DESCRIBE_CLASS(SaveSlotUI, (engine::Component), (), (),
                         (m_Button, clearButton, m_SaveName, m_SaveTime, m_Standing, m_SaveObject, m_NoSaveObject,
                          m_Running))
};

/// The screen with the save slots: loads from them in the main menu, saves into them in the shop.
class SaveSlotsManager : public engine::Component {
public:
    enum class Mode { Closed, SaveSlots, LoadSlots };

    static inline engine::Event<> OnClearSaveFilesEvent;  // after saves were deleted or brought along

    engine::Event<bool> onToggled;  // whether it is open now

    void SetMode(int mode);
    void Open(Mode mode);
    void Close() { Open(Mode::Closed); }
    void RefreshSaveSlots();

protected:
    void WhenCreated() override;

private:
    void OnSlotClicked(int slotIndex);
    void Save(int slotIndex);
    void OnGameSaved();
    void AskToDelete(int saveId);

    engine::Ref<ui::PanelUI> m_Panel;
    engine::Ref<engine::Label> m_Header;
    std::vector<engine::Ref<SaveSlotUI>> m_SaveSlots;  // their place is the number of the save
    Mode m_CurrentMode = Mode::Closed;
    bool m_Saving = false;  // the player's own save, which isn't done yet

    BOOST_DESCRIBE_CLASS(SaveSlotsManager, (engine::Component), (SetMode, Close), (), (m_Panel, m_Header, m_SaveSlots))
};

}  // namespace screens
