#include "core/saves/GuidComponent.h"

#include "engine/base/log.h"
#include "engine/data/Scenes.h"

#include <map>
#include <set>

namespace core {

namespace {

/// Who has which identity.
std::map<Guid, engine::Ref<GuidComponent>>& Holders() {
    static std::map<Guid, engine::Ref<GuidComponent>> holders;
    return holders;
}

/// Gives the objects of a scene file the same identities at every load.
void NameObjectsOfScene() {
    std::map<std::string, int> paths;
    std::set<Guid> given;
    for (GuidComponent* one : engine::World::Get().FindAll<GuidComponent>(true)) {
        const std::string path = one->Object().Path();
        if (one->IsGuidAssigned() && !given.insert(one->GetGuid()).second)
            engine::LogError(path, " has the same guid as another object of the scene; saves can't tell them apart");
        if (const int same = ++paths[path]; !one->IsGuidAssigned())
            one->SetGuid(Guid::Named(same == 1 ? path : engine::Text(path, " ", same)));
    }
}

const bool listening = (engine::Scenes::activeSceneChanged.Add(NameObjectsOfScene), true);

}  // namespace

void GuidComponent::SetGuid(const Guid& newGuid) {
    if (const auto mine = Holders().find(guid); mine != Holders().end() && mine->second == this) Holders().erase(mine);
    guid = newGuid;
    Holders()[guid] = this;
}

void GuidComponent::WhenCreated() {
    // The copy of an object in the scene has come with that one's identity.
    const auto holder = Holders().find(guid);
    const bool taken = holder != Holders().end() && holder->second && holder->second != this;
    SetGuid(guid.IsEmpty() || taken ? Guid::Random() : guid);
}

void GuidComponent::WhenDestroyed() {
    if (const auto mine = Holders().find(guid); mine != Holders().end() && mine->second == this) Holders().erase(mine);
}

}  // namespace core
