#include "survival/hands/SurvivalBookUI.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Surface.h"
#include "engine/ui/UiImage.h"
#include "survival/building/CharacterBuildController.h"
#include "survival/hands/WieldableSurvivalBookHandler.h"
#include "survival/items/Inventory.h"
#include "survival/items/RequirementUI.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(SurvivalBookUI)

namespace {

/// Lights up under the pointer.
PointerEvents& MakeClickable(SceneObject& row) {
    auto& pointer = row.AddComponent<PointerEvents>();
    auto* surface = &row.Need<Surface>();
    pointer.onEnter.Add(surface, [surface] {
        surface->borderColor = ThemeColor("sun");
        surface->border = 3;
        Sound::Play("ui/hover");
    });
    pointer.onLeave.Add(surface, [surface] {
        surface->borderColor.reset();
        surface->border.reset();
    });
    return pointer;
}

}  // namespace

/// A book that is read from the right begins there.
void SurvivalBookUI::OrderPages() {
    if (const bool now = Interface::RightToLeft(); std::exchange(isFromRight, now) == now) return;
    for (const auto& page : pages) {
        page->SetLocalPosition(page->LocalPosition() * Vec3(-1, 1, 1));
        page->SetLocalEulerAngles(page->LocalEulerAngles() * Vec3(1, -1, 1));
    }
}

void SurvivalBookUI::WhenEnabled() {
    OrderPages();
    m_MenuList->DestroyChildren();
    for (int i = 0; i < static_cast<int>(m_Categories.size()); ++i) {
        SceneObject& row = Instantiate(*m_CategoryTemplate, m_MenuList);
        row.SetName(m_Categories[i].m_BuildableCategory + " chapter");
        row.GetTransform().Find("Icon")->Need<UiImage>().SetPicture(m_Categories[i].m_Icon);
        row.GetTransform().Find("Name")->Need<Label>().SetText(m_Categories[i].m_Name);
        MakeClickable(row).onClick.Add(this, [this, i] {
            ShowCategory(i);
            Sound::Play("goods/page");
        });
    }
    ShowCategory(open);
}

void SurvivalBookUI::ShowCategory(int index) {
    open = index;
    for (int i = 0; i < m_MenuList->ChildCount(); ++i) {
        m_MenuList->Child(i)->Need<Surface>().SetColor(Theme::GetColor(i == open ? "sun.tint" : "white 0%"));
        m_MenuList->Child(i)->Find("Open")->Object().SetActive(i == open);
    }
    m_ContentTitle->SetText(m_Categories[open].m_Name);
    m_Description->SetText({});
    m_ContentList->DestroyChildren();
    const auto* category = PlaceableDatabase::GetCategory(m_Categories[open].m_BuildableCategory);
    if (!category) return;
    for (const Ref<Template>& pattern : category->Placeables)
        if (const auto* thing = pattern ? pattern->Original().GetComponent<Buildable>() : nullptr)
            ShowBuildable(*thing);
}

void SurvivalBookUI::ShowBuildable(const Buildable& thing) {
    SceneObject& card = Instantiate(*m_BuildableTemplate, m_ContentList);
    card.SetName(thing.m_PlaceableName);
    card.GetTransform().Find("Picture/Icon")->Need<UiImage>().SetPicture(thing.m_PlaceableIcon);
    card.GetTransform().Find("Words/Name")->Need<Label>().SetText(thing.m_PlaceableTitle);
    const auto needs = [&, row = card.GetTransform().Find("Words/Needs")](
                           const std::string& icon, const std::string& amount, bool isThere) -> SceneObject& {
        SceneObject& need = Instantiate(*m_RequirementTemplate, row);
        need.Need<RequirementUI>().Display(icon, amount, RequirementUI::ColorOf(isThere));
        return need;
    };
    const player::Character* reader = Need<Wieldable>().Character();
    auto* pockets = reader ? reader->GetModule<Inventory>() : nullptr;
    for (const BuildRequirement& one : thing.m_BuildRequirements) {
        const auto* material = BuildMaterialsDatabase::GetBuildingMaterialById(one.m_BuildMaterialId);
        if (!material) continue;
        const int there = pockets ? pockets->GetItemCount(material->m_Item, ItemContainerFlags::Storage) : 0;
        needs(material->m_Icon, "x" + std::to_string(one.m_RequiredAmount), there >= one.m_RequiredAmount);
    }
    if (thing.requirementMoney) {
        const Money price(thing.buyPrice);
        const auto* record = core::PlayerDatabase::Instance();
        const SceneObject& need = needs("icon:money", FormatMoney(price), record && record->money >= price);
        need.GetTransform().Find("Icon")->Need<UiImage>().plate = "leaf";  // white on the pale page
    }
    PointerEvents& pointer = MakeClickable(card);
    pointer.onEnter.Add(this, [this, &thing] { m_Description->SetText(thing.m_PlaceableDescription); });
    pointer.onClick.Add(this, [this, &thing] { StartBuilding(thing); });
}

void SurvivalBookUI::StartBuilding(const Buildable& thing) {
    const player::Character* reader = Need<Wieldable>().Character();
    auto* book = reader ? reader->GetModule<WieldableSurvivalBookHandler>() : nullptr;
    if (!book || !book->InspectionActive()) return;  // it is being put away already
    book->Close();
    if (auto* builder = reader->GetModule<CharacterBuildController>()) builder->StartBuilding(thing);
}

}  // namespace survival
