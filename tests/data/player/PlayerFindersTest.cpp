/*
 * Checks the look-ups over the player's records: points that return with time, plays left, items,
 * characters, running battles and missions. The first test builds its records by hand, while the
 * other two let the social server's reply fill the store and then read it through Player(). Login
 * comes before Receive there, because it enables the store that the replies change. Whatever
 * depends on time is measured against the server time set by the fixture.
 */
#include "PlayerDataTest.h"
#include "data/player/PlayerFinders.h"
#include "data/tables/ItemTables.h"
#include "data/time/SvTime.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "tests/data/tables/TableMaker.h"

namespace {

// In seconds. It has to stay within an unsigned 32-bit number, since point_next_time is one.
constexpr int64_t now = 1'700'000'000;

struct PlayerFindersTest : PlayerDataTest {
  PlayerFindersTest() { SvTime::Setup(now); }
};

} // namespace

// A row with next at -900 reads: one point came 900 seconds ago and three more since, one for each
// 300 seconds, so 5 become 9 and the last is 300 seconds away. Points above the maximum, such as
// 12 of 10, stay as they are and wait for nothing.
TEST_F(PlayerFindersTest, PointsComeBackWithTime) {
  struct Case {
    int64_t next; // from now
    int32_t point, max, seconds, gain;
    int32_t wantedPoint, remain, remainFull;
  } cases[] = {
      {100, 5, 10, 300, 1, 5, 100, 100 + 4 * 300},
      {0, 5, 10, 300, 1, 6, 300, 300 + 3 * 300},
      {-900, 5, 10, 300, 1, 9, 300, 300},
      {-2000, 5, 10, 300, 1, 10, 0, 0},
      {-1'600'000'000, 5, 10, 1, 2'000'000'000, 10, 0, 0},
      {150, 0, 10, 300, 2, 1, 150, 150 + 4 * 300}, // half of an interval brings half of its points
      {120, 3, 10, 300, 2, 4, 120, 120 + 2 * 300},
      {50, 5, 10, 0, 0, 5, 50, 50},
      {0, 5, 10, 0, 0, 10, 0, 0},
      {-now, 5, 10, 300, 1, 5, 0, 0}, // nothing comes back
      {100, 12, 10, 300, 1, 12, 0, 0},
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(testing::Message() << wanted.point << " points, next in " << wanted.next);
    // The row with -now makes point_next_time 0, which means that no time is set.
    const proto::UserLimitedPointInfo info{.point = wanted.point,
                                           .point_next_time = uint32_t(now + wanted.next),
                                           .interval_sec = wanted.seconds,
                                           .interval_point = wanted.gain,
                                           .point_max = wanted.max};
    EXPECT_EQ(UserLimitedPointInfoEx::Point(info), wanted.wantedPoint);
    EXPECT_EQ(UserLimitedPointInfoEx::Remain(info), wanted.remain);
    // With no time set the full wait isn't compared, so the last number of that row says nothing.
    if (wanted.next != -now) EXPECT_EQ(UserLimitedPointInfoEx::RemainFull(info), wanted.remainFull);
  }
  EXPECT_TRUE(UserLimitedPointInfoEx::Executable({.extra_point = 1}));
  EXPECT_FALSE(UserLimitedPointInfoEx::Executable({}));
}

TEST_F(PlayerFindersTest, PlaysWithoutARecordAreAllLeft) {
  Login();
  // Reads the player's list anew with each call, so it can be used before and after a reply. Both
  // numbers start unset and must be written even when no record is found.
  auto shown = [](LimitedPointType type, bool isEvent, bool isNow = true) {
    int32_t remain, max;
    const auto& list = Player().user_limited_point();
    UserLimitedPointInfoListEx::GetPointAndPointMax(list, type, 0, isNow, remain, max, isEvent);
    return std::to_string(remain) + "/" + std::to_string(max);
  };
  using enum LimitedPointType;
  EXPECT_EQ(shown(StoryHardModePlay, true), "0/0");
  Receive(R"("server_const":[{"modify":[{"limited_point_story_hard_mode_play_max":3,
    "limited_point_event_story_hard_mode_play_max":4,"limited_point_story_book_grow_play_max":5,
    "limited_point_event_boss_very_hard_mode_play_max":6}]}],
    "user_limited_point":[{"modify":[{"type":1,"point":7,"extra_point":2,"point_max":9,"point_next_time":5}]}])");
  // No record of this type came, so all plays are left, and the maximum is the server's constant
  // for events: 4, not 3.
  EXPECT_EQ(shown(StoryHardModePlay, true), "4/4");
  EXPECT_EQ(shown(StoryHardModePlay, false), "3/3");
  EXPECT_EQ(shown(StoryBookGrowPlay, false), "5/5");
  EXPECT_EQ(shown(EventBossVeryHardModePlay, true), "6/6");
  // Neither a record nor a constant exists for this type.
  EXPECT_EQ(shown(CoopStamina, true), "0/0");
  // The time of the next point is long past and no interval is given, so the 7 points count as the
  // full 9, and 2 extra ones go on top.
  EXPECT_EQ(shown(Stamina, true), "11/9");
  // Without the time it is the stored 7 and the 2 extra ones.
  EXPECT_EQ(shown(Stamina, true, false), "9/9");
}

TEST_F(PlayerFindersTest, FindTheFirstMatch) {
  EXPECT_EQ(UserCharaInfoEx::GetCharaInfo(7), nullptr);
  Login();
  Receive(R"("user_item":[{"modify":[{"uniqid":9,"itemid":5,"param":1,"num":3},{"uniqid":2,"itemid":5,"param":2}]}],
    "user_chara":[{"modify":[{"charaid":7,"chara_rank":4}]}],
    "user_play_battle_content":[{"modify":[{"battle_type":1,"battle_contentid":70,"play_story":[{"state":2}]},
      {"battle_type":2,"battle_contentid":80,"state":3}]}])");
  EXPECT_EQ(UserCharaInfoEx::GetCharaInfo(7)->chara_rank, 4);

  using namespace UserItemInfoListEx;
  const auto& items = Player().user_item();
  // Two records share item 5. The first in the list wins, not the one with the lower uniqid.
  EXPECT_EQ(FindItemByItemid(items, 5)->uniqid, 9);
  EXPECT_EQ(FindItemByItemid(items, 5, 2)->uniqid, 2);
  EXPECT_TRUE(HasItem(items, 5, 3));
  // An item without a record isn't there, even if none of it is asked for.
  EXPECT_FALSE(HasItem(items, 5, 4) || HasItem(items, 6, 0));
  const TableMaker<ItemContainer> kinds("item", "key,type\n5,2\n");
  EXPECT_EQ(GetItemByKind(items, ItemType(2))->uniqid, 9);
  EXPECT_EQ(GetItemByKind(items, ItemType(1)), nullptr);

  using namespace UserPlayBattleContentInfoListEx;
  const auto& battles = Player().user_play_battle_content();
  int32_t id = -1;
  PlayStoryState story;
  EXPECT_TRUE(TryGetStoryIdUserPlayStoryState(battles, id, story));
  EXPECT_EQ(id, 70);
  EXPECT_EQ(story, PlayStoryState::BattleNow);
  PlayBattleContentState state;
  EXPECT_TRUE(TryGetContentIdAndState(battles, BattleType(2), id, state));
  EXPECT_EQ(id, 80);
  EXPECT_EQ(int(state), 3);
  EXPECT_FALSE(TryGetContentIdAndState(battles, BattleType(3), id, state));
  // A failed search resets the id, so the 80 found before can't be taken for an answer.
  EXPECT_EQ(id, 0);

  engine::TimeSpan remain;
  // An end time of 0 means no end: the mission is available, but there is no remaining time to
  // tell.
  EXPECT_TRUE(UserMissionInfoEx::Available({}));
  EXPECT_FALSE(UserMissionInfoEx::RemainReal({}, remain));
  EXPECT_TRUE(UserMissionInfoEx::RemainReal({.end_time = now + 5}, remain));
  EXPECT_EQ(remain.TotalSeconds(), 5);
  // The end itself is already too late.
  EXPECT_FALSE(UserMissionInfoEx::Available({.end_time = now}));
}
