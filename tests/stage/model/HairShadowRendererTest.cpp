/*
 * Reads single pixels of the map that the renderer of hair shadows draws, to see where it finds
 * hair. MakeModel builds a model of just a face and hair, and HairAt draws a frame before it
 * reads, so each change is seen at once. The second test checks only the size of the map.
 */
#include <gtest/gtest.h>

#include "engine/draw/SkinnedMeshRenderer.h"
#include "stage/model/CharaModel.h"
#include "stage/model/HairShadowRenderer.h"
#include "tests/engine/draw/Studio.h"

namespace {

using RendererType = CharaModel::RendererType;

struct HairShadowRendererTest : engine::Studio {
  // Layer 0 alone, so that hair of layer 3 is left out until a test adds it.
  HairShadowRendererTest() { camera.layers = 1; }

  // A face with hair before its upper half.
  CharaModel& MakeModel() {
    engine::SceneObject& object = engine::SceneObject::Create("model");
    // Off while it is built, so that the model starts only when its renderers are in place. The
    // other parts stay null.
    object.SetActive(false);
    auto& model = object.Add<CharaModel>();
    model.renderers.resize(size_t(RendererType::sizeOf));
    model.renderers[size_t(RendererType::Face)] = &AddPart(object, {0, 0, 0}, 2);
    model.renderers[size_t(RendererType::Hair)] = &AddPart(object, {0, 1, -1}, 2);
    object.SetActive(true);
    return model;
  }
  engine::SkinnedMeshRenderer& AddPart(engine::SceneObject& model, const engine::Vector3& place, float size) {
    engine::SceneObject& object = engine::SceneObject::Create("part", &model);
    object.SetLocalPosition(place);
    object.SetLocalScale({size, size, size});
    auto& part = object.Add<engine::SkinnedMeshRenderer>();
    part.mesh = &engine::Mesh::Square();
    part.materials = {white.get()};
    return part;
  }
  // 0 where there is no hair.
  int HairAt(int x, int y) {
    world.Frame();
    return engine::RenderTarget{shadows.shadowMap()}.Read().At(x, y).r;
  }

  std::unique_ptr<engine::Material> white = Colored(engine::Color::White);
  HairShadowRenderer& shadows = engine::SceneObject::Create("shadows").Add<HairShadowRenderer>();
};

TEST_F(HairShadowRendererTest, MapsTheHairThatIsSeen) {
  EXPECT_EQ(shadows.shadowMap()->Size(), engine::Vector2(20, 20));
  CharaModel& model = MakeModel();
  // The map is 20 high, and y counts upwards: 13 is in the upper half, where the hair is, and 7 in
  // the lower one.
  EXPECT_GT(HairAt(10, 13), 0);
  EXPECT_EQ(HairAt(10, 7), 0); // the face alone

  engine::Renderer& hair = *model.GetRenderer(RendererType::Hair);
  // The face hides what lies behind it without appearing in the map itself. The hair reaches
  // higher than the face, so it is still found at 17.
  hair.Object().SetLocalPosition({0, 1, 1}); // behind the face, above which it can still be seen
  EXPECT_EQ(HairAt(10, 13), 0);
  EXPECT_GT(HairAt(10, 17), 0);
  model.hairShadowCullLayer = 3;
  EXPECT_EQ(HairAt(10, 17), 0);
  // Bit 3 is the layer that the model names, and now the camera draws it too.
  camera.layers |= 1 << 3;
  EXPECT_GT(HairAt(10, 17), 0);
  hair.SetEnabled(false);
  EXPECT_EQ(HairAt(10, 17), 0);
}

TEST_F(HairShadowRendererTest, FollowsTheSizeOfThePicture) {
  screen.Resize(100, 60);
  shadows.Rebuild();
  // The map is half as wide and high as the screen.
  EXPECT_EQ(shadows.shadowMap()->Size(), engine::Vector2(50, 30));
  // A size of its own replaces that of the screen, and is halved as well: 80 by 40 gives 40 by 20.
  shadows.renderTexWidth = 80;
  shadows.renderTexHeight = 40;
  shadows.Rebuild();
  EXPECT_EQ(shadows.shadowMap()->Size(), engine::Vector2(40, 20));
  shadows.SetEnabled(false);
  // Switched off, it must give up its map instead of making a new one.
  shadows.Rebuild();
  EXPECT_FALSE(shadows.shadowMap());
}

} // namespace
