#pragma once

#include "engine/data/Asset.h"

namespace core {

/// What the online orders draw from.
class BaseOnlineOrderAllDataScriptableObject : public engine::Asset {
public:
    std::vector<std::string> orderImageList;  // pictures of customers

    BOOST_DESCRIBE_CLASS(BaseOnlineOrderAllDataScriptableObject, (engine::Asset), (orderImageList), (), ())
};

}  // namespace core
