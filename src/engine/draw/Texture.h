#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

#include "engine/math/Vectors.h"
#include "engine/objects/Asset.h"

namespace engine {

struct Picture;

enum class TextureFormat : uint8_t {
  Rgba8,    // four bytes a pixel, as Color32
  R8,       // one byte a pixel, read in shaders as red
  RgbaHalf, // light beyond 1
  RHalf,
  RFloat,
  Depth, // 24 bits, written by drawing only
};

enum class TextureFilter : uint8_t { Point, Bilinear, Trilinear };
enum class TextureWrap : uint8_t { Clamp, Repeat, Mirror };

enum class Mipmaps : bool { No, Yes };

// Pixels that shaders read. Rows count from the bottom, like texture coordinates.
// Owned by whoever makes it; materials refer to it and do without it once it is gone.
class Texture : public Asset {
 public:
  // Starts transparent black.
  Texture(int width, int height, TextureFormat format = TextureFormat::Rgba8, Mipmaps mipmaps = Mipmaps::No);
  // Throws std::runtime_error when this device can't draw a picture of that size.
  explicit Texture(const Picture& picture, Mipmaps mipmaps = Mipmaps::No);
  // From the bytes of a PNG or JPEG file. A broken one is logged under its name and shows the pattern of StandIn.
  static std::unique_ptr<Texture> FromFile(std::string_view name, std::string_view bytes,
                                           Mipmaps mipmaps = Mipmaps::No);
  ~Texture() override;
  Texture(const Texture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  Vector2 Size() const { return {width_, height_}; }
  TextureFormat Format() const { return format_; }

  // All pixels, or those of an upright part that lies inside; rows follow each other without gaps.
  void SetPixels(std::span<const std::byte> pixels);
  void SetPixels(int x, int y, int width, int height, std::span<const std::byte> pixels);

  TextureFilter Filter() const { return filter_; } // Bilinear when made
  void SetFilter(TextureFilter filter);
  TextureWrap Wrap() const { return wrap_; } // Clamp when made
  void SetWrap(TextureWrap wrap);

  static size_t BytesPerPixel(TextureFormat format);
  // Bright checks, shown in place of what is broken.
  static Texture& StandIn();
  static Texture& White();
  static Texture& Black();

  // For drawing code only.
  uint32_t Handle() const { return handle_; }
  void UpdateMipmaps();

 protected:
  struct Unfilled {};
  Texture(int width, int height, TextureFormat format, Mipmaps mipmaps, Unfilled);
  void Replace(int width, int height); // its pixels by as many others, with any content

 private:
  void Make();
  void Release();
  void ApplySampling();

  uint32_t handle_ = 0;
  int width_;
  int height_;
  TextureFormat format_;
  Mipmaps mipmaps_;
  TextureFilter filter_ = TextureFilter::Bilinear;
  TextureWrap wrap_ = TextureWrap::Clamp;
};

} // namespace engine
