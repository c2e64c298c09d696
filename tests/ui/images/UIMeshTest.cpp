/*
 * Gives hand-made meshes of nine parts to a mesh image and checks the positions, texture
 * coordinates, colours and indices that it draws. A test fills form.draws and calls Show, which
 * sizes the image, marks the form as changed, rebuilds the mesh and draws it. ShownAt then reads
 * the drawing back by place.
 */
#include <set>

#include "tests/engine/ui/CanvasStudio.h"
#include "ui/images/MeshImage.h"
#include "ui/images/UIMeshPrimitiveData.h"
#include "ui/images/UIMeshProcessData.h"

using engine::Color32;
using engine::Vector2;
using engine::WidgetVertex;

namespace {

class UIMeshTest : public engine::CanvasStudio {
 protected:
  // A square of 8 x 8 around the origin, with corners of 2 x 2.
  static UIMeshStaticDraw NineParts(UIMeshImageType type) {
    UIMeshStaticDraw draw{.splitType = UIMeshSplitType::Sliced9};
    // Four rows of four vertices from the top down, so a vertex has the index row * 4 + column.
    for (const float y : {4, 2, -2, -4}) {
      for (const float x : {-4, -2, 2, 4}) draw.vertices.push_back({{x, y}});
    }
    for (int row = 0; row < 3; row++) {
      for (int column = 0; column < 3; column++) {
        // Two triangles for each part: the middle one starts at 5 and uses 5, 6, 10 and 5, 10, 9.
        // Nine parts make 54 indices.
        const int at = row * 4 + column;
        draw.parts.push_back({{at, at + 1, at + 5, at, at + 5, at + 4}});
      }
    }
    // A size of 14 less a border of 2 on both sides leaves a tile of 10.
    draw.spriteExs = {{.border = {2, 2, 2, 2}, .size = {14, 14}, .imageType = type}};
    return draw;
  }
  const std::vector<WidgetVertex>& Show(const Vector2& size) {
    image.Rectangle().SetSizeDelta(size);
    image.SetMesh(&form);
    form.Dirty();
    image.UpdateMesh();
    Draw();
    return image.Drawing().vertices;
  }
  // The texture coordinates, along an axis, of all that is seen at a place on it.
  std::set<float> ShownAt(int axis, float place) const {
    // Where two tiles meet, the set holds both the end of one and the start of the next, such as
    // {0, 1}. Rounding makes nearly equal values one.
    std::set<float> shown;
    for (const uint32_t index : image.Drawing().indices) {
      const WidgetVertex& vertex = image.Drawing().vertices[index];
      if (std::abs(vertex.position[axis] - place) < 0.001f) {
        shown.insert(std::round(vertex.uv0[axis] * 1000) / 1000);
      }
    }
    return shown;
  }
  using Shown = std::set<float>;

  UIMeshProcessData form;
  MeshImage& image = Add<MeshImage>({0, 0, 10, 10});
};

TEST_F(UIMeshTest, KeepsItsCorners) {
  form.draws = {NineParts(UIMeshImageType::Simple)};
  const auto& vertices = Show({28, 18});
  EXPECT_EQ(image.Drawing().bounds.Size(), engine::Vector3(28, 18, 0));
  // Vertex 5 is the inner corner at the upper left: 2 from the left and 18 - 2 = 16 from the
  // bottom. Vertex 10 lies opposite, at 28 - 2 = 26 and 2.
  EXPECT_EQ(Vector2(vertices[5].position), Vector2(2, 16));
  EXPECT_EQ(Vector2(vertices[10].position), Vector2(26, 2));
  EXPECT_EQ(ShownAt(0, 28), Shown{1});
  Show({4, 4});
  EXPECT_EQ(image.Drawing().bounds.Size(), engine::Vector3(8, 8, 0)); // not smaller than it was designed
}

TEST_F(UIMeshTest, RepeatsItsPicture) {
  form.draws = {NineParts(UIMeshImageType::Tiled)};
  Show({29, 8}); // tiles of 10 x 10: 2 to 27 are cut into three
  EXPECT_EQ(ShownAt(0, 10), (Shown{0, 1}));
  EXPECT_EQ(ShownAt(0, 20), (Shown{0, 1}));
  // Tiles count from the edge of the image, not from its border. The third one starts at 20, so 27
  // is at 0.7 of it.
  EXPECT_EQ(ShownAt(0, 27), Shown{0.7f});

  form.draws = {NineParts(UIMeshImageType::MirrorTiled)};
  Show({50, 30});
  // The picture is mirrored at the middle, 25, so that 10 shows the same as 40.
  for (const float place : {0.f, 2.f, 10.f, 20.f, 25.f}) EXPECT_EQ(ShownAt(0, place), ShownAt(0, 50 - place)) << place;
  EXPECT_EQ(ShownAt(0, 25), Shown{0.5f});
  EXPECT_EQ(ShownAt(1, 10), (Shown{0, 1}));

  form.draws = {NineParts(UIMeshImageType::MirrorTiledH)};
  Show({50, 30});
  // Height isn't mirrored here: the third tile ends at 30 with 1.
  EXPECT_EQ(ShownAt(1, 30), Shown{1});
  EXPECT_EQ(ShownAt(0, 40), (Shown{0, 1}));

  form.draws = {NineParts(UIMeshImageType::SnapTiled)};
  Show({21, 8});
  // The borders take 4 of 21, and the remaining 17 are widened to two tiles: 24. A width of 27
  // stays as it is.
  EXPECT_EQ(image.Drawing().bounds.Size().x, 24);
  Show({27, 8});
  EXPECT_EQ(image.Drawing().bounds.Size().x, 27);
}

TEST_F(UIMeshTest, TakesColoursAndDropsWhatTheyLeaveUnseen) {
  form.draws = {NineParts(UIMeshImageType::Simple), NineParts(UIMeshImageType::Simple)};
  auto& gradient = form.draws[1].gradientExs.emplace_back();
  gradient.x.colorKeys = {{{1, 0, 0}, 0}};
  // The gradient runs downwards. The upper row covers 2 of 8, exactly the quarter with no alpha,
  // so its three parts are dropped and 36 indices remain.
  gradient.y.alphaKeys = {{0, 0}, {0, 0.25f}, {1, 1}};
  const auto& vertices = Show({8, 8});
  EXPECT_EQ(image.Drawing().indices.size(), 54u + 36u); // without its upper row
  EXPECT_EQ(vertices.back().color, Color32(255, 0, 0));
  image.SetColor({0.5f, 1, 1});
  Draw();
  // The image's colour multiplies that of the vertices: half of 255 is cut to 127.
  EXPECT_EQ(vertices.back().color, Color32(127, 0, 0));

  // What is broken is left out.
  form.draws[0].parts[0].indexList = {0, 1, 99};
  // Tiled, but with no size given for a tile; the other eight parts still have to be drawn.
  form.draws[0].spriteExs[0] = {.imageType = UIMeshImageType::Tiled};
  Show({8, 8});
  EXPECT_EQ(image.Drawing().indices.size(), 48u + 36u);
}

TEST_F(UIMeshTest, ADrawerGoesFirst) {
  UIMeshPrimitiveData triangle;
  triangle.positions = {{0, 0}, {0, 5}, {5, 0}};
  // Two colours for three vertices: the third takes the last one, blue.
  triangle.colors = {{1, 0, 0}, {0, 0, 1}};
  triangle.indexList = {0, 1, 2};
  // With neither a mesh nor a drawer, nothing is drawn.
  Draw();
  EXPECT_TRUE(image.Drawing().vertices.empty());
  form.draws = {NineParts(UIMeshImageType::Simple)};
  // The form has a mesh of its own, but the drawer wins: 3 vertices come out, not 16.
  image.SetDrawer(&triangle);
  const auto& vertices = Show({8, 8});
  ASSERT_EQ(vertices.size(), 3u);
  EXPECT_EQ(vertices[2].color, Color32(0, 0, 255));
}

} // namespace
