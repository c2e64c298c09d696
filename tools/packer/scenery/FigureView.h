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

// 3D figures as the packer makes them, drawn and moved by the engine as in the game, for whoever takes pictures of
// them. It has the world for itself.
class FigureView {
 public:
  explicit FigureView(const std::string& content);
  ~FigureView();

  // From where it is seen: degrees from its front to its left, and whether only the head is.
  struct Angle {
    float turn = 20;
    bool isClose = false;
  };
  // "atk_atk" is a motion of battles, "1_1" one of stories; the share is how much of it has passed.
  engine::Picture Draw(const std::string& model, const std::string& motion, float share, const Angle& angle);
  // The same with nothing around it.
  engine::Picture DrawAlone(const std::string& model, const std::string& motion, float share, const Angle& angle);
  std::vector<std::string> Models() const;
  const std::vector<std::string>& Complaints() const { return bundles_.complaints; }

  static constexpr std::string_view folder = "xor/one/chara_model_base/";

 private:
  void LookAt(const engine::SceneObject& figure, const Angle& angle);
  std::unique_ptr<engine::OverrideController> ControllerOfBattle(const std::string& model, const std::string& motion);

  engine::World world_;
  engine::ManualClock clock_;
  TextBundles bundles_;
  engine::Camera* camera_ = nullptr;
};
