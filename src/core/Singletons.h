#pragma once
// How managers make themselves reachable. Each base has its own rule for finding the one instance and for duplicates;
// read Instance() afresh each time, for scenes and loaded games replace managers.

#include "engine/base/log.h"
#include "engine/data/Asset.h"
#include "engine/object/object.h"

#include <boost/core/demangle.hpp>

namespace core {

namespace detail {
template <class T>
std::string ShortName() {
    const std::string name = boost::core::demangle(typeid(T).name());
    return name.substr(name.rfind(':') + 1);
}
}  // namespace detail

namespace wyrmgate {

/// Found at the first question; whoever is created later destroys its own object. Override OnAwake, not WhenCreated.
template <class T>
class Singleton : public engine::Component {
public:
    static T* Instance() {
        if (!m_Instance) m_Instance = engine::World::Get().FindFirst<T>();
        return m_Instance;
    }

protected:
    void WhenCreated() final {
        T* known = Instance();
        if (known && known != this) engine::Destroy(&Object());
        else OnAwake();
    }
    virtual void OnAwake() {}

private:
    static inline engine::Ref<T> m_Instance;
};

}  // namespace wyrmgate

namespace pinnacrest {

/// The one created last. An override of WhenCreated calls this one first.
template <class T>
class Singleton : public engine::Component {
public:
    static T* Instance() { return instance; }

protected:
    void WhenCreated() override { instance = static_cast<T*>(this); }

private:
    static inline engine::Ref<T> instance;
};

}  // namespace pinnacrest

/// Tolerates no second: when the scene holds two, all of them are destroyed.
template <class T>
class SingletonFerrow : public engine::Component {
public:
    static T* Instance() {
        if (_mInstance) return _mInstance;
        const std::vector<T*> all = engine::World::Get().FindAll<T>();
        if (all.size() == 1) _mInstance = all.front();
        if (all.size() > 1) {
            engine::LogError("You have more than one ", detail::ShortName<T>(),
                             " in the scene. You only need 1, it's a singleton!");
            for (T* one : all) engine::World::Get().DestroyNow(&one->Object());
        }
        return _mInstance;
    }

private:
    static inline engine::Ref<T> _mInstance;
};

/// The first one found; a second is an error in the log, but stays.
template <class T>
class RefSingleton : public engine::Component {
public:
    static T* Instance() {
        if (_instance) return _instance;
        const std::vector<T*> all = engine::World::Get().FindAll<T>();
        if (all.empty()) return nullptr;
        _instance = all.front();
        if (all.size() > 1)
            engine::LogError(
                "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                "Reopenning the scene might fix it.\n");
        else engine::LogInfo("[Singleton] Using instance already created: ", _instance->Name(), "\n");
        return _instance;
    }
    static void DestorySingleton() { _instance = nullptr; }

private:
    static inline engine::Ref<T> _instance;
};

/// A data asset of which the game has one: settings, databases. The main menu initialises them before anybody reads
/// them.
class SingletonScriptableObjectBase : public engine::Asset {
public:
    virtual void Initialize() {}

    BOOST_DESCRIBE_CLASS(SingletonScriptableObjectBase, (engine::Asset), (), (), ())
};

template <class T>
class SingletonScriptableObject : public SingletonScriptableObjectBase {
public:
    static T* Instance() { return instance; }
    void Initialize() override { instance = static_cast<T*>(this); }

private:
    static inline engine::Ref<T> instance;
};

}  // namespace core
