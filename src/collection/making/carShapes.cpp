// The names under which shapes of toy cars are found: "car:303", "carbody:303" without wheels, and "carwheel:303/0" for
// its rear wheel. See CarWheels for where those belong.

#include "cars/CarBuilder.h"
#include "collection/CarLook.h"

#include <string>

namespace collection {
namespace {

using namespace cars;
using namespace engine;

std::optional<Mesh> Car(std::string_view id, Detail detail) {
    const ToyCar* car = ToyCars::Find(id);
    return car ? std::optional(CarLook::Build(*car, detail)) : std::nullopt;
}

std::optional<Mesh> Body(std::string_view id, Detail detail) {
    const ToyCar* car = ToyCars::Find(id);
    return car ? std::optional(CarLook::Build(*car, detail, false)) : std::nullopt;
}

std::optional<Mesh> Wheel(std::string_view name, Detail detail) {
    const std::size_t slash = name.find('/');
    const ToyCar* car = ToyCars::Find(name.substr(0, slash));
    const int axle = slash != std::string_view::npos && slash + 2 == name.size() ? name[slash + 1] - '0' : -1;
    if (!car || axle < 0 || axle >= static_cast<int>(car->plan.wheels.x.size())) return std::nullopt;
    return BuildCarWheel(car->plan, axle, detail);
}

const bool carsAdded =
    Shapes::AddSource("car", Car) && Shapes::AddSource("carbody", Body) && Shapes::AddSource("carwheel", Wheel);

}  // namespace
}  // namespace collection
