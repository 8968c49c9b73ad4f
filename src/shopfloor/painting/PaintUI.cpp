/*
 * Runs the paint shop: lists wall or floor paints as cards, remembers one choice for each of the
 * two, and shows both in a small drawn room. Clicks on cards and colours from the mixer end in
 * Choose, which stores the paint and lets ShowChoice bring cards, chosen paints and room up to
 * date. Nothing is bought here; closing the shop raises OnClosePaintStore with both choices,
 * either of which may be null. A separate panel with the chosen paints fades in while the player
 * carries the roller.
 */
#include "shopfloor/painting/PaintUI.h"

#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "decor/paint/OfficePaintManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/MeshPicture.h"
#include "engine/graphics/Shapes.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "shopfloor/painting/PaintingBrushController.h"

namespace shopfloor {

using namespace engine;
using core::PaintAreaType;
using core::PaintData;
using core::PaintScriptableObject;
using decor::OfficePaintManager;

REGISTER_COMPONENT(PaintUI_Template)
REGISTER_COMPONENT(ChosenPaintUI)
REGISTER_COMPONENT(SpecialPaintUI_Controller)
REGISTER_COMPONENT(PaintUI)

namespace {

std::string PriceOf(const PaintData& paint) { return FormatDollars(paint.price); }

/// The picture is pale where the player mixes the colour.
void ShowSample(UiImage& image, const PaintData& paint) {
    image.SetPicture(paint.paintIcon);
    image.SetColor(paint.paintMaterial->GetColor());
}

Phrase ShownName(const PaintData& paint) { return Phrase::Entry("Paints/" + paint.paintName); }

}  // namespace

void ChosenPaintUI::Show(const PaintScriptableObject* paint) {
    icon->Object().SetActive(paint);
    if (paint) ShowSample(*icon, paint->paintData);
    const Phrase none = Phrase::Entry("Decor/nothingChosen");
    if (nameText) nameText->SetText(paint ? ShownName(paint->paintData) : none);
    // Where there is no name label, the price label has to say that nothing is chosen; otherwise
    // it stays blank.
    priceText->SetText(paint ? PriceOf(paint->paintData) : nameText ? Phrase() : none);
}

// The mixer

void SpecialPaintUI_Controller::WhenCreated() {
    // Moving the picker colours the preview alone. The paint itself is not changed before the
    // player approves.
    colorPicker->onChange.Add(this, [this](Color color) { colorPreviewImage->SetColor(color); });
    approveButton->onClick.Add(this, &SpecialPaintUI_Controller::ApproveButtonClicked);
    closeButton->onClick.Add(this, &SpecialPaintUI_Controller::CloseUI);
}

void SpecialPaintUI_Controller::OpenUI(PaintScriptableObject& newPaint) {
    Need<PanelMotion>().Open();
    paint = &newPaint;
    approvedText->Object().SetActive(false);
    // The picker starts from the paint's present colour, and the preview is set directly in the
    // next line.
    colorPicker->SetQuietly(paint->paintData.paintMaterial->GetColor());
    ShowSample(*colorPreviewImage, paint->paintData);
}

void SpecialPaintUI_Controller::CloseUI() { Need<PanelMotion>().Close(); }
bool SpecialPaintUI_Controller::IsOpen() const { return Need<PanelMotion>().IsOpen(); }

void SpecialPaintUI_Controller::ApproveButtonClicked() {
    OfficePaintManager::Instance()->SetSpecialColor(*paint, colorPicker->Value());
    // Raised after the colour is set, since the shop answers by choosing this paint and redrawing
    // the cards and the room from the paints' materials.
    onMixed.Raise(paint);
    Transform& words = *approvedText;
    words.Object().SetActive(true);
    words.SetLocalScale(Vec3(0));
    Tweens::Stop(words);
    // The words pop up a little too large, settle, stay for a second and shrink away. They end at
    // scale 0 but still active; the next OpenUI switches them off.
    Sequence()
        .Append(Tween::Scale(words, 1.1f, 0.2f))
        .Append(Tween::Scale(words, 1, 0.2f))
        .Append(Tween::Scale(words, 0, 0.2f).SetDelay(1));
}

// The shop

void PaintUI::WhenCreated() {
    OpenPaintStoreEvent.AddWhileEnabled(this, &PaintUI::OpenUI);
    const auto fadePanel = [this](float alpha, float seconds) {
        // Active before the fade starts, because the panel is switched off whenever no roller is
        // carried. The running fade is stopped so that two of them do not pull at the same alpha.
        selectedDesignsUI->Object().SetActive(true);
        Tweens::Stop(*selectedDesignsUI);
        return Tween::Fade(*selectedDesignsUI, alpha, seconds);
    };
    PaintRollerCarryable::OnPaintRollerCarryStarted.AddWhileEnabled(this, [fadePanel] { fadePanel(1, 1); });
    PaintRollerCarryable::OnPaintRollerCarryStop.AddWhileEnabled(this, [this, fadePanel] {
        // Switched off once it has faded, not at once, or the fade would not be seen.
        fadePanel(0, 0.5f).WhenDone([this] { selectedDesignsUI->Object().SetActive(false); });
    });
    selectedDesignsUI->SetAlpha(0);
    selectedDesignsUI->Object().SetActive(false);
    exitButton->onClick.Add(this, &PaintUI::CloseUI);
    tabs->onChange.Add(this,
                       [this](int index) { ListPaints(index == 0 ? PaintAreaType::Wall : PaintAreaType::Ground); });
    specialPaintUI_Controller->onMixed.Add(this, &PaintUI::Choose);
    // There are no cards yet; this fills in the chosen paints and draws the room with its standard
    // wall and floor.
    ShowChoice();
}

void PaintUI::OpenUI() {
    if (paintStore->IsVisible()) return;
    paintStore->Open();
    core::OpenScreens::Open(this, {.hud = core::Hud::None, .back = [this] { CloseUI(); }});
    // Listed anew at every opening, so that cards show what may be bought by now.
    ListPaints(tabs->ChosenIndex() == 1 ? PaintAreaType::Ground : PaintAreaType::Wall);
}

void PaintUI::CloseUI() {
    // With the mixer open, the exit button and going back close just the mixer. The shop needs a
    // second call, and its closing event waits until then.
    if (specialPaintUI_Controller->IsOpen()) return specialPaintUI_Controller->CloseUI();
    if (!paintStore->IsVisible()) return;
    paintStore->Close();
    core::OpenScreens::Close(this);
    OnClosePaintStore.Raise(SelectedWallPaintData, SelectedGroundPaintData);
}

void PaintUI::ListPaints(PaintAreaType type) {
    // Cards are used again from the first one on. After 30 wall paints, 12 floor paints fill cards
    // 0 to 11 and the other 18 are hidden below.
    cardCount = 0;
    for (const auto& paint : OfficePaintManager::Instance()->paintGlobalSettingsScriptableObject->ListOf(type))
        AddCard(*paint, true);
    for (const auto& paint : core::ContainerManager::Instance()->basePaintScriptableObject->allPaintDataList)
        if (paint->paintData.paintAreaType == type) AddCard(*paint, false);
    for (std::size_t i = 0; i < templates.size(); ++i) templates[i]->Object().SetActive(i < cardCount);
    content->GetComponentInParent<Scroll>()->SetValue(0);
    // Comes last, since it marks the chosen cards and greys the locked ones that AddCard has just
    // filled.
    ShowChoice();
}

void PaintUI::AddCard(PaintScriptableObject& paint, bool isMixable) {
    if (cardCount == templates.size()) {
        auto& made = Instantiate(*templatePrefab, &*content).Need<PaintUI_Template>();
        // The handlers hold the card and not the paint, as the same card shows another paint after
        // a change of tab.
        made.button->onClick.Add(this, [this, card = &made] { Choose(card->paint); });
        made.designPanelOpenButon->onClick.Add(
            this, [this, card = &made] { specialPaintUI_Controller->OpenUI(*card->paint); });
        templates.emplace_back(&made);
    }
    PaintUI_Template& card = *templates[cardCount++];
    const PaintData& data = paint.paintData;
    const bool isOpen = OfficePaintManager::Instance()->MayBuy(data);
    // Set as soon as a card is made, so no card in the list is without a paint; ShowChoice relies
    // on that, for hidden cards as well.
    card.paint = &paint;
    card.Object().SetName(data.paintName);
    ShowSample(*card.paintIconImage, data);
    card.paintNameText->SetText(isMixable ? Phrase::Entry("Decor/special") : ShownName(data));
    card.paintPriceText->SetText(PriceOf(data));
    card.clothingPassImage->SetActive(!isOpen);
    card.button->SetInteractable(isOpen);
    // Mixing needs both: a paint that can be mixed and the right to buy it.
    card.designPanelOpenButon->Object().SetActive(isMixable && isOpen);
}

void PaintUI::Choose(PaintScriptableObject* paint) {
    (paint->paintData.paintAreaType == PaintAreaType::Wall ? SelectedWallPaintData : SelectedGroundPaintData) = paint;
    ShowChoice();
}

void PaintUI::ShowChoice() {
    for (const Ref<PaintUI_Template>& card : templates) {
        // Comparing with both choices saves asking which tab is open, as a paint belongs to one
        // area.
        card->chosen->SetActive(card->paint == SelectedWallPaintData || card->paint == SelectedGroundPaintData);
        // AddCard keeps the locked state in this image's visibility, so that it need not be worked
        // out again here.
        const bool isLocked = card->clothingPassImage->IsActive();
        // The colour is read again from the material, because mixing may have changed it since the
        // card was filled.
        card->paintIconImage->SetColor(isLocked ? Theme::GetColor("disabled")
                                                : card->paint->paintData.paintMaterial->GetColor());
    }
    for (const Ref<ChosenPaintUI>& shown : chosenPaints)
        shown->Show(shown->paintAreaType == PaintAreaType::Wall ? SelectedWallPaintData : SelectedGroundPaintData);

    // Drawn anew each time: a paint's colour may have changed.
    const auto materialOf = [](const PaintScriptableObject* paint, const char* before) {
        // Without a choice the room uses a standard material, so the picture is complete from the
        // start.
        return paint ? paint->paintData.paintMaterial->Name() : before;
    };
    const auto corner = Shapes::Get("workshop/sample_room wall='" + materialOf(SelectedWallPaintData, "Morning Milk") +
                                    "' floor='" + materialOf(SelectedGroundPaintData, "Honey Planks") + "'");
    constexpr Int2 size(480, 400);
    room->SetImage(Image::Make(DrawMesh(*corner, size, MeshView::Of(*corner, size, {0.55f, 0.42f, 1})), false));
}

}  // namespace shopfloor
