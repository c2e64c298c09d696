#pragma once

#include <memory>

#include "engine/draw/Picture.h"
#include "engine/draw/Texture.h"

namespace engine {

enum class DepthBuffer : bool { No, Yes };

// A texture that cameras and command lists draw into. Starts transparent black.
class RenderTexture : public Texture {
 public:
  RenderTexture(int width, int height, TextureFormat format = TextureFormat::Rgba8,
                DepthBuffer depth = DepthBuffer::Yes, Mipmaps mipmaps = Mipmaps::No);
  ~RenderTexture() override;
  // Anew, for all who draw into it or show it.
  void Resize(int width, int height);
  // Whether this device can draw into that format; into Rgba8, R8 and Depth all can.
  static bool IsSupported(TextureFormat format);

  // One for a short use, with any content. Goes back to a pool with its last pointer and is used again.
  static std::shared_ptr<RenderTexture> Temporary(int width, int height, TextureFormat format = TextureFormat::Rgba8,
                                                  DepthBuffer depth = DepthBuffer::No);
  // Drops those that nobody took for a while; called once a frame.
  static void TrimPool();

  bool HasDepth() const { return DepthHandle() != 0; }
  uint32_t DepthHandle() const { return Format() == TextureFormat::Depth ? Handle() : depthHandle_; }

 private:
  void Begin(DepthBuffer depth);
  void ReleaseDepth();

  uint32_t depthHandle_ = 0;
};

// Where drawing goes: into a texture, or into its colours with the depth of another one; without any, to the screen.
struct RenderTarget {
  RenderTexture* color = nullptr;
  RenderTexture* depth = nullptr; // null: that of `color`

  Vector2 Size() const;
  void Bind() const; // with a viewport over all of it
  // Slow: waits until everything is drawn.
  Picture Read() const;
  // A copy of its colours, made on the graphics device.
  std::shared_ptr<RenderTexture> Take() const;

  friend bool operator==(const RenderTarget&, const RenderTarget&) = default;
};

} // namespace engine
