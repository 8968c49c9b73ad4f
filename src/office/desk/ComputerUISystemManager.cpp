#include "office/desk/ComputerUISystemManager.h"

#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "engine/ui/Pointer.h"
#include "office/GameSettings.h"
#include "office/building/OfficeCustomizeManager.h"
#include "office/desk/HouseListUI.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(ComputerUISystemManager)

void ComputerUISystemManager::WhenEnabled() {
    UpdateWallPaper();
    ShowMoney();
}

void ComputerUISystemManager::ShowMoney() {
    if (const auto* record = core::PlayerDatabase::Instance()) moneyText->SetText(FormatMoney(record->money));
}

void ComputerUISystemManager::WhenStarted() {
    if (auto* record = core::PlayerDatabase::Instance())
        record->UpdatedPocketMoneyEvent.AddWhileEnabled(this, [this](bool, int) { ShowMoney(); });
    for (std::size_t i = 0; i < programs.size(); ++i) {
        const OfficeProgram& program = programs[i];
        if (!(isComputer ? program.onComputer : program.onTablet)) continue;
        SceneObject& tile = Instantiate(*programTile, &*homeButtons);
        auto& icon = *tile.GetTransform().Find("Icon");
        icon.Need<UiImage>().SetPicture("icon:" + program.icon);
        icon.Need<UiImage>().plate = program.plate;
        tile.GetTransform().FindDeep("Words")->Need<Label>().SetText(program.name);
        tile.Need<PointerEvents>().onClick.Add(this, [this, i] { Open(programs[i]); });
    }
    CloseAllUI();
    UpdateWallPaper();
}

void ComputerUISystemManager::OpenProgram(const std::string& id) {
    const auto found = std::ranges::find(programs, id, &OfficeProgram::id);
    if (found != programs.end()) Open(*found);
}

void ComputerUISystemManager::Open(OfficeProgram& program) {
    CloseAllUI();
    if (program.panel) {
        webParent->SetActive(true);
        program.panel->SetActive(true);
        page = program.panel;
        UpdateAdressAndPageName(&program);
    }
    program.onOpen.Raise();
    core::GAFerrow::SendEvent(program.note);
}

void ComputerUISystemManager::CloseAllUI() {
    for (const OfficeProgram& program : programs)
        if (program.panel) program.panel->SetActive(false);
    webSiteInfoPanel->SetActive(false);
    webParent->SetActive(false);
    CloseHologramMap();
    UpdateAdressAndPageName(nullptr);
}

void ComputerUISystemManager::HomeButtonClicked() {
    if (!webSiteInfoPanel->IsActive()) return CloseAllUI();
    webSiteInfoPanel->SetActive(false);
    page->SetActive(true);
}

bool ComputerUISystemManager::Back() {
    if (cameraUI->Object().IsActive()) {
        ShowPhoto(nullptr);
        return true;
    }
    if (!webParent->IsActive() && !mapIsOpen) return false;
    HomeButtonClicked();
    return true;
}

void ComputerUISystemManager::OpenHouse(int houseNo) {
    page->SetActive(false);
    webSiteInfoPanel->SetActive(true);
    webSiteInfoPanel->Need<AIHouseSellHouseInfoUI>().OpenUI(houseNo);
}

void ComputerUISystemManager::UpdateAdressAndPageName(const OfficeProgram* program) {
    homeButton->SetActive(program || mapIsOpen);
    pageIcon->Object().SetActive(program);
    if (program) pageIcon->SetPicture("icon:" + program->icon);
    pageNameText->SetText(program ? Phrase(program->name)
                                  : Phrase::Entry(isComputer ? "OfficeDesk/computer" : "OldOffice/home"));
}

void ComputerUISystemManager::UpdateWallPaper() { GameSettings::ShowWallpaper(*wallPaperImage, isComputer); }

void ComputerUISystemManager::ShowPhoto(std::shared_ptr<Image> view) {
    cameraUI->Object().SetActive(view != nullptr);
    cameraUI->SetImage(std::move(view));
}

void ComputerUISystemManager::PlayTakePhotoEffect() {
    Tweens::Stop(*flash);
    flash->SetAlpha(1);
    Tween::Fade(*flash, 0, 0.3f);
}

void ComputerUISystemManager::OpenHologramMap() {
    if (!hologramTransform || std::exchange(mapIsOpen, true)) return;
    UpdateAdressAndPageName(nullptr);
    homeButtons->Object().SetActive(false);
    hologramTransform->Object().SetActive(true);
    Tween::TurnLocal(*tapletParent, Vec3(-52, 0, 0), 0.2f);
    Tween::MoveLocal(*tapletParent, {0, -0.03f, -0.02f}, 0.2f);
    Tween::Scale(*hologramTransform, 1, 0.2f).SetFrom(0).SetEase(Ease::InOutBounce);
}

void ComputerUISystemManager::CloseHologramMap() {
    if (!std::exchange(mapIsOpen, false)) return;
    homeButtons->Object().SetActive(true);
    Tween::TurnLocal(*tapletParent, Vec3(0), 0.2f);
    Tween::MoveLocal(*tapletParent, Vec3(0), 0.2f);
    Tween::Scale(*hologramTransform, 0, 0.2f).SetEase(Ease::InOutBounce).WhenDone(this, [this] {
        hologramTransform->Object().SetActive(mapIsOpen);
    });
}

void ComputerUISystemManager::OpenOfficeCustomizePanel() {
    if (auto* design = World::Get().FindFirst<OfficeCustomizeManager>(true)) design->OpenUI();
}

}  // namespace office
