/*
 * Turns float colours into bytes, channel by channel: light above 1 ends at 255, negative values
 * and NaN at 0.
 */
#include "engine/math/Color.h"

#include <cmath>

#include "engine/math/Scalars.h"

namespace engine {
namespace {

uint8_t ToByte(float channel) {
  return static_cast<uint8_t>(std::nearbyint(Clamp01(channel) * 255));
}

} // namespace

Color32::Color32(const Color& color) : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

} // namespace engine
