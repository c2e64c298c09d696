#include <gtest/gtest.h>

#include "cards/info/SkillTagData.h"
#include "shared/icons/SkillTag.h"

namespace {

TEST(SkillTag, ItsPictureTellsWhatItGivesAndWhen) {
  using enum SkillTagType;
  constexpr SkillTrigger none{}, start{1100}, hit{7};
  struct Case {
    const char* name;
    CardSkilltagRow tag;
    SkillRow skill;
    SkillTagType type;
    int32_t icon;
  } cases[] = {
      {"heals all the time",
       {.skilltagType = SkilltagType::Passive},
       {.type = SkillType::Passive, .skilltagPassiveType = SkilltagPassiveType::Heal, .trigger = none},
       Passive,
       3},
      {"in one place",
       {.skilltagType = SkilltagType::Passive},
       {.type = SkillType::Passive, .enablePlace = FavoritePlace::Plant},
       PlacePassive,
       0},
      {"when the battle begins",
       {.skilltagType = SkilltagType::Passive},
       {.type = SkillType::Passive, .skilltagPassiveType = SkilltagPassiveType::Buff, .trigger = start},
       BattleStartPassive,
       1},
      {"with a cut-in",
       {.skilltagType = SkilltagType::Passive, .cutin = SkilltagCutinType::Festival},
       {.type = SkillType::Passive, .trigger = hit},
       BattlePassive,
       8},
      {"an active skill", {.skilltagType = SkilltagType::Passive}, {.type = SkillType::Normal}, None, 0},
      {"office work", {.skilltagType = SkilltagType::OfficeWork}, {}, OfficeWork, 0},
  };
  for (const Case& one : cases) {
    SkillTagData data;
    data.tagData = &one.tag;
    data.skillData = &one.skill;
    EXPECT_EQ(SkillTag::GetSkillTagType(data), one.type) << one.name;
    EXPECT_EQ(SkillTag::GetSkillTagIconIndex(data), one.icon) << one.name;
  }
}

} // namespace
