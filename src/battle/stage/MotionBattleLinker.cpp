/*
 * Connects animation clips with the battle states that play them. Each table lists its link names,
 * and those of special skills and enemy entries also decide which clip file belongs to which link.
 * ApplyOverrideController then matches the links with the placeholder clips of a controller by
 * name, so a link name has to equal the placeholder's name after its prefix.
 */
#include "battle/stage/MotionBattleLinker.h"

#include "battle/stage/BattleLinkNames.h"
#include "core/objects/SettingsClass.h"
#include "stage/objects/AnimatorDummyClipBehaviour.h"

// Nothing below refers to these objects; they are there for what their construction does during
// static initialization.
static const SettingsClass<MotionBattleLinkerBase> motionBase;
static const SettingsClass<MotionBattleLinkerSp> motionSp;
static const SettingsClass<MotionBattleLinkerEnemyEntry> motionEnemyEntry;

// "chr_001_001_01_skill_sp3_0" is that of "skill_spX_0" in the table of sp3.
static bool IsFileOfLink(std::string_view fileName, std::string_view linkName, std::string_view tableName) {
  std::string_view link;
  if (fileName.starts_with("chr_")) link = BattleLinkNames::AfterPattern(fileName, "chr_", "chr_123_123_12_");
  if (fileName.starts_with("ene_")) link = BattleLinkNames::AfterPattern(fileName, "ene_", "ene_123_123_12_");
  // Reached for files of neither prefix, and also for those that have a prefix but gave no link.
  if (link.empty()) {
    link = BattleLinkNames::AfterPattern(fileName, "motion_battle_", "motion_battle_123456789_");
  }
  // An empty link means that no pattern fitted and must not count as a match, whatever name the
  // table yields.
  return !link.empty() && link == BattleLinkNames::OfTable(linkName, tableName);
}

void MotionBattleLinker::ApplyOverrideController(engine::OverrideController& override_controller) const {
  constexpr std::string_view dummy = AnimatorDummyClipBehaviour::dummyClipKey;
  if (!override_controller.States()) return;
  for (engine::AnimationClip* placeholder : override_controller.States()->Clips()) {
    const std::string_view name = placeholder->Name();
    // Clips without the prefix are ordinary ones and keep their place in the controller.
    if (!name.starts_with(dummy)) continue;
    // With the prefix cut off, the rest is the link name, such as "atk_in" for the base table.
    const AssetLinkDataInfo* info = GetLinkInfo(name.substr(dummy.size()));
    if (info && info->data) override_controller.Replace(placeholder, info->data.Get());
  }
}

std::vector<std::string> MotionBattleLinkerBase::GetLinkNameList() const {
  return {"idl_01",     "idl_02",     "atk_in",    "atk_inaer",    "atk_atk",    "atk_out",    "atk_outaer",
          "atk_end",    "skl_01_set", "skl_01_in", "skl_01_inaer", "skl_01_atk", "skl_01_out", "skl_01_outaer",
          "skl_01_end", "skl_02_set", "skl_02_in", "skl_02_inaer", "skl_02_atk", "skl_02_out", "skl_02_outaer",
          "skl_02_end", "ceo_set",    "ceo_in",    "ceo_inaer",    "ceo_atk",    "ceo_out",    "ceo_outaer",
          "ceo_end",    "ceo_assist", "dth_01",    "dth_02",       "ent_01",     "buf_01_01",  "buf_01_02",
          "buf_02_01",  "buf_02_02",  "rcv_01",    "rcv_02",       "rcv_03",     "dmg_01",     "dmg_02",
          "ltg_01",     "win_01",     "win_02"};
}

std::vector<std::string> MotionBattleLinkerSp::GetLinkNameList() const {
  std::vector<std::string> names = BattleLinkNames::Steps({"skill_spX_{0}"});
  // The numbered steps come first, then the fixed names that end the skill.
  names.insert(names.end(), {"skill_spX_out", "skill_spX_outaer", "skill_spX_end"});
  return names;
}

// Whether the link already has a clip plays no part: a file matches by its name alone.
bool MotionBattleLinkerSp::CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                                bool /*is_set_already*/) const {
  return IsFileOfLink(file_name, check_link_name, Name());
}

std::vector<std::string> MotionBattleLinkerEnemyEntry::GetLinkNameList() const {
  return BattleLinkNames::Steps({"enemy_entry_{0}"});
}

bool MotionBattleLinkerEnemyEntry::CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                                        bool /*is_set_already*/) const {
  return IsFileOfLink(file_name, check_link_name, Name());
}
