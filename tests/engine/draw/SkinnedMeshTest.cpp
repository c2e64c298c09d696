/*
 * Tests meshes bent by bones and shapes, and the drawing of one mesh in several places.
 * SkinnedSquare builds a square with a bone at either side; its tests move bones, weights or the
 * camera and look which pixels the square covers. The last test fills a draw item by hand, without
 * any renderer.
 */
#include "Studio.h"
#include "engine/draw/DrawStatistics.h"
#include "engine/draw/SkinnedMeshRenderer.h"

namespace engine {
namespace {

// A square whose left and right edges follow a bone each.
class SkinnedSquare : public Studio {
 protected:
  SkinnedSquare() {
    std::vector<SkinnedVertex> vertices;
    for (const MeshVertex& corner : Mesh::Square().Vertices<MeshVertex>()) {
      SkinnedVertex vertex;
      static_cast<MeshVertex&>(vertex) = corner;
      vertex.boneWeights = {1, 0, 0, 0};
      // The comparison gives the index: 0 for the left bone, 1 for the right one.
      vertex.boneIndices[0] = corner.position.x > 0;
      vertices.push_back(vertex);
    }
    mesh.SetVertices(vertices);
    mesh.SetIndices(Mesh::Square().Indices());
    // Each pose undoes the place where its bone rests: the left bone at -0.5 gets +0.5. So the
    // square keeps its form until a bone moves.
    mesh.bindPoses = {glm::translate(Matrix4(1), {0.5f, 0, 0}), glm::translate(Matrix4(1), {-0.5f, 0, 0})};
    left.SetLocalPosition({-0.5f, 0, 0});
    right.SetLocalPosition({0.5f, 0, 0});
    renderer.mesh = &mesh;
    renderer.materials = {red.get()};
    renderer.bones = {&left, &right};
  }

  std::unique_ptr<Material> red = Colored({1, 0, 0});
  Mesh mesh;
  SceneObject& left = SceneObject::Create("left");
  SceneObject& right = SceneObject::Create("right");
  SkinnedMeshRenderer& renderer = SceneObject::Create("body").Add<SkinnedMeshRenderer>();
};

TEST_F(SkinnedSquare, FollowsItsBones) {
  EXPECT_EQ(Center(), Red);
  EXPECT_EQ(Pixel(30, 20), Black);
  right.SetLocalPosition({1.5f, 0, 0});
  // The right edge now stands at x 1.5 and reaches 1.5 up and down, while the left one still ends
  // at 0.5. So pixel 31 is covered at the right and pixel 27 is free at the left.
  right.SetLocalScale({1, 3, 1});
  world.Frame();
  EXPECT_EQ(Pixel(34, 20), Red);
  EXPECT_EQ(Pixel(34, 31), Red);
  EXPECT_EQ(Pixel(16, 27), Black);

  // Far from its object, it is still seen where its bones are.
  renderer.Object().SetLocalPosition({100, 0, 0});
  EXPECT_EQ(Center(), Red);
  left.SetLocalPosition({-9, 0, 0});
  right.SetLocalPosition({-8, 0, 0});
  EXPECT_EQ(Center(), Black);
  EXPECT_EQ(renderer.WorldBounds().Contains({-9, 0, 0}), true);
}

TEST_F(SkinnedSquare, StandsRightInCommandsThoughNoCameraSeesIt) {
  renderer.Object().SetLayer(3);
  camera.layers = 1;
  right.SetLocalPosition({1.5f, 0, 0});
  CommandList commands("map");
  // At rest the square ends at pixel 25. Pixel 30 is red only if the bone's move counts, though
  // the camera's layers leave the renderer out.
  commands.DrawRenderer(renderer, *red);
  camera.AddCommands(CameraPoint::BeforeOpaque, commands);
  world.Frame();
  EXPECT_EQ(Pixel(30, 20), Red);
}

TEST_F(SkinnedSquare, HasASimplerMeshForWhoeverIsFarAway) {
  Mesh simpler;
  std::vector<SkinnedVertex> vertices(mesh.Vertices<SkinnedVertex>().begin(), mesh.Vertices<SkinnedVertex>().end());
  for (SkinnedVertex& corner : vertices) corner.position *= 0.1f; // so that one sees which it is
  simpler.SetVertices(vertices);
  simpler.SetIndices(mesh.Indices());
  renderer.meshFromAfar = &simpler;
  // The centre of the picture now lies inside the full square, which reaches to 0.5, but outside
  // the simpler one, which ends at 0.05. Black therefore means the simpler mesh, red the full one.
  camera.Object().SetLocalPosition({0.25f, 0.25f, -10});
  EXPECT_EQ(Center(), Black);
  // The height is 38 times afar on 40 pixels, so a pixel covers 0.95 of afar, just near enough for
  // the full mesh. Before, a pixel covered 0.1 units.
  camera.orthographicSize = SkinnedMeshRenderer::afar * 19; // 40 pixels show a little less than 40 times that
  EXPECT_EQ(Center(), Red);
  renderer.meshFromAfar = nullptr;
  camera.orthographicSize = 2;
  EXPECT_EQ(Center(), Red);
}

TEST_F(SkinnedSquare, TakesTheShapesOfItsWeights) {
  mesh.blendShapes = {{"high", {{1, {0, 2, 0}, {}}, {2, {0, 2, 0}, {}}}}, {"low", {{0, {0, -1, 0}, {}}, {99, {}, {}}}}};
  // Weights are percentages: half of the offset 2 lifts the upper edge from 0.5 to 1.5, which is
  // pixel 35.
  renderer.SetBlendShapeWeight(0, 50);
  world.Frame();
  EXPECT_EQ(Pixel(20, 33), Red);
  EXPECT_EQ(Pixel(20, 36), Black);
  // Closes the count of the frames with the changed weight, so that the next Present() counts just
  // the frame in which nothing moved.
  GraphicsContext::Current().Present();
  world.Frame();
  GraphicsContext::Current().Present();
  EXPECT_EQ(DrawStatistics::lastFrame.uploads, 0u); // nothing moved
  renderer.SetBlendShapeWeight(0, 0);
  world.Frame();
  EXPECT_EQ(Pixel(20, 33), Black);
  // An index beyond the shapes answers 0.
  EXPECT_EQ(renderer.BlendShapeWeight(7), 0);
}

TEST_F(Studio, InstancesStandInTheirPlaces) {
  auto red = Colored({1, 0, 0});
  TransformBuffer places;
  places.Set(std::vector{glm::translate(Matrix4(1), {-1, 0, 0}), glm::translate(Matrix4(1), {1, 1, 0})});
  // Draws the empty world first, for a black ground and because Draw() below is given no camera.
  world.Frame();
  DrawItem item;
  item.mesh = &Mesh::Square();
  item.part = item.mesh->submeshes[0];
  item.material = red.get();
  item.transforms = &places;
  item.instances = 2;
  RenderTarget().Bind();
  Draw(item);
  // The squares are one unit wide: they cover pixels 5 to 15 and 25 to 35 and leave the middle
  // free.
  EXPECT_EQ(Pixel(10, 20), Red);
  EXPECT_EQ(Pixel(30, 30), Red);
  EXPECT_EQ(Pixel(20, 20), Black);
}

} // namespace
} // namespace engine
