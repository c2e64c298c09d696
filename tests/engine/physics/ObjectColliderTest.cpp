/*
 * Puts collider components on objects in a running world and checks what they report. Each object
 * also carries a listener that writes its trigger notices into one shared text, which Step returns
 * after a frame. Ray casts need no such step: they must see a moved, turned, scaled or inactive
 * object at once.
 */
#include <array>

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "engine/physics/ObjectCollider.h"

namespace engine {
namespace {

class ContactTeller : public Component, public ITriggerHandler {
 public:
  void OnTriggerEntered(ObjectCollider& own, ObjectCollider& other) override { Tell("+", own, other); }
  void OnTriggerLeft(ObjectCollider& own, ObjectCollider& other) override { Tell("-", own, other); }
  void Tell(const char* news, ObjectCollider& own, ObjectCollider& other) {
    told += news + own.Name() + other.Name() + ' ';
    // Destroys the other object in the middle of the notices, which must not keep that object from
    // getting its own.
    if (destroysOther) Destroy(&other.Object());
  }

  // Shared by all listeners, so it also shows the order among objects. One meeting of a and b
  // gives "+ab +ba ".
  static inline std::string told;
  bool destroysOther = false;
  COMPONENT(ContactTeller, Component)
};

class ObjectColliderTest : public testing::Test {
 protected:
  template <class T>
  T& Add(const char* name, const Vector3& position, bool isTrigger) {
    SceneObject& object = SceneObject::Create(name);
    object.SetPosition(position);
    object.Add<ContactTeller>();
    T& collider = object.Add<T>();
    collider.isTrigger = isTrigger;
    return collider;
  }
  std::string Step() {
    clock.Pass(0.02);
    world.Frame();
    // Empties the text as well, so each step shows only its own news.
    return std::exchange(ContactTeller::told, {});
  }

  ManualClock clock;
  World world;
};

TEST_F(ObjectColliderTest, TriggersTellOnceWhatMeetsAndParts) {
  auto& box = Add<BoxCollider>("a", {0, 0, 0}, true);
  auto& ball = Add<SphereCollider>("b", {3, 0, 0}, false);
  Add<SphereCollider>("c", {3, 0, 0}, false); // two solid ones tell nothing
  EXPECT_EQ(Step(), "");
  ball.Object().SetPosition({0.9f, 0, 0});
  EXPECT_EQ(Step(), "+ab +ba ");
  EXPECT_EQ(Step(), "");
  ball.SetEnabled(false);
  EXPECT_EQ(Step(), "-ab -ba ");
  ball.SetEnabled(true);
  EXPECT_EQ(Step(), "+ab +ba ");
  box.Get<ContactTeller>()->destroysOther = true;
  // The box now ends 0.05 from its centre and no longer reaches the ball at 0.9. The listener on a
  // destroys b at the first notice, yet "-ba" still follows, and the next step has nothing left to
  // tell.
  box.size = {0.1f, 1, 1};
  EXPECT_EQ(Step(), "-ab -ba ");
  EXPECT_EQ(Step(), "");
}

TEST_F(ObjectColliderTest, ShapesFollowTheirObjectsAtOnce) {
  auto& capsule = Add<CapsuleCollider>("capsule", {0, 5, 0}, true);
  capsule.axis = CapsuleAxis::Z;
  capsule.height = 4;
  capsule.center = {0, 1, 0};
  std::array<CastHit, 2> hits;
  auto hitsAt = [&](const Vector3& from) {
    // The capsule is a trigger, which casts pass by unless asked. There is room for two hits, so
    // one reported twice would show.
    return world.Physics().RayCast(from, -Up, hits, {.hitsTriggers = true}) == 1;
  };
  EXPECT_TRUE(hitsAt({0, 10, 1.9f}));
  // The centre is 1 above the object, at y 6. The round end with radius 0.5 sits around z 1.5, and
  // 0.4 further out its surface is 0.3 higher than the axis.
  EXPECT_FLOAT_EQ(hits[0].contact.point.y, 6 + 0.3f);
  EXPECT_EQ(hits[0].owner.As<ObjectCollider>().Get(), &capsule);
  EXPECT_FALSE(hitsAt({1.9f, 10, 0}));
  capsule.Object().SetRotation(AngleAxis(90, Up));
  EXPECT_TRUE(hitsAt({1.9f, 10, 0}));
  // The scale works along the object's own Z, which now points along X: the half length grows from
  // 2 to 4 and covers 3.9.
  capsule.Object().SetLocalScale({1, 1, 2});
  EXPECT_TRUE(hitsAt({3.9f, 10, 0}));
  capsule.Object().SetActive(false);
  EXPECT_FALSE(hitsAt({0, 10, 0}));
}

} // namespace
} // namespace engine
