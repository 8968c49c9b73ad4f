#pragma once

#include "player/characterModules.h"
#include "survival/building/StructureManager.h"

namespace survival {

/// What is planned, as the player sees it: one thing, or all parts of a building together. It is open as long as
/// something of it waits for material.
class BuildablePreview : public engine::Component, public player::IBuildablePreview {
public:
    static std::vector<engine::Ref<BuildablePreview>> AllPreviewsInScene();  // that are open

    engine::Event<> onBuildCompleted;

    virtual std::vector<engine::Ref<Buildable>> Parts() const = 0;
    bool IsOpen() const;
    engine::Vec3 PreviewCenter() const;
    /// Of all parts together, each material once.
    std::vector<BuildRequirement> GetAllBuildRequirements() const;
    /// The one that is bought ready-made; null when materials are needed.
    Buildable* ForSale() const;

    /// False while somebody stands where it will be solid.
    bool CanAddBuildMaterials() const;
    bool TryAddBuildingMaterial(const BuildingMaterialInfo& material) override;
    void CompleteBuilding();
    /// Takes back what isn't finished. What had been built into that is the player's again.
    std::vector<BuildRequirement> CancelPreview();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;
    virtual void OnAllBuildablesComplete() {}

private:
    BOOST_DESCRIBE_CLASS(BuildablePreview, (engine::Component), (onBuildCompleted), (), ())
};

/// Beside a Buildable that stands by itself.
class FreeBuildablePreview : public BuildablePreview, public core::ISaveableComponent {
public:
    std::vector<engine::Ref<Buildable>> Parts() const override { return {GetComponent<Buildable>()}; }

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    BOOST_DESCRIBE_CLASS(FreeBuildablePreview, (BuildablePreview), (), (), ())
};

/// Beside a StructureManager, which saves its parts.
class StructurePreview : public BuildablePreview {
public:
    std::vector<engine::Ref<Buildable>> Parts() const override { return Need<StructureManager>().Buildables(); }

protected:
    void OnAllBuildablesComplete() override { Need<StructureManager>().PlayBuildEffects(); }

private:
    BOOST_DESCRIBE_CLASS(StructurePreview, (BuildablePreview), (), (), ())
};

}  // namespace survival
