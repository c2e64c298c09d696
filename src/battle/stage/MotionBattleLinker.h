#pragma once

#include "engine/motion/AnimatorController.h"
#include "stage/objects/AssetLinkData.h"

// The clips of a character in battles, by the states that play them.
class MotionBattleLinker : public AssetLinkData<engine::AnimationClip> {
 public:
  // Puts them in the place of the placeholders of the battle's controller; for what it lacks, that stays as it was. So
  // a second table changes only what it has.
  void ApplyOverrideController(engine::OverrideController& override_controller) const;

  std::string_view GetFileExtension() const override { return ".anim"; }

  DESCRIBE_FROM(MotionBattleLinker, AssetLinkData)
};

// The common ones: off/one/chara_anim_battle/motion_battle_<model>.
class MotionBattleLinkerBase final : public MotionBattleLinker {
 public:
  std::vector<AssetLinkEventDataInfo> linkEventInfos;

  std::vector<std::string> GetLinkNameList() const override;

  DESCRIBE_FROM(MotionBattleLinkerBase, MotionBattleLinker, linkEventInfos)
};

// Those of a special skill: the same name, "_" and that of the skill, which stands for the X in its link names.
class MotionBattleLinkerSp final : public MotionBattleLinker {
 public:
  std::vector<std::string> GetLinkNameList() const override;
  bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                            bool is_set_already) const override;

  DESCRIBE_FROM(MotionBattleLinkerSp, MotionBattleLinker)
};

// Those of an enemy that enters: the same name with "_ene_ent".
class MotionBattleLinkerEnemyEntry final : public MotionBattleLinker {
 public:
  std::vector<std::string> GetLinkNameList() const override;
  bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                            bool is_set_already) const override;

  DESCRIBE_FROM(MotionBattleLinkerEnemyEntry, MotionBattleLinker)
};
