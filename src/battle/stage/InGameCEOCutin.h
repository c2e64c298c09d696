#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/tasks/Task.h"

class CameraEffect;
class EffectCtrl;
class InGameCEOMonitor;
class InGameCharacterObject;
namespace engine {
class RectTransform;
}

// A leader calls, and up to three others answer, side by side in slanted windows, each filmed by a camera of its own.
// Stands on the battle's page.
//
//   if (cutin.Setup(others)) cutin.Play();
//   co_await Until([&] { return !cutin.isPlaying(); });
//   cutin.EndPlay();
class InGameCEOCutin : public engine::Component {
 public:
  std::vector<engine::Ref<InGameCEOMonitor>> cutinMonitor;
  std::vector<engine::Ref<engine::RectTransform>> monitorBase; // their frames

  // False when there is nobody.
  bool Setup(const std::vector<InGameCharacterObject*>& characters);
  void Play();
  void EndPlay();
  bool isPlaying() const { return isPlaying_; }

  void OnCreated() override;
  void OnLateFrame() override;
  void OnTeardown() override;

 private:
  static constexpr size_t most = 3;
  // Stands at the head of whom the window shows; clips move the camera in it.
  struct Rig {
    engine::Ref<engine::SceneObject> base;
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::SceneObject> place; // its scale along z is the field of view
    std::unique_ptr<engine::OverrideController> clips;
    engine::Ref<InGameCharacterObject> character;
  };

  void SetupMonitors(size_t count);
  void SetupRig(size_t index, InGameCharacterObject& character);
  void MoveToHead(const Rig& rig) const;
  void Film(Rig& rig) const;
  void ShowMonitor(size_t index) const;
  void ShowLine(size_t index);
  void ShowLetterBoxes();
  engine::Ref<EffectCtrl> CreateEffect(const std::string& name) const;
  void Stop();
  engine::Task<> DoPlay();

  bool isPlaying_ = false;
  size_t count_ = 0;
  engine::StateMachine states_; // any clip
  std::array<Rig, most> rigs_;
  std::vector<engine::Ref<EffectCtrl>> lines_, letterBoxes_;

  COMPONENT_CLASS(InGameCEOCutin, Component)
};
