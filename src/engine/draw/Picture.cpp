#include "engine/draw/Picture.h"

#include <cstring>

#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#define STB_IMAGE_WRITE_IMPLEMENTATION
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma clang diagnostic pop

namespace engine {
namespace {

constexpr int bytesPerPixel = 4;
constexpr int64_t mostPixels = 8192 * 8192;

std::optional<Picture> Refuse(const char* why, std::string* reason) {
  if (reason) *reason = why;
  return std::nullopt;
}

} // namespace

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string* reason) {
  auto* data = reinterpret_cast<const stbi_uc*>(bytes.data());
  if (bytes.size() > INT_MAX) return Refuse("the file is too large", reason);
  int size = int(bytes.size()), width, height, channels;
  if (!stbi_info_from_memory(data, size, &width, &height, &channels)) return Refuse(stbi_failure_reason(), reason);
  if (int64_t(width) * height > mostPixels) return Refuse("the picture is too large", reason);
  stbi_uc* decoded = stbi_load_from_memory(data, size, &width, &height, &channels, bytesPerPixel);
  if (!decoded) return Refuse(stbi_failure_reason(), reason);

  Picture picture{width, height, std::vector<Color32>(size_t(width) * size_t(height))};
  size_t rowBytes = size_t(width) * bytesPerPixel;
  for (int y = 0; y < height; y++) {
    std::memcpy(&picture.pixels[size_t(y) * size_t(width)], decoded + size_t(height - 1 - y) * rowBytes, rowBytes);
  }
  stbi_image_free(decoded);
  return picture;
}

std::string Picture::EncodePng() const {
  std::string bytes;
  auto append = [](void* to, void* data, int size) {
    static_cast<std::string*>(to)->append(static_cast<char*>(data), size_t(size));
  };
  // Files begin with the top row.
  if (!pixels.empty())
    stbi_write_png_to_func(append, &bytes, width, height, bytesPerPixel, &At(0, height - 1), -width * bytesPerPixel);
  return bytes;
}

} // namespace engine
