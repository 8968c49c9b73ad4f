#pragma once

#include "player/Interactable.h"
#include "survival/hands/WieldablesController.h"

namespace survival {

/// Takes the hut book into the player's hands, open, wherever one may build. Who holds it stands still and has the
/// pointer, until a page is chosen, it is put away, or the hands take something else. Saved games begin without it.
class WieldableSurvivalBookHandler : public player::CharacterBehaviour {
public:
    bool InspectionActive() const { return m_InspectionActive; }
    void ToggleInspection();
    void Close();  // at once, however soon after opening

protected:
    void OnInitialized() override;
    void EachFrame() override;
    void WhenDisabled() override { End(); }

private:
    bool CanOpen() const;
    void Open();
    bool End();
    void Follow(const engine::Component* held);

    engine::Ref<engine::Template> m_SurvivalBookPrefab;
    float m_ToggleCooldown = 0.75f;  // seconds

    engine::Ref<Wieldable> m_SurvivalBookWieldable;
    bool m_InspectionActive = false;
    double m_NextTimeCanToggle = 0;

    BOOST_DESCRIBE_CLASS(WieldableSurvivalBookHandler, (player::CharacterBehaviour), (), (),
                         (m_SurvivalBookPrefab, m_ToggleCooldown))
};

/// The hut book where it lies, unless the player is reading it. To use it is to read it.
class LyingSurvivalBook : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;

protected:
    void EachFrame() override;

private:
    BOOST_DESCRIBE_CLASS(LyingSurvivalBook, (player::Interactable), (), (), ())
};

}  // namespace survival
