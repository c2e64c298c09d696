/*
 * Runs SimpleTween on a clock set by hand and records what it reports. The fixture is the listener
 * for both ends and progress, and Pass moves the clock before it calls OnUpdate, so a tween sees
 * the new time.
 */
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/ui/graphics/Image.h"
#include "ui/tweens/SimpleTween.h"

using engine::SceneObject;
using Type = SimpleTween::Type;

namespace {

class SimpleTweenTest : public testing::Test,
                        public engine::Tracked,
                        public SimpleTween::IComplete,
                        public SimpleTween::IFloatProcess {
 protected:
  // The clock and the world are members, so they exist before Create, and Delete runs before they
  // go.
  SimpleTweenTest() { SimpleTween::Create(); }
  ~SimpleTweenTest() override { SimpleTween::Delete(); }

  void OnSimpleTweenComplete(Type type, engine::Object*, int data) override {
    completed.push_back(data);
    // Starts a tween of the same type on the same object from inside the end of the old one. It
    // must survive the clearing away of the old one.
    if (data == 7) SimpleTween::Play(type, &object, 1, 2, 1, this, 8); // takes the place of the one that ends
  }
  void OnSimpleTweenFloatProcess(Type, engine::Object*, int, float value, bool isEnd) override {
    // The end is marked by the sign, so -1 stands for a last value of 1.
    values.push_back(isEnd ? -value : value);
  }
  void Pass(double seconds) {
    engine::RunningGuard frame;
    clock.Step(seconds);
    SimpleTween::instance()->OnUpdate();
  }

  engine::ManualClock clock;
  engine::World world;
  SceneObject& object = SceneObject::Create("object");
  engine::Image& image = object.Add<engine::Image>();
  std::vector<int> completed;
  std::vector<float> values;
};

} // namespace

TEST_F(SimpleTweenTest, TakesThePropertyFromTheKindOfItsTarget) {
  // An image is faded, a rectangle scaled and a scene object switched. Reaching 0 also disables
  // the image, but not before the end.
  SimpleTween::Play(&image, 0, 0.2f, this, 1);
  SimpleTween::Play(&image.Rectangle(), 3, 0.2f, this, 2);
  Pass(0.1);
  EXPECT_FLOAT_EQ(image.GetColor().a, 0.5f);
  EXPECT_TRUE(image.IsEnabled());
  Pass(0.1);
  EXPECT_FALSE(image.IsEnabled());
  EXPECT_EQ(object.LocalScale(), engine::Vector3(3));
  SimpleTween::Play(&object, 0, 0.1f, this, 3);
  // The object stays active until the time is up.
  EXPECT_TRUE(object.IsActiveSelf());
  Pass(0.1);
  EXPECT_FALSE(object.IsActiveSelf());
  EXPECT_THAT(completed, testing::ElementsAre(1, 2, 3));
}

TEST_F(SimpleTweenTest, HasOneTaskForEachNumberOfATarget) {
  SimpleTween::Play(Type::TransformLocalScaleX, &object, 0, 1, 0.2f, this, 1);
  // Replaces the tween above, whose 1 is therefore not reported. At 0.2 s this one ends, and its
  // callback starts the way from 1 to 2.
  SimpleTween::Play(Type::TransformLocalScaleX, &object, 5, 7, 0.2f, this, 7);
  SimpleTween::DelayCall(&object, 0.3f, this, 2);
  Pass(0.2);
  EXPECT_EQ(object.LocalScale().x, 1); // the third one has begun
  Pass(0.2);
  // 0.2 s of 1 s on the way from 1 to 2.
  EXPECT_FLOAT_EQ(object.LocalScale().x, 1.2f);
  // Stop leaves the value where it is and reports no end, so 8 is missing from the list.
  SimpleTween::Stop(Type::TransformLocalScaleX, &object);
  Pass(2);
  EXPECT_FLOAT_EQ(object.LocalScale().x, 1.2f);
  EXPECT_THAT(completed, testing::ElementsAre(7, 2));

  SimpleTween::Play(Type::TransformLocalScaleY, &object, 0, 4, 0, this, 3); // at once
  // With a duration of zero Play writes the value and reports the end itself, without an update.
  EXPECT_EQ(object.LocalScale().y, 4);
  EXPECT_EQ(completed.back(), 3);
}

TEST_F(SimpleTweenTest, TellsItsProgressAndEndsWithItsTarget) {
  SimpleTween::Play(&object, *this, 0.2f);
  Pass(0.1);
  Pass(0.1);
  EXPECT_THAT(values, testing::ElementsAre(0.5f, -1));
  SimpleTween::DelayCall(&object, 0.2f, this);
  // A call still waiting dies with its target.
  engine::DestroyNow(&object);
  Pass(0.3);
  EXPECT_THAT(completed, testing::IsEmpty());
}
