/*
 * Checks how the guild battle manager picks its current event and adds up rewards. Hold sends
 * events whose times are counted in days from a fixed clock, then has the manager search them; the
 * search comes after the reply because it works on what was received. The reward test hands the
 * manager its data directly.
 */
#include "data/time/SvTime.h"
#include "game/guild/GuildBattleManager.h"
#include "records/methods/GuildBattle.h"
#include "records/player/Events.h"
#include "tests/data/player/PlayerDataTest.h"

namespace {

struct GuildBattleManagerTest : PlayerDataTest {
  static constexpr int64_t now = 1'700'000'000, day = 86400;

  GuildBattleManagerTest() {
    SvTime::Setup(now);
    Login();
  }

  // Events of so many days with a battle, which is played from one day to another and seen for one more.
  struct Event {
    int32_t id = 0, from = 0, to = 0;
  };
  static std::string Schedule(int64_t from, int64_t to) {
    return R"({"start_time":)" + std::to_string(now + from * day) + R"(,"end_time":)" + std::to_string(now + to * day) +
           "}";
  }
  // The whole schedule ends a day after the main one: {3, -2, 3} is played from two days ago until
  // three days ahead and seen until four days ahead.
  void Hold(const std::vector<Event>& events) {
    std::string all;
    for (const Event& event : events) {
      all += (all.empty() ? "" : ",") + std::string(R"({"event_topid":)") + std::to_string(event.id) +
             R"(,"schedule":)" + Schedule(event.from, event.to + 1) + R"(,"main_schedule":)" +
             Schedule(event.from, event.to) +
             R"(,"guild_battles":[{"guild_battle_type":1,"boss_schedules":[{"day":1},{"day":2},{"day":3},{"day":4},)"
             R"({"day":5}]}]})";
    }
    Receive(R"("event_top_cache":[{"modify":[)" + all + "]}]");
    battles.FindEventTopInfo();
  }
  int32_t Current() const { return battles.currentEventTopInfo ? battles.currentEventTopInfo->event_topid : 0; }

  GuildBattleManager& battles = engine::SceneObject::Create("Battles").Add<GuildBattleManager>();
};

TEST_F(GuildBattleManagerTest, ChoosesAnEvent) {
  Hold({{3, -2, 3}, {4, -1, 4}});
  EXPECT_EQ(Current(), 3) << "the first one that is played";
  EXPECT_EQ(GuildBattleManager::GetPrimaryGuildBattleID(), 4) << "the latest one";
  EXPECT_EQ(battles.guildBattleRaidId(), 10003);
  EXPECT_EQ(battles.mode(), GuildBattleManager::Mode::Normal);
  // The first three of the five days count up from 1, and the last two count back from the end:
  // day 4 is -2 and day 5 is -1.
  std::vector<int32_t> rounds;
  for (int32_t one = 1; one <= battles.TotalDays(); one++) rounds.push_back(battles.GetRound(one));
  EXPECT_THAT(rounds, testing::ElementsAre(1, 2, 3, -2, -1));

  battles.SetEventTopCache(4);
  EXPECT_EQ(Current(), 4);
  // No event has the id 7, so the current one is cleared, and the questions below must cope with
  // having none.
  battles.SetEventTopCache(7);
  EXPECT_EQ(Current(), 0);
  EXPECT_EQ(battles.GetRound(), 0);
  EXPECT_FALSE(battles.CheckEventEnd());
}

TEST_F(GuildBattleManagerTest, AddsUpWhatTheFallsHaveBrought) {
  const auto top = std::make_shared<proto::GetEventGuildBattleTopReceiveData>();
  const auto reward = [](RewardType type, int32_t id, int32_t num) {
    return cache::RewardCommon{.type = type, .id = id, .num = num};
  };
  // Item 7 comes in both falls, as 2 and 3, and becomes one entry of 5; item 8 is the second
  // entry. Money goes into a sum of its own, not into the list.
  top->received_rewards = {{{1}, 30, {reward(RewardType::Item, 7, 2), reward(RewardType::Money, 0, 500)}},
                           {{1}, 32, {reward(RewardType::Item, 8, 1), reward(RewardType::Item, 7, 3)}}};
  battles.guildBattleTopData = top;
  battles.CreateClearRewardList();
  ASSERT_EQ(battles.clearRewards.size(), 2u);
  EXPECT_EQ(battles.clearRewards[0].num, 5);
  EXPECT_EQ(battles.clearRewardMoney, 500);
  // A second call has to start from nothing, or the money would be 1000.
  battles.CreateClearRewardList();
  EXPECT_EQ(battles.clearRewardMoney, 500);
}

} // namespace
