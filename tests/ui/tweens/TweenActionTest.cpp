/*
 * Plays TweenAction for many property types on one object and reads back what was written. The
 * helper Play builds a new action, lets it find its target, starts it and updates it once. The
 * object has an image and a renderer, and its parent a CanvasGroup, so one fixture serves all
 * types. Most checks also look at the parts that must stay as they were.
 */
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
using Action = TweenAction::ActionType;

namespace {

class TweenActionTest : public testing::Test {
 protected:
  TweenActionTest() {
    renderer.materials = {&shared};
    // An alpha unlike the default of 1 shows whether a write of the colour spares it.
    image.SetColor({1, 1, 1, 0.25f});
    shared.SetColor(color, {1, 1, 1, 0.25f});
    object.SetLocalPosition({1, 2, 3});
  }

  // Plays to that share of the way.
  void Play(Action type, const Float4& from, const Float4& to, float factor = 1, engine::Object* target = nullptr) {
    action = TweenAction(type, target);
    // With a target given, the action has to find the component by itself.
    if (!target) action.SetupTargetObject(object);
    action.alphaProcessor = processor;
    action.Tween::Play(from, to, 1);
    // The duration is 1, so the step is also the share of the way.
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
  Play(Action::LocalScaleY, 1, 3, 0.5f);
  EXPECT_EQ(object.LocalScale(), Vector3(1, 2, 1));
  Play(Action::LocalPositionZ, 0, 8, 0.5f);
  EXPECT_EQ(object.LocalPosition().z, 4);
  // Angles run as plain numbers, 0.75 * 720 = 540, while a rotation goes between two directions,
  // and 0 and 720 are the same one.
  Play(Action::LocalAngleZ, 0, 720, 0.75f); // all the way round
  EXPECT_EQ(object.LocalEulerAngles(), Vector3(0, 0, 540));
  Play(Action::LocalRotation, {}, {0, 0, 720}, 0.3f); // the shorter way: none
  EXPECT_NEAR(object.LocalEulerAngles().z, 0, 1e-3);

  Play(Action::UISize, {}, {40, 30});
  EXPECT_EQ(image.Rectangle().Size(), engine::Vector2(40, 30));
  Play(Action::UIAnchoredPositionX, 0, 100);
  EXPECT_EQ(image.Rectangle().AnchoredPosition().x, 100);

  Play(Action::UIGraphicColor, {1, 1, 1}, {0, 0, 2});
  // The blue of 2 is held to 1, and the alpha stays at 0.25.
  EXPECT_EQ(image.GetColor(), Color(0, 0, 1, 0.25f));
  Play(Action::UIGraphicAlpha, 0, 1);
  EXPECT_EQ(image.GetColor(), Color(0, 0, 1, 1));
  Play(Action::UIImageFillAmount, 0, 1, 0.5f);
  EXPECT_EQ(image.FillAmount(), 0.5f);
  // A share of 0.9 still counts as off; the full 1 switches the object on.
  Play(Action::SceneObjectActive, 0, 1, 0.9f);
  EXPECT_FALSE(object.IsActiveSelf());
  Play(Action::SceneObjectActive, 0, 1);
  EXPECT_TRUE(object.IsActiveSelf());
}

TEST_F(TweenActionTest, WritesTheRenderersOwnMaterial) {
  Play(Action::RendererHDRColor, {1, 1, 1, 1}, {4, 4, 4, 1});
  // The HDR type keeps values above 1, the plain one below cuts them to 1. Both leave the alpha.
  EXPECT_EQ(Shown("_Color"), Vector4(4, 4, 4, 0.25f));
  Play(Action::RendererColor, {1, 1, 1, 1}, {4, 4, 4, 1});
  EXPECT_EQ(Shown("_Color"), Vector4(1, 1, 1, 0.25f));
  Play(Action::MaterialAlpha, 0, 1); // the same, found once
  EXPECT_EQ(Shown("_Color"), Vector4(1));
  Play(Action::RendererUVOffset, {}, {0.5f, 0.25f});
  // The first two numbers are the scale and the last two the offset, so the scale of 1 must
  // remain.
  EXPECT_EQ(Shown("_MainTex_ST"), Vector4(1, 1, 0.5f, 0.25f));
  Play(Action::RendererCHShiftR, {}, {1, 2});
  Play(Action::RendererCHShiftG, {}, {3, 4});
  Play(Action::RendererCHShiftB, {}, {5, 6});
  // Red and green share one vector and blue has the next, so the shift of one channel must not
  // wipe out that of the other.
  EXPECT_EQ(Shown("_MainTex_ShiftPrm1"), Vector4(1, 2, 3, 4));
  EXPECT_EQ(Shown("_MainTex_ShiftPrm2"), Vector4(5, 6, 0, 0));
  // The renderer writes to a material of its own, and the shared one keeps its colour.
  EXPECT_EQ(shared.GetColor(color), Color(1, 1, 1, 0.25f));
}

TEST_F(TweenActionTest, FindsACanvasGroupAboveAndAsksForTheAlpha) {
  Half half;
  processor = &half;
  // The group is on the parent, and the processor halves 0.8 to 0.4 before it is written.
  Play(Action::UICanvasGroupAlpha, 0, 0.8f);
  EXPECT_FLOAT_EQ(group.Alpha(), 0.4f);
}

TEST_F(TweenActionTest, FindsItsTargetOnTheObjectThatATemplateNames) {
  Play(Action::UIGraphicAlpha, 0, 1, 0.5f, &object);
  EXPECT_EQ(image.GetColor().a, 0.5f);
  // A component as the target leads to its object and from there to the image.
  Play(Action::UIGraphicAlpha, 0, 1, 0.75f, &renderer); // another component of it
  EXPECT_EQ(image.GetColor().a, 0.75f);
  // Without a fitting component the action does not start.
  Play(Action::UIRawImageUVOffset, {}, {1, 1}, 1, &object); // it has none
  EXPECT_FALSE(action.isPlaying());
}

TEST_F(TweenActionTest, LeavesATargetAloneThatHasGone) {
  Play(Action::LocalScaleX, 1, 2, 0.5f);
  engine::DestroyNow(&object);
  // The update notices that the object is gone and stops instead of writing, and a later Play does
  // not start again.
  action.Update(0.1f);
  EXPECT_FALSE(action.CheckTargetObject());
  EXPECT_FALSE(action.isPlaying());
  action.Play();
  EXPECT_FALSE(action.isPlaying());
}
