#pragma once

#include "engine/motion/AnimationClip.h"
#include "stage/objects/AssetLinkData.h"

// The story motions that a character has for itself, by the names of their states without "DUMMY_":
// off/one/chara_anim_adv/motion_adv_<model>.
class MotionAdventureLinker final : public AssetLinkData<engine::AnimationClip> {
 public:
  DESCRIBE_FROM(MotionAdventureLinker, AssetLinkData<engine::AnimationClip>)
};
