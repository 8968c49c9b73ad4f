#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Phrase.h"

namespace world {

/// A place that has a name on the town map. The others find it by the name of its object.
class TownPlace : public engine::Component {
public:
    engine::Phrase label;
    engine::Phrase hours;  // when there is somebody; empty: always, or nobody needs to be

    static std::vector<const TownPlace*> All();
    static const TownPlace* Find(std::string_view name);  // null: the town has no such place
    bool IsPlayerNear() const;

protected:
    void WhenCreated() override;

private:
    static inline std::vector<engine::Ref<TownPlace>> known;

    BOOST_DESCRIBE_CLASS(TownPlace, (engine::Component), (label, hours), (), ())
};

}  // namespace world
