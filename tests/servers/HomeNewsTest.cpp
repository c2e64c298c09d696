// What the player hears at home, and only once.
#include "records/methods/Account.h"
#include "records/methods/EventGachas.h"
#include "records/methods/Gacha.h"
#include "records/methods/Home.h"
#include "records/player/Battles.h"
#include "records/player/Events.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"
#include "servers/rules/Plays.h"
#include "servers/rules/Points.h"
#include "tests/servers/ServerRulesTest.h"

using namespace servers;

namespace {

struct HomeNewsTest : ServerRulesTest {
  // Moves the clock on first, then asks for home, so the reply belongs to the later day. With 0
  // the visit falls on the same day as the one before. A reply that cannot be read fails the test
  // but doesn't stop it.
  proto::GetHomeReceiveData Visit(int daysLater = 0) {
    if (daysLater > 0) GoOn(daysLater);
    proto::GetHomeReceiveData home;
    EXPECT_TRUE(engine::FromJson(Ask(proto::GetHomeSendData{{}}), home));
    return home;
  }
};

TEST_F(HomeNewsTest, NewsComeOnceAndNotOnTheFirstDay) {
  const auto first = Visit();
  EXPECT_TRUE(first.info.empty() && first.short_comeback_login.empty() && first.sale_lineups.empty());
  const auto next = Visit(1);
  ASSERT_EQ(next.info.size(), 1u);
  EXPECT_TRUE(next.short_comeback_login.empty()) << "nobody was away";
  EXPECT_TRUE(Visit().info.empty()) << "the same day again";

  // Five days without a visit bring the second letter and also the comeback notice, whose interval
  // must be the 5 days that were skipped.
  const auto later = Visit(5);
  ASSERT_EQ(later.info.size(), 1u);
  EXPECT_NE(later.info[0].message, next.info[0].message);
  ASSERT_EQ(later.short_comeback_login.size(), 1u);
  EXPECT_EQ(later.short_comeback_login[0].login_interval_day, 5);
  EXPECT_TRUE(Visit(1).info.empty()) << "there are two letters";
}

TEST_F(HomeNewsTest, OffersLeaveNewcomersInPeaceAndComeOneADay) {
  // CreateUser is refused for a player who has a user already, so the belongings are emptied
  // first.
  turn.player->belongings = {};
  Ask(proto::CreateUserSendData());
  Visit();
  for (int i = 0; i < 3; i++) EXPECT_TRUE(Visit(1).sale_lineups.empty()) << i;
  std::vector<int32_t> offered;
  for (int i = 0; i < 6; i++) {
    for (const auto& lineup : Visit(1).sale_lineups) offered.push_back(lineup.id);
    // The bound is on the sum so far: after the third visit (i = 2) there may be at most 3 offers.
    // Two on one day pass only if an earlier day had none.
    EXPECT_LE(offered.size(), size_t(i + 1));
  }
  constexpr int32_t onceOnly = 106;
  EXPECT_GT(offered.size(), 1u);
  EXPECT_EQ(std::ranges::count(offered, onceOnly), 1);
}

TEST_F(HomeNewsTest, TheFestivalsBannerHangsInItsWeekOnly) {
  constexpr int32_t festival = 5;
  std::set<size_t> usual, inFestival;
  // 62 visits, 6 days apart, cover 372 days, so a whole year goes by and a step cannot jump over a
  // full week. The sets keep each banner count once: one size outside the festival, and exactly
  // one banner more within it. If the festival never came, inFestival would be empty and the last
  // check would fail.
  for (int i = 0; i < 62; i++) {
    const auto home = Visit(6);
    (std::ranges::count(home.seasonids, festival) ? inFestival : usual).insert(home.banners.size());
  }
  ASSERT_EQ(usual.size(), 1u);
  EXPECT_THAT(inFestival, testing::ElementsAre(*usual.begin() + 1));
}

TEST_F(HomeNewsTest, PassesAndExpiredRewardsAreTold) {
  Visit();
  constexpr int32_t pass = 3;
  // The pass ends 10 days from now. After 1 day some 9 are left and nothing is said; after 7 more
  // about 2 are left, which is soon; after 3 more it ended about a day ago; the day after that is
  // silent again.
  const uint32_t end = uint32_t(turn.Now() + 10 * day);
  turn.Put(proto::UserPurchaseItemInfo{pass, uint32_t(turn.Now()), {end}});
  EXPECT_TRUE(Visit(1).season_pass_expired_notifies.empty());
  const auto typeAfter = [&](int days) { return Visit(days).season_pass_expired_notifies.at(0).type; };
  EXPECT_EQ(typeAfter(7), SeasonPassExpiredNotifyType::ExpiredSoon);
  EXPECT_EQ(typeAfter(3), SeasonPassExpiredNotifyType::Expired);
  EXPECT_TRUE(Visit(1).season_pass_expired_notifies.empty());

  turn.player->expired_rewards = {{RewardType::Money, 0, 5}};
  EXPECT_EQ(Visit().mission_expired_reward.size(), 1u);
  EXPECT_TRUE(Visit().mission_expired_reward.empty());
}

TEST_F(HomeNewsTest, MarksGoOutWhenNothingIsLeftToDo) {
  constexpr int32_t dailyDraw = 7;
  EXPECT_FALSE(Visit().executable_normal_gacha.empty());
  // The free draw of the day is the last thing the mark stood for, so using it empties the list.
  Get(proto::ExecuteGachaSendData{dailyDraw, GachaPayType::Free, 0, 0, 1});
  EXPECT_TRUE(Visit().executable_normal_gacha.empty());

  EXPECT_THAT(Visit().exists_coop_rescue, testing::ElementsAre(0)) << "they don't play with others yet";
  OpenPart(TutorialType::Coop);
  AddPoint(turn, LimitedPointType::CoopStaminaPurchase, 0, coopStaminaUnit);
  EXPECT_THAT(Visit().exists_coop_rescue, testing::ElementsAre(1));
  // Adding the negative of what is there brings both kinds of stamina to zero. The mark must go
  // out only when neither the regular nor the purchased one is left.
  for (const LimitedPointType type : {LimitedPointType::CoopStamina, LimitedPointType::CoopStaminaPurchase}) {
    AddPoint(turn, type, 0, -FindPoint(turn, type, 0).point);
  }
  EXPECT_THAT(Visit().exists_coop_rescue, testing::ElementsAre(0));

  SendPresent(turn, {RewardType::Money, 0, 1}, PresentBoxReason::System);
  turn.player->presents.back().limit_tm = uint32_t(turn.Now() + 1);
  // One second takes the clock exactly to limit_tm, so a present counts as gone at its limit and
  // not just after it. The visit is what brings the cached count up to date.
  clock.Pass(1);
  Visit();
  EXPECT_EQ(turn.Find<proto::UserPresentBoxCountCacheInfo>()->count, 0) << "it has run out";
}

TEST_F(HomeNewsTest, ABattleThatEndedWithTheServersIsToldOnce) {
  Visit();
  // A lost battle needs both the play that was begun and the battle record in state Play. Since no
  // room holds it, HasLeftBattle says no, and the player is owed an explanation.
  BeginPlay(turn, BattleType::Story, 100010101, {});
  const proto::UserBattleInfo battle{WorkerType::Story, {}, BattleState::Play, 100010101};
  turn.Put(battle); // and there is no room
  EXPECT_FALSE(HasLeftBattle(turn));
  ASSERT_EQ(Visit(1).info.size(), 1u) << "the letter of the day comes first";
  const auto told = Visit().info;
  ASSERT_EQ(told.size(), 1u);
  EXPECT_THAT(told[0].message, testing::HasSubstr("スタミナ"));
  EXPECT_FALSE(HasLeftBattle(turn));
  EXPECT_TRUE(Visit().info.empty());

  // EndPlay takes away the begun play, so the same battle record alone must not lead to a letter.
  EndPlay(turn, BattleType::Story); // one that was called off isn't lost
  turn.Put(battle);
  EXPECT_FALSE(HasLeftBattle(turn));
  EXPECT_TRUE(Visit().info.empty());
}

TEST_F(HomeNewsTest, EventsAreExplainedOnce) {
  EXPECT_EQ(Ask(proto::CompleteEventSubTutorialSendData{209}), "{}");
  EXPECT_TRUE(turn.Find<proto::UserEventInfo>(209));
  EXPECT_THAT(Ask(proto::CompleteEventSubTutorialSendData{99901}), testing::HasSubstr("refused"));
}

TEST_F(HomeNewsTest, TheStoreHasOneTurnForMostOfItsWares) {
  const int32_t today = turn.player->day;
  const auto begin = [&](std::string_view kind, int32_t id) { return FirstDayOfTurn(turn, kind, id, today); };
  EXPECT_GT(begin("Store", 101), 0);
  // Ware 101 has no turn of its own and falls back to that of id 0. A kind and id without a turn
  // give 0, as the gacha below does.
  EXPECT_EQ(begin("Store", 101), begin("Store", 0));
  EXPECT_EQ(begin("Gacha", 999), 0);
}

TEST_F(HomeNewsTest, ForgottenRewardsAreToldAllTogetherOrNotAtAll) {
  constexpr int32_t login = 100000001, quests = 100000002;
  Visit(1);
  ASSERT_EQ(Mission(login).state, MissionState::Clear);
  EXPECT_TRUE(Visit(1).mission_expired_reward.empty()) << "who only came home needs no window";

  proto::UserMissionInfo played = Mission(quests);
  // The state is set by hand to stand for quests that were played but whose reward wasn't
  // collected. More rewards than this mission has must be told, because the login mission that was
  // kept quiet before now joins it.
  played.state = MissionState::Clear;
  turn.Put(played);
  EXPECT_GT(Visit(1).mission_expired_reward.size(), played.rewards.size()) << "the one for coming home, too";
}

TEST_F(HomeNewsTest, NobodyMissesRewardsOfEventsThatTheyDoNotSeeYet) {
  turn.player->belongings = {};
  Ask(proto::CreateUserSendData());
  // Counts presents in the carnival's money, which is how rewards that were left lying in that
  // event reach the player. Until OpenEvents the count must stay 0, though the days are the same.
  const auto missed = [this] { // coming each day earns some
    return std::ranges::count_if(turn.player->presents, [](const proto::PresentInfo& present) {
      return present.reward.type == RewardType::MoneyEventCarnival;
    });
  };
  Visit();
  Visit(1);
  EXPECT_EQ(missed(), 0);
  OpenEvents();
  Visit(1);
  EXPECT_EQ(missed(), 1);
}

} // namespace
