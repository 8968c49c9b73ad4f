#include "survival/building/BuildMaterialsUI.h"

#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/text/Format.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiImage.h"
#include "player/KeyboardUI.h"
#include "survival/building/BuildingGround.h"
#include "survival/building/CharacterBuildController.h"
#include "survival/building/CharacterStructureDetector.h"
#include "survival/hands/WieldablePromptsUI.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(BuildMaterialsUI)
REGISTER_COMPONENT(BuildingInfoUI)
REGISTER_COMPONENT(WGTControlsUI)

void BuildMaterialsUI::OnInterfaceUpdate() {
    const auto* detector = GetModule<CharacterStructureDetector>();
    const auto* input = core::InputManager::Instance();
    // With a box in the hands, or another part, its keys do something else.
    const bool isFree =
        !core::OpenScreens::Any() && !(input && core::InputMode::Of(input->CurrentPlayerActionType).off.other);
    const BuildablePreview* preview = detector && isFree ? detector->StructureInView() : nullptr;
    m_CanvasGroup->SetAlpha(MoveTowards(m_CanvasGroup->Alpha(), preview ? 1 : 0, m_AlphaLerpSpeed * Time::delta));
    Object().SetActive(m_CanvasGroup->Alpha() > 0);
    if (!preview) return;
    SetBuildRequirementsInfo(*preview);
    SetBuildRequirementsPosition(*preview);
}

void BuildMaterialsUI::SetBuildRequirementsInfo(const BuildablePreview& preview) {
    const auto parts = preview.Parts();
    m_Name->SetText(parts.size() == 1 ? Phrase(parts.front()->m_PlaceableTitle) : Phrase::Entry("Camp/hut"));
    cancelButton->SetActive(!parts.front()->disableCancelButton);
    const Buildable* thing = preview.ForSale();
    m_Needs->Object().SetActive(!thing);
    m_Price->Object().SetActive(thing);
    m_Add->SetEntry(thing ? "Markets/buy" : "Camp/addMaterial");
    if (thing) m_Price->SetText(FormatMoney(thing->buyPrice));

    const std::vector<BuildRequirement> needed = preview.GetAllBuildRequirements();
    if (needed == shown) return;
    shown = needed;
    while (m_Needs->ChildCount() < std::ssize(needed)) Instantiate(*m_BuildMaterialTemplate, m_Needs);
    for (int i = 0; i < m_Needs->ChildCount(); ++i) {
        const Transform& line = *m_Needs->Child(i);
        const auto* material = i < std::ssize(needed)
                                   ? BuildMaterialsDatabase::GetBuildingMaterialById(needed[i].m_BuildMaterialId)
                                   : nullptr;
        line.Object().SetActive(material);
        if (!material) continue;
        line.Find("Icon")->Need<UiImage>().SetPicture(material->m_Icon);
        auto& amount = line.Find("Amount")->Need<Label>();
        amount.SetText({"{item}  " + Text(needed[i].m_CurrentAmount, " / ", needed[i].m_RequiredAmount),
                        {{"item", material->m_Title}}});
        amount.SetColor(Theme::GetColor(needed[i].IsCompleted() ? "meaning.night.gain" : "cream"));
    }
}

void BuildMaterialsUI::SetBuildRequirementsPosition(const BuildablePreview& preview) {
    const Camera* eye = Camera::Main();
    auto& panel = Element::Of(Object());
    const Canvas* canvas = panel.GetCanvas();
    if (!eye || !canvas) return;
    // All of it stays in sight, between the guide's card and the messages.
    const float pixel = canvas->PixelsPerUnit();
    const Vec2 half = panel.Size() * pixel / 2.0f;
    Vec2 low = half + Vec2(24, 200) * pixel, high = Vec2(eye->GetView().size) - half - Vec2(24, 340) * pixel;
    if (m_Aimed->Object().IsActive()) {  // then it stays beside that
        if (panel.IsMirrored()) low.x = m_Aimed->ToScreen({m_Aimed->Size().x + 12, 0}).x + half.x;
        else high.x = m_Aimed->ToScreen({-12, 0}).x - half.x;
    }
    const Vec3 seen = eye->WorldToScreen(preview.PreviewCenter() + up * 0.8f);
    panel.MoveToScreen(glm::clamp(Vec2(seen), low, glm::max(low, high)));
}

void BuildingInfoUI::OnAttachment() {
    auto* builder = GetModule<CharacterBuildController>();
    if (!builder) return;
    builder->onObjectChanged.Add(this, [](const Buildable* thing) {
        const bool isPart = thing && thing->m_BuildableType == BuildableType::SocketBased;
        player::KeyboardUI::Show(
            "structurePlace", thing,
            thing ? Phrase("{place}: {name}",
                           {{"place", Phrase::Entry("KeyboardManagement/Place")}, {"name", thing->m_PlaceableTitle}})
                  : Phrase());
        player::KeyboardUI::Show("placeableRotate", thing && !thing->m_RequiresSockets);
        player::KeyboardUI::Show("structureNext", isPart);
        player::KeyboardUI::Show("structureEnd", thing);
    });
}

void WGTControlsUI::OnInterfaceUpdate() {
    const auto* input = core::InputManager::Instance();
    const bool isFree = !core::OpenScreens::Any() && !WieldablePromptsUI::Explains() &&
                        (!input || input->CurrentPlayerActionType == core::PlayerActionType::Normal);
    const bool isThere = BuildingGround::IsNear(LocalPlayer()->GetTransform().Position());
    for (const std::string& prompt : m_GeneralControls) player::KeyboardUI::Show(prompt, isFree && isThere);
}

}  // namespace survival
