#pragma once

#include "engine/motion/Puppet.h"
#include "engine/objects/Component.h"

namespace engine {

// Plays one clip on its object and all below it, without states. A clip that doesn't loop is played once; everything
// then stays as it ended.
class ClipPlayer : public Component {
 public:
  Ref<AnimationClip> clip; // another one counts from the next Play on
  bool playsAtStart = true;
  float speed = 1;

  // From its start.
  void Play();
  void Stop() { playing_ = nullptr; }
  bool IsPlaying() const { return playing_ != nullptr; }

  void OnObjectEnabled() override;
  void OnLateFrame() override;
  void OnObjectDisabled() override { Stop(); }

 private:
  Ref<AnimationClip> playing_;
  float time_ = 0;
  bool isFirst_ = false;
  Puppet puppet_;
  Pose pose_;

  COMPONENT(ClipPlayer, Component, clip, playsAtStart, speed)
};

} // namespace engine
