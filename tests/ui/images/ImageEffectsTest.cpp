/*
 * Checks effects that change the mesh of an image: a tint from side to side, shifted copies and a
 * trail. The tests set an effect up, call Draw to have the mesh built, and then read vertices from
 * the widget's Drawing. A plain picture has four vertices, so the length of the list tells how
 * many copies there are, and copies come before the picture itself.
 */
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/UiMesh.h"
#include "tests/engine/ui/CanvasStudio.h"
#include "ui/images/MultiShift.h"
#include "ui/images/ResidualImage.h"
#include "ui/images/SideColor.h"

using engine::Color32;
using engine::Image;
using engine::Vector3;

namespace {

class ImageEffects : public engine::CanvasStudio {
 protected:
  Image& image = AddColor({10, 10, 20, 10}, engine::Color::White);
  // Bound once to the widget's own list, so it shows the new mesh after each Draw and is out of
  // date before it.
  const std::vector<engine::WidgetVertex>& vertices = image.Drawing().vertices;
};

TEST_F(ImageEffects, TintsFromSideToSide) {
  auto& side = image.Object().Add<SideColor>();
  side.left = {1, 0, 0};
  side.right = {0, 0, 1};
  Draw();
  EXPECT_EQ(vertices[0].color, Color32(255, 0, 0));
  EXPECT_EQ(vertices[2].color, Color32(0, 0, 255));
  // A shift of 0.5 puts the left edge halfway between red and blue, at 128 of each; the right edge
  // is at the end of the range already and stays blue.
  side.shiftHorizontal = 0.5f;
  side.rangeType = SideColor::RangeType::Quad;
  side.SetDirty();
  Draw();
  EXPECT_EQ(vertices[0].color, Color32(128, 0, 128));
  EXPECT_EQ(vertices[2].color, Color32(0, 0, 255));
}

TEST_F(ImageEffects, DrawsMovedCopiesBehindTheWidget) {
  auto& group = image.Object().Add<engine::CanvasGroup>();
  auto& shift = image.Object().Add<MultiShift>();
  shift.shifts = {{{2, 0}, {1, 1, 1}}, {{0, -3}, {1, 0.5f, 1}}};
  shift.SetBaseColor({255, 255, 0});
  Draw();
  // Two shifts and the widget itself make three times four: 0 to 3 is the first copy, 4 to 7 the
  // second, 8 to 11 the widget.
  ASSERT_EQ(vertices.size(), 12u);
  EXPECT_EQ(vertices[0].position - vertices[8].position, Vector3(2, 0, 0));
  EXPECT_EQ(vertices[4].position - vertices[8].position, Vector3(0, -3, 0));
  // The base colour times the shift's own: green is 255 * 0.5, rounded to 128. The widget keeps
  // its white.
  EXPECT_EQ(vertices[4].color, Color32(255, 128, 0));
  EXPECT_EQ(vertices[8].color, Color32(255, 255, 255));

  group.SetAlpha(0.25f);
  Draw();
  // 255 * 0.25 is 63.75, rounded to 64.
  EXPECT_EQ(vertices[0].color.a, 64);
  group.SetAlpha(0);
  Draw();
  // At an alpha of 0 the copies are dropped and the widget's own four vertices remain.
  EXPECT_EQ(vertices.size(), 4u);
}

TEST_F(ImageEffects, LeavesATrailWhereItWas) {
  engine::Texture texture(engine::Picture{1, 1, {Color32(255, 255, 255)}});
  engine::Sprite sprite(&texture);
  auto& moving = Add<ResidualImage>({0, 0, 10, 10});
  moving.SetSprite(&sprite);
  const auto& drawn = moving.Drawing().vertices;
  const auto step = [&](float way) {
    clock.Pass(0.05);
    moving.Rectangle().SetAnchoredPosition(moving.Rectangle().AnchoredPosition() + engine::Vector2(way, 0));
    Draw();
  };
  for (int i = 0; i < 5; i++) step(0);
  EXPECT_EQ(drawn.size(), 4u); // it stands still
  for (int i = 0; i < 4; i++) step(20);
  // At least two copies and the picture itself, so that 0 and 4 below are the first corners of two
  // different copies.
  ASSERT_GE(drawn.size(), 12u);
  EXPECT_LT(drawn[0].position.x, -30); // the oldest is the furthest behind
  EXPECT_LT(drawn[0].color.a, drawn[4].color.a);
  const float before = drawn[4].position.x;
  moving.emitActive = false;
  step(20);
  // Positions are relative to the widget, so a copy that stays in place falls back by the 20 the
  // widget moves on.
  EXPECT_NEAR(drawn[4].position.x, before - 20, 0.01); // what is left behind stays where it is
  // Twelve steps of 0.05 are 0.6 seconds, enough for the whole trail to go.
  for (int i = 0; i < 12; i++) step(0);
  EXPECT_EQ(drawn.size(), 4u);
}

} // namespace
