#include "JpegWriter.h"

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include <jpeglib.h>

std::string WriteJpeg(const engine::Picture& picture, int quality) {
  jpeg_compress_struct writer{};
  jpeg_error_mgr errors{};
  writer.err = jpeg_std_error(&errors);
  errors.error_exit = [](j_common_ptr) { throw std::runtime_error("the picture can't be written as JPEG"); };
  jpeg_create_compress(&writer);
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&writer, &bytes, &size);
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
  std::string file(reinterpret_cast<const char*>(bytes), size);
  jpeg_destroy_compress(&writer);
  std::free(bytes);
  return file;
}
