#pragma once

#include "core/utility.h"
#include "player/camera/Spring.h"

namespace survival {

/// A kick that is a little different each time: of a shot, or a blow.
struct FPRecoilForce {
    player::SpringForce m_PositionForce, m_RotationForce;
    /// 0: always the same; 1: anything between that and its opposite.
    float xRandomness = 0, yRandomness = 0, zRandomness = 0;

    player::SpringForce GetPositionForce(float strength = 1) const { return Drawn(m_PositionForce) * strength; }
    player::SpringForce GetRotationForce(float strength = 1) const { return Drawn(m_RotationForce) * strength; }

private:
    player::SpringForce Drawn(const player::SpringForce& force) const {
        return {core::Jitter(force.Force, {xRandomness, yRandomness, zRandomness}), force.Distribution};
    }

    BOOST_DESCRIBE_CLASS(FPRecoilForce, (), (m_PositionForce, m_RotationForce, xRandomness, yRandomness, zRandomness),
                         (), ())
};

}  // namespace survival
