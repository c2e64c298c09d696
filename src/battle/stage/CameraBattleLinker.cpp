/*
 * Lists the link names of the three kinds of camera tables and decides which clip file belongs to
 * which name. The check compares the end of a file's name with a link name; the table of a special
 * skill fills in its X first and then uses the same check.
 */
#include "battle/stage/CameraBattleLinker.h"

#include "battle/stage/BattleLinkNames.h"
#include "core/objects/SettingsClass.h"

static const SettingsClass<CameraBattleLinkerBase> cameraBase;
static const SettingsClass<CameraBattleLinkerEnemyEntry> cameraEnemyEntry;
static const SettingsClass<CameraBattleLinkerSp> cameraSp;

bool CameraBattleLinker::CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                              bool /*is_set_already*/) const {
  // The digits in the pattern only hold the place of a model's nine: 14 characters of prefix, 9
  // digits and an underscore make 24 to skip.
  const std::string_view link = BattleLinkNames::AfterPattern(file_name, "camera_battle_", "camera_battle_123456789_");
  // An empty link means the file's name doesn't fit, and must not match an empty link name.
  return !link.empty() && link == check_link_name;
}

std::vector<std::string> CameraBattleLinkerBase::GetLinkNameList() const {
  return {"skl_01_set", "skl_01_in",    "skl_01_inaer", "skl_01_atk", "skl_01_out",    "skl_01_outaer", "skl_02_set",
          "skl_02_in",  "skl_02_inaer", "skl_02_atk",   "skl_02_out", "skl_02_outaer", "ceo_set",       "ceo_in",
          "ceo_inaer",  "ceo_atk",      "ceo_out",      "ceo_outaer", "ceo_assist",    "ent_01",        "ent_01_e",
          "ent_02_e",   "ent_03_e",     "win_01",       "win_02",     "buf_01",        "buf_02"};
}

std::vector<std::string> CameraBattleLinkerEnemyEntry::GetLinkNameList() const {
  return BattleLinkNames::Steps({"enemy_entry_{0}"});
}

std::vector<std::string> CameraBattleLinkerSp::GetLinkNameList() const {
  // These 22 names keep their X, which is replaced only when a file is checked.
  return BattleLinkNames::Steps({"skill_spX_{0}", "skill_spX_{0}_e"});
}

bool CameraBattleLinkerSp::CheckAutoSettingFile(std::string_view file_name, std::string_view check_link_name,
                                                bool is_set_already) const {
  return CameraBattleLinker::CheckAutoSettingFile(file_name, BattleLinkNames::OfTable(check_link_name, Name()),
                                                  is_set_already);
}
