#pragma once

#include "engine/motion/AnimatorController.h"
#include "stage/objects/AssetLinkData.h"

// The clips of a character in battles, by the states that play them.
class MotionBattleLinker : public AssetLinkData<engine::AnimationClip> {
 public:
  // Puts them in the place of the placeholders of the battle's controller; for what it lacks, that stays as it was.
  void ApplyOverrideController(engine::OverrideController& override_controller) const;

  DESCRIBE_FROM(MotionBattleLinker, AssetLinkData)
};

// The common ones: off/one/chara_anim_battle/motion_battle_<model>.
class MotionBattleLinkerBase final : public MotionBattleLinker {
 public:
  std::vector<AssetLinkEventDataInfo> linkEventInfos;

  DESCRIBE_FROM(MotionBattleLinkerBase, MotionBattleLinker, linkEventInfos)
};
