#pragma once

#include "core/Singletons.h"

namespace core {

/// Makes the data assets that exist once known by their Instance(). Stands in the main menu, so that they are known
/// before a game begins, and wakes before everything else there.
class SingletonScriptableInitialize : public engine::Component {
public:
    std::vector<engine::Ref<SingletonScriptableObjectBase>> scriptableObjectManagerArray;

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(SingletonScriptableInitialize, (engine::Component), (scriptableObjectManagerArray), (), ())
};

}  // namespace core
