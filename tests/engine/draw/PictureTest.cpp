#include "Studio.h"
#include "engine/draw/Picture.h"

namespace engine {
namespace {

Picture Gradient(int width, int height) {
  Picture picture{width, height, {}};
  for (int i = 0; i < width * height; i++) picture.pixels.emplace_back(i % 256, i / width, 7, 255 - i % 5);
  return picture;
}

TEST(Picture, ComesBackFromItsFile) {
  Picture picture = Gradient(19, 7);
  std::optional<Picture> read = Picture::Decode(picture.EncodePng());
  ASSERT_TRUE(read);
  EXPECT_EQ(read->width, 19);
  EXPECT_EQ(read->height, 7);
  EXPECT_EQ(read->pixels, picture.pixels);
}

// Whatever is wrong with a file, it gives a picture or a reason.
TEST(Picture, SurvivesDamage) {
  std::string file = Gradient(64, 64).EncodePng();
  std::string reason;
  EXPECT_FALSE(Picture::Decode("", &reason));
  EXPECT_FALSE(Picture::Decode("not a picture", &reason));
  EXPECT_FALSE(Picture::Decode(file.substr(0, file.size() / 2), &reason));
  EXPECT_NE(reason, "");
  for (size_t place = 8; place < file.size(); place += 11) {
    std::string damaged = file;
    damaged[place] = char(damaged[place] ^ 0x55);
    if (std::optional<Picture> read = Picture::Decode(damaged)) {
      EXPECT_EQ(read->pixels.size(), size_t(read->width) * size_t(read->height));
    }
  }
}

TEST_F(Studio, BrokenPictureIsNamedAndSeen) {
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
  EXPECT_THROW(texture.SetPixels(3, 0, 2, 2, std::as_bytes(std::span(all))), std::out_of_range);
  EXPECT_THROW(texture.SetPixels(std::as_bytes(std::span(part))), std::out_of_range);
}

} // namespace
} // namespace engine
