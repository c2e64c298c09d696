#pragma once

#include "engine/motion/AnimationClip.h"
#include "stage/objects/AssetLinkData.h"

// The story motions that a character has for itself, by the names of their states without "DUMMY_":
// off/one/chara_anim_adv/motion_adv_<model>.
class MotionAdventureLinker final : public AssetLinkData<engine::AnimationClip> {
 public:
  std::vector<std::string> GetLinkNameList() const override; // "0_0" to "7_2": the motion and its part
  std::string_view GetFileExtension() const override { return ".anim"; }
  // "chr_001_001_01_2_0" and "motion_adv_2_0" are those of "2_0".
  bool CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                            bool is_set_already) const override;

  DESCRIBE_FROM(MotionAdventureLinker, AssetLinkData<engine::AnimationClip>)
};
