#pragma once

#include "Hours.h"
#include "engine/draw/Picture.h"

namespace stages {

// The upper half of a sky as a square picture: the middle is straight above, the circle around it the horizon.
engine::Picture PaintSky(const Hours& hours, const Vector3& towardsSun, int size);

} // namespace stages
