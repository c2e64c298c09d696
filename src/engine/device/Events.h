#pragma once

namespace engine {

// Begins the input of a frame and passes on what the window system has sent since the last one: to Input, Screen and
// Application. The frame loop calls it once a frame; without a window it only begins the input.
void PumpEvents();

} // namespace engine
