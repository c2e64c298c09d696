#include "JpegWriter.h"

#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include <jpeglib.h>

namespace {

// The library reports a failure by a function that may not return, and no exception may pass through its own.
struct Compression {
  jpeg_compress_struct writer{};
  jpeg_error_mgr errors{};
  std::jmp_buf back;
  unsigned char* bytes = nullptr;
  unsigned long size = 0;

  ~Compression() {
    jpeg_destroy_compress(&writer);
    std::free(bytes);
  }
};

// False when it failed. Makes nothing that has a destructor.
bool Compress(const engine::Picture& picture, int quality, Compression& jpeg) {
  jpeg_compress_struct& writer = jpeg.writer;
  writer.err = jpeg_std_error(&jpeg.errors);
  writer.client_data = &jpeg;
  jpeg.errors.error_exit = [](j_common_ptr failed) {
    std::longjmp(static_cast<Compression*>(failed->client_data)->back, 1);
  };
  if (setjmp(jpeg.back) != 0) return false;
  jpeg_create_compress(&writer);
  jpeg_mem_dest(&writer, &jpeg.bytes, &jpeg.size);
  writer.image_width = JDIMENSION(picture.width);
  writer.image_height = JDIMENSION(picture.height);
  writer.input_components = 4;
  writer.in_color_space = JCS_EXT_RGBA;
  jpeg_set_defaults(&writer);
  jpeg_set_quality(&writer, quality, TRUE);
  // Drawn edges between colours stay clean.
  writer.comp_info[0].h_samp_factor = writer.comp_info[0].v_samp_factor = 1;
  jpeg_start_compress(&writer, TRUE);
  for (int y = picture.height - 1; y >= 0; y--) {
    auto* row = reinterpret_cast<JSAMPLE*>(const_cast<engine::Color32*>(&picture.At(0, y)));
    jpeg_write_scanlines(&writer, &row, 1);
  }
  jpeg_finish_compress(&writer);
  return true;
}

} // namespace

std::string WriteJpeg(const engine::Picture& picture, int quality) {
  Compression jpeg;
  if (!Compress(picture, quality, jpeg)) throw std::runtime_error("the picture can't be written as JPEG");
  return std::string(reinterpret_cast<const char*>(jpeg.bytes), jpeg.size);
}
