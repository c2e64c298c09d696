#pragma once

#include "engine/motion/ClipPlayer.h"

// Plays the clip of its object again and again, with pauses of random length between.
class AnimationRepeater final : public engine::Component {
 public:
  engine::Ref<engine::ClipPlayer> targetAnimation; // the one beside it
  bool isPlaying = false;
  bool enable = true;
  bool enableFirstDuration = true; // begins with a pause
  float durationMinTime = 0;       // seconds
  float durationMaxTime = 0;

  void Play();

  void OnCreated() override;
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  bool checkFirst_ = false; // a pause is under way
  float timeCounter_ = 0;
  float currentDurationTime_ = 0;

  COMPONENT(AnimationRepeater, Component, enable, enableFirstDuration, durationMinTime, durationMaxTime)
};
