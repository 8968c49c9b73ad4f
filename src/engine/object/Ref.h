#pragma once

#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Referable;

namespace detail {
/// Outlives its target for as long as references look at it.
struct Life {
    Referable* target;
    unsigned references;
};
[[noreturn]] void ThrowEmptyReference(const std::type_info& type);
}  // namespace detail

/// What a Ref can point to: scene objects, components and data assets. Main thread only.
class Referable {
public:
    Referable() = default;
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;
    virtual ~Referable();

protected:
    /// From now on every reference to this reads as none, although its memory is still there.
    void CutReferences();

private:
    template <class T>
    friend class Ref;
    detail::Life* GetLife() const;

    mutable detail::Life* life = nullptr;
};

/// A reference that reads as none once its target is destroyed. T may be an interface that a component implements.
/// Using an empty one throws, which ends the running callback alone.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) {
        if (!target) return;
        if constexpr (std::is_base_of_v<Referable, T>) life = target->GetLife();
        else if (auto* referable = dynamic_cast<const Referable*>(target)) life = referable->GetLife();
        if (life) {
            ++life->references;
            pointer = target;
        }
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
    Ref(const Ref& other) : life(other.life), pointer(other.pointer) {
        if (life) ++life->references;
    }
    Ref(Ref&& other) noexcept
        : life(std::exchange(other.life, nullptr)), pointer(std::exchange(other.pointer, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(life, other.life);
        std::swap(pointer, other.pointer);
        return *this;
    }
    ~Ref() {
        if (life && --life->references == 0 && !life->target) delete life;
    }

    /// The target, or null when there is none (any more).
    T* Get() const { return life && life->target ? pointer : nullptr; }
    operator T*() const { return Get(); }
    T& operator*() const {
        if (T* target = Get()) return *target;
        detail::ThrowEmptyReference(typeid(T));
    }
    T* operator->() const { return &**this; }

private:
    detail::Life* life = nullptr;
    T* pointer = nullptr;
};

}  // namespace engine
