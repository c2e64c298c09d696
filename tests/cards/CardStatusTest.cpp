#include "CardsTest.h"
#include "cards/CardUtility.h"
#include "cards/status/CardMainStatusCalculator.h"
#include "cards/status/CardStatus.h"
#include "cards/status/CloneCardStatus.h"
#include "cards/status/UserCardInfoEx.h"
#include "data/tables/CardId.h"
#include "data/tables/RuneTables.h"

TEST(CardIdTest, TellsKindAndCharacter) {
  struct Case {
    int32_t id;
    int32_t type, chara;
    bool isBattle, isAssist, isChara;
  };
  for (const Case& wanted :
       {Case{0, 0, 0, false, false, false}, Case{123456789, 1, 234, true, false, true},
        Case{499999999, 4, 999, false, true, true}, Case{1000000000, 10, 0, true, false, false},
        Case{1100000000, 11, 0, false, false, false}, Case{2000000000, 20, 0, false, true, false},
        Case{2147483647, 21, 474, false, false, false}, Case{-100000001, -1, 0, false, false, false}}) {
    EXPECT_EQ(static_cast<int32_t>(CardId::GetType(wanted.id)), wanted.type) << wanted.id;
    EXPECT_EQ(CardId::GetCharaId(wanted.id), wanted.chara) << wanted.id;
    EXPECT_EQ(CardId::IsBattle(wanted.id), wanted.isBattle) << wanted.id;
    EXPECT_EQ(CardId::IsAssist(wanted.id), wanted.isAssist) << wanted.id;
    EXPECT_EQ(CardId::IsChara(wanted.id), wanted.isChara) << wanted.id;
  }
}

TEST(CardMainStatusCalculatorTest, RoundsEachStepInItsOwnWay) {
  const auto value = [](int32_t full, int32_t rank, int32_t limitBreak, int32_t fixed, int32_t power) {
    return CardMainStatusCalculator::CalcValue(full, rank, limitBreak, fixed, power, 0);
  };
  EXPECT_EQ(value(1234, 1500, 1100, 0, 1000), 2036);
  EXPECT_EQ(value(1001, 1001, 1000, 0, 1000), 1003); // up
  EXPECT_EQ(value(1001, 1000, 1001, 0, 1001), 1003); // down twice
  EXPECT_EQ(value(1000, 1000, 1000, 7, 1500), 1507); // what is fixed doesn't grow
}

using CardStatusTest = CardsTest;

TEST_F(CardStatusTest, AddsUpThePower) {
  const auto total = [](int32_t rank, cache::CardStatusCommon values, std::vector<int32_t> skillRanks, int32_t tags) {
    return CardStatus::CalcTotalPower(rank, values, skillRanks, tags);
  };
  EXPECT_EQ(total(3, {.hp = 10, .agi = 5}, {}, 0), 25);     // the level counts for the agility only
  EXPECT_EQ(total(1, {.hp = 1000}, {10}, 0), 1100);         // 1% for each rank of the skill
  EXPECT_EQ(total(1, {.hp = 1000}, {}, 3), 1060);           // 2% for each tag
  EXPECT_EQ(total(1, {.hp = 1'000'000}, {}, 0), 1'000'000); // more than 32 bits on the way
}

TEST_F(CardStatusTest, RaisesPairs) {
  using enum StatusType;
  for (const auto& [value, type, matches, wanted] :
       {std::tuple(0, Hp, true, 0), std::tuple(100, Agi, true, 100), std::tuple(100, Hp, true, 105),
        std::tuple(100, Hp, false, 100), std::tuple(100'000'000, Def, true, 105'000'000)}) {
    EXPECT_EQ(CardStatus::CalcBonusParam(value, type, matches), wanted);
  }
  ReceiveAssistCards(AssistCard(5, helper));
  const auto pair = Card(helper)->GetPairBonusStatus(true);
  EXPECT_EQ(pair->hp(), 105);
  EXPECT_EQ(pair->totalPower(), 150); // 105 + 3 x 10 + 10, with 3% for a tag and the skill
}

TEST_F(CardStatusTest, FollowsTheRecord) {
  ReceiveBattleCards(BattleCard(1, mira));
  const auto before = Card(mira)->status();
  EXPECT_EQ(before->hp(), 1000);
  EXPECT_EQ(before->totalPower(), 1376); // 1000 + 3 x 100 + 10, with 5% for two tags and the skill
  ReceiveBattleCards(BattleCard(1, mira, R"(,"card_grow_rank":2)"));
  EXPECT_EQ(Card(mira)->status()->totalPower(), 1493); // 1101 + 3 x 100 + 2 x 10
  EXPECT_EQ(before->totalPower(), 1376);               // whoever kept it sees what it was
  const int32_t lacked = Card(miraNew)->status()->hp();
  Receive(R"("user_chara":[{"modify":[{"charaid":1,"chara_rank":1}]}])");
  Receive(R"("user_chara":[{"modify":[{"charaid":1,"chara_rank":3}]}])");
  EXPECT_EQ(Card(mira)->status()->hp(), 1101 + 40);      // what the character's second and third rank add
  EXPECT_EQ(Card(miraNew)->status()->hp(), lacked + 40); // also to a card that the player lacks
}

TEST_F(CardStatusTest, CountsRunes) {
  const TableMaker<ItemRuneContainer> kinds{
      "itemrune",
      "key,effectType,paramType,effectValueMin,effectGrow,setName\n1,ParamValue,Hp,90,10,moon\n"
      "2,ParamRate,Hp,50,0,moon\n"};
  const TableMaker<ItemRuneSetContainer> sets{
      "itemruneset", "group,key,effectType,paramType,effectValue\nmoon,2,ParamValue,Atk,7\nmoon,3,ParamValue,Atk,70\n"};
  ReceiveBattleCards(BattleCard(1, mira, R"(,"rune_presets":{"rune_presets":[{"rune_uniqids":[51,52,53,0,0]}]})"));
  Receive(R"("user_rune":[{"modify":[{"uniqid":51,"runeid":1,"lv":2},{"uniqid":52,"runeid":2,"lv":1}]}])");
  const auto card = std::static_pointer_cast<BattleCardInfo>(Card(mira));
  const auto worn = UserBattleCardInfoEx::GetPresetRuneUniqIds(card->userCardInfo.get(), 0);
  EXPECT_EQ(worn, (std::vector<int64_t>{51, 52, 0, 0, 0})); // one has been taken apart
  EXPECT_EQ(card->userCardInfo->rune_presets.rune_presets[0].rune_uniqids, worn);
  EXPECT_EQ(UserBattleCardInfoEx::GetPresetRuneUniqIds(card->userCardInfo.get(), 1), std::vector<int64_t>(5));
  const auto status = card->GetRuneValueStatus(worn);
  EXPECT_EQ(status->hp(), 1000 + 155);
  EXPECT_EQ(status->atk(), 107);
  EXPECT_EQ(CardStatus::CalcTotalPower(*card, worn), status->totalPower());
  EXPECT_EQ(Card(crow)->GetRuneValueStatus(worn)->hp(), Card(crow)->status()->hp()); // not the player's
}

TEST_F(CardStatusTest, IsToldOfCardsThatNobodyOwns) {
  manager.CreateCardArray(CardManager::CardListType::All);
  using namespace CardUtility;
  StatusParams params{};
  ASSERT_TRUE(GetDiffRankupStatusParam(CharacterType::Battle, 1, 2, 1, mira, params));
  EXPECT_EQ(params, (StatusParams{107, 100, 0, 0, 0, 0})); // with 7% for a tag and five skills
  EXPECT_TRUE(GetDiffRankupStatusParam(CharacterType::Battle, 1, 1, 1, mira, params));
  EXPECT_EQ(params, StatusParams{});
  EXPECT_FALSE(GetDiffRankupStatusParam(CharacterType::Assist, 1, 2, 1, mira, params));

  const auto max = Card(mira)->GetMaxStatus();
  EXPECT_EQ(std::tuple(max->level(), max->limitBreak(), max->powerLv(), max->skillRank1()), std::tuple(10, 6, 5, 7));
  EXPECT_EQ(Card(mira)->status()->limitBreak(), 3); // as its rarity
  EXPECT_EQ(EmptyCardInfo::instance()->GetMaxStatus()->level(), 0);
}
