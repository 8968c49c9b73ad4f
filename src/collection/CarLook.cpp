#include "collection/CarLook.h"

#include "cars/CarBuilder.h"
#include "cars/carPaint.h"
#include "collection/making/packPrints.h"
#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/base/log.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/RenewShape.h"

#include <set>

namespace collection {

using namespace cars;
using namespace engine;

namespace {

constexpr char bodyPictures[] = "cars:Paint/";

/// Cars that are shown as the player of this game painted them.
std::set<int> painted;

Picture PaintBody(int id) {
    const ToyCar* car = ToyCars::Find(id);
    if (!car) throw std::runtime_error(Text("there is no car ", id));
    if (const auto own = CarLook::PaintedBody(id)) return *own;
    return OriginalPaint(car->plan, CarLook::paintSize);
}

void ShowAnew(const std::string& name, const std::function<Picture()>& paint) {
    const std::shared_ptr<Image> image = Image::Known(name);
    if (!image) return;
    image->picture = paint();
    image->Changed();
}

/// Another game has begun, with other paint.
void RepaintAll() {
    std::set<int> cars = std::exchange(painted, {});
    if (const auto* player = core::PlayerDatabase::Instance())
        for (const core::CarPaint& paint : player->carPaintsSaveData.carPaintsSaveData)
            if (CarLook::PlayersPaint(paint.carDataSpecialId)) cars.insert(paint.carDataSpecialId);
    for (const int car : cars) CarLook::Repaint(car);
}

[[maybe_unused]] const bool added = [] {
    Image::AddSource(bodyPictures, [](std::string_view id) { return PaintBody(std::stoi(std::string(id))); },
                     {.repeats = false, .onAnyThread = true});
    core::EventManager::OnPlayerDatabaseLoad.Add(RepaintAll);
    core::LevelManager::newGameStarted.Add(RepaintAll);
    return true;
}();

}  // namespace

std::string CarLook::Loose(int car) { return Text("car:", car); }
std::string CarLook::OnCard(int car) { return Text("pack:", car); }
std::string CarLook::Blister(int car) { return Text("blister:", car); }
std::string CarLook::BareCard(int car) { return Text("card:", car); }
std::string CarLook::Racing(int car) { return Text("carbody:", car); }
std::string CarLook::Wheel(int car, int axle) { return Text("carwheel:", car, "/", axle); }
std::string CarLook::Icon(int car) { return Text("packs:icon/", car); }
std::string CarLook::FromTheSide(int car) { return Text("packs:side/", car); }
std::string CarLook::Card(int car) { return Text("packs:card/", car); }
std::string CarLook::Body(int car) { return Text(bodyPictures, car); }

std::shared_ptr<const Mesh> CarLook::ToPaint(int id) {
    const ToyCar& car = *ToyCars::Find(id);
    const PaintLayout layout = PaintLayout::Of(car.plan);
    return std::make_shared<const Mesh>(BuildCar(car.plan, Detail::Hand, {&layout, Body(id)}));
}

Picture CarLook::Portrait(int id, int size, std::shared_ptr<const Picture> body) {
    return DrawPortrait(*ToyCars::Find(id), Int2(size), std::move(body));
}

void CarLook::Repaint(int id) {
    const ToyCar* car = ToyCars::Find(id);
    if (!car) return;
    PlayersPaint(id) ? void(painted.insert(id)) : void(painted.erase(id));
    ShowAnew(Body(id), [&] { return PaintBody(id); });
    ShowAnew(Card(id), [&] { return PaintSingleCard(*car); });
    ShowAnew(Icon(id), [&] { return PaintIcon(*car); });
    ShowAnew(FromTheSide(id), [&] { return PaintSide(*car); });
    RepaintPack(*car);
    for (const std::string& shape : {Loose(id), OnCard(id), Racing(id)}) RenewShape(shape);
}

const core::CarPaint* CarLook::PlayersPaint(int car) {
    const core::PlayerDatabase* player = core::PlayerDatabase::Instance();
    const core::CarPaint* paint = player ? player->carPaintsSaveData.Find(car) : nullptr;
    const bool isOwn =
        paint && (paint->carPaintSaveData.HasPaint() || paint->carCardPaintSaveData.HasPaint() || paint->HasName());
    return isOwn ? paint : nullptr;
}

std::shared_ptr<const Picture> CarLook::PaintedBody(int car) {
    const core::CarPaint* paint = PlayersPaint(car);
    return paint ? paint->carPaintSaveData.PaintedTexture() : nullptr;
}

std::shared_ptr<const Picture> CarLook::PaintedCard(int car) {
    const core::CarPaint* paint = PlayersPaint(car);
    return paint ? paint->carCardPaintSaveData.PaintedTexture() : nullptr;
}

Mesh CarLook::Build(const ToyCar& car, Detail detail, bool withWheels) {
    const auto build = withWheels ? BuildCar : BuildCarBody;
    const core::CarPaint* paint = PlayersPaint(car.id);
    if (!paint || !paint->carPaintSaveData.HasPaint()) return build(car.plan, detail, {});
    const PaintLayout layout = PaintLayout::Of(car.plan);
    return build(car.plan, detail, {&layout, Body(car.id)});
}

}  // namespace collection
