#pragma once
// Between our vectors and Bullet's. Bullet thinks in a right-handed space, we in a left-handed one: that is the same
// world in a mirror, and as every number stays as it is, nothing needs to be turned round.

#include "engine/base/math.h"

#include <LinearMath/btTransform.h>

namespace engine {

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline Quat FromBullet(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }

}  // namespace engine
