/*
 * Checks which look a stage takes at an hour and how it gets from one look to another. The first
 * test asks HourToIndex alone. The other two put the component into a world, force a look with
 * Apply, and then let the manual clock and the world's frames bring back the look that belongs to
 * the clock's hour.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/World.h"
#include "stage/scene/RoomStageTimeZone.h"
#include "ui/root/UIManager.h"

namespace {

using engine::SceneObject;

RoomStageTimeZone::Settings Times(std::initializer_list<std::vector<int32_t>> hours) {
  RoomStageTimeZone::Settings settings;
  for (const std::vector<int32_t>& hour : hours) settings.datas.emplace_back().hour = hour;
  return settings;
}

TEST(RoomStageTimeZone, TimesGoPastMidnight) {
  // A start belongs to its span and an end doesn't, so 5 gives 0 and 11 gives 1. The third span
  // ends at a smaller hour than it starts with, so it holds 17 to 23 and 0 to 4.
  const RoomStageTimeZone::Settings day = Times({{5, 11}, {11, 17}, {17, 5}});
  const int expected[][2] = {{4, 2}, {5, 0}, {10, 0}, {11, 1}, {16, 1}, {17, 2}, {23, 2}, {0, 2}};
  for (const auto& [hour, index] : expected) EXPECT_EQ(day.HourToIndex(hour), index) << hour;
  // Of several fitting spans the first one wins: 7 also lies between 5 and 11, but the answer is
  // 0.
  EXPECT_EQ(Times({{3, 3}, {5, 11}}).HourToIndex(7), 0); // the whole day
  EXPECT_EQ(Times({{5, 11}}).HourToIndex(12), -1);
}

// The stage's renderers take the material of the time; the others stay as they are.
TEST(RoomStageTimeZone, GivesTheStageTheLookOfATime) {
  engine::ManualClock clock;
  engine::World world;
  engine::Material day("Lit"), night("Lit"), other("Lit");
  engine::Texture matcap(1, 1);
  SceneObject& stage = SceneObject::Create("Stage");
  auto& ground = SceneObject::Create("ground", &stage).Add<engine::MeshRenderer>();
  auto& tree = SceneObject::Create("tree", &stage).Add<engine::MeshRenderer>();
  ground.materials = {&day};
  tree.materials = {&other};
  SceneObject& lamp = SceneObject::Create("lamp", &stage);
  auto& times = SceneObject::Create("times").Add<RoomStageTimeZone>();
  // Both spans hold the whole day, so the clock asks for index 0 whatever its hour is, and index 1
  // comes only from Apply(1).
  times.settings = Times({{0, 0}, {0, 0}});
  times.settings.stageSettings = &stage.Add<StageGroundSettings>();
  times.settings.materialReplacements2 = {{{&day, &night}}};
  // An entry may lack its object, and Apply has to get past it.
  times.settings.datas[1].sceneObjectActivities = {{&lamp, false}, {nullptr, true}};
  times.settings.datas[1].charaMatcapTex = &matcap;

  times.Apply(1);
  EXPECT_EQ(ground.materials[0], &night);
  EXPECT_EQ(tree.materials[0], &other);
  EXPECT_FALSE(lamp.IsActiveSelf());
  EXPECT_EQ(times.GetNowMatcapTex(), &matcap);
  times.Apply(7); // there is none
  EXPECT_EQ(times.nowTimeZoneIndex, 1);

  for (int i = 0; i < 3; i++) { // the clock's time is the first one
    clock.Pass(0.1);
    world.Frame();
  }
  EXPECT_EQ(times.nowTimeZoneIndex, 0);
  EXPECT_EQ(ground.materials[0], &day);
}

// A change that takes its time isn't begun anew at each look at the clock.
TEST(RoomStageTimeZone, ASlowChangeComesToItsEnd) {
  engine::ManualClock clock;
  engine::Screen screen;
  screen.Resize(1136, 640);
  engine::World world;
  SceneObject::Create("ui").Add<UIManager>();
  auto& times = SceneObject::Create("times").Add<RoomStageTimeZone>();
  times.settings = Times({{0, 0}, {0, 0}});
  // The loop below passes 60 x 0.1 = 6 seconds, twice this time. If looking at the clock began the
  // change again, it would never get to index 0.
  times.settings.fadeOutTime = 3;
  world.Frame();
  times.Apply(1);
  for (int i = 0; i < 60; i++) {
    clock.Pass(0.1);
    world.Frame();
  }
  EXPECT_EQ(times.nowTimeZoneIndex, 0);
}

} // namespace
