#pragma once

#include "core/input/modes.h"
#include "engine/input/Key.h"
#include "engine/object/Component.h"
#include "engine/time/Time.h"
#include "engine/ui/Phrase.h"
#include "player/Character.h"
#include "player/MaterialChanger.h"
#include "player/OutlinableFerrow.h"
#include "ui/TutorialGuide.h"

#include <array>

namespace player {

using core::InteractionType;

/// Once per press, or again and again while the button is held.
enum class InteractInputTypeEnum { GetKeyDown, GetKey };
BOOST_DESCRIBE_ENUM(InteractInputTypeEnum, GetKeyDown, GetKey)

/// One of the up to three ways to use a thing, as the key prompts show it.
struct InteractButton {
    bool has = false;
    bool isName = false;  // says only what it is, without a key
    InteractInputTypeEnum inputType = InteractInputTypeEnum::GetKeyDown;
    float delay = 0.1f;                   // seconds between repeats while held
    engine::Key key = engine::Key::None;  // the first button has the interact action instead
    engine::TextEntry text, description;  // what data gives; code may write its own with the setters below
    ui::HightLighterType guideType = ui::HightLighterType::None;
};
BOOST_DESCRIBE_STRUCT(InteractButton, (), (has, isName, inputType, delay, key, text, description, guideType))

/// Base of everything that the player can aim at and use: shelves, boxes, doors, tills, tables. Its collider sits on
/// the same object. Override the operations below and call the base's first:
///
///     void Till::OnInteract(ICharacter& character) {
///         if (needLevelForInteract && !IsLevelRequired()) return;
///         Interactable::OnInteract(character);
///         ...
///     }
class Interactable : public engine::Component {
public:
    static constexpr int first = 0, second = 1, third = 2;

    bool needLevelForInteract = false;
    int unlockLevel = 0;
    InteractionType interactType = InteractionType::None;
    float m_HoldDuration = 0;  // seconds that the first button is held before it acts
    std::array<InteractButton, 3> buttons{InteractButton{.has = true}, {}, {}};
    bool givesWay = false;  // to what one sees behind it, as an open door does

    std::array<engine::Event<>, 3> onInteracted;
    /// A button's text, or whether it is there, has changed; the prompts read it again.
    engine::Event<> onPromptChanged;
    engine::Event<bool> onInteractionEnabledChanged;
    engine::Event<ICharacter*> m_OnInteractCallback;  // after every button

    bool InteractionEnabled() const { return m_InteractionEnabled && engine::Time::frame > dropsHoverUntil; }
    virtual void SetInteractionEnabled(bool on);
    bool HoverActive() const { return m_HoverActive; }

    std::string InteractionText(int button = first) const;
    std::string DescriptionText(int button = first) const;
    void SetInteractionText(engine::Phrase text, int button = first);
    void SetDescriptionText(engine::Phrase text, int button = first);
    void SetHasButton(bool has, int button = first);
    /// Beside the description, as UiImage::SetPicture takes it; usually none.
    const std::string& Picture() const { return picture; }
    void SetPicture(std::string name);

    /// Whether the player's level is high enough.
    bool LevelPassed() const;
    /// The same, and says so to a player who isn't that far. Level-bound things begin their operation with it.
    bool IsLevelRequired();

    /// Drops the hover and takes it up again three frames later, so that the prompts are written anew after a use.
    void DisableActiveInteractable();

    virtual void OnHoverStart(ICharacter& character);
    virtual void OnHoverEnd(ICharacter& character);
    virtual void OnInteract(ICharacter& character) { Use(character, first); }
    virtual void OnInteractSecondButton(ICharacter& character) { Use(character, second); }
    virtual void OnInteractThirdButton(ICharacter& character) { Use(character, third); }

protected:
    void WhenStarted() override;

private:
    void Use(ICharacter& character, int button);

    bool m_InteractionEnabled = true, m_HoverActive = false;
    long dropsHoverUntil = -1;                          // Time::frame
    std::array<engine::Phrase, 3> texts, descriptions;  // written by code
    std::string picture;
    engine::Ref<OutlinableFerrow> outlinableFerrow;
    engine::Ref<MaterialChanger> m_MaterialChanger;

    BOOST_DESCRIBE_CLASS(Interactable, (engine::Component),
                         (needLevelForInteract, unlockLevel, interactType, m_HoldDuration, buttons,
                          m_OnInteractCallback, SetInteractionEnabled),
                         (), (m_InteractionEnabled, outlinableFerrow, m_MaterialChanger))
};

}  // namespace player
