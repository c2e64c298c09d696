/*
 * Exercises the collection that holds rewards between winning and showing them. Rewards go into a
 * general list, a list for the last battle or a list of those given once, and equal ones are added
 * up. The other tests cover the note about the present box taken from replies, and the names and
 * descriptions looked up in the text and item tables.
 */
#include <gtest/gtest.h>

#include "data/tables/CardTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/ManualClock.h"
#include "engine/objects/World.h"
#include "game/rewards/RewardManager.h"
#include "records/Results.h"
#include "records/methods/Competitions.h"
#include "tests/data/tables/TableMaker.h"

namespace {

using enum RewardType;

struct RewardManagerTest : testing::Test {
  std::string Counts(const std::vector<cache::RewardCommon>& list) {
    std::string text;
    for (const auto& reward : list) text += std::to_string(reward.id) + "x" + std::to_string(reward.num) + " ";
    return text;
  }

  // Members are built in the order they are declared, so the clock and the world must stand before
  // the manager, whose object is created in that world.
  engine::ManualClock clock;
  engine::World world;
  RewardManager& rewards = engine::SceneObject::Create("Main").Add<RewardManager>();
};

TEST_F(RewardManagerTest, AddsUpWhatIsTheSame) {
  const TableMaker<ItemContainer> items("item", "key,type\n100,Normal\n9,CardLimitBreak\n");
  rewards.AddReward(std::vector<cache::RewardSimple>{{.type = Item, .id = 100, .num = 2},
                                                     {.type = Money, .num = 5},
                                                     {.type = Item, .id = 100, .num = 3, .param1 = 1},
                                                     {.type = Item, .id = 9, .num = 1, .param1 = 1},
                                                     {.type = Item, .id = 9, .num = 1, .param1 = 2}});
  // Item 100 becomes 2 + 3 = 5 although param1 differs, because it is a normal item. For item 9,
  // of type CardLimitBreak, param1 keeps the entries apart. The sums stand in the order in which
  // each reward first came.
  rewards.SumReward();
  EXPECT_EQ(Counts(rewards.rewards), "100x5 0x5 9x1 9x1 ") << "pieces of two cards stay apart";
}

TEST_F(RewardManagerTest, KeepsThoseOfTheLastBattleApart) {
  rewards.AddReward(cache::RewardSimple{.type = Item, .id = 1, .num = 1});
  rewards.AddBtlReward(cache::RewardSimple{.type = Item, .id = 2, .num = 1});
  rewards.AddBtlReward(cache::RewardSimple{.type = Item, .id = 2, .num = 3});
  proto::EndBattleEventCompetitionReceiveData reply;
  reply.result.once_rewards = {{.type = Item, .id = 3, .num = 1, .view_type = RewardViewType::Bonus}};
  rewards.AddCompetitionFinishReward(reply);
  EXPECT_EQ(Counts(rewards.GetBtlRewards()) + Counts(rewards.GetOnceRewards()), "2x4 3x1 ");
  EXPECT_EQ(rewards.GetOnceRewards().front().view_type, RewardViewType::Bonus);
  rewards.TmpOutRewards();
  rewards.AddReward(cache::RewardSimple{.type = Item, .id = 4, .num = 1});
  // What was set aside comes back behind what was added since, so 4 stands before 1. Clear then
  // drops item 2 of the battle but leaves the general list alone.
  rewards.UndoTmpOutRewards();
  rewards.Clear();
  EXPECT_EQ(Counts(rewards.GetBtlRewards()) + Counts(rewards.rewards), "4x1 1x1 ");
}

TEST_F(RewardManagerTest, KnowsWhetherTheLastReplyFilledThePresentBox) {
  proto::CommonResultReceiveData reply;
  reply.result_info.resize(1);
  reply.result_info[0].is_reward_present_box = {1};
  RewardManager::OnCommonResultRecvCall(&reply);
  reply.result_info.clear();
  RewardManager::OnCommonResultRecvCall(&reply);
  EXPECT_TRUE(RewardManager::isSendPresentBox()) << "a reply without news changes nothing";
  // The new entry has an empty is_reward_present_box. That counts as a no and resets the flag,
  // whereas a reply without any entry leaves it as it was.
  reply.result_info.resize(1);
  RewardManager::OnCommonResultRecvCall(&reply);
  EXPECT_FALSE(RewardManager::isSendPresentBox());
}

TEST_F(RewardManagerTest, NamesRewards) {
  const TableMaker<StringContainer> texts("string",
                                          "group,key,text\nreward_type,24,コイン\nreward_name_chara_status_up_type,13,"
                                          "攻撃\nreward_name_chara_status_up,1,{0}の{1}+{2}\n"
                                          "reward_description,24,まちのお金\nreward_description_other,2,おまけ\n");
  const TableMaker<ItemContainer> items("item", "key,name,type,description\n7,赤い実,CharaStatusAtk,あまい\n");
  EXPECT_EQ(rewards.GetRewardName(cache::RewardSimple{.type = Money}), "コイン");
  // The texts for raised stats are in the table too, but with these arguments the item's own name
  // is the answer.
  EXPECT_EQ(rewards.GetRewardName(Item, 7, 0, 1, 0), "赤い実");
  EXPECT_EQ(rewards.GetRewardName(Item, 404, 0, 0, 0), "") << "unknown, and without a text for its kind";
  EXPECT_EQ(rewards.GetRewardDescription(Item, 7, 0), "あまい");
  EXPECT_EQ(rewards.GetRewardDescription(Money, 0, 0), "まちのお金");
  EXPECT_EQ(rewards.GetRewardDescription(None, -20, 0), "おまけ");
}

} // namespace
