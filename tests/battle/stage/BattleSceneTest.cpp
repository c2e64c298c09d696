/*
 * Runs the gallery's battle scene from packed content on a small screen until the first blow
 * lands, and expects neither complaints nor log entries. Screen, clock and world are made by hand,
 * so the loop alone moves time.
 */
#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/objects/World.h"
#include "tests/LogCapture.h"
#include "tests/gallery/BattleScene.h"

namespace {

// Models, motions, effects, stage and camera as the packer makes them work together.
TEST(BattleScene, CharactersFightWithoutAComplaint) {
  engine::Screen screen;
  screen.Resize(320, 180);
  engine::ScopedValue usedScreen(engine::Screen::replacement, &screen);
  engine::LogCapture log;
  engine::ManualClock clock;
  engine::World world;
  auto& battle = gallery::BattleScene::Create();
  battle.Begin("content", "build/content/drawn");
  // Gives up after 100 frames of a tenth of a second, ten seconds in the scene.
  for (int frame = 0; frame < 100 && battle.Hits() < 1; frame++) {
    clock.Pass(0.1);
    world.Frame();
    engine::GraphicsContext::Current().Present();
  }
  EXPECT_GE(battle.Hits(), 1);
  // The message is built only on failure, when the list has a first entry.
  EXPECT_TRUE(battle.Complaints().empty()) << battle.Complaints().front();
  EXPECT_EQ(log.entries, "");
}

} // namespace
