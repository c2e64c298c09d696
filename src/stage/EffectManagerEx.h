#pragma once

#include <string>

#include "engine/math/Vectors.h"

struct CanvasItem;
namespace engine {
class RectTransform;
}

// Effects on pages.
namespace EffectManagerEx {

// Once, where a point of the world is seen on the canvas; below the parent, if there is one.
inline void PlayOneShot2D(const engine::Vector3& /*position*/, const std::string& /*name*/,
                          const CanvasItem& /*canvas*/, engine::RectTransform* /*parent*/) {}

} // namespace EffectManagerEx
