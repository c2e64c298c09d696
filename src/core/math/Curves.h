#pragma once

#include "engine/math/Curve.h"

// The easing curves that the whole game shares, from (0, 0) to (1, 1).
namespace Curves {

const engine::Curve& linear();
const engine::Curve& easeInOut(); // flat at both ends
const engine::Curve& easeOut();   // ends flat
const engine::Curve& easeIn();    // begins flat

} // namespace Curves
