/*
 * Encodes pictures and decodes them again, damages their files, and checks how textures show good
 * and bad ones. EncodeJpeg writes its files with libjpeg, while PNG files come from Picture
 * itself. Picture and Texture count rows from the bottom. The tests with a Studio put the texture
 * on a square and read pixels from a view of 4 units on 40 pixels.
 */
#include <cstdio>

#include <jpeglib.h>

#include "Studio.h"
#include "engine/draw/Picture.h"

namespace engine {
namespace {

Picture Gradient(int width, int height) {
  Picture picture{width, height, {}};
  // Each channel follows its own rule, so that swapped channels or rows are noticed. At a width of
  // 19, i = 23 gives (23, 1, 7, 252).
  for (int i = 0; i < width * height; i++) picture.pixels.emplace_back(i % 256, i / width, 7, 255 - i % 5);
  return picture;
}

std::string EncodeJpeg(const Picture& picture) {
  jpeg_compress_struct jpeg{};
  jpeg_error_mgr errors;
  jpeg.err = jpeg_std_error(&errors);
  jpeg_create_compress(&jpeg);
  // Given null and 0, jpeg_mem_dest allocates the memory itself. Pointer and size are final only
  // after jpeg_finish_compress, and the caller has to free the bytes.
  unsigned char* bytes = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&jpeg, &bytes, &size);
  jpeg.image_width = JDIMENSION(picture.width);
  jpeg.image_height = JDIMENSION(picture.height);
  jpeg.input_components = 4;
  jpeg.in_color_space = JCS_EXT_RGBA;
  jpeg_set_defaults(&jpeg);
  jpeg_start_compress(&jpeg, TRUE);
  // A JPEG begins with its top row, which is the last one here.
  for (int y = picture.height - 1; y >= 0; y--) {
    auto* row = reinterpret_cast<JSAMPROW>(const_cast<Color32*>(&picture.At(0, y)));
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_compress(&jpeg);
  jpeg_destroy_compress(&jpeg);
  std::string file(reinterpret_cast<char*>(bytes), size);
  std::free(bytes);
  return file;
}

TEST(Picture, ComesBackFromItsFile) {
  Picture picture = Gradient(19, 7);
  std::optional<Picture> png = Picture::Decode(picture.EncodePng());
  ASSERT_TRUE(png);
  EXPECT_EQ(png->width, 19);
  EXPECT_EQ(png->height, 7);
  EXPECT_EQ(png->pixels, picture.pixels);
  EXPECT_EQ(Picture().EncodePng(), "");

  std::optional<Picture> jpeg = Picture::Decode(EncodeJpeg({1, 16, std::vector<Color32>(16, Red)}));
  ASSERT_TRUE(jpeg);
  EXPECT_EQ(jpeg->height, 16);
  EXPECT_NEAR(jpeg->At(0, 15).r, 255, 3);
  EXPECT_EQ(jpeg->At(0, 15).a, 255);
}

// Whatever is wrong with a file, it gives a picture or a reason.
TEST(Picture, SurvivesDamage) {
  Picture picture = Gradient(64, 64);
  for (const std::string& file : {picture.EncodePng(), EncodeJpeg(picture), std::string("not a picture")}) {
    std::string reason;
    EXPECT_FALSE(Picture::Decode(file.substr(0, file.size() / 2), &reason));
    EXPECT_NE(reason, "");
    for (size_t place = 2; place < file.size(); place += 3) {
      std::string damaged = file;
      // The xor flips four bits, so the byte surely changes. Some damaged files may still decode,
      // and then the pixels must match the size.
      damaged[place] = char(damaged[place] ^ 0x55);
      if (std::optional<Picture> read = Picture::Decode(damaged)) {
        EXPECT_EQ(read->pixels.size(), size_t(read->width) * size_t(read->height));
      }
    }
  }
}

TEST_F(Studio, BrokenPictureIsNamedAndSeen) {
  int tooWide = GraphicsContext::Current().LargestTexture() + 1;
  EXPECT_THROW(Texture(Picture{tooWide, 1, std::vector<Color32>(size_t(tooWide))}), std::runtime_error);
  auto texture = Texture::FromFile("hero.png", "rubbish");
  EXPECT_TRUE(log.Has("hero.png")) << log.entries;
  log.entries.clear();
  Material material("Unlit");
  material.SetTexture(mainTextureId, texture.get());
  Place(Mesh::Square(), &material, {0, 0, 0}, 8);
  world.Frame();
  EXPECT_EQ(Pixel(2, 2), Violet);
}

TEST_F(Studio, PartOfTextureIsReplaced) {
  Texture texture(4, 4);
  texture.SetFilter(TextureFilter::Point);
  std::vector<Color32> all(16, Blue), part(2, Red);
  texture.SetPixels(std::as_bytes(std::span(all)));
  // This is column 1, rows 0 and 1. Each texel covers 10 pixels of the square, so red lies at 10
  // to 19 across and 0 to 19 up.
  texture.SetPixels(1, 0, 1, 2, std::as_bytes(std::span(part)));
  Material material("Unlit");
  material.SetTexture(mainTextureId, &texture);
  Place(Mesh::Square(), &material, {}, 4);
  world.Frame();
  // Rows count from the bottom.
  EXPECT_EQ(Pixel(15, 5), Red);
  EXPECT_EQ(Pixel(15, 15), Red);
  EXPECT_EQ(Pixel(15, 25), Blue);
  EXPECT_EQ(Pixel(5, 5), Blue);
  // Column 3 plus a width of 2 goes past the 4 there are; in the next line, 2 pixels are too few
  // for 16.
  EXPECT_THROW(texture.SetPixels(3, 0, 2, 2, std::as_bytes(std::span(all))), std::out_of_range);
  EXPECT_THROW(texture.SetPixels(std::as_bytes(std::span(part))), std::out_of_range);
}

} // namespace
} // namespace engine
