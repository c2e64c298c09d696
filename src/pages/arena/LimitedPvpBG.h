#pragma once

#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"
#include "ui/navigation/Page.h"

class AssetLoader;

// The 3D scene behind the page "LimitedPvpTop", which leads it. There is none yet: the page keeps its usual background.
class LimitedPvpBG : public ComponentSingleton<LimitedPvpBG> {
 public:
  static void LoadScene(AssetLoader& /*loader*/) {}

  engine::Task<> OnInitialize(engine::Ref<Page> /*page*/, bool /*hasDefenceTeam*/) { return {}; }
  void OnReturn() {}
  void OnFinalize() {}
  void ReconfigureCameraRenderTexture() {}
};
