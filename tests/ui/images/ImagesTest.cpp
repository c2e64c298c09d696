/*
 * Checks image widgets by the pixels they draw, by their vertices and by the number of draw calls.
 * The fixture holds two plain paints: a half transparent red, and one whose red channel serves as
 * an opacity of one half. Tests put widgets on the studio's canvas, draw, and compare with colours
 * worked out by hand. Where a field is changed directly, the material or the vertices are marked
 * dirty before the next Draw.
 */
#include "engine/draw/Shader.h"
#include "tests/engine/ui/CanvasStudio.h"
#include "ui/images/MultiImage.h"
#include "ui/images/RectMask2DSoft.h"
#include "ui/images/SplitAlphaImageTwoAlpha.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/text/TextEx.h"

using engine::Color32;
using engine::Picture;
using engine::Sprite;
using engine::Texture;

namespace {

// A picture of one colour.
struct Paint {
  // The sprite is made from the address of the texture beside it, so a Paint has to stay where it
  // was made for as long as it is drawn.
  explicit Paint(const Color32& color) : texture(Picture{2, 2, std::vector<Color32>(4, color)}) {}
  Texture texture;
  Sprite sprite{&texture};
};

class Images : public engine::CanvasStudio {
 protected:
  Color32 At(int x, int y) { return Draw().At(x, y); }

  Paint red{{255, 0, 0, 128}};
  Paint half{{128, 0, 0, 255}}; // as a texture of opacity: one half
};

TEST_F(Images, EachShaderShowsItsKind) {
  using enum UIMaterials::Type;
  AddColor({0, 0, 400, 300}, {0, 0, 1});
  auto& image = Add<SplitAlphaImage>({0, 0, 10, 10});
  image.SetSprite(&red.sprite);
  // Red with an opacity of 128 lies over blue: blending gives 128 red and leaves 127 of the blue.
  // Opaque ignores the opacity, Additive keeps the whole blue, and SolidColor shows the white of
  // the widget instead of the texture. Monitor takes red in full but still dims the blue.
  const struct {
    UIMaterials::Type type;
    Color32 shown;
  } cases[] = {
      {Default, {128, 0, 127}}, {Basic, {128, 0, 127}},    {SplitAlphaOneTexU, {128, 0, 127}},
      {Opaque, {255, 0, 0}},    {Additive, {128, 0, 255}}, {SolidColor, {255, 255, 255}},
      {Monitor, {255, 0, 127}},
  };
  for (const auto& [type, shown] : cases) {
    image.shaderType = type;
    image.SetMaterialDirty();
    EXPECT_EQ(At(5, 5), shown) << engine::EnumName(type);
  }
  // Reaches the kinds that the table above does not draw as well; here it is enough that their
  // shaders are supported.
  for (int type = 1; type <= int(SplitAlphaOneTexV); type++) {
    const auto material = UIMaterials::Create(UIMaterials::Type(type), true);
    EXPECT_TRUE(material && material->GetShader().IsSupported()) << type;
  }
}

TEST_F(Images, OpacityMayLieInOtherTextures) {
  Paint green({0, 255, 0});
  auto& image = Add<SplitAlphaImageTwoAlpha>({0, 0, 10, 10});
  image.SetSpriteData({&green.sprite, &half.texture});
  EXPECT_EQ(image.GetSpriteData().alphaTexture, &half.texture);
  EXPECT_EQ(At(5, 5), Color32(0, 128, 0));
  image.alphaTexture2 = &half.texture;
  image.SetMaterialDirty();
  // The two opacities are multiplied: 255 * 0.5 * 0.5 is about 64.
  EXPECT_EQ(At(5, 5), Color32(0, 64, 0));
  image.SetColor({1, 1, 1, 0});
  Draw();
  EXPECT_TRUE(image.Drawing().vertices.empty());
}

// They lie over one another in turn, as on every page.
TEST_F(Images, PicturesAndTextsShareADrawCall) {
  auto& mask = Box("list", {0, 0, 400, 300}).Object().Add<RectMask2DSoft>();
  // Rows are 40 apart and up to 60 high, so neighbours overlap and cannot be sorted by kind
  // without changing the picture. One call for all twenty widgets means that the kinds truly share
  // a material.
  for (int i = 0; i < 5; i++) {
    const float y = float(i) * 40;
    engine::Image* pictures[] = {&Add<engine::Image>({0, y, 200, 60}, &mask.Object()),
                                 &Add<ImageEx>({10, y, 100, 50}, &mask.Object()),
                                 &Add<SplitAlphaImage>({20, y, 50, 40}, &mask.Object())};
    for (engine::Image* picture : pictures) picture->SetSprite(&red.sprite);
    Add<TextEx>({0, y, 200, 60}, &mask.Object()).SetText("灯り");
  }
  Draw();
  EXPECT_EQ(DrawCalls(), 1u);
}

TEST_F(Images, MasksFadeOutOverTheirOwnWidths) {
  auto& mask = Box("mask", {0, 0, 100, 50}).Object().Add<RectMask2DSoft>();
  mask.left = 10;
  mask.right = 20;
  mask.top = 5;
  mask.bottom = 0;
  auto& image = Add<ImageEx>({-50, -50, 300, 300}, &mask.Object());
  // Pixel 5 has its middle at 5.5, and 5.5 / 10 * 255 is 140. On the right, 100 - 90.5 = 9.5 of 20
  // gives 121. The bottom has no width to fade over, so row 0 is at full strength.
  EXPECT_EQ(At(5, 20).r, 140); // the middle of the pixel
  EXPECT_EQ(At(15, 0).r, 255);
  EXPECT_EQ(At(90, 20).r, 121);
  EXPECT_EQ(At(105, 20).r, 0);
  image.clipping = false;
  EXPECT_EQ(At(105, 20).r, 255);
}

TEST_F(Images, SeveralPicturesInOne) {
  auto& gauge = Add<MultiImage>({0, 0, 100, 100});
  gauge.images = {{}, {&red.sprite, {-10, -5, 20, 10}, {1, 1, 1, 0.5f}}, {&red.sprite, {30, 30, 10, 10}}};
  Draw();
  // The first entry has no sprite and adds nothing, so two pictures make eight vertices. Their
  // places count from the middle of the widget: 50 - 10 and 50 - 5 give 40 and 45.
  ASSERT_EQ(gauge.Drawing().vertices.size(), 8u);
  EXPECT_EQ(gauge.Drawing().vertices[0].position, engine::Vector3(40, 45, 0));
  EXPECT_EQ(gauge.Drawing().vertices[0].color.a, 128);

  gauge.extras = {{}, {.angle = 90}, {.isInvisible = true}};
  gauge.SetVerticesDirty();
  Draw();
  ASSERT_EQ(gauge.Drawing().vertices.size(), 4u);
  // A quarter turn makes 10 by 20 out of 20 by 10. The corner at (-10, -5) goes to (5, -10), so
  // its x is 50 + 5 = 55.
  EXPECT_NEAR(gauge.Drawing().bounds.Size().x, 10, 1e-4);
  EXPECT_NEAR(gauge.Drawing().bounds.Size().y, 20, 1e-4);
  EXPECT_NEAR(gauge.Drawing().vertices[0].position.x, 55, 1e-4); // counter-clockwise
  // extras may be shorter than images: the last picture has no entry now and is shown again.
  gauge.extras.pop_back();
  gauge.SetVerticesDirty();
  Draw();
  EXPECT_EQ(gauge.Drawing().vertices.size(), 8u);
}

} // namespace
