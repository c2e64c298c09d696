/*
 * Draws small scenes and reads single pixels to check the order of drawing, the state of each
 * draw, the values a shader gets and what is left out. Drawables add items to a DrawList, which
 * are sorted and then drawn, each with the state of its own material. A shader value is taken from
 * the renderer, else from the material, else from the globals. The view is 4 units on 40 pixels,
 * so the origin is at pixel 20 and one unit is 10 pixels.
 */
#include "Studio.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/Light.h"
#include "engine/draw/Shader.h"

namespace engine {
namespace {

TEST_F(Studio, DrawsInOrder) {
  // In the pairs before the last, some lesser rule speaks for the opposite order, so only the rule
  // under test can give green. With the sorting layers, for example, red has the higher order, 9
  // against 0, and lies nearer, yet it is drawn first because layer -1 is below 0.
  struct Thing {
    Color color;
    int queue, layer, order;
    float distance;
  };
  // The later one of each pair is seen.
  struct Case {
    const char* what;
    Thing first, last;
  } cases[] = {
      {"opaque before transparent", {{1, 0, 0}, 2000, 0, 9, 0}, {{0, 1, 0}, 3000, 0, 0, 5}},
      {"sorting layer", {{1, 0, 0}, 3000, -1, 9, 0}, {{0, 1, 0}, 3000, 0, 0, 5}},
      {"sorting order", {{1, 0, 0}, 3100, 0, -1, 0}, {{0, 1, 0}, 3000, 0, 0, 5}},
      {"queue", {{1, 0, 0}, 3000, 0, 1, 0}, {{0, 1, 0}, 3001, 0, 1, 5}},
      {"distance", {{1, 0, 0}, 3000, 0, 1, 5}, {{0, 1, 0}, 3000, 0, 1, 0}},
      {"order of coming", {{1, 0, 0}, 3000, 0, 1, 0}, {{0, 1, 0}, 3000, 0, 1, 0}},
  };
  auto placed = [&](const Thing& thing, Material& material) {
    // Without a depth test the one drawn last covers the other at any distance, so the pixel tells
    // the order.
    material.state = RenderState{.depthTest = DepthTest::Always, .writesDepth = false};
    material.SetQueue(thing.queue);
    MeshRenderer& renderer = Place(Mesh::Square(), &material, {0, 0, thing.distance});
    renderer.sortingLayer = thing.layer;
    renderer.sortingOrder = thing.order;
    return &renderer.Object();
  };
  for (const Case& test : cases) {
    auto first = Colored(test.first.color), last = Colored(test.last.color);
    // Otherwise the last one is created first, so that the order of creation can't give green by
    // chance. This case is about just that order.
    bool isOrderOfComing = test.what == std::string("order of coming");
    SceneObject* b = isOrderOfComing ? nullptr : placed(test.last, *last);
    SceneObject* a = placed(test.first, *first);
    if (!b) b = placed(test.last, *last);
    EXPECT_EQ(Center(), Green) << test.what;
    DestroyNow(a);
    DestroyNow(b);
  }
}

// Each draw has its own state, whatever was drawn before it.
TEST_F(Studio, NoStateLeaks) {
  auto odd = Colored({0, 0, 1, 0.5f}), plain = Colored({1, 0, 0, 0.5f});
  odd->state = RenderState{.blend = {BlendFactor::One, BlendFactor::One, BlendFactor::One, BlendFactor::One},
                           .depthTest = DepthTest::Always,
                           .writesDepth = false,
                           .writesColor = false,
                           .cull = Cull::Front};
  // The odd cube is drawn before the others, so whatever state it left behind would show in them:
  // its blending would mix the red, and its masks would keep it from being written.
  odd->SetQueue(1000);
  MeshRenderer& left = Place(Mesh::Cube(), odd.get(), {-1, 0, 0}, 1);
  Place(Mesh::Cube(), plain.get(), {0, 0, 1}, 2);
  auto behind = Colored({0, 1, 0});
  behind->SetQueue(2100);
  Place(Mesh::Square(), behind.get(), {0, 0, 5}, 4);
  for (int frame = 0; frame < 2; frame++) {
    EXPECT_EQ(Center(), Red);          // unblended and in front, though drawn first
    EXPECT_EQ(Pixel(2, 2), Green);     // the background was cleared though nothing may write at the end
    // OpenGL's clearing obeys the write masks, so masks left by the last draw of one frame would
    // spoil the clearing of the next.
    left.materials[0]->SetQueue(4000); // the odd one now comes last
  }
}

TEST_F(Studio, FrontsAreSeenBacksAreNot) {
  auto red = Colored({1, 0, 0});
  SceneObject& square = Place(Mesh::Square(), red.get()).Object();
  EXPECT_EQ(Center(), Red);
  square.SetLocalEulerAngles({0, 180, 0});
  EXPECT_EQ(Center(), Black);
  square.SetLocalEulerAngles({0, 0, 0});
  // One negative scale reverses the winding of the corners, so the side to cull has to change with
  // it.
  square.SetLocalScale({-2, 2, 2}); // mirrored, but still turned to us
  EXPECT_EQ(Center(), Red);
  Matrix4 mirror(1);
  mirror[0][0] = -1;
  // The square keeps its negative scale, so the winding is now reversed twice. Culling that
  // followed only one of the two would hide it.
  camera.ownProjection = camera.Projection() * mirror;
  EXPECT_EQ(Center(), Red);
}

TEST_F(Studio, NearerValuesComeFirst) {
  static const int tint = PropertyId("TestTint");
  Shader& shader = Shader::Add("Tinted", R"(
#vertex
void main() { gl_Position = ToClip(WorldPosition()); }
#fragment
uniform vec4 TestTint;
void main() { result = TestTint; })");
  Material material(&shader), other(&shader);
  MeshRenderer& renderer = Place(Mesh::Square(), &material);
  Place(Mesh::Square(), &other, {-1.5f, 0, -1}, 1); // shares the program
  EXPECT_EQ(Center(), Black);
  GlobalProperties().SetColor(tint, {1, 0, 0});
  EXPECT_EQ(Center(), Red);
  material.SetColor(tint, {0, 1, 0});
  EXPECT_EQ(Center(), Green);
  renderer.properties.SetColor(tint, {0, 0, 1});
  EXPECT_EQ(Center(), Blue);
  // The other square covers pixels 0 to 9 and has no value of its own. It must fall back to the
  // global red, not show the blue that was set in the program they share.
  EXPECT_EQ(Pixel(5, 20), Red);
  renderer.properties.Clear();
  EXPECT_EQ(Center(), Green);
  // Global values outlast the test, so the colour is taken back.
  GlobalProperties().SetColor(tint, {});
}

TEST_F(Studio, OwnMaterialIsMadeOnceAndLeavesTheSharedOne) {
  auto red = Colored({1, 0, 0});
  MeshRenderer& renderer = Place(Mesh::Square(), red.get());
  Material* own = renderer.OwnMaterial();
  EXPECT_NE(own, red.get());
  EXPECT_EQ(own, renderer.OwnMaterial());
  own->SetColor(colorId, {0, 1, 0});
  EXPECT_EQ(Center(), Green);
  EXPECT_EQ(red->GetColor(colorId), Color(1, 0, 0));
  // The clone lies nearer and covers the original. It is red because it starts from the shared
  // material, not from the one made for the original.
  SceneObject::Clone(renderer.Object()).SetLocalPosition({0, 0, -1});
  EXPECT_EQ(Center(), Red);
}

// What a material names may be gone; that is seen, and nothing else happens.
TEST_F(Studio, LostPartsAreStoodInFor) {
  auto texture = std::make_unique<Texture>(Picture{1, 1, {Blue}});
  auto material = std::make_unique<Material>("Unlit");
  material->SetTexture(mainTextureId, texture.get());
  Place(Mesh::Square(), material.get());
  EXPECT_EQ(Center(), Blue);
  texture.reset();
  EXPECT_EQ(Center(), Color32(255, 255, 255));
  material.reset();
  EXPECT_EQ(Center(), Violet);
  Material unknown("No/Such Shader");
  EXPECT_TRUE(log.Has("No/Such Shader"));
  log.entries.clear();
}

TEST_F(Studio, OnlyWhatIsSeenIsDrawn) {
  auto red = Colored({1, 0, 0});
  // The view reaches from -2 to 2. The cube at -2.4 still reaches in to -1.9, but the one at 2.6
  // begins at 2.1, so two cubes of 12 triangles each are drawn.
  for (float x : {-20.0f, -2.4f, 0.0f, 2.6f, 20.0f}) Place(Mesh::Cube(), red.get(), {x, 0, 0}, 1);
  MeshRenderer& behind = Place(Mesh::Cube(), red.get(), {0, 0, -20}, 1);
  MeshRenderer& hidden = Place(Mesh::Cube(), red.get());
  hidden.SetEnabled(false);
  // Present closes the count, so lastFrame later holds just the frame between the two calls.
  GraphicsContext::Current().Present();
  world.Frame();
  GraphicsContext::Current().Present();
  EXPECT_EQ(DrawStatistics::lastFrame.drawCalls, 2u);
  EXPECT_EQ(DrawStatistics::lastFrame.triangles, 24u);
  EXPECT_EQ(DrawStatistics::lastFrame.uploads, 0u);
  EXPECT_FALSE(behind.IsVisible());
}

TEST_F(Studio, LightFallsFromItsDirection) {
  auto white = Colored({1, 1, 1}, "Lit");
  Place(Mesh::Square(), white.get());
  Color32 dark = Center();
  auto& light = SceneObject::Create("light").Add<Light>();
  light.color = {0, 1, 0};
  // The light adds only green; red and blue stay as they were in the dark.
  EXPECT_EQ(Center(), Color32(dark.r, 255, dark.b));
  light.Object().SetLocalEulerAngles({0, 180, 0});
  EXPECT_EQ(Center(), dark);
}

// As a canvas does it: one mesh that changes, drawn in parts with the same material.
class Batches : public Component, public Drawable {
 public:
  struct Vertex {
    Vector3 position;
    Color32 color;
    // The three floats of the position take 12 bytes, so the color begins at 12. These offsets
    // must follow the struct when it changes.
    static constexpr VertexField fields[] = {{VertexPart::Position, VertexFormat::Float3, 0},
                                             {VertexPart::Color, VertexFormat::Color32, 12}};
    static constexpr std::span<const VertexField> Fields = fields;
  };

  void OnObjectEnabled() override { StartDrawing(); }
  void OnObjectDisabled() override { StopDrawing(); }
  void Fill(const Color32& color) {
    std::vector<Vertex> vertices;
    for (Vector2 corner : {Vector2(-2, -2), Vector2(-2, 2), Vector2(2, 2), Vector2(2, -2)}) {
      vertices.push_back({Vector3(corner, 0), color});
    }
    mesh.SetVertices(vertices);
    mesh.SetIndices(std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
  }
  void AddTo(DrawList& list) override {
    DrawItem item;
    item.mesh = &mesh;
    item.part = mesh.submeshes[0];
    item.material = material;
    // This is a corner and a size: columns 10 to 19 are kept, though the mesh fills the whole
    // view.
    item.scissor = {10, 0, 10, 40};
    list.Add(item);
  }

  Mesh mesh{MeshUse::Changes};
  Material* material = nullptr;

  COMPONENT(Batches, Component)
};

TEST_F(Studio, ChangingMeshIsCutOffAtItsScissor) {
  Material material("Unlit");
  auto& batches = SceneObject::Create("canvas").Add<Batches>();
  batches.material = &material;
  for (Color32 color : {Red, Green}) {
    batches.Fill(color);
    world.Frame();
    EXPECT_EQ(Pixel(9, 20), Black);
    EXPECT_EQ(Pixel(10, 20), color);
    EXPECT_EQ(Pixel(19, 39), color);
    EXPECT_EQ(Pixel(20, 20), Black);
  }
}

} // namespace
} // namespace engine
