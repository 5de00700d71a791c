#pragma once

#include "engine/motion/Animator.h"

// States and parameters that the animators of many models have.
namespace Hash {

inline const std::int32_t idMove = AnimatorName("Move").hash;
inline const std::int32_t idSpeed = AnimatorName("Speed").hash;
inline const std::int32_t random = AnimatorName("random").hash;

}  // namespace Hash
