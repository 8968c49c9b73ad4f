#pragma once

#include "engine/physics/physics.h"
#include "engine/sound/SoundClip.h"
#include "survival/building/BuildMaterialsDatabase.h"
#include "survival/building/PlaceableDatabase.h"

namespace survival {

class StructureManager;

/// By itself, like a crate, or as a part of a StructureManager.
enum class BuildableType { Free, SocketBased };
BOOST_DESCRIBE_ENUM(BuildableType, Free, SocketBased)

/// Disabled: shown where it might stand. Preview: planned, and waits for what it is built of.
enum class BuildableActivationState { Disabled, Preview, Placed };
BOOST_DESCRIBE_ENUM(BuildableActivationState, Disabled, Preview, Placed)

/// What a part fills of its place. Two that fill different things may share one.
enum class SocketType {
    None = 0,
    Foundation = 1,
    Pillar = 2,
    Wall = 4,
    Floor = 8,
    Roof = 16,
    OuterStairs = 32,
    InnerStairs = 64,
    Window = 256
};
BOOST_DESCRIBE_ENUM(SocketType, None, Foundation, Pillar, Wall, Floor, Roof, OuterStairs, InnerStairs, Window)

/// How much of one material is needed, and was brought.
struct BuildRequirement {
    BuildMaterialReference m_BuildMaterialId = 0;
    int m_RequiredAmount = 1, m_CurrentAmount = 0;

    bool IsCompleted() const { return m_CurrentAmount >= m_RequiredAmount; }
    bool operator==(const BuildRequirement&) const = default;
};
BOOST_DESCRIBE_STRUCT(BuildRequirement, (), (m_BuildMaterialId, m_RequiredAmount, m_CurrentAmount))

/// Something that characters build outdoors, at the root of its template. They plan it first; then it takes its
/// material piece by piece, by way of a BuildablePreview.
class Buildable : public BuildingPlaceable {
public:
    BuildableType m_BuildableType = BuildableType::Free;
    bool m_RequiresSockets = false;                     // stands only where another part has a Socket for it
    SocketType m_NeededSpace{}, m_SpacesToOccupy{};     // of that place
    bool m_PlaceOnBuildables = true;                    // such as the floor of a hut
    std::vector<BuildRequirement> m_BuildRequirements;  // none: it stands at once, or all is there
    bool requirementMoney = false;                      // bought ready-made instead
    int buyPrice = 0;                                   // dollars
    bool disableCancelButton = false;                   // once planned, it isn't taken back
    bool playerCannotBuild_AccessByScript = false;      // the player has no part in it

    engine::Ref<StructureManager> ParentStructure;

    BuildableActivationState ActivationState() const { return m_ActivationState; }
    /// Without effects it has always been like that, as in a loaded game.
    void SetActivationState(BuildableActivationState state, bool playEffects);
    /// While it is shown where it might stand.
    void ShowPlacement(bool isAllowed);

    /// False when it needs no more of that.
    bool TryAddMaterial(BuildMaterialReference material);
    bool HasAllMaterials() const;

    /// Solid things of these layers that it reaches into, or would if it stood a little lower.
    std::vector<engine::Collider*> Overlaps(engine::LayerMask layers, float lower = 0) const;
    /// Whether somebody would be walled in if it were finished now.
    bool IsSomebodyInside() const;
    engine::Bounds Form() const { return form; }  // in its own space

protected:
    void WhenCreated() override;

private:
    void PutOutWhatLiesInside() const;

    engine::SoundClip m_PlacementAudio, m_BuildAudio;  // planned, finished
    engine::Ref<engine::Template> m_BuildFX;           // at its foot, when it is finished

    BuildableActivationState m_ActivationState = BuildableActivationState::Placed;
    engine::Bounds form;

    BOOST_DESCRIBE_CLASS(Buildable, (BuildingPlaceable),
                         (m_BuildableType, m_RequiresSockets, m_NeededSpace, m_SpacesToOccupy, m_PlaceOnBuildables,
                          m_BuildRequirements, requirementMoney, buyPrice, disableCancelButton,
                          playerCannotBuild_AccessByScript),
                         (), (m_PlacementAudio, m_BuildAudio, m_BuildFX))
};

}  // namespace survival
