#pragma once

#include <cstdint>
#include <optional>

#include "engine/objects/SceneObject.h"

class InGameManager;
class TextEx;

// The number of the wave and the time that is left.
class InGameHeader : public engine::Component {
 public:
  engine::Ref<TextEx> txt_WaveNow;
  engine::Ref<TextEx> txt_WaveAll;
  engine::Ref<TextEx> txt_Time;
  engine::Ref<engine::SceneObject> go_Group;
  float multiOffsetX = 0; // how far it moves in battles of several players

  void Initialize(InGameManager& battle);
  void OnInitializeAfter();
  void OnUpdateWave(int32_t now, int32_t max);
  void SetupPositionX(bool isMulti);

  void OnFrame() override;

  COMPONENT_CLASS(InGameHeader, Component)

 private:
  engine::Ref<InGameManager> manager_;
  std::optional<float> startX_; // as designed
  int32_t shownSeconds_ = -1;
};
