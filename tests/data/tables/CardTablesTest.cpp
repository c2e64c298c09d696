/*
 * Checks the readers of the card, growth and character tables. Each test makes small tables from
 * text, and readers that get only a row, such as those for names and tension skills, find the
 * other tables by themselves while these exist. Much of the checking is about what comes back when
 * a row, an index or a value is missing: an empty text, 0, a neutral rate, null or the caller's
 * fallback.
 */
#include "TableMaker.h"
#include "data/tables/CardGrowTables.h"
#include "data/tables/CardTables.h"
#include "data/tables/CharaTables.h"
#include "data/tables/SkillTables.h"

TEST(CardTables, NameCardsAfterTheirCharacters) {
  BattleCardRow card;
  card.charaid = 1;
  EXPECT_EQ(BattleCardContainerEx::name(card), ""); // the table isn't loaded
  const TableMaker<CharaContainer> charas("chara", "key,name,short_name,kana\n1,Mira Arno,Mira,mira\n2,Crow,,crow\n");
  EXPECT_EQ(BattleCardContainerEx::name(card) + BattleCardContainerEx::shortName(card), "Mira ArnoMira");
  AssistCardRow assist;
  assist.charaid = 2;
  // Crow has no short name, so the full name takes its place.
  EXPECT_EQ(AssistCardContainerEx::shortName(assist) + AssistCardContainerEx::kana(assist), "Crowcrow");
  // No character has this id, so the names are empty rather than an error.
  assist.charaid = 3;
  EXPECT_EQ(AssistCardContainerEx::name(assist) + AssistCardContainerEx::shortName(assist), "");
}

TEST(CardTables, ReadNumberedFieldsByIndex) {
  using namespace BattleCardContainerEx;
  const TableMaker<BattleCardContainer> cards("battlecard", R"(
key,attackSkillid,skillid1,skillid6,skilltagName1,skilltagName6,runeSlotShape5,hp,agi
100100101,10,11,16,first,last,Eye,900,70
)");
  const BattleCardRow& card = *cards->Get(100100101);
  // Index 0 is the attack skill, and 1 to 6 are the numbered ones. Outside of that the answer is
  // 0.
  EXPECT_EQ(activeSkillID(card, 0), 10);
  EXPECT_EQ(activeSkillID(card, 6), 16);
  EXPECT_EQ(activeSkillID(card, 7) + activeSkillID(card, -1), 0);
  EXPECT_EQ(GetSkillId(card, BattleCardSkillCategory::Special), 11);
  // Tags count from 0 while their columns count from 1: index 5 reads skilltagName6.
  EXPECT_EQ(GetSkillTagByIndex(card, 0) + GetSkillTagByIndex(card, 5), "firstlast");
  EXPECT_EQ(GetSkillTagByIndex(card, 6) + GetSkillTagByIndex(card, -1), "");
  EXPECT_EQ(runeShapeType(card, 4), ItemRuneShapeType::Eye);
  // Unlike skills and tags, a shape outside the range throws.
  EXPECT_THROW(runeShapeType(card, 5), std::out_of_range);
  EXPECT_EQ(GetStatus(card, StatusType::Hp), 900);
  EXPECT_EQ(GetStatus(card, StatusType::Agi), 70);
  EXPECT_EQ(GetStatus(card, StatusType::CriticalHitRate), 0);
}

TEST(CardTables, KnowWhetherATensionSkillIsComplete) {
  using namespace BattleCardContainerEx;
  const TableMaker<SkillContainer> skills("skill", "key\n1\n2\n");
  const TableMaker<SkillTensionContainer> tensions("skilltension", "key,useTp\nvow,3\n");
  // A normal tension skill needs the attack skill, a special one needs skillid1. The third case
  // has a valid attack skill, but its special skill 9 isn't in the table, so it is incomplete. A
  // passive type or an empty name gives no command either.
  struct Case {
    SkillType type;
    const char* name;
    int32_t attack, special;
    GameCardSelectSkill command;
  };
  const Case cases[] = {
      {SkillType::Normal, "vow", 1, 0, GameCardSelectSkill::Attack},
      {SkillType::Special, "vow", 0, 2, GameCardSelectSkill::Special},
      {SkillType::Special, "vow", 1, 9, GameCardSelectSkill::Unknown},
      {SkillType::Passive, "vow", 1, 2, GameCardSelectSkill::Unknown},
      {SkillType::Normal, "", 1, 2, GameCardSelectSkill::Unknown},
  };
  // One card serves all cases, since each sets all four fields again.
  BattleCardRow card;
  for (const Case& wanted : cases) {
    card.skillTensionType = wanted.type;
    card.skillTensionName = wanted.name;
    card.attackSkillid = wanted.attack;
    card.skillid1 = wanted.special;
    EXPECT_EQ(GetSkillTensionCommand(&card, GameCardSelectSkill::Unknown), wanted.command);
    // The 3 comes from the row "vow", and only if the skill is complete.
    EXPECT_EQ(GetSkillTensionUseTp(&card, -1), wanted.command == GameCardSelectSkill::Unknown ? -1 : 3);
  }
  EXPECT_EQ(GetSkillTensionUseTp(nullptr, -1), -1);
}

TEST(CardGrowTables, GiveTheRatesOfAStep) {
  const TableMaker<CardRankGrowContainer> ranks("cardrankgrow", "group,key,hp,agi\nattacker,2,1070,1005\n");
  const TableMaker<CardLimitBreakGrowContainer> breaks("cardlimitbreakgrow",
                                                       "group,key,def,fixedDef\ncommon,1,1040,6\n");
  const auto rank = CardRankGrowContainerEx::Get(ranks.Get(), "attacker", 2);
  EXPECT_EQ(CardRankGrowContainerItemEx::GetRate(*rank, StatusType::Agi), 1005);
  // 1000 is the rate of a status that has none of its own.
  EXPECT_EQ(CardRankGrowContainerItemEx::GetRate(*rank, StatusType::CoolTime), 1000);
  EXPECT_EQ(CardRankGrowContainerEx::Get(ranks.Get(), "attacker", 3), nullptr);
  // Steps must match exactly: neither 1 nor 3 falls back to the 2 that exists.
  EXPECT_EQ(CardRankGrowContainerEx::Get(ranks.Get(), "attacker", 1), nullptr);
  EXPECT_EQ(CardRankGrowContainerEx::Get(ranks.Get(), "guard", 2), nullptr);

  const auto limitBreak = CardLimitBreakGrowContainerEx::Get(breaks.Get(), "common", 1);
  using namespace CardLimitBreakGrowItemEx;
  EXPECT_EQ(GetRate(*limitBreak, StatusType::Def), 1040);
  EXPECT_EQ(GetFixed(*limitBreak, StatusType::Def), 6);
  EXPECT_EQ(GetRate(*limitBreak, StatusType::Agi), 1000); // only ranks make faster
  // A fixed amount that isn't given is 0, where a missing rate is 1000.
  EXPECT_EQ(GetFixed(*limitBreak, StatusType::Agi), 0);
}

TEST(CardGrowTables, FindEntriesByMembersOfEnumerations) {
  // Groups and keys are written as the names of enumeration members. CriticalHitRate stands in two
  // groups, so a search by key alone would find 20 instead of 50.
  const TableMaker<CardSubStatusContainer> table("cardsubstatus", R"(
group,key,value
AssistChara,CriticalHitRate,20
BattleChara,TimebackAtk,100
BattleChara,CriticalHitRate,50
)");
  using CardSubStatusContainerEx::Get;
  EXPECT_EQ(Get(table.Get(), CardType::BattleChara, StatusType::CriticalHitRate)->value, 50);
  EXPECT_EQ(Get(table.Get(), CardType::BattleChara, StatusType::TimebackAtk)->value, 100);
  EXPECT_EQ(Get(table.Get(), CardType::AssistChara, StatusType::TimebackAtk), nullptr);
  EXPECT_EQ(Get(table.Get(), CardType::AssistEnemy, StatusType::TimebackAtk), nullptr);
}

TEST(CharaTables, GiveTheRankOfCharacterPoints) {
  using namespace CharaRankContainerEx;
  const TableMaker<CharaRankContainer> ranks("chararank", "key,totalExp\n1,10\n2,100\n3,250\n");
  // Reaching a threshold is enough: 99 is still rank 1 and 100 is rank 2. Below the first
  // threshold of 10 the rank is 1 all the same, and beyond the last it stays at 3.
  for (const auto& [cp, rank] : {std::pair(5, 1), {99, 1}, {100, 2}, {10000, 3}}) {
    EXPECT_EQ(GetRankFromCp(ranks.Get(), cp), rank) << cp;
  }
  EXPECT_EQ(GetMaxRank(ranks.Get()), 3);
  const CharaRankContainer empty;
  // Rank 0 means that there are no ranks, be the table empty or null.
  EXPECT_EQ(GetRankFromCp(&empty, 5) + GetMaxRank(&empty) + GetRankFromCp(nullptr, 5), 0);
}
