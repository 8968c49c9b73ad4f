#include "engine/graphics/Particles.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Particles)

namespace {

constexpr std::size_t most = 5000;  // of one emitter

}  // namespace

void Particles::Play() {
    for (Particles* one : GetComponentsInChildren<Particles>()) {
        one->playing = true;
        one->played = one->owed = 0;
        one->Emit(one->burst, one->GetTransform().ToWorld());
    }
}

void Particles::Stop() {
    for (Particles* one : GetComponentsInChildren<Particles>()) one->playing = false;
}

void Particles::Clear() {
    for (Particles* one : GetComponentsInChildren<Particles>()) one->all.clear();
}

void Particles::Burst(int count) { Emit(count, GetTransform().ToWorld()); }

void Particles::WhenEnabled() {
    LiveModel::WhenEnabled();
    if (!playAtStart) return;
    playing = true;
    played = owed = 0;
    Emit(burst, GetTransform().ToWorld());
}

float Particles::Between(Vec2 range) {
    return Lerp(range.x, range.y,
                static_cast<float>(dice() - dice.min()) / static_cast<float>(dice.max() - dice.min()));
}

void Particles::Emit(int count, const Mat4& place) {
    for (int i = 0; i < count && all.size() < most; i++) {
        // Evenly over the part of a ball that the spread leaves free.
        const float y = Between({std::cos(glm::radians(std::min(spread, 180.0f))), 1}), around = Between({0, 2 * pi});
        const float aside = std::sqrt(std::max(1 - y * y, 0.0f));
        const Vec3 direction(aside * std::cos(around), y, aside * std::sin(around));
        const Vec3 start(Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f}));
        Particle p;
        p.position = start * area;
        p.velocity = direction * Between(speed);
        if (inWorld) {
            p.position = TransformPoint(place, p.position);
            p.velocity = TransformDirection(place, p.velocity);
        }
        p.age = 0;
        p.life = std::max(Between(life), 0.01f);
        p.size = Between(size);
        p.turn = spin == Vec2(0) ? 0 : Between({0, 360});
        p.spin = Between(spin);
        p.color = manyColors ? colors.At(Between({0, 1})) : Color();
        all.push_back(p);
    }
}

void Particles::LateFrame() {
    const float passed = Time::delta * pace;
    const Mat4& place = GetTransform().ToWorld();
    if (playing) {
        played += passed;
        owed += rate * passed;
        const int due = static_cast<int>(owed);
        owed -= static_cast<float>(due);
        Emit(due, place);
        if (duration > 0 && played >= duration) playing = false;
    }
    const float slower = std::exp(-drag * passed);
    bounds = {};
    for (Particle& p : all) {
        p.age += passed;
        p.velocity.y -= gravity * passed;
        p.velocity *= slower;
        p.position += p.velocity * passed;
        p.turn += p.spin * passed;
        const Vec3 at = inWorld ? p.position : TransformPoint(place, p.position);
        bounds.Include(at - Vec3(p.size));
        bounds.Include(at + Vec3(p.size));
    }
    std::erase_if(all, [](const Particle& p) { return p.age >= p.life; });
    if (bounds.Empty()) bounds.Include(GetTransform().Position());
}

void Particles::Draw(const View& view, LiveTriangles& out) {
    const std::shared_ptr<Image> image = texture.empty() ? nullptr : Image::Get(texture);
    const LiveTriangles::Kind kind = glowing ? LiveTriangles::Glowing : LiveTriangles::Blended;
    const Mat4& place = GetTransform().ToWorld();
    for (const Particle& p : all) {
        const float share = p.age / p.life;
        const Color own = manyColors ? p.color : colors.At(share);
        out.AddCard(kind, view, inWorld ? p.position : TransformPoint(place, p.position),
                    Vec2(p.size * sizes.At(share) / 2),
                    {own.r * color.r, own.g * color.g, own.b * color.b, own.a * color.a}, p.turn, image);
    }
}

}  // namespace engine
