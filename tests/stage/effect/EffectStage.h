#pragma once

#include <gtest/gtest.h>

#include "engine/device/ManualClock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/objects/World.h"
#include "stage/effect/EffectManagerEx.h"

// A world with an effect manager, and templates that need no files.
class EffectStage : public testing::Test {
 protected:
  EffectStage() {
    EffectManager::nameToPath = [](std::string_view name) { return AssetPath(name); };
  }
  ~EffectStage() override { EffectManager::nameToPath = nullptr; }

  // A template that the manager knows from here on.
  EffectCtrl& Add(const std::string& name, float time = 0.5f) {
    auto& effect = templates.emplace_back(engine::SceneObject::CreateTemplate(name))->Add<EffectCtrl>();
    effect.time = time;
    manager.LoadAhead(name, &effect.Object());
    return effect;
  }
  void Pass(double seconds) {
    clock.Pass(seconds);
    world.Frame();
  }

  engine::ManualClock clock;
  engine::World world;
  std::vector<std::unique_ptr<engine::SceneObject>> templates;
  EffectManagerEx& manager = engine::SceneObject::Create("effects").Add<EffectManagerEx>();
};
