/*
 * Puts tween components on objects, lets time pass and checks what they write and when they are
 * enabled. Pass moves the clock before the frame, so the components see the new time in that
 * frame. The last test borrows plain tweens from TweenPool, which needs its component in the world
 * to be updated.
 */
#include "core/objects/ObjectPool.h"
#include "engine/device/ManualClock.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Image.h"
#include "ui/tweens/TweenComponents.h"
#include "ui/tweens/TweenPool.h"
#include "ui/tweens/TweenRendererGeneral.h"

using engine::PropertyId;
using engine::SceneObject;
using engine::Vector4;

namespace {

class TweenComponentsTest : public testing::Test {
 protected:
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }
  engine::MeshRenderer& AddRenderer(engine::Material& material) {
    auto& renderer = object.Add<engine::MeshRenderer>();
    renderer.materials = {&material};
    return renderer;
  }

  engine::ManualClock clock;
  engine::World world;
  SceneObject& object = SceneObject::Create("object");
};

} // namespace

TEST_F(TweenComponentsTest, PlaysWheneverItsObjectIsEnabled) {
  auto& image = object.Add<engine::Image>();
  auto& fade = object.Add<TweenUIGraphicAlpha>();
  fade.tween.delay = 0.2f;
  fade.tween.duration = 0.2f;
  image.SetColor({1, 1, 1, 0.5f});
  // The second round shows that enabling plays again from the start.
  for (int i = 0; i < 2; i++) {
    Pass(0.1);
    // Still within the delay of 0.2 s, yet the start value of 1 has already replaced the 0.5.
    EXPECT_EQ(image.GetColor().a, 1);
    Pass(0.3);
    // 0.4 s have passed, the delay and the duration together.
    EXPECT_EQ(image.GetColor().a, 0);
    object.SetActive(false);
    object.SetActive(true);
  }
}

TEST_F(TweenComponentsTest, IsEnabledOnlyWhileItPlaysWhenAsked) {
  auto& grow = object.Add<TweenLocalScale>();
  // With this off, the component disables itself at its end and leaves the value it reached.
  grow.resetOnDisable = false;
  grow.tween.duration = 0.2f;
  Pass(0.2);
  EXPECT_EQ(object.LocalScale().x, 2);
  EXPECT_FALSE(grow.IsEnabled());
  grow.tween.to = engine::Vector3(5, 1, 1);
  // Play must enable the component again, or no frame would move it on.
  grow.Play();
  Pass(0.2);
  EXPECT_EQ(object.LocalScale().x, 5);
  EXPECT_FALSE(grow.IsEnabled());
}

TEST_F(TweenComponentsTest, WritesAnyPropertyOfTheMaterial) {
  engine::Material material("Unlit");
  auto& renderer = AddRenderer(material);
  for (const auto type : {TweenRendererPropertyType::Vector, TweenRendererPropertyType::Color}) {
    // The settings are made on a template, so the clone has them when it is first enabled.
    auto general = SceneObject::CreateTemplate("general");
    auto& made = general->Add<TweenRendererGeneral>();
    made.propertyType = type;
    made.propertyName = type == TweenRendererPropertyType::Vector ? "_Shift" : "_Color";
    // Both ends are equal, so the time of the check does not matter. The 3 passes as a vector but
    // is held to 1 as a colour.
    made.tween.from = made.tween.to = engine::Vector4(3, 0.5f, 0, 1);
    made.tween.targetObject = &object;
    SceneObject::Clone(*general);
  }
  Pass(0.1);
  EXPECT_EQ(renderer.MaterialAt()->GetVector(PropertyId("_Shift")), Vector4(3, 0.5f, 0, 1));
  EXPECT_EQ(renderer.MaterialAt()->GetVector(PropertyId("_Color")), Vector4(1, 0.5f, 0, 1));
}

TEST_F(TweenComponentsTest, PrefersTheAlphaOfItsOwnWhereAMaterialHasOne) {
  const int alpha = PropertyId("_Alpha"), color = PropertyId("_Color");
  engine::Material material("Unlit");
  auto& renderer = AddRenderer(material);
  auto& fade = object.Add<TweenRendererAlphaZun>();
  fade.tween.from = 0.5f;
  // Play writes the start value at once, so no frame is needed before the check.
  fade.Play();
  EXPECT_EQ(renderer.MaterialAt()->GetVector(color), Vector4(1, 1, 1, 0.5f));
  // From here on the material has an _Alpha. The next Play writes that one, and the colour keeps
  // its 0.5.
  renderer.MaterialAt()->SetFloat(alpha, 1);
  fade.tween.from = 0.25f;
  fade.Play();
  EXPECT_EQ(renderer.MaterialAt()->GetFloat(alpha), 0.25f);
  EXPECT_EQ(renderer.MaterialAt()->GetVector(color).w, 0.5f);
}

TEST_F(TweenComponentsTest, ThePoolLendsTweensThatAreAsNew) {
  object.Add<TweenPool>();
  int ends = 0;
  // The true hands the tween back by itself when it ends.
  Tween* first = TweenPool::Get(Tween::ValueType::Float, true);
  // At double speed the 0.2 s are over after 0.1 s.
  first->speed = 2;
  first->Play(0, 1, 0.2f, 0, nullptr,
              {&object, [&] {
                 ends++;
                 // The first tween is not back yet, so this must take another one and must not
                 // upset the pool's round.
                 TweenPool::Get(Tween::ValueType::Float, true)->Play(0, 1, 0.1f); // while the pool is at work
               }});
  Pass(0.1);
  EXPECT_EQ(ends, 1);

  Tween* second = TweenPool::Get(Tween::ValueType::Vector3);
  // The first one has come back and is lent again, with its speed and its end callback cleared:
  // ends stays at 1 below.
  EXPECT_EQ(second, first);
  second->Play({}, {}, 0.1f);
  EXPECT_EQ(second->speed, 1);
  Pass(0.1);
  EXPECT_EQ(ends, 1);
  EXPECT_FALSE(second->isPlaying()); // but still ours
  TweenPool::Release(second);
  // A second release must do nothing, or the count of those in use would be wrong.
  TweenPool::Release(second);
  Pass(0.1);
  EXPECT_EQ(ObjectPool<Tween>::GetInfo().useCount, 0);
  // The pools are shared by the whole program, so they are emptied for the tests that follow.
  ObjectPoolBase::DeleteAllPools();
}
