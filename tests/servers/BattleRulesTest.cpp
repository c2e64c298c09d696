#include <map>

#include <gtest/gtest.h>

#include "data/tables/BattleTables.h"
#include "engine/device/ManualClock.h"
#include "servers/Common.h"
#include "servers/battle/Battle.h"
#include "servers/battle/Parties.h"

using namespace servers;

namespace {

// Counts what is told.
struct Listener : BattleMessages::Sink {
  void TakeMessage(const Pelmo::PacketHeader& header, Pelmo::IPacketData*& data) override {
    told[header.index]++;
    Pelmo::IPacketData::Release(data);
  }
  std::map<uint32_t, int> told;
};

struct BattleRulesTest : testing::Test {
  BattleRulesTest() { common.chance = Chance(1); }

  // The players' side plays by itself to the end.
  std::unique_ptr<Battle> Fight(BattleType type, int32_t contentid, int32_t level) {
    auto battle = std::make_unique<Battle>(common.chance, listener);
    battle->Add(GameSide::A, 1, "", SampleParty(common.tables, level));
    battle->Add(GameSide::B, -1, "", EnemiesOf(common.tables, type, contentid));
    battle->offer = Offer(common.tables, true, common.chance);
    battle->BringWave();
    ActionsvGameMsgPackGen::ChangeAutoMode mode;
    mode.assist = mode.special = mode.tension_normal = mode.tension_special = GameAutoModeSkill::Save;
    for (int turns = 0; turns < 300; turns++) {
      switch (battle->GoOn()) {
        case Battle::Waits::ForWave:
          battle->BringWave();
          break;
        case Battle::Waits::ForOrder:
          EXPECT_TRUE(battle->CanCarryOut(battle->Advise(mode)));
          battle->CarryOut(battle->Advise(mode));
          break;
        case Battle::Waits::ForNobody:
          return battle;
      }
    }
    ADD_FAILURE() << "the battle never ends";
    return battle;
  }

  engine::ManualClock clock;
  Common common{
      .addresses = {}, .state = State(""), .content = Content("content/server"), .tables = Tables("content/server")};
  Listener listener;
};

} // namespace

// content/tables/BALANCE.md: whoever is at the level of a battle nearly always wins it, in 6 to 14 turns; six levels
// below hardly ever.
TEST_F(BattleRulesTest, BattlesAreAsHardAsTheyAreMeant) {
  struct Tally {
    int wins = 0;
    int turns = 0;
  };
  const auto fight = [&](int32_t storyid, int32_t level) {
    Tally tally;
    for (int i = 0; i < 40; i++) {
      const auto battle = Fight(BattleType::Story, storyid, level);
      if (battle->ResultOf(1) != GameResult::Win) continue;
      tally.wins++;
      tally.turns += battle->Totals().actions;
    }
    return tally;
  };
  for (int32_t storyid : {100010101, 100010106, 100010182, 100010204, 100010304, 400010382, 1000010110}) {
    const auto content =
        BattleContentContainerEx::Get(&common.tables.Get<BattleContentContainer>(), BattleType::Story, storyid);
    const Tally tally = fight(storyid, content->lv);
    EXPECT_GE(tally.wins, 34) << storyid;
    EXPECT_GE(tally.turns, 6 * tally.wins) << storyid;
    EXPECT_LE(tally.turns, 14 * tally.wins) << storyid;
  }
  EXPECT_LE(fight(100010204, 12).wins, 10);
}

TEST_F(BattleRulesTest, WhatBeginsAlsoEnds) {
  for (int i = 0; i < 10; i++) Fight(BattleType::Story, 100010304, 30);
  auto& told = listener.told;
  const std::pair<uint32_t, uint32_t> partners[] = {
      {ActionsvGameMsgPackGen::StartGamePlayState::INDEX, ActionsvGameMsgPackGen::EndGamePlayState::INDEX},
      {ActionsvGameMsgPackGen::BeginAction::INDEX, ActionsvGameMsgPackGen::EndAction::INDEX},
      {ActionsvGameMsgPackGen::ActionOffer::INDEX, ActionsvGameMsgPackGen::ActionEndOffer::INDEX},
      {ActionsvCardMsgPackGen::BeginBreakDownRecovery::INDEX, ActionsvCardMsgPackGen::EndBreakDownRecovery::INDEX}};
  for (const auto& [begin, end] : partners) {
    EXPECT_GT(told[begin], 0) << begin;
    EXPECT_EQ(told[begin], told[end]) << begin;
  }
}
