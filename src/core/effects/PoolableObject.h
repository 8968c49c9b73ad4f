#pragma once

#include "engine/object/Component.h"

namespace core {

/// Says to which pool an object belongs. Pools add it to what they hand out; derive from it to learn when that happens.
class PoolableObject : public engine::Component {
public:
    void Init(std::string poolId);  // once
    const std::string& PoolId() const { return m_PoolId; }

    virtual void OnUse() {}
    virtual void OnReleased() {}

private:
    std::string m_PoolId;

    BOOST_DESCRIBE_CLASS(PoolableObject, (engine::Component), (), (), ())
};

/// For components that must forget something before their object is used anew.
struct IPoolObjectReset {
    virtual ~IPoolObjectReset() = default;
    virtual void ResetWhenSendingPool() = 0;
};

}  // namespace core
