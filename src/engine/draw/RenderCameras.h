#pragma once

namespace engine {

// What a frame draws: all cameras that are enabled, by depth. The world's drawing phase calls it.
void RenderCameras();

} // namespace engine
