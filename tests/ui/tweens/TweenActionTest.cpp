#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RawImage.h"
#include "ui/tweens/TweenAction.h"

using engine::Color;
using engine::PropertyId;
using engine::SceneObject;
using engine::Vector3;
using engine::Vector4;
using Type = TweenAction::ActionType;

namespace {

class TweenActionTest : public testing::Test {
 protected:
  TweenActionTest() {
    renderer.materials = {&shared};
    image.SetColor({1, 1, 1, 0.25f});
    shared.SetColor(color, {1, 1, 1, 0.25f});
    object.SetLocalPosition({1, 2, 3});
  }

  // Plays to that share of the way.
  void Play(Type type, const Float4& from, const Float4& to, float factor = 1, engine::Object* target = nullptr) {
    action = TweenAction(type, target);
    if (!target) action.SetupTargetObject(object);
    action.alphaProcessor = processor;
    action.Tween::Play(from, to, 1);
    action.Update(factor);
  }
  Vector4 Shown(std::string_view property) { return renderer.MaterialAt()->GetVector(PropertyId(property)); }

  const int color = PropertyId("_Color");
  engine::World world;
  engine::Material shared{"Unlit"};
  SceneObject& parent = SceneObject::Create("parent");
  engine::CanvasGroup& group = parent.Add<engine::CanvasGroup>();
  SceneObject& object = SceneObject::Create("object", &parent);
  engine::Image& image = object.Add<engine::Image>();
  engine::MeshRenderer& renderer = object.Add<engine::MeshRenderer>();
  engine::Ref<ITweenActionAlphaProcessor> processor;
  TweenAction action;
};

struct Half : engine::Tracked, ITweenActionAlphaProcessor {
  float ProcessAlpha(float alpha) override { return alpha / 2; }
};

} // namespace

TEST_F(TweenActionTest, WritesOnePropertyAndLeavesTheRest) {
  Play(Type::LocalScaleY, 1, 3, 0.5f);
  EXPECT_EQ(object.LocalScale(), Vector3(1, 2, 1));
  Play(Type::LocalPositionZ, 0, 8, 0.5f);
  EXPECT_EQ(object.LocalPosition().z, 4);
  Play(Type::LocalAngleZ, 0, 720, 0.75f); // all the way round
  EXPECT_EQ(object.LocalEulerAngles(), Vector3(0, 0, 540));
  Play(Type::LocalRotation, {}, {0, 0, 720}, 0.3f); // the shorter way: none
  EXPECT_NEAR(object.LocalEulerAngles().z, 0, 1e-3);

  Play(Type::UISize, {}, {40, 30});
  EXPECT_EQ(image.Rectangle().Size(), engine::Vector2(40, 30));
  Play(Type::UIAnchoredPositionX, 0, 100);
  EXPECT_EQ(image.Rectangle().AnchoredPosition().x, 100);

  Play(Type::UIGraphicColor, {1, 1, 1}, {0, 0, 2});
  EXPECT_EQ(image.GetColor(), Color(0, 0, 1, 0.25f));
  Play(Type::UIGraphicAlpha, 0, 1);
  EXPECT_EQ(image.GetColor(), Color(0, 0, 1, 1));
  Play(Type::UIImageFillAmount, 0, 1, 0.5f);
  EXPECT_EQ(image.FillAmount(), 0.5f);
  Play(Type::SceneObjectActive, 0, 1, 0.9f);
  EXPECT_FALSE(object.IsActiveSelf());
  Play(Type::SceneObjectActive, 0, 1);
  EXPECT_TRUE(object.IsActiveSelf());
}

TEST_F(TweenActionTest, WritesTheRenderersOwnMaterial) {
  Play(Type::RendererHDRColor, {1, 1, 1, 1}, {4, 4, 4, 1});
  EXPECT_EQ(Shown("_Color"), Vector4(4, 4, 4, 0.25f));
  Play(Type::RendererColor, {1, 1, 1, 1}, {4, 4, 4, 1});
  EXPECT_EQ(Shown("_Color"), Vector4(1, 1, 1, 0.25f));
  Play(Type::MaterialAlpha, 0, 1); // the same, found once
  EXPECT_EQ(Shown("_Color"), Vector4(1));
  Play(Type::RendererUVOffset, {}, {0.5f, 0.25f});
  EXPECT_EQ(Shown("_MainTex_ST"), Vector4(1, 1, 0.5f, 0.25f));
  Play(Type::RendererCHShiftR, {}, {1, 2});
  Play(Type::RendererCHShiftG, {}, {3, 4});
  Play(Type::RendererCHShiftB, {}, {5, 6});
  EXPECT_EQ(Shown("_MainTex_ShiftPrm1"), Vector4(1, 2, 3, 4));
  EXPECT_EQ(Shown("_MainTex_ShiftPrm2"), Vector4(5, 6, 0, 0));
  EXPECT_EQ(shared.GetColor(color), Color(1, 1, 1, 0.25f));
}

TEST_F(TweenActionTest, FindsACanvasGroupAboveAndAsksForTheAlpha) {
  Half half;
  processor = &half;
  Play(Type::UICanvasGroupAlpha, 0, 0.8f);
  EXPECT_FLOAT_EQ(group.Alpha(), 0.4f);
}

TEST_F(TweenActionTest, FindsItsTargetOnTheObjectThatATemplateNames) {
  Play(Type::UIGraphicAlpha, 0, 1, 0.5f, &object);
  EXPECT_EQ(image.GetColor().a, 0.5f);
  Play(Type::UIGraphicAlpha, 0, 1, 0.75f, &renderer); // another component of it
  EXPECT_EQ(image.GetColor().a, 0.75f);
  Play(Type::UIRawImageUVOffset, {}, {1, 1}, 1, &object); // it has none
  EXPECT_FALSE(action.isPlaying());
}

TEST_F(TweenActionTest, LeavesATargetAloneThatHasGone) {
  Play(Type::LocalScaleX, 1, 2, 0.5f);
  engine::DestroyNow(&object);
  action.Update(0.1f);
  EXPECT_FALSE(action.CheckTargetObject());
  EXPECT_FALSE(action.isPlaying());
  action.Play();
  EXPECT_FALSE(action.isPlaying());
}
