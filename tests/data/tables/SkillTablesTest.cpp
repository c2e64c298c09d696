/*
 * Checks what is derived from skill rows: motions from their names, the special skills of a card,
 * and a word for the cool time. Motions need no table, special skills are looked up through the
 * ids on the card, and the cool time is compared with thresholds from the settings in the scene
 * before its word is taken from the string table.
 */
#include "TableMaker.h"
#include "data/tables/CardTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/TextTables.h"
#include "engine/objects/World.h"
#include "stage/settings/InGameSettings.h"

TEST(SkillTables, NameTheMotionsOfSkills) {
  using namespace SkillContainerEx;
  // Names are matched exactly, including case. SKILL_SP01 is the name that leads to SPECIAL, and
  // assist motions are left to TryGetAssistMotionIndex.
  const std::pair<const char*, SKILL_MOTION> motions[] = {
      {"", SKILL_MOTION::NONE},        {"ATTACK", SKILL_MOTION::ATTACK},      {"attack", SKILL_MOTION::NONE},
      {"CEO", SKILL_MOTION::CEO},      {"SKILL_02", SKILL_MOTION::SKILL_02},  {"ASSIST_1", SKILL_MOTION::NONE},
      {"SPECIAL", SKILL_MOTION::NONE}, {"SKILL_SP01", SKILL_MOTION::SPECIAL},
  };
  for (const auto& [name, motion] : motions) EXPECT_EQ(GetSkillMotionEnum(name), motion) << name;

  // The prefix with its underscore decides; digits are then read up to the first other character,
  // and none at all gives 0.
  const std::tuple<const char*, bool, int32_t> assists[] = {{"ASSIST_3", true, 3},
                                                            {"ASSIST_12a", true, 12},
                                                            {"ASSIST_", true, 0},
                                                            {"ASSIST", false, 0},
                                                            {"ATTACK", false, 0}};
  for (const auto& [name, isAssist, wanted] : assists) {
    SkillRow skill;
    skill.skill_motion = name;
    // Starts at 99 to show that a failed call sets the index to 0 as well.
    int32_t index = 99;
    EXPECT_EQ(TryGetAssistMotionIndex(&skill, index), isAssist) << name;
    EXPECT_EQ(index, wanted) << name;
  }
}

TEST(SkillTables, GiveTheSpecialSkillsOfACard) {
  const TableMaker<SkillContainer> skills("skill", R"(key,type,skill_motion
1,Normal,ATTACK
2,Special,SKILL_SP01
3,Special,SKILL_SP02
4,Normal,SKILL_SP01
)");
  using namespace SkillContainerEx;
  BattleCardRow card;
  card.skillid1 = 2;
  card.skillid2 = 4;
  // There is no skill 99, and such an id is passed over.
  card.skillid3 = 99;
  card.skillid6 = 3;
  std::vector<std::string> names;
  GetSkillSpNames(skills.Get(), card, names);
  // Skill 4 has the motion SKILL_SP01 too but is Normal, and "sp01" comes just once.
  EXPECT_EQ(names, (std::vector<std::string>{"sp01", "sp02"}));

  EXPECT_EQ(GetSpecial(skills.Get(), &card)->key, 2);
  card.skillid1 = 4;
  // Skill 3 in the sixth place is still Special, but this lookup doesn't take it.
  EXPECT_EQ(GetSpecial(skills.Get(), &card), nullptr);
  EXPECT_EQ(GetSpecial(skills.Get(), nullptr), nullptr);
}

TEST(SkillTables, SayHowLongASkillTakes) {
  const TableMaker<StringContainer> strings("string", R"(group,key,text
ingame_quorin_cool_turn_type,1,short
ingame_quorin_cool_turn_type,2,medium
ingame_quorin_cool_turn_type,3,long
)");
  engine::World world;
  // The settings are found through the scene, not passed along, so they must exist before the
  // first call.
  auto& settings = engine::SceneObject::Create("Settings").Add<InGameSettings>();
  SkillRow skill;
  // A threshold belongs to the shorter word: 2200 is still short, 2201 is medium.
  for (const auto& [coolTime, text] : {std::pair(0, "short"), {2200, "short"}, {2201, "medium"}, {3001, "long"}}) {
    skill.coolTime = coolTime;
    EXPECT_EQ(SkillContainerEx::GetCoolTimeType(skill), text);
  }
  // Without thresholds the first word is used, even though coolTime is still 3001 from the loop.
  settings.ui.waitTimeThresholds.clear();
  EXPECT_EQ(SkillContainerEx::GetCoolTimeType(skill), "short");
}
