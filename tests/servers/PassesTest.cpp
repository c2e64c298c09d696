// What passes promise, and tea.
#include "records/enums/Battle.h"
#include "records/methods/Home.h"
#include "records/methods/OfficeWork.h"
#include "records/methods/Shops.h"
#include "records/player/ServerConst.h"
#include "servers/rules/Campaigns.h"
#include "servers/rules/Goods.h"
#include "servers/rules/Passes.h"
#include "servers/rules/Points.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;

namespace {

// Gives passes to a player and checks what they change: daily limits, a worker slot, experience
// from battles and the state of missions. The tests note a value, buy, read it again, and then let
// days go by with GoOn, because some effects show at once and others from the next day on. Several
// buy the same pass twice, which must prolong it without paying out the same day again.
struct PassesTest : ServerRulesTest {
  static constexpr int32_t seasonPass = 2, cityPass = 3, growBook = 3210100;

  // Hands the pass over as a PurchaseItem reward through Give, so no shop request and no price is
  // involved.
  void Buy(int32_t pass) {
    cache::RewardSimple reward{RewardType::PurchaseItem, pass, 1};
    EXPECT_EQ(Give(turn, reward), SvErr::None);
  }
  int32_t Point(LimitedPointType type, int32_t id = 0) { return FindPoint(turn, type, id).point; }
};

TEST_F(PassesTest, TheCityPassRaisesLimitsAsLongAsItHolds) {
  using enum LimitedPointType;
  OpenPart(TutorialType::Coop);
  const int32_t usualPlays = turn.Constants().limited_point_story_book_grow_play_max;
  // One play is used up first. Otherwise the refill that comes with the purchase couldn't be told
  // from a count that was full anyway.
  AddPoint(turn, StoryBookGrowPlay, growBook, -1);
  const int32_t coopStamina = Point(CoopStamina);
  const auto isSlotLocked = [this] {
    // The constant counts slots from one and the vector from zero, hence the minus one below. An
    // empty is_lock means that the slot can be used.
    const int32_t number = turn.Constants().office_work_worker_season_pass_slot_no;
    return !turn.Find<proto::UserOfficeWorkInfo>()->worker_slots.at(size_t(number - 1)).is_lock.empty();
  };
  EXPECT_TRUE(isSlotLocked());
  Buy(cityPass);
  EXPECT_FALSE(isSlotLocked()) << "the office that lies open below the shop shows it at once";
  EXPECT_EQ(Point(StoryBookGrowPlay, growBook), usualPlays);
  EXPECT_EQ(Point(CoopStamina), coopStamina + coopStaminaUnit);
  Buy(cityPass);
  EXPECT_EQ(Point(CoopStamina), coopStamina + coopStaminaUnit) << "a longer pass brings no more a day";

  SettlePoints(turn);
  GoOn(1);
  EXPECT_EQ(Point(StoryBookGrowPlay, growBook), usualPlays + 1);
  EXPECT_EQ(Point(OfficeRoomStaminaNormal), 30);
  const auto tea = Get(proto::ReceiveOfficeRoomStaminaSendData());
  EXPECT_EQ(tea.receive_stamina_normal, 30);
  EXPECT_EQ(tea.receive_stamina_purchase, 30);

  // Now 61 days have passed since both purchases. The play limit is back to the usual, but the tea
  // of the last day with a pass can still be fetched; one day later there is none.
  GoOn(60);
  EXPECT_EQ(Point(StoryBookGrowPlay, growBook), usualPlays);
  EXPECT_EQ(Get(proto::ReceiveOfficeRoomStaminaSendData()).receive_stamina_purchase, 30) << "was made before";
  GoOn(1);
  EXPECT_EQ(Get(proto::ReceiveOfficeRoomStaminaSendData()).receive_stamina_purchase, 0);
  EXPECT_TRUE(isSlotLocked());
}

TEST_F(PassesTest, PassesRaiseWhatBattlesBring) {
  const auto gained = [this](RewardType type) {
    // AddCampaigns changes the list in place, so the amount is read back from it.
    std::vector<cache::RewardSimple> rewards{{type, 0, 1000}};
    AddCampaigns(turn, BattleType::Story, 100010101, rewards);
    return rewards[0].num;
  };
  const int32_t before = gained(RewardType::ExpUser), money = gained(RewardType::Money);
  Buy(seasonPass);
  // A fifth is added to what came without the pass: 1000 would become 1200.
  EXPECT_EQ(gained(RewardType::ExpUser), before * 12 / 10);
  EXPECT_EQ(gained(RewardType::Money), money);
  GoOn(31);
  EXPECT_EQ(PassBonus(turn, PurchaseItemEffectType::BattleBoostExpUser), 0);
}

// Who has gathered enough before gets what the pass opens, too.
TEST_F(PassesTest, GemsOpenTheSecondRowOfAnEvent) {
  constexpr int32_t lineup = 304, second = 900090101;
  // The points are there before the pass, and alone they leave the mission open.
  AddMoney(turn, RewardType::MoneyEventPoint, 9, 1000);
  EXPECT_EQ(Mission(second).state, MissionState::Open);
  auto user = *turn.Find<proto::UserInfo>();
  user.paypoint_free = 500;
  turn.Put(user);
  Ask(proto::BuyPaypointItemSendData{lineup});
  EXPECT_EQ(Mission(second).state, MissionState::Clear);
  constexpr int32_t pass = 5;
  EXPECT_EQ(turn.Find<proto::UserPurchaseItemInfo>(pass)->limit_time[0], Mission(second).end_time)
      << "it holds as long as there is something to receive";
}

// Who buys it has logged in before, and wants that day's reward, too.
TEST_F(PassesTest, TheSeasonPassRewardsTheLoginOfEachDay) {
  constexpr int32_t login = 1100000001;
  Buy(seasonPass);
  EXPECT_EQ(Mission(login).state, MissionState::Clear);
  // Fetching the reward turns Clear into Received, the state that a second purchase must not undo.
  Get(proto::ReceiveMissionRewardSendData{{login}});
  Buy(seasonPass);
  EXPECT_EQ(Mission(login).state, MissionState::Received) << "a longer pass brings no more a day";
  GoOn(1);
  EXPECT_EQ(Mission(login).state, MissionState::Clear);
}

} // namespace
