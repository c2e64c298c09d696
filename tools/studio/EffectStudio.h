#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/device/ManualClock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/motion/AnimatorController.h"
#include "engine/objects/World.h"
#include "stage/effect/EffectManagerEx.h"
#include "tools/packer/TextBundles.h"

// Shows effects as the game does, packed and played by its manager: on a page or around somebody, without sounds.
class EffectStudio {
 public:
  // What is drawn is kept in the second folder.
  EffectStudio(const std::string& content, const std::string& keptFolder);
  ~EffectStudio();

  // When so much of its time is over; who is there makes that motion of battles.
  engine::Picture Draw(const std::string& name, int percent, const std::string& motion = "idl_01");

  std::vector<std::string> Names() const;
  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

 private:
  engine::SceneObject* AddPerson(const std::string& motion);
  void Aim(bool isOnPage);
  void Step();

  engine::ManualClock clock_;
  engine::World world_;
  TextBundles bundles_;
  std::unique_ptr<engine::OverrideController> motions_;
  engine::Camera& camera_ = engine::SceneObject::Create("camera").Add<engine::Camera>();
  EffectManagerEx& manager_ = engine::SceneObject::Create("effects").Add<EffectManagerEx>();
};
