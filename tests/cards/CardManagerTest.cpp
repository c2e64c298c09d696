#include "CardsTest.h"
#include "data/tables/SceneTables.h"
#include "game/rewards/RewardRecords.h"
#include "game/session/GameManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using CardManagerTest = CardsTest;
using Kind = CardManager::CardListType;

class ListOfCards : public engine::Component, public CardManager::IDiffUserCard {
 public:
  void OnDiffUserCard(const CardManager::DiffUserCard& diff) override {
    const auto ids = [](const CardArray& cards) { return testing::PrintToString(CardsTest::IdsOf(cards)); };
    heard.push_back(ids(diff.diffCardList) + ids(diff.diffHaveCardList) + ids(diff.delCardList));
  }
  std::vector<std::string> heard;

  COMPONENT(ListOfCards, Component)
};

} // namespace

TEST_F(CardManagerTest, KeepsOwnedCardsInFront) {
  ListOfCards& page = engine::SceneObject::Create("Page").Add<ListOfCards>();
  manager.AddNotificationRequet(&page);
  ReceiveBattleCards(BattleCard(8, crow) + "," + BattleCard(9, miraNew));
  EXPECT_THAT(page.heard, IsEmpty()); // the first cards are no change
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::All)),
              ElementsAre(miraNew, crow, mira, festival, enemy, helper, friendOfCrow, 2000100001));
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::HaveBattle)), ElementsAre(miraNew, crow));
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::Unowned)), ElementsAre(mira, festival, helper, friendOfCrow));
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::AllCharacter)), ElementsAre(mira, crow, festival));
  EXPECT_EQ(Card(miraNew)->entryNumber(), 1);
  EXPECT_EQ(Card(mira)->entryNumber(), 5);

  ReceiveBattleCards(BattleCard(9, miraNew, R"(,"card_grow_rank":2)"));
  ReceiveBattleCards(BattleCard(10, festival), "8");
  EXPECT_THAT(page.heard, ElementsAre("{ 100100002 }{}{}", "{}{ 300300001 }{ 100200001 }"));
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::HaveBattle)), ElementsAre(miraNew, festival));
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::AllCharacter)), ElementsAre(mira, festival, crow));
  EXPECT_EQ(Card(miraNew)->entryNumber(), 0);
  std::shared_ptr<BattleCardInfo> lost;
  EXPECT_FALSE(manager.GetCard(int64_t{8}, lost));
  EXPECT_EQ(Card(crow)->uniqueId(), 0);
  CardArray cards;
  EXPECT_FALSE(manager.GetHaveCharacterCardArray(2, cards, true, true));

  manager.RemoveNotificationRequet(&page);
  ReceiveBattleCards("", "9");
  EXPECT_EQ(page.heard.size(), 2);
}

TEST_F(CardManagerTest, TakesCardsAskedForBeforeTheyArrive) {
  EXPECT_THAT(manager.CreateCardArray(Kind::Have), IsEmpty());
  EXPECT_EQ(manager.CreateCardArray(Kind::All).size(), 8);
  ReceiveBattleCards(BattleCard(8, mira) + "," + BattleCard(7, crow));
  // The same card comes under another id, and the old one goes.
  ReceiveBattleCards(BattleCard(9, mira), "8");
  EXPECT_THAT(IdsOf(manager.CreateCardArray(Kind::Have)), ElementsAre(mira, crow));
  EXPECT_NE(Card(mira)->entryNumber(), Card(crow)->entryNumber());
  std::shared_ptr<BattleCardInfo> card;
  EXPECT_TRUE(manager.GetCard(int64_t{9}, card));
  EXPECT_EQ(manager.CreateCardArray(Kind::All).size(), 8);
}

TEST_F(CardManagerTest, ACardThatThePlayerHasComesAsAKey) {
  ReceiveBattleCards(BattleCard(8, crow));
  std::vector<RewardType> what;
  for (const int32_t card : {mira, crow}) {
    const cache::RewardSimple reward{.type = RewardType::BattleCard, .id = card, .num = 1};
    what.push_back(RewardSimpleEx::WhatComes(reward).type);
  }
  EXPECT_THAT(what, ElementsAre(RewardType::BattleCard, RewardType::Item));
}

TEST_F(CardManagerTest, HidesCardsUntilTheirSchedule) {
  const TableMaker<ScheduleTagListContainer> schedule{"scheduletaglist", "key,scheduleVer\nlater,5\n"};
  const TableMaker<BattleCardContainer> hidden{"battlecard", "key,charaid,scheduleTag\n100100001,1,later\n"};
  GameManager& game = engine::SceneObject::Create("Game").Add<GameManager>();
  game.OnUpdateScheduleVersion(4);
  ReceiveBattleCards("");
  ReceiveBattleCards(BattleCard(8, mira));
  EXPECT_EQ(Card(mira), nullptr);
  game.OnUpdateScheduleVersion(5);
  ASSERT_TRUE(Card(mira));
  EXPECT_TRUE(Card(mira)->isHave());
}

TEST_F(CardManagerTest, JudgesGrowthWhenEverythingIsThere) {
  ReceiveBattleCards(BattleCard(1, mira));
  ReceiveAssistCards("");
  const auto level = [this]() -> const GrowCardConditions& { return Card(mira)->grow().level.condition(); };
  EXPECT_EQ(level().failureFlags, GrowCardConditionFlags::NotInitialized);
  ReceiveThings(3, 0, Item(110001001, 1));
  manager.OnUserRankMaxInfoReceive();
  EXPECT_TRUE(level().IsFailure());
  EXPECT_EQ(level().failureFlags, GrowCardConditionFlags::Exp | GrowCardConditionFlags::Reward);
  ReceiveThings(3, 0, Item(110001001, 2)); // 150 are needed
  EXPECT_TRUE(level().IsSuccess());
}

TEST_F(CardManagerTest, StepsThroughTheNumbersOfCards) {
  const auto next = [this](int32_t from, WorkerType type) {
    manager.SetDrawCardListParamTypeIndex(from);
    manager.NextCardParam(type);
    return manager.drawCardListParamTypeIndex();
  };
  EXPECT_EQ(next(7, WorkerType::TrainingCompetition), 8);
  EXPECT_EQ(next(7, WorkerType::Story), 0);
  EXPECT_EQ(next(8, WorkerType::EventCompetition), 0);
}
