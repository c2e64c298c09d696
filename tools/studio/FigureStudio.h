#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/device/ManualClock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Picture.h"
#include "engine/motion/AnimatorController.h"
#include "engine/objects/World.h"
#include "tools/packer/TextBundles.h"

// Shows 3D figures as the packer makes them, drawn and moved by the engine as in the game.
class FigureStudio {
 public:
  explicit FigureStudio(const std::string& content);
  ~FigureStudio();

  // From where it is seen: degrees from its front to its left, and whether only the head is.
  struct View {
    float turn = 20;
    bool isClose = false;
  };
  // "atk_atk" is a motion of battles, "1_1" one of stories; the share is how much of it has passed.
  engine::Picture Draw(const std::string& model, const std::string& motion, float share, const View& view);
  std::vector<std::string> Models() const;
  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

 private:
  void LookAt(const engine::SceneObject& figure, const View& view);
  std::unique_ptr<engine::OverrideController> ControllerOfBattle(const std::string& model, const std::string& motion);

  engine::World world_;
  engine::ManualClock clock_;
  TextBundles bundles_;
  engine::Camera* camera_ = nullptr;
};
