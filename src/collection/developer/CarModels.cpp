#include "collection/developer/CarModels.h"

#include "collection/CarLook.h"
#include "core/ScreenShotUtility.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/storage/UserFiles.h"

namespace collection {

using namespace engine;
using core::ScreenShotUtility;

REGISTER_COMPONENT(CarModels)

void CarModels::Show(int car) {
    if (!cars::ToyCars::Find(car)) throw std::invalid_argument(Text("there is no car ", car));
    shown->SetShape(CarLook::Loose(car));
}

void CarModels::Save(int car) {
    Show(car);
    Need<core::SaveMesh>().SaveCar(car);
}

void CarModels::Open(int car) {
    const auto file = UserFolder() / "Saves/Car" / Text("model.vorlk", car);
    if (!std::filesystem::exists(file)) throw std::invalid_argument(Text("there is no file ", file.string()));
    if (const Camera* eye = Camera::Main())
        opened->GetTransform().SetPosition(eye->GetTransform().PointToWorld({0, 0, 0.3f}));
    std::filesystem::copy_file(file, UserFolder() / "model.vorlk", std::filesystem::copy_options::overwrite_existing);
    opened->OnClickOpen();
}

void CarModels::Photograph(int car) {
    constexpr int size = 512;
    constexpr Vec3 from{0.16f, 0.1f, -0.16f}, turn{20, -45, 0};
    Show(car);
    Picture picture = Need<core::ModelScreenshot>().Capture(GetTransform().PointToWorld(from), turn, size, size);
    const auto before = std::exchange(ScreenShotUtility::format, ScreenShotUtility::Format::PNG);
    ScreenShotUtility::SaveTextureToFile(std::move(picture));
    ScreenShotUtility::format = before;
}

}  // namespace collection
