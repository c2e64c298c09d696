#pragma once

namespace engine {

// Smooth noise from 0 to 1, the same for the same place: neighbouring places have similar values. It is 0.5 wherever
// both numbers are whole.
float PerlinNoise(float x, float y);

} // namespace engine
