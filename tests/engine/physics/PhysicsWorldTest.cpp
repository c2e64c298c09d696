/*
 * Uses the physics world directly, with bare colliders and no objects. The first tests check which
 * colliders a cast finds, in what order and under which filters. The others run steps and write
 * the trigger notices down as text, to see that each meeting and parting is told once, even if a
 * listener changes the world meanwhile.
 */
#include <array>

#include <gtest/gtest.h>

#include "engine/physics/PhysicsWorld.h"

namespace engine {
namespace {

Collider BallAt(float x, bool isTrigger = false, int layer = 0) {
  return {CollisionShape::Sphere({x, 0, 0}, 1), layer, isTrigger, {}};
}

TEST(PhysicsWorld, CastsGiveTheNearestInOrder) {
  PhysicsWorld world;
  std::vector<ColliderId> ids;
  // Added from far to near, so the order of the ids cannot pass for the order of distance: ids[0]
  // is at 36 and ids[11] at 3.
  for (int place = 12; place > 0; place--) ids.push_back(world.Add(BallAt(place * 3.0f)));
  ColliderId here = world.Add(BallAt(0));
  ColliderId same = world.Add(BallAt(3));

  std::array<CastHit, 8> hits;
  // There are 14 balls in the way and room for 8, so the nearest must be kept. Of the two at 3,
  // the one added first comes first.
  ASSERT_EQ(world.RayCast({0, 0, 0}, Right, hits), 8);
  const ColliderId expected[] = {here, ids[11], same, ids[10], ids[9], ids[8], ids[7], ids[6]};
  for (size_t i = 0; i < hits.size(); i++) EXPECT_EQ(hits[i].collider, expected[i]) << i;
  EXPECT_EQ(hits[0].contact.distance, 0);
  // The last is the ball at 18, whose surface begins 1 before its centre.
  EXPECT_FLOAT_EQ(hits[7].contact.distance, 17);

  world.Remove(here);
  EXPECT_EQ(world.Find(here), nullptr);
  // The sphere's front gets to 5.5. That reaches both balls at 3 and the one at 6, which begins at
  // 5, but not the one at 9.
  EXPECT_EQ(world.SphereCast({0, 0, 0}, 0.5f, Right, hits, {.maxDistance = 5}), 3);
  EXPECT_EQ(hits[0].collider, ids[11]);
  EXPECT_EQ(world.CapsuleCast({0, -1, 0}, {0, 1, 0}, 0.5f, -Right, hits), 0);
  EXPECT_EQ(world.RayCast({0, 0, 0}, Right, std::span<CastHit>()), 0);
}

TEST(PhysicsWorld, CastsChooseByLayerAndTrigger) {
  PhysicsWorld world;
  ColliderId trigger = world.Add(BallAt(5, true));
  ColliderId top = world.Add(BallAt(10, false, 31));
  std::array<CastHit, 8> hits;
  EXPECT_EQ(world.RayCast({}, Right, hits), 1);
  EXPECT_EQ(hits[0].collider, top);
  // Layer 31 is the top bit of the mask, so the 1 has to be unsigned.
  EXPECT_EQ(world.RayCast({}, Right, hits, {.layers = ~(1u << 31)}), 0);
  EXPECT_EQ(world.RayCast({}, Right, hits, {.hitsTriggers = true}), 2);
  EXPECT_EQ(hits[0].collider, trigger);
}

class Triggers : public testing::Test {
 protected:
  // The notices of one step: "+1-2" when 1 met 2, "/1-2" when they parted.
  std::string Step() {
    std::string told;
    world.Step([&](const TriggerNotice& notice) {
      told += (notice.entered ? "+" : "/") + std::to_string(uint64_t(notice.trigger)) + "-" +
              std::to_string(uint64_t(notice.other));
      // Called from within the step, so whatever it does to the world happens while notices are
      // still being given.
      if (onNotice) onNotice();
    });
    return told;
  }

  PhysicsWorld world;
  std::function<void()> onNotice;
};

TEST_F(Triggers, TellWhoMeetsAndWhoParts) {
  world.Add(BallAt(0));                           // 1
  ColliderId moving = world.Add(BallAt(9, true)); // 2
  world.Add(BallAt(1));                           // 3: touches 1, but neither is a trigger
  world.Add(BallAt(-1.5f, true));                 // 4
  // The ball at -1.5 reaches the one at 0, as their radii add up to 2, but not the one at 1, which
  // is 2.5 away.
  EXPECT_EQ(Step(), "+4-1");
  EXPECT_EQ(Step(), "");
  world.Find(moving)->shape = BallAt(0).shape;
  // 2 and 4 are both triggers, yet their meeting is told once.
  EXPECT_EQ(Step(), "+2-1+2-3+2-4");
  world.Find(moving)->shape = BallAt(2.5f).shape;
  // From 2.5 it still touches 3 at distance 1.5, so nothing is said about that pair.
  EXPECT_EQ(Step(), "/2-1/2-4");
  world.Remove(moving);
  // Removing a collider does not swallow the parting; the next step tells it.
  EXPECT_EQ(Step(), "/2-3");
}

TEST_F(Triggers, ListenersMayChangeTheWorld) {
  ColliderId trigger = world.Add(BallAt(0, true)); // 1
  world.Add(BallAt(0));                            // 2
  world.Add(BallAt(0));                            // 3
  onNotice = [&] {
    world.Remove(trigger);
    world.Add(BallAt(50));
  };
  // The trigger is gone after the first notice, so its meeting with 3 is not told. The next step
  // therefore reports only the parting from 2.
  EXPECT_EQ(Step(), "+1-2");
  onNotice = nullptr;
  EXPECT_EQ(Step(), "/1-2");
  EXPECT_EQ(Step(), "");
}

} // namespace
} // namespace engine
