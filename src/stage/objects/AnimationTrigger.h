#pragma once

#include <vector>

#include "stage/objects/AnimationRepeater.h"

enum class AnimationTriggerType : int32_t { Result };
ENUM_NAMES(AnimationTriggerType, Result)

// Plays another clip on its object when something has happened, in place of what goes on there.
class AnimationTrigger final : public engine::Component {
 public:
  using TriggerType = AnimationTriggerType;

  struct AnimationTriggerData {
    TriggerType type{};
    engine::Ref<engine::AnimationClip> clip;
    bool restartRepeaterAfterPlaying = false; // what went on before then does again

    DESCRIBE(AnimationTriggerData, type, clip, restartRepeaterAfterPlaying)
  };

  bool isPlaying = false;
  std::vector<AnimationTriggerData> clips;

  // Nothing happens where there is no clip for it.
  void Play(TriggerType type);

  void OnCreated() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::ClipPlayer> targetAnimation_;
  engine::Ref<AnimationRepeater> repeater_;
  engine::Ref<engine::AnimationClip> oldClip_;
  bool restartRepeaterAfterPlaying_ = false;

  COMPONENT(AnimationTrigger, Component, clips)
};
