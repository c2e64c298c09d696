/*
 * Each curve is built on the first call and kept for the rest of the run; callers share one
 * constant object, whose first construction C++ guards between threads.
 */
#include "core/math/Curves.h"

namespace Curves {

using engine::Curve;

const Curve& linear() {
  static const Curve curve = Curve::Linear(0, 0, 1, 1);
  return curve;
}

const Curve& easeInOut() {
  static const Curve curve = Curve::EaseInOut(0, 0, 1, 1);
  return curve;
}

const Curve& easeOut() {
  static const Curve curve({{.time = 0, .value = 0, .outTangent = 2}, {.time = 1, .value = 1}});
  return curve;
}

const Curve& easeIn() {
  static const Curve curve({{.time = 0, .value = 0}, {.time = 1, .value = 1, .inTangent = 2}});
  return curve;
}

} // namespace Curves
