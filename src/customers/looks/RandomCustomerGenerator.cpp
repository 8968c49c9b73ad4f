#include "customers/looks/RandomCustomerGenerator.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "world/people/Person.h"

namespace customers {

using engine::Random;

REGISTER_COMPONENT(RandomCustomerGenerator)

void RandomCustomerGenerator::WhenEnabled() {
    const world::People& people = world::People::Get();
    world::Look look = people.Draw(world::Person::NextSeed(), "plain");
    look.build.height *= Random::Float(0.95f, 1);
    const char* beards[] = {"none", "moustache", "beard"};
    const char* face = look.figure == "man" ? beards[Random::Int(0, 3)] : "none";
    people.Choose(look, "face", Random::Int(0, 100) <= 10 ? "round glasses" : face);
    Need<world::Person>().SetLook(std::move(look));
}

}  // namespace customers
