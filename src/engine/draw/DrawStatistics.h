#pragma once

#include <cstdint>

namespace engine {

// What a frame asked of the driver. GraphicsContext::Present ends the counting of one and starts the next.
struct DrawStatistics {
  uint32_t drawCalls = 0;
  uint32_t triangles = 0;
  uint32_t uploads = 0; // of pixels, vertices and bones
  uint64_t uploadedBytes = 0;

  static DrawStatistics current;
  static DrawStatistics lastFrame;
  static int64_t textureBytes; // of all textures that there are now

  static void CountUpload(uint64_t bytes) {
    current.uploads++;
    current.uploadedBytes += bytes;
  }
};

inline DrawStatistics DrawStatistics::current;
inline DrawStatistics DrawStatistics::lastFrame;
inline int64_t DrawStatistics::textureBytes = 0;

} // namespace engine
