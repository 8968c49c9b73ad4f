#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/ui/Group.h"
#include "screens/PlayerUIManager.h"
#include "screens/console/DevConsoleHelper.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/areas/ProductsInfoBase.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"
#include "world/town/NavigationRadar.h"

#include <algorithm>
#include <stdexcept>

namespace screens {

using namespace engine;

REGISTER_COMPONENT(DevCommands)

void DevCommands::Lucky() {
    bool& equally = core::PlayerDatabase::Instance()->showAllRarity;
    equally = !equally;
}

void DevCommands::SetTotalDay(int day) {
    if (day <= 0) throw std::invalid_argument("there is no such day");
    world::WorldManager::Instance()->totalDays = day;
}
void DevCommands::AddTotalDayCount() { ++world::WorldManager::Instance()->totalDays; }

void DevCommands::NextLevel() { core::PlayerDatabase::SetLevel(core::PlayerDatabase::Instance()->level + 1); }

void DevCommands::ShowPlayerUI(bool on) {
    if (auto* interface = PlayerUIManager::Instance()) interface->Need<Group>().SetAlpha(on ? 1.0f : 0.0f);
    if (auto* map = world::NavigationSystemCanvasController::Instance()) map->Object().SetActive(on);
}

void DevCommands::ShowLog(bool on) { log->Object().Parent()->SetActive(on); }

void DevCommands::ShowLines(bool on) { Renderer::asLines = on; }

void DevCommands::ShowFrames(bool on) { frames->Object().Parent()->SetActive(on); }

void DevCommands::EachFrame() {
    frameTime += (Time::realDelta - frameTime) * 0.1f;
    if (frames->Object().Parent()->IsActive() && frameTime > 0)
        frames->SetText(Text(FormatNumber(frameTime * 1000, "0.0"), " ms (", FormatNumber(1 / frameTime), " fps)"));
    if (Input::WentDown(Key::F5)) ShowLog(!log->Object().Parent()->IsActive());
    if (!log->Object().Parent()->IsActive()) return;
    constexpr std::size_t rows = 14;
    const std::vector<LogLine> lines = RecentLog();
    std::string text;
    for (std::size_t i = lines.size() > rows ? lines.size() - rows : 0; i < lines.size(); ++i)
        text += lines[i].text.substr(0, 140) + "\n";
    log->SetText(text);
}

void DevCommands::FillAllShelves() {
    auto products = core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList;
    for (const auto& area : shopfloor::LinnetController::Instance()->placeableInteractList) {
        if (!area || area->placedProductsCount > 0) continue;
        Random::Shuffle(products);
        const auto fits = [&](const auto& asset) {
            const Ref<shopfloor::ProductsInfoBase> sample = shopfloor::ProductsInfoBase::SpawnProduct(*asset);
            TextEntry reason;
            const bool accepted = sample && area->Accepts(*sample, reason);
            if (sample) sample->DestroyProduct();
            return accepted;
        };
        const auto found = std::find_if(products.begin(), products.end(), fits);
        if (found == products.end()) continue;
        const core::ProductData& product = (*found)->productData;
        area->lastProductSpecialId = product.specialId;
        area->SpawnProducts(area->PlaceableAreaCapacity(product.placePointType));
    }
}

}  // namespace screens
