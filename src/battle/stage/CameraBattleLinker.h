#pragma once

#include "engine/motion/AnimationClip.h"
#include "stage/objects/AssetLinkData.h"

// The clips that move the camera while a character acts in a battle, by what it does.
class CameraBattleLinker : public AssetLinkData<engine::AnimationClip> {
 public:
  std::string_view GetFileExtension() const override { return ".anim"; }
  // "camera_battle_000000123_win_01" is that of "win_01".
  bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                            bool is_set_already) const override;

  DESCRIBE_FROM(CameraBattleLinker, AssetLinkData)
};

// The common ones: off/one/chara_anim_battle/camera_battle_<model>.
class CameraBattleLinkerBase final : public CameraBattleLinker {
 public:
  std::vector<std::string> GetLinkNameList() const override;

  DESCRIBE_FROM(CameraBattleLinkerBase, CameraBattleLinker)
};

// Those of an enemy that enters.
class CameraBattleLinkerEnemyEntry final : public CameraBattleLinker {
 public:
  std::vector<std::string> GetLinkNameList() const override;

  DESCRIBE_FROM(CameraBattleLinkerEnemyEntry, CameraBattleLinker)
};

// Those of a special skill. The X in its link names stands for the skill's own name.
class CameraBattleLinkerSp final : public CameraBattleLinker {
 public:
  std::vector<std::string> GetLinkNameList() const override;
  bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                            bool is_set_already) const override;

  DESCRIBE_FROM(CameraBattleLinkerSp, CameraBattleLinker)
};
