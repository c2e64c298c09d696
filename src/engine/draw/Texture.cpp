/*
 * Keeps a texture on the graphics device together with its size, format and sampling. The public
 * constructors go through the unfilled one, which makes the storage, and then upload pixels
 * through `SetPixels`. Storage has a fixed size, so `Replace` releases it and makes another under
 * a new handle. `Make` and `Release` also keep the byte count in the statistics, which balances
 * only while size and format stay unchanged between them.
 */
#include "engine/draw/Texture.h"

#include <algorithm>
#include <bit>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Picture.h"

namespace engine {
namespace {

// How a format is kept on the device, how its pixels are laid out when uploaded, and the bytes one
// such pixel takes.
struct FormatInfo {
  GLenum stored;
  GLenum channels;
  GLenum channelType;
  size_t bytes;
};

const FormatInfo& InfoOf(TextureFormat format) {
  // Indexed by the enum's value without a check, so the entries must stay in the order of
  // `TextureFormat`.
  static constexpr FormatInfo infos[] = {
      {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4}, {GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},
      {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT, 8},  {GL_R16F, GL_RED, GL_HALF_FLOAT, 2},
      {GL_R32F, GL_RED, GL_FLOAT, 4},           {GL_DEPTH_COMPONENT24, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, 4},
  };
  return infos[size_t(format)];
}

int64_t BytesOf(const Texture& texture, Mipmaps mipmaps) {
  // Widened before multiplying, so that large sizes don't overflow an int.
  const int64_t bytes = int64_t{texture.Width()} * texture.Height() * int64_t(InfoOf(texture.Format()).bytes);
  // Each smaller level has a quarter of the pixels, and 1 + 1/4 + 1/16 and so on comes to 4/3: 64
  // by 64 at four bytes is 16384, with mipmaps about 21845.
  return mipmaps == Mipmaps::Yes ? bytes * 4 / 3 : bytes;
}

int FittingSize(int size) {
  // Sizes of 0 or less become 1 and too large ones shrink without an error, so callers must look
  // at `width_` and `height_` for what they got.
  return std::clamp(size, 1, GraphicsContext::Current().LargestTexture());
}

Picture Checks() {
  constexpr int size = 64, field = 8;
  Picture picture{size, size, {}};
  for (int i = 0; i < size * size; i++) {
    // Columns and rows are counted in fields of 8 pixels: pixel 8 of the first row gives 1 + 0,
    // which is odd and so dark.
    bool bright = (i % size / field + i / size / field) % 2 == 0;
    picture.pixels.push_back(bright ? Color32(255, 0, 255) : Color32(40, 0, 40));
  }
  return picture;
}

Texture& Shared(std::string_view name, const Picture& picture) {
  auto& texture = *new Texture(picture); // lives as long as the context
  texture.SetName(name);
  return texture;
}

} // namespace

Texture::Texture(int width, int height, TextureFormat format, Mipmaps mipmaps, Unfilled)
    : width_(FittingSize(width)), height_(FittingSize(height)), format_(format), mipmaps_(mipmaps) {
  // Has to come before `Make`, which passes the filter on to the device.
  if (format == TextureFormat::Depth) filter_ = TextureFilter::Point;
  Make();
}

void Texture::Make() {
  glGenTextures(1, &handle_);
  gl::EditTexture(handle_);
  // As many levels as it takes to halve the longer side down to 1: 256 needs 9, and 100 needs 7
  // (100, 50, 25, 12, 6, 3, 1).
  auto levels = mipmaps_ == Mipmaps::Yes ? std::bit_width(unsigned(std::max(width_, height_))) : 1;
  glTexStorage2D(GL_TEXTURE_2D, GLsizei(levels), InfoOf(format_).stored, width_, height_);
  // Sampling belongs to the texture object, so a new handle needs it again; that is how filter and
  // wrap outlast `Replace`.
  ApplySampling();
  DrawStatistics::textureBytes += BytesOf(*this, mipmaps_);
}

void Texture::Release() {
  DrawStatistics::textureBytes -= BytesOf(*this, mipmaps_);
  gl::DeleteTexture(handle_);
}

void Texture::Replace(int width, int height) {
  // Must run before the size changes, or the wrong number of bytes would be taken off the
  // statistics. A handle fetched earlier is no longer valid after this.
  Release();
  width_ = FittingSize(width);
  height_ = FittingSize(height);
  Make();
}

Texture::Texture(int width, int height, TextureFormat format, Mipmaps mipmaps)
    : Texture(width, height, format, mipmaps, Unfilled()) {
  // Uses the fitted size, not the one asked for; the vector's bytes start as 0.
  SetPixels(std::vector<std::byte>(size_t(width_) * size_t(height_) * BytesPerPixel(format)));
}

Texture::Texture(const Picture& picture, Mipmaps mipmaps)
    : Texture(picture.width, picture.height, TextureFormat::Rgba8, mipmaps, Unfilled()) {
  if (width_ != picture.width || height_ != picture.height) {
    // The delegated constructor has finished by now, so the destructor still runs and releases the
    // texture. An empty picture ends here too, as its size was raised to 1.
    throw std::runtime_error("this device can't draw a picture of that size");
  }
  SetPixels(std::as_bytes(std::span(picture.pixels)));
}

std::unique_ptr<Texture> Texture::FromFile(std::string_view name, std::string_view bytes, Mipmaps mipmaps) {
  std::unique_ptr<Texture> texture;
  try {
    std::string reason;
    std::optional<Picture> picture = Picture::Decode(bytes, &reason);
    // Thrown only to reach the handler below, which a picture too large for the device reaches as
    // well.
    if (!picture) throw std::runtime_error(reason);
    texture = std::make_unique<Texture>(*picture, mipmaps);
  } catch (const std::exception& problem) {
    LogError("draw", "picture \"" + std::string(name) + "\": " + problem.what());
    texture = std::make_unique<Texture>(Checks(), mipmaps);
  }
  texture->SetName(name);
  return texture;
}

Texture::~Texture() {
  Release();
}

void Texture::SetPixels(std::span<const std::byte> pixels) {
  SetPixels(0, 0, width_, height_, pixels);
}

void Texture::SetPixels(int x, int y, int width, int height, std::span<const std::byte> pixels) {
  // An empty part counts as done, even when its place would be out of range.
  if (width <= 0 || height <= 0) return;
  // Subtracts instead of adding, so that a huge `x` can't overflow: in a width of 64, a part 16
  // wide may start at 48 at most.
  if (x < 0 || y < 0 || x > width_ - width || y > height_ - height) throw std::out_of_range("pixels beyond a texture");
  size_t size = size_t(width) * size_t(height) * BytesPerPixel(format_);
  // Surplus bytes are accepted and ignored.
  if (pixels.size() < size) throw std::out_of_range("too few pixels for a texture");
  const FormatInfo& info = InfoOf(format_);
  gl::EditTexture(handle_);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, info.channels, info.channelType, pixels.data());
  DrawStatistics::CountUpload(size);
  // The upload changes only the largest level; without this the smaller ones would go on showing
  // the old pixels.
  UpdateMipmaps();
}

void Texture::UpdateMipmaps() {
  if (mipmaps_ == Mipmaps::No) return;
  gl::EditTexture(handle_);
  glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::SetFilter(TextureFilter filter) {
  if (filter_ == filter) return;
  filter_ = filter;
  ApplySampling();
}

void Texture::SetWrap(TextureWrap wrap) {
  if (wrap_ == wrap) return;
  wrap_ = wrap;
  ApplySampling();
}

void Texture::ApplySampling() {
  // These tables are indexed by the enums' values and must keep their order.
  static constexpr GLint wraps[] = {GL_CLAMP_TO_EDGE, GL_REPEAT, GL_MIRRORED_REPEAT};
  static constexpr GLint plain[] = {GL_NEAREST, GL_LINEAR, GL_LINEAR};
  static constexpr GLint withMipmaps[] = {GL_NEAREST_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR_MIPMAP_LINEAR};
  gl::EditTexture(handle_);
  const GLint* smaller = mipmaps_ == Mipmaps::Yes ? withMipmaps : plain;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smaller[size_t(filter_)]);
  // Enlarging has no use for smaller levels, and OpenGL takes no mipmap filter here.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, plain[size_t(filter_)]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wraps[size_t(wrap_)]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wraps[size_t(wrap_)]);
}

size_t Texture::BytesPerPixel(TextureFormat format) {
  return InfoOf(format).bytes;
}

Texture& Texture::StandIn() {
  static Texture& checks = Shared("stand-in", Checks());
  return checks;
}

Texture& Texture::White() {
  static Texture& white = Shared("white", {1, 1, {Color32(255, 255, 255)}});
  return white;
}

Texture& Texture::Black() {
  static Texture& black = Shared("black", {1, 1, {Color32(0, 0, 0)}});
  return black;
}

} // namespace engine
