#include "engine/draw/Picture.h"

#include <csetjmp>
#include <cstdio>

#include <jerror.h>
#include <jpeglib.h>
#include <png.h>

namespace engine {
namespace {

// Larger ones are a mistake or meant to fill the memory.
constexpr uint64_t mostPixels = 8192 * 8192;

// Gives the memory for its pixels, or says why there is none.
const char* Resize(Picture& picture, uint32_t width, uint32_t height) {
  if (uint64_t(width) * height > mostPixels) return "the picture is too large";
  picture = {int(width), int(height), std::vector<Color32>(size_t(width) * height)};
  return nullptr;
}

// The readers and the writer work from the top row down, which is our last one.
std::string ReadPng(std::string_view bytes, Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return image.message;
  image.format = PNG_FORMAT_RGBA;
  if (const char* refusal = Resize(picture, image.width, image.height)) {
    png_image_free(&image);
    return refusal;
  }
  bool isRead = png_image_finish_read(&image, nullptr, picture.pixels.data(), -png_int_32(image.width * 4), nullptr);
  return isRead ? "" : image.message;
}

// Its library reports a failure by a function that may not return.
struct JpegFailure {
  jpeg_error_mgr manager;
  std::jmp_buf back;
  char message[JMSG_LENGTH_MAX];

  [[noreturn]] static void Leave(j_common_ptr jpeg) {
    auto* failure = reinterpret_cast<JpegFailure*>(jpeg->err);
    failure->manager.format_message(jpeg, failure->message);
    std::longjmp(failure->back, 1);
  }
  // It would fill up what is missing with grey.
  static void Warn(j_common_ptr jpeg, int level) {
    if (level < 0 && jpeg->err->msg_code == JWRN_JPEG_EOF) Leave(jpeg);
  }
};

std::string ReadJpeg(std::string_view bytes, Picture& picture) {
  jpeg_decompress_struct jpeg{};
  JpegFailure failure;
  jpeg.err = jpeg_std_error(&failure.manager);
  failure.manager.error_exit = JpegFailure::Leave;
  failure.manager.emit_message = JpegFailure::Warn;
  // Nothing that has a destructor may be made from here on.
  const char* refusal = nullptr;
  if (setjmp(failure.back) == 0) {
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    jpeg.out_color_space = JCS_EXT_RGBA;
    refusal = Resize(picture, jpeg.image_width, jpeg.image_height);
    if (!refusal) jpeg_start_decompress(&jpeg);
    while (!refusal && jpeg.output_scanline < jpeg.output_height) {
      size_t below = jpeg.output_height - 1 - jpeg.output_scanline;
      auto* row = reinterpret_cast<JSAMPROW>(&picture.pixels[below * jpeg.output_width]);
      jpeg_read_scanlines(&jpeg, &row, 1);
    }
  } else {
    refusal = failure.message;
  }
  jpeg_destroy_decompress(&jpeg);
  return refusal ? refusal : "";
}

} // namespace

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string* reason) {
  Picture picture;
  std::string failure = "neither PNG nor JPEG";
  if (bytes.starts_with("\x89PNG")) failure = ReadPng(bytes, picture);
  if (bytes.starts_with("\xff\xd8")) failure = ReadJpeg(bytes, picture);
  if (failure.empty()) return picture;
  if (reason) *reason = failure;
  return std::nullopt;
}

std::string Picture::EncodePng() const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width);
  image.height = png_uint_32(height);
  image.format = PNG_FORMAT_RGBA;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string bytes(size, '\0');
  bool isWritten = png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), -width * 4, nullptr);
  bytes.resize(isWritten ? size : 0);
  return bytes;
}

} // namespace engine
