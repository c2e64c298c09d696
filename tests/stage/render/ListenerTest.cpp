/*
 * Plays a sound from an object at the origin while the main camera stands at 15 on the x axis, and
 * expects it to be clearly louder in channel 0 than in channel 1.
 */
#include <gtest/gtest.h>

#include "stage/render/RenderManager.h"
#include "tests/sound/SoundStage.h"

TEST(Listener, TheWorldIsHeardFromTheMainCamera) {
  SoundStage stage;
  auto& render = engine::SceneObject::Create("Render").Add<RenderManager>();
  render.mainCamera->Object().SetPosition({15, 0, 0});
  auto& bird = engine::SceneObject::Create("Bird");
  TextAsset song = Bank(440, 1);
  stage.Pass(0.1);
  stage.manager->Play(&song, SoundManagerBase::Type::SE3D, &bird, nullptr);
  stage.Pass(0.5);
  EXPECT_GT(stage.heard.Peak(0.2, 0.6, 0), stage.heard.Peak(0.2, 0.6, 1) + 0.05); // to its left
}
